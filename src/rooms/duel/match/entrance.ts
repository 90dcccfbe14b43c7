// From a starter to the runner: the match screen, and the intro cards with the match loading behind them.
import { attempt, report } from '../../../game/core/report';
import { built, cancelEarly, early } from '../host/early';
import { progress } from '../host/progress';
import { busy, earlyOn } from '../host/state';
import { cancelIntro } from '../intro';
import { party } from '../online/hooks';
import { showBackdropAhead } from '../results/backdrop';
import { showMatchScreen } from '../screens';
import { takeMatchToken } from '../state';
import type { LocalMatchOptions, OwnFighter } from '../types';
import { guardStart } from './failures';
import { setupOf, startLocal } from './runner';

type EarlyLoadWatch = { gate?: typeof built; progress?: typeof progress };
type Intro = (start: () => void, load: EarlyLoadWatch) => void;

/** Does nothing while a match runs; takes the place of one that is still in its intro. */
export function enterMatch(players: OwnFighter[], opts: LocalMatchOptions, playIntro?: Intro): void {
  if (busy()) return;
  const isCurrent = takeMatchToken();
  const start = () => isCurrent() && guardStart(() => startLocal(players[0], players, opts));
  cancelIntro();
  cancelEarly();
  party.forgetReturn?.();
  showBackdropAhead(null);
  showMatchScreen();
  if (!playIntro) {
    start();
    return;
  }
  attempt('early.cards', () => early(setupOf(players, opts)));
  try {
    playIntro(start, earlyOn() ? { gate: built, progress } : {});
  } catch (error) {
    report('match.intro', error);
    cancelIntro();
    start();
  }
}
