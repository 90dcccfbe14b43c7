// The free gift of the day. All of it is decided and stored when it is opened; it is paid when its show ends, or
// at the next start if the show was cut short.
import { pickOne, type Random } from '../../core/chance';
import { grant } from '../../rules/economy';
import type { Reward } from '../../rules/economy/currencies';
import { dayAt } from '../day-index';
import type { PendingGift } from '../save/parts/daily';
import type { SaveRecord } from '../save-record';
import { rollPumpkin } from '../seasons/pumpkin';
import { canClaimDailyChest, type DailyClock } from './claimable';
import { amountsOf, bestTier, type GiftTier, sumRewards, tierRank } from './rewards';

/** A present is a chest in wrapping; a pumpkin has odds of its own. */
export type GiftLook = 'chest' | 'present' | 'pumpkin';

/** The odds of one draw, by the tier that the gift has reached. */
export type DrawOdds = Record<GiftTier, readonly (readonly [GiftTier, number])[]>;

export const GIFT_MULTIPLIER = { common: 1, rare: 1.5, epic: 4, legendary: 8 } as const;
export const DRAWS_PER_ROUND = 3;

const BONUS: Partial<Record<GiftTier, Reward>> = {
  epic: { coins: 7500, gems: 30 },
  legendary: { coins: 70000, gems: 240 },
};

// biome-ignore format: a row for each tier
const DRAW_ODDS: DrawOdds = {
  common: [['common', 0.8], ['rare', 0.15], ['epic', 0.045], ['legendary', 0.005]],
  rare: [['rare', 0.86], ['epic', 0.13], ['legendary', 0.01]],
  epic: [['epic', 0.96], ['legendary', 0.04]],
  legendary: [['legendary', 1]],
};

const BASE_REWARDS: readonly Reward[] = [
  { coins: 2400 },
  { coins: 1600, gems: 16 },
  { coins: 1200, dna: 240 },
  { coins: 2000, gems: 48 },
  { gems: 24 },
  { coins: 3000 },
];

/** Uses up the day and pays nothing yet. Null when no gift is due. */
export function startDailyChestClaim(
  save: SaveRecord,
  look: GiftLook,
  clock: DailyClock,
  chance: Random,
): PendingGift | null {
  if (!canClaimDailyChest(save, clock)) return null;
  // A page left open overnight in the middle of a show still holds yesterday's gift.
  settleDailyChest(save);
  const pending = look === 'pumpkin' ? decidePumpkin(chance) : decideChest(chance);
  save.dailyChest = { last: dayAt(clock.now()), pending };
  return pending;
}

/** Returns the gift that it paid, or null when none was waiting. */
export function settleDailyChest(save: SaveRecord): PendingGift | null {
  const pending = save.dailyChest?.pending;
  if (!save.dailyChest || !pending) return null;
  save.dailyChest.pending = null;
  grant(save, pending.grantedReward);
  return pending;
}

/** Rounds of three draws; a round that beats the gift's tier lifts it and earns another. */
export function rollDailyChestPlan(
  chance: Random,
  odds = DRAW_ODDS,
): { rounds: GiftTier[][]; finalTier: GiftTier } {
  const rounds: GiftTier[][] = [];
  let finalTier: GiftTier = 'common';
  while (finalTier !== 'legendary') {
    const reached: GiftTier = finalTier;
    const round = Array.from({ length: DRAWS_PER_ROUND }, () => drawTier(odds[reached], chance));
    rounds.push(round);
    if (tierRank(bestTier(round)) <= tierRank(reached)) break;
    finalTier = bestTier(round);
  }
  return { rounds, finalTier };
}

function decideChest(chance: Random): PendingGift {
  const { rounds, finalTier } = rollDailyChestPlan(chance);
  const scaled = amountsOf(pickOne(chance, BASE_REWARDS)).map(({ kind, amount }) => ({
    [kind]: Math.round(amount * GIFT_MULTIPLIER[finalTier]),
  }));
  return { chestTier: finalTier, rounds, grantedReward: sumRewards([...scaled, BONUS[finalTier] ?? {}]) };
}

function decidePumpkin(chance: Random): PendingGift {
  const { seeds, lucky, total } = rollPumpkin(chance);
  return { pumpkin: 1, seeds, lucky, grantedReward: total };
}

function drawTier(odds: DrawOdds[GiftTier], chance: Random): GiftTier {
  const draw = chance();
  let sum = 0;
  for (const [tier, share] of odds) {
    sum += share;
    if (sum > draw) return tier;
  }
  return odds[odds.length - 1][0];
}
