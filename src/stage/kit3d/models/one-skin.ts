// A creature comes as two meshes: its lit skin, and the eyes, sparks and flames that shine by themselves. In a match with
// ten of them they are drawn as one, which spares a draw call for each.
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
import { placesOf } from '../shading/hull';
import { after, patchMaterial, type Shader } from '../shading/patch';
import { partOf, simplified } from '../shading/simplify';
import { skinnedMeshesIn } from './resources';

/** Coarse skins spare weak devices the triangles that a phone doesn't show. */
export type SkinDetail = 'fine' | 'coarse';

const SHINES = 255;
/** How far a coarse surface may move, as a share of its size, and how much its normals and colours matter beside that. */
const COARSE = { leeway: 0.003, care: [0.06, 0.06, 0.06, 0.21, 0.21, 0.21] };

interface JoinedSkin {
  readonly whole: BufferGeometry;
  /** What shadow and contour are made from. Eyes lie on the head, and would only fray its outline. */
  readonly eyeless: BufferGeometry;
}

/** By the skin, which all copies of a model share. */
const joined = {
  fine: new WeakMap<BufferGeometry, JoinedSkin>(),
  coarse: new WeakMap<BufferGeometry, JoinedSkin>(),
};

/** The mesh for shadow and contour is kept as `shippedGeo`. Glowing marks belong to it, or it would gape where one runs round a body. */
export function joinSkins(model: Object3D, detail: SkinDetail): void {
  for (const skin of skinnedMeshesIn(model)) {
    const { material, geometry, parent } = skin;
    const shining = parent?.children.find(isShining);
    if (!shining || !(material instanceof MeshStandardMaterial)) continue;
    const both = joined[detail].get(geometry) ?? join(skin, shining.geometry, detail);
    joined[detail].set(geometry, both);
    skin.geometry = both.whole;
    skin.userData.shippedGeo = both.eyeless;
    shining.removeFromParent();
    patchMaterial(material, 'shining parts', shineByItself);
  }
}

function isShining(object: Object3D): object is SkinnedMesh {
  return object instanceof SkinnedMesh && object.material instanceof MeshBasicMaterial;
}

function join(
  { geometry: skin, skeleton }: SkinnedMesh,
  shining: BufferGeometry,
  detail: SkinDetail,
): JoinedSkin {
  const both = mergeAll([skin, shining]);
  const shines = new Uint8BufferAttribute(new Uint8Array(both.getAttribute('position').count), 1, true);
  shines.array.fill(SHINES, skin.getAttribute('position').count);
  both.setAttribute('aShines', shines);
  const whole = detail === 'fine' ? both : coarse(both);
  const lids = skeleton.bones.flatMap(({ name }, bone) => (LID.test(name) ? [bone] : []));
  return { whole, eyeless: without(lids, whole) };
}

/** The same vertices without the triangles that hang on these bones. */
function without(bones: readonly number[], skin: BufferGeometry): BufferGeometry {
  const { skinIndex } = skin.attributes;
  const kept = Array.from(skin.index?.array ?? []).filter(
    (_, slot, corners) => !bones.includes(skinIndex.getX(corners[slot - (slot % 3)])),
  );
  const rest = new BufferGeometry().setIndex(kept);
  for (const [name, attribute] of Object.entries(skin.attributes)) rest.setAttribute(name, attribute);
  return rest;
}

function coarse(skin: BufferGeometry): BufferGeometry {
  const { normal, color } = skin.attributes;
  const { leeway, care } = COARSE;
  const values = new Float32Array(care.length * normal.count);
  for (let vertex = 0; vertex < normal.count; vertex++)
    for (const axis of [0, 1, 2]) {
      values[care.length * vertex + axis] = normal.getComponent(vertex, axis);
      values[care.length * vertex + 3 + axis] = color.getComponent(vertex, axis);
    }
  const corners = Uint32Array.from(skin.index?.array ?? []);
  return partOf(
    skin,
    simplified(corners, placesOf(skin), leeway, { values, care }),
    Object.keys(skin.attributes),
  );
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
