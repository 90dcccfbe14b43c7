// How the painted floor takes shader text in, and the noise that such text shares.
import type { IUniform } from 'three';

/** `apply` may change `vec3 paint`. All of the text can read `vWorld`, `uSize`, `uTime` and `uPaint`. */
export interface FloorLayer {
  /** Layers with equal keys have equal text. */
  key: string;
  uniforms: Record<string, IUniform>;
  /** Declarations of the fragment stage. */
  lib: string;
  apply: string;
  /** May add to `totalEmissiveRadiance`. */
  emis: string;
}

/** Declares `groundNoise(vec2)`, once however often it is included. It needs no sine, so phones agree on it. */
export const GROUND_NOISE_GLSL = /* glsl */ `
#ifndef GROUND_NOISE
#define GROUND_NOISE
float groundHash(vec2 cell) {
  vec3 u = fract(cell.xyx * 0.1031);
  u += dot(u, u.yzx + 33.33);
  return fract((u.x + u.y) * u.z);
}
float groundNoise(vec2 p) {
  vec2 cell = floor(p);
  vec2 f = smoothstep(0.0, 1.0, fract(p));
  float low = mix(groundHash(cell), groundHash(cell + vec2(1.0, 0.0)), f.x);
  float high = mix(groundHash(cell + vec2(0.0, 1.0)), groundHash(cell + 1.0), f.x);
  return mix(low, high, f.y);
}
#endif`;
