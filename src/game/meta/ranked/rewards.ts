// What reaching a division pays, once, and what a season's last rank pays.
import type { SaveRecord } from '../save-record';
import { LADDER, type LadderEntry, type TierName } from './ladder';

/**
 * Works out which divisions still owe the player a reward and adds up what they pay. A reward is
 * open once its floor is reached and its id is not yet marked in the save; settling sets the marks
 * and hands back the sum, but adds no coins or gems itself. The same helpers for marks and sums
 * serve the end of a season, whose prizes are listed here by tier.
 */
export interface Prize {
  coins: number;
  gems: number;
}

export interface RankUpReward extends LadderEntry {
  id: string;
  reward: Prize;
}

type Claims = Pick<SaveRecord, 'rankedRp' | 'rankedClaimed'>;

const prize = (coins: number, gems: number): Prize => ({ coins, gems });

/** The gems come with a tier's first division only. */
const RANK_UP: Readonly<Record<TierName, Prize>> = {
  Unranked: prize(0, 0),
  Bronze: prize(150, 10),
  Silver: prize(200, 15),
  Gold: prize(300, 20),
  Platinum: prize(400, 25),
  Diamond: prize(500, 30),
  Master: prize(650, 40),
  Grandmaster: prize(800, 50),
};

export const SEASON_END_REWARDS: Readonly<Record<TierName, Prize>> = {
  Unranked: prize(100, 0),
  Bronze: prize(400, 5),
  Silver: prize(700, 10),
  Gold: prize(1000, 20),
  Platinum: prize(1400, 30),
  Diamond: prize(1800, 45),
  Master: prize(2400, 60),
  Grandmaster: prize(3000, 80),
};

/**
 * Unranked is left out, so the ids start with `rankup-1` for Bronze I. They are the keys of the
 * claims kept in the save: a change to the number or order of divisions would tie old marks to
 * other rewards.
 */
export const RANK_UP_REWARDS: readonly RankUpReward[] = LADDER.slice(1).map((entry) => {
  const { coins, gems } = RANK_UP[entry.tierName];
  return {
    ...entry,
    id: `rankup-${entry.flat}`,
    reward: prize(coins, entry.divisionRoman === 'I' ? gems : 0),
  };
});

export function openRankUps({ rankedRp = 0, rankedClaimed }: Claims): RankUpReward[] {
  return RANK_UP_REWARDS.filter(({ id, minRp }) => minRp <= rankedRp && !rankedClaimed?.[id]);
}

/** Marks the open rewards that `isDue` picks, and gives their sum for the caller to grant. */
export function settleRankUpRewards(save: Claims, isDue = (_: RankUpReward) => true): Prize | null {
  // Rewards that are open but not due get no mark, and can still be claimed later.
  const due = openRankUps(save).filter(isDue);
  if (due.length) save.rankedClaimed = { ...save.rankedClaimed, ...marksFor(due) };
  return sumOf(due.map(({ reward }) => reward));
}

export function marksFor(rewards: readonly RankUpReward[]): Record<string, boolean> {
  return Object.fromEntries(rewards.map(({ id }) => [id, true]));
}

/**
 * Null means that there was no prize at all; a prize of zero coins and gems still gives an object.
 */
export function sumOf(prizes: readonly Prize[]): Prize | null {
  if (!prizes.length) return null;
  return prizes.reduce((sum, { coins, gems }) => prize(sum.coins + coins, sum.gems + gems), prize(0, 0));
}
