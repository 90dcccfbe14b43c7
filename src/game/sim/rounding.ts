// The rounding of what goes into events and snapshots.
import type { Bit, Point } from './types';

export function tenths(value: number): number {
  return Math.round(value * 10) / 10;
}

export function hundredths(value: number): number {
  return Math.round(value * 100) / 100;
}

export function wholePoint({ x, y }: Point): Point {
  return { x: Math.round(x), y: Math.round(y) };
}

export function bit(value: unknown): Bit {
  return value ? 1 : 0;
}
