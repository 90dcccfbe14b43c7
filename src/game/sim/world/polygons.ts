// Tests against polygon outlines. A polygon is flattened once, and never changes afterwards.
import type { Point, Polygon } from '../types';
import { length, MISS } from './geometry';

export interface Outline {
  /** x and y of each vertex in turn, with the first vertex repeated at the end. */
  points: Float64Array;
  minX: number;
  minY: number;
  maxX: number;
  maxY: number;
}

const TOLERANCE = 1e-6;
const SEGMENT_SAMPLES = 16;

const outlines = new WeakMap<Polygon, Outline>();
const nearest: Point = { x: 0.5, y: 0.5 };

export function outlineOf(polygon: Polygon): Outline {
  const known = outlines.get(polygon);
  if (known) return known;
  const xs = polygon.map((point) => point.x);
  const ys = polygon.map((point) => point.y);
  const outline = {
    points: Float64Array.from([...polygon, ...polygon.slice(0, 1)].flatMap((point) => [point.x, point.y])),
    minX: Math.min(...xs),
    minY: Math.min(...ys),
    maxX: Math.max(...xs),
    maxY: Math.max(...ys),
  };
  outlines.set(polygon, outline);
  return outline;
}

/** Even-odd rule. */
export function isInside({ points }: Outline, x: number, y: number): boolean {
  let inside = false;
  for (let i = 2; i < points.length; i += 2) {
    const ay = points[i + 1];
    const by = points[i - 1];
    if (ay > y === by > y) continue;
    if (x < ((points[i - 2] - points[i]) * (y - ay)) / (by - ay) + points[i]) inside = !inside;
  }
  return inside;
}

/** Distance to the outline; its nearest point goes into `out`. The earlier edge wins a tie. */
export function distanceToOutline({ points }: Outline, x: number, y: number, out: Point = nearest): number {
  let best = Number.POSITIVE_INFINITY;
  let bestX = points[0];
  let bestY = points[1];
  for (let i = 2; i < points.length; i += 2) {
    const ax = points[i - 2];
    const ay = points[i - 1];
    const dx = points[i] - ax;
    const dy = points[i + 1] - ay;
    const projected = (x - ax) * dx + (y - ay) * dy;
    const along = projected <= 0 ? 0 : Math.min(1, projected / (dx * dx + dy * dy));
    const px = ax + dx * along;
    const py = ay + dy * along;
    const squared = (x - px) * (x - px) + (y - py) * (y - py);
    if (squared < best) {
      best = squared;
      bestX = px;
      bestY = py;
    }
  }
  out.x = bestX;
  out.y = bestY;
  return Math.sqrt(best);
}

/** To the edge that ends at index `end` of an outline's points, by the very arithmetic of `distanceToOutline`. */
export function squaredGapToEdge(points: Float64Array, end: number, x: number, y: number): number {
  const ax = points[end - 2];
  const ay = points[end - 1];
  const dx = points[end] - ax;
  const dy = points[end + 1] - ay;
  const projected = (x - ax) * dx + (y - ay) * dy;
  const along = projected <= 0 ? 0 : Math.min(1, projected / (dx * dx + dy * dy));
  const gapX = x - (ax + dx * along);
  const gapY = y - (ay + dy * along);
  return gapX * gapX + gapY * gapY;
}

/** Inside the polygon, or closer than `r` to its outline. */
export function touchesOutline(outline: Outline, x: number, y: number, r: number): boolean {
  if (isBeyond(outline, x, y, r)) return false;
  return isInside(outline, x, y) || distanceToOutline(outline, x, y) < r;
}

export function outlinePenetration(outline: Outline, x: number, y: number, r: number): number {
  if (isBeyond(outline, x, y, r)) return 0;
  const gap = distanceToOutline(outline, x, y);
  return isInside(outline, x, y) ? r + gap : Math.max(0, r - gap);
}

/** Moves the centre of a circle to just outside the polygon; false when they do not touch. */
export function circleOutOfOutline(outline: Outline, centre: Point, r: number): boolean {
  const { x, y } = centre;
  if (isBeyond(outline, x, y, r)) return false;
  const inside = isInside(outline, x, y);
  if (distanceToOutline(outline, x, y) >= r && !inside) return false;
  const dx = inside ? nearest.x - x : x - nearest.x;
  const dy = inside ? nearest.y - y : y - nearest.y;
  const gap = length(dx, dy);
  centre.x = nearest.x + (gap < TOLERANCE ? 1 : dx / gap) * r;
  centre.y = nearest.y + (gap < TOLERANCE ? 0 : dy / gap) * r;
  return true;
}

export function polyPushOut(
  polygon: Polygon,
  x: number,
  y: number,
  r: number,
): (Point & { pen: number }) | null {
  const outline = outlineOf(polygon);
  const pushed = { x, y, pen: outlinePenetration(outline, x, y, r) };
  return circleOutOfOutline(outline, pushed, r) ? pushed : null;
}

/** The first of 17 evenly spaced points of the segment that touches the polygon, or MISS. */
export function segmentHitsOutline(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  outline: Outline,
  r: number,
): number {
  const reach = r + TOLERANCE;
  if (Math.max(x0, x1) < outline.minX - reach || Math.min(x0, x1) > outline.maxX + reach) return MISS;
  if (Math.max(y0, y1) < outline.minY - reach || Math.min(y0, y1) > outline.maxY + reach) return MISS;
  // Most shots pass well clear, which one look from the middle of the segment shows.
  const halfLength = length(x1 - x0, y1 - y0) / 2;
  if (!touchesOutline(outline, (x0 + x1) / 2, (y0 + y1) / 2, reach + halfLength)) return MISS;
  for (let sample = 0; sample <= SEGMENT_SAMPLES; sample++) {
    const along = sample / SEGMENT_SAMPLES;
    if (touchesOutline(outline, x0 + (x1 - x0) * along, y0 + (y1 - y0) * along, r)) return along;
  }
  return MISS;
}

function isBeyond(outline: Outline, x: number, y: number, r: number): boolean {
  const reach = r + TOLERANCE;
  return (
    x < outline.minX - reach ||
    x > outline.maxX + reach ||
    y < outline.minY - reach ||
    y > outline.maxY + reach
  );
}
