// Points, directions, placements and curves, in the short forms that recipes use. Every result is a new object.
import { CatmullRomCurve3, Euler, Matrix4, Quaternion, Vector3 } from 'three';

export type Triple = readonly [number, number, number];

export const UP: Readonly<Vector3> = new Vector3(0, 1, 0);
/** No turn. */
export const UPRIGHT: Triple = [0, 0, 0];

export function point(x: number, y: number, z: number): Vector3 {
  return new Vector3(x, y, z);
}

export function unit(x: number, y: number, z: number): Vector3 {
  return new Vector3(x, y, z).normalize();
}

/** The point at a distance from the vertical axis. */
export function around(angle: number, distance = 1, y = 0): Vector3 {
  return new Vector3(Math.cos(angle) * distance, y, Math.sin(angle) * distance);
}

export function moved(from: Vector3, direction: Vector3, length = 1): Vector3 {
  return from.clone().addScaledVector(direction, length);
}

/** Scales, then turns about z, x and y in that order, then moves. `turn` names the angles about x, y and z. */
export function placed(at: Vector3 | Triple, turn: Triple = UPRIGHT, size: Triple | number = 1): Matrix4 {
  const place = at instanceof Vector3 ? at : point(...at);
  const scale = typeof size === 'number' ? point(size, size, size) : point(...size);
  return new Matrix4().compose(place, new Quaternion().setFromEuler(new Euler(...turn, 'YXZ')), scale);
}

/** Places a shape so that its up axis points along `direction`. */
export function aimed(at: Vector3, direction: Vector3, size = point(1, 1, 1)): Matrix4 {
  return new Matrix4().compose(at, new Quaternion().setFromUnitVectors(UP, direction), size);
}

export function catmullCurve(points: readonly (Vector3 | Triple)[]): CatmullRomCurve3 {
  const vectors = points.map((entry) => (entry instanceof Vector3 ? entry : point(...entry)));
  return new CatmullRomCurve3(vectors, false, 'catmullrom', 0.5);
}

/** The direction at `angle` in the plane across `normal`. */
export function across(normal: Vector3, angle: number): Vector3 {
  const first = sideOf(normal);
  const second = normal.clone().cross(first);
  return first.multiplyScalar(Math.cos(angle)).addScaledVector(second, Math.sin(angle));
}

export function sideOf(normal: Vector3): Vector3 {
  const reference = Math.abs(normal.y) > 0.9 ? point(1, 0, 0) : UP;
  return normal.clone().cross(reference).normalize();
}
