// Seamless grey noise, which breaks up the repeat of the textured floor.

import { DataTexture, LinearFilter, LinearMipmapLinearFilter, RepeatWrapping } from 'three';
import { type Lattice, valueNoise } from '../../../../game/core/noise';
import { randomStream } from '../../../../game/core/rng';

/**
 * Builds a square grey texture from three octaves of value noise over one small random lattice.
 * Lattice lookups wrap, so opposite borders match and the texture can repeat.
 */
const CELLS = 8;
/**
 * Frequencies must be whole. At the right border u is 8, and 8 * 2 = 16 wraps to column 0; a
 * frequency of 1.5 would give 12, column 4, and a seam.
 */
const OCTAVES = [
  { frequency: 1, amplitude: 0.55 },
  { frequency: 2, amplitude: 0.275 },
  { frequency: 4, amplitude: 0.1375 },
];
const TOTAL_AMPLITUDE = OCTAVES.reduce((sum, octave) => sum + octave.amplitude, 0);

export function tileNoiseTexture(size = 256, seed = 7): DataTexture {
  const rng = randomStream(seed);
  const lattice = Array.from({ length: (CELLS + 1) ** 2 }, () => rng());
  // The last row and column stand for the first ones, which makes the lattice tile.
  const corner: Lattice = (column, row) => lattice[(row % CELLS) * (CELLS + 1) + (column % CELLS)];
  const pixels = new Uint8Array(size * size * 4).fill(255);
  for (let pixel = 0; pixel < size * size; pixel++) {
    const u = ((pixel % size) / size) * CELLS;
    const v = (Math.floor(pixel / size) / size) * CELLS;
    let sum = 0;
    for (const { frequency, amplitude } of OCTAVES)
      sum += amplitude * valueNoise(u * frequency, v * frequency, seed, corner);
    // Writes red, green and blue; the fourth byte keeps the 255 set above.
    pixels.fill(Math.round((255 * sum) / TOTAL_AMPLITUDE), pixel * 4, pixel * 4 + 3);
  }
  const texture = new DataTexture(pixels, size, size);
  texture.wrapS = RepeatWrapping;
  texture.wrapT = RepeatWrapping;
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearMipmapLinearFilter;
  // A DataTexture makes no mipmaps by itself, and the minifying filter needs them.
  texture.generateMipmaps = true;
  texture.needsUpdate = true;
  return texture;
}
