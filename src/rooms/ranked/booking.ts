// Where the ladder's rules meet the stored save: the end of a season, and the start and end of a match.

import { mvNow } from '../../base/platform/clock';
import { announceLevels, commit, lockUntilSaved, updateSave } from '../../base/save';
import { queueGift } from '../../base/ui/unasked/gifts';
import { setFields } from '../../game/core/records';
import { report } from '../../game/core/report';
import { rollSeason } from '../../game/meta/ranked/seasons';
import {
  type Ending,
  type PendingMatch,
  type Settlement,
  settleRankedResult,
} from '../../game/meta/ranked/settle';
import { grant, rankedFoldOn } from '../../game/rules/economy';
import { publishResults } from './net/own-entry';

const SEASON_OVER = { priority: 6, delayMs: 1500 };

export function rollRankedSeason(): void {
  if (rankedFoldOn()) return;
  const rolled = commit((save) => {
    const roll = rollSeason(save, mvNow());
    if (roll?.paid) {
      delete save.rankedSeasonNote;
      grant(save, roll.paid);
    }
    return roll ? { ok: true, roll } : { ok: false };
  });
  if (!rolled.ok || !rolled.roll.paid) return;
  const { paid, ...season } = rolled.roll;
  const show = () =>
    void import('./screens/season')
      .then(({ showSeasonEnd }) => showSeasonEnd({ ...season, paid }))
      .catch((error) => report('ranked.season', error));
  queueGift('seasonOver', SEASON_OVER.priority, show, SEASON_OVER);
}

/** From here on, closing the game loses the match. */
export function stake(match: PendingMatch): boolean {
  const rankedPending = { ...match, ending: 'left' as const };
  return commit((save) => ({ ok: Boolean(setFields(save, { rankedPending })) })).ok;
}

export function callOff(matchId: string): void {
  commit((save) => ({ ok: save.rankedPending?.matchId === matchId && delete save.rankedPending }));
}

/**
 * Saves first; history and board follow in the background. The verdict goes into storage on its own before its reward
 * does: that takes no more room than the match already has, so a full store cannot turn a win into a match that was left.
 */
export function book(matchId: string, ending: Ending): Settlement | null {
  rollRankedSeason();
  updateSave(({ rankedPending }) => {
    if (rankedPending?.matchId === matchId) rankedPending.ending = ending;
  });
  const verdict = {
    matchId,
    ending,
    now: mvNow(),
    tzOffsetMin: new Date().getTimezoneOffset(),
    rng: Math.random,
  };
  let settlement: Settlement | null = null;
  updateSave((save) => {
    settlement = settleRankedResult(save, verdict);
  });
  lockUntilSaved();
  return settlement && announce(settlement);
}

function announce(settlement: Settlement): Settlement {
  announceLevels(settlement.levelsGained);
  publishResults();
  return settlement;
}
