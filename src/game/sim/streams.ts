// Choices made while a match is set up draw from streams of their own, so that none shifts the world's or another's.
import { randomStream } from '../core/rng';

const TAGS = {
  personalities: 0x50455253,
  elementZones: 0x454c4d5a,
  powerCrates: 0x50435254,
  bushfield: 0x42555348,
  themedArena: 0x4455454c,
  randomArena: 0x6f0c1a3b,
};

export type Draw = () => number;

export function sideStream(seed: number, purpose: keyof typeof TAGS): Draw {
  return randomStream(seed ^ TAGS[purpose]);
}

export function pick<Item>(draw: Draw, items: readonly Item[]): Item {
  return items[Math.floor(draw() * items.length)];
}
