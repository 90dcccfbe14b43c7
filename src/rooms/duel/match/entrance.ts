// From a starter to the runner: the match screen, and the intro cards with the match loading behind them.
import { pageDrawn } from '../../../base/platform/idle-time';
import { reducedMotion } from '../../../base/ui/feel';
import { pageElement } from '../../../base/ui/page';
import { attempt, report } from '../../../game/core/report';
import { built, cancelEarly, early } from '../host/early';
import { takenOver } from '../host/play';
import { progress } from '../host/progress';
import { busy, earlyOn } from '../host/state';
import { cancelIntro } from '../intro';
import { showBackdropAhead } from '../results/backdrop';
import { showMatchScreen } from '../screens';
import { takeMatchToken } from '../state';
import type { LocalMatchOptions, OwnFighter } from '../types';
import { guardStart } from './failures';
import { party } from './party-hooks';
import { setupOf, startLocal } from './runner';

type EarlyLoadWatch = { gate?: typeof built; progress?: typeof progress };
type Intro = (start: () => unknown, load: EarlyLoadWatch) => void;

/** Moves beside the page's thread, so a tap shows at once also on a device that lays the cards out slowly. */
const dim = (isDimmed: boolean): void => void pageElement('app').classList.toggle('opens-match', isDimmed);

/** Does nothing while a match runs; takes the place of one that is still in its intro. */
export function enterMatch(players: OwnFighter[], opts: LocalMatchOptions, playIntro?: Intro): void {
  if (busy()) return;
  const isCurrent = takeMatchToken();
  let isShown = false;
  const showScreen = () => {
    if (!isShown) showMatchScreen();
    isShown = true;
  };
  /** The cards stay for the promise: between them and the match there would be an empty screen. */
  const start = async () => {
    if (!isCurrent()) return;
    showScreen();
    guardStart(() => startLocal(players[0], players, opts));
    await takenOver();
  };
  cancelIntro();
  cancelEarly();
  party.forgetReturn?.();
  showBackdropAhead(null);
  if (!playIntro) {
    void start();
    return;
  }
  const beginIntro = () => {
    attempt('early.cards', () => early(setupOf(players, opts)));
    try {
      playIntro(start, earlyOn() ? { gate: built, progress } : {});
    } catch (error) {
      report('match.intro', error);
      cancelIntro();
      void start();
    }
    // Behind the cards, once they show.
    void pageDrawn().then(() => {
      dim(false);
      if (isCurrent()) guardStart(showScreen);
    });
  };
  dim(!reducedMotion());
  // To choose the match, to lay the cards out and to clear the menus away in one go would stand still for too long.
  void pageDrawn().then(() => {
    if (isCurrent()) guardStart(beginIntro);
    else dim(false);
  });
}
