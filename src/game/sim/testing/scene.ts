// Small staged matches for the tests of modes and supers: idle fighters on open ground, without a storm.
import { createDuel, step } from '..';
import { TICK_HZ } from '../constants';
import { blankInput } from '../input';
import type { DuelEvent, DuelInput, DuelOptions, DuelPlayer, DuelState } from '../types';
import { forgetSolids } from '../world/solids';

export const NO_STORM = { target: 100_000, shrinkStart: 1e9, shrinkDur: 1 };

/** Ice takes every element's damage as it is; level 8 of the middle stage scales abilities by 1. */
export function player(more: Partial<DuelPlayer> = {}): DuelPlayer {
  return { sp: 'frostbear', lvl: 8, stage: 1, ...more };
}

/** `count` players in alternating teams. */
export function twoTeams(count: number, more: Partial<DuelPlayer> = {}): DuelPlayer[] {
  return Array.from({ length: count }, (_, idx) => player({ team: idx % 2, ...more }));
}

/** 1500 by 1500, with nothing in it. */
export function openGround(options: DuelOptions): DuelState {
  const state = createDuel({
    seed: 1,
    arenaKind: 'bushfield',
    arena: { W: 1500, H: 1500 },
    ring: NO_STORM,
    ...options,
  });
  state.arena.obstacles.length = 0;
  state.arena.bushes.length = 0;
  state.arena.water.length = 0;
  forgetSolids(state.arena);
  return state;
}

/** Steps for that long, fighter 0 holding the input, and returns all events. */
export function play(state: DuelState, seconds: number, input: Partial<DuelInput> = {}): DuelEvent[] {
  const events: DuelEvent[] = [];
  for (let left = Math.max(1, Math.round(seconds * TICK_HZ)); left > 0 && !state.over; left--) {
    events.push(...step(state, [{ ...blankInput(), ...input }]).events);
  }
  return events;
}

/** One step. */
export function press(state: DuelState, input: Partial<DuelInput> = {}): DuelEvent[] {
  return play(state, 0, input);
}
