// When the match page cannot go on, it gives the match back whole, so that the app can resume it on a fresh page.
import { isRecord } from '../core/records';
import type { DuelState } from '../sim';
import type { MatchModeId } from './match-modes';

export type FaultKind = 'load-failed' | 'webgl-init' | 'frame-budget' | 'js-error' | 'context-lost';

export interface HandoffSnapshot {
  v: 1;
  seed: string;
  mode: MatchModeId;
  tick: number;
  t: number;
  /** Taken on the guard's schedule, or on demand. */
  source: 'checkpoint' | 'live';
  /** The whole `DuelState` as JSON. */
  state: string;
}

/** It crosses the frame's border, where `instanceof` fails: tell it by its `name`. */
export class Match3dFault extends Error {
  override readonly name = 'Match3dFault';

  constructor(
    readonly kind: FaultKind,
    message: string,
    readonly handoff: HandoffSnapshot | null = null,
  ) {
    super(message);
  }
}

export const FAULT_GUARD_CONFIG = {
  /** A second of play is over budget when its frames take longer than this on average. */
  budgetMs: 50,
  /** Net seconds over budget, on a tier pinned above low, that restart the match. */
  overSec: 8,
  warmupSec: 8,
  checkpointSec: 3,
  contextGraceMs: 1500,
  /** This many uncaught errors within the window end the match. */
  errorBudget: 5,
  errorWindowSec: 10,
};

export type FaultGuardConfig = typeof FAULT_GUARD_CONFIG;

const STEPS_PER_SECOND = 30;

/** Nothing for a state that could not be played on. Never throws. */
export function makeHandoff(
  state: DuelState | null | undefined,
  mode: MatchModeId,
  seed: string,
  source: HandoffSnapshot['source'],
): HandoffSnapshot | null {
  if (!validHandoffState(state)) return null;
  try {
    const tick = Math.round(state.t * STEPS_PER_SECOND);
    return { v: 1, seed, mode, tick, t: state.t, source, state: JSON.stringify(state) };
  } catch {
    return null;
  }
}

export function validHandoffState(state: unknown): state is DuelState {
  if (!isRecord(state)) return false;
  const { fighters, projectiles, t } = state;
  if (!Array.isArray(fighters) || fighters.length === 0) return false;
  return Array.isArray(projectiles) && Number.isFinite(t) && fighters.every(isSoundFighter);
}

function isSoundFighter(fighter: unknown): boolean {
  return isRecord(fighter) && [fighter.x, fighter.y, fighter.hp].every(Number.isFinite);
}
