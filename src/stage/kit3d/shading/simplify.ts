// The same shape in fewer triangles, for what a fight shows small.
import { BufferAttribute, BufferGeometry, InterleavedBufferAttribute } from 'three';
import { MeshoptSimplifier } from 'three/addons/libs/meshopt_simplifier.module.js';

type Attribute = BufferAttribute | InterleavedBufferAttribute;

/** What else than the shape is to stay as it is: numbers for each vertex, and how much each of them matters. */
interface Looks {
  readonly values: Float32Array;
  readonly care: number[];
}

let simplifier: typeof MeshoptSimplifier | undefined;
/** It is there long before the first model. Where it can't run, shapes keep all their triangles. */
MeshoptSimplifier.ready.then(
  () => {
    simplifier = MeshoptSimplifier;
  },
  () => {},
);

/** The corners of those triangles that remain when the surface may move by `leeway`, a share of its size. */
export function simplified(
  corners: Uint32Array,
  places: Float32Array,
  leeway: number,
  looks?: Looks,
): Uint32Array {
  if (!simplifier) return corners;
  if (!looks) return simplifier.simplify(corners, places, 3, 0, leeway)[0];
  const { values, care } = looks;
  const flags = ['Permissive' as const];
  return simplifier.simplifyWithAttributes(
    corners,
    places,
    3,
    values,
    care.length,
    care,
    null,
    0,
    leeway,
    flags,
  )[0];
}

/** These triangles of a geometry, with the vertices that they use and the named attributes. */
export function partOf(
  source: BufferGeometry,
  corners: Uint32Array,
  names: readonly string[],
): BufferGeometry {
  const vertices = [...new Set(corners)];
  const rows = new Map(vertices.map((vertex, row) => [vertex, row]));
  const part = new BufferGeometry().setIndex(Array.from(corners, (vertex) => rows.get(vertex) ?? 0));
  for (const name of names)
    if (source.hasAttribute(name)) part.setAttribute(name, picked(source.getAttribute(name), vertices));
  return part;
}

/** In the numbers that they are stored in. */
function picked(attribute: Attribute, vertices: readonly number[]): BufferAttribute {
  const { array, itemSize, normalized } = attribute;
  const isWoven = attribute instanceof InterleavedBufferAttribute;
  const stride = isWoven ? attribute.data.stride : itemSize;
  const offset = isWoven ? attribute.offset : 0;
  const rows = array.slice(0, itemSize * vertices.length);
  for (const [row, vertex] of vertices.entries())
    for (let slot = 0; slot < itemSize; slot++)
      rows[itemSize * row + slot] = array[offset + stride * vertex + slot];
  return new BufferAttribute(rows, itemSize, normalized);
}
