// Tells what the end of season one has paid.
import { showRewards } from '../../../base/ui/overlays/rewards';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import type { Reward } from '../../../game/meta/save-record';

export function showSeasonWrapUp(reward: Reward): void {
  // The line speaks of a gift that comes with the finale.
  const sub = funFlags.on('s1Finale') ? t('shop.s1.wrapPass') : undefined;
  showRewards({ title: t('shop.s1.wrapTitle'), sub, reward, picture: 'gems' });
}
