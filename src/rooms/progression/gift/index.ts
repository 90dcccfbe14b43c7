// The gift of the day. Opening it stores the outcome; the end of its show pays, however the show ends.

import { trustedTime } from '../../../base/platform/clock';
import { haptic } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { commaList, sentenceGap } from '../../../game/core/lists';
import { t } from '../../../game/core/texts';
import {
  GIFT_MULTIPLIER,
  type GiftLook,
  settleDailyChest,
  startDailyChestClaim,
} from '../../../game/meta/progression/daily-gift';
import { bestTier, GIFT_TIERS } from '../../../game/meta/progression/rewards';
import type { PendingChest, PendingPumpkin } from '../../../game/meta/save/parts/daily';
import { claim } from '../claiming';
import { showPayouts } from '../claims/payouts';
import { GIFT_COLOURS, giftLook, pumpkinArtHTML } from './art';
import { showPumpkinSmash } from './pumpkin';
import { showTierRoll } from './roll';

/**
 * Common has no entry, as it brings no boost; `chestSummary` checks for it before looking here.
 */
const BOOST_TEXTS = {
  rare: 'daily.gift.boost',
  epic: 'daily.gift.boostBig',
  legendary: 'daily.gift.boostJackpot',
} as const;

/**
 * The look is read once and handed to the roll, the show and the payout, so all three speak of the
 * same gift even if the season's look changes while the show runs.
 */
export function openDailyGift(): void {
  const look = giftLook();
  const gift = claim((save) => startDailyChestClaim(save, look, trustedTime, Math.random));
  // Without a stored outcome there is nothing to show, and later nothing to pay.
  if (!gift) return;
  // Drawn again after the claim and before the show, so the screen beneath already reflects the
  // opened gift.
  render();
  const onDone = () => payGift(look);
  // Only a pumpkin's outcome has seeds; that field tells the two kinds apart, here and in
  // `payGift`.
  if ('seeds' in gift) showPumpkinSmash(gift, { onDone });
  else {
    const isPresent = look === 'present';
    const title = t(isPresent ? 'daily.gift.present' : 'rewards.roll.dailyChest');
    showTierRoll(gift.rounds, { wrapping: isPresent ? 'present' : 'chest', title, onDone });
  }
}

/**
 * Runs when the show closes, whether it was played out or left early. The reward shown is the one
 * that the settled outcome carries, not one worked out from the show.
 */
function payGift(look: GiftLook): void {
  const paid = claim(settleDailyChest);
  if (!paid) return;
  haptic('medium');
  // The title is an argument of its own for `showPayouts`; the rest of the summary goes along as
  // its options.
  const { title, ...options } =
    'seeds' in paid ? pumpkinSummary(paid) : chestSummary(paid, look === 'present');
  showPayouts(title, [{ reward: paid.grantedReward }], options);
}

/**
 * Builds the words twice from the same parts: the usual summary puts the boost first, while the
 * plain one puts it last and in the tier's colour.
 */
function chestSummary({ chestTier: tier }: PendingChest, isPresent: boolean) {
  const label = t(isPresent ? `daily.present.tier.${tier}` : `daily.chest.tier.${tier}`);
  // For common the boost stays empty. The check also narrows the type, so that the lookup by tier
  // compiles.
  const boost = tier === 'common' ? '' : t(BOOST_TEXTS[tier], { tier: label, mult: GIFT_MULTIPLIER[tier] });
  const back = t(isPresent ? 'daily.gift.backPresent' : 'daily.gift.backChest');
  return {
    title: t(isPresent ? 'daily.gift.revealPresent' : 'daily.gift.revealGift'),
    sub: boost + sentenceGap() + back,
    tier,
    plain: {
      title: t(isPresent ? 'daily.gift.titlePresent' : 'daily.gift.titleChest'),
      sub: html`${back}${sentenceGap()}<b style="color:${GIFT_COLOURS[tier]}">${boost}</b>`,
    },
  };
}

function pumpkinSummary({ seeds, lucky }: PendingPumpkin) {
  // Counts the seeds of each tier in the order of `GIFT_TIERS` and drops tiers without any:
  // common, rare, common gives 2 of common and 1 of rare, with no entry for epic.
  const list = GIFT_TIERS.flatMap((tier) => {
    const count = seeds.filter((seed) => seed.tier === tier).length;
    return count ? `${count} ${t(`daily.chest.tierName.${tier}`)}` : [];
  });
  return {
    title: t(lucky ? 'daily.pk.lucky' : 'daily.pk.smashed'),
    sub: t('daily.pk.seeds', { n: seeds.length, list: commaList(list) }),
    tier: bestTier(seeds.map(({ tier }) => tier)),
    plain: {
      title: t(lucky ? 'daily.pk.luckyBang' : 'daily.pk.smashedBang'),
      picture: html`<span class="reward-art">${pumpkinArtHTML(0)}</span>`,
    },
  };
}
