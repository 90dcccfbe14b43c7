// The creatures that the shop sells for gems.
import { funFlags } from '../../core/flags';
import { clamp } from '../../core/numbers';
import { isSpeciesId, MAXLVL, SPECIES, SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import { creatureGemPrice } from '../../rules/economy';
import { addCreature } from '../collection/eggs';
import { charge, type Refusal, refuse, type Shortfall } from '../collection/outcome';
import { dayAt } from '../day-index';
import type { CreatureRecord, SaveRecord } from '../save-record';

type Purchase = { ok: true; creature: CreatureRecord } | Refusal<'owned'> | Shortfall;

/** In the catalogue's order, on which the daily shuffle depends. */
export const SHOP_POOL: readonly SpeciesId[] = SPECIES_IDS.filter(
  (sp) => !SPECIES[sp].starter && SPECIES[sp].rarity !== 'legend',
);

export function ownsSpecies({ creatures }: SaveRecord, sp: SpeciesId): boolean {
  return creatures.some((creature) => creature.sp === sp);
}

/** All that is not owned, the cheapest first; in the older shop the six of the day, once they are drawn. */
export function shopCreatureOffers(save: SaveRecord, now: number, locale?: string): SpeciesId[] {
  if (!funFlags.on('shopV3')) {
    return save.shopRotation?.day === dayAt(now) ? save.shopRotation.ids.filter(isSpeciesId) : [];
  }
  const words = new Intl.Collator(locale);
  return SHOP_POOL.filter((sp) => !ownsSpecies(save, sp)).sort(
    (one, other) =>
      creatureGemPrice(one) - creatureGemPrice(other) ||
      words.compare(SPECIES[one].name, SPECIES[other].name),
  );
}

/** A bought creature joins two levels below the trainer's. */
export function shopCreatureLevel({ lvl }: SaveRecord): number {
  return clamp(lvl - 2, 1, MAXLVL);
}

export function buyCreature(save: SaveRecord, sp: SpeciesId, level: number, now: number): Purchase {
  if (ownsSpecies(save, sp)) return refuse('owned');
  const shortfall = charge(save, 'gems', creatureGemPrice(sp));
  if (shortfall) return shortfall;
  const rotation = save.shopRotation;
  if (rotation?.day === dayAt(now) && rotation.ids.includes(sp)) rotation.bought.push(sp);
  return { ok: true, creature: addCreature(save, sp, level) };
}
