// Small helpers that the parts of the match application share.
import { creatureByUid, creatureNick } from '../../base/save';
import { toast as showToast } from '../../base/ui/overlays';
import { own } from '../../game/core/own';
import { SPECIES } from '../../game/rules/creatures';

const TOAST_MS = 2000;
/** For a sentence that explains why something has ended. */
export const LONG_TOAST_MS = 4200;

/** The page's one toast, kept up a little longer than the menus do. */
export function toast(message: string, ms = TOAST_MS): void {
  showToast(message, ms);
}

export function speciesName(sp: string): string {
  return own(SPECIES, sp)?.name ?? sp;
}

export function ownNick(uid: string | undefined): string {
  const creature = creatureByUid(uid);
  return creature ? creatureNick(creature) : '';
}
