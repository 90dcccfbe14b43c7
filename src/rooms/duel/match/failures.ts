// However the road to a match's results breaks, the player ends up back in the menus with one sentence.

import { offerNewVersion } from '../../../base/ui/new-version';
import { MV } from '../../../game/core/registry';
import { attempt, report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { cantText, noteCant } from '../../../stage/gate/decision';
import { note } from '../../../stage/gate/log';
import { disarm } from '../host/decide';
import type { Match3dSetup } from '../host/state';
import { closeResults } from '../results';
import { takeMatchToken } from '../state';
import { LONG_TOAST_MS, toast } from '../util';
import { exitMatch, releaseMusic } from './exit';
import { hideWarmVeil, showCannotPlayCard } from './stand-ins';

/**
 * Has three ways to finish: a card with a retry if the setup offers `retry3d`, else the caller's
 * `onCantPlay`, else `exitMatch`. The steps before that choice run in every case.
 */
export function cannotPlay3d(reason: string, { kind, opts: { retry3d, onCantPlay } }: Match3dSetup): void {
  noteCant(reason, kind);
  note('match', `${kind || '?'}: cannot play in 3D (${reason}), no 2D match`);
  takeMatchToken();
  hideWarmVeil();
  disarm();
  attempt('r3d.no2d', () => MV.MVOnb?.renderer('fb'));
  releaseMusic();
  offerNewVersion();
  const text = reason === 'midmatch' ? t('duel.fail.midmatch') : cantText(reason);
  // Returns before the exit and the toast, as the card carries the sentence itself and the player
  // may still try again.
  if (retry3d) {
    showCannotPlayCard(text, retry3d);
    return;
  }
  // `onCantPlay` takes the place of `exitMatch`, so a caller that passes it must lead the player
  // out itself.
  attempt('r3d.cant.exit', onCantPlay ? () => onCantPlay(reason, text) : exitMatch);
  toast(text, LONG_TOAST_MS);
}

export function guardStart(start: () => void): void {
  guard('match.start', start, t('duel.fail.start'));
}

export function guardResults(showResults: () => void): void {
  guard('match.results', showResults, t('duel.fail.results'));
}

/**
 * Catches only what `work` throws while it runs. A rejected promise or an error in a later
 * callback does not come through here.
 */
function guard(tag: string, work: () => void, sentence: string): void {
  try {
    work();
  } catch (error) {
    report(tag, error);
    // Runs for a failed start too, since a new round may be starting from the results of the last
    // one. The order is that of `leaveResults`: results first, then the match.
    closeResults();
    exitMatch();
    toast(sentence, LONG_TOAST_MS);
  }
}
