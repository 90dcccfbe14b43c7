// Which forms of which species the player has seen: per species one bit for each stage.
import { own } from '../../game/core/own';
import { t } from '../../game/core/texts';
import { isSpeciesId, SPECIES, SPECIES_IDS, TYPES } from '../../game/rules/creatures';
import { S } from './store';

const FORM_BITS = [1, 2, 4];

export const TOTAL_DEX_FORMS = SPECIES_IDS.length * FORM_BITS.length;

/** Owning a form counts as having seen it. */
export function dexSeenBits(sp: string): number {
  const owned = S.creatures.filter((creature) => creature.sp === sp);
  return owned.reduce((bits, { stage }) => bits | (1 << stage), own(S.dexSeen, sp) ?? 0);
}

export function dexSeenCount(sp: string): number {
  const bits = dexSeenBits(sp);
  return FORM_BITS.filter((bit) => bits & bit).length;
}

export function totalDexFound(): number {
  return SPECIES_IDS.reduce((sum, sp) => sum + dexSeenCount(sp), 0);
}

export function dexNo(sp: string): string {
  const number = isSpeciesId(sp) ? SPECIES_IDS.indexOf(sp) + 1 : 0;
  return t('creature.dex.no', { n: String(number).padStart(3, '0') });
}

export function dexHint(sp: string): string {
  const species = own(SPECIES, sp);
  return species
    ? t('creature.dex.typeHint', { type: TYPES[species.type].name })
    : t('creature.dex.undiscovered');
}
