// The bramble style: dense blue-green hedge blocks on woody flanks, under arching thorny vines and red berries.
import { CatmullRomCurve3, ConeGeometry, IcosahedronGeometry, Quaternion, Vector3 } from 'three';
import { clamp01 } from '../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  noisyTube,
  perimeterOf,
  pointAround,
  resampleLoop,
  vnoise3,
} from '../../../kit3d/geometry';
import { laySlabs, type Slab, type SlabLook, stepUp } from './slabs';
import type { ShapeBuilder, Workbench } from './workbench';

const UP = new Vector3(0, 1, 0);
const VINE_BARK = 0x5e3028;
const LEAST_VINE_ROOM = 14;
const TUFT_STEP = 27;

const THICKET: SlabLook = {
  tops: [0x2c8c6c, 0x3c9c6c],
  edge: 0x6cc488,
  courses: [0x62304a, 0x14564a],
  foot: 0x1e1220,
  bevel: 11,
  corner: 20,
  area: 26000,
  heights: [54, 78],
};

export const thornShape: ShapeBuilder = (bench, outline) =>
  Math.max(
    ...laySlabs(bench, outline, THICKET).map((slab, index) => {
      fringe(bench, slab);
      if (slab.room < LEAST_VINE_ROOM) return slab.top;
      if (index % 4 !== 1) return buildVine(bench, slab);
      return buildBerries(bench, stepUp(bench, slab, 18, THICKET));
    }),
  );

/** Foliage that lightens by `sunlit` of its height. */
export function leafColor(sunlit: (y: number) => number): ColorRule {
  return (x, y) => colorMix(colorMix(0x23501e, 0x3f7a2a, vnoise3(0.2 * x, 0.2 * y, 3)), 0x8ab53c, sunlit(y));
}

/** Tufts and thorns along the edge of a top, without which a block looks like green stone. */
function fringe(bench: Workbench, { flat, top }: Slab): void {
  const count = Math.max(3, Math.round(perimeterOf(flat) / bench.byDetail(TUFT_STEP, 1.25 * TUFT_STEP)));
  resampleLoop(flat, count).forEach((at, index) => {
    const size = bench.between(13, 19);
    bench.bake(
      new IcosahedronGeometry(size),
      { at, lift: top - 3, yaw: bench.angle(), scale: [1, 0.75, 1] },
      { color: (_x, y) => colorMix(0x14564a, 0x58b470, 0.4 + (y - top) / size), crease: 80 },
    );
    if (index % 3 === 0) buildThorn(bench, new Vector3(at.x, top + 0.5 * size, at.y));
  });
}

function buildBerries(bench: Workbench, { centre, top }: Slab): number {
  const turn = bench.angle();
  for (let berry = 0; berry < 3; berry++) {
    bench.bake(
      new IcosahedronGeometry(bench.between(6, 8), bench.byDetail(1, 0)),
      { at: pointAround(centre, turn + 2.1 * berry, 8), lift: top + 4 },
      { color: 0xf03044, crease: 80, glow: 0.3 },
    );
  }
  return top + 12;
}

/** An arch that rises out of the hedge and dives back into it. */
function buildVine(bench: Workbench, slab: Slab): number {
  const rise = bench.between(18, 28);
  const direction = bench.angle();
  const through = (along: number, across: number, up: number) => {
    const onLine = pointAround(slab.centre, direction, 1.1 * along * slab.room);
    const point = pointAround(onLine, direction + Math.PI / 2, across * slab.room);
    return new Vector3(point.x, slab.top + up * rise, point.y);
  };
  const curve = new CatmullRomCurve3([
    through(-1, 0, -0.4),
    through(-0.55, 0.3, 0.8),
    through(0.45, -0.3, 0.9),
    through(1, 0, -0.4),
  ]);
  const vine = noisyTube(curve, bench.byDetail(12, 8), 6, (share) => 9.5 - 3 * share, bench.rng);
  bench.bake(
    vine,
    {},
    { color: (_x, y) => colorMix(VINE_BARK, 0xa86a48, (y - slab.top) / rise), crease: 70 },
  );
  for (let thorn = 1; thorn <= 4; thorn++) buildThorn(bench, curve.getPoint(0.2 * thorn));
  if (slab.room > 2 * LEAST_VINE_ROOM) {
    buildBerries(bench, { ...slab, centre: pointAround(slab.centre, direction + 1, 0.7 * slab.room) });
  }
  return slab.top + rise + 12;
}

function buildThorn(bench: Workbench, root: Vector3): void {
  const direction = new Vector3(
    bench.plusMinus(0.9),
    bench.between(0.3, 0.8),
    bench.plusMinus(0.9),
  ).normalize();
  const length = bench.between(15, 21);
  const cone = new ConeGeometry(4.4, length, 5, 1, true).applyQuaternion(
    new Quaternion().setFromUnitVectors(UP, direction),
  );
  const centre = root.clone().addScaledVector(direction, 0.3 * length);
  bench.bake(
    cone,
    { at: { x: centre.x, y: centre.z }, lift: centre.y },
    {
      color: (_x, y) => colorMix(VINE_BARK, 0xffe6c0, clamp01((y - root.y) / length + 0.3)),
      crease: 40,
    },
  );
}
