// The shape that a facility's dark outline and its selection shell are drawn from: the model without its details,
// with normals that part nowhere. A face's own normals would tear the shell open at every edge.
import { BufferAttribute, BufferGeometry, Vector3 } from 'three';
import type { MeshRecord } from '../../../kit3d/props/mesh/mesh-builder';
import type { FacilityMesh } from './site';

/** Steps of a model unit within which two corners are one. */
const WELD_STEPS = 10_000;
/** Wider than any model, in those steps. */
const ROW = 2 ** 17;

export function outlineOf({ details, outline }: FacilityMesh, { n, P, S }: MeshRecord): BufferGeometry {
  const [places, sways]: Float32Array[][] = [[], []];
  let from = 0;
  for (const [first, end] of [...details, [n, n]]) {
    places.push(P.subarray(3 * from, 3 * first));
    sways.push(S.subarray(from, first));
    from = end;
  }
  const standIns = outline.finish();
  const points = joined([...places, standIns.P]);
  const geometry = new BufferGeometry()
    .setAttribute('position', new BufferAttribute(points, 3))
    .setAttribute('normal', new BufferAttribute(weldedNormals(points), 3))
    .setAttribute('aSway', new BufferAttribute(joined([...sways, standIns.S]), 1));
  geometry.computeBoundingSphere();
  return geometry;
}

function joined(pieces: readonly Float32Array[]): Float32Array<ArrayBuffer> {
  const whole = new Float32Array(pieces.reduce((sum, piece) => sum + piece.length, 0));
  let at = 0;
  for (const piece of pieces) {
    whole.set(piece, at);
    at += piece.length;
  }
  return whole;
}

/** Every corner gets the mean of all faces that meet there. */
function weldedNormals(points: Float32Array): Float32Array<ArrayBuffer> {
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
