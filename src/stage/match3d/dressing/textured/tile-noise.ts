// Seamless grey noise, which breaks up the repeat of the textured floor.
import { DataTexture, LinearFilter, LinearMipmapLinearFilter, RepeatWrapping } from 'three';
import { lerp, smoothstep } from '../../../../game/core/numbers';
import { randomStream } from '../../../../game/core/rng';

const CELLS = 8;
const OCTAVES = [
  { frequency: 1, amplitude: 0.55 },
  { frequency: 2, amplitude: 0.275 },
  { frequency: 4, amplitude: 0.1375 },
];
const TOTAL_AMPLITUDE = OCTAVES.reduce((sum, octave) => sum + octave.amplitude, 0);

export function tileNoiseTexture(size = 256, seed = 7): DataTexture {
  const rng = randomStream(seed);
  const lattice = Array.from({ length: (CELLS + 1) ** 2 }, () => rng());
  const pixels = new Uint8Array(size * size * 4).fill(255);
  for (let pixel = 0; pixel < size * size; pixel++) {
    const u = ((pixel % size) / size) * CELLS;
    const v = (Math.floor(pixel / size) / size) * CELLS;
    let sum = 0;
    for (const { frequency, amplitude } of OCTAVES)
      sum += amplitude * noise(lattice, u * frequency, v * frequency);
    pixels.fill(Math.round((255 * sum) / TOTAL_AMPLITUDE), pixel * 4, pixel * 4 + 3);
  }
  const texture = new DataTexture(pixels, size, size);
  texture.wrapS = RepeatWrapping;
  texture.wrapT = RepeatWrapping;
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearMipmapLinearFilter;
  texture.generateMipmaps = true;
  texture.needsUpdate = true;
  return texture;
}

function noise(lattice: readonly number[], u: number, v: number): number {
  const column = Math.floor(u);
  const row = Math.floor(v);
  const across = smoothstep(0, 1, u - column);
  return lerp(
    lerp(corner(lattice, column, row), corner(lattice, column + 1, row), across),
    lerp(corner(lattice, column, row + 1), corner(lattice, column + 1, row + 1), across),
    smoothstep(0, 1, v - row),
  );
}

/** The last row and column stand for the first ones, which makes the lattice tile. */
function corner(lattice: readonly number[], column: number, row: number): number {
  return lattice[(row % CELLS) * (CELLS + 1) + (column % CELLS)];
}
