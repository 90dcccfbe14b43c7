// From a starter to the runner: the match screen, and the intro cards with the match loading behind them.
import { pageDrawn } from '../../../base/platform/idle-time';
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

/** Does nothing while a match runs; takes the place of one that is still in its intro. */
export function enterMatch(players: OwnFighter[], opts: LocalMatchOptions, playIntro?: Intro): void {
  if (busy()) return;
  const isCurrent = takeMatchToken();
  /** The cards' arena stays for the promise: between it and the match there would be an empty screen. */
  const start = async () => {
    if (!isCurrent()) return;
    guardStart(() => startLocal(players[0], players, opts));
    await takenOver();
  };
  cancelIntro();
  cancelEarly();
  party.forgetReturn?.();
  showBackdropAhead(null);
  if (!playIntro) {
    showMatchScreen();
    void start();
    return;
  }
  const beginIntro = () => {
    showMatchScreen();
    attempt('early.cards', () => early(setupOf(players, opts)));
    try {
      playIntro(start, earlyOn() ? { gate: built, progress } : {});
    } catch (error) {
      report('match.intro', error);
      cancelIntro();
      void start();
    }
  };
  // To choose the match and to lay the cards out in one go would hold the menus still for too long.
  void pageDrawn().then(() => isCurrent() && guardStart(beginIntro));
}
