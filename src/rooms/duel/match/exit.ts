// The one way out of a match, from its intro to its results. Nothing of the match runs on afterwards.
import { MVFunnel } from '../../../base/backend/funnel';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { cancelEarly } from '../host/early';
import { matchLog } from '../host/log';
import { abort } from '../host/play';
import { busy } from '../host/state';
import { cancelIntro } from '../intro';
import { showBackdropAhead } from '../results/backdrop';
import { returnToMenus } from '../screens';
import { duel, takeMatchToken } from '../state';
import { party } from './party-hooks';
import { payOwed } from './rewards';
import { hideWarmVeil, offerPracticeExit } from './stand-ins';

export function exitMatch(): void {
  attempt('party.exit', () => party.onExitMatch?.());
  teardownMatchView();
  returnToMenus();
}

/** For a way on that does not lead through the menus. */
export function teardownMatchView(): void {
  if (busy()) matchLog('kick', { where: 'exitMatch' });
  MVFunnel.matchQuit();
  takeMatchToken();
  payOwed();
  stopOnlineMatch();
  abort();
  cancelEarly();
  attempt('match.intro', cancelIntro);
  offerPracticeExit(null);
  hideWarmVeil();
  showBackdropAhead(null);
  duel.localMatchKind = null;
  duel.mapId = null;
  releaseMusic();
}

export function stopOnlineMatch(): void {
  const stop = duel.netLoopStop;
  duel.netLoopStop = null;
  if (stop) attempt('net.end', stop);
}

/** The menus' music pauses for the intro, and is held from the start of a match until its results are left. */
export function releaseMusic(): void {
  attempt('match.music', () => {
    MV.MVMusic?.resume();
    MV.MVMusic?.endResultHold('lobby');
  });
}
