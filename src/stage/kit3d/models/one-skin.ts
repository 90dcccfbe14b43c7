// A creature comes as two meshes: its lit skin, and the eyes, sparks and flames that shine by themselves. In a match with
// ten of them they are drawn as one, which spares a draw call for each. A match makes ten at its start, so whole
// lists are copied where that will do, and no object is made for a corner.
import {
  BufferAttribute,
  BufferGeometry,
  InterleavedBuffer,
  InterleavedBufferAttribute,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
} from 'three';
import { mergeAttributes } from 'three/addons/utils/BufferGeometryUtils.js';
import { shareGeometry } from '../geometry';
import { LID } from '../hats/find-head';
import { after, patchMaterial, type Shader } from '../shading/patch';
import { type Attribute, cornersOf, emptyIndex } from '../shading/simplify';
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
  const whole = new BufferGeometry();
  for (const [name, attribute] of Object.entries(skin.attributes))
    whole.setAttribute(name, oneAfterOther(attribute, shining.getAttribute(name)));
  const { count } = whole.getAttribute('position');
  const before = skin.getAttribute('position').count;
  whole.setAttribute('aShines', new BufferAttribute(new Uint8Array(count).fill(SHINES, before), 1, true));
  const lids = skeleton.bones.flatMap(({ name }, bone) => (LID.test(name) ? [bone] : []));
  const body = cornersOf(skin);
  const { marks, eyes } = markedOff(lids, shining);
  const corners = emptyIndex(body.length + marks.length + eyes.length, count);
  corners.set(body);
  let end = body.length;
  for (const corner of [...marks, ...eyes]) corners[end++] = before + corner;
  // Both read the same list, in which the eyes come last: new memory is slow to get at a start.
  const outlined = corners.subarray(0, body.length + marks.length);
  const eyeless = shareGeometry(whole).setIndex(new BufferAttribute(outlined, 1));
  return { whole: whole.setIndex(new BufferAttribute(corners, 1)), eyeless };
}

/** The corners of the triangles that hang on the lids, and of all others. */
function markedOff(
  lids: readonly number[],
  shining: BufferGeometry,
): Record<'marks' | 'eyes', readonly number[]> {
  const { array: bones, itemSize: stride } = paddedRows(shining.getAttribute('skinIndex'));
  const corners = cornersOf(shining);
  const marks: number[] = [];
  const eyes: number[] = [];
  for (let slot = 0; slot < corners.length; slot += 3) {
    const part = lids.includes(bones[stride * corners[slot]]) ? eyes : marks;
    part.push(corners[slot], corners[slot + 1], corners[slot + 2]);
  }
  return { marks, eyes };
}

/** Both come from one file, which pads the rows of an attribute in one way. With their padding they are copied at once. */
function oneAfterOther(one: Attribute, other: Attribute): Attribute {
  const rows = mergeAttributes([paddedRows(one), paddedRows(other)]);
  if (!(one instanceof InterleavedBufferAttribute)) return rows;
  const woven = new InterleavedBuffer(rows.array, rows.itemSize);
  return new InterleavedBufferAttribute(woven, one.itemSize, one.offset, one.normalized);
}

function paddedRows(attribute: Attribute): BufferAttribute {
  if (!(attribute instanceof InterleavedBufferAttribute)) return attribute;
  return new BufferAttribute(attribute.data.array, attribute.data.stride, attribute.normalized);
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
