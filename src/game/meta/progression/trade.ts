// The daily currency trade: three offers a day, the same on every device. Its days are those of UTC.
import { pickOne, shuffled } from '../../core/chance';
import { randomStream } from '../../core/rng';
import { DAY_MS } from '../../core/time-units';
import { CURRENCIES, type Currency } from '../../rules/economy/currencies';
import type { Wallet } from './rewards';

/** Gems are never given away. */
type Payment = Exclude<Currency, 'gems'>;

export interface TradeOffer {
  /** Valid only on the day it names. */
  id: string;
  give: Payment;
  giveAmt: number;
  get: Currency;
  getAmt: number;
  pct: number;
}

/** What each currency can be had for; where there are two, the days take turns. */
const SOURCES: Record<Currency, readonly Payment[]> = {
  gems: ['coins', 'dna'],
  coins: ['dna'],
  dna: ['coins'],
};
const WORTH_IN_COINS: Record<Currency, number> = { coins: 1, gems: 50, dna: 15 };
const RATES_IN_PERCENT = [80, 83, 86];
const LOTS: Record<Payment, readonly number[]> = { coins: [1000, 2500, 5000], dna: [100, 250, 500] };
const ROUNDING_STEPS = [
  { from: 10_000, step: 500 },
  { from: 1000, step: 50 },
  { from: 200, step: 10 },
  { from: 50, step: 5 },
];
const SEED = { spread: 2654435761, salt: 1592621779 };

export function dailyOffers(now: number): TradeOffer[] {
  const day = Math.floor(now / DAY_MS);
  const chance = randomStream(((day * SEED.spread) % 2 ** 32) ^ SEED.salt);
  const offers = CURRENCIES.map((get): TradeOffer => {
    const give = SOURCES[get][Math.abs(day) % SOURCES[get].length];
    const giveAmt = pickOne(chance, LOTS[give]);
    const pct = pickOne(chance, RATES_IN_PERCENT);
    const worth = Math.floor((giveAmt * WORTH_IN_COINS[give] * pct) / (WORTH_IN_COINS[get] * 100));
    return { id: `${day}:${give}>${get}`, give, giveAmt, get, getAmt: niceFloor(worth), pct };
  });
  return shuffled(chance, offers);
}

export function findOffer(id: string, now: number): TradeOffer | undefined {
  return dailyOffers(now).find((offer) => offer.id === id);
}

export function msUntilNewOffers(now: number): number {
  return DAY_MS - (now % DAY_MS);
}

export function missingFor(wallet: Wallet, { give, giveAmt }: TradeOffer): number {
  return Math.max(0, giveAmt - wallet[give]);
}

/** False, and no change, when the wallet is short. An offer can be taken any number of times. */
export function applyTrade(wallet: Wallet, offer: TradeOffer): boolean {
  if (missingFor(wallet, offer) > 0) return false;
  wallet[offer.give] -= offer.giveAmt;
  wallet[offer.get] += offer.getAmt;
  return true;
}

function niceFloor(amount: number): number {
  const step = ROUNDING_STEPS.find(({ from }) => amount >= from)?.step ?? 1;
  return Math.floor(amount / step) * step;
}
