// A creature comes as two meshes: its lit skin, and the eyes, sparks and flames that shine by themselves. In a match with
// ten of them they are drawn as one, which spares a draw call for each. A match makes ten at its start, so they are joined
// number by number, without an object for each corner.
import {
  BufferGeometry,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
  Uint8BufferAttribute,
} from 'three';
import { mergeAll } from '../geometry';
import { LID } from '../hats/find-head';
import { after, patchMaterial, type Shader } from '../shading/patch';
import { cornersOf, indexOf, picked } from '../shading/simplify';
import { skinnedMeshesIn } from './resources';

const SHINES = 255;

interface JoinedSkin {
  readonly whole: BufferGeometry;
  /** What shadow and contour are made from. Eyes lie on the head, and would only fray its outline. */
  readonly eyeless: BufferGeometry;
}

/** By the skin, which all copies of a model share. */
const joined = new WeakMap<BufferGeometry, JoinedSkin>();

/** The mesh for shadow and contour is kept as `shippedGeo`. Glowing marks belong to it, or it would gape where one runs round a body. */
export function joinSkins(model: Object3D): void {
  for (const skin of skinnedMeshesIn(model)) {
    const { material, geometry, parent } = skin;
    const shining = parent?.children.find(isShining);
    if (!shining || !(material instanceof MeshStandardMaterial)) continue;
    const both = joined.get(geometry) ?? join(skin, shining.geometry);
    joined.set(geometry, both);
    skin.geometry = both.whole;
    skin.userData.shippedGeo = both.eyeless;
    shining.removeFromParent();
    patchMaterial(material, 'shining parts', shineByItself);
  }
}

function isShining(object: Object3D): object is SkinnedMesh {
  return object instanceof SkinnedMesh && object.material instanceof MeshBasicMaterial;
}

function join({ geometry: skin, skeleton }: SkinnedMesh, shining: BufferGeometry): JoinedSkin {
  const whole = sideBySide(skin, shining);
  const shines = new Uint8BufferAttribute(new Uint8Array(whole.getAttribute('position').count), 1, true);
  shines.array.fill(SHINES, skin.getAttribute('position').count);
  whole.setAttribute('aShines', shines);
  const lids = skeleton.bones.flatMap(({ name }, bone) => (LID.test(name) ? [bone] : []));
  return { whole, eyeless: without(lids, whole) };
}

/** The library's own merging goes through a list of all corners, which takes several times as long. */
function sideBySide(one: BufferGeometry, other: BufferGeometry): BufferGeometry {
  const both = mergeAll([unwoven(one), unwoven(other)]);
  const before = one.getAttribute('position').count;
  const [first, second] = [cornersOf(one), cornersOf(other)];
  const corners = new Uint32Array(first.length + second.length);
  corners.set(first);
  for (let slot = 0; slot < second.length; slot++) corners[first.length + slot] = before + second[slot];
  return both.setIndex(indexOf(corners, both.getAttribute('position').count));
}

/** Its vertices, with each attribute in an array of its own: woven into one they would be joined number by number. */
function unwoven({ attributes }: BufferGeometry): BufferGeometry {
  const vertices = new Uint32Array(attributes.position.count);
  for (let vertex = 0; vertex < vertices.length; vertex++) vertices[vertex] = vertex;
  const plain = new BufferGeometry();
  for (const [name, attribute] of Object.entries(attributes))
    plain.setAttribute(name, picked(attribute, vertices));
  return plain;
}

/** The same vertices without the triangles that hang on these bones. */
function without(bones: readonly number[], skin: BufferGeometry): BufferGeometry {
  const { skinIndex, position } = skin.attributes;
  const corners = cornersOf(skin);
  let count = 0;
  for (let slot = 0; slot < corners.length; slot += 3) {
    if (bones.includes(skinIndex.getX(corners[slot]))) continue;
    corners.copyWithin(count, slot, slot + 3);
    count += 3;
  }
  const rest = new BufferGeometry().setIndex(indexOf(corners.slice(0, count), position.count));
  for (const [name, attribute] of Object.entries(skin.attributes)) rest.setAttribute(name, attribute);
  return rest;
}

function shineByItself(shader: Shader): void {
  const declared = after(shader.vertexShader, 'common', 'attribute float aShines;\nvarying float vShines;');
  shader.vertexShader = after(declared, 'begin_vertex', 'vShines = aShines;');
  shader.fragmentShader = after(
    after(shader.fragmentShader, 'common', 'varying float vShines;'),
    'opaque_fragment',
    'if (vShines > 0.5) gl_FragColor.rgb = vColor.rgb;',
  );
}
