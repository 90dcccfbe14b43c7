// The plane that sprites are drawn on: -1 to 1 on both axes, y down, so "up" is -y.
import { valueNoise } from '../../../src/game/core/noise';
import { lerp } from '../../../src/game/core/numbers';
import { randomStream } from '../../../src/game/core/rng';

export type Point = [x: number, y: number];
/** Half the width of a stroke, from its start (0) to its end (1). */
export type Width = (along: number) => number;

export const polar = (angle: number, radius: number): Point => [
  Math.cos(angle) * radius,
  Math.sin(angle) * radius,
];
export const shifted = ([x, y]: Point, dx: number, dy: number): Point => [x + dx, y + dy];

/** Widest in the middle. */
export const lens =
  (width: number, fullness = 0.8): Width =>
  (along) =>
    width * Math.sin(Math.PI * along) ** fullness;
/** Widest early when `peak` is below 1. */
export const drop =
  (width: number, peak = 0.5): Width =>
  (along) =>
    width * Math.max(0, Math.sin(Math.PI * along ** peak)) ** 0.9;
export const spike =
  (width: number): Width =>
  (along) =>
    width * (1 - along);

export function dice(seed: number) {
  const unit = randomStream(Math.imul(seed, 2654435761) || 1);
  return {
    unit,
    between: (low: number, high: number) => lerp(low, high, unit()),
    signed: () => 2 * unit() - 1,
  };
}

/** Smooth, from -1 to 1. */
export function noise(x: number, y: number, seed = 1): number {
  return valueNoise(x, y, seed, hash);
}

/** Noise along a circle, which closes without a seam. */
export function roundNoise(angle: number, frequency: number, seed: number): number {
  return noise(...polar(angle, frequency), seed);
}

function hash(x: number, y: number, seed: number): number {
  const mixed = Math.imul(x, 374761393) ^ Math.imul(y, 668265263) ^ Math.imul(seed, 974634777);
  const word = Math.imul(mixed ^ (mixed >>> 13), 1274126177);
  return ((word ^ (word >>> 16)) >>> 0) / 2147483648 - 1;
}
