// The cards that introduce the fighters while the match loads behind them.
import { stopCardIntro } from './cards';
import { stopRun } from './run';

export { showRitualReveal, showShowdownIntroCards } from './grid';
export { showTeamIntroCards } from './teams';
export type * from './types';

/** Ends the running intro at once, without calling its `done`. */
export function cancelIntro(): void {
  stopRun();
  stopCardIntro();
}
