/*
 * Checks that joinSkins merges a self-lit mesh into the skinned one and that the outline geometry
 * then leaves out the eyes. Two balls of different radius stand in for skin and shining parts, so
 * a corner's distance from the centre tells which mesh it came from after the merge.
 */
import {
  Bone,
  BufferAttribute,
  type BufferGeometry,
  Group,
  InterleavedBuffer,
  InterleavedBufferAttribute,
  type Material,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Skeleton,
  SkinnedMesh,
  SphereGeometry,
} from 'three';
import { expect, it } from 'vitest';
import { setFields } from '../../../game/core/records';
import { shippedGeometry } from '../shading/smooth-mesh';
import { joinSkins } from './one-skin';

/** Painted, and with its places woven with padding between them, as in a model's file. */
function ball(radius: number, sides: number, material: Material): SkinnedMesh {
  const geometry = new SphereGeometry(radius, sides, sides);
  const { count, array } = geometry.getAttribute('position');
  // Four floats are kept for each vertex and the fourth stays unused, so code that reads the array
  // as tightly packed triples gets wrong places.
  const padded = new Float32Array(4 * count);
  for (let vertex = 0; vertex < count; vertex++)
    padded.set(array.slice(3 * vertex, 3 * vertex + 3), 4 * vertex);
  geometry.setAttribute('position', new InterleavedBufferAttribute(new InterleavedBuffer(padded, 4), 3, 0));
  // All zeros, so each vertex follows bone 0 until a test says otherwise.
  geometry.setAttribute('skinIndex', new BufferAttribute(new Uint8Array(4 * count), 4));
  geometry.setAttribute('color', new BufferAttribute(new Uint8Array(3 * count).fill(99), 3, true));
  return new SkinnedMesh(geometry, material);
}

/** Of each corner: how far out it lies, and whether it shines by itself. */
function cornersOf({ index, attributes }: BufferGeometry): string[] {
  // Walks the index, so a vertex shared by several triangles is listed once for each of them;
  // geometry without an index gives an empty list.
  return Array.from(index?.array ?? [], (vertex) => {
    const { position, aShines } = attributes;
    // getComponent respects stride and offset, so this works for padded and packed positions
    // alike.
    const place = [0, 1, 2].map((axis) => position.getComponent(vertex, axis));
    return `${Math.hypot(...place).toFixed(1)} ${aShines.getX(vertex)}`;
  });
}

it('joins what shines with the skin, whose outline follows all but the eyes', () => {
  const skin = ball(2, 12, new MeshStandardMaterial());
  const shining = ball(1, 8, new MeshBasicMaterial());
  const { attributes } = shining.geometry;
  // The upper half is an eye, and moves with its lid.
  const bones = Array.from({ length: attributes.position.count }, (_, vertex) => [
    Number(attributes.position.getY(vertex) > 0.1),
    0,
    0,
    0,
  ]);
  attributes.skinIndex.array.set(bones.flat());
  // The order of names sets the bone numbers: 0 is the spine and 1 the lid, which the upper
  // vertices of the small ball were given above.
  skin.bind(new Skeleton(['spine_1', 'lid_L'].map((name) => setFields(new Bone(), { name }))));
  const model = new Group().add(skin, shining);
  joinSkins(model);
  expect(model.children).toEqual([skin]);
  expect(new Set(cornersOf(skin.geometry))).toEqual(new Set(['2.0 0', '1.0 1']));
  const outlined = cornersOf(shippedGeometry(skin));
  // The lower half of the small ball shines but follows the spine, so it stays in the outline;
  // only the lid's part goes, which the smaller corner count shows.
  expect(new Set(outlined)).toEqual(new Set(['2.0 0', '1.0 1']));
  expect(outlined.length).toBeLessThan(cornersOf(skin.geometry).length);
});
