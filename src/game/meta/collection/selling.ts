// Selling a creature pays for its rarity and level, and refunds a part of what was spent on it.
import { speciesOf } from '../../rules/combat';
import type { Rarity } from '../../rules/creatures';
import { BAL } from '../../rules/prism';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { nurseryUIDs, recallWorker } from './busy';
import { type Refusal, refuse } from './outcome';
import { creatureOf, leadOf, markFormSeen } from './roster';

/**
 * The price is fixed first, from the creature as it stands; then everything in the save that
 * points to its uid is cleared, and only at the end does the creature leave the roster and the
 * coins arrive. All refusals come before the first change, so a refused sale leaves the save as it
 * was.
 */
type SaleOutcome = { ok: true; price: number } | Refusal<'missing' | 'last' | 'breeding'>;

export const DNA_COIN_VALUE = 24;
const RARITY_SELL: Record<Rarity, number> = { common: 50, rare: 100, epic: 200, legend: 400 };
const GAIN_PER_LEVEL = 0.25;
const REFUNDED = 0.4;

export function sellValue(creature: CreatureRecord): number {
  const { lvl, prism, spentCoins = 0, spentDna = 0 } = creature;
  // Level 1 pays the plain rarity value, and each further level adds a quarter of it: a rare at
  // level 5 is worth 100 * (1 + 0.25 * 4) = 200.
  const worth = RARITY_SELL[speciesOf(creature).rarity] * (1 + GAIN_PER_LEVEL * (lvl - 1));
  // The prismatic factor raises only the worth, not the refunds. With 500 coins and 10 DNA spent,
  // the refunds are 200 and 0.4 * 10 * 24 = 96.
  return (
    Math.round(worth * (prism ? BAL.SELL_MULT : 1)) +
    Math.round(REFUNDED * spentCoins) +
    Math.round(REFUNDED * spentDna * DNA_COIN_VALUE)
  );
}

/** The lead and a sole creature are not offered for sale. */
export function sellOffered(save: SaveRecord, uid: string): boolean {
  return save.creatures.length > 1 && creatureOf(save, uid) !== undefined && leadOf(save)?.uid !== uid;
}

export function sell(save: SaveRecord, uid: string, now: number): SaleOutcome {
  const creature = creatureOf(save, uid);
  if (!creature) return refuse('missing');
  if (save.creatures.length <= 1) return refuse('last');
  if (nurseryUIDs(save).has(uid)) return refuse('breeding');
  const price = sellValue(creature);
  if (save.selectedFighter === uid) save.selectedFighter = null;
  if (save.favoriteUid === uid) save.favoriteUid = null;
  recallWorker(save, uid, now);
  delete save.sancBonuses?.[uid];
  markFormSeen(save, creature);
  save.team = save.team.filter((member) => member !== uid);
  save.creatures = save.creatures.filter((other) => other !== creature);
  save.coins += price;
  return { ok: true, price };
}
