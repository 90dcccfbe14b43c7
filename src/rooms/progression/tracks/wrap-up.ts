// Tells what the end of season one has paid.
import { showRewards } from '../../../base/ui/overlays/rewards';
import { t } from '../../../game/core/texts';
import type { Reward } from '../../../game/meta/save-record';

export function showSeasonWrapUp(reward: Reward): void {
  showRewards({ title: t('shop.s1.wrapTitle'), sub: t('shop.s1.wrapPass'), reward, picture: 'gems' });
}
