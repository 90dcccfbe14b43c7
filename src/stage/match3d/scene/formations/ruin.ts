// The ruin style: a rubble mound with a long broken wall, or with free columns and stacked blocks.
import { CylinderGeometry } from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import {
  centroid,
  colorMix,
  fbmNoise3,
  type Outline,
  pointAround,
  pointInPoly,
  ridgedNoise3,
  type ScatterSite,
  signedDistance,
  vnoise3,
} from '../../../kit3d/geometry';
import { RUIN_STONE, ruinColumn } from './ruin-column';
import { type Mound, RUBBLE_ROCK, type ShapeBuilder, type Workbench } from './workbench';

const WALL_ELONGATION = 2.1;
const COURSE_HEIGHT = 15;
const COLUMN_SITES = 4;

interface WallPlan {
  outline: Outline;
  mound: Mound;
  /** Direction of the long axis. */
  angle: number;
  thickness: number;
  noiseOffset: number;
}

export const ruinShape: ShapeBuilder = (bench, obstacle) => {
  const outline = bench.wobble(obstacle, 6);
  const noiseOffset = bench.between(0, 60);
  const mound = bench.mound(outline, {
    step: bench.byDetail(8, 11),
    faceted: 40,
    maxVerts: bench.byDetail(4500, 2000),
    fn: (x, z, depth) =>
      smoothstep(0, 18, depth) *
      (5 +
        6 * fbmNoise3(0.07 * x + noiseOffset, 1, 0.07 * z, 3) +
        2.4 * ridgedNoise3(0.2 * x, noiseOffset, 0.2 * z, 2)),
    col: (x, y, z, ny) => {
      const earth = colorMix(0x7a5028, 0x9a7038, vnoise3(0.06 * x, 0.1 * y, 0.06 * z));
      return colorMix(earth, 0x5f7a2c, ny > 0.7 ? 0.3 * vnoise3(0.1 * x + 3, 0, 0.1 * z) : 0);
    },
  });

  const { angle, elongation } = mainAxis(outline);
  const sites = bench.scatter(outline, 20, 50, 10, 0.7);
  const tops =
    elongation > WALL_ELONGATION
      ? buildWall(bench, { outline, mound, angle, thickness: Math.min(1.7 * sites[0].d, 80), noiseOffset })
      : sites.map((site, i) =>
          i < COLUMN_SITES ? buildColumn(bench, mound, site, i) : buildStack(bench, mound, site),
        );
  for (const site of bench.scatter(outline, 8, 18, 14, 0.4)) {
    if (bench.chance(0.6)) bench.stone(RUBBLE_ROCK, site, 1, 0.7 * site.r, 0.5 / 0.7, RUIN_STONE);
  }
  return Math.max(50, ...tops);
};

/** From the second moments of the corners; a circle has elongation 1. */
function mainAxis(outline: Outline): { angle: number; elongation: number } {
  const centre = centroid(outline);
  let [xx, zz, xz] = [0, 0, 0];
  for (const { x, y } of outline) {
    xx += (x - centre.x) ** 2;
    zz += (y - centre.y) ** 2;
    xz += (x - centre.x) * (y - centre.y);
  }
  const mean = (xx + zz) / 2;
  const spread = Math.hypot((xx - zz) / 2, xz);
  return {
    angle: Math.atan2(2 * xz, xx - zz) / 2,
    elongation: Math.sqrt((mean + spread) / Math.max(0.001, mean - spread)),
  };
}

function buildWall(bench: Workbench, { outline, mound, angle, thickness, noiseOffset }: WallPlan): number[] {
  const centre = centroid(outline);
  const reach = Math.max(
    ...outline.map(({ x, y }) =>
      Math.abs((x - centre.x) * Math.cos(angle) + (y - centre.y) * Math.sin(angle)),
    ),
  );
  const courses = 5 + Math.floor(bench.between(0, 3));
  const rows = thickness > 46 ? [-0.25 * thickness, 0.25 * thickness] : [0];
  const tops: number[] = [];

  const layBlock = (course: number, along: number, across: number, length: number) => {
    const at = pointAround(pointAround(centre, angle, along), angle + Math.PI / 2, across);
    const standing = Math.floor(
      courses * (0.25 + 0.75 * fbmNoise3(0.02 * along + noiseOffset, 2, 0.02 * across, 2)),
    );
    if (course >= standing || bench.chance(0.06 + 0.03 * course)) return;
    if (signedDistance(at.x, at.y, outline) < 0.12 * thickness) return;
    const bottom = mound.surface(at) + COURSE_HEIGHT * course;
    bench.bake(
      bench.block(0.96 * length, 0.96 * COURSE_HEIGHT, 0.96 * Math.min(thickness, 40), 2),
      {
        at,
        lift: bottom + COURSE_HEIGHT / 2,
        rot: [bench.plusMinus(0.02), bench.plusMinus(0.025) - angle, bench.plusMinus(0.015)],
      },
      RUIN_STONE,
    );
    tops.push(bottom + COURSE_HEIGHT);
  };
  for (let course = 0; course < courses; course++) {
    for (let start = 18 * (course % 2) - reach; start < reach; ) {
      const length = bench.between(26, 52);
      for (const across of rows) layBlock(course, start + length / 2, across, length);
      start += length;
    }
  }

  for (const end of [-1, 1]) {
    const at = pointAround(centre, angle, end * 0.82 * reach);
    if (!pointInPoly(at.x, at.y, outline)) continue;
    const radius = Math.min(19, 0.3 * thickness);
    tops.push(
      ruinColumn(bench, {
        at,
        base: mound.surface(at) - 1,
        radius,
        height: bench.between(110, 180),
        broken: bench.chance(0.4),
      }),
    );
  }
  return tops;
}

function buildColumn(bench: Workbench, mound: Mound, site: ScatterSite, index: number): number {
  const ground = mound.surface(site);
  const radius = Math.min(19, 0.42 * site.r);
  const broken = bench.chance(0.4) || index > 1;
  const height = (broken ? 55 : 110) + bench.between(0, 80) * Math.min(1, site.d / 38);
  const top = ruinColumn(bench, { at: site, base: ground - 1, radius, height, broken });
  if (index === 0) {
    bench.bake(
      new CylinderGeometry(0.9 * radius, 0.9 * radius, 2 * radius, bench.byDetail(22, 12), 4),
      {
        at: { x: site.x + 2 * radius, y: site.y + radius },
        lift: ground + 0.9 * radius,
        rot: [0, bench.between(0, 3), Math.PI / 2],
      },
      { ...RUIN_STONE, crease: 30 },
    );
  }
  return top;
}

function buildStack(bench: Workbench, mound: Mound, site: ScatterSite): number {
  const size = 0.6 * site.r;
  let top = mound.surface(site);
  for (let layer = 0; layer < 2 || (layer < 3 && bench.chance(0.5)); layer++) {
    const width = size * bench.between(1.3, 1.9);
    const height = bench.between(14, 24);
    bench.bake(
      bench.block(width, height, 0.8 * width, bench.byDetail(3, 2)),
      {
        at: bench.near(site, 0.15 * size),
        lift: top + height / 2,
        rot: [0, bench.between(0, 3), bench.plusMinus(0.03)],
      },
      RUIN_STONE,
    );
    top += height;
  }
  return top;
}
