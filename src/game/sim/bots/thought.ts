// What a bot knows while it decides on one step's input.
import { rng } from '../../core/rng';
import type { DuelInput, DuelState, Fighter } from '../types';

export interface Thought {
  state: DuelState;
  bot: Fighter;
  /** Filled in on the way. */
  input: DuelInput;
  target: Fighter | null;
  /** Distance to the target, and to the nearest foe whether seen or not. */
  gap: number;
  nearestFoeGap: number;
  /** Sent by the pacing director. */
  isHunting: boolean;
  /** Its own skill, raised as the field thins out. */
  skill: number;
  alive: number;
  /** Where its aim is in its swing, -1..1. */
  swing: number;
}

/** With this many or fewer alive, bots search bushes and, once the ring has closed, stop dancing. */
export const ENDGAME_FIGHTERS = 3;

/** One draw from the world's stream. Every device must make the same draws, so mind where it stands in a condition. */
export function chance({ state }: Thought, probability: number): boolean {
  return rng(state.rng) < probability;
}

export function hasRingClosed({ ring }: DuelState): boolean {
  return ring.r <= ring.target + 1;
}

export function canDash(bot: Fighter): boolean {
  return bot.dashCd <= 0 && bot.dashT <= 0;
}
