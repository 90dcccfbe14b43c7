// The land around the play area: two rows of the map's slabs with bushes over their seam, and a plateau that
// carries the skyline and the landmark. It rises no faster than the camera looks down, so it never hides a fighter.

import { clamp } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { hashText, randomStream } from '../../../../game/core/rng';
import { GeometryCache } from '../../dressing';
import { SolidMesh } from '../../scenery/culling';
import { formationMaterial } from '../../scenery/formation-material';
import { groupedBy } from '../../scenery/sprites';
import { type FormationResult, packParts } from '../../scenery/stonework/packing';
import { Workbench } from '../../scenery/stonework/workbench';
import type { ArenaSite } from '../site';
import { contactShadows } from '../walls/ground-bands';
import { winterTint } from '../walls/materials';
import { layCell, layPlateau } from './land';
import { type BorderCell, cellsOf, sidesOf } from './layout';

const SEED = 77;
/** Each stretch is a mesh, so that those out of view cost nothing. */
const STRETCH = 1000;

const stretches = new GeometryCache<FormationResult>();

export function buildBorder(site: ArenaSite): void {
  const { state, scenery, quality, group, winter } = site;
  const material = winterTint(site, formationMaterial(scenery.stone, site.uniforms.uTime, winter));
  const rng = randomStream(SEED);
  const add = (name: string, castShadow: boolean, build: (bench: Workbench) => void) => {
    const key = [name, state.W, state.H, state.mapId, quality, winter].join('|');
    const { geo } = stretches.forMap(site.mapId, key, () => {
      const bench = new Workbench(randomStream(hashText(site.mapId + name)), quality === 'low', scenery);
      build(bench);
      return packParts(bench.parts, 0);
    });
    group.add(setFields(new SolidMesh(geo, material), { name: 'border', castShadow }));
  };

  const feet = sidesOf(state).flatMap((side) => {
    const cells = cellsOf(side, rng);
    const count = Math.ceil(side.length / STRETCH);
    const stretchOf = ({ along }: BorderCell) =>
      clamp(Math.floor((along * count) / side.length), 0, count - 1);
    for (const [stretch, own] of groupedBy(cells, stretchOf)) {
      add(`${side.name}${stretch}`, side.name !== 'near', (bench) => {
        for (const cell of own) layCell(bench, side, cell, scenery);
      });
    }
    return cells.filter(({ row }) => row === 0).map(({ outline }) => outline);
  });
  add('plateau', false, (bench) => layPlateau(bench, state, scenery));
  group.add(contactShadows(feet));
}
