// Chains edits of a material's shaders, each with a cache key, so that equal variants share one program.
import type { Material, WebGLProgramParametersWithUniforms } from 'three';

export type Shader = WebGLProgramParametersWithUniforms;

/** Must be called before the material is first drawn. Earlier patches run first. */
export function patchMaterial(material: Material, key: string, edit: (shader: Shader) => void): void {
  const earlier = material.onBeforeCompile;
  const earlierKey = material.customProgramCacheKey();
  material.onBeforeCompile = (shader, renderer) => {
    earlier.call(material, shader, renderer);
    edit(shader);
  };
  material.customProgramCacheKey = () => `${earlierKey}|${key}`;
}

/** The source with `code` placed after the include of a shader chunk. */
export function after(source: string, chunk: string, code: string): string {
  const include = `#include <${chunk}>`;
  if (!source.includes(include)) throw new Error(`the shader has no chunk "${chunk}"`);
  return source.replace(include, `${include}\n${code}`);
}
