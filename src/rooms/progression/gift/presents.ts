// Presents that were won in a match, and paid there: each is rolled in turn, then all are summed.
import { haptic } from '../../../base/ui/feel';
import { t, tk } from '../../../game/core/texts';
import { bestTier, type GiftTier } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';
import { showPayouts } from '../claims/payouts';
import { showTierRoll } from './roll';

interface WonPresent {
  rounds: readonly (readonly GiftTier[])[];
  reward: Reward;
}

export function showPresentUnwraps(presents: readonly WonPresent[], onCollect?: () => void): void {
  const total = presents.length;
  const unwrap = (index: number): void => {
    if (index === total) {
      const tier = bestTier(presents.flatMap(({ rounds }) => rounds.flat()));
      showPayouts(t(total > 1 ? 'rewards.present.many' : 'rewards.present.one'), presents, {
        tier,
        onCollect,
      });
      return;
    }
    showTierRoll(presents[index].rounds, {
      wrapping: 'present',
      title: total > 1 ? t('rewards.present.nOfTotal', { n: index + 1, total }) : t('rewards.present.yours'),
      labelOf: (tier) => tk(`santa.present.${tier}`),
      onDone() {
        haptic('medium');
        unwrap(index + 1);
      },
    });
  };
  unwrap(0);
}
