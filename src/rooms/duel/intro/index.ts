// The cards that introduce the fighters while the match loads behind them.
import { stopCardIntro } from './cards';
import { disarmBattleStart } from './fight-start';
import { stopRun } from './run';

export {
  buildRitualCard,
  fighterArtHTML,
  ritualCardHit,
  ritualDrone,
  ritualTwinkle,
  teamCardOf,
} from './card';
export { playCardIntro } from './cards';
export { drawFightIntro, onFightIntroStart } from './fight-banner';
export { flyOutCards, showRitualReveal, showShowdownIntroCards } from './grid';
export { showTeamIntroCards } from './teams';
export type * from './types';

/** Ends the running intro at once, without calling its `done`. */
export function cancelIntro(): void {
  stopRun();
  stopCardIntro();
  disarmBattleStart();
}
