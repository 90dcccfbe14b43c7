// Burns a model away, or lets it form, from the feet up along a glowing edge of noise.

import { Color, type Material, type Object3D } from 'three';
import { setFields } from '../../../../game/core/records';
import { materialsIn } from '../../../kit3d/models/resources';
import { after, patchMaterial, type Shader } from '../../../kit3d/shading/patch';
import { VNOISE_GLSL } from '../../../kit3d/shading/value-noise';

/**
 * Width of the glowing band, in the same units as the dissolve value that decides which points go
 * first.
 */
const EDGE = 0.16;
/** Cells of noise along the creature's height. */
const NOISE_CELLS = 5;

const DECLARATIONS = /* glsl */ `
varying vec3 vEvoWorld;
uniform float uEvoK, uEvoP, uEvoDir, uEvoY0, uEvoH, uEvoEdge, uEvoSeed, uEvoGlow;
uniform vec3 uEvoCol;
${VNOISE_GLSL}`;

/**
 * At uEvoP 0.5 the threshold is 0.5 * 1.16 - 0.16 = 0.42: lower values are discarded, and those up
 * to 0.58 glow. uEvoDir turns the height term round. Burning gives the feet the low values, so
 * they go first; forming gives them the high values, so they return first as uEvoP falls. The
 * tests for uEvoP above 0 keep a whole model free of holes and edge glow.
 */
const DISSOLVE = /* glsl */ `
float evoRise = clamp((vEvoWorld.y - uEvoY0) / uEvoH, 0.0, 1.0);
float evoValue = fbm3(vEvoWorld * uEvoK + uEvoSeed) * 0.62 + mix(evoRise, 1.0 - evoRise, uEvoDir) * 0.38 + 0.02;
float evoLeft = evoValue - (uEvoP * (1.0 + uEvoEdge) - uEvoEdge);
if (uEvoP > 0.0 && evoLeft < 0.0) discard;
float evoBand = uEvoP > 0.0 ? 1.0 - smoothstep(0.0, uEvoEdge, evoLeft) : 0.0;
gl_FragColor.rgb += uEvoCol * (1.3 * evoBand + 0.55 * uEvoGlow);`;

export class Dissolve {
  private readonly uniforms;
  private readonly undoings: (() => void)[];

  /** The model's materials must be its own. One that forms starts out gone. */
  constructor(model: Object3D, way: 'burns' | 'forms', { color, seed }: { color: string; seed: number }) {
    const forms = way === 'forms';
    this.uniforms = {
      uEvoK: { value: 1 },
      uEvoP: { value: Number(forms) },
      uEvoDir: { value: Number(forms) },
      uEvoY0: { value: 0 },
      uEvoH: { value: 1 },
      uEvoCol: { value: new Color(color) },
      uEvoEdge: { value: EDGE },
      uEvoSeed: { value: seed },
      uEvoGlow: { value: 0 },
    };
    this.undoings = [...materialsIn(model)].map((material) => this.patch(material));
  }

  /**
   * The height must be above zero, since it divides here and in the shader. A height of 2 gives
   * 2.5 cells per unit, five in all.
   */
  span(floor: number, height: number): void {
    this.uniforms.uEvoY0.value = floor;
    this.uniforms.uEvoH.value = height;
    this.uniforms.uEvoK.value = NOISE_CELLS / height;
  }

  show({ gone, glow }: { gone: number; glow: number }): void {
    this.uniforms.uEvoP.value = gone;
    this.uniforms.uEvoGlow.value = glow;
  }

  restore(): void {
    for (const undo of this.undoings) undo();
  }

  private patch(material: Material): () => void {
    // Read before patching, so that undoing brings back the hooks the material had, including any
    // earlier patch.
    const { onBeforeCompile, customProgramCacheKey } = material;
    patchMaterial(material, 'evo', (shader) => this.edit(shader));
    material.needsUpdate = true;
    return () => setFields(material, { onBeforeCompile, customProgramCacheKey, needsUpdate: true });
  }

  private edit(shader: Shader): void {
    setFields(shader.uniforms, this.uniforms);
    // By project_vertex, transformed already includes morphing and skinning, so the burn follows
    // the pose.
    shader.vertexShader = after(
      after(shader.vertexShader, 'common', 'varying vec3 vEvoWorld;'),
      'project_vertex',
      'vEvoWorld = (modelMatrix * vec4(transformed, 1.0)).xyz;',
    );
    // opaque_fragment is where gl_FragColor is first written; the glow added before it would be
    // lost.
    shader.fragmentShader = after(
      after(shader.fragmentShader, 'common', DECLARATIONS),
      'opaque_fragment',
      DISSOLVE,
    );
  }
}
