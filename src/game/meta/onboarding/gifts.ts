// The creatures that every game is given once. Their ids are names of their own, so that two tabs that have each given one
// know it for the same.
import type { SpeciesId } from '../../rules/creatures';
import type { CreatureRecord, SaveRecord } from '../save-record';

interface Gift {
  readonly uid: string;
  readonly sp: SpeciesId;
  readonly lvl: number;
}

export const GIFTS = {
  firstEgg: { uid: 'first-egg', sp: 'voltfox', lvl: 3 },
  firstWins: { uid: 'first-wins', sp: 'cinderfox', lvl: 3 },
} as const satisfies Readonly<Record<string, Gift>>;

export function asGiven(gift: Gift): CreatureRecord {
  return { ...gift, xp: 0, stage: 0 };
}

/** One who has that species already gets no second. */
export function giveOnce(save: SaveRecord, gift: Gift): { creature: CreatureRecord; isNew: boolean } {
  const owned = save.creatures.find(({ sp }) => sp === gift.sp);
  const creature = owned ?? asGiven(gift);
  if (!owned) save.creatures.push(creature);
  return { creature, isNew: !owned };
}
