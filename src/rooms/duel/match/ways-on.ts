// Where the results of a match lead when it came from quick match, a friendly room or a party.
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { matchLog } from '../host/log';
import type { WaysOut } from '../needs';
import { closeResults } from '../results';
import type { ArenaResultContext } from '../results/types';
import { duel } from '../state';
import type { PlayedMatch } from '../types';
import { exitMatch, releaseMusic } from './exit';
import { party } from './party-hooks';

const ORIGIN_LABELS = { quick: 'quickmatch', friendly: 'friendly', party: 'party' } as const;

/** Of one that broke off; its own results name it themselves. */
const EVENT_LABELS = { heist: 'modes.heist.party', santa: 'modes.santa.label' } as const;

/** Nothing for a match that was never online. */
export function onlineWaysOn({ terms, kind, rematch, chat }: PlayedMatch): ArenaResultContext {
  const { origin, forTrophies } = terms;
  if (origin === 'bots' || origin === 'ranked') return {};
  const shared = {
    modeLabel: t(
      own(EVENT_LABELS, kind) ?? `results.mode.${forTrophies ? ORIGIN_LABELS[origin] : 'friendly'}`,
    ),
    onClose: leaveMatchHome,
    rematch: rematch && party.rematchControl?.(rematch),
    chat,
  };
  if (party.waitsAfterMatch?.())
    return { ...shared, onAgain: leaveMatchHome, againLabel: t('rematch.backtoparty') };
  if (origin === 'quick') return { ...shared, onAgain: searchAgain, queueAgain: duel.queueAgain };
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

/** After an event played with friends the party takes the player back, not the lobby. */
export function partyWays({ rematch, chat }: PlayedMatch): WaysOut {
  function close(): void {
    closeResults();
    releaseMusic();
    (party.returnToPartyLobby ?? leaveMatchHome)();
  }
  return { party: true, rematch: rematch && party.rematchControl?.(rematch), chat, close, again() {} };
}

function searchAgain(): void {
  leaveMatchHome();
  MV.online.quickMatch();
}
