// The autumn gift: a pumpkin of three to eight seeds, each with a reward of its own.
import { pickOne, type Random } from '../../core/chance';
import type { Reward } from '../../rules/economy/currencies';
import { type GiftTier, sumRewards, tierRank } from '../progression/rewards';

export interface PumpkinSeed {
  tier: GiftTier;
  reward: Reward;
}

export interface PumpkinRoll {
  /** From common to legendary. */
  seeds: PumpkinSeed[];
  total: Reward;
  lucky: boolean;
}

type Weights<Item> = readonly (readonly [Item, weight: number])[];

const LUCKY_AT = 6;
// biome-ignore format: pairs in one line
const SEED_COUNTS: Weights<number> = [[3, 30], [4, 26], [5, 20], [6, 13], [7, 8], [8, 3]];
// biome-ignore format: pairs in one line
const TIER_ODDS: Weights<GiftTier> = [['common', 0.72], ['rare', 0.2], ['epic', 0.07], ['legendary', 0.01]];

// biome-ignore format: a row for each tier
const REWARDS: Record<GiftTier, readonly Reward[]> = {
  common: [{ coins: 1000, gems: 4 }, { coins: 900, dna: 22 }, { coins: 800, gems: 12 }, { coins: 1200 }],
  rare: [{ coins: 2400 }, { coins: 2000, gems: 30 }, { coins: 1800, dna: 90 }],
  epic: [{ coins: 7500, gems: 70 }, { coins: 6500, dna: 220 }],
  legendary: [{ coins: 34000, gems: 300 }],
};

/** One draw for the count, then two for every seed. */
export function rollPumpkin(chance: Random): PumpkinRoll {
  const seeds = Array.from({ length: pickByWeight(SEED_COUNTS, chance) }, (): PumpkinSeed => {
    const tier = pickByWeight(TIER_ODDS, chance);
    return { tier, reward: { ...pickOne(chance, REWARDS[tier]) } };
  });
  seeds.sort((one, other) => tierRank(one.tier) - tierRank(other.tier));
  return { seeds, total: sumRewards(seeds.map(({ reward }) => reward)), lucky: seeds.length >= LUCKY_AT };
}

function pickByWeight<Item>(weights: Weights<Item>, chance: Random): Item {
  let left = chance() * weights.reduce((sum, [, weight]) => sum + weight, 0);
  for (const [item, weight] of weights) {
    left -= weight;
    if (left < 0) return item;
  }
  return weights[weights.length - 1][0];
}
