// The rim's surface: rock and ground by slope, greyer with distance, sinking into mist, glowing in its cracks.
import { Color, MeshStandardMaterial } from 'three';
import { NOISE_GLSL } from '../../../kit3d/geometry';
import type { RimLook } from '../looks';
import { BASE_LOOKS } from '../looks/base-looks';
import { patchMaterial } from '../shader-patch';
import type { ArenaSite } from '../site';
import { RIM_CUT_GLSL, type RimUniforms } from './rim-see-through';

/**
 * A kind without an entry gets weight 0, which turns its glow colour black and switches the glow
 * off.
 */
const GLOW_WEIGHTS: Partial<Record<RimLook['kind'], number>> = { lava: 1, crystal: 0.35, ice: 0.22 };
/** Beside a floor that shines by itself, land lit by the sun alone would be nearly black. */
const PAINTED_SELF_LIGHT = 0.9;

export function rimMaterial(
  { look, textures, painted, winter }: ArenaSite,
  frame: RimLook,
  uniforms: RimUniforms,
): MeshStandardMaterial {
  // Vertex colours follow `frame.detail`, the same flag that makes `rimGeometry` add the `color`
  // attribute; the two conditions have to stay in step.
  const material = new MeshStandardMaterial({
    vertexColors: Boolean(frame.detail),
    color: new Color(winter ? BASE_LOOKS.mirror.wallTint : look.wallTint).multiplyScalar(0.92),
    roughness: 0.95,
    metalness: 0,
  });
  // Spreading `uniforms` keeps the very value holders that `RimSeeThrough` writes to, so its time,
  // camera and cuts arrive here without copying.
  return patchMaterial(material, {
    key: 'rim',
    uniforms: {
      ...uniforms,
      uRock: { value: textures.diffuse(look.wall) },
      uTop: { value: textures.diffuse(look.floor) },
      uTile: { value: look.wallTile * 1.15 },
      uTopTint: { value: new Color(look.floorTint) },
      uMist: { value: new Color(frame.mist) },
      uSelfLight: { value: painted ? PAINTED_SELF_LIGHT : 0 },
      uMistK: { value: frame.mistK },
      uGlow: { value: new Color(frame.glow ?? 0).multiplyScalar(GLOW_WEIGHTS[frame.kind] ?? 0) },
    },
    vertexHead: 'attribute float aOut;\nvarying float vOut;',
    vertex: 'vOut = aOut;',
    head: DECLARATIONS,
    after: { map_fragment: SURFACE, emissivemap_fragment: EMISSION },
  });
}

/**
 * Rock is projected along all three axes and blended by the normal, so steep faces show no
 * stretched texture; the fifth power sharpens the blend, and the tiny addend keeps the sum above
 * zero. Ground replaces rock as the normal's y rises from 0.62 to 0.86. Between the edge and 520
 * outside it, the land loses colour and darkens from 0.78 to 0.46.
 */
const DECLARATIONS = /* glsl */ `
uniform sampler2D uRock, uTop;
uniform vec3 uTopTint, uMist, uGlow;
uniform float uTime, uTile, uMistK, uSelfLight;
varying float vOut;
${NOISE_GLSL}
${RIM_CUT_GLSL}

vec3 rockColor(vec3 p, vec3 n) {
  vec3 weight = pow(abs(n) + 1e-4, vec3(5.0));
  weight /= weight.x + weight.y + weight.z;
  vec3 rock = weight.x * texture2D(uRock, p.zy / uTile).rgb
    + weight.y * texture2D(uRock, p.xz / uTile).rgb
    + weight.z * texture2D(uRock, p.xy / uTile).rgb;
  rock *= 0.95 + 0.15 * sin(0.19 * p.y + 2.0 * sin(0.011 * p.x + 0.013 * p.z));
  return rock * mix(0.7, 1.08, smoothstep(0.0, 260.0, p.y));
}

vec3 landColor(vec3 p, vec3 n) {
  vec3 rock = rockColor(p, n);
  vec3 top = texture2D(uTop, p.xz / (0.9 * uTile)).rgb * uTopTint * 1.05;
  top = mix(top, 1.05 * rock, 0.38 + 0.25 * sin(0.006 * p.x + 0.008 * p.z));
  top *= 0.78 + 0.34 * texture2D(uRock, p.xz / (2.7 * uTile)).r;
  vec3 land = mix(rock, top, smoothstep(0.62, 0.86, n.y));
  land = mix(land, 1.12 * land + 0.04, 0.25 * smoothstep(0.35, 0.65, n.y));
  float far = smoothstep(0.0, 520.0, vOut);
  land = mix(land, vec3(0.85 * dot(land, vec3(0.299, 0.587, 0.114))), 0.4 + 0.4 * far);
  return land * mix(0.78, 0.46, far);
}

vec3 mistColor(vec3 p) {
  float drift = 0.62 * flatNoise(p.xz / 430.0 + uTime * vec2(0.012, 0.007))
    + 0.38 * flatNoise(p.xz / 150.0 - vec2(0.02 * uTime, 0.0));
  float lit = mix(smoothstep(0.3, 0.75, drift), 0.8, smoothstep(350.0, 1500.0, vOut));
  return uMist * mix(0.2, 0.78 + 0.5 * smoothstep(0.0, 600.0, vOut), lit);
}`;

/**
 * The cut is tested first, so a dropped pixel leaves nothing behind. Mist gathers with depth below
 * the floor and with distance, and stops at 0.9 so that a tenth of the land still shows. `slope`
 * and `misted` are read again by `EMISSION`, which therefore has to come later in the same shader
 * function.
 */
const SURFACE = /* glsl */ `
if (rimDrop(vWorld)) discard;
vec3 slope = normalize(vWorldNormal);
float deep = smoothstep(10.0, 300.0, -vWorld.y);
float misted = clamp((0.9 * deep + 0.7 * smoothstep(350.0, 1700.0, vOut)) * uMistK, 0.0, 0.9);
diffuseColor.rgb *= mix(landColor(vWorld, slope), mistColor(vWorld), misted);`;

const EMISSION = /* glsl */ `
float offCrack = (vOut - 74.0) / 22.0;
float crack = exp(-offCrack * offCrack) * (0.55 + 0.45 * texture2D(uRock, vWorld.xz / 160.0).r);
float pool = smoothstep(150.0, 270.0, -vWorld.y);
float pulse = 0.78 + 0.22 * sin(2.1 * uTime + 0.01 * vWorld.x + 0.013 * vWorld.z);
totalEmissiveRadiance += diffuseColor.rgb * (uSelfLight + 0.22 * clamp(1.0 - slope.y, 0.0, 1.0));
totalEmissiveRadiance += uGlow * pulse * (0.62 * crack + 1.3 * pool) * (1.0 - 0.35 * misted);`;
