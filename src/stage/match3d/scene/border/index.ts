// The land around the play area: two rows of the map's slabs with bushes over their seam, and a plateau that
// carries the skyline and the landmark. It rises no faster than the camera looks down, so it never hides a fighter.

import type { Material } from 'three';
import { clamp } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { hashText, randomStream } from '../../../../game/core/rng';
import type { Steps } from '../../../../game/core/steps';
import type { GroundPoint, Outline } from '../../../kit3d/geometry';
import { GeometryCache } from '../../dressing';
import type { SceneryLook } from '../../looks';
import type { StoneName } from '../../looks/types';
import { SolidMesh } from '../../scenery/culling';
import { formationMaterial } from '../../scenery/formation-material';
import { groupedBy } from '../../scenery/sprites';
import { type FormationResult, packParts } from '../../scenery/stonework/packing';
import { Workbench } from '../../scenery/stonework/workbench';
import { zoneLook } from '../props/obstacle-art';
import type { ArenaSite } from '../site';
import { contactShadows } from '../walls/ground-bands';
import { winterTint } from '../walls/materials';
import { forestTones } from './forest';
import { type Land, layCell, layPlateau, quietGrowth, type Span } from './land';
import { type BorderCell, cellsOf, sidesOf } from './layout';
import { fieldTones } from './snow-shapes';
import { layBlanket, layStoneBlock, stoneBlocksOf } from './snow-wall';
import { dressSnow } from './snowfield';

const SEED = 77;
/** Each stretch is a mesh, so that those out of view cost nothing. */
const STRETCH = 1000;

/** Light on the border's snow. It lies under the player's thumbs, and is to be quieter than the play area. */
const SHADED_SNOW = [0.4, 0.53, 0.74] as const;

const stretches = new GeometryCache<FormationResult>();

export function* borderSteps(site: ArenaSite): Steps<void> {
  const { state, quality, group, winter } = site;
  const lands = landsOf(site);
  const landAt = ({ x }: GroundPoint) => lands.find(({ until }) => x < until) ?? lands[lands.length - 1];
  const materials = new Map<StoneName, Material>();
  const rng = randomStream(SEED);
  const add = (
    name: string,
    scenery: SceneryLook,
    castShadow: boolean,
    build: (bench: Workbench) => void,
  ) => {
    const key = [name, state.W, state.H, state.mapId, state.elemZones, quality, winter].join('|');
    const { geo } = stretches.forMap(site.mapId, key, () => {
      const bench = new Workbench(randomStream(hashText(site.mapId + name)), quality === 'low', scenery);
      build(bench);
      return packParts(bench.parts, 0);
    });
    const material =
      materials.get(scenery.stone) ??
      winterTint(site, formationMaterial(scenery.stone, site.uniforms.uTime, winter, SHADED_SNOW));
    materials.set(scenery.stone, material);
    group.add(setFields(new SolidMesh(geo, material), { name: 'border', castShadow }));
  };

  const feet: Outline[] = [];
  for (const side of sidesOf(state)) {
    const cells = cellsOf(side, rng);
    const count = Math.ceil(side.length / Math.min(STRETCH, state.W / lands.length));
    const stretchOf = ({ along }: BorderCell) =>
      clamp(Math.floor((along * count) / side.length), 0, count - 1);
    for (const [stretch, own] of groupedBy(cells, stretchOf)) {
      const span: Span = [(stretch * side.length) / count, ((stretch + 1) * side.length) / count];
      const { scenery } = landAt(side.at((span[0] + span[1]) / 2, 0));
      add(`${side.name}${stretch}`, scenery, side.name !== 'near', (bench) => {
        bench.growth = quietGrowth(scenery);
        if (!scenery.snowfield) {
          for (const cell of own) layCell(bench, side, cell, scenery);
          return;
        }
        const blocks = stoneBlocksOf(side, cells, state);
        for (const block of blocks) if (stretchOf(block) === stretch) layStoneBlock(bench, block);
        const open = fieldTones(scenery.land);
        const tones = side.name === 'near' ? forestTones(open) : open;
        layBlanket(bench, side, span, blocks, tones);
        dressSnow(bench, side, span, scenery, tones);
      });
      yield;
    }
    feet.push(footOf(cells.filter(({ row }) => row === 0)));
  }
  add('plateau', site.scenery, false, (bench) => layPlateau(bench, state, lands));
  group.add(contactShadows(feet, site.mapId));
}

/** A whole row's, since those of single slabs would lie on one another and end in the open. */
function footOf(row: readonly BorderCell[]): Outline {
  const outer = [row[row.length - 1].outline[3], row[0].outline[4]];
  return [...row.flatMap(({ outline }) => outline.slice(0, 2)), row[row.length - 1].outline[2], ...outer];
}

/** Around the element war each field's own land goes on. */
function landsOf({ state, kind, scenery }: ArenaSite): Land[] {
  const { W, elemZones } = state;
  if (kind !== 'elementwar' || !elemZones?.length)
    return [{ until: W, scenery: zoneLook(kind, state, 0) ?? scenery }];
  const width = W / elemZones.length;
  return elemZones.map((_, zone) => ({
    until: width * (zone + 1),
    scenery: zoneLook(kind, state, width * (zone + 0.5)) ?? scenery,
  }));
}
