// Closed outlines on the ground: x to the right, y down the arena (the scene's z). No orientation is assumed.
import { clamp01 } from '../../../game/core/numbers';

export interface GroundPoint {
  readonly x: number;
  readonly y: number;
}
/**
 * The edge from the last point back to the first is implied. Repeating the first point at the end
 * would add an edge without length and count that corner twice in `centroid`.
 */
export type Outline = readonly GroundPoint[];

export interface OutlineBounds {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
  width: number;
  depth: number;
  /**
   * The middle of the box, which differs from `centroid` when corners are spread unevenly.
   */
  centre: GroundPoint;
}

/** The mean of the corners, not the centre of area. */
export function centroid(poly: Outline): GroundPoint {
  // Extra points on one side pull the result there: a square from y 200 to 300 with a fifth point
  // at y 200.5 has its mean at 240.1, not 250. An empty outline gives NaN.
  let x = 0;
  let y = 0;
  for (const point of poly) {
    x += point.x;
    y += point.y;
  }
  return { x: x / poly.length, y: y / poly.length };
}

export function boundsOf(poly: Outline): OutlineBounds {
  const xs = poly.map((point) => point.x);
  const ys = poly.map((point) => point.y);
  const [minX, maxX, minY, maxY] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
  const centre = { x: (minX + maxX) / 2, y: (minY + maxY) / 2 };
  return { minX, maxX, minY, maxY, width: maxX - minX, depth: maxY - minY, centre };
}

export function polyArea(poly: Outline): number {
  // Sums the cross product of each edge's ends, which is twice the signed area. The sign depends
  // on the winding, hence the absolute value on return.
  let twice = 0;
  poly.forEach((from, index) => {
    const to = poly[(index + 1) % poly.length];
    twice += from.x * to.y - to.x * from.y;
  });
  return Math.abs(twice) / 2;
}

export function perimeterOf(poly: Outline): number {
  return poly.reduce((sum, point, index) => sum + distanceBetween(point, poly[(index + 1) % poly.length]), 0);
}

export function distanceBetween(from: GroundPoint, to: GroundPoint): number {
  return Math.hypot(to.x - from.x, to.y - from.y);
}

/** The largest distance of a corner from the centroid, at least 1. */
export function outerRadius(poly: Outline): number {
  const centre = centroid(poly);
  return Math.max(1, ...poly.map((point) => distanceBetween(centre, point)));
}

/**
 * `share` isn't clamped: `pushedFrom` and `scalePoly` go past `to` with shares above 1.
 */
export function pointBetween(from: GroundPoint, to: GroundPoint, share: number): GroundPoint {
  return { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
}

/**
 * Since y points down the arena, a growing angle turns clockwise as seen on a map with x to the
 * right.
 */
export function pointAround(centre: GroundPoint, angle: number, distance: number): GroundPoint {
  return { x: centre.x + Math.cos(angle) * distance, y: centre.y + Math.sin(angle) * distance };
}

/** The point moved `distance` further along its ray from `centre`. */
export function pushedFrom(centre: GroundPoint, point: GroundPoint, distance: number): GroundPoint {
  // A point 10 away pushed by 5 gets share 1.5. At the centre itself there is no ray, so the `||
  // 1` avoids a division by zero and the point stays put. A negative distance pulls inward, and
  // past the centre if it is longer than the gap.
  return pointBetween(centre, point, 1 + distance / (distanceBetween(centre, point) || 1));
}

export function rectangleOutline({ x, y }: GroundPoint, halfWidth: number, halfDepth: number): Outline {
  return [
    { x: x - halfWidth, y: y - halfDepth },
    { x: x + halfWidth, y: y - halfDepth },
    { x: x + halfWidth, y: y + halfDepth },
    { x: x - halfWidth, y: y + halfDepth },
  ];
}

/** Even-odd rule, without tolerance. */
export function pointInPoly(x: number, y: number, poly: Outline): boolean {
  let inside = false;
  for (let index = 0, previous = poly.length - 1; index < poly.length; previous = index++) {
    const from = poly[index];
    const to = poly[previous];
    // Counts the edges crossed by a ray towards larger x. Comparing both ends with the same strict
    // `>` counts a corner shared by two edges properly and skips level edges, whose division would
    // be by zero.
    if (from.y > y !== to.y > y && x < ((to.x - from.x) * (y - from.y)) / (to.y - from.y) + from.x)
      inside = !inside;
  }
  return inside;
}

/** Distance to the nearest edge, the same inside and outside. */
export function distToPoly(x: number, y: number, poly: Outline): number {
  // Holds a squared distance, so one root at the end is enough.
  let nearest = 1e18;
  for (let index = 0, previous = poly.length - 1; index < poly.length; previous = index++) {
    const from = poly[previous];
    const edgeX = poly[index].x - from.x;
    const edgeY = poly[index].y - from.y;
    // Where the point projects onto the edge, held to its ends. For (103, 304) and the edge from
    // (100, 300) to (0, 300) the raw share is -0.03, so the corner counts and the distance is 5.
    // The `|| 1` lets an edge without length act as a point.
    const share = clamp01(
      ((x - from.x) * edgeX + (y - from.y) * edgeY) / (edgeX * edgeX + edgeY * edgeY || 1),
    );
    const dx = x - from.x - share * edgeX;
    const dy = y - from.y - share * edgeY;
    nearest = Math.min(nearest, dx * dx + dy * dy);
  }
  return Math.sqrt(nearest);
}

/** Positive inside, negative outside. */
export function signedDistance(x: number, y: number, poly: Outline): number {
  const distance = distToPoly(x, y, poly);
  return pointInPoly(x, y, poly) ? distance : -distance;
}

export function scalePoly(poly: Outline, factor: number): Outline {
  const centre = centroid(poly);
  return poly.map((point) => pointBetween(centre, point, factor));
}

/** Cuts every corner; each pass doubles the points. */
export function chaikin(poly: Outline, passes = 2): Outline {
  // Hands back the very same array, not a copy.
  if (passes <= 0) return poly;
  const cut = poly.flatMap((from, index) => {
    const to = poly[(index + 1) % poly.length];
    // An edge from x 0 to 100 leaves points at 25 and 75. The old corners vanish, so a convex
    // outline shrinks a little.
    return [pointBetween(from, to, 0.25), pointBetween(from, to, 0.75)];
  });
  return chaikin(cut, passes - 1);
}

/** Keeps the corners and divides each edge into pieces of about `step`. */
export function resamplePoly(poly: Outline, step = 36): Outline {
  return poly.flatMap((from, index) => {
    const to = poly[(index + 1) % poly.length];
    const pieces = Math.max(1, Math.round(distanceBetween(from, to) / step));
    // Stops short of `to`, which the next edge adds as its own first point; otherwise every corner
    // would appear twice.
    return Array.from({ length: pieces }, (_, piece) => pointBetween(from, to, piece / pieces));
  });
}

/** Drops points that lie within `tolerance` of the line through their neighbours; at least four stay. */
export function simplifyPoly(poly: Outline, tolerance = 0.7): Outline {
  let current = poly;
  // Dropping a point changes the neighbours of others, so a further pass may find more, up to
  // three in all. Outlines of four points or fewer come back untouched.
  for (let pass = 0; pass < 3 && current.length > 4; pass++) {
    const kept = withoutStraightPoints(current, tolerance);
    if (kept.length === current.length) break;
    current = kept;
  }
  return current;
}

function withoutStraightPoints(poly: Outline, tolerance: number): Outline {
  const kept: GroundPoint[] = [];
  poly.forEach((point, index) => {
    // Measured from the last point kept, not the one before in `poly`, which may just have been
    // dropped.
    const from = kept.at(-1) ?? poly[poly.length - 1];
    const to = poly[(index + 1) % poly.length];
    const span = distanceBetween(from, to);
    // The cross product over the span is the distance from the line. For (50, 200.5) between (0,
    // 200) and (100, 200) it is 50 / 100 = 0.5, so the point goes at the default tolerance.
    const offLine =
      Math.abs((to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x)) / span;
    // Points kept so far plus those still to come, without this one: at least four must remain if
    // it is dropped.
    const enoughLeft = kept.length + poly.length - 1 - index > 3;
    // When both neighbours coincide there is no line to measure from, so the point stays.
    if (!(span > 1e-6 && offLine < tolerance && enoughLeft)) kept.push(point);
  });
  return kept;
}
