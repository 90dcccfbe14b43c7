// Choices made while a match is set up draw from streams of their own, so that none shifts the world's or another's.
import type { Random } from '../core/chance';
import { randomStream } from '../core/rng';

const TAGS = {
  personalities: 0x50455253,
  elementZones: 0x454c4d5a,
  powerCrates: 0x50435254,
  bushfield: 0x42555348,
  themedArena: 0x4455454c,
  randomArena: 0x6f0c1a3b,
};

export function sideStream(seed: number, purpose: keyof typeof TAGS): Random {
  return randomStream(seed ^ TAGS[purpose]);
}
