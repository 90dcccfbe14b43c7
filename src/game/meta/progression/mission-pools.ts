// Every goal of the game. Ids are stored and do not state the goal; titles are the texts `missions.def.*`, with hyphens.
// Where a day's goal can run out, as land does, it needs a line in `STILL_POSSIBLE`, or players are asked for what they
// can't do. The week's are the same for all.
import type { Reward } from '../../rules/economy/currencies';
import type { LifeStat } from './stats';

/** `legendaryOwned` is no counter: it is read from the creatures owned now. */
export type MissionStat = LifeStat | 'legendaryOwned';

export interface Mission {
  id: string;
  stat: MissionStat;
  goal: number;
  reward: Reward;
  /** Claiming it gets the grandest celebration. */
  tier?: 'legendary';
}

export const MISSION_POOL: readonly Mission[] = [
  { id: 'play2', stat: 'battles', goal: 2, reward: { coins: 150, xp: 60 } },
  { id: 'play4', stat: 'battles', goal: 4, reward: { coins: 300, xp: 120 } },
  { id: 'play6', stat: 'battles', goal: 6, reward: { coins: 450, xp: 180 } },
  { id: 'win1', stat: 'wins', goal: 1, reward: { gems: 10, xp: 80 } },
  { id: 'win3', stat: 'wins', goal: 3, reward: { gems: 22, xp: 150 } },
  { id: 'top3', stat: 'top3', goal: 1, reward: { dna: 12, xp: 40 } },
  { id: 'top3x2', stat: 'top3', goal: 2, reward: { dna: 22, xp: 70 } },
  { id: 'kos5', stat: 'kos', goal: 5, reward: { coins: 250 } },
  { id: 'kos12', stat: 'kos', goal: 12, reward: { gems: 12, xp: 60 } },
  { id: 'kos20', stat: 'kos', goal: 20, reward: { coins: 400, xp: 140 } },
  { id: 'tro20', stat: 'trophies', goal: 20, reward: { coins: 200, xp: 80 } },
  { id: 'tro50', stat: 'trophies', goal: 50, reward: { gems: 18, xp: 120 } },
  { id: 'train2', stat: 'trained', goal: 2, reward: { dna: 10, xp: 40 } },
  { id: 'train4', stat: 'trained', goal: 4, reward: { dna: 20, xp: 90 } },
  { id: 'explore3', stat: 'explores', goal: 3, reward: { dna: 15, xp: 40 } },
  { id: 'explore5', stat: 'explores', goal: 5, reward: { dna: 26, xp: 80 } },
  { id: 'daily', stat: 'dailyClaimed', goal: 1, reward: { gems: 8 } },
  { id: 'sancCol2', stat: 'sancCollect', goal: 2, reward: { coins: 200, xp: 60 } },
  { id: 'sancAsg3', stat: 'sancAssign', goal: 3, reward: { dna: 15, xp: 50 } },
  { id: 'sancUpg1', stat: 'sancUpgrade', goal: 1, reward: { gems: 10, xp: 60 } },
  { id: 'sancLand1', stat: 'sancLand', goal: 1, reward: { coins: 150, xp: 40 } },
  { id: 'sancPlc1', stat: 'sancPlace', goal: 1, reward: { dna: 18, xp: 60 } },
  { id: 'sancDna50', stat: 'sancDnaEarned', goal: 50, reward: { gems: 12, xp: 80 } },
];

export const WEEKLY_MISSION_POOL: readonly Mission[] = [
  { id: 'wk_win15', stat: 'wins', goal: 15, reward: { coins: 1000, xp: 400 } },
  { id: 'wk_tro200', stat: 'trophies', goal: 200, reward: { gems: 50, xp: 250 } },
  { id: 'wk_exp20', stat: 'explores', goal: 20, reward: { dna: 100, xp: 400 } },
  { id: 'wk_dna500', stat: 'sancDnaEarned', goal: 500, reward: { dna: 500, xp: 500 } },
  { id: 'wk_play30', stat: 'battles', goal: 30, reward: { coins: 1500, xp: 600 } },
  { id: 'wk_upg3', stat: 'sancUpgrade', goal: 3, reward: { gems: 150, xp: 600 } },
  { id: 'wk_train25', stat: 'trained', goal: 25, reward: { dna: 150, xp: 500 } },
  { id: 'wk_col10', stat: 'sancCollect', goal: 10, reward: { coins: 1000, xp: 400 } },
];

/** Bots wear them, too: with one more, each bot draws another card. */
export const ACHIEVEMENT_POOL: readonly Mission[] = [
  { id: 'ach_wins100', stat: 'wins', goal: 100, reward: { gems: 260 }, tier: 'legendary' },
  { id: 'ach_tro1000', stat: 'trophies', goal: 1000, reward: { gems: 400 }, tier: 'legendary' },
  { id: 'ach_exp25', stat: 'explores', goal: 25, reward: { dna: 200, xp: 600 } },
  { id: 'ach_upg10', stat: 'sancUpgrade', goal: 10, reward: { gems: 320 }, tier: 'legendary' },
  { id: 'ach_dna1000', stat: 'sancDnaEarned', goal: 1000, reward: { dna: 400, xp: 800 } },
  { id: 'ach_train100', stat: 'trained', goal: 100, reward: { coins: 2000, xp: 800 } },
  { id: 'ach_battles500', stat: 'battles', goal: 500, reward: { coins: 3000, gems: 150 } },
  { id: 'ach_legend5', stat: 'legendaryOwned', goal: 3, reward: { gems: 480 }, tier: 'legendary' },
  { id: 'ach_top3_50', stat: 'top3', goal: 50, reward: { coins: 2500, gems: 120 } },
  { id: 'ach_kos1000', stat: 'kos', goal: 1000, reward: { gems: 320 }, tier: 'legendary' },
  { id: 'ach_daily30', stat: 'dailyClaimed', goal: 30, reward: { gems: 200 }, tier: 'legendary' },
  { id: 'ach_land5', stat: 'sancLand', goal: 4, reward: { coins: 2500, dna: 150 } },
];
