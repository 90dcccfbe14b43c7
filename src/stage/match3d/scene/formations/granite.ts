// The granite style: a low grassy mound with big rounded boulders, tall tors and scree.
import { smoothstep } from '../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  fbmNoise3,
  noiseAt,
  pointAround,
  ridgedNoise3,
  type ScatterSite,
  scalePoly,
  vnoise3,
} from '../../../kit3d/geometry';
import { RUBBLE_ROCK, type ShapeBuilder, type Workbench } from './workbench';

const SCREE = { ...RUBBLE_ROCK, amp: 0.34 };

export const graniteShape: ShapeBuilder = (bench, obstacle) => {
  const outline = bench.wobble(obstacle, 10);
  const offset = bench.between(0, 80);
  bench.mound(outline, {
    step: bench.byDetail(6, 10),
    faceted: 42,
    maxVerts: bench.byDetail(7000, 3000),
    fn: (x, z, depth) =>
      smoothstep(0, 18, depth) *
      (4 +
        7 * fbmNoise3(0.05 * x + offset, 1, 0.05 * z, 3) +
        5 * ridgedNoise3(0.15 * x, offset, 0.15 * z, 2)),
    col: (x, y, z, ny) =>
      colorMix(0x6e6430, 0x948040, vnoise3(0.08 * x, 0.1 * y, 0.08 * z)).multiplyScalar(0.9 + 0.2 * ny),
  });
  const sites = bench.scatter(scalePoly(outline, 1.02), 22, 112, bench.byDetail(9, 6), 0.62);
  return Math.max(...sites.map((site) => buildBoulder(bench, site)));
};

const color: ColorRule = (x, y, z, ny) => {
  const vein = ridgedNoise3(0.09 * x + 3, 0.09 * y, 0.09 * z, 2) > 0.86 ? 0.45 : 0;
  const lichen = ny > 0.5 ? smoothstep(0.58, 0.72, fbmNoise3(0.08 * x + 9, 0.08 * y, 0.08 * z, 3)) : 0;
  const stone = colorMix(colorMix(0x938472, 0xc2b095, noiseAt(0.06, x, y, z)), 0x4a4036, vein);
  if (lichen > 0) stone.lerp(colorMix(0xa9a03a, 0xc98a3a, vnoise3(0.2 * x, 1, 0.2 * z)), 0.6 * lichen);
  return stone.multiplyScalar(0.85 + 0.28 * noiseAt(0.35, x, y, z));
};

function buildBoulder(bench: Workbench, site: ScatterSite): number {
  const radius = 0.96 * site.r;
  const height = radius * bench.between(0.9, 1.6);
  const detail = bench.byDetail(radius > 60 ? 4 : 3, 2);
  bench.bake(
    bench.rock({ detail, amp: 0.32, squash: 1, floorY: -0.3, cuts: 4 + Math.floor(bench.between(0, 3)) }),
    { at: site, yaw: bench.between(0, 6), scale: [radius, height, radius * bench.between(0.8, 1.1)] },
    { color, crease: 32 },
  );
  const top =
    site.r > 44 && bench.chance(0.85)
      ? buildTor(bench, site, radius, height * bench.between(1.35, 2.15))
      : height;
  for (let stone = 0; stone < bench.byDetail(5, 2); stone++) {
    const at = pointAround(site, bench.angle(), radius * bench.between(0.95, 1.3));
    bench.stone(SCREE, at, 0, bench.between(5, 14), 0.7, { color, crease: 35 });
  }
  return top;
}

function buildTor(bench: Workbench, site: ScatterSite, radius: number, height: number): number {
  bench.bake(
    bench.rock({ detail: bench.byDetail(3, 2), amp: 0.2, squash: 1, floorY: -0.3, cuts: 5 }),
    {
      at: { x: site.x + 0.3 * radius, y: site.y - 0.2 * radius },
      rot: [0, bench.between(0, 6), bench.plusMinus(0.15)],
      scale: [0.32 * radius, height, 0.5 * radius],
    },
    { color, crease: 30 },
  );
  return height;
}
