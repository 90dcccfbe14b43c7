// A geometry as plain arrays, which a worker can hand over without copying them.
import { BufferAttribute, BufferGeometry, Sphere, Vector3 } from 'three';

export interface PackedGeometry {
  index?: Uint32Array<ArrayBuffer>;
  attributes: Record<string, { array: Float32Array<ArrayBuffer>; itemSize: number }>;
  /** The middle and the radius of the whole, without which the page would have to measure every corner. */
  sphere: readonly [x: number, y: number, z: number, radius: number];
}

export function packGeometry(geometry: BufferGeometry): PackedGeometry {
  const { index, attributes } = geometry;
  geometry.computeBoundingSphere();
  const { center, radius } = geometry.boundingSphere ?? new Sphere();
  const packed: PackedGeometry = { attributes: {}, sphere: [center.x, center.y, center.z, radius] };
  if (index) packed.index = new Uint32Array(index.array);
  for (const [name, attribute] of Object.entries(attributes)) {
    const { itemSize, count } = attribute;
    const array = new Float32Array(count * itemSize);
    // Read one by one, since the attributes of some geometries share one array.
    for (let item = 0; item < count; item++)
      for (let part = 0; part < itemSize; part++)
        array[item * itemSize + part] = attribute.getComponent(item, part);
    packed.attributes[name] = { array, itemSize };
  }
  return packed;
}

export function buffersOf({ index, attributes }: PackedGeometry): ArrayBuffer[] {
  const arrays = Object.values(attributes).map(({ array }) => array.buffer);
  return index ? [index.buffer, ...arrays] : arrays;
}

export function unpackGeometry({ index, attributes, sphere }: PackedGeometry): BufferGeometry {
  const geometry = new BufferGeometry();
  const [x, y, z, radius] = sphere;
  geometry.boundingSphere = new Sphere(new Vector3(x, y, z), radius);
  if (index) geometry.setIndex(new BufferAttribute(index, 1));
  for (const [name, { array, itemSize }] of Object.entries(attributes))
    geometry.setAttribute(name, new BufferAttribute(array, itemSize));
  return geometry;
}
