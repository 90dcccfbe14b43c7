// Where the results of a match lead when it came from quick match, a friendly room or a party.
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { matchLog } from '../host/log';
import { exitMatch } from '../match/exit';
import { closeResults } from '../results';
import type { ArenaResultContext } from '../results/types';
import { duel } from '../state';
import { party } from './hooks';
import { online } from './state';

/** Nothing for a match that was never online. */
export function onlineWaysOn(): ArenaResultContext {
  const origin =
    (duel.isFunMatch && 'friendly') || (duel.isPartyMatch && 'party') || (duel.isQuickMatch && 'quickmatch');
  if (!origin) return {};
  const shared = {
    modeLabel: t(`results.mode.${origin}`),
    onClose: leaveMatchHome,
    rematch: online.rematch && party.rematchControl?.(),
    chat: online.chat,
  };
  if (party.waitsAfterMatch?.())
    return { ...shared, onAgain: leaveMatchHome, againLabel: t('rematch.backtoparty') };
  if (duel.isQuickMatch) return { ...shared, onAgain: searchAgain, queueAgain: online.queueAgain };
  return { ...shared, hideAgain: true };
}

/** To the party when one waits, else to the menus. */
export function leaveMatchHome(): void {
  const hasParty = party.waitsAfterMatch?.() === true;
  matchLog('leave-match-home', { party: hasParty });
  closeResults();
  if (hasParty) party.returnToPartyLobby?.();
  else exitMatch();
}

function searchAgain(): void {
  leaveMatchHome();
  MV.online.quickMatch();
}
