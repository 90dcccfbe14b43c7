// What a command of the collection answers. A refusal has changed nothing.
import type { Currency, SaveRecord } from '../save-record';

export interface Refusal<Reason extends string> {
  ok: false;
  reason: Reason;
}

export interface Shortfall extends Refusal<'short'> {
  currency: Currency;
  price: number;
}

export function refuse<Reason extends string>(reason: Reason): Refusal<Reason> {
  return { ok: false, reason };
}

/** Takes the price, or says what is lacking and takes nothing. */
export function charge(save: SaveRecord, currency: Currency, price: number): Shortfall | null {
  if (save[currency] < price) return { ok: false, reason: 'short', currency, price };
  save[currency] -= price;
  return null;
}
