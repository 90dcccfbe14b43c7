// Vectors are plain tuples, so that species files read like lists. A creature looks along +z; its left is +x.
import { clamp01, lerp } from '../../../src/game/core/numbers';

export type V3 = readonly [number, number, number];
export type V2 = readonly [number, number];

export const DEGREE = Math.PI / 180;
export const UP: V3 = [0, 1, 0];
export const DOWN: V3 = [0, -1, 0];
export const FORWARD: V3 = [0, 0, 1];
export const BACKWARD: V3 = [0, 0, -1];
export const SIDEWAYS: V3 = [1, 0, 0];
export const ZERO: V3 = [0, 0, 0];

export const add = (a: V3, b: V3): V3 => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
export const sub = (a: V3, b: V3): V3 => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
export const scale = (a: V3, by: number): V3 => [a[0] * by, a[1] * by, a[2] * by];
export const step = (from: V3, way: V3, far: number): V3 => [
  from[0] + way[0] * far,
  from[1] + way[1] * far,
  from[2] + way[2] * far,
];
export const dot = (a: V3, b: V3): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
export const cross = (a: V3, b: V3): V3 => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
export const length = (a: V3): number => Math.sqrt(dot(a, a));
export const distance = (a: V3, b: V3): number => length(sub(a, b));
export const unit = (a: V3): V3 => scale(a, 1 / (length(a) || 1));
export const mix = (a: V3, b: V3, t: number): V3 => [
  lerp(a[0], b[0], t),
  lerp(a[1], b[1], t),
  lerp(a[2], b[2], t),
];
export const mirror = (a: V3): V3 => [-a[0], a[1], a[2]];
export const radii = (size: number | V3): V3 => (typeof size === 'number' ? [size, size, size] : size);

/** Direction for a heading (0 forward, 90 the creature's left, 180 back) and an elevation, in degrees. */
export function aim(heading: number, elevation: number): V3 {
  const flat = Math.cos(elevation * DEGREE);
  return [Math.sin(heading * DEGREE) * flat, Math.sin(elevation * DEGREE), Math.cos(heading * DEGREE) * flat];
}

export function rotate(point: V3, axis: V3, degrees: number): V3 {
  const around = unit(axis);
  const cos = Math.cos(degrees * DEGREE);
  const turned = step(scale(point, cos), cross(around, point), Math.sin(degrees * DEGREE));
  return step(turned, around, dot(around, point) * (1 - cos));
}

/** The unit vector nearest to `wish` that stands square on `axis`. */
export function squareTo(axis: V3, wish: V3): V3 {
  for (const candidate of [wish, FORWARD, UP]) {
    const rest = step(candidate, axis, -dot(candidate, axis));
    if (length(rest) > 0.05) return unit(rest);
  }
  return SIDEWAYS;
}

/** Point on the smooth curve through all points; t runs from 0 to 1. */
export function along(points: readonly V3[], t: number): V3 {
  const [i, f] = stretchAt(points.length, t);
  const [b, c] = [points[i], points[i + 1]];
  const a = points[i - 1] ?? mix(b, c, -1);
  const d = points[i + 2] ?? mix(b, c, 2);
  return [
    spline(a[0], b[0], c[0], d[0], f),
    spline(a[1], b[1], c[1], d[1], f),
    spline(a[2], b[2], c[2], d[2], f),
  ];
}

export function tangent(points: readonly V3[], t: number): V3 {
  return unit(sub(along(points, t + 0.01), along(points, t - 0.01)));
}

/** Smooth curve through evenly spaced values. */
export function curveOf(values: readonly number[]): (t: number) => number {
  return (t) => {
    const [i, f] = stretchAt(values.length, t);
    const [b, c] = [values[i], values[i + 1]];
    return spline(values[i - 1] ?? 2 * b - c, b, c, values[i + 2] ?? 2 * c - b, f);
  };
}

/** `count` evenly spaced values, both ends included; a single one lies in the middle. */
export function spread(count: number, from = 0, to = 1): number[] {
  return Array.from({ length: count }, (_, i) => lerp(from, to, count === 1 ? 0.5 : i / (count - 1)));
}

/** Directions that cover a sphere evenly, from the top down. */
export function everyWay(count: number): V3[] {
  return Array.from({ length: count }, (_, i) =>
    aim(i * 137.508, Math.asin(1 - (2 * i + 1) / count) / DEGREE),
  );
}

/** Which stretch between `count` points holds t, and how far into it. */
export function stretchAt(count: number, t: number): [index: number, fraction: number] {
  const place = clamp01(t) * (count - 1);
  const index = Math.max(0, Math.min(Math.floor(place), count - 2));
  return [index, place - index];
}

function spline(a: number, b: number, c: number, d: number, f: number): number {
  return 0.5 * (2 * b + f * (c - a + f * (2 * a - 5 * b + 4 * c - d + f * (3 * (b - c) + d - a))));
}
