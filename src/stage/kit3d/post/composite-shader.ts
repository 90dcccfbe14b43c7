// The one full-resolution pass after the scene: bloom, grade, tone curve, screen effects and the soft arena rim.
// Each way to read the scene has a program of its own: even unused, the others would slow every pixel down.

import { ENLARGE } from './enlarge-shader';

/** A pixel's line of sight is a blend of the corners'. */
export const COMPOSITE_VERTEX = /* glsl */ `
uniform mat4 uInvVP;
uniform vec3 uCamPos;
varying vec2 vUv;
varying vec3 vRay;
void main() {
  vUv = uv;
  gl_Position = vec4(position.xy, 0.0, 1.0);
  vec4 farPoint = uInvVP * vec4(position.xy, 1.0, 1.0);
  vRay = farPoint.xyz / farPoint.w - uCamPos;
}`;

/** A way to read the scene at a pixel. */
interface SceneReader {
  /**
   * GLSL that is pasted in after `source`, `grade` and `rimBlur`, so it may call them.
   */
  lib: string;
  /**
   * A single GLSL expression, as it becomes the right side of an assignment in `main`.
   */
  color: string;
  /** The colour has been through the grade and the tone curve. */
  isGraded: boolean;
}

/**
 * Compares the brightness of a pixel with its four diagonal neighbours, after grading, so that a
 * step counts as it will look on the screen. With a lightest value of .8 a step must reach .096 to
 * be smoothed; at .3 the floor of .05 applies. `along` runs with the edge and is held to 8 pixels
 * each way. The wide blend takes in samples further out; if its brightness leaves the range of the
 * five pixels it has crossed into something else, and the narrow one is used.
 */
const SMOOTH_EDGES = /* glsl */ `
const vec3 EDGE_LUMA = vec3(0.299, 0.587, 0.114);
// Fainter steps are paint, and stay sharp.
const float LEAST_EDGE = 0.05, EDGE_SHARE = 0.12;

vec3 graded(vec2 pixels) {
  return grade(source(vUv + pixels * uPx));
}

vec3 smoothEdges() {
  float nw = dot(graded(vec2(-1.0, -1.0)), EDGE_LUMA);
  float ne = dot(graded(vec2(1.0, -1.0)), EDGE_LUMA);
  float sw = dot(graded(vec2(-1.0, 1.0)), EDGE_LUMA);
  float se = dot(graded(vec2(1.0, 1.0)), EDGE_LUMA);
  vec3 middle = graded(vec2(0.0));
  float centre = dot(middle, EDGE_LUMA);
  float darkest = min(centre, min(min(nw, ne), min(sw, se)));
  float lightest = max(centre, max(max(nw, ne), max(sw, se)));
  if (lightest - darkest < max(LEAST_EDGE, EDGE_SHARE * lightest)) return middle;
  vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
  float reduce = max((nw + ne + sw + se) / 32.0, 1.0 / 128.0);
  along = clamp(along / (min(abs(along.x), abs(along.y)) + reduce), -8.0, 8.0);
  vec3 narrow = 0.5 * (graded(-along / 6.0) + graded(along / 6.0));
  vec3 wide = 0.5 * narrow + 0.25 * (graded(-along * 0.5) + graded(along * 0.5));
  float wideLuma = dot(wide, EDGE_LUMA);
  return wideLuma < darkest || wideLuma > lightest ? narrow : wide;
}`;

/** For blows and supers that shake the view. */
const RADIAL_BLUR = /* glsl */ `
vec3 radialBlur() {
  vec2 outward = vUv - uCtr;
  vec3 sum = vec3(0.0);
  float weights = 0.0;
  for (int i = 0; i < 7; i++) {
    float k = float(i) / 6.0;
    float weight = 1.0 - 0.6 * k;
    sum += source(vUv - outward * uRad * k * 0.055) * weight;
    weights += weight;
  }
  vec3 c = sum / weights;
  vec2 fringe = outward * uCA * 0.02;
  c.rb = mix(c.rb, vec2(source(vUv + fringe).r, source(vUv - fringe).b), min(1.0, 3.0 * uCA));
  return grade(c);
}`;

/**
 * `enlarged` reads the scene without `source`, so it has to add the bloom itself. The two graded
 * readers call `grade` on their own, and `isGraded` keeps `main` from doing it a second time.
 * `radialBlur` also serves fringes without blur: at `uRad` 0 its seven samples fall on one place.
 */
const SCENE_READERS = {
  plain: { lib: '', color: 'source(vUv)', isGraded: false },
  enlarged: {
    lib: ENLARGE,
    color: 'enlarged(vUv) + texture2D(tBloom, vUv).rgb * uBloom',
    isGraded: false,
  },
  smoothed: { lib: SMOOTH_EDGES, color: 'smoothEdges()', isGraded: true },
  blurred: { lib: RADIAL_BLUR, color: 'radialBlur()', isGraded: true },
} satisfies Record<string, SceneReader>;

/**
 * Builds the fragment program for one reader. The order in `main` matters: `screenTint` is set
 * before the colour is read, because `grade` multiplies by it and a graded reader calls `grade`
 * straight away. The blurred rim must be in the same state as the colour it is mixed with, so it
 * is graded first for graded readers, and for the others both are graded together after the mix.
 */
export function compositeFragment(reader: keyof typeof SCENE_READERS): string {
  const { lib, color, isGraded } = SCENE_READERS[reader];
  // Ground 375 units outside the play area along one axis gives a rim of .5, and so a blur share
  // of .65. In `grade`, a tone of .02 at contrast 1.06 would fall to -.0088; the floor of .8 times
  // the tone keeps it at .016.
  return /* glsl */ `
uniform sampler2D tScene, tBloom;
uniform vec2 uPx, uCtr, uRimMap;
uniform float uBloom, uRad, uCA, uVig, uHurt, uDim, uSat, uCon, uTime, uTone, uRimK;
uniform vec3 uShadow, uHigh, uCamPos;
varying vec2 vUv;
varying vec3 vRay;

#include <tonemapping_pars_fragment>

const vec3 LUMA = vec3(0.2126, 0.7152, 0.0722);

// Vignette, dimming and damage tint of this pixel, multiplied together.
vec3 screenTint;

vec3 source(vec2 p) {
  return clamp(texture2D(tScene, p).rgb, 0.0, 64.0) + texture2D(tBloom, p).rgb * uBloom;
}

vec3 grade(vec3 c) {
  float luma = dot(c, LUMA);
  c = max(mix(vec3(luma), c, uSat), 0.0);
  // Contrast about .5 alone would press every dark tone to black.
  c = max((c - 0.5) * uCon + 0.5, c * 0.8);
  c *= mix(uShadow, uHigh, smoothstep(0.02, 1.0, luma)) * screenTint;
  c = mix(ACESFilmicToneMapping(c), CustomToneMapping(c), uTone);
  return sRGBTransferOETF(vec4(clamp(c, 0.0, 1.0), 1.0)).rgb;
}

// 0 over the play area, 1 from 600 units outside it and in the sky.
float rimMask() {
  if (uRimK <= 0.001) return 0.0;
  if (vRay.y >= 0.0) return uRimK;
  vec2 ground = uCamPos.xz - vRay.xz * uCamPos.y / vRay.y;
  return smoothstep(150.0, 600.0, length(max(max(-ground, ground - uRimMap), 0.0))) * uRimK;
}

vec3 rimBlur(float rim) {
  vec3 sum = source(vUv);
  for (int i = 0; i < 5; i++) {
    float angle = float(i) * 2.39996;
    float reach = sqrt((float(i) + 0.5) / 5.0) * (0.8 + 2.4 * rim) * 2.0;
    sum += source(vUv + vec2(cos(angle), sin(angle)) * reach * uPx);
  }
  return sum / 6.0;
}
${lib}

void main() {
  vec2 q = (vUv - 0.5) * vec2(1.0, 1.15);
  float edge = smoothstep(0.12, 0.62, dot(q, q));
  vec3 hurt = mix(vec3(1.0), vec3(1.4, 0.55, 0.5), edge * uHurt * (0.6 + 0.4 * sin(7.0 * uTime)));
  screenTint = hurt * (1.0 - edge * uVig) * (1.0 - uDim * (0.55 + 0.45 * (1.0 - edge)));

  float rim = rimMask();
  bool outside = rim > 0.02;
  float blurShare = clamp(1.3 * rim, 0.0, 1.0);
  vec3 color = ${color};
  if (outside) color = mix(color, ${isGraded ? 'grade(rimBlur(rim))' : 'rimBlur(rim)'}, blurShare);
  ${isGraded ? '' : 'color = grade(color);'}
  if (outside) color = mix(color, vec3(dot(color, LUMA) * 0.82), 0.3 * rim) * (1.0 - 0.24 * rim);
  gl_FragColor = vec4(color, 1.0);
}`;
}
