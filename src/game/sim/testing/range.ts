// A shooting range for tests: an empty world, one fighter facing +x, and sturdy targets that no element is strong against.

import { setFields } from '../../core/records';
import type { SpeciesId } from '../../rules/creatures';
import {
  createDuel,
  type DuelEvent,
  type DuelEventOf,
  type DuelEventType,
  type DuelInput,
  type DuelOptions,
  type DuelState,
  type Fighter,
  step,
} from '../index';

export const ORIGIN = { x: 1000, y: 1000 };
export const STURDY = 10_000;

export interface Range {
  state: DuelState;
  hero: Fighter;
  target: Fighter;
}

/** One target for each offset from the hero, whose ability scale is 1. */
export function range(
  sp: SpeciesId,
  offsets: readonly (readonly [number, number])[],
  options: DuelOptions = {},
): Range {
  const state = createDuel({
    seed: 1,
    arenaKind: 'bushfield',
    arena: { W: 2000, H: 2000 },
    ring: { shrinkStart: 9999 },
    players: [
      { sp, lvl: 8, stage: 1 },
      ...offsets.map(() => ({ sp: 'aquaserpent' as const, lvl: 8, stage: 1 })),
    ],
    superRedesign: false,
    ...options,
  });
  state.arena.bushes = [];
  state.t = 2;
  const [hero, ...targets] = state.fighters;
  setFields(hero, ORIGIN, { aim: 0 });
  targets.forEach((target, i) => {
    const [dx, dy] = offsets[i];
    setFields(target, {
      x: ORIGIN.x + dx,
      y: ORIGIN.y + dy,
      type: 'ice',
      hp: STURDY,
      max: STURDY,
      edgeResist: 0,
    });
  });
  return { state, hero, target: targets[0] };
}

/** The hero holds the input for all the steps. Answers their events. */
export function play(state: DuelState, steps: number, input: Partial<DuelInput> = {}): DuelEvent[] {
  return Array.from({ length: steps }, () => step(state, [input]).events).flat();
}

export function eventsOf<Type extends DuelEventType>(
  events: readonly DuelEvent[],
  type: Type,
): DuelEventOf<Type>[] {
  return events.filter((event): event is DuelEvent & DuelEventOf<Type> => event.type === type);
}
