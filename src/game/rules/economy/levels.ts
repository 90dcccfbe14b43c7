// Experience and levels of creatures and of the trainer, and the paying of a reward.

import { MAXLVL } from '../creatures';
import { CURRENCIES, type Reward } from './currencies';
import { amountOf, type Ledger, levelOf, oneRoadOn, type Trainee } from './ledger';

/** Trophies per point of cumulative trainer XP in the level gates. */
const LEVEL_TROPHY_RATE = 0.1;
export const TRAINER_LVL_GEMS = 10;

const CREATURE_XP = { first: 40, perLevel: 30 };
const TRAINER_XP = { first: 800, perLevel: 250 };
const GATE_ROUNDING = 50;
const HIGHEST_TROPHY_LEVEL = 500;

/** Creature XP from `lvl` to the next level. */
export function xpNeeded(lvl: number): number {
  return CREATURE_XP.first + CREATURE_XP.perLevel * (lvl - 1);
}

export function trainerXpNeeded(lvl: number): number {
  return TRAINER_XP.first + TRAINER_XP.perLevel * (lvl - 1);
}

/** True when the creature gained a level. */
export function gainCreatureXp(creature: Trainee | null | undefined, gained: number): boolean {
  if (!creature) return false;
  const before = levelOf(creature);
  let lvl = before;
  let xp = amountOf(creature.xp) + amountOf(gained);
  while (lvl < MAXLVL && xp >= xpNeeded(lvl)) {
    xp -= xpNeeded(lvl);
    lvl += 1;
  }
  creature.lvl = lvl;
  creature.xp = lvl >= MAXLVL ? Math.min(xp, xpNeeded(MAXLVL)) : xp;
  return lvl > before;
}

/** All that it has ever gained, which tells two states of one creature apart. */
export function creatureXpEver(creature: Trainee): number {
  let sum = amountOf(creature.xp);
  for (let lvl = 1; lvl < levelOf(creature); lvl++) sum += xpNeeded(lvl);
  return sum;
}

/** Adds a reward to the save; returns the trainer levels gained through XP. */
export function grant(save: Ledger, reward: Reward): number {
  for (const currency of CURRENCIES) {
    const amount = amountOf(reward[currency]);
    if (amount) save[currency] = amountOf(save[currency]) + amount;
  }
  if (oneRoadOn()) {
    syncRoadLevel(save);
    return 0;
  }
  const xp = amountOf(reward.xp);
  return xp ? gainTrainerXp(save, xp) : 0;
}

/** What the reward screens show: no XP while it would be dropped. */
export function shownReward(reward: Reward): Reward {
  if (!oneRoadOn() || !reward.xp) return reward;
  const { xp: _dropped, ...shown } = reward;
  return shown;
}

/** The trophies at which a trainer level opens: a tenth of the XP it would have taken, to the nearest 50. */
export function levelGateTrophies(level: number): number {
  const steps = Math.max(0, Math.trunc(amountOf(level)) - 1);
  const xp = TRAINER_XP.first * steps + (TRAINER_XP.perLevel / 2) * steps * (steps - 1);
  return Math.round((xp * LEVEL_TROPHY_RATE) / GATE_ROUNDING) * GATE_ROUNDING;
}

export function trophyLevel(trophies: number | undefined): number {
  const held = amountOf(trophies);
  let level = 1;
  while (level < HIGHEST_TROPHY_LEVEL && levelGateTrophies(level + 1) <= held) level += 1;
  return level;
}

/** Raises the trainer level to that of the trophies; it never falls with them. */
export function syncRoadLevel(save: Ledger): number {
  if (oneRoadOn()) save.lvl = Math.max(levelOf(save), trophyLevel(save.trophies));
  return levelOf(save);
}

/** The gems that the trophy road owes for the levels after `oldLvl`. */
export function roadLevelGems(oldLvl: number | undefined, trophies: number): { gems: number; lvl: number } {
  const paid = Math.max(1, amountOf(oldLvl));
  const lvl = Math.max(paid, trophyLevel(trophies));
  return { gems: TRAINER_LVL_GEMS * (lvl - paid), lvl };
}

/** Levels reached before the one road count as paid. True when the save changed. */
export function migrateOneRoad(save: Ledger | null | undefined): boolean {
  if (!save || !oneRoadOn()) return false;
  const firstTime = !save.oneRoadV1;
  const before = save.lvl;
  if (firstTime) {
    save.roadLvlPaid = Math.max(1, levelOf(save));
    save.oneRoadV1 = true;
  }
  return syncRoadLevel(save) !== before || firstTime;
}

function gainTrainerXp(save: Ledger, gained: number): number {
  const before = levelOf(save);
  let lvl = before;
  let xp = amountOf(save.xp) + gained;
  while (xp >= trainerXpNeeded(lvl)) {
    xp -= trainerXpNeeded(lvl);
    lvl += 1;
  }
  save.xp = xp;
  save.lvl = lvl;
  if (lvl > before) save.gems = amountOf(save.gems) + TRAINER_LVL_GEMS * (lvl - before);
  if (save.roadLvlPaid !== undefined) save.roadLvlPaid = Math.max(amountOf(save.roadLvlPaid), lvl);
  return lvl - before;
}
