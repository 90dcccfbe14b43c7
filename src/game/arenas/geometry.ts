// Plane geometry of outlines. Only the four operations and the square root, so every engine gives the same bits.

import type { Point } from './types';

/**
 * Measures distances, containment and extents of outlines given as lists of points. An outline is
 * closed implicitly: the last vertex joins the first, which need not be repeated. The functions
 * leave their outlines unchanged, and copyPoints gives callers fresh points to alter.
 */
export interface Box {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

export function distance(a: Point, b: Point): number {
  const dx = a.x - b.x;
  const dy = a.y - b.y;
  return Math.sqrt(dx * dx + dy * dy);
}

/** The even-odd rule. */
export function insidePolygon(outline: readonly Point[], x: number, y: number): boolean {
  let inside = false;
  let from = outline[outline.length - 1];
  for (const to of outline) {
    // An edge counts only when its ends lie on different sides of y, so a shared vertex is not
    // counted twice and a level edge never divides by zero. In a square from 0 to 10, the point
    // (5, 5) flips once, at the right edge.
    if (from && to.y > y !== from.y > y && x < ((from.x - to.x) * (y - to.y)) / (from.y - to.y) + to.x) {
      inside = !inside;
    }
    from = to;
  }
  return inside;
}

/** Writes the outline's nearest point into `nearest` and returns the distance to it. */
export function nearestOnOutline(outline: readonly Point[], x: number, y: number, nearest: Point): number {
  // An empty outline returns Infinity and leaves nearest untouched.
  let best = Infinity;
  for (let index = 0; index < outline.length; index++) {
    const from = outline[index];
    const to = outline[index + 1] ?? outline[0];
    if (!from || !to) continue;
    const edgeX = to.x - from.x;
    const edgeY = to.y - from.y;
    const lengthSquared = edgeX * edgeX + edgeY * edgeY;
    // A repeated vertex makes an edge of no length; its start is used instead of dividing by zero.
    const along = lengthSquared < 1e-9 ? 0 : ((x - from.x) * edgeX + (y - from.y) * edgeY) / lengthSquared;
    const share = Math.max(0, Math.min(1, along));
    const footX = from.x + edgeX * share;
    const footY = from.y + edgeY * share;
    const squared = (x - footX) * (x - footX) + (y - footY) * (y - footY);
    // On a tie the earlier edge keeps the foot.
    if (squared < best) {
      best = squared;
      nearest.x = footX;
      nearest.y = footY;
    }
  }
  return Math.sqrt(best);
}

/**
 * Shared by all calls and overwritten by each, so it must not be read.
 */
const unusedFoot: Point = { x: 0, y: 0 };

export function distanceToOutline(outline: readonly Point[], x: number, y: number): number {
  return nearestOnOutline(outline, x, y, unusedFoot);
}

/**
 * Crowded vertices pull the mean towards them, so this is not the centre of the area. An empty
 * outline gives NaN.
 */
export function vertexMean(outline: readonly Point[]): Point {
  let x = 0;
  let y = 0;
  for (const vertex of outline) {
    x += vertex.x;
    y += vertex.y;
  }
  return { x: x / outline.length, y: y / outline.length };
}

export function farthestVertex(outline: readonly Point[], centre: Point): number {
  return outline.reduce((farthest, vertex) => Math.max(farthest, distance(vertex, centre)), 0);
}

export function boundingBox(outline: readonly Point[]): Box {
  const box = { x0: Infinity, y0: Infinity, x1: -Infinity, y1: -Infinity };
  for (const { x, y } of outline) {
    box.x0 = Math.min(box.x0, x);
    box.y0 = Math.min(box.y0, y);
    box.x1 = Math.max(box.x1, x);
    box.y1 = Math.max(box.y1, y);
  }
  return box;
}

/** True when the point is surely more than `reach` from everything in the box. */
export function beyondBox(box: Box, x: number, y: number, reach: number): boolean {
  // False settles nothing: with a box from 0 to 10 and a reach of 5, (14, 14) is about 5.66 away
  // and still gives false.
  return x < box.x0 - reach || x > box.x1 + reach || y < box.y0 - reach || y > box.y1 + reach;
}

export function copyPoints(points: readonly Point[], scale = 1): Point[] {
  return points.map(({ x, y }) => ({ x: x * scale, y: y * scale }));
}
