// Ending a match on a rule's word.
import type { DuelState, Fighter } from '../types';

/** Without a survivor it is a draw. */
export function endWithSurvivor(state: DuelState, survivor: Fighter | undefined): void {
  state.over = true;
  state.winner = survivor?.idx ?? -1;
  if (survivor) survivor.placement = 1;
}
