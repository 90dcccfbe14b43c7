// The shape that a facility's dark outline and its selection shell are drawn from: the model without its details,
// with normals that part nowhere. A face's own normals would tear the shell open at every edge.
import { BufferAttribute, BufferGeometry } from 'three';
import { weldedNormals } from '../../../kit3d/geometry';
import type { MeshRecord } from '../../../kit3d/props/mesh/mesh-builder';
import type { FacilityMesh } from './site';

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
