// The overview draws the islands apart, and a bridge then leads another way than on the map. Its parts turn with it, or
// it would be thin as a thread where it runs up the screen.
import { type BufferGeometry, Float32BufferAttribute, InstancedBufferAttribute, Vector3 } from 'three';
import { TIED_GLSL, tieInstances } from '../shading/tied';
import type { DeckLine } from './deck-line';

/** `turned` says where the overview shows a point of the part that hangs at `onMap`. */
export const TURNED_GLSL = /* glsl */ `
${TIED_GLSL}
attribute vec4 aCourse;
vec3 turned(vec3 onMap, vec3 point) {
  vec2 along = aCourse.xy;
  vec3 middle = onMap - aCourse.w * vec3(-along.y, 0.0, along.x);
  vec2 apart = (moveWith(aTie.y, middle) - moveWith(aTie.x, middle)).xz;
  vec2 way = normalize(aCourse.z * along + apart);
  float straight = dot(along, way);
  float aslant = along.x * way.y - along.y * way.x;
  vec3 part = point - middle;
  part.xz = mat2(straight, aslant, -aslant, straight) * part.xz;
  return tied(middle) + part;
}
`;

export function hangVertices(geometry: BufferGeometry, line: DeckLine): BufferGeometry {
  const position = geometry.getAttribute('position');
  const vertices = Array.from({ length: position.count }, (_, index) =>
    new Vector3().fromBufferAttribute(position, index),
  );
  return geometry
    .setAttribute('aTie', new Float32BufferAttribute(vertices.flatMap(line.tieAt), 3))
    .setAttribute('aCourse', new Float32BufferAttribute(vertices.flatMap(line.courseAt), 4));
}

export function hangInstances(
  geometry: BufferGeometry,
  parts: readonly { at: Vector3; line: DeckLine }[],
): BufferGeometry {
  const courses = new Float32Array(parts.flatMap(({ at, line }) => line.courseAt(at)));
  return tieInstances(
    geometry,
    parts.map(({ at, line }) => line.tieAt(at)),
  ).setAttribute('aCourse', new InstancedBufferAttribute(courses, 4));
}
