// Keeps compiled shaders for as long as the page lives. The renderer drops a program with the last of its materials, and
// would compile the same one again in mid-fight when a minion or an effect of that kind comes back.

import { type Camera, type Scene, ShaderMaterial, Texture } from 'three';
import { setFields } from '../../../game/core/records';
import { isDrawn } from '../models/resources';
import type { StageRenderer } from './renderer';

/** A match has about 50; what comes after these is compiled anew each time. */
const MOST_PROGRAMS = 200;

export class KeptPrograms {
  private readonly programs = new Set<object>();
  private readonly shaderCodes = new Set<string>();

  constructor(private readonly renderer: StageRenderer) {}

  /** For a scene that is compiled, with its target bound. */
  keep(scene: Scene, camera: Camera): void {
    scene.traverse((object) => {
      if (!isDrawn(object) || !(object.material instanceof ShaderMaterial)) return;
      const { material } = object;
      const code = material.vertexShader + material.fragmentShader;
      if (this.shaderCodes.has(code) || this.programs.size >= MOST_PROGRAMS) return;
      this.shaderCodes.add(code);
      // The renderer numbers the code of such materials, and forgets the number with the last of them.
      object.material = standIn(material);
      void this.renderer.compileAsync(object, camera, scene);
      object.material = material;
    });
    for (const program of this.renderer.info.programs ?? []) {
      if (this.programs.has(program) || this.programs.size >= MOST_PROGRAMS) continue;
      this.programs.add(program);
      program.usedTimes++;
    }
  }
}

/** Compiles to the same program, and holds none of the material's pictures. */
function standIn(material: ShaderMaterial): ShaderMaterial {
  const { uniforms, onBeforeCompile, customProgramCacheKey } = material;
  material.uniforms = {};
  const twin = new ShaderMaterial().copy(material);
  material.uniforms = uniforms;
  for (const [name, { value }] of Object.entries(uniforms))
    twin.uniforms[name] = { value: value instanceof Texture ? null : value };
  return setFields(twin, { onBeforeCompile, customProgramCacheKey });
}
