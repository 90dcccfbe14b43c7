// Once the house has closed, nobody can go in for what they had won: it is paid at the next start.
import { commit } from '../../../base/save';
import { render } from '../../../base/ui/navigation';
import { showRewards } from '../../../base/ui/overlays/rewards';
import { queueGift } from '../../../base/ui/unasked/gifts';
import { t } from '../../../game/core/texts';
import { emptyBank, finish } from '../../../game/meta/haunted/runs';

const GIFT_PRIORITY = 5;

export function payLeftovers(): void {
  const paid = commit((save) => {
    finish(save);
    return { ok: true, reward: emptyBank(save, Math.random) };
  });
  if (!paid.ok || !paid.reward) return;
  const { reward } = paid;
  render();
  queueGift('hauntedLeftovers', GIFT_PRIORITY, () =>
    showRewards({ title: t('events.hub.haunted'), sub: t('haunted.toast.leftovers'), reward }),
  );
}
