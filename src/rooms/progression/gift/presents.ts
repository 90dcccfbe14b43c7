// Presents that were won in a match, and paid there: each is rolled in turn, then all are summed.
import { haptic } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { t } from '../../../game/core/texts';
import { bestTier, type GiftTier } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';
import { showPayouts } from '../claims/payouts';
import type { PlainLook } from '../claims/plain-dialog';
import { GIFT_COLOURS, presentArtHTML } from './art';
import { showTierRoll } from './roll';

/**
 * One inner list of `rounds` holds the tiers drawn in one round, in the order of the taps.
 */
interface WonPresent {
  rounds: readonly (readonly GiftTier[])[];
  reward: Reward;
}

/**
 * Nothing is paid here. `unwrap` calls itself from the end of each show, so two shows never
 * overlap, and the summary follows once the index reaches the total.
 */
export function showPresentUnwraps(presents: readonly WonPresent[], onCollect?: () => void): void {
  const total = presents.length;
  const unwrap = (index: number): void => {
    if (index === total) {
      // A present counts as the best tier drawn in any of its rounds: common, rare, common and
      // then rare, epic, common makes it epic. The summary's own tier is the best among the
      // presents.
      const tiers = presents.map(({ rounds }) => bestTier(rounds.flat()));
      const title = t(total > 1 ? 'rewards.present.many' : 'rewards.present.one');
      // The presents can be passed as they are, since each carries its `reward`.
      showPayouts(title, presents, { tier: bestTier(tiers), onCollect, plain: unwrappedLook(tiers) });
      return;
    }
    showTierRoll(presents[index].rounds, {
      wrapping: 'present',
      title: total > 1 ? t('rewards.present.nOfTotal', { n: index + 1, total }) : t('rewards.present.yours'),
      // Presents won in a match have names of their own, which replace the daily gift's labels in
      // the roll.
      labelOf: (tier) => t(`santa.present.${tier}`),
      // This also runs when the player leaves a roll early, so skipping one present leads to the
      // next and the summary is still reached.
      onDone() {
        haptic('medium');
        unwrap(index + 1);
      },
    });
  };
  unwrap(0);
}

/** A row of the presents, each over the name of what it became. */
function unwrappedLook(tiers: readonly GiftTier[]): PlainLook {
  const words = t(tiers.length > 1 ? 'rewards.present.unwrappedMany' : 'rewards.present.unwrappedOne');
  return {
    title: html`<span style="color:color-mix(in oklab, ${GIFT_COLOURS[bestTier(tiers)]}, #fff 45%)">${words}</span>`,
    picture: html`<ul class="unwrapped">${tiers.map(
      (tier) =>
        html`<li style="color:${GIFT_COLOURS[tier]}">${presentArtHTML(tier)}<b>${t(`santa.present.${tier}`)}</b></li>`,
    )}</ul>`,
  };
}
