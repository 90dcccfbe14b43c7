// Seeded chance (Mulberry32, with xmur3 to turn a text into a seed). A generator is a plain record
// that its owner can copy and store; every draw takes exactly one step, which keeps peers in time.
import { register } from './registry';

export interface RngState {
  a: number;
}

const WORD_RANGE = 4294967296;

export function makeRng(seed: number): RngState {
  return { a: seed >>> 0 };
}

/** A number in [0, 1). */
export function rng(state: RngState): number {
  const word = (state.a + 0x6d2b79f5) | 0;
  state.a = word;
  let mixed = Math.imul(word ^ (word >>> 15), word | 1);
  mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)) ^ mixed;
  return ((mixed ^ (mixed >>> 14)) >>> 0) / WORD_RANGE;
}

function rangeF(state: RngState, low: number, high: number): number {
  return low + (high - low) * rng(state);
}

/** A whole number from `low` to `high`, both included. */
export function rangeI(state: RngState, low: number, high: number): number {
  return Math.floor(low + (high - low + 1) * rng(state));
}

export function hashSeed(value: unknown): number {
  const text = String(value);
  let hash = 0x6a09e667 ^ text.length;
  for (let index = 0; index < text.length; index++) {
    hash = Math.imul(hash ^ text.charCodeAt(index), 0xcc9e2d51);
    hash = (hash << 13) | (hash >>> 19);
  }
  hash = Math.imul(hash ^ (hash >>> 16), 0x85ebca6b);
  hash = Math.imul(hash ^ (hash >>> 13), 0xc2b2ae35);
  return (hash ^ (hash >>> 16)) >>> 0;
}

/** The same draws as a function, for builders whose state never needs to be copied. */
export function randomStream(seed: number): () => number {
  const state = makeRng(seed);
  return () => rng(state);
}

/** The 32-bit FNV-1a hash of a text. */
export function hashText(text: string): number {
  let hash = 0x811c9dc5;
  for (let index = 0; index < text.length; index++)
    hash = Math.imul(hash ^ text.charCodeAt(index), 0x01000193);
  return hash >>> 0;
}

/** A weaker stream that some looks were tuned on. New code takes `randomStream`. The seed must not be 0. */
export function lehmerStream(seed: number): () => number {
  const modulus = 2 ** 31 - 1;
  let state = seed;
  return () => {
    state = (state * 16807) % modulus;
    return state / modulus;
  };
}

/** Likewise kept for the looks that were tuned on it. */
export function congruentialStream(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / WORD_RANGE;
  };
}

const seededChance = { makeRng, rng, rangeF, rangeI, hashSeed };

declare module './registry' {
  interface Modules {
    rng: typeof seededChance;
  }
}
register('rng', seededChance);
