// What is drawn without lights turns to night by itself: bright clouds pale and moonlit, all else deep blue.

/** Declares `underSky(colour)`, which colours an unlit pixel by the hour. */
export const SKY_LIGHT_GLSL = /* glsl */ `
uniform float uNight;
uniform vec3 uTint;
vec3 nightSky(vec3 color) {
  float light = dot(color, vec3(0.3, 0.59, 0.11));
  return mix(vec3(0.06, 0.09, 0.26), vec3(0.47, 0.56, 0.9), smoothstep(0.55, 1.0, light));
}
vec3 underSky(vec3 color) {
  return mix(color * mix(uTint, vec3(1.0), uNight), nightSky(color), uNight);
}`;

/** Declares `moonlight(colour)`: what lit ground gives off at night, so that its tones stay apart. */
export const MOONLIGHT_GLSL = /* glsl */ `
vec3 moonlight(vec3 color) {
  // Half of it has no colour, as the eye sees little at night.
  vec3 pale = mix(vec3(dot(color, vec3(0.3, 0.59, 0.11))), color, 0.5);
  return uNight * pale * vec3(0.19, 0.18, 0.24);
}`;
