// A geometry as plain arrays, which a worker can hand over without copying them.
import { BufferAttribute, BufferGeometry } from 'three';

export type PackedGeometry = Record<string, { array: Float32Array<ArrayBuffer>; itemSize: number }>;

export function packGeometry(geometry: BufferGeometry): PackedGeometry {
  if (geometry.index) throw new Error('only geometries without an index are packed');
  const packed: PackedGeometry = {};
  for (const [name, { array, itemSize }] of Object.entries(geometry.attributes))
    packed[name] = { array: new Float32Array(array), itemSize };
  return packed;
}

export function buffersOf(packed: PackedGeometry): ArrayBuffer[] {
  return Object.values(packed).map(({ array }) => array.buffer);
}

export function unpackGeometry(packed: PackedGeometry): BufferGeometry {
  const geometry = new BufferGeometry();
  for (const [name, { array, itemSize }] of Object.entries(packed))
    geometry.setAttribute(name, new BufferAttribute(array, itemSize));
  geometry.computeBoundingSphere();
  return geometry;
}
