// The cards that introduce the fighters while the match loads behind them.
import { disarmBattleStart } from './fight-start';
import { stopRun } from './run';

export { buildRitualCard, ritualCardHit, ritualDrone, ritualTwinkle, sdFighterArt, tiCardFor } from './card';
export { drawFightIntro, onFightIntroStart } from './fight-banner';
export { sdFlyOutCards, showRitualReveal, showShowdownIntroCards } from './grid';
export { showTeamIntroCards } from './teams';
export type * from './types';

/** Ends the running intro at once, without calling its `done`. */
export function cancelIntro(): void {
  stopRun();
  disarmBattleStart();
}
