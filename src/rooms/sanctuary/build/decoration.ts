// A tapped decoration can be taken away again.
import { commit } from '../../../base/save';
import { ask, toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { removeDecoration } from '../../../game/meta/sanctuary/construction';
import type { Decoration } from '../../../game/meta/save/parts/sanctuary';
import { showChange } from '../actions';

/**
 * Asks before a decoration is taken away and leaves the save alone when the answer is no; after a
 * yes, the toast appears only if the commit succeeded, while the sanctuary is refreshed either
 * way.
 */
export async function askToRemove(decoration: Decoration): Promise<void> {
  const isSure = await ask({
    title: t('sanctuary.decor.remove-title'),
    text: t('sanctuary.decor.free-again'),
    confirm: t('sanctuary.decor.remove'),
    cancel: t('sanctuary.decor.keep'),
  });
  if (!isSure) return;
  if (commit((save) => removeDecoration(save, decoration)).ok) toast(t('sanctuary.toast.decor-removed'));
  showChange();
}
