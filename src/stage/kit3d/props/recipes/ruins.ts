// Ruined columns and walls, and the chipped block that all masonry is laid from.
import type { Matrix4 } from 'three';
import { clamp, times } from '../../../../game/core/numbers';
import { type ArchStone, bendArch, chamferBox, columnDrum } from '../mesh/blocks';
import { around, placed, point, type Triple } from '../mesh/space';
import { blockColour } from '../paint/stone';
import { type PropBuildContext, segCount } from './context';
import { hangingIvy, ivyStrands, trailDown } from './ivy';
import { scatterPebbles } from './stones';

/**
 * `h` has to be well above 0.2, since that much is set aside for the base and the top slab before
 * the rest is split into drums.
 */
interface Column {
  h: number;
  r: number;
  x?: number;
  z?: number;
  broken?: boolean;
  square?: boolean;
}

interface Wall {
  len: number;
  courses: number;
  cols?: number;
  x?: number;
  z?: number;
  yaw?: number;
  ivy?: boolean;
}

/**
 * Height of one layer of a wall. `layCourse` stacks by it, and `ruinWallPiece` uses it to find
 * where the ivy starts.
 */
const COURSE = 0.15;
const BEVELS_FROM_DENSITY = 0.75;
const WALLS = [
  { len: 1, courses: 3 },
  { len: 0.9, courses: 4 },
  { len: 1.1, courses: 2 },
];

export function ruinColumn(context: PropBuildContext): void {
  // Form 0 is a whole round column, form 1 a broken one with a second stump beside it, and form 2
  // a broken square one.
  const form = context.variant % 3;
  ruinColumnPiece(context, { h: [1.3, 1, 1.4][form], r: 0.11, broken: form !== 0, square: form === 2 });
  if (form === 1) ruinColumnPiece(context, { x: -0.5, z: -0.1, h: 0.7, r: 0.1, broken: true });
  scatterPebbles(context, 5, [0.3, 0.6], [0.03, 0.06]);
}

export function ruinWall(context: PropBuildContext): void {
  const form = context.variant % 3;
  ruinWallPiece(context, WALLS[form]);
  if (form === 1) ruinColumnPiece(context, { x: 0.55, h: 0.8, r: 0.07, broken: true, square: true });
  scatterPebbles(context, 5, [0.3, 0.6], [0.03, 0.06]);
}

/** With `arch`, the block is bent into one stone of an arch. */
export function stoneBlock(
  { builder, palette, rng, d }: PropBuildContext,
  size: Triple,
  placement: Matrix4,
  tint = 1,
  arch?: ArchStone,
): void {
  // Eight slots, where 0 means unchipped. Two draws may hit the same slot; the later value then
  // replaces the earlier one.
  const chips = new Array<number>(8).fill(0);
  times(rng() < 0.45 ? rng.i(1, 2) : 0, () => {
    chips[rng.i(0, 7)] = rng.r(0.4, 1);
  });
  // The bevel follows the shortest side, so a slab 0.09 thick gets 0.009 and thin stones keep
  // their shape. Arch stones use a fixed value whatever their size.
  const bevel = arch ? 0.06 : 0.1 * Math.min(...size);
  // `chamferBox` is given half sizes, while callers of `stoneBlock` pass full ones.
  const block = chamferBox(point(...size).multiplyScalar(0.5), bevel, d >= BEVELS_FROM_DENSITY, chips);
  builder.add(arch ? bendArch(block, arch) : block, placement, blockColour(palette, tint), { flat: true });
}

export function ruinColumnPiece(context: PropBuildContext, column: Column): void {
  const { rng } = context;
  const { h, r, x = 0, z = 0, broken } = column;
  // Centred at half its thickness, so the base ends at 0.09, the height from which `stackDrums`
  // starts.
  stoneBlock(context, [3 * r, 0.09, 3 * r], placed(point(x, 0.045, z), [0, rng.off(0.05), 0]));
  // Split as if for five drums even when the column is broken, so a stump keeps the drum size of a
  // whole one. For `h` 1.3 a drum is 0.22 high, and five drums plus base and top slab reach 1.29.
  const drumHeight = (h - 0.2) / 5;
  const top = stackDrums(context, column, drumHeight);
  if (broken) {
    const block = point(x + rng.r(0.2, 0.4), 0.06, z + rng.r(0.15, 0.35));
    stoneBlock(context, [2.2 * r, 0.12, 2.2 * r], placed(block, [rng.off(0.2), rng.angle(), rng.off(0.3)]));
    // A quarter turn lays this drum on its side. Its centre is a little less than one radius up,
    // so it sinks slightly into the ground.
    const drum = point(x - rng.r(0.2, 0.35), 0.95 * r, z + rng.r(0.1, 0.3));
    addDrum(context, r, drumHeight, placed(drum, [0, rng.angle(), Math.PI / 2]), 0.95);
  } else {
    stoneBlock(
      context,
      [2.9 * r, 0.1, 2.9 * r],
      placed(point(x, top + 0.05, z), [0, rng.off(0.05), 0]),
      1.05,
    );
  }
  // The strands start from the height really reached, so on a stump they begin at the break and
  // not at the full height `h`.
  const strands = Array.from({ length: rng.i(2, 4) }, () => {
    const angle = rng.angle();
    // `around` gives a point just outside the shaft, and the added vector brings in the height and
    // the column's own position.
    const points = trailDown(rng, top, [6, 16], 0.12, (y) => around(angle, r + 0.008).add(point(x, y, z)));
    return { points, normal: around(angle) };
  });
  ivyStrands(context, strands);
}

export function ruinWallPiece(context: PropBuildContext, wall: Wall): void {
  const { builder, rng } = context;
  const { len, courses, cols = 5, x = 0, z = 0, yaw = 0, ivy = true } = wall;
  // What is added inside this callback is placed relative to the wall, so the code below can treat
  // the wall as centred on the origin and facing along z.
  builder.within(placed([x, 0, z], [0, yaw, 0]), () => {
    // The end columns keep their full height, and those between lose up to two courses but keep at
    // least one, which gives a ragged top with no hole down to the ground.
    const heights = Array.from({ length: cols }, (_, col) =>
      col === 0 || col === cols - 1 ? courses : Math.max(1, courses - rng.i(0, 2)),
    );
    times(courses, (course) => layCourse(context, len, heights, course));
    // Fallen stones lie in front of the wall: their centres start at z 0.18, while the wall's face
    // is at about 0.11.
    times(3, () => {
      const size: Triple = [rng.r(0.1, 0.2), rng.r(0.08, 0.14), rng.r(0.1, 0.18)];
      const at = point(rng.off(len / 2), 0.05, rng.r(0.18, 0.34));
      stoneBlock(context, size, placed(at, [rng.off(0.2), rng.angle(), rng.off(0.2)]), rng.r(0.9, 1.1));
    });
    if (!ivy) return;
    const reach = len / 2 - 0.05;
    // The stones are about 0.22 deep, so their face is near z 0.11, and 0.122 hangs the ivy just
    // in front of it.
    const face = { x0: -reach, x1: reach, yTop: COURSE * courses, yMin: 0.08, z: 0.122, count: 5 };
    ivyStrands(context, hangingIvy(context, face));
  });
}

/** Returns the height reached. */
function stackDrums(context: PropBuildContext, column: Column, drumHeight: number): number {
  const { rng } = context;
  const { r, x = 0, z = 0, broken, square } = column;
  const drums = broken ? rng.i(2, 4) : 5;
  // Top of the base slab that `ruinColumnPiece` lays before it calls this.
  let y = 0.09;
  times(drums, (k) => {
    // The last drum of a broken column is cut to 0.6 of its height and tilted more. With drums of
    // 0.16 and three of them, the stump reaches 0.09 + 0.16 + 0.16 + 0.096 = 0.506.
    const snapped = broken && k === drums - 1;
    const height = snapped ? 0.6 * drumHeight : drumHeight;
    const tilt = snapped ? rng.r(0.15, 0.3) : rng.off(0.02);
    const at = point(x + rng.off(square ? 0.01 : 0.008), y + height / 2, z);
    if (square)
      stoneBlock(
        context,
        [2 * r, height, 2 * r],
        placed(at, [tilt, rng.off(0.1), rng.off(0.02)]),
        rng.r(0.9, 1.1),
      );
    else addDrum(context, r, height, placed(at, [tilt, rng.angle(), 0]), rng.r(0.9, 1.1));
    // The untilted height is added, so tilt does not affect where the next drum or the ivy starts.
    y += height;
  });
  return y;
}

function addDrum(
  context: PropBuildContext,
  r: number,
  height: number,
  placement: Matrix4,
  tint: number,
): void {
  // Rounds the number of sides down to an even one: 9 becomes 8.
  const sides = 2 * Math.floor(segCount(context, 12, 6) / 2);
  const drum = columnDrum(r, 0.94 * r, height, sides);
  context.builder.add(drum, placement, blockColour(context.palette, tint), { flat: true });
}

function layCourse(context: PropBuildContext, len: number, heights: readonly number[], course: number): void {
  const { rng } = context;
  const brick = len / heights.length;
  // Odd courses start half a brick further left, so the joints do not line up from one course to
  // the next. Stopping 0.02 short of the end avoids starting a brick on a tiny remainder.
  for (let x = -len / 2 - (course % 2) * 0.5 * brick; x < len / 2 - 0.02; ) {
    const length = brick * rng.r(0.85, 1.15);
    const middle = x + length / 2;
    // This must come before the `continue` below; a skipped brick would otherwise leave `x` where
    // it was and be tried over and over.
    x += length;
    // The brick belongs to the column under its middle. The clamp is needed because the first
    // brick of an odd course can have its middle left of the wall, which would give -1.
    const col = clamp(Math.floor((middle + len / 2) / brick), 0, heights.length - 1);
    // Leaves out bricks above their column's height, and those whose middle lies more than 0.03
    // beyond either end.
    if (course >= heights[col] || Math.abs(middle) > len / 2 + 0.03) continue;
    // A block is 0.97 of its share of the course, which leaves a thin joint. With a length of 1
    // and five columns, bricks are 0.17 to 0.23 long before that.
    const size: Triple = [0.97 * length, COURSE * rng.r(0.92, 1.04), 0.22 + rng.r(-0.012, 0.016)];
    const at = point(middle, COURSE * (course + 0.5), rng.off(0.012));
    stoneBlock(context, size, placed(at, [rng.off(0.015), rng.off(0.04), rng.off(0.015)]), rng.r(0.86, 1.12));
  }
}
