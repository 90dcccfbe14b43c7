// Fading without sorting: a share of the pixels is dropped, in a fixed pattern on the screen.

/** Declares `ditheredAway(float kept)` for a fragment stage. */
export const DITHER_GLSL = /* glsl */ `
bool ditheredAway(float kept) {
  return kept < 0.99 && fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) > kept;
}`;
