// Solid, modelled masses that fill an obstacle's outline in a map's style. One seed always gives the same bytes.

import { own } from '../../../../game/core/own';
import type { Outline, Random } from '../../../kit3d/geometry';
import type { FormationStyle, Growth, StoneName } from '../../looks/types';
import { garnish } from '../../scenery/stonework/ornaments';
import { type FormationResult, packParts } from '../../scenery/stonework/packing';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { laySlabs, type Slab } from '../../scenery/stonework/slabs';
import { type ShapeBuilder, Workbench } from '../../scenery/stonework/workbench';
import { buildGate } from './gate';
import { giftsShape } from './gifts';
import { gardenWall } from './heist/garden';
import { stoneRingWall } from './heist/stone-ring';
import { templeWall } from './heist/temple';
import { basaltShape, crystalShape, graniteShape, mushroomShape, ruinShape } from './stone-styles';
import { strataShape } from './strata';
import { thornShape } from './thorn';

export { formationMaterial } from '../../scenery/formation-material';
export { type FormationResult, tintFormation } from '../../scenery/stonework/packing';
export { formationBank, pondOutline, pondShapeGeometry } from './pond';
export { isSnowbound } from './snowbound';

const LEAST_HEIGHT = 30;
/** Against the usual slabs of a style: lower and wider, to make room for what stands on them. */
const PLINTH = { height: 0.8, area: 1.2 };

export const FORMATION_SHAPES: Record<FormationStyle, ShapeBuilder> = {
  strata: strataShape,
  crystal: crystalShape,
  mushroom: mushroomShape,
  thorn: thornShape,
  basalt: basaltShape,
  ruin: ruinShape,
  granite: graniteShape,
  gifts: giftsShape,
  temple: templeWall,
  monolith: stoneRingWall,
  hedge: gardenWall,
};

export interface FormationDress {
  /** Only heist walls read it. */
  role?: string;
  growth?: Growth;
  tint?: number;
  /** In place of the style's usual shape: a closed gate of this stone, or bare slabs for a kit's pieces to stand on. */
  gate?: StoneName;
  bare?: boolean;
}

export interface Formation extends FormationResult {
  /** The tops of bare slabs. */
  seats: readonly Slab[];
}

/** Level 0 is full detail; the others have fewer and coarser pieces. */
export function buildFormation(
  style: FormationStyle,
  outline: Outline,
  rng: Random,
  level = 0,
  { role, growth, tint, gate, bare }: FormationDress = {},
): Formation {
  const bench = new Workbench(rng, level >= 1, growth, tint);
  const seats = bare ? layPlinth(bench, outline, style) : [];
  let height = Math.max(...seats.map(({ top }) => top));
  if (gate) height = buildGate(bench, outline, gate);
  else if (seats.length === 0) height = FORMATION_SHAPES[style](bench, outline, role);
  return { ...packParts(bench.parts, Math.max(LEAST_HEIGHT, height)), seats };
}

function layPlinth(bench: Workbench, outline: Outline, style: FormationStyle): Slab[] {
  const look = own(SLAB_LOOKS, style) ?? SLAB_LOOKS.granite;
  const [lowest, highest] = look.heights;
  const slabs = laySlabs(bench, outline, {
    ...look,
    area: PLINTH.area * look.area,
    heights: [PLINTH.height * lowest, PLINTH.height * highest],
  });
  for (const slab of slabs) garnish(bench, slab);
  return slabs;
}
