// The soft body is a distance field: rounded shapes that melt into each other. Negative is inside.
import { clamp, clamp01 } from '../../../src/game/core/numbers';
import { randomStream } from '../../../src/game/core/rng';
import type { Rgb } from './color';
import {
  add,
  distance,
  dot,
  everyWay,
  FORWARD,
  length,
  mix,
  rotate,
  SIDEWAYS,
  step,
  sub,
  UP,
  unit,
  type V3,
} from './vector';

export interface Shape {
  readonly center: V3;
  /** Radius of a ball around `center` that holds the shape. */
  readonly reach: number;
  readonly distance: (x: number, y: number, z: number) => number;
}

export interface Soft extends Shape {
  readonly bone: string;
  readonly color: Rgb;
  /** Radius of the smooth joint with whatever came before. */
  readonly blend: number;
  /** Removes volume instead of adding it. */
  readonly carve: boolean;
  /** Islands are meshed apart and meet in crisp seams; a jaw can leave the face without tearing skin. */
  readonly island: string;
}

export const FAR = 9;
const NORMAL_STEP = 0.028;
const CHISELLED_FACES = 18;

/** `tilt` is degrees about x, then y, then z. */
export function ellipsoid(center: V3, [radiusX, radiusY, radiusZ]: V3, tilt: V3 = [0, 0, 0]): Shape {
  const [axisX, axisY, axisZ] = [SIDEWAYS, UP, FORWARD].map((axis) =>
    rotate(rotate(rotate(axis, SIDEWAYS, tilt[0]), UP, tilt[1]), FORWARD, tilt[2]),
  );
  const least = Math.min(radiusX, radiusY, radiusZ);
  return {
    center,
    reach: Math.max(radiusX, radiusY, radiusZ),
    distance(pointX, pointY, pointZ) {
      const x = pointX - center[0];
      const y = pointY - center[1];
      const z = pointZ - center[2];
      const localX = (axisX[0] * x + axisX[1] * y + axisX[2] * z) / radiusX;
      const localY = (axisY[0] * x + axisY[1] * y + axisY[2] * z) / radiusY;
      const localZ = (axisZ[0] * x + axisZ[1] * y + axisZ[2] * z) / radiusZ;
      const level = Math.sqrt(localX * localX + localY * localY + localZ * localZ);
      const slope = Math.sqrt(
        (localX * localX) / (radiusX * radiusX) +
          (localY * localY) / (radiusY * radiusY) +
          (localZ * localZ) / (radiusZ * radiusZ),
      );
      return slope < 1e-6 ? -least : Math.max((level * (level - 1)) / slope, -least);
    },
  };
}

/** The hull of two balls. */
export function roundCone(from: V3, to: V3, fromRadius: number, toRadius: number): Shape {
  const long = Math.max(distance(from, to), 1e-6);
  const axis = unit(sub(to, from));
  const taper = clamp((toRadius - fromRadius) / long, -0.99, 0.99);
  const lean = taper / Math.sqrt(1 - taper * taper);
  return {
    center: mix(from, to, 0.5),
    reach: long / 2 + Math.max(fromRadius, toRadius),
    distance(pointX, pointY, pointZ) {
      const x = pointX - from[0];
      const y = pointY - from[1];
      const z = pointZ - from[2];
      const height = x * axis[0] + y * axis[1] + z * axis[2];
      const offSquared = Math.max(0, x * x + y * y + z * z - height * height);
      const nearest = Math.min(long, Math.max(0, height + Math.sqrt(offSquared) * lean));
      return Math.sqrt(offSquared + (height - nearest) ** 2) - fromRadius - taper * nearest;
    },
  };
}

/** Shapes joined without any blend. */
export function union(shapes: readonly Shape[]): Shape {
  const center = mix(shapes[0].center, shapes[shapes.length - 1].center, 0.5);
  return {
    center,
    reach: Math.max(...shapes.map((shape) => distance(center, shape.center) + shape.reach)),
    distance: (x, y, z) => shapes.reduce((least, shape) => Math.min(least, shape.distance(x, y, z)), FAR),
  };
}

/** A stone with flat faces and bevelled edges that roughly fills an ellipsoid. One face looks forward. */
export function chiselled(center: V3, size: V3, seed: number): Shape {
  const random = randomStream(seed);
  const jitter = (): number => (random() - 0.5) * 0.45;
  const ways = everyWay(CHISELLED_FACES).map((way) => unit(add(way, [jitter(), jitter(), jitter()])));
  const planes = [FORWARD, ...ways.filter((way) => way[2] < 0.85)].map((normal) => ({
    normal,
    level: length([normal[0] * size[0], normal[1] * size[1], normal[2] * size[2]]) * (0.88 + random() * 0.06),
  }));
  const hull = ellipsoid(center, [size[0] * 1.12, size[1] * 1.12, size[2] * 1.12]);
  return {
    center,
    reach: hull.reach,
    distance(x, y, z) {
      let most = hull.distance(x, y, z);
      const offset: V3 = [x - center[0], y - center[1], z - center[2]];
      for (const { normal, level } of planes) most = -smoothMin(-most, level - dot(offset, normal), 0.06);
      return most;
    },
  };
}

export function evaluate(softs: readonly Soft[], x: number, y: number, z: number): number {
  let value = FAR;
  for (const soft of softs) {
    const own = soft.distance(x, y, z);
    value = soft.carve ? -smoothMin(-value, own, soft.blend) : smoothMin(value, own, soft.blend);
  }
  return value;
}

export const valueAt = (softs: readonly Soft[], at: V3): number => evaluate(softs, at[0], at[1], at[2]);

export function gradient(softs: readonly Soft[], [x, y, z]: V3): V3 {
  const nudge = NORMAL_STEP;
  const a = evaluate(softs, x + nudge, y - nudge, z - nudge);
  const b = evaluate(softs, x - nudge, y - nudge, z + nudge);
  const c = evaluate(softs, x - nudge, y + nudge, z - nudge);
  const d = evaluate(softs, x + nudge, y + nudge, z + nudge);
  return [(a - b - c + d) / (4 * nudge), (c + d - a - b) / (4 * nudge), (b + d - a - c) / (4 * nudge)];
}

/** Where a ray from inside the body first leaves it. */
export function exit(softs: readonly Soft[], from: V3, way: V3): V3 {
  let far = 0;
  for (let index = 0; index < 60; index++) {
    const depth = -valueAt(softs, step(from, way, far));
    if (Math.abs(depth) < 0.0005 || (index === 0 && depth < 0)) break;
    far += depth * 0.8;
  }
  return step(from, way, far);
}

/** The point of the skin nearest to a point close by. */
export function settle(softs: readonly Soft[], point: V3, rounds = 6, longest = 0.3): V3 {
  let at = point;
  for (let index = 0; index < rounds; index++) {
    const slope = gradient(softs, at);
    at = step(at, unit(slope), -clamp(valueAt(softs, at) / Math.max(0.5, length(slope)), -longest, longest));
  }
  return at;
}

function smoothMin(a: number, b: number, blend: number): number {
  const overlap = clamp01(1 - Math.abs(a - b) / blend);
  return Math.min(a, b) - overlap * overlap * blend * 0.25;
}
