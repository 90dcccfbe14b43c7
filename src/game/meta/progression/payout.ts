// Paying what is more than currency: eggs and creatures.
import { pickOne, type Random } from '../../core/chance';
import { clamp } from '../../core/numbers';
import {
  MAXLVL,
  type Rarity,
  SPECIES,
  SPECIES_IDS,
  type SpeciesId,
  speciesOfRarity,
} from '../../rules/creatures';
import { eggFullFallback, grant } from '../../rules/economy';
import { addCreature, addEgg, nestsFull } from '../collection/eggs';
import type { CreatureRecord, Reward, SaveRecord } from '../save-record';
import type { Cosmetic } from '../seasons/cosmetics';

/** What a claim really gave, which is what the player is shown. */
export interface Payout {
  reward: Reward;
  egg?: { sp: SpeciesId; rarity: Rarity };
  /** An egg was due, and its worth was paid in its place. */
  nestsWereFull?: boolean;
  creature?: CreatureRecord;
  cosmetics?: Cosmetic[];
}

/** An egg of the rarity, or its worth in currencies while the nests are full. */
export function grantEggReward(
  save: SaveRecord,
  rarity: Rarity,
  now: number,
  chance: Random,
  wanted?: SpeciesId | null,
): Payout {
  if (nestsFull(save)) {
    const reward = eggFullFallback(rarity);
    grant(save, reward);
    return { reward, nestsWereFull: true };
  }
  const candidates = speciesOfRarity(rarity);
  const sp = wanted && candidates.includes(wanted) ? wanted : pickOne(chance, candidates);
  addEgg(save, sp, now, chance);
  return { reward: {}, egg: { sp, rarity } };
}

/** A prize joins one level below the trainer's. */
export function grantCreatureReward(save: SaveRecord, sp: SpeciesId): Payout {
  return { reward: {}, creature: addCreature(save, sp, clamp(save.lvl - 1, 1, MAXLVL)) };
}

/** What a grand prize may be picked from. */
export function pickableSpecies(): SpeciesId[] {
  return SPECIES_IDS.filter((sp) => SPECIES[sp].rarity !== 'legend');
}
