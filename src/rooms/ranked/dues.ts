// What the ladder settles at start-up: a match that was left, the end of a season, rewards of a folded ladder.
import { whenBackendConnects } from '../../base/backend';
import { isBookedElsewhere } from '../../base/platform/tab-locks';
import { commit, S } from '../../base/save';
import { toast } from '../../base/ui/overlays';
import { showRewards } from '../../base/ui/overlays/rewards';
import { queueGift } from '../../base/ui/unasked/gifts';
import { fmtInt, t } from '../../game/core/texts';
import { BOT_UID } from '../../game/meta/ranked/bots';
import { rpRankOf } from '../../game/meta/ranked/ladder';
import { labelDisplay } from '../../game/meta/ranked/names';
import { type Prize, settleRankUpRewards } from '../../game/meta/ranked/rewards';
import { makeUpSeasonGift } from '../../game/meta/ranked/seasons';
import type { SaveRecord } from '../../game/meta/save-record';
import { grant, rankedFoldOn } from '../../game/rules/economy';
import { book, rollRankedSeason } from './booking';
import { TOAST_MS } from './door';
import { publishResults } from './net/own-entry';
import { closeMatch } from './net/phases';

const THANKS = { priority: 5, delayMs: 2400 };

/**
 * The season is settled first, then a folded ladder, then the match that was left. The results are
 * published after the wait, so that they include what that match changed.
 */
export async function payRankedDues(): Promise<void> {
  rollRankedSeason();
  if (rankedFoldOn()) payFoldedLadder();
  await settleLeftMatch();
  publishResults();
}

export async function settleLeftMatch(): Promise<void> {
  // Taken before the wait and used after it, because booking settles the pending match and the
  // toast and the closing still need its details.
  const left = S.rankedPending;
  // While another tab holds the lock for a ranked match, the pending one is left to that tab.
  if (!left || (await isBookedElsewhere('mv-ranked-match'))) return;
  // One that was over has been shown, and only its reward had no room yet.
  const { ending = 'left' } = left;
  // A null from book means that nothing was settled, so nothing is told. A match stored as won or
  // lost is booked here as well, but without the toast about leaving.
  if (!book(left.matchId, ending) || ending !== 'left') return;
  toast(t('ranked.match.left'), TOAST_MS.news);
  // A bot has nobody waiting at the other end. For a real rival the match is closed once the
  // backend connects, which start-up does not wait for.
  if (left.rivalUid !== BOT_UID)
    void whenBackendConnects().then((backend) => closeMatch(backend, left.matchId, left.rivalUid));
}

/**
 * Two separate payments: rewards for ranks reached, told by a toast at once, and then a gift for
 * the season, whose display is queued. Either can be absent without stopping the other.
 */
function payFoldedLadder(): void {
  const payout = pay(settleRankUpRewards);
  if (payout) {
    const amounts = { coins: fmtInt(payout.coins), gems: payout.gems };
    // With zero gems the text that leaves them out is used.
    toast(
      payout.gems ? t('boot.ranked.collectedGems', amounts) : t('boot.ranked.collected', amounts),
      TOAST_MS.news,
    );
  }
  const reward = pay(makeUpSeasonGift);
  if (!reward) return;
  const sub = t('boot.ranked.giftSub', { rank: labelDisplay(rpRankOf(S.rankedRp).label) });
  // The gift is in the save by now, so the queued display only tells of it and a missed one costs
  // the player nothing.
  queueGift(
    'rankedThanks',
    THANKS.priority,
    () => showRewards({ title: t('boot.ranked.giftTitle'), sub, reward }),
    THANKS,
  );
}

/**
 * Settling and granting share one commit, so that what settle marks in the save and the prize
 * itself are stored together.
 */
function pay(settle: (save: SaveRecord) => Prize | null): Prize | null {
  const paid = commit((save) => {
    const prize = settle(save);
    if (prize) grant(save, prize);
    // A null prize makes the commit answer not ok, and the caller gets null.
    return { ok: prize !== null, prize };
  });
  return paid.ok ? paid.prize : null;
}
