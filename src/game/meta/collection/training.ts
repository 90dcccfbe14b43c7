// Training turns coins into a creature's XP. Each of the first trainings of a save makes all later ones dearer.
import { MAXLVL } from '../../rules/creatures';
import { gainCreatureXp, xpNeeded } from '../../rules/economy/levels';
import { trainCostFor } from '../../rules/growth';
import { bumpStat } from '../progression/stats';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { nurseryUIDs } from './busy';
import { charge, type Refusal, refuse, type Shortfall } from './outcome';
import { creatureOf } from './roster';

/**
 * A training is paid for first and then applied, and every refusal, a lack of coins included,
 * comes before any other change. The estimate replays the same price and XP steps on a stand-alone
 * copy, so a change to how `train` prices or rewards must be made there too.
 */
interface Training {
  ok: true;
  price: number;
  xp: number;
  levelBefore: number;
}

type TrainingOutcome = Training | Shortfall | Refusal<'missing' | 'maxed' | 'breeding'>;

const SHARE_OF_A_LEVEL = 0.55;
/**
 * Ends the estimate even if the target is not reached; `n` is then 80 and `coins` covers just
 * those trainings.
 */
const MOST_ESTIMATED = 80;

export function train(save: SaveRecord, uid: string): TrainingOutcome {
  const creature = creatureOf(save, uid);
  if (!creature) return refuse('missing');
  if (creature.lvl >= MAXLVL) return refuse('maxed');
  if (nurseryUIDs(save).has(uid)) return refuse('breeding');
  const levelBefore = creature.lvl;
  // Priced before `trainBumps` goes up, so a training does not make itself dearer.
  const price = trainCostFor(save, creature);
  const shortfall = charge(save, 'coins', price);
  if (shortfall) return shortfall;
  // Kept on the creature because a sale refunds part of it and a merge adds it up.
  creature.spentCoins = (creature.spentCoins ?? 0) + price;
  save.trainBumps += 1;
  const xp = xpOfTraining(levelBefore);
  gainCreatureXp(creature, xp);
  bumpStat(save, 'trained');
  return { ok: true, price, xp, levelBefore };
}

/** What it takes to bring a creature to a level by training alone. */
export function trainingEstimate(
  { trainBumps }: SaveRecord,
  { lvl, xp }: CreatureRecord,
  target: number,
): { n: number; coins: number } {
  const trainee = { lvl, xp };
  const estimate = { n: 0, coins: 0 };
  for (; trainee.lvl < target && estimate.n < MOST_ESTIMATED; estimate.n++) {
    // `n` trainings have already been counted at this point, so the third is priced with
    // `trainBumps + 2`, as it would be in `train`.
    estimate.coins += trainCostFor({ trainBumps: trainBumps + estimate.n }, trainee);
    gainCreatureXp(trainee, xpOfTraining(trainee.lvl));
  }
  return estimate;
}

function xpOfTraining(lvl: number): number {
  return Math.round(xpNeeded(lvl) * SHARE_OF_A_LEVEL);
}
