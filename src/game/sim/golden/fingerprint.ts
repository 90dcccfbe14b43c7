// A match as a row of hashes. If one bit of one event or position differs on another engine, the row differs from there on.
import { hashSeed } from '../../core/rng';
import { createDuel, type DuelState, step } from '../index';
import { MODE_NAMES, scenario } from './scenarios';

const STEPS_PER_HASH = 100;
const GOLDEN = { matches: 2 * MODE_NAMES.length, steps: 1200 };

/** Plays on for at most `steps`, with a hash every hundred steps and one at the end. */
export function fingerprint(state: DuelState, steps: number): string[] {
  const hashes: string[] = [];
  let hash = 0;
  for (let played = 1; played <= steps && !state.over; played++) {
    step(state);
    if (state.events.length > 0) hash = hashSeed(hash + JSON.stringify(state.events));
    if (played % STEPS_PER_HASH !== 0 && !state.over) continue;
    hash = hashSeed([hash, state.rng.a, ...state.fighters.map(({ x, y, hp }) => [x, y, hp])].join());
    hashes.push(hash.toString(36));
  }
  return hashes;
}

/** One line for each golden match. */
export function goldenLines(): string[] {
  return Array.from({ length: GOLDEN.matches }, (_, number) => {
    const { mode, options } = scenario(number);
    return `${number} ${mode}: ${fingerprint(createDuel(options), GOLDEN.steps).join(' ')}`;
  });
}
