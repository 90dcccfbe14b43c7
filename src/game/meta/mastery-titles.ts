// The mastery titles that a trainer's creatures have earned, and the one that is worn.
import { own } from '../core/own';
import type { SpeciesId } from '../rules/creatures';
import { MASTERY_TIERS, tierIndexForTrophies, titleAtTier } from '../rules/mastery';
import type { SaveRecord } from './save-record';

export interface Mastery {
  sp: SpeciesId;
  tier: number;
  text: string;
}

/** Once for each species and tier, however many copies of the species reached it. */
export function ownedMasteries(save: SaveRecord): Mastery[] {
  const titles = new Map<string, Mastery>();
  for (const { sp, uid } of save.creatures) {
    const highest = tierIndexForTrophies(own(save.creatureTrophies ?? {}, uid) ?? 0);
    for (const tier of MASTERY_TIERS.slice(0, highest + 1).keys()) {
      const text = titleAtTier(sp, tier);
      if (text) titles.set(`${sp}-${tier}`, { sp, tier, text });
    }
  }
  return [...titles.values()];
}

/** A player's only title is put on by itself. */
export function wornMastery(save: SaveRecord): Mastery | undefined {
  const owned = ownedMasteries(save);
  const chosen = save.equippedTitle;
  const worn = owned.find(({ sp, tier }) => sp === chosen?.sp && tier === chosen.tier);
  return worn ?? (owned.length === 1 ? owned[0] : undefined);
}
