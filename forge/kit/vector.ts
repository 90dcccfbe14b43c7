// Vectors in space as plain tuples, so that designs read like lists. y is up.
import { lerp } from '../../src/game/core/numbers';

export type V3 = readonly [x: number, y: number, z: number];

export const UP: V3 = [0, 1, 0];

export const add = (a: V3, b: V3): V3 => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
export const sub = (a: V3, b: V3): V3 => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
export const scale = (vector: V3, by: number): V3 => [vector[0] * by, vector[1] * by, vector[2] * by];
/**
 * `far` counts in lengths of `way`, which is not normalised here: from the origin along [0, 2, 0],
 * a `far` of 3 ends at y 6.
 */
export const step = (from: V3, way: V3, far: number): V3 => [
  from[0] + way[0] * far,
  from[1] + way[1] * far,
  from[2] + way[2] * far,
];
export const dot = (a: V3, b: V3): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
/**
 * The order matters, since swapping the two flips the result: x cross y gives [0, 0, 1], y cross x
 * gives [0, 0, -1].
 */
export const cross = (a: V3, b: V3): V3 => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
export const length = (vector: V3): number => Math.sqrt(dot(vector, vector));
export const distance = (a: V3, b: V3): number => length(sub(a, b));
/**
 * A zero vector is divided by 1 instead of 0, so it comes back as zero and not as NaN.
 */
export const unit = (vector: V3): V3 => scale(vector, 1 / (length(vector) || 1));
export const mix = (from: V3, to: V3, share: number): V3 => [
  lerp(from[0], to[0], share),
  lerp(from[1], to[1], share),
  lerp(from[2], to[2], share),
];
