// What hangs on the coasts, or between two islands, goes with them when the overview draws the islands apart.
import { type BufferGeometry, InstancedBufferAttribute, type IUniform, type Material } from 'three';
import { setFields } from '../../../../../game/core/records';
import { ISLAND_IDS } from '../../../../../game/meta/sanctuary/islands';
import { patchMaterial } from '../../../../kit3d/shading/patch';
import type { ViewUniforms } from '../../shared';

/** The numbers of two islands, and how far it is from the first to the second. */
export type Tie = readonly [from: number, to: number, share: number];

/** For what belongs to no island, or already stands on its ground. */
export const UNTIED: Tie = [-1, -1, 0];

/** `tied` says where a point of the map lies in the overview. */
export const TIED_GLSL = /* glsl */ `
uniform vec3 uStands[${ISLAND_IDS.length}];
attribute vec3 aTie;
vec3 moveWith(float island, vec3 at) {
  if (island < 0.0) return vec3(0.0);
  vec3 stand = uStands[int(island + 0.5)];
  return stand.z * at + vec3(stand.x, 0.0, stand.y);
}
vec3 tied(vec3 at) {
  return at + mix(moveWith(aTie.x, at), moveWith(aTie.y, at), aTie.z);
}
`;

export function tieTo(island: string): Tie {
  const ids: readonly string[] = ISLAND_IDS;
  const place = ids.indexOf(island);
  return [place, place, 0];
}

export function tieInstances<Geometry extends BufferGeometry>(
  geometry: Geometry,
  ties: readonly Tie[],
): Geometry {
  geometry.setAttribute('aTie', new InstancedBufferAttribute(new Float32Array(ties.flat()), 3));
  return geometry;
}

/** For three's own materials; instances keep their size. */
export function patchTied<Patched extends Material>(material: Patched, { uStands }: ViewUniforms): Patched {
  return patchMoved(material, {
    key: 'sanctuary-tied',
    uniforms: { uStands },
    glsl: TIED_GLSL,
    move: 'tied(onMap) - onMap',
  });
}

interface Moving {
  key: string;
  uniforms: Record<string, IUniform>;
  /** Declares what `move` calls: how far a `point` goes that is drawn of the thing at `onMap`. */
  glsl: string;
  move: string;
}

export function patchMoved<Patched extends Material>(
  material: Patched,
  { key, uniforms, glsl, move }: Moving,
): Patched {
  patchMaterial(material, key, (shader) => {
    setFields(shader.uniforms, uniforms);
    shader.vertexShader = shader.vertexShader.replace('void main() {', `${glsl}\n$&`).replace(
      '#include <project_vertex>',
      `$&
      vec3 onMap = transformed;
      vec3 point = transformed;
      #ifdef USE_INSTANCING
        onMap = instanceMatrix[3].xyz;
        point = (instanceMatrix * vec4(transformed, 1.0)).xyz;
      #endif
      mvPosition.xyz += mat3(modelViewMatrix) * (${move});
      gl_Position = projectionMatrix * mvPosition;`,
    );
  });
  return material;
}
