// The surface of formations and pond banks: vertex colours with grain, a pulsing glow and the winter's snow.

import { type IUniform, MeshStandardMaterial, Vector3 } from 'three';
import { funFlags } from '../../../game/core/flags';
import { NOISE_GLSL } from '../../kit3d/geometry';
import { glslFloat, patchInWorld } from '../../kit3d/shading/world-patch';
import type { FormationStyle, Triple } from '../looks/types';

/** `emis` scales the light of the baked glow, `rim` its light at grazing angles. */
const FORMATION_SURFACE: Record<FormationStyle, { rough: number; metal: number; emis: number; rim: number }> =
  {
    strata: { rough: 0.96, metal: 0, emis: 0.9, rim: 0 },
    crystal: { rough: 0.6, metal: 0, emis: 0.85, rim: 0.9 },
    mushroom: { rough: 0.85, metal: 0, emis: 1.25, rim: 0.25 },
    thorn: { rough: 0.9, metal: 0, emis: 0.9, rim: 0 },
    basalt: { rough: 0.9, metal: 0, emis: 1.5, rim: 0 },
    ruin: { rough: 0.96, metal: 0, emis: 0.9, rim: 0 },
    granite: { rough: 0.93, metal: 0, emis: 0.9, rim: 0 },
    temple: { rough: 0.9, metal: 0.04, emis: 1.1, rim: 0 },
    monolith: { rough: 0.94, metal: 0, emis: 1, rim: 0 },
    hedge: { rough: 0.98, metal: 0, emis: 0, rim: 0 },
    gifts: { rough: 0.7, metal: 0.04, emis: 0.9, rim: 0 },
  };

/** The painted floor shines by itself, and stone would look sooty without. Bright tops tell a wall from the ground. */
const SELF_LIGHT = { flank: 0.18, top: 0.48, slabTop: 0.26 };
/** Their tops are pale already, and would bleach. */
const PALE_STYLES: ReadonlySet<FormationStyle> = new Set(['temple', 'gifts', 'ruin']);

/** Masonry takes a fine grain; the large clean faces of slabs only cloud a little. */
const BUILT_STYLES: ReadonlySet<FormationStyle> = new Set(['temple', 'monolith', 'hedge']);
/** On wide calm snow and ice the clouds would be smears. */
const CLEAR_STYLES: ReadonlySet<FormationStyle> = new Set(['crystal']);

const FINISHES = {
  grain: 'diffuseColor.rgb *= 0.92 + 0.16 * solidNoise(0.11 * vWorld);',
  clouds: 'diffuseColor.rgb *= 0.93 + 0.14 * flatNoise(0.025 * vWorld.xz);',
  clear: '',
};
/** Cold stone under a cap of snow, with blue hollows in it. None falls into cracks and the depth of a hedge, and what
 * grows on the stone keeps its green. */
const WINTER_FINISH = /* glsl */ `
vec3 bare = diffuseColor.rgb;
float leafy = smoothstep(0.45, 0.55, bare.g / max(bare.b, 0.001)) * (1.0 - smoothstep(0.4, 0.6, bare.r / max(bare.g, 0.001)));
float stoneTone = clamp((dot(bare, vec3(0.299, 0.587, 0.114)) - 0.02) / 0.6, 0.0, 1.0);
diffuseColor.rgb = mix(bare, mix(vec3(0.02, 0.035, 0.1), vec3(0.24, 0.33, 0.56), stoneTone), 0.8 * (1.0 - leafy));
float drift = flatNoise(0.016 * vWorld.xz) + 0.25 * flatNoise(0.06 * vWorld.xz);
vec3 snow = mix(vec3(0.46, 0.6, 0.88), vec3(0.78, 0.87, 1.0), smoothstep(0.52, 0.6, drift));
float snowCap = smoothstep(0.0, 0.16, normalize(vWorldNormal).y - 0.7 - 0.14 * leafy) * smoothstep(0.0, 0.08, stoneTone);
diffuseColor.rgb = mix(diffuseColor.rgb, snow * uSnow, (0.92 - 0.4 * leafy) * snowCap);`;

/** Snow takes less of the sun's hue than stone, or it would turn to pink jelly at dusk: what shines by itself instead, and how
 * pale a thing has to be. */
const SNOW_LIGHT = { share: 0.6, gain: 1.15, from: 0.28, to: 0.38 } as const;
const OWN_SNOW_LIGHT = /* glsl */ `
float snowLight = ${glslFloat(SNOW_LIGHT.share)} * smoothstep(${glslFloat(SNOW_LIGHT.from)}, ${glslFloat(SNOW_LIGHT.to)}, min(diffuseColor.r, diffuseColor.g));
totalEmissiveRadiance += ${glslFloat(SNOW_LIGHT.gain)} * snowLight * diffuseColor.rgb;
diffuseColor.rgb *= 1.0 - snowLight;`;

const EMISSION = /* glsl */ `
float onTop = smoothstep(0.4, 0.8, normalize(vWorldNormal).y);
totalEmissiveRadiance += diffuseColor.rgb * mix(${glslFloat(SELF_LIGHT.flank)}, uTop, onTop);
float pulse = 0.82 + 0.26 * sin(1.6 * uTime + dot(vWorld, vec3(0.021, 0.02, 0.017)));
float grazing = pow(max(0.0, 1.0 - abs(dot(normalize(vViewPosition), normal))), 2.2);
totalEmissiveRadiance += glowColor * (uEm * pulse + uRim * grazing);`;

function topLight(style: FormationStyle): number {
  if (PALE_STYLES.has(style)) return SELF_LIGHT.flank;
  return BUILT_STYLES.has(style) ? SELF_LIGHT.top : SELF_LIGHT.slabTop;
}

function finishOf(style: FormationStyle): keyof typeof FINISHES {
  if (BUILT_STYLES.has(style)) return 'grain';
  return CLEAR_STYLES.has(style) ? 'clear' : 'clouds';
}

/** Serves plain and instanced meshes alike. */
export function formationMaterial(
  style: FormationStyle,
  uTime: IUniform<number>,
  winter = false,
  snowLight: Triple = [1, 1, 1],
): MeshStandardMaterial {
  const surface = FORMATION_SURFACE[style];
  const frosted = winter && funFlags.on('rockFinish3d');
  const finish = finishOf(style);
  const material = new MeshStandardMaterial({
    vertexColors: true,
    roughness: surface.rough,
    metalness: surface.metal,
  });
  // The gifts' snow is part of their shapes, and more of it would bury their colours.
  material.userData.rockSnow = frosted || style === 'gifts';

  return patchInWorld(material, {
    key: `form-${finish}${frosted ? '-frost' : ''}`,
    uniforms: {
      uTime,
      uEm: { value: surface.emis },
      uRim: { value: surface.rim },
      uTop: { value: topLight(style) },
      uSnow: { value: new Vector3(...snowLight) },
    },
    vertexHead: 'attribute float aGlow;\nvarying float vGlow;',
    vertex: 'vGlow = aGlow;',
    head: `uniform float uTime, uEm, uRim, uTop;\nuniform vec3 uSnow;\nvarying float vGlow;\n${NOISE_GLSL}`,
    after: {
      color_fragment: `${FINISHES[finish]}\nvec3 glowColor = diffuseColor.rgb * vGlow;${frosted ? WINTER_FINISH : ''}`,
      emissivemap_fragment: finish === 'clear' ? EMISSION + OWN_SNOW_LIGHT : EMISSION,
    },
  });
}
