// The crystal style: a pale bed crowded with clusters of blue-to-violet spires.
import { smoothstep } from '../../../../game/core/numbers';
import {
  colorMix,
  fbmNoise3,
  pointAround,
  ridgedNoise3,
  type ScatterSite,
  stoneColumn,
  vnoise3,
} from '../../../kit3d/geometry';
import type { Finish, Mound, ShapeBuilder, Workbench } from './workbench';

export const CRYSTAL_COLORS = { foot: 0xcfe4ff, blueTip: 0x2e6bff, violetTip: 0xa25bff } as const;

export const crystalShape: ShapeBuilder = (bench, obstacle) => {
  // The bed and the scattered clusters share this wobbled outline, so the spires follow the ground
  // that is really built.
  const outline = bench.wobble(obstacle, 12);
  const offset = bench.between(0, 80);
  const bed = bench.mound(outline, {
    step: bench.byDetail(7, 11),
    maxVerts: bench.byDetail(8000, 3500),
    faceted: 35,
    // The bed is at zero height on its rim and reaches its full height 26 units further in.
    fn: (x, z, depth) =>
      smoothstep(0, 26, depth) *
      (13 +
        17 * fbmNoise3(0.03 * x + offset, 2, 0.03 * z, 4) +
        3 * ridgedNoise3(0.1 * x, offset, 0.1 * z, 2)),
    col: (x, y, z, normalY) =>
      colorMix(
        colorMix(0x9bb6ee, 0xdbe8ff, vnoise3(0.07 * x, 0.1 * y, 0.07 * z)),
        0xffffff,
        normalY > 0.55 ? 0.75 : 0.1,
      ),
  });

  let top = 0;
  for (const site of bench.scatter(outline, 22, 60, bench.byDetail(22, 12), 0.62)) {
    // A cluster with a radius of 60 gets 11 spires at full detail and 8 at the lower one, and none
    // gets fewer than 3.
    const spires = Math.max(3, Math.round((3 + 0.13 * site.r) * bench.byDetail(1, 0.7)));
    for (let spire = 0; spire < spires; spire++)
      top = Math.max(top, buildSpire(bench, bed, site, spire === 0));
  }
  // A little under the highest tip, so the reported height is not set by a bare point.
  return 0.92 * top;
};

/**
 * Returns roughly how high the tip stands. The draws come from one seeded stream, so adding or
 * reordering any of them changes every later spire for the same seed.
 */
function buildSpire(bench: Workbench, bed: Mound, site: ScatterSite, central: boolean): number {
  const direction = bench.angle();
  // The square root spreads spires evenly over the disc; without it they would crowd the middle.
  const distance = central ? 0 : 0.9 * site.r * Math.sqrt(bench.rng());
  const at = pointAround(site, direction, distance);
  const centrality = 1 - distance / (0.9 * site.r + 1);
  const radius = (central ? bench.between(17, 24) : bench.between(8, 16)) * (0.8 + (0.4 * site.r) / 60);
  const fullHeight = central ? bench.between(110, 170) : bench.between(48, 128) * (0.55 + 0.6 * centrality);
  // Where site.d is 10 or less a spire keeps 60% of its height, and from 55 on all of it.
  const height = fullHeight * (0.6 + 0.4 * smoothstep(10, 55, site.d));
  // Spires further from the middle of the cluster lean more, along the same direction that placed
  // them.
  const tilt = (central ? 0.16 : bench.between(0.12, 0.54)) * (0.5 + distance / (site.r + 1));
  // Sunk 3 units into the bed, so that a leaning base shows less of a gap.
  const foot = bed.surface(at) - 3;
  const finish = spireFinish(foot, height, bench.rng());
  bench.bake(
    stoneColumn(bench.rng, radius, height),
    { at, lift: foot, rot: bench.tipped(direction, tilt) },
    finish,
  );
  // Leaning lowers the tip: height 100, tilt 0.5 and foot 5 give 85 + 5 = 90.
  return height * (1 - 0.3 * tilt) + foot;
}

function spireFinish(foot: number, height: number, violet: number): Finish {
  const tip = colorMix(CRYSTAL_COLORS.blueTip, CRYSTAL_COLORS.violetTip, violet);
  const middle = colorMix(0x74b0ff, 0xc9a8ff, 0.6 * violet);
  return {
    color: (_x, y, _z, normalY) => {
      // The height arrives with the lift included, so the foot is taken off to get 0 at the base
      // and about 1 at the tip.
      const rise = (y - foot) / height;
      const lower = colorMix(CRYSTAL_COLORS.foot, middle, smoothstep(0, 0.45, rise));
      return colorMix(lower, tip, smoothstep(0.4, 1, rise)).multiplyScalar(0.9 + 0.2 * Math.abs(normalY));
    },
    crease: 18,
    glow: (x, y) => smoothstep(0.25, 1, (y - foot) / height) * (0.55 + 0.45 * vnoise3(0.2 * x, 0.1 * y, 3)),
  };
}
