// What the first three wins bring: enough for a training, a bonus of the player's choice, and a creature.
import { setFields } from '../../core/records';
import { MAXLVL } from '../../rules/creatures';
import { grant, oneRoadOn, trainerXpNeeded } from '../../rules/economy';
import { trainCostFor } from '../../rules/growth';
import { leadOf } from '../collection/roster';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { GIFTS, giveOnce } from './gifts';

export const PRIZE = { sp: GIFTS.firstWins.sp, wins: 3 } as const;
export const BONUS_AMOUNTS = { coins: 200, dna: 30 };

export type Bonus = 'coins' | 'dna' | 'dxp';

export type Milestone =
  | { step: 'win1'; xp: number; coins: number; trainee?: CreatureRecord }
  | { step: 'win2' }
  | { step: 'win3'; prize: CreatureRecord; isNew: boolean };

/** At most one for each won match. `matchXp` is the trainer XP that the match has paid. */
export function payMilestone(save: SaveRecord, matchXp: number): Milestone | undefined {
  const { ftue, wins } = save;
  if (!ftue.active) return undefined;
  ftue.wins = Math.min(PRIZE.wins, wins);
  if (wins >= 1 && !ftue.claims.m1) return payFirstWin(save, matchXp);
  if (wins >= 2 && !ftue.claims.m2) {
    ftue.claims.m2 = true;
    return { step: 'win2' };
  }
  return wins >= PRIZE.wins && !ftue.claims.m3 ? payThirdWin(save) : undefined;
}

export function bonusesOnOffer({ ftue }: SaveRecord): Bonus[] {
  if (!ftue.claims.m2 || ftue.choiceClaimed) return [];
  return oneRoadOn() ? ['coins', 'dna'] : ['coins', 'dna', 'dxp'];
}

export function takeBonus(save: SaveRecord, bonus: Bonus): { ok: boolean } {
  if (!bonusesOnOffer(save).includes(bonus)) return { ok: false };
  setFields(save.ftue, { choice: bonus, choiceClaimed: true });
  if (bonus === 'dxp') save.ftue.dxp = true;
  else grant(save, { [bonus]: BONUS_AMOUNTS[bonus] });
  return { ok: true };
}

/** True once, for the match whose XP is to be doubled. */
export function consumeDoubleXp({ ftue }: SaveRecord): boolean {
  const isDue = ftue.dxp;
  ftue.dxp = false;
  return isDue;
}

function payFirstWin(save: SaveRecord, matchXp: number): Milestone {
  save.ftue.claims.m1 = true;
  // With less XP than the match paid, the match itself has just brought a level.
  const needsLevel = !oneRoadOn() && save.xp >= matchXp;
  const xp = needsLevel ? Math.max(0, trainerXpNeeded(save.lvl) - save.xp) : 0;
  const lead = leadOf(save);
  const trainee = lead && lead.lvl < MAXLVL ? lead : undefined;
  const coins = trainee ? Math.max(0, trainCostFor(save, trainee) - save.coins) : 0;
  grant(save, { xp, coins });
  return { step: 'win1', xp, coins, trainee };
}

function payThirdWin(save: SaveRecord): Milestone {
  save.ftue.claims.m3 = true;
  save.ftue.active = false;
  const { creature: prize, isNew } = giveOnce(save, GIFTS.firstWins);
  return { step: 'win3', prize, isNew };
}
