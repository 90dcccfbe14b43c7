// What a creature costs in gems, and what an egg is worth when there is no room for it.
import { own } from '../../core/own';
import { type Rarity, SPECIES } from '../creatures';
import type { Reward } from './currencies';

const GEM_PRICE: Record<Rarity, number> = { common: 400, rare: 900, epic: 1400, legend: 2500 };

const EGG_FALLBACK: Record<Rarity, Reward> = {
  common: { coins: 150 },
  rare: { coins: 300, gems: 35 },
  epic: { coins: 600, gems: 70 },
  legend: { coins: 1200, gems: 145 },
};

export function creatureGemPrice(sp: string): number {
  return GEM_PRICE[own(SPECIES, sp)?.rarity ?? 'common'];
}

/** Paid in place of an egg while the egg slots are full; a fresh record each time. */
export function eggFullFallback(rarity: string): Reward {
  return { ...(own(EGG_FALLBACK, rarity) ?? EGG_FALLBACK.common) };
}
