// Points and rectangles in map units: x grows to the right, y downwards.
import { hypot } from '../../core/exact-math';
import { clamp } from '../../core/numbers';

export interface Point {
  x: number;
  y: number;
}
export interface Rect {
  x0: number;
  y0: number;
  x1: number;
  y1: number;
}

/** Reads "x,y x,y …", which keeps long outlines short. */
export function pointsOf(pairs: string): Point[] {
  return pairs
    .trim()
    .split(/\s+/)
    .map((pair) => {
      const [x, y] = pair.split(',').map(Number);
      return { x, y };
    });
}

export function distance(from: Point, to: Point): number {
  return hypot(to.x - from.x, to.y - from.y);
}

export function distanceToRect(point: Point, { x0, y0, x1, y1 }: Rect): number {
  return distance(point, { x: clamp(point.x, x0, x1), y: clamp(point.y, y0, y1) });
}

export function contains({ x0, y0, x1, y1 }: Rect, { x, y }: Point): boolean {
  return x >= x0 && x <= x1 && y >= y0 && y <= y1;
}

export function grown({ x0, y0, x1, y1 }: Rect, margin: number): Rect {
  return { x0: x0 - margin, y0: y0 - margin, x1: x1 + margin, y1: y1 + margin };
}

export function shifted({ x0, y0, x1, y1 }: Rect, { x, y }: Point): Rect {
  return { x0: x0 + x, y0: y0 + y, x1: x1 + x, y1: y1 + y };
}

export function union(rects: readonly Rect[]): Rect {
  const edges = (edge: keyof Rect) => rects.map((rect) => rect[edge]);
  return {
    x0: Math.min(...edges('x0')),
    y0: Math.min(...edges('y0')),
    x1: Math.max(...edges('x1')),
    y1: Math.max(...edges('y1')),
  };
}

export function boundsOf(points: readonly Point[]): Rect {
  return union(points.map(({ x, y }) => ({ x0: x, y0: y, x1: x, y1: y })));
}

/** How far two rectangles reach into each other along each axis. */
export function overlap(first: Rect, second: Rect): Point {
  return {
    x: Math.max(0, Math.min(first.x1, second.x1) - Math.max(first.x0, second.x0)),
    y: Math.max(0, Math.min(first.y1, second.y1) - Math.max(first.y0, second.y0)),
  };
}

/** 0 for rectangles that only touch. */
export function overlapArea(first: Rect, second: Rect): number {
  const { x, y } = overlap(first, second);
  return x * y;
}

/** Row by row from the top left corner. */
export function gridOver({ x0, y0, x1, y1 }: Rect, step: number): Point[] {
  const points: Point[] = [];
  for (let y = y0; y <= y1; y += step) for (let x = x0; x <= x1; x += step) points.push({ x, y });
  return points;
}

/** The first of equals. */
export function cheapest<Item>(items: readonly Item[], costOf: (item: Item) => number): Item | undefined {
  let best: Item | undefined;
  let lowest = Infinity;
  for (const item of items) {
    const cost = costOf(item);
    if (cost >= lowest) continue;
    best = item;
    lowest = cost;
  }
  return best;
}

/** Where a line from `start` along `way` crosses the outline, in shares of the way. It may be longer than that. */
export function crossingsOf(outline: readonly Point[], start: Point, way: Point): number[] {
  return outline.flatMap((corner, index) => {
    const next = outline[(index + 1) % outline.length];
    const edge = { x: next.x - corner.x, y: next.y - corner.y };
    const offset = { x: corner.x - start.x, y: corner.y - start.y };
    const skew = way.x * edge.y - way.y * edge.x;
    if (skew === 0) return [];
    const alongWay = (offset.x * edge.y - offset.y * edge.x) / skew;
    const alongEdge = (offset.x * way.y - offset.y * way.x) / skew;
    return alongWay > 0 && alongEdge >= 0 && alongEdge <= 1 ? [alongWay] : [];
  });
}
