// Sums of rewards, and the four tiers in which gifts and reveals come.
import { CURRENCIES, type Currency, type Reward } from '../../rules/economy/currencies';

/** From plain to best. */
export const GIFT_TIERS = ['common', 'rare', 'epic', 'legendary'] as const;
export type GiftTier = (typeof GIFT_TIERS)[number];

const REWARD_KINDS = [...CURRENCIES, 'xp'] as const;
export type RewardKind = (typeof REWARD_KINDS)[number];

export type Wallet = Record<Currency, number>;

export function walletOf({ coins, gems, dna }: Wallet): Wallet {
  return { coins, gems, dna };
}

/** The positive amounts of a reward in whole numbers, in the order coins, gems, DNA, XP. */
export function amountsOf(reward: Reward): { kind: RewardKind; amount: number }[] {
  const amounts = REWARD_KINDS.map((kind) => ({ kind, amount: Math.floor(reward[kind] ?? 0) }));
  return amounts.filter(({ amount }) => amount > 0);
}

/** A new record without empty amounts. */
export function sumRewards(rewards: readonly Reward[]): Reward {
  const total: Reward = {};
  for (const { kind, amount } of rewards.flatMap(amountsOf)) total[kind] = (total[kind] ?? 0) + amount;
  return total;
}

export function tierRank(tier: GiftTier): number {
  return GIFT_TIERS.indexOf(tier);
}

export function bestTier(tiers: readonly GiftTier[]): GiftTier {
  return GIFT_TIERS[Math.max(0, ...tiers.map(tierRank))];
}

/** Creatures and eggs call their best rarity "legend". */
export function tierOfRarity(rarity: 'common' | 'rare' | 'epic' | 'legend'): GiftTier {
  return rarity === 'legend' ? 'legendary' : rarity;
}
