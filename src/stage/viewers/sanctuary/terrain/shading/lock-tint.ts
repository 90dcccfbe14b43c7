// Islands that nobody has bought yet are a little paler and cooler. Seen from far they stand back behind home.

/** Declares `lockTint(colour)` for the last step on the screen's colour. */
export const LOCK_TINT_GLSL = /* glsl */ `
uniform float uLock, uOverview;
vec3 lockTint(vec3 color) {
  float light = dot(color, vec3(0.3, 0.59, 0.11));
  vec3 grey = mix(color, light * vec3(0.94, 0.97, 1.02), mix(0.1, 0.24, uOverview));
  vec3 pale = mix(grey, vec3(0.76, 0.87, 1.0), mix(0.07, 0.22, uOverview));
  return mix(color, pale, uLock);
}`;
