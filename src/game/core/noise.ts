// Steady hashes and value noise, for looks. Each hash is kept bit for bit: pictures and scenery were tuned on it.
import { easeInOut } from './easing';
import { fract, lerp } from './numbers';

/** The value in [0, 1) at one corner of a lattice. */
export type Lattice = (column: number, row: number, seed: number) => number;

/** In [0, 1), the twin of the shaders' hash. Engines differ in a sine's last bits, so no rule may depend on it. */
export function sineHash(x: number, y = 0, z = 0): number {
  return fract(Math.sin(127.1 * x + 311.7 * y + 74.7 * z) * 43758.5453);
}

/** In [0, 1), from whole numbers: the same on every device. */
export function latticeHash(column: number, row: number, seed: number): number {
  const mixed = Math.imul(column, 374761393) ^ Math.imul(row, 668265263) ^ Math.imul(seed, 1274126177);
  const spread = Math.imul(mixed ^ (mixed >>> 13), 1103515245);
  return ((spread ^ (spread >>> 16)) >>> 0) / 2 ** 32;
}

/** A smooth blend of the four corners around a point. */
export function valueNoise(x: number, y: number, seed: number, corner: Lattice = latticeHash): number {
  const column = Math.floor(x);
  const row = Math.floor(y);
  const across = easeInOut(x - column);
  return lerp(
    lerp(corner(column, row, seed), corner(column + 1, row, seed), across),
    lerp(corner(column, row + 1, seed), corner(column + 1, row + 1, seed), across),
    easeInOut(y - row),
  );
}

export function valueNoise3(x: number, y: number, z: number, seed: number): number {
  const [i, j, k] = [Math.floor(x), Math.floor(y), Math.floor(z)];
  const u = easeInOut(x - i);
  const v = easeInOut(y - j);
  const row = (dy: number, dz: number) =>
    lerp(solidHash(i, j + dy, k + dz, seed), solidHash(i + 1, j + dy, k + dz, seed), u);
  return lerp(lerp(row(0, 0), row(1, 0), v), lerp(row(0, 1), row(1, 1), v), easeInOut(z - k));
}

/** Octaves of `valueNoise3`, each finer and fainter than the last. */
export function fbm3(x: number, y: number, z: number, seed: number, octaves = 3): number {
  let sum = 0;
  let total = 0;
  for (let octave = 0, amplitude = 0.5, frequency = 1; octave < octaves; octave++) {
    sum += amplitude * valueNoise3(x * frequency, y * frequency, z * frequency, seed + 17 * octave);
    total += amplitude;
    amplitude *= 0.5;
    frequency *= 2.03;
  }
  return sum / total;
}

/** `latticeHash` in space. */
export function solidHash(x: number, y: number, z: number, seed = 0): number {
  let hash =
    Math.imul(x, 374761393) ^
    Math.imul(y, 668265263) ^
    Math.imul(z, 1442695041) ^
    Math.imul(seed, 1274126177);
  hash = Math.imul(hash ^ (hash >>> 13), 1274126177);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}
