// Value noise on a sine hash, in [0, 1). The shaders use the same hash, so baked and per-pixel patterns agree.

import { easeInOut } from '../../../game/core/easing';
import { sineHash } from '../../../game/core/noise';

/**
 * Must stay a power of two, since `cornerHash` wraps its slot with a bit mask.
 */
const HASH_SLOTS = 1 << 14;
// Meshing asks for the same few lattice corners millions of times; remembering them saves most of the sines.
const slotKeys = new Int32Array(HASH_SLOTS * 3).fill(0x7fffffff);
/**
 * Shared by all callers, but only as a cache: the result of a query doesn't depend on earlier
 * ones.
 */
const slotValues = new Float64Array(HASH_SLOTS);

/**
 * Blends the hashes of the eight lattice corners round the point, first within the layer below it
 * in z, then towards the layer above.
 */
export function vnoise3(x: number, y: number, z: number): number {
  const cellX = Math.floor(x);
  const cellY = Math.floor(y);
  const cellZ = Math.floor(z);
  const shareX = easeInOut(x - cellX);
  const shareY = easeInOut(y - cellY);
  const near = layerNoise(cellX, cellY, cellZ, shareX, shareY);
  // On a whole z the upper layer would have no weight, so skipping it halves the hashes.
  return z === cellZ
    ? near
    : near + (layerNoise(cellX, cellY, cellZ + 1, shareX, shareY) - near) * easeInOut(z - cellZ);
}

/**
 * Sums octaves of halving weight and divides by the weights, so the range stays that of `vnoise3`:
 * four octaves weigh 0.9375 together. Zero octaves would give 0 / 0, which is NaN.
 */
export function fbmNoise3(x: number, y: number, z: number, octaves = 4): number {
  let sum = 0;
  let total = 0;
  for (let octave = 0, amplitude = 0.5, frequency = 1; octave < octaves; octave++) {
    sum += amplitude * vnoise3(x * frequency, y * frequency, z * frequency);
    total += amplitude;
    amplitude *= 0.5;
    // Not quite 2, so the lattices of successive octaves don't fall on each other away from the
    // origin.
    frequency *= 2.03;
  }
  return sum / total;
}

export function ridgedNoise3(x: number, y: number, z: number, octaves = 3): number {
  let sum = 0;
  let total = 0;
  for (let octave = 0, amplitude = 0.5, frequency = 1; octave < octaves; octave++) {
    // Folds the noise so that 0.5 becomes the crest: 0.5 gives 1, 0.7 gives 0.6 and 0 gives 0.
    // Squaring then narrows the crest, turning 0.6 into 0.36.
    const ridge = 1 - Math.abs(2 * vnoise3(x * frequency, y * frequency, z * frequency) - 1);
    sum += amplitude * ridge * ridge;
    total += amplitude;
    amplitude *= 0.5;
    frequency *= 2.1;
  }
  return sum / total;
}

export function fbm2(x: number, y: number, octaves = 4): number {
  // z stays 0 at every frequency, so each octave takes the one-layer path of `vnoise3`.
  return fbmNoise3(x, y, 0, octaves);
}

/** `vnoise3` at a point scaled alike on all axes. */
export function noiseAt(frequency: number, x: number, y: number, z: number): number {
  return vnoise3(x * frequency, y * frequency, z * frequency);
}

/** Declares `flatNoise(vec2)` and `solidNoise(vec3)`. */
export const NOISE_GLSL = /* glsl */ `
float latticeHash(vec3 p) {
  return fract(sin(dot(p, vec3(127.1, 311.7, 74.7))) * 43758.5453);
}
float layerNoise(vec3 cell, vec2 f) {
  float low = mix(latticeHash(cell), latticeHash(cell + vec3(1.0, 0.0, 0.0)), f.x);
  float high = mix(latticeHash(cell + vec3(0.0, 1.0, 0.0)), latticeHash(cell + vec3(1.0, 1.0, 0.0)), f.x);
  return mix(low, high, f.y);
}
float flatNoise(vec2 p) {
  return layerNoise(vec3(floor(p), 0.0), smoothstep(0.0, 1.0, fract(p)));
}
float solidNoise(vec3 p) {
  vec3 cell = floor(p);
  vec3 f = smoothstep(0.0, 1.0, fract(p));
  return mix(layerNoise(cell, f.xy), layerNoise(cell + vec3(0.0, 0.0, 1.0), f.xy), f.z);
}`;

/**
 * Blends along x on the two rows of the cell, then along y between them. The shares arrive already
 * eased.
 */
function layerNoise(cellX: number, cellY: number, cellZ: number, shareX: number, shareY: number): number {
  const lowCorner = cornerHash(cellX, cellY, cellZ);
  const highCorner = cornerHash(cellX, cellY + 1, cellZ);
  const low = lowCorner + (cornerHash(cellX + 1, cellY, cellZ) - lowCorner) * shareX;
  const high = highCorner + (cornerHash(cellX + 1, cellY + 1, cellZ) - highCorner) * shareX;
  return low + (high - low) * shareY;
}

function cornerHash(cellX: number, cellY: number, cellZ: number): number {
  // The mask gives 0 to 16383 for negative cells too: with y and z at 0, cell -1 lands in slot
  // 16383. The eight corners of one cell fall into different slots, so they don't evict each
  // other.
  const slot = (cellX + Math.imul(cellY, 5471) + Math.imul(cellZ, 211)) & (HASH_SLOTS - 1);
  const key = slot * 3;
  // Cells can share a slot, so all three coordinates are compared; without that a colliding cell
  // would get another's value. The newcomer overwrites the old entry.
  if (slotKeys[key] !== cellX || slotKeys[key + 1] !== cellY || slotKeys[key + 2] !== cellZ) {
    slotKeys[key] = cellX;
    slotKeys[key + 1] = cellY;
    slotKeys[key + 2] = cellZ;
    slotValues[slot] = sineHash(cellX, cellY, cellZ);
  }
  return slotValues[slot];
}
