// What the ranked ladder owes the player at start: rank-up rewards, a thank-you gift, the end of a season.

import type { SeasonRoll } from '../../base/needs/progression';
import { mvNow } from '../../base/platform/clock';
import { grant, S, save } from '../../base/save';
import { fmt } from '../../base/ui/format';
import { showRewards, toast } from '../../base/ui/overlays';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { rankedFoldOn } from '../../game/rules/economy';

/**
 * Settles with the ranked module what the save is owed, grants it, and only then schedules the
 * message, so the reward does not hang on the player seeing it. Rank-up dues and the gift are paid
 * only while rankedFoldOn holds; a season is rolled either way, with that answer passed along.
 * Without the ranked module nothing is paid.
 */
const DELAY_MS = { payoutToast: 2200, gift: 2400, giftAfterPayout: 4200, seasonOver: 1500 };
const PRIORITY = { rankedThanks: 5, seasonOver: 6 };

export function payRankedDues(): void {
  if (!MV.ranked || !rankedFoldOn()) return;
  const payout = MV.ranked.settleRankUpRewards(S);
  if (payout) {
    grant(payout);
    const amounts = { coins: fmt(payout.coins), gems: payout.gems };
    const message = payout.gems
      ? t('boot.ranked.collectedGems', amounts)
      : t('boot.ranked.collected', amounts);
    setTimeout(() => toast(message), DELAY_MS.payoutToast);
  }
  const gift = MV.ranked.makeUpSeasonGift(S);
  if (!gift) return;
  grant(gift.reward);
  // After a payout the gift waits 4200 ms, which is 2000 ms behind the payout's toast; alone it
  // comes after 2400 ms.
  queueGift('rankedThanks', payout ? DELAY_MS.giftAfterPayout : DELAY_MS.gift, () =>
    showRewards(
      t('boot.ranked.giftTitle'),
      t('boot.ranked.giftSub', { rank: gift.label }),
      gift.reward,
      'gems',
    ),
  );
}

/** Closes a ranked season that has ended. The ranked screens call this too. */
export function mvRollRankedSeason(): SeasonRoll | null {
  return attempt('season.roll', rollSeason) ?? null;
}

function rollSeason(): SeasonRoll | null {
  const fold = rankedFoldOn();
  // The two options are opposites: with fold on, payRankedDues settles the rank-up rewards
  // instead.
  const roll = MV.ranked?.rollSeason(S, mvNow(), { fold, rankUpRewardsLive: !fold });
  if (!roll) return null;
  const { paid } = roll;
  if (paid) {
    delete S.rankedSeasonNote;
    grant(paid);
    const lines = [t('boot.season.overSub', { rank: roll.endedLabel })];
    if (roll.began) lines.push(t('boot.season.began', { n: roll.seasonNum, rank: roll.toLabel }));
    queueGift('seasonOver', DELAY_MS.seasonOver, () =>
      showRewards(t('boot.season.overTitle', { n: roll.endedNum }), lines.join(' '), paid, 'coins'),
    );
  }
  // Runs for every roll, paid or not, and after the grant and the removal of the note, so that
  // this write holds both.
  save();
  return roll;
}

function queueGift(name: keyof typeof PRIORITY, delayMs: number, show: () => void): void {
  // The priority matters only to the claim queue. Without one, attempt guards the timer's
  // callback, which runs after the caller has returned.
  if (MV.claim) MV.claim.queueGift(name, PRIORITY[name], show, delayMs);
  else setTimeout(() => attempt('boot.gift', show), delayMs);
}
