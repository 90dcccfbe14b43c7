// Solid, modelled masses that fill an obstacle's outline in a map's style. One seed always gives the same bytes.
import type { Outline, Random } from '../../../kit3d/geometry';
import type { FormationStyle } from '../looks/types';
import { basaltShape } from './basalt';
import { crystalShape } from './crystal';
import { giftsShape } from './gifts';
import { graniteShape } from './granite';
import { gardenWall } from './heist/garden';
import { stoneRingWall } from './heist/stone-ring';
import { templeWall } from './heist/temple';
import { mushroomShape } from './mushroom';
import { type FormationResult, packParts } from './packing';
import { ruinShape } from './ruin';
import { strataShape } from './strata';
import { thornShape } from './thorn';
import { type ShapeBuilder, Workbench } from './workbench';

export { formationMaterial } from './material';
export { type FormationResult, tintFormation } from './packing';
export { formationBank, pondOutline, pondShapeGeometry } from './pond';

const LEAST_HEIGHT = 30;
const COARSE_CELL_SCALE = 1.45;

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

/** Level 0 is full detail, 1 has fewer pieces, 2 also coarser mounds. Only heist walls read `role`. */
export function buildFormation(
  style: FormationStyle,
  outline: Outline,
  rng: Random,
  level = 0,
  role?: string,
): FormationResult {
  const bench = new Workbench(rng, level >= 1, level >= 2 ? COARSE_CELL_SCALE : 1);
  const height = FORMATION_SHAPES[style](bench, outline, role);
  return packParts(bench.parts, Math.max(LEAST_HEIGHT, height));
}
