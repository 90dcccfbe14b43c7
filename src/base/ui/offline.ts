// Controls that need the network are greyed out while there is none, and a tap on one says why.
import { t } from '../../game/core/texts';
import { backendIfOnline } from '../backend';
import { toast } from './overlays/toast';

/** For a control's look: `aria-disabled=${isCutOff()}`. The menus are drawn again whenever it changes. */
export function isCutOff(): boolean {
  // A server on this machine or in this house needs no internet.
  return !navigator.onLine && !backendIfOnline();
}

/** For its tap: `@click=${needingNetwork(openFriends)}`. */
export function needingNetwork(work: () => void): () => void {
  return () => (isCutOff() ? toast(t('nav.offline.needNet')) : work());
}
