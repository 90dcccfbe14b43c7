// Slow, plain measurements of level data.

import { distance, distanceToOutline, insidePolygon } from '../geometry';
import type { Circle, Point, Polygon } from '../types';

/**
 * Only `undefined` is refused; 0 and an empty string pass through.
 */
export function present<Value>(value: Value | undefined): Value {
  if (value === undefined) throw new Error('expected a value');
  return value;
}

export const sum = (values: number[]): number => values.reduce((total, value) => total + value, 0);
/**
 * An empty list gives Infinity and -Infinity.
 */
export const range = (values: number[]): number[] => [Math.min(...values), Math.max(...values)];

/**
 * Keys are strings, so the number 1 and the text "1" are counted together.
 */
export function tally(values: (number | string)[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const value of values) counts[value] = (counts[value] ?? 0) + 1;
  return counts;
}

export function area(outline: Polygon): number {
  // Half the sum of the cross products of neighbouring corners is the area, signed by the winding,
  // hence the absolute value. A square with side 10 gives 0 + 100 + 100 + 0, halved to 100.
  const crosses = outline.map((a, index) => {
    const b = present(outline[(index + 1) % outline.length]);
    return a.x * b.y - b.x * a.y;
  });
  return Math.abs(sum(crosses)) / 2;
}

/** Negative inside an outline. */
export function clearance(outlines: Polygon[], { x, y }: Point): number {
  // The smallest value wins, so being inside one outline makes the result negative however far
  // away the others are. Without outlines it is Infinity.
  return Math.min(
    ...outlines.map((outline) => distanceToOutline(outline, x, y) * (insidePolygon(outline, x, y) ? -1 : 1)),
  );
}

/**
 * Measured on the authored field, so points of a compiled map don't belong here. Negative outside
 * it.
 */
export function fromEdge({ x, y }: Point): number {
  return Math.min(x, y, 2880 - x, 1600 - y);
}

export function least<Item>(items: readonly Item[], measure: (item: Item) => number): number {
  return Math.min(...items.map(measure));
}

/** The least distance from one of `points` to the rim of one of `others`. */
export function leastGap(points: readonly Point[], others: readonly (Point & { r?: number })[]): number {
  return least(points, (point) =>
    least(others, (other) => (other === point ? Infinity : distance(point, other) - (other.r ?? 0))),
  );
}

export function countWithImage(points: readonly Point[], image: (point: Point) => Point): number {
  // A point may serve as its own image, as one on the axis of a mirroring does.
  return points.filter((point) => points.some((other) => distance(image(point), other) < 0.11)).length;
}

export function clumpSizes(bushes: readonly Circle[]): number[] {
  const left = new Set(bushes);
  const sizes: number[] = [];
  for (const first of left) {
    const clump = [first];
    left.delete(first);
    // The clump grows while it is being walked, so bushes that touch only through others join it
    // too. Rims up to 10 apart count as touching, and each bush leaves `left` as it joins, so it
    // is counted once.
    for (const bush of clump) {
      const touching = [...left].filter((other) => distance(bush, other) < bush.r + other.r + 10);
      for (const other of touching) left.delete(other);
      clump.push(...touching);
    }
    sizes.push(clump.length);
  }
  return sizes;
}

/**
 * Ground is looked at only at grid points this far apart, so a narrower obstacle or gap can fall
 * between them.
 */
const WALK_STEP = 16;

/** Those of `goals` that cannot be walked to from the first, and the share of open ground that cannot. */
export function walkAbout(W: number, H: number, isOpen: (point: Point) => boolean, goals: readonly Point[]) {
  const columns = Math.ceil(W / WALK_STEP);
  const placeOf = (node: number) => ({
    x: (node % columns) * WALK_STEP,
    y: Math.floor(node / columns) * WALK_STEP,
  });
  const nodeOf = ({ x, y }: Point) => Math.round(y / WALK_STEP) * columns + Math.round(x / WALK_STEP);
  const open = Array.from({ length: columns * Math.ceil(H / WALK_STEP) }, (_, node) => isOpen(placeOf(node)));
  const reached = new Set([nodeOf(present(goals[0]))]);
  // A set also visits what is added during the loop and takes each node once, so this spreads over
  // all connected open ground and then ends.
  for (const node of reached) {
    // Nodes above or below the grid are `undefined` in `open` and stop the walk. The sides have no
    // such stop, as `node - 1` in the first column is the end of the row before, so `isOpen` has
    // to close the side columns.
    for (const next of [node - 1, node + 1, node - columns, node + columns])
      if (open[next]) reached.add(next);
  }
  // The first goal counts as reached without being tested, so it should stand on open ground. With
  // 990 of 1000 open nodes reached, the share is 0.01.
  return {
    unreached: goals.filter((goal) => !reached.has(nodeOf(goal))),
    cutOffShare: 1 - reached.size / open.filter(Boolean).length,
  };
}
