// The last touch on every lit pixel: fuller colours, cool in the darks and warm in the lights.
import { ShaderChunk } from 'three';

const TONE_MAPPED = 'gl_FragColor.rgb = toneMapping( gl_FragColor.rgb );';
const GRADE = /* glsl */ `
  float gradeLuma = dot(gl_FragColor.rgb, vec3(0.2126, 0.7152, 0.0722));
  gl_FragColor.rgb = max(vec3(0.0), gradeLuma + 1.16 * (gl_FragColor.rgb - gradeLuma))
    * mix(vec3(0.95, 0.975, 1.04), vec3(1.05, 1.02, 0.96), smoothstep(0.12, 0.85, gradeLuma));`;

/** Before the page's first shader is made. */
export function installGrade(): void {
  const chunk = ShaderChunk.tonemapping_fragment;
  if (!chunk.includes(TONE_MAPPED)) throw new Error('the library maps tones in another way');
  ShaderChunk.tonemapping_fragment = chunk.replace(TONE_MAPPED, TONE_MAPPED + GRADE);
}
