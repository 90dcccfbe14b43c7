// Islands that nobody has bought yet are a little paler and cooler.

/** Declares `lockTint(colour)` for the last step on the screen's colour. */
export const LOCK_TINT_GLSL = /* glsl */ `
uniform float uLock;
vec3 lockTint(vec3 color) {
  float light = dot(color, vec3(0.3, 0.59, 0.11));
  vec3 grey = mix(color, light * vec3(0.94, 0.97, 1.02), 0.1);
  return mix(color, mix(grey, vec3(0.8, 0.88, 0.98), 0.07), uLock);
}`;
