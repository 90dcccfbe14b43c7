// The surface of formations and pond banks: vertex colours with grain, a pulsing glow and the rock finish.
import { type IUniform, MeshStandardMaterial } from 'three';
import { hexColor, NOISE_GLSL } from '../../../kit3d/geometry';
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
import { STRATA_BANDS } from './strata';

/** `emis` scales the light of the baked glow, `rim` its light at grazing angles. */
const FORMATION_SURFACE: Record<FormationStyle, { rough: number; metal: number; emis: number; rim: number }> =
  {
    strata: { rough: 0.96, metal: 0, emis: 0, rim: 0 },
    crystal: { rough: 0.2, metal: 0.08, emis: 0.85, rim: 0.9 },
    mushroom: { rough: 0.62, metal: 0, emis: 1.25, rim: 0.25 },
    thorn: { rough: 0.9, metal: 0, emis: 0.9, rim: 0 },
    basalt: { rough: 0.78, metal: 0.12, emis: 1.5, rim: 0 },
    ruin: { rough: 0.96, metal: 0, emis: 0, rim: 0 },
    granite: { rough: 0.93, metal: 0, emis: 0, rim: 0 },
    temple: { rough: 0.9, metal: 0.04, emis: 1.1, rim: 0 },
    monolith: { rough: 0.94, metal: 0, emis: 1, rim: 0 },
    hedge: { rough: 0.98, metal: 0, emis: 0, rim: 0 },
    gifts: { rough: 0.5, metal: 0.04, emis: 0.9, rim: 0 },
  };

/** The painted floor shines by itself, and stone would look sooty without. Bright tops tell a wall from the ground. */
const SELF_LIGHT = { flank: 0.18, top: 0.48 };
/** Their tops are pale already, and would bleach. */
const PALE_STYLES: ReadonlySet<FormationStyle> = new Set(['temple', 'monolith', 'gifts', 'crystal']);

// A mesa's flank is only a cell or two wide, where vertex colours smear into upright streaks.
const BAND_COLORS = STRATA_BANDS.map((band) => `vec3(${hexColor(band).toArray().map(glslFloat).join(', ')})`);
const FLANK_BANDS = /* glsl */ `
vec3 bands[${BAND_COLORS.length}] = vec3[](${BAND_COLORS.join(', ')});
float layer = (vWorld.y + 9.0 * flatNoise(0.04 * vWorld.xz)) / 12.0;
float flank = (1.0 - smoothstep(0.4, 0.7, normalize(vWorldNormal).y)) * step(diffuseColor.g, diffuseColor.r);
diffuseColor.rgb = mix(diffuseColor.rgb, 0.9 * bands[int(mod(layer, ${glslFloat(BAND_COLORS.length)}))], 0.85 * flank);
float sanded = smoothstep(0.7, 0.9, normalize(vWorldNormal).y) * step(diffuseColor.g, diffuseColor.r);
diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.9, 0.46, 0.2), 0.55 * sanded);`;

const GRAIN = /* glsl */ `
diffuseColor.rgb *= 0.92 + 0.16 * solidNoise(0.11 * vWorld);
vec3 glowColor = diffuseColor.rgb * vGlow;
vec3 crackLight = vec3(0.0);`;

const EMISSION = /* glsl */ `
float onTop = smoothstep(0.4, 0.8, normalize(vWorldNormal).y);
totalEmissiveRadiance += diffuseColor.rgb * mix(${glslFloat(SELF_LIGHT.flank)}, uTop, onTop);
float pulse = 0.82 + 0.26 * sin(1.6 * uTime + dot(vWorld, vec3(0.021, 0.02, 0.017)));
float grazing = pow(max(0.0, 1.0 - abs(dot(normalize(vViewPosition), normal))), 2.2);
totalEmissiveRadiance += glowColor * (uEm * pulse + uRim * grazing) + crackLight * (0.8 + 0.2 * pulse);`;

/** Serves plain and instanced meshes alike. `lite` takes the cheap form of the finish. */
export function formationMaterial(
  style: FormationStyle,
  uTime: IUniform<number>,
  lite = false,
  winter = false,
): MeshStandardMaterial {
  const surface = FORMATION_SURFACE[style];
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
      uTop: { value: PALE_STYLES.has(style) ? SELF_LIGHT.flank : SELF_LIGHT.top },
      ...(finish && finishUniforms(finish)),
    },
    vertexHead: 'attribute float aGlow;\nvarying float vGlow;',
    vertex: 'vGlow = aGlow;',
    head: `uniform float uTime, uEm, uRim, uTop;\nvarying float vGlow;\n${NOISE_GLSL}\n${finish ? FINISH_DECLARATIONS : ''}`,
    after: {
      color_fragment:
        (style === 'strata' ? FLANK_BANDS : '') + GRAIN + (finish ? rockFinishSource(lite) : ''),
      emissivemap_fragment: EMISSION,
    },
  });
}
