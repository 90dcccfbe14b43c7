// Breaks an outline into a few large slabs, and draws the rings of a slab's bevel.
import {
  distanceBetween,
  type GroundPoint,
  type Outline,
  pointBetween,
  pointInPoly,
  polyArea,
  type Random,
  resamplePoly,
  simplifyPoly,
} from '../../../kit3d/geometry';

const CUT = { tries: 40, step: 22, leastShare: 0.25, luck: 0.35 };
/** A sharp corner moves inward by at most twice the inset. */
const LEAST_MITRE = 0.5;
const CORNER_SHARE = 0.3;

/** Slabs of at most about `area` that tile the outline. Short cuts win, so a bent wall is cut across. */
export function splitOutline(outline: Outline, area: number, rng: Random): Outline[] {
  const whole = polyArea(outline);
  const halves = whole > area ? bestCut(resamplePoly(outline, CUT.step), whole, rng) : undefined;
  return halves ? halves.flatMap((half) => splitOutline(simplifyPoly(half), area, rng)) : [outline];
}

function bestCut(points: Outline, whole: number, rng: Random): Outline[] | undefined {
  let best: Outline[] | undefined;
  let lowest = Infinity;
  for (let attempt = 0; attempt < CUT.tries; attempt++) {
    const first = Math.floor(rng() * points.length);
    const second = (first + Math.floor((0.3 + 0.4 * rng()) * points.length)) % points.length;
    const [from, to] = [Math.min(first, second), Math.max(first, second)];
    const cost = distanceBetween(points[from], points[to]) * (1 + CUT.luck * rng());
    if (cost >= lowest || !runsInside(points, from, to)) continue;
    const halves = [points.slice(from, to + 1), [...points.slice(to), ...points.slice(0, from + 1)]];
    if (halves.some((half) => polyArea(half) < CUT.leastShare * whole)) continue;
    best = halves;
    lowest = cost;
  }
  return best;
}

function runsInside(points: Outline, from: number, to: number): boolean {
  const [start, end] = [points[from], points[to]];
  const crosses = points.some((point, index) => {
    const next = points[(index + 1) % points.length];
    return (
      side(start, end, point) * side(start, end, next) < 0 &&
      side(point, next, start) * side(point, next, end) < 0
    );
  });
  const middle = pointBetween(start, end, 0.5);
  return !crosses && pointInPoly(middle.x, middle.y, points);
}

function side(from: GroundPoint, to: GroundPoint, point: GroundPoint): number {
  return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
}

/** The outline turning from x toward y, without the short edges that an inset of `depth` would flip. */
export function bevelCorners(outline: Outline, depth: number): Outline {
  const turn = outline.reduce(
    (sum, point, index) => sum + side(outline[0], point, outline[(index + 1) % outline.length]),
    0,
  );
  const corners = [...simplifyPoly(outline, 1.5)];
  if (turn < 0) corners.reverse();
  while (corners.length > 3) {
    const inner = inset(corners, depth);
    const flipped = corners.findIndex((from, index) => {
      const next = (index + 1) % corners.length;
      const [alongX, alongY] = [corners[next].x - from.x, corners[next].y - from.y];
      return alongX * (inner[next].x - inner[index].x) + alongY * (inner[next].y - inner[index].y) <= 0;
    });
    if (flipped < 0) break;
    const next = (flipped + 1) % corners.length;
    corners[flipped] = pointBetween(corners[flipped], corners[next], 0.5);
    corners.splice(next, 1);
  }
  return corners;
}

/** Every edge of `bevelCorners` moved inward by `depth`. */
export function inset(corners: Outline, depth: number): Outline {
  return corners.map((point, index) => {
    const before = outward(corners[(index + corners.length - 1) % corners.length], point);
    const after = outward(point, corners[(index + 1) % corners.length]);
    const reach = depth / Math.max(LEAST_MITRE, 1 + before.x * after.x + before.y * after.y);
    return { x: point.x - (before.x + after.x) * reach, y: point.y - (before.y + after.y) * reach };
  });
}

/** Two points an edge, each up to `radius` short of its corner. */
export function chamfered(corners: Outline, radius: number): Outline {
  return corners.flatMap((from, index) => {
    const to = corners[(index + 1) % corners.length];
    const share = Math.min(CORNER_SHARE, radius / (distanceBetween(from, to) || 1));
    return [pointBetween(from, to, share), pointBetween(from, to, 1 - share)];
  });
}

export function outward(from: GroundPoint, to: GroundPoint): GroundPoint {
  const length = distanceBetween(from, to) || 1;
  return { x: (to.y - from.y) / length, y: (from.x - to.x) / length };
}
