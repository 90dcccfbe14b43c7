// What a dark outline is drawn from: a shape blown up along normals that part nowhere, of which only the back shows.
// A face's own normals would tear it open at every edge.
import { BufferAttribute, BufferGeometry, Vector3 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';

/** Steps of a model unit within which two corners are one. */
const WELD_STEPS = 10_000;
/** Wider than any model, in those steps. */
const ROW = 2 ** 17;
/** As dark as the line round a fighter. */
const INK = 0.008;

/** The same shape with such normals. It keeps how far each corner sways. */
export function inkShell(shape: BufferGeometry): BufferGeometry {
  const loose = shape.index ? shape.toNonIndexed() : shape;
  const points = Float32Array.from(loose.getAttribute('position').array);
  const shell = new BufferGeometry()
    .setAttribute('position', new BufferAttribute(points, 3))
    .setAttribute('normal', new BufferAttribute(weldedNormals(points), 3));
  if (loose.hasAttribute('aSway')) shell.setAttribute('aSway', loose.getAttribute('aSway'));
  return shell;
}

/**
 * A painted shape with its own outline: the shell turned inside out, so that a material of front faces shows its far
 * side only. It costs no draw call, which matters for what is drawn by the dozen.
 */
export function withInk(shape: BufferGeometry, width: number): BufferGeometry {
  const painted = shape.index ? shape.toNonIndexed() : shape;
  return mergeGeometries([painted, inkLine(painted, width)]);
}

/** The outline alone, of a shape without an index. */
export function inkLine(shape: BufferGeometry, width: number): BufferGeometry {
  const points = Float32Array.from(shape.getAttribute('position').array);
  const outward = weldedNormals(points);
  const places = new Float32Array(points.length);
  const normals = new Float32Array(points.length);
  // From the last corner to the first, which turns each face round.
  for (let from = points.length - 3, to = 0; from >= 0; from -= 3, to += 3) {
    for (let axis = 0; axis < 3; axis++) {
      normals[to + axis] = outward[from + axis];
      places[to + axis] = points[from + axis] + width * outward[from + axis];
    }
  }
  return new BufferGeometry()
    .setAttribute('position', new BufferAttribute(places, 3))
    .setAttribute('normal', new BufferAttribute(normals, 3))
    .setAttribute('color', new BufferAttribute(new Float32Array(points.length).fill(INK), 3));
}

/** Every corner gets the mean of all faces that meet there. */
export function weldedNormals(points: Float32Array): Float32Array<ArrayBuffer> {
  const normals = new Float32Array(points.length);
  /** By place, the first corner there. It gathers the sum of all of them. */
  const firsts = new Map<number, number>();
  const firstOf = new Uint32Array(points.length / 3);
  const sums = new Float64Array(points.length);
  const [a, b, c] = [new Vector3(), new Vector3(), new Vector3()];
  for (let face = 0; face < points.length; face += 9) {
    a.fromArray(points, face);
    b.fromArray(points, face + 3).sub(a);
    c.fromArray(points, face + 6).sub(a);
    const { x, y, z } = b.cross(c).normalize();
    for (let at = face; at < face + 9; at += 3) {
      const key = cornerKey(points[at], points[at + 1], points[at + 2]);
      const first = firsts.get(key) ?? at;
      if (first === at) firsts.set(key, at);
      firstOf[at / 3] = first;
      sums[first] += x;
      sums[first + 1] += y;
      sums[first + 2] += z;
    }
  }
  for (let at = 0; at < points.length; at += 3)
    a.fromArray(sums, firstOf[at / 3])
      .normalize()
      .toArray(normals, at);
  return normals;
}

function cornerKey(x: number, y: number, z: number): number {
  return (Math.round(x * WELD_STEPS) * ROW + Math.round(y * WELD_STEPS)) * ROW + Math.round(z * WELD_STEPS);
}
