// Small helpers that the parts of the match application share.
import { creatureByUid, creatureNick } from '../../base/save';
import { toast as showToast } from '../../base/ui/overlays';
import { own } from '../../game/core/own';
import { t } from '../../game/core/texts';
import { SPECIES } from '../../game/rules/creatures';
import { stageForm } from '../../game/rules/growth';
import type { MatchPlayer } from '../../game/wire/match-request';

const TOAST_MS = 2000;
/** For a sentence that explains why something has ended. */
export const LONG_TOAST_MS = 4200;

/** The page's one toast, kept up a little longer than the menus do. */
export function toast(message: string, ms = TOAST_MS): void {
  showToast(message, ms);
}

/** A stranger's game may name a species that this one doesn't know. */
export function speciesName(sp: string): string {
  return own(SPECIES, sp)?.name ?? t('lobby.road.creature');
}

/** As the menus call it: an evolved creature has its form's name. */
export function fighterName({ sp, stage = 0 }: Pick<MatchPlayer, 'sp' | 'stage'>): string {
  const species = own(SPECIES, sp);
  return species ? stageForm(species, stage).name : speciesName(sp);
}

export function ownNick(uid: string | undefined): string {
  const creature = creatureByUid(uid);
  return creature ? creatureNick(creature) : '';
}
