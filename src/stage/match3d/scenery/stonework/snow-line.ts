// The edge of snow on a wall: a loop that melts inward from the stone's outline. Each small step also smooths it, so
// however the stone bends, the loop stays round and never folds or crosses itself.
import { clamp, TAU } from '../../../../game/core/numbers';
import {
  distanceBetween,
  type GroundPoint,
  type Outline,
  perimeterOf,
  pointBetween,
} from '../../../kit3d/geometry';
import { bevelCorners, outward } from './slab-outlines';

const SPACING = 11;
const STRIDE = 3;
const LEAST_MITRE = 0.25;
/** Of each step. In a hollow the line would soon leave the stone. */
const SMOOTHING = { bulge: 0.5, hollow: 0.2 } as const;
/** Corners that stand out less than this are not missed: as a share of the whole length, and its limits. */
const FLATNESS = { share: 0.0013, least: 0.75, most: 1.8 } as const;

/** How far they stray from even places, as a share of one; and the lower, the rounder they are. */
const TONGUE = { stray: 0.16, bluntness: 0.9 } as const;

/** So deep within the outline. */
export function snowLine(
  outline: Outline,
  deepest: number,
  depthAt: (point: GroundPoint) => number,
): Outline {
  const strides = Math.ceil(deepest / STRIDE);
  let line = evenly(bevelCorners(outline, 1));
  for (let stride = 0; stride < strides; stride++)
    line = evenly(melted(line, (point) => depthAt(point) / strides));
  return line;
}

/** Twice as many points, on a curve through those of the line. */
export function rounded(line: Outline): Outline {
  return line.flatMap((point, index) => {
    const [before, next, after] = [-1, 1, 2].map((step) => line[(index + step + line.length) % line.length]);
    const middle = pointBetween(pointBetween(before, after, 0.5), pointBetween(point, next, 0.5), 1.125);
    return [point, middle];
  });
}

/** For each point of a line, how far it moves for soft tongues of about one length, with narrow notches between them. */
export function tongues(
  line: Outline,
  length: number,
  reachAt: (point: GroundPoint, out: GroundPoint) => number,
): GroundPoint[] {
  const count = Math.max(3, Math.round(perimeterOf(line) / length));
  return line.map((point, index) => {
    const out = outward(line[(index + line.length - 1) % line.length], line[(index + 1) % line.length]);
    const around = index / line.length;
    const place = count * (around + (TONGUE.stray / TAU) * Math.sin(2 * TAU * around));
    const reach = reachAt(point, out) * (Math.abs(Math.sin(Math.PI * place)) ** TONGUE.bluntness - 0.5);
    return { x: reach * out.x, y: reach * out.y };
  });
}

/** The line itself and those at the other depths within it, point by point. Depths start at 0 and grow. */
export function nestedLines(line: Outline, depths: readonly number[]): Outline[] {
  let [inner, reached] = [line, 0];
  return depths.map((depth) => {
    const strides = Math.ceil((depth - reached) / STRIDE);
    const stride = (depth - reached) / strides;
    for (let count = 0; count < strides; count++) inner = melted(inner, () => stride);
    reached = depth;
    return inner;
  });
}

/** Without the points that nobody would miss on any of the lines. The lower `coarseness`, the rounder they stay. */
export function cornersOf(lines: readonly Outline[], coarseness = 1): Outline[] {
  const [outer] = lines;
  const { share, least, most } = FLATNESS;
  const flatness = coarseness * clamp(share * perimeterOf(outer), least, most);
  const kept = [0];
  for (let index = 2; index <= outer.length; index++) {
    const from = kept[kept.length - 1];
    if (lines.some((line) => bulge(line, from, index) > flatness)) kept.push(index - 1);
  }
  return lines.map((line) => kept.map((index) => line[index]));
}

/** How far the points between two others lie from the straight line through those. */
function bulge(line: Outline, from: number, to: number): number {
  const [start, end] = [line[from], line[to % line.length]];
  const out = outward(start, end);
  return Math.max(
    ...line.slice(from + 1, to).map(({ x, y }) => Math.abs((x - start.x) * out.x + (y - start.y) * out.y)),
  );
}

function melted(line: Outline, strideAt: (point: GroundPoint) => number): Outline {
  return line.map((point, index) => {
    const before = line[(index + line.length - 1) % line.length];
    const after = line[(index + 1) % line.length];
    const [one, other] = [outward(before, point), outward(point, after)];
    const out = { x: one.x + other.x, y: one.y + other.y };
    const middle = pointBetween(before, after, 0.5);
    const isHollow = (middle.x - point.x) * out.x + (middle.y - point.y) * out.y > 0;
    const { x, y } = pointBetween(point, middle, isHollow ? SMOOTHING.hollow : SMOOTHING.bulge);
    // Tips have to keep ahead of their sides, or these would meet and cross.
    const stride = strideAt(point) / Math.max(LEAST_MITRE, 1 + one.x * other.x + one.y * other.y);
    return { x: x - stride * out.x, y: y - stride * out.y };
  });
}

/** The same loop with points at even distances. */
function evenly(line: Outline): Outline {
  const length = perimeterOf(line);
  const count = Math.max(8, Math.round(length / SPACING));
  const points: GroundPoint[] = [];
  let walked = 0;
  for (const [index, from] of line.entries()) {
    const to = line[(index + 1) % line.length];
    const side = distanceBetween(from, to);
    for (let next = (points.length * length) / count; next < walked + side && points.length < count; ) {
      points.push(pointBetween(from, to, (next - walked) / side));
      next = (points.length * length) / count;
    }
    walked += side;
  }
  return points;
}
