// The shader text of the ground detail. Nearly all of it runs per vertex; a pixel pays only for what its map uses.
import { glslFloat } from '../../../kit3d/shading/world-patch';
import { RESTRAINT } from '../restraint';
import { GROUND_NOISE_GLSL } from './floor-layer';

/**
 * Length of the `uOb` array in the vertex text. `uObN` is passed on unclamped, so the counts in
 * `TIERS` must add up to no more than this: 4 walls and 2 landmarks make 6 at the high tier, 3 and
 * 1 make 4 at the medium one.
 */
export const MAX_OCCLUDERS = 12;
/**
 * Length of `uPd`. `uPn` is capped to it, so ponds past the fourth get no tinted bank.
 */
export const MAX_PONDS = 4;

/** The per-pixel touches that a program is compiled with. */
interface DetailVariant {
  veins: boolean;
  dunes: boolean;
  joints: boolean;
  /**
   * Changes nothing in the fragment head, only whether `DETAIL_EMISSION` is added. Veins write
   * their light into the same glow value, so without this flag they would darken the paint but
   * never shine.
   */
  glow: boolean;
}

/**
 * Goes into both stages, so that the varyings and the uniforms that both read are declared alike.
 * The noise has its own guard, so another layer may include it too.
 */
const SHARED = /* glsl */ `
uniform vec4 uMD; // macro noise, -, contact shade, glow
uniform vec4 uX1; // strata, dune ripples, dry patches, paving
uniform vec2 uX2; // cracked earth, flowers
varying vec3 vDetailColor;
varying vec4 vDetail; // paving, macro noise, contact shade, glow
${GROUND_NOISE_GLSL}`;

/**
 * `coverShade` multiplies over the discs. One of radius 40 has contact shade up to 0.45 * 40 + 18
 * = 36 units from its rim, and a cast shadow centred 1.5 * 40 + 12 = 72 units away from the light;
 * discs under radius 28 cast none. The sign of `uLC.w` splits wear: positive darkens the worn
 * lines, negative turns them into light paths. `uFl` bounds brightness before the tint is
 * multiplied in. Contact shade leaves separately in `vDetail.z`, because the pixel stage applies
 * it last.
 */
export const DETAIL_VERTEX_HEAD = /* glsl */ `${SHARED}
uniform float uTime, uRp, uFl, uSl, uGg, uWet, uTw;
uniform int uObN, uPn;
uniform vec2 uEd; // margin darkening, centre lift
uniform vec3 uMT, uWm, uCl, uDry, uPt, uSt, uMood, uPc;
uniform vec3 uOb[${MAX_OCCLUDERS}], uPd[${MAX_PONDS}];
uniform vec4 uLD; // light direction, gradient, cast shadow
uniform vec4 uLC; // map centre, 1 / longer side, wear
uniform vec4 uCT, uTr;

// Contact shade and cast shadow, both 1 in the open.
vec2 coverShade(vec2 p) {
  vec2 light = vec2(1.0);
  for (int i = 0; i < uObN; i++) {
    vec2 away = p - uOb[i].xy;
    float radius = uOb[i].z;
    float d = length(away);
    light.x *= 1.0 - uMD.z * (1.0 - smoothstep(0.0, 0.45 * radius + 18.0, d - radius));
    if (radius < 28.0 || d > 4.3 * radius + 35.0) continue;
    vec2 c = away + uLD.xy * (1.5 * radius + 12.0);
    vec2 ellipse = vec2(dot(c, uLD.xy) / (2.4 * radius + 20.0), (c.x * uLD.y - c.y * uLD.x) / (0.95 * radius + 12.0));
    light.y *= 1.0 - uLD.w * (1.0 - smoothstep(0.5, 1.15, length(ellipse)));
  }
  return light;
}

float gameTrail(vec2 p, float macro) {
  if (uTw <= 0.0) return 0.0;
  vec2 span = uTr.zw - uTr.xy;
  float along = clamp(dot(p - uTr.xy, span) / dot(span, span), 0.0, 1.0);
  float beside = distance(p, uTr.xy + span * along) + (macro - 0.5) * 140.0;
  return (1.0 - smoothstep(34.0, 120.0, beside)) * smoothstep(0.0, 0.06, min(along, 1.0 - along)) * uTw;
}

float pondBank(vec2 p) {
  float bank = 0.0;
  for (int i = 0; i < uPn; i++) bank = max(bank, 1.0 - smoothstep(0.8 * uPd[i].z, 2.1 * uPd[i].z, distance(p, uPd[i].xy)));
  return bank;
}

void detailVertex(vec2 p) {
  float towardLight = dot((p - uLC.xy) * uLC.z, uLD.xy);
  float macro = 0.65 * groundNoise(0.0016 * p) + 0.35 * groundNoise(0.0049 * p + 7.3);
  float trampling = max(-uLC.w, 0.0);
  float worn = 1.0 - smoothstep(0.0, 0.1 + 0.4 * trampling, abs(groundNoise(0.0022 * p + 3.0 * macro) - 0.5));
  float cloud = smoothstep(0.52, 0.8, groundNoise(0.0011 * p + uTime * vec2(0.011, 0.006)));
  float strata = 0.5 + 0.5 * sin(0.011 * p.y + uSl * p.x + 7.0 * macro);
  float dry = (1.0 - smoothstep(0.4, 0.52, macro)) * uX1.z;
  float paved = smoothstep(0.56, 0.59, groundNoise(0.0042 * p + 17.0)) * uX1.w;
  float flowers = uX2.y > 0.0 ? smoothstep(0.58, 0.68, groundNoise(0.0068 * p + 31.0)) : 0.0;
  float path = worn * trampling;
  float trail = gameTrail(p, macro);
  vec2 light = coverShade(p);
  vec2 inset = uLC.xy - abs(p - uLC.xy);

  float bright = (1.0 + (macro - 0.5) * uMD.x * 1.6) * (1.0 - 0.45 * uMD.x * cloud);
  bright *= (1.0 + 1.6 * towardLight * uLD.z) * (1.0 - worn * max(uLC.w, 0.0));
  bright *= 1.0 + uRp * sin(0.045 * dot(p, vec2(0.8, 0.35)) + 11.0 * macro);
  bright *= 1.0 + (smoothstep(0.35, 0.65, strata) - 0.5) * uX1.x * 1.3 + 0.28 * paved + 1.6 * path
    + 0.15 * flowers + 0.22 * uWet * smoothstep(0.56, 0.8, macro);
  bright *= (1.0 + 0.3 * trail) * mix(1.0 - uEd.x, 1.0 + uEd.y, smoothstep(40.0, 560.0, min(inset.x, inset.y)));

  const vec3 plain = vec3(1.0);
  vec3 tint = max(mix(uCl, uWm, smoothstep(-0.45, 0.35, towardLight)) * mix(0.82, 1.0, light.y), uFl);
  tint *= mix(plain, uPc, pondBank(p)) * mix(plain, uSt, smoothstep(0.5, 0.7, strata) * uX1.x * 2.2);
  tint *= mix(plain, uDry, dry) * mix(plain, vec3(1.22, 1.16, 1.04), paved);
  tint *= mix(plain, uPt, min(4.0 * path + 1.6 * trail, 1.0)) * mix(plain, uCT.rgb, (1.0 - light.x) * uCT.a);
  tint *= mix(plain, vec3(1.26, 1.04, 1.16), flowers) * uMood;
  tint *= mix(plain, uMT, smoothstep(0.42, 0.56, macro) * min(1.3 * uMD.x, 1.0));

  vDetailColor = max(bright * light.y, uFl) * tint;
  vDetail = vec4(paved, macro, light.x, uMD.w * smoothstep(0.62, 0.8, macro) * uGg);
}`;

/**
 * The ground plane is x and z in the world, so map y is world z. Has to run after `vWorld` is set.
 */
export const DETAIL_VERTEX = 'detailVertex(vWorld.xz);';
/**
 * `detailGlow` is a local of the shader's main function because the emission line reads it later;
 * `mdApply` takes it as `inout` and may raise it where a vein runs.
 */
export const DETAIL_APPLY = 'float detailGlow = vDetail.w;\npaint = mdApply(paint, vWorld.xz, detailGlow);';
/**
 * Depends on the local declared by `DETAIL_APPLY`, so it must come later in the same scope.
 */
export const DETAIL_EMISSION = 'totalEmissiveRadiance += uMG * detailGlow;';

/**
 * Dark stripes about 114 units apart where the macro noise is level; its slow change shifts the
 * phase and bends them. They fade out where the noise is below 0.42. With dunes at 0.9, a crest
 * darkens by at most 0.9 * 0.42 = 0.38 before the restraint factor.
 */
const DUNES = /* glsl */ `
  float crest = smoothstep(0.78, 0.97, sin(0.07 * dot(p, vec2(0.7, 0.36)) + 28.0 * macro));
  c *= 1.0 - uX1.y * crest * smoothstep(0.42, 0.6, macro) * 0.42 * ${glslFloat(RESTRAINT.dunes)};`;

/**
 * `grid` is the distance from a cell's centre, so 0.5 is the joint itself. Paved ground has
 * straight tiles of 64 units; elsewhere the cells are about 83 units wide, and the macro noise
 * pushes them out of line until they look like cracks. `bare` measures the untinted paint: joints
 * show fully where green is below 0.75 of the stronger of red and blue, and vanish above 0.95,
 * which keeps them off grass.
 */
const JOINTS = /* glsl */ `
  vec2 turned = vec2(0.88 * p.x + 0.48 * p.y, 0.88 * p.y - 0.48 * p.x);
  bool paved = vDetail.x > 0.5;
  vec2 grid = abs(fract(paved ? turned / 64.0 : 0.012 * turned + macro * vec2(9.0, 6.5)) - 0.5);
  float joint = max(grid.x, grid.y);
  float depth = paved ? smoothstep(0.44, 0.49, joint) * 0.5 * uX1.w : smoothstep(0.43, 0.5, joint) * 0.4 * uX2.x;
  float bare = 1.0 - smoothstep(0.75, 0.95, painted.g / max(0.001, max(painted.r, painted.b)));
  c *= 1.0 - depth * bare * ${glslFloat(RESTRAINT.joints)};`;

/**
 * A vein is the thin band where the noise crosses 0.5, fading out 0.032 to either side. The paint
 * is darkened before `vein` is made to pulse, so the dark line holds still while its light swings
 * between 0.2 and 1 of its strength. The last factor dims the glow on bright paint: channels that
 * sum to 0.6 keep 0.82 of it.
 */
const VEINS = /* glsl */ `
  float crust = groundNoise(0.0075 * p);
  float vein = (1.0 - smoothstep(0.0, 0.032, abs(crust - 0.5))) * uVn * ${glslFloat(RESTRAINT.veins)};
  c *= (1.0 - 0.5 * vein) * (1.0 - 0.3 * uVn * smoothstep(0.52, 0.72, crust));
  vein *= 0.6 + 0.4 * sin(1.7 * uTime + 14.0 * crust);
  glow = (glow + uMD.w * vein * 1.7) * (1.0 - 0.3 * (c.r + c.g + c.b));`;

/**
 * Order matters here: the tinted and contrasted paint is blended in by `share`, then dunes, joints
 * and veins are cut into the result, and contact shade multiplies everything at the end, so
 * `share` weakens none of these. The text differs only by the three flags and `isSnow`; whatever
 * else is made to change it must also enter the layer's `key`.
 */
export function detailFragmentHead({ dunes, joints, veins }: DetailVariant, isSnow: boolean): string {
  // Written into the text as a constant, which is why snow needs a program of its own.
  const share = RESTRAINT.detail * (isSnow ? RESTRAINT.detailOnSnow : 1);
  return /* glsl */ `${SHARED}
uniform float uCon, uVn;
uniform vec3 uMG;

vec3 mdApply(vec3 painted, vec2 p, inout float glow) {
  float macro = vDetail.y;
  vec3 grey = vec3(dot(vDetailColor, vec3(0.2126, 0.7152, 0.0722)));
  vec3 c = painted * mix(grey, vDetailColor, ${glslFloat(RESTRAINT.detailHue)});
  c = mix(painted, c + uCon * c * (c - 0.5), ${glslFloat(share)});${dunes ? DUNES : ''}${joints ? JOINTS : ''}${veins ? VEINS : ''}
  return c * vDetail.z;
}`;
}
