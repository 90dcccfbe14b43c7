// A creature comes as two meshes: its lit skin, and the eyes, sparks and flames that shine by themselves. In a match with
// ten of them they are drawn as one, which spares a draw call for each.
import {
  type BufferGeometry,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
  Uint8BufferAttribute,
} from 'three';
import { mergeAll } from '../geometry';
import { placesOf } from '../shading/hull';
import { after, patchMaterial, type Shader } from '../shading/patch';
import { partOf, simplified } from '../shading/simplify';
import { skinnedMeshesIn } from './resources';

/** Coarse skins spare weak devices the triangles that a phone doesn't show. */
export type SkinDetail = 'fine' | 'coarse';

const SHINES = 255;
/** How far a coarse surface may move, as a share of its size, and how much its normals and colours matter beside that. */
const COARSE = { leeway: 0.003, care: [0.06, 0.06, 0.06, 0.21, 0.21, 0.21] };

/** By the skin, which all copies of a model share. */
const joined = {
  fine: new WeakMap<BufferGeometry, BufferGeometry>(),
  coarse: new WeakMap<BufferGeometry, BufferGeometry>(),
};

/** The skin keeps its own mesh as `shippedGeo`: shadow and contour are those of the skin alone. */
export function joinSkins(model: Object3D, detail: SkinDetail): void {
  for (const skin of skinnedMeshesIn(model)) {
    const { material, geometry, parent } = skin;
    const shining = parent?.children.find(isShining);
    if (!shining || !(material instanceof MeshStandardMaterial)) continue;
    skin.userData.shippedGeo = geometry;
    skin.geometry = joined[detail].get(geometry) ?? join(geometry, shining.geometry, detail);
    joined[detail].set(geometry, skin.geometry);
    shining.removeFromParent();
    patchMaterial(material, 'shining parts', shineByItself);
  }
}

function isShining(object: Object3D): object is SkinnedMesh {
  return object instanceof SkinnedMesh && object.material instanceof MeshBasicMaterial;
}

function join(skin: BufferGeometry, shining: BufferGeometry, detail: SkinDetail): BufferGeometry {
  const both = mergeAll([skin, shining]);
  const shines = new Uint8BufferAttribute(new Uint8Array(both.getAttribute('position').count), 1, true);
  shines.array.fill(SHINES, skin.getAttribute('position').count);
  both.setAttribute('aShines', shines);
  return detail === 'fine' ? both : coarse(both);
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
