// The random stream and the noise of procedural meshes. The noise hashes integers, so it is the same on every device.
import { lerp, TAU } from '../../../../game/core/numbers';
import { randomStream } from '../../../../game/core/rng';
import { between, pickOne } from '../../geometry/chance';

/** Calling it gives a number in [0, 1). Every method takes exactly one such number. */
export interface PropRandom {
  (): number;
  r(low: number, high: number): number;
  /** A whole number, both ends included. */
  i(low: number, high: number): number;
  pick<Item>(list: readonly Item[]): Item;
  sign(): number;
  angle(): number;
  /** Between minus and plus `reach`. */
  off(reach: number): number;
}

export function seededRng(seed: number): PropRandom {
  const next = randomStream(seed);
  return Object.assign(() => next(), {
    r: (low: number, high: number) => between(next, low, high),
    i: (low: number, high: number) => Math.floor(between(next, low, high + 1)),
    pick: <Item>(list: readonly Item[]) => pickOne(next, list),
    sign: () => (next() < 0.5 ? -1 : 1),
    angle: () => next() * TAU,
    off: (reach: number) => between(next, -reach, reach),
  });
}

export function valueNoise3(x: number, y: number, z: number, seed: number): number {
  const [i, j, k] = [Math.floor(x), Math.floor(y), Math.floor(z)];
  const u = ease(x - i);
  const v = ease(y - j);
  const row = (dy: number, dz: number) =>
    lerp(hash3(i, j + dy, k + dz, seed), hash3(i + 1, j + dy, k + dz, seed), u);
  return lerp(lerp(row(0, 0), row(1, 0), v), lerp(row(0, 1), row(1, 1), v), ease(z - k));
}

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

function hash3(x: number, y: number, z: number, seed: number): number {
  let hash =
    Math.imul(x, 374761393) ^
    Math.imul(y, 668265263) ^
    Math.imul(z, 1442695041) ^
    Math.imul(seed, 1274126177);
  hash = Math.imul(hash ^ (hash >>> 13), 1274126177);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

function ease(t: number): number {
  return t * t * (3 - 2 * t);
}
