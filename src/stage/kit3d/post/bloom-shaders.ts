// The three small passes of the bloom chain, and the vertex stage that all full-screen passes share.

export const FULL_SCREEN_VERTEX = /* glsl */ `
varying vec2 vUv;
void main() {
  vUv = uv;
  gl_Position = vec4(position.xy, 0.0, 1.0);
}`;

const SOURCE = /* glsl */ `
uniform sampler2D tSrc;
uniform vec2 uPx;
varying vec2 vUv;
vec3 at(vec2 offset) { return texture2D(tSrc, vUv + offset * uPx).rgb; }
vec3 corners(float d) { return at(vec2(-d, -d)) + at(vec2(d, -d)) + at(vec2(-d, d)) + at(vec2(d, d)); }`;

/** Keeps what is brighter than the threshold, with a soft knee of .15. */
export const BRIGHT_FRAGMENT = /* glsl */ `${SOURCE}
uniform float uOff, uThr;
vec3 bright(float x, float y) {
  vec3 color = clamp(at(vec2(x, y)), 0.0, 24.0);
  float level = max(color.r, max(color.g, color.b));
  float knee = clamp(level - uThr + 0.15, 0.0, 0.3);
  return color * max(knee * knee / 0.6, level - uThr) / max(level, 1e-4);
}
void main() {
  vec3 sum = bright(-uOff, -uOff) + bright(uOff, -uOff) + bright(-uOff, uOff) + bright(uOff, uOff);
  gl_FragColor = vec4(sum * 0.25, 1.0);
}`;

export const DOWN_FRAGMENT = /* glsl */ `${SOURCE}
void main() { gl_FragColor = vec4((at(vec2(0.0)) * 4.0 + corners(1.0)) * 0.125, 1.0); }`;

export const UP_FRAGMENT = /* glsl */ `${SOURCE}
void main() { gl_FragColor = vec4(corners(0.5) * 0.25, 1.0); }`;
