// "Collect all": every claim in one saved step, then one reveal of the sum.
import { trustedTime } from '../../../base/platform/clock';
import { announceLevels, commit, S, type SaveRecord } from '../../../base/save';
import { render } from '../../../base/ui/navigation';
import { MV } from '../../../game/core/registry';
import { t, tn } from '../../../game/core/texts';
import { collectAll, collectableCount, type Sources } from '../../../game/meta/progression/collect-all';
import { hasDailyNews } from '../../../game/meta/progression/daily-login';
import type { Payout } from '../../../game/meta/progression/payout';
import { bestTier, type GiftTier, tierOfRarity } from '../../../game/meta/progression/rewards';
import { oneRoadOn } from '../../../game/rules/economy';
import { canReach, roadStopsToClaim } from '../rail/counts';

/**
 * Uses the same sources as the claim itself, so the number on the button and what a tap collects
 * rest on the same conditions.
 */
export function collectables(): number {
  return collectableCount(S, trustedTime, sources());
}

/**
 * Nothing is claimed here directly: allPaid tells what a given save would be paid, and collectNow
 * is handed over as the step that does the claiming.
 */
export function collectEverything(): void {
  MV.progression.askForNests(allPaid, collectNow);
}

/** Also what a milestone of the streak pays, which is shown later. */
function allPaid(save: SaveRecord): Payout[] {
  const collected = collectAll(save, trustedTime, Math.random, sources());
  const milestone = collected?.daily?.milestone;
  return [...(collected?.payouts ?? []), ...(milestone ? [milestone.paid] : [])];
}

function collectNow(): void {
  // Must be read before the commit, which changes S; the difference afterwards is the number of
  // levels gained.
  const levelBefore = S.lvl;
  // When nothing can be collected the outcome is not ok, so no reveal appears, but the screen is
  // still rendered again.
  const outcome = commit((save) => {
    const collected = collectAll(save, trustedTime, Math.random, sources());
    return collected ? { ok: true, ...collected } : { ok: false };
  });
  if (outcome.ok) {
    const { payouts, daily } = outcome;
    // Level-ups and the daily summary wait until the player has collected the reveal. Levels are
    // not announced while the single road is on.
    const onCollect = () => {
      if (!oneRoadOn()) announceLevels(S.lvl - levelBefore);
      if (daily && hasDailyNews(daily)) MV.progression.showDailySummary(daily);
    };
    const plain = { title: t('home.collect.done'), sub: tn('home.collect.rewards', payouts.length) };
    MV.progression.showPayouts(t('home.collect.title'), payouts, { tier: tierOf(payouts), onCollect, plain });
  }
  render();
}

function sources(): Sources {
  return { daily: canReach('daily'), missions: canReach('missions'), road: roadStopsToClaim().length > 0 };
}

/**
 * Starts at epic if any payout brings a creature, otherwise at rare, and an egg of a better tier
 * lifts the result. A payout of currencies alone is therefore rare.
 */
function tierOf(payouts: readonly Payout[]): GiftTier {
  const ofEggs = payouts.flatMap(({ egg }) => (egg ? tierOfRarity(egg.rarity) : []));
  return bestTier([payouts.some(({ creature }) => creature) ? 'epic' : 'rare', ...ofEggs]);
}
