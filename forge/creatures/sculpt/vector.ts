// The forge's vectors, with a creature's own directions, turns and curves. A creature looks along +z; its left is +x.
import { clamp01, lerp } from '../../../src/game/core/numbers';
import { cross, dot, length, mix, scale, step, sub, UP, unit, type V3 } from '../../kit/vector';

export * from '../../kit/vector';

export type V2 = readonly [number, number];

export const DEGREE = Math.PI / 180;
export const DOWN: V3 = [0, -1, 0];
export const FORWARD: V3 = [0, 0, 1];
export const BACKWARD: V3 = [0, 0, -1];
export const SIDEWAYS: V3 = [1, 0, 0];
export const ZERO: V3 = [0, 0, 0];

export const mirror = (vector: V3): V3 => [-vector[0], vector[1], vector[2]];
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
export function along(points: readonly V3[], share: number): V3 {
  const [index, fraction] = stretchAt(points.length, share);
  const [from, to] = [points[index], points[index + 1]];
  const before = points[index - 1] ?? mix(from, to, -1);
  const after = points[index + 2] ?? mix(from, to, 2);
  return [
    spline(before[0], from[0], to[0], after[0], fraction),
    spline(before[1], from[1], to[1], after[1], fraction),
    spline(before[2], from[2], to[2], after[2], fraction),
  ];
}

export function tangent(points: readonly V3[], share: number): V3 {
  return unit(sub(along(points, share + 0.01), along(points, share - 0.01)));
}

/** Smooth curve through evenly spaced values. */
export function curveOf(values: readonly number[]): (share: number) => number {
  return (share) => {
    const [index, fraction] = stretchAt(values.length, share);
    const [from, to] = [values[index], values[index + 1]];
    return spline(values[index - 1] ?? 2 * from - to, from, to, values[index + 2] ?? 2 * to - from, fraction);
  };
}

/** `count` evenly spaced values, both ends included; a single one lies in the middle. */
export function spread(count: number, from = 0, to = 1): number[] {
  return Array.from({ length: count }, (_, index) => lerp(from, to, count === 1 ? 0.5 : index / (count - 1)));
}

/** Directions that cover a sphere evenly, from the top down. */
export function everyWay(count: number): V3[] {
  return Array.from({ length: count }, (_, index) =>
    aim(index * 137.508, Math.asin(1 - (2 * index + 1) / count) / DEGREE),
  );
}

/** Which stretch between `count` points holds t, and how far into it. */
export function stretchAt(count: number, share: number): [index: number, fraction: number] {
  const place = clamp01(share) * (count - 1);
  const index = Math.max(0, Math.min(Math.floor(place), count - 2));
  return [index, place - index];
}

function spline(before: number, from: number, to: number, after: number, fraction: number): number {
  return (
    0.5 *
    (2 * from +
      fraction *
        (to -
          before +
          fraction *
            (2 * before - 5 * from + 4 * to - after + fraction * (3 * (from - to) + after - before))))
  );
}
