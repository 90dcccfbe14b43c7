// The land around the play area: two rows of the map's slabs with bushes over their seam, and a plateau that
// carries the skyline and the landmark. It rises no faster than the camera looks down, so it never hides a fighter.
import { Path, Shape, ShapeGeometry, Vector2 } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { randomStream } from '../../../../game/core/rng';
import { distanceBetween, type GroundPoint, rectangleOutline } from '../../../kit3d/geometry';
import { GeometryCache } from '../../dressing';
import type { SceneryLook } from '../../looks';
import { SolidMesh } from '../../scenery/culling';
import { formationMaterial } from '../../scenery/formation-material';
import { groupedBy } from '../../scenery/sprites';
import { adorn, garnish, ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { type FormationResult, packParts } from '../../scenery/stonework/packing';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { raiseSlab } from '../../scenery/stonework/slabs';
import { Workbench } from '../../scenery/stonework/workbench';
import type { ArenaSite } from '../site';
import { contactShadows } from '../walls/ground-bands';
import { winterTint } from '../walls/materials';
import { type BorderCell, cellsOf, ROWS, type Side, sidesOf } from './layout';

const SEED = 77;
/** Each stretch is a mesh, so that those out of view cost nothing. */
const STRETCH = 1000;
const ROW_HEIGHTS = {
  far: [
    [46, 66],
    [92, 124],
  ],
  near: [
    [26, 36],
    [40, 56],
  ],
} as const;
const PLATEAU = { height: 20, reach: 6000 };
const SEAM_BUSH = { odds: 0.5, radius: [44, 60] } as const;
/** Lines of the skyline: how far out, how large, and the length of border that each piece stands for. */
const SKYLINE = [
  { out: [190, 250], scale: [0.9, 1.25], every: 260, onSlabs: true },
  { out: [370, 480], scale: [1.4, 1.9], every: 190, onSlabs: false },
  { out: [560, 820], scale: [1.8, 2.6], every: 230, onSlabs: false },
] as const;
const LANDMARK = { out: 520, height: 380, widest: 5.5, clearing: 330 };

const stretches = new GeometryCache<FormationResult>();

export function buildBorder(site: ArenaSite): void {
  const { state, scenery, quality, group } = site;
  const material = winterTint(site, formationMaterial(scenery.stone, site.uniforms.uTime, site.winter));
  const rng = randomStream(SEED);
  const add = (name: string, castShadow: boolean, build: (bench: Workbench) => void) => {
    const key = [name, state.W, state.H, state.mapId, quality, site.winter, site.kind].join('|');
    const { geo } = stretches.forMap(site.mapId, key, () => {
      const bench = new Workbench(
        randomStream(SEED + group.children.length),
        quality === 'low',
        scenery,
        scenery.tint,
      );
      build(bench);
      return packParts(bench.parts, 0);
    });
    group.add(Object.assign(new SolidMesh(geo, material), { name: 'border', castShadow }));
  };

  const feet = sidesOf(state).flatMap((side, index) => {
    const cells = cellsOf(side, index < 2, rng);
    const landmark = index === 0 && scenery.landmark ? side.at(side.length / 2, LANDMARK.out) : undefined;
    const count = Math.ceil(side.length / STRETCH);
    const stretchOf = ({ along }: BorderCell) =>
      Math.min(count - 1, Math.max(0, Math.floor((along * count) / side.length)));
    for (const [stretch, own] of groupedBy(cells, stretchOf)) {
      add(`${index}:${stretch}`, !side.near, (bench) => {
        for (const cell of own) layCell(bench, side, cell, scenery, landmark);
      });
    }
    return cells.filter(({ row }) => row === 0).map(({ outline }) => outline);
  });
  add('plateau', false, (bench) => layPlateau(bench, site));
  group.add(contactShadows(feet));
}

function layCell(
  bench: Workbench,
  side: Side,
  cell: BorderCell,
  scenery: SceneryLook,
  landmark?: GroundPoint,
): void {
  const { outline, along, row } = cell;
  const [lowest, highest] = ROW_HEIGHTS[side.near ? 'near' : 'far'][row];
  const slab = raiseSlab(bench, outline, 0, bench.between(lowest, highest), SLAB_LOOKS[scenery.stone]);
  garnish(bench, slab);
  if (row === 0 && bench.chance(SEAM_BUSH.odds)) {
    const at = side.at(along + bench.plusMinus(60), ROWS[0].until - bench.between(10, 25));
    adorn(bench, 'bush', {
      at,
      base: slab.top - 2,
      scale: bench.between(...SEAM_BUSH.radius) / ORNAMENT_RADIUS,
    });
  }
  if (row === 0 || !funFlags.on('mapRim3d')) return;
  for (const { out, scale, every, onSlabs } of SKYLINE) {
    const at = onSlabs ? slab.centre : side.at(along + bench.plusMinus(70), bench.between(out[0], out[1]));
    if (!bench.chance(Math.min(1, ROWS[1].slab / every) * (onSlabs ? 0.6 : 1))) continue;
    if (landmark && distanceBetween(at, landmark) < LANDMARK.clearing) continue;
    const name = side.near && onSlabs ? 'bush' : bench.pick(scenery.skyline);
    adorn(bench, name, {
      at,
      base: onSlabs ? slab.top - 1 : PLATEAU.height,
      scale: bench.between(scale[0], scale[1]),
    });
  }
}

function layPlateau(bench: Workbench, { state: { W, H }, scenery }: ArenaSite): void {
  const frame = (out: number) =>
    rectangleOutline({ x: W / 2, y: -H / 2 }, W / 2 + out, H / 2 + out).map(({ x, y }) => new Vector2(x, y));
  const land = new Shape(frame(PLATEAU.reach));
  land.holes.push(new Path(frame(ROWS[0].until - 30)));
  bench.bake(
    new ShapeGeometry(land).rotateX(-Math.PI / 2),
    { lift: PLATEAU.height },
    { color: scenery.land, crease: 30 },
  );
  if (!scenery.landmark) return;
  const stand = { at: { x: W / 2, y: -LANDMARK.out }, base: PLATEAU.height, yaw: 0 };
  const height = adorn(new Workbench(randomStream(SEED), true), scenery.landmark, {
    ...stand,
    base: 0,
    scale: 1,
  });
  adorn(bench, scenery.landmark, { ...stand, scale: Math.min(LANDMARK.widest, LANDMARK.height / height) });
}
