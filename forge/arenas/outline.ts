// Outline tools of the layout forge: smoothing, resampling, simplifying, measuring.

import { distance, distanceToOutline, insidePolygon } from '../../src/game/arenas/geometry';
import type { Point } from '../../src/game/arenas/types';

export function at<Item>(list: readonly Item[], index: number): Item {
  const item = list[((index % list.length) + list.length) % list.length];
  if (item === undefined) throw new Error('an outline or list is empty');
  return item;
}

export const tenth = (value: number): number => Math.round(value * 10) / 10 + 0;
export const toTenths = ({ x, y }: Point): Point => ({ x: tenth(x), y: tenth(y) });

export function between(from: Point, to: Point, share: number): Point {
  return { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
}

/** Reads "x y, x y, …". */
export function pointsOf(text: string): Point[] {
  return text.split(',').map((pair) => {
    const [x = 0, y = 0] = pair.trim().split(/\s+/).map(Number);
    return { x, y };
  });
}

/** Cuts the corners of a closed outline; those for which `sharp` holds stay. */
export function rounded(
  outline: Point[],
  passes: number,
  sharp: (point: Point) => boolean = () => false,
): Point[] {
  if (passes === 0) return outline;
  const cut = outline.flatMap((point, index) =>
    sharp(point)
      ? [point]
      : [between(point, at(outline, index - 1), 0.25), between(point, at(outline, index + 1), 0.25)],
  );
  return rounded(cut, passes - 1, sharp);
}

/** Splits the edges until none is longer than `step`; the corners stay. */
export function subdivided(outline: readonly Point[], step: number): Point[] {
  return outline.flatMap((point, index) => {
    const next = at(outline, index + 1);
    const pieces = Math.max(1, Math.ceil(distance(point, next) / step));
    return Array.from({ length: pieces }, (_, piece) => between(point, next, piece / pieces));
  });
}

/** Drops the vertices that matter least, by the area of their corner, until `count` are left. */
export function simplified(outline: readonly Point[], count: number): Point[] {
  const kept = [...outline];
  while (kept.length > count) {
    const weights = kept.map((point, index) =>
      Math.abs(signedArea([at(kept, index - 1), point, at(kept, index + 1)])),
    );
    kept.splice(weights.indexOf(Math.min(...weights)), 1);
  }
  return kept;
}

/** Positive for an outline that runs clockwise on the screen. */
export function signedArea(outline: readonly Point[]): number {
  return outline.reduce((sum, point, index) => {
    const next = at(outline, index + 1);
    return sum + (point.x * next.y - next.x * point.y) / 2;
  }, 0);
}

export const areaOf = (outline: readonly Point[]): number => Math.abs(signedArea(outline));

export function perimeterOf(outline: readonly Point[]): number {
  return outline.reduce((sum, point, index) => sum + distance(point, at(outline, index + 1)), 0);
}

/** Moves every vertex outwards by its own amount. */
export function grown(outline: readonly Point[], amount: (point: Point) => number): Point[] {
  const winding = Math.sign(signedArea(outline));
  return outline.map((point, index) => {
    const before = at(outline, index - 1);
    const after = at(outline, index + 1);
    const step = (winding * amount(point)) / (distance(before, after) || 1);
    return { x: point.x + (after.y - before.y) * step, y: point.y - (after.x - before.x) * step };
  });
}

/** Distance to the nearest outline; negative inside one. */
export function clearance(outlines: readonly (readonly Point[])[], { x, y }: Point): number {
  let least = Infinity;
  for (const outline of outlines) {
    const gap = distanceToOutline(outline, x, y);
    least = Math.min(least, insidePolygon(outline, x, y) ? -gap : gap);
  }
  return least;
}

export interface CountRange {
  total: number;
  least: number;
  most: number;
}

/** Shares out `total` by weight within the range; entries with a fixed count keep it. */
export function apportion(
  entries: readonly { weight: number; fixed?: number }[],
  range: CountRange,
): number[] {
  const shares = entries.map((entry) => ({ ...entry, count: entry.fixed ?? range.least }));
  for (let left = range.total - shares.reduce((sum, share) => sum + share.count, 0); left > 0; left--) {
    const open = shares.filter((share) => share.fixed === undefined && share.count < range.most);
    open.reduce((a, b) => (b.weight / b.count > a.weight / a.count ? b : a)).count++;
  }
  return shares.map((share) => share.count);
}
