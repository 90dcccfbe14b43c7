// The field every showdown arena is authored on, its scale, and the words layouts are written in.

import { funFlags } from '../core/flags';
import { own } from '../core/own';
import type { Circle, LayoutWall, Point, Polygon } from './types';

export const TILE = 80;
export const GRID = { cols: 36, rows: 20 } as const;
export const FIELD = { W: GRID.cols * TILE, H: GRID.rows * TILE } as const;
const WALL_HP = { wall: 90, wall_thick: 220 } as const;

const BIG_MAP_SCALE = 1.3;

type ShapeRow = readonly [columns: number, rows: number, radius: number];

// biome-ignore format: one shape a line
const BUSH_SHAPES = {
  sm: [[0, 0, 58]],
  med: [[0, 0, 70]],
  tall: [[0, -0.32, 62], [0, 0.32, 64]],
  wide: [[-0.45, 0, 66], [0.5, 0, 68]],
  wideSym: [[-0.475, 0, 67], [0.475, 0, 67]],
  big: [[-0.4, -0.15, 74], [0.45, 0.1, 76], [0, 0.5, 66]],
  mega: [[-0.7, -0.35, 84], [0.7, -0.3, 86], [0, 0.55, 78]],
} as const satisfies Record<string, readonly ShapeRow[]>;

export type BushShape = keyof typeof BUSH_SHAPES;

interface ClosingRing {
  target: number;
  shrinkStart: number;
  shrinkDur: number;
}

let scale: number | undefined;

/** Decided at first use, once the page has attached its flags, and fixed from then on. */
export function mapScale(): number {
  scale ??= funFlags.on('bigMaps') ? BIG_MAP_SCALE : 1;
  return scale;
}

/** The room that the ring leaves grows with the map, and its time to close by half as much. */
export function ringAtScale(ring: ClosingRing, scale: number): ClosingRing {
  return {
    target: Math.round(ring.target * scale),
    shrinkStart: ring.shrinkStart,
    shrinkDur: Math.round(ring.shrinkDur * (1 + (scale - 1) / 2)),
  };
}

export function tileCentre(column: number, row: number): Point {
  return { x: (column + 0.5) * TILE, y: (row + 0.5) * TILE };
}

export function polyWall({ x, y, r, thick }: Circle & { thick?: boolean }, poly: Polygon): LayoutWall {
  const hp = thick ? WALL_HP.wall_thick : WALL_HP.wall;
  return { x, y, r, kind: 'wall', hp, maxHp: hp, poly };
}

export function bushCluster(column: number, row: number, shape: string): Circle[] {
  const rows: readonly ShapeRow[] = own(BUSH_SHAPES, shape) ?? BUSH_SHAPES.med;
  return rows.map(([dx, dy, r]) => ({ ...tileCentre(column + dx, row + dy), r }));
}

export function mirrorPoint({ x, y }: Point): Point {
  return { x: FIELD.W - x, y };
}

export function mirrorItem<Item extends Point>(item: Item): Item {
  return { ...item, x: FIELD.W - item.x };
}
