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
  const shell = inkShell(shape).deleteAttribute('aSway');
  const { position, normal } = shell.attributes;
  for (const [index, outward] of normal.array.entries()) position.array[index] += width * outward;
  const backwards = Array.from({ length: position.count }, (_, corner) => position.count - 1 - corner);
  const ink = new Float32Array(position.array.length).fill(INK);
  shell.setAttribute('color', new BufferAttribute(ink, 3)).setIndex(backwards);
  return mergeGeometries([shape.index ? shape.toNonIndexed() : shape, shell.toNonIndexed()]);
}

/** Every corner gets the mean of all faces that meet there. */
export function weldedNormals(points: Float32Array): Float32Array<ArrayBuffer> {
  const sums = new Map<number, Vector3>();
  const corners: Vector3[] = [];
  const [a, b, c] = [new Vector3(), new Vector3(), new Vector3()];
  for (let first = 0; first < points.length; first += 9) {
    a.fromArray(points, first);
    b.fromArray(points, first + 3).sub(a);
    c.fromArray(points, first + 6).sub(a);
    const facing = b.cross(c).normalize();
    for (let slot = first; slot < first + 9; slot += 3) {
      const key = cornerKey(points[slot], points[slot + 1], points[slot + 2]);
      const sum = sums.get(key) ?? new Vector3();
      sums.set(key, sum.add(facing));
      corners.push(sum);
    }
  }
  for (const sum of sums.values()) sum.normalize();
  const normals = new Float32Array(points.length);
  for (const [index, normal] of corners.entries()) normal.toArray(normals, 3 * index);
  return normals;
}

function cornerKey(x: number, y: number, z: number): number {
  return (Math.round(x * WELD_STEPS) * ROW + Math.round(y * WELD_STEPS)) * ROW + Math.round(z * WELD_STEPS);
}
