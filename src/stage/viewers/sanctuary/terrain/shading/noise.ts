// Noise for shaders that fill the screen. The lattice lies in a small texture: one look-up a sample, and the same
// picture on phones whose sines lose their last digits.
import { DataTexture, type IUniform, LinearFilter, RedFormat, RepeatWrapping } from 'three';
import { latticeHash } from '../../../../../game/core/noise';
import { pinResource } from '../../../../kit3d/models/resources';

const CELLS = 256;
const SEED = 71;

let lattice: DataTexture | undefined;

/** Made once for the page, and never released. */
export function noiseUniforms(): Record<string, IUniform> {
  lattice ??= pinResource(latticeTexture());
  return { uNoise: { value: lattice } };
}

/** Declares `sHash(cell)`, `sNoise(point)` and `sFbm(point)`, all from 0 to 1 with a mean near a half. */
export const TERRAIN_NOISE_GLSL = /* glsl */ `
uniform sampler2D uNoise;
const mat2 OCTAVE = mat2(1.62, 1.22, -1.22, 1.62);
float sHash(vec2 cell) {
  return texelFetch(uNoise, ivec2(floor(cell)) & ${CELLS - 1}, 0).r;
}
float sNoise(vec2 p) {
  vec2 cell = floor(p);
  vec2 f = p - cell;
  return texture2D(uNoise, (cell + f * f * (3.0 - 2.0 * f) + 0.5) / ${CELLS}.0).r;
}
float sFbm(vec2 p) {
  float sum = 0.5333 * sNoise(p);
  p = OCTAVE * p + 17.1;
  sum += 0.2667 * sNoise(p);
  p = OCTAVE * p + 17.1;
  sum += 0.1333 * sNoise(p);
  return sum + 0.0667 * sNoise(OCTAVE * p + 17.1);
}`;

function latticeTexture(): DataTexture {
  const values = new Uint8Array(CELLS * CELLS);
  for (let index = 0; index < values.length; index++)
    values[index] = 256 * latticeHash(index % CELLS, Math.floor(index / CELLS), SEED);
  const texture = new DataTexture(values, CELLS, CELLS, RedFormat);
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.magFilter = texture.minFilter = LinearFilter;
  texture.needsUpdate = true;
  return texture;
}
