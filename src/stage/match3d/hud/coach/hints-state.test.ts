/*
 * Steps HintsState through made-up frames and checks both what it shows and what it asks to have
 * remembered. The `coach` helper starts from a player who still needs all the hints and returns
 * `after`, which plays one frame of the given length. Frame times add up, so the calls of a test
 * form one timeline and their order matters.
 */
import { expect, test } from 'vitest';
import { type HintsInput, HintsState } from './hints-state';

const CRATE = { x: 1, y: 2, r: 30 };
const EVERYTHING = { typeAdv: true, shardCoach: true, shardsSeen: 0 };

function coach(hints = {}, match = {}) {
  const state = new HintsState({ ...EVERYTHING, ...hints }, { shardsOn: true, tutorial: false, ...match });
  const after = (dt: number, input: Partial<HintsInput> = {}) =>
    state.frame({ dt, heroAlive: true, over: false, shards: 0, ...input });
  return { state, after };
}

test('the advantage plate shows once, for 4.2 s', () => {
  const { state, after } = coach({ shardCoach: false });
  // The plate needs more than 4.5 s of match: 4.4 is too early, 4.6 shows it. At 6.6 it is 2 s
  // old, at 8.9 it is 4.3 s old and gone.
  expect(after(4.4, { advFoe: 3 }).adv).toBeUndefined();
  expect(after(0.2, { advFoe: 3 }).adv?.idx).toBe(3);
  expect(after(2, { advFoe: 5 }).adv).toEqual({ idx: 3, opacity: 1 });
  expect(after(2.3, { advFoe: 5 }).adv).toBeUndefined();
  expect(state.result()).toEqual({ typeAdv: true });
});

test('a pickup trades the ring for the payoff and ends the coach', () => {
  const { state, after } = coach();
  expect(after(3.5, { crate: CRATE }).ring).toBe(CRATE);
  after(0.1, { crate: CRATE, shards: 1 });
  // The pickup came at 3.6 s, so the payoff is 1 s old here and 1.9 s old in the next frame, past
  // its 1.8.
  expect(after(1, { crate: CRATE, shards: 1 })).toMatchObject({ ring: undefined, payoff: 1 });
  expect(after(0.9, { shards: 1 }).payoff).toBeUndefined();
  expect(state.result()).toEqual({ shardsSeen: 1, shardCoachDone: true });
});

test('shards that a fighter starts with were not picked up', () => {
  const { state, after } = coach();
  after(0.1, { shards: 3 });
  expect(after(0.5, { shards: 3 }).payoff).toBeUndefined();
  expect(state.result()).toBeUndefined();
});

test('the coach retires in its fourth match', () => {
  const { state, after } = coach({ shardsSeen: 3 });
  expect(after(4, { crate: CRATE }).ring).toBeUndefined();
  expect(state.result()).toEqual({ shardsSeen: 4, shardCoachDone: true });
});

test('a tutorial has no hints', () => {
  const { state, after } = coach({}, { tutorial: true });
  after(5, { crate: CRATE, advFoe: 1 });
  expect(state.result()).toBeUndefined();
});
