// A spark flies for 1.6 seconds from the moment its cell's bubble bursts, and is off the screen otherwise.
import { BASICS, BUBBLES, OUTPUT } from './common';

/**
 * The point is parked outside the clip volume with size 0 first, so the early return leaves
 * nothing to draw. A burst comes at phase 0.6: with period 8 and phase 0.7 the age is 0.8 and
 * vLived 0.5. Hashing the cycle with aJ gives each jet a new direction at each burst. Subtracting
 * 91 times the seed undoes the lattice shift, which must agree with the one used to pick the
 * cells. The slowest launch is back down at age 1.4, and max then holds it at height 1.5.
 */
export const SPARK_VERTEX = /* glsl */ `
attribute vec2 aCell;
attribute float aJ;
attribute float aSeed;
attribute vec3 aPond;
uniform float uH;
varying float vAlpha;
varying float vLived;
${BASICS}
${BUBBLES}
void main() {
  Site site = bubbleSite(aCell, 64.0, aSeed, 0.34);
  float age = (site.phase - 0.6) * site.period;
  vLived = age / 1.6;
  vAlpha = 0.0;
  gl_PointSize = 0.0;
  gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
  if (!site.on || vLived < 0.0 || vLived > 1.0) return;

  vec2 launch = hash22(2.1 * aCell + vec2(1.7 * site.cycle + 5.3 * aJ, 9.1 * aJ + site.cycle));
  vec2 luck = hash22(3.3 * aCell + vec2(2.9 * aJ, 0.37 * site.cycle + 4.0));
  vec2 drift = vec2(cos(TAU * launch.x), sin(TAU * launch.x)) * (6.0 + 12.0 * luck.x) + vec2(3.0, 1.5) * luck.y;
  vec2 ground = aPond.xy + (site.centre - 91.0 * aSeed) * pondScale(aPond.z) + drift * age;
  float height = max((42.0 + 34.0 * launch.y) * age - 30.0 * age * age, 0.0) + 1.5;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(ground.x, height, ground.y, 1.0);
  vAlpha = pow(1.0 - vLived, 1.4) * (0.75 + 0.5 * luck.y) * smoothstep(0.0, 0.06, age);
  float pixels = (5.0 + 3.0 * luck.x) * projectionMatrix[1][1] * uH * 0.5 / max(gl_Position.w, 1.0);
  gl_PointSize = max(2.5, pixels) * (1.0 - 0.4 * vLived);
}`;

/**
 * Fading is multiplied into the colour, because the alpha written is 0 throughout. The discard
 * cuts the square point to a disc: r is 1 at the middle of each side and about 1.41 in the
 * corners.
 */
export const SPARK_FRAGMENT = /* glsl */ `
varying float vAlpha;
varying float vLived;
void main() {
  float r = 2.0 * length(gl_PointCoord - 0.5);
  if (r > 1.0 || vAlpha <= 0.0) discard;
  vec3 colour = mix(vec3(1.8, 1.15, 0.45), vec3(1.2, 0.22, 0.03), smoothstep(0.0, 0.8, vLived));
  gl_FragColor = vec4(colour * (1.0 - smoothstep(0.15, 1.0, r)) * vAlpha, 0.0);
  ${OUTPUT}
}`;
