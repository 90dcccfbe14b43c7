// Patches written as data, for standard materials that need to know where in the world a pixel lies.

import type { IUniform, Material } from 'three';
import { setFields } from '../../../game/core/records';
import { patchMaterial, type Shader } from './patch';

type FragmentStep =
  | 'clipping_planes_fragment'
  | 'map_fragment'
  | 'color_fragment'
  | 'normal_fragment_maps'
  | 'emissivemap_fragment'
  | 'colorspace_fragment';

interface ShaderPatch {
  /** Appended to the program cache key: materials with equal keys must have equal shader text. */
  key: string;
  uniforms?: Record<string, IUniform>;
  vertexHead?: string;
  /** Runs once `vWorld` and `vWorldNormal` are set. */
  vertex?: string;
  /** Declarations of the fragment stage. */
  head?: string;
  after?: Partial<Record<FragmentStep, string>>;
  instead?: Partial<Record<FragmentStep, string>>;
}

const WORLD_VARYINGS = 'varying vec3 vWorld;\nvarying vec3 vWorldNormal;';
const WORLD_STEP = /* glsl */ `
mat4 worldPlacement = modelMatrix;
#ifdef USE_INSTANCING
  worldPlacement = modelMatrix * instanceMatrix;
#endif
vWorld = (worldPlacement * vec4(transformed, 1.0)).xyz;
vWorldNormal = normalize(mat3(worldPlacement) * normal);`;

/** Both stages of a patched material know the world position `vWorld` and the world normal `vWorldNormal`. */
export function patchInWorld<Patched extends Material>(material: Patched, patch: ShaderPatch): Patched {
  patchMaterial(material, patch.key, (shader) => applyPatch(shader, patch));
  material.needsUpdate = true;
  return material;
}

/** A number as GLSL reads it. */
export function glslFloat(value: number): string {
  return value.toFixed(3);
}

function applyPatch(shader: Shader, patch: ShaderPatch): void {
  setFields(shader.uniforms, patch.uniforms);
  const first = !shader.vertexShader.includes(WORLD_STEP);
  const varyings = first ? WORLD_VARYINGS : '';
  shader.vertexShader = shader.vertexShader
    .replace('void main() {', `${varyings}\n${patch.vertexHead ?? ''}\n$&`)
    .replace('#include <project_vertex>', `${first ? WORLD_STEP : ''}\n${patch.vertex ?? ''}\n$&`);

  let fragment = shader.fragmentShader.replace('void main() {', `${varyings}\n${patch.head ?? ''}\n$&`);
  for (const [step, code] of Object.entries(patch.after ?? {}))
    fragment = fragment.replace(`#include <${step}>`, `$&\n${code}\n`);
  for (const [step, code] of Object.entries(patch.instead ?? {}))
    fragment = fragment.replace(`#include <${step}>`, `${code}\n`);
  shader.fragmentShader = fragment;
}
