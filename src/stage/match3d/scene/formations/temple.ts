// The temple style: walls of staggered courses with gold trim, columns, statues and altars, by heist role.
import { BoxGeometry, RingGeometry, SphereGeometry } from 'three';
import { clamp01 } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import {
  type ColorRule,
  centroid,
  colorMix,
  fbmNoise3,
  type GroundPoint,
  noiseAt,
} from '../../../kit3d/geometry';
import { type Footprint, footprintOf } from './footprint';
import { ruinColumn } from './ruin-column';
import { type Finish, RUBBLE_ROCK, type ShapeBuilder, type Workbench } from './workbench';

/**
 * Nominal heights, from which the number of courses is reckoned. A role that isn't listed takes
 * the divider's.
 */
const TEMPLE_ROLE_HEIGHTS = { wing: 92, divider: 104, ruin: 60, altar: 34 };
const FOOTING_HEIGHT = 12;
const COURSE_HEIGHT = 17;

/**
 * Broad noise picks the sand tone, finer noise adds flecks where it passes 0.74, and upward faces
 * get up to 0.22 of green. Callers scale the result in place, so each call has to give a colour of
 * its own.
 */
const templeStoneColor: ColorRule = (x, y, z, normalY) => {
  const sand = colorMix(0xc79f68, 0xe4c690, noiseAt(0.06, x, y, z));
  const flecked = colorMix(sand, 0x9a7648, noiseAt(0.45, x, y, z) > 0.74 ? 0.45 : 0);
  return colorMix(flecked, 0x6f8a3c, normalY > 0.6 ? 0.22 * fbmNoise3(0.05 * x, 8, 0.05 * z, 3) : 0);
};

const STONE: Finish = { color: templeStoneColor, crease: 30 };
const WORN_STONE: Finish = { color: templeStoneColor, crease: 35 };
const GOLD: Finish = { color: 0xe6b64a, crease: 80, glow: 1 };

/**
 * Statue, gate and colonnade are settled by role alone. For other roles the footprint comes first:
 * a small or squat one becomes an altar, and only what is left is built as a wall in courses. Each
 * branch returns a height.
 */
export const templeShape: ShapeBuilder = (bench, outline, role = 'divider') => {
  const box = footprintOf(outline);
  // At most 26, and 0.42 of the short side otherwise, so that the column's width stays within 84
  // percent of the footprint's.
  const column = { at: centroid(outline), base: 0, radius: Math.min(26, 0.42 * box.short) };
  if (role === 'statue') return buildStatue(bench, column.at, column.radius);
  if (role === 'gate') return ruinColumn(bench, { ...column, height: 126, broken: false });
  if (role === 'colonnade')
    return ruinColumn(bench, { ...column, height: bench.between(100, 118), broken: bench.chance(0.3) });
  // A footprint of 100 by 60 is too small at 6000, and one of 150 by 100 too squat at 1.5. One of
  // 200 by 100 goes on to be a wall.
  if (box.width * box.depth < 7000 || box.long / box.short < 1.7) return buildAltar(bench, box);

  const height = own(TEMPLE_ROLE_HEIGHTS, role) ?? TEMPLE_ROLE_HEIGHTS.divider;
  const top = buildCourses(bench, box, height, role === 'ruin');
  if (role !== 'ruin') return buildTrim(bench, box, height, top);
  buildRubble(bench, box);
  return top;
};

/**
 * Widths follow the radius, but the body's height, the lifts and the returned 140 are fixed, so a
 * thin statue is as tall as a stout one.
 */
function buildStatue(bench: Workbench, at: GroundPoint, radius: number): number {
  bench.bake(bench.block(2.6 * radius, 14, 2.6 * radius, 3), { at, lift: 5 }, STONE);
  bench.bake(
    bench.block(2 * radius, 118, 2 * radius, bench.byDetail(4, 3)),
    { at, lift: 59, yaw: bench.between(0, 0.3) },
    STONE,
  );
  bench.bake(
    bench.rock({ detail: 2, amp: 0.18, squash: 0.95, floorY: -0.1, cuts: 2 }),
    { at, lift: 126, yaw: bench.between(0, 6), scale: [1.15 * radius, 1.05 * radius, 1.1 * radius] },
    WORN_STONE,
  );
  // Two gold spheres on the +y side of the head. Their distance forward follows the radius, while
  // the gap between them stays 14.
  for (const side of [-7, 7]) {
    bench.bake(
      new SphereGeometry(2.6, 8, 6),
      { at: { x: at.x + side, y: at.y + 0.95 * radius }, lift: 128 },
      { ...GOLD, crease: 90 },
    );
  }
  return 140;
}

/**
 * The upper block reaches from 10 to 34 and so sinks 2 into the lower one, which leaves no gap.
 * The ring is turned from upright to lying flat and floats just above the stone, so that the two
 * surfaces don't flicker.
 */
function buildAltar(bench: Workbench, { centre: at, width, depth, short }: Footprint): number {
  bench.bake(bench.block(width, 12, depth, 3), { at, lift: 6 }, STONE);
  bench.bake(bench.block(0.82 * width, 24, 0.82 * depth, 3), { at, lift: 22 }, STONE);
  bench.bake(new RingGeometry(0.2 * short, 0.27 * short, 28).rotateX(-Math.PI / 2), { at, lift: 35 }, GOLD);
  return 36;
}

/**
 * Returns the top of the highest stone laid, not the height asked for. In a ruin whole courses can
 * be missing, and then the result is lower.
 */
function buildCourses(bench: Workbench, box: Footprint, height: number, ruined: boolean): number {
  bench.bake(
    bench.block(...box.size(1.03 * box.long, FOOTING_HEIGHT, 1.1 * box.short), 4),
    { at: box.centre, lift: 5 },
    STONE,
  );
  // At a height of 104 this gives 5 courses, whose last stones end at 96.5. An altar's 34 would
  // give 1 and is raised to 2.
  const courses = Math.max(2, Math.floor((height - 16) / COURSE_HEIGHT));
  const end = box.long / 2;
  let top = FOOTING_HEIGHT;
  for (let course = 0; course < courses; course++) {
    const odd = course % 2 === 1;
    const bottom = FOOTING_HEIGHT + COURSE_HEIGHT * course;
    // Odd courses begin 22 further in, so that joints don't line up from course to course. The
    // last stone is cut to end 2 past the wall, and a remainder of 4 or less is left open.
    for (let start = (odd ? 22 : 0) - end; start < end - 4; ) {
      const length = Math.min(bench.between(34, 60), end - start + 2);
      const at = box.at(start + length / 2);
      // Moves on before a stone can be skipped: a fallen stone leaves its gap, and the loop still
      // comes to an end.
      start += length;
      // Higher stones fall more often. In a ruin of two courses the odds are 0.05 below and 0.3
      // above. An intact wall doesn't draw at all.
      if (ruined && bench.chance(0.05 + (0.5 * course) / courses)) continue;
      const brightness = (odd ? 0.8 : 1.02) * bench.between(0.86, 1.1);
      // Each stone darkens to 0.84 at its lower edge, which makes the joints read as shadow. The
      // rule compares y with the course's bottom, so it needs heights in the wall, not in the
      // block.
      const color: ColorRule = (x, y, z, normalY) =>
        templeStoneColor(x, y, z, normalY).multiplyScalar(
          brightness * (0.84 + 0.16 * clamp01((y - bottom) / 16)),
        );
      bench.bake(
        bench.block(...box.size(0.97 * length, 16, 0.94 * box.short), 2),
        { at, lift: bottom + 8.5, rot: [bench.plusMinus(0.01), bench.plusMinus(0.015), 0] },
        { color, crease: 35 },
      );
      top = bottom + 16.5;
    }
  }
  return top;
}

function buildRubble(bench: Workbench, box: Footprint): void {
  for (let rock = 0; rock < 4; rock++) {
    bench.bake(
      bench.rock({ ...RUBBLE_ROCK, squash: 0.6 }),
      {
        at: box.at(bench.plusMinus(0.5 * box.long), bench.plusMinus(0.5 * box.short)),
        lift: 3,
        yaw: bench.between(0, 6),
        scale: [bench.between(9, 17), bench.between(6, 11), bench.between(9, 17)],
      },
      WORN_STONE,
    );
  }
}

/** Pilasters, coping and gold bands of an intact wall. */
function buildTrim(bench: Workbench, box: Footprint, height: number, top: number): number {
  // The pilasters start at 10, a little below the top of the footing, so that no gap shows. The
  // coping sits on the courses really laid, while pilasters and bands go by the nominal height.
  const { centre, long, short } = box;
  const pilaster = height - 4;
  const pale: Finish = {
    color: (x, y, z, normalY) => templeStoneColor(x, y, z, normalY).multiplyScalar(1.12),
    crease: 35,
  };
  // About one pilaster for every 110 of length, and never fewer than two: a wall of 300 gets 3.
  for (const along of box.bays(Math.max(2, Math.round(long / 110)))) {
    const at = box.at(along);
    bench.bake(
      bench.block(...box.size(17, pilaster, 1.14 * short), 2),
      { at, lift: FOOTING_HEIGHT + pilaster / 2 - 2 },
      pale,
    );
    bench.bake(
      new BoxGeometry(...box.size(19, 3, 1.16 * short)),
      { at, lift: FOOTING_HEIGHT + pilaster - 1 },
      GOLD,
    );
  }
  bench.bake(bench.block(...box.size(1.02 * long, 9, 1.08 * short), 4), { at: centre, lift: top + 4 }, STONE);
  // At 0.97 of the short side the band stands out a little from the stones, which have 0.94, but
  // stays behind the pilasters with 1.14.
  bench.bake(
    new BoxGeometry(...box.size(0.98 * long, 3.2, 0.97 * short)),
    { at: centre, lift: Math.round(0.62 * height) },
    GOLD,
  );
  return top + 9;
}
