// The edge of the world: a map's wobbly rim, a plain rectangle, or the starting ring of a random arena.
import { BORDER_AMPLITUDE, boundaryBoundsAt } from '../../arenas';
import { clamp } from '../../core/numbers';
import type { Point, World } from '../types';
import { length } from './geometry';

const AIM_MARGIN = 30;

const rim = { loX: 0, hiX: 0, loY: 0, hiY: 0 };
const kept: Point = { x: 0.5, y: 0.5 };

export function clampToArena(world: World, x: number, y: number, r: number): Point {
  const point = { x, y };
  keepInArena(world, point, r);
  return point;
}

/** `clampToArena`, in place. */
export function keepInArena(world: World, point: Point, r: number): void {
  if (hasEdges(world)) {
    if (world.mapId) keepInRim(world, point, r);
    point.x = clamp(point.x, r, world.W - r);
    point.y = clamp(point.y, r, world.H - r);
    return;
  }
  const { cx, cy, startR } = world.ring;
  const limit = Math.max(0, startR - r);
  const gap = length(point.x - cx, point.y - cy);
  if (gap <= limit) return;
  point.x = cx + ((point.x - cx) / gap) * limit;
  point.y = cy + ((point.y - cy) / gap) * limit;
}

export function fitsInArena(world: World, x: number, y: number, r: number): boolean {
  kept.x = x;
  kept.y = y;
  keepInArena(world, kept, r);
  return Math.abs(kept.x - x) <= 0.5 && Math.abs(kept.y - y) <= 0.5;
}

/** False for the random arena, which is round and reaches past its square. */
export function hasEdges(world: World): boolean {
  return Boolean(world.mapId || world.arenaKind);
}

/** Keeps the place of a zone or a blast a little inside the world. */
export function clampPoint(world: World, { x, y }: Point): Point {
  return { x: clamp(x, AIM_MARGIN, world.W - AIM_MARGIN), y: clamp(y, AIM_MARGIN, world.H - AIM_MARGIN) };
}

export function halfDiagonal(width: number, height: number): number {
  return length(width, height) / 2;
}

function keepInRim({ W, H }: World, point: Point, r: number): void {
  const { x, y } = point;
  if (Math.min(x, y, W - x, H - y) > r + BORDER_AMPLITUDE) return;
  boundaryBoundsAt(W, H, x, y, rim);
  point.x = clamp(x, rim.loX + r, rim.hiX - r);
  point.y = clamp(y, rim.loY + r, rim.hiY - r);
}
