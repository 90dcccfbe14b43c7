// Two facilities employ nobody: they are the doors to the nursery and the Prism Forge.
import { sfxPlay } from '../../../base/ui/feel';
import { go, type PlainView } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';

export function portalName(type: string): string {
  return type === 'nursery' ? t('sanctuary.portal.nursery') : t('sanctuary.portal.forge');
}

/** For what `portalReady` has counted. */
export function portalNews(type: string, n: number): string {
  return type === 'nursery'
    ? t('sanctuary.portal.nursery-ready', { n })
    : t('prism.forge.ready-count', { n });
}

/** `from` is where the player comes back to. */
export function openPortal(type: string, from: PlainView): void {
  sfxPlay('ui_tap');
  go(type === 'nursery' ? 'nursery' : 'forge', { from });
}
