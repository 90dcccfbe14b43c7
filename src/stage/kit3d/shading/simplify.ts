// The same shape in fewer triangles, for what a fight shows small.
import { BufferAttribute, BufferGeometry, InterleavedBufferAttribute, type TypedArray } from 'three';
import { MeshoptSimplifier } from 'three/addons/libs/meshopt_simplifier.module.js';

export type Attribute = BufferAttribute | InterleavedBufferAttribute;

/** So many rows can be told apart in two bytes, of which the last number is kept free. */
const MOST_SHORT_ROWS = 2 ** 16 - 1;

let simplifier: typeof MeshoptSimplifier | undefined;
/** It is there long before the first model. Where it can't run, shapes keep all their triangles. */
MeshoptSimplifier.ready.then(
  () => {
    simplifier = MeshoptSimplifier;
  },
  () => {},
);

/** Three for each triangle, to be read only: they are the geometry's own where it has a list of them. */
export function cornersOf({ index, attributes }: BufferGeometry): TypedArray {
  return index?.array ?? Uint32Array.from({ length: attributes.position.count }, (_, corner) => corner);
}

/** The corners of those triangles that remain when the surface may move by `leeway`, a share of its size. */
export function simplified(corners: Uint32Array, places: Float32Array, leeway: number): Uint32Array {
  return simplifier ? simplifier.simplify(corners, places, 3, 0, leeway)[0] : corners;
}

/**
 * These triangles of a geometry, with the vertices that they use and the named attributes. A match makes such parts for
 * each creature at its start, so nothing is made for a vertex but its numbers.
 */
export function partOf(
  source: BufferGeometry,
  corners: Uint32Array,
  names: readonly string[],
): BufferGeometry {
  const vertices = new Uint32Array(source.getAttribute('position').count);
  /** By vertex, one more than its row in the part; 0 is for those that it doesn't use. */
  const rows = new Uint32Array(vertices.length);
  const index = emptyIndex(corners.length, vertices.length);
  let count = 0;
  for (let slot = 0; slot < corners.length; slot++) {
    const vertex = corners[slot];
    if (rows[vertex] === 0) {
      vertices[count] = vertex;
      rows[vertex] = ++count;
    }
    index[slot] = rows[vertex] - 1;
  }
  const part = new BufferGeometry().setIndex(new BufferAttribute(index, 1));
  const used = vertices.subarray(0, count);
  for (const name of names)
    if (source.hasAttribute(name)) part.setAttribute(name, picked(source.getAttribute(name), used));
  return part;
}

/** Of short numbers where they do for all vertices. */
export function emptyIndex(length: number, vertexCount: number): Uint16Array | Uint32Array {
  return vertexCount > MOST_SHORT_ROWS ? new Uint32Array(length) : new Uint16Array(length);
}

/** Those vertices' rows, in the numbers that they are stored in. */
function picked(attribute: Attribute, vertices: Uint32Array): BufferAttribute {
  const { array, itemSize, normalized } = attribute;
  const isWoven = attribute instanceof InterleavedBufferAttribute;
  const stride = isWoven ? attribute.data.stride : itemSize;
  const offset = isWoven ? attribute.offset : 0;
  const rows = array.slice(0, itemSize * vertices.length);
  for (let row = 0, to = 0; row < vertices.length; row++) {
    const from = offset + stride * vertices[row];
    for (let slot = 0; slot < itemSize; slot++) rows[to++] = array[from + slot];
  }
  return new BufferAttribute(rows, itemSize, normalized);
}
