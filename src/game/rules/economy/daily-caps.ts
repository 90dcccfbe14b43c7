// Matches that are easy to farm pay less once they have been played often on one local day.
import { isRecord } from '../../core/records';
import { DAY_MS, MINUTE_MS } from '../../core/time-units';
import { CURRENCIES, type Reward } from './currencies';
import { amountOf, type Ledger } from './ledger';

export const RANKED_LOSS_FULL_PER_DAY = 10;
const PARTY_HEIST_FULL_PER_DAY = 5;
const PARTY_HEIST_REPEAT_MULT = 0.25;

/** Counts one more under `key` and returns today's count. `tzOffsetMin` is UTC minus local time. */
export function bumpDaily(save: Ledger, key: string, now: number, tzOffsetMin?: number): number {
  const day = Math.floor((now - amountOf(tzOffsetMin) * MINUTE_MS) / DAY_MS);
  if (save.dailyCaps?.day !== day || !isRecord(save.dailyCaps.counts)) save.dailyCaps = { day, counts: {} };
  const { counts } = save.dailyCaps;
  counts[key] = amountOf(counts[key]) + 1;
  return counts[key];
}

export function rankedLossReward(reward: Reward, countToday: number): Reward {
  if (countToday <= RANKED_LOSS_FULL_PER_DAY) return reward;
  return reward.xp ? { xp: reward.xp } : {};
}

export function partyHeistReward(reward: Reward, countToday: number): Reward {
  if (countToday <= PARTY_HEIST_FULL_PER_DAY) return reward;
  const reduced = { ...reward };
  for (const currency of CURRENCIES) {
    const amount = reward[currency];
    if (amount) reduced[currency] = Math.floor(amount * PARTY_HEIST_REPEAT_MULT);
  }
  return reduced;
}
