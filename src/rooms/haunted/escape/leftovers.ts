// Once the house has closed, nobody can go in for what they had won: it is paid at the next start.
import { commit } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { fmtInt, t } from '../../../game/core/texts';
import { emptyBank, finish } from '../../../game/meta/haunted/runs';

/** The splash is gone by then. */
const TOAST_DELAY_MS = 1200;

export function payLeftovers(): void {
  const paid = commit((save) => {
    finish(save);
    return { ok: true, reward: emptyBank(save, rnd) };
  });
  if (!paid.ok || !paid.reward) return;
  const message = t('haunted.toast.leftovers', { n: fmtInt(paid.reward.coins ?? 0), coins: '{coins}' });
  render();
  setTimeout(() => toast(message), TOAST_DELAY_MS);
}
