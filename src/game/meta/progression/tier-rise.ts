// Which creature has reached a trophy tier that the player has not been shown yet.
import { own } from '../../core/own';
import { milestone } from '../../rules/tiers';
import type { CreatureRecord, SaveRecord } from '../save-record';

export interface TierRise {
  creature: CreatureRecord;
  milestone: number;
  trophies: number;
}

/** The highest rise; of equals, the first creature. */
export function pendingTierRise(save: SaveRecord): TierRise | undefined {
  const rises = standings(save).filter(({ creature, milestone: reached }) => {
    return reached > (own(save.tierSeen ?? {}, creature.uid) ?? reached);
  });
  return rises.sort((one, other) => other.milestone - one.milestone)[0];
}

/** Enters creatures at the tier they have, so that neither a new creature nor an old save celebrates. */
export function noteUnseenTiers(save: SaveRecord): void {
  const reached = standings(save).map(({ creature, milestone: tier }) => [creature.uid, tier] as const);
  save.tierSeen = { ...Object.fromEntries(reached), ...save.tierSeen };
}

export function markTierSeen(save: SaveRecord, rise: TierRise): void {
  save.tierSeen = { ...save.tierSeen, [rise.creature.uid]: rise.milestone };
}

function standings(save: SaveRecord): TierRise[] {
  return save.creatures.map((creature) => {
    const trophies = own(save.creatureTrophies ?? {}, creature.uid) ?? 0;
    return { creature, trophies, milestone: milestone(trophies) };
  });
}
