// The surface of formations and pond banks: vertex colours with grain, a pulsing glow and the rock finish.
import { type IUniform, MeshStandardMaterial } from 'three';
import { NOISE_GLSL } from '../../../kit3d/geometry';
import { flagOn } from '../../../kit3d/switches';
import type { FormationStyle } from '../looks/types';
import { glslFloat, patchMaterial } from '../shader-patch';
import {
  FINISH_DECLARATIONS,
  finishUniforms,
  ROCK_FINISH,
  rockFinishSource,
  WINTER_FINISH,
} from './rock-finish';

/** `emis` scales the light of the baked glow, `rim` its light at grazing angles. */
const FORMATION_SURFACE: Record<FormationStyle, { rough: number; metal: number; emis: number; rim: number }> =
  {
    strata: { rough: 0.96, metal: 0, emis: 0, rim: 0 },
    crystal: { rough: 0.2, metal: 0.08, emis: 0.85, rim: 0.9 },
    mushroom: { rough: 0.62, metal: 0, emis: 1.25, rim: 0.25 },
    thorn: { rough: 0.9, metal: 0, emis: 0.9, rim: 0 },
    basalt: { rough: 0.9, metal: 0, emis: 1.5, rim: 0 },
    ruin: { rough: 0.96, metal: 0, emis: 0, rim: 0 },
    granite: { rough: 0.93, metal: 0, emis: 0, rim: 0 },
    temple: { rough: 0.9, metal: 0.04, emis: 1.1, rim: 0 },
    monolith: { rough: 0.94, metal: 0, emis: 1, rim: 0 },
    hedge: { rough: 0.98, metal: 0, emis: 0, rim: 0 },
    gifts: { rough: 0.5, metal: 0.04, emis: 0.9, rim: 0 },
  };

/** The painted floor shines by itself, and stone would look sooty without. Bright tops tell a wall from the ground. */
const SELF_LIGHT = { flank: 0.18, top: 0.48, slabTop: 0.26 };
/** Their tops are pale already, and would bleach. */
const PALE_STYLES: ReadonlySet<FormationStyle> = new Set(['temple', 'monolith', 'gifts', 'crystal', 'ruin']);

/** Their large clean faces take neither grain nor cracks. */
const SLAB_STYLES: ReadonlySet<FormationStyle> = new Set(['granite', 'strata', 'ruin', 'thorn', 'basalt']);

const GRAIN = 'diffuseColor.rgb *= 0.92 + 0.16 * solidNoise(0.11 * vWorld);';
const CLOUDING = 'diffuseColor.rgb *= 0.93 + 0.14 * flatNoise(0.025 * vWorld.xz);';
/** Leaves in three flat tones. */
const DAPPLE = /* glsl */ `
float leaves = solidNoise(0.085 * vWorld);
float tones = 0.78 + 0.22 * smoothstep(0.36, 0.4, leaves) + 0.3 * smoothstep(0.6, 0.64, leaves);
diffuseColor.rgb *= mix(1.0, tones, step(diffuseColor.r, diffuseColor.g));`;

const OWN_LIGHTS = /* glsl */ `
vec3 glowColor = diffuseColor.rgb * vGlow;
vec3 crackLight = vec3(0.0);`;

const EMISSION = /* glsl */ `
float onTop = smoothstep(0.4, 0.8, normalize(vWorldNormal).y);
totalEmissiveRadiance += diffuseColor.rgb * mix(${glslFloat(SELF_LIGHT.flank)}, uTop, onTop);
float pulse = 0.82 + 0.26 * sin(1.6 * uTime + dot(vWorld, vec3(0.021, 0.02, 0.017)));
float grazing = pow(max(0.0, 1.0 - abs(dot(normalize(vViewPosition), normal))), 2.2);
totalEmissiveRadiance += glowColor * (uEm * pulse + uRim * grazing) + crackLight * (0.8 + 0.2 * pulse);`;

function grainOf(style: FormationStyle): string {
  if (style === 'thorn') return DAPPLE;
  return SLAB_STYLES.has(style) ? CLOUDING : GRAIN;
}

function topLight(style: FormationStyle): number {
  if (PALE_STYLES.has(style)) return SELF_LIGHT.flank;
  return SLAB_STYLES.has(style) ? SELF_LIGHT.slabTop : SELF_LIGHT.top;
}

/** Serves plain and instanced meshes alike. `lite` takes the cheap form of the finish. */
export function formationMaterial(
  style: FormationStyle,
  uTime: IUniform<number>,
  lite = false,
  winter = false,
): MeshStandardMaterial {
  const surface = FORMATION_SURFACE[style];
  const clean = SLAB_STYLES.has(style);
  const styleFinish = winter ? WINTER_FINISH : ROCK_FINISH[style];
  const finish = flagOn('rockFinish3d') ? styleFinish : undefined;
  const material = new MeshStandardMaterial({
    vertexColors: true,
    roughness: surface.rough,
    metalness: surface.metal,
  });
  material.userData.rockSnow = Boolean(finish?.snow);
  const finishKey = `${lite ? '-rl' : '-r'}${winter ? 'w' : ''}`;

  return patchMaterial(material, {
    key: `form-${style}${finish ? finishKey : ''}`,
    uniforms: {
      uTime,
      uEm: { value: surface.emis },
      uRim: { value: surface.rim },
      uTop: { value: topLight(style) },
      ...(finish && finishUniforms(finish)),
    },
    vertexHead: 'attribute float aGlow;\nvarying float vGlow;',
    vertex: 'vGlow = aGlow;',
    head: `uniform float uTime, uEm, uRim, uTop;\nvarying float vGlow;\n${NOISE_GLSL}\n${finish ? FINISH_DECLARATIONS : ''}`,
    after: {
      color_fragment: grainOf(style) + OWN_LIGHTS + (finish ? rockFinishSource(lite, clean) : ''),
      emissivemap_fragment: EMISSION,
    },
  });
}
