// What brings a match to its end: the closing ring, and the test for a winner.
import { FIXED_DT } from './constants';
import { ruleDecidesEnd } from './hooks/rules';
import type { DuelState, Fighter } from './types';

const GAS = { atStart: 5, perSecond: 0.28 };

export function closeRing({ ring, t }: DuelState): void {
  const elapsed = t - ring.shrinkStart;
  if (elapsed > 0) ring.r = ring.startR + (ring.target - ring.startR) * Math.min(1, elapsed / ring.shrinkDur);
  ring.dmg = GAS.atStart + t * GAS.perSecond;
}

export function testForWinner(state: DuelState): void {
  if (state.over || ruleDecidesEnd(state)) return;
  const inTeams = state.duos || state.teamMode;
  let first: Fighter | null = null;
  for (const fighter of state.fighters) {
    if (!stillCounts(state, fighter)) continue;
    if (first && (!inTeams || String(first.team) !== String(fighter.team))) return;
    first ??= fighter;
  }
  state.over = true;
  state.winner = first?.idx ?? -1;
  if (inTeams) state.winningTeam = first?.team ?? -1;
  for (const fighter of state.fighters) {
    if (stillCounts(state, fighter)) fighter.placement = 1;
  }
}

export function advanceClock(state: DuelState): void {
  state.t += FIXED_DT;
  state.tick++;
}

/** A duo member that waits to come back is still in the match. */
function stillCounts(state: DuelState, fighter: Fighter): boolean {
  return state.duos ? !fighter.eliminated : fighter.alive;
}
