// The timeline of the showcase, in milliseconds from the start. Peers count on it being the same everywhere.
import { clamp } from '../../../../game/core/numbers';
import type { CardIntroKind } from '../types';

export interface ShowcasePlan {
  perCard: number;
  spotStart: number;
  finalAt: number;
  exitAt: number;
  end: number;
}

export const FLY_OUT = { ms: 280, stagger: 22, rest: 20 };

const WHOLE_MS = 6000;
const HOLD_MS = 600;
const BUDGET = { least: 2400, most: 3600 };
const PER_CARD = { least: 240, most: 1600, local: 1600 };
const BEFORE_SPOT_MS = { moving: 150, still: 300 };

/**
 * Ten solo cards arrive by 2615, which leaves 2265 of the 6000, raised to the least budget of
 * 2400: 240 for each card, the final at 5165, the exit at 5765 and the end at 6285.
 */
export function showcasePlan(kind: CardIntroKind, sizes: readonly number[], isStill: boolean): ShowcasePlan {
  const count = sizes.reduce((sum, size) => sum + size, 0);
  const arrival = arrivalMs(kind, sizes, count);
  const budget = clamp(WHOLE_MS - arrival - HOLD_MS - flyOutMs(count), BUDGET.least, BUDGET.most);
  const moving = Math.round(clamp(budget / count, PER_CARD.least, PER_CARD.most));
  const finalAt = arrival + BEFORE_SPOT_MS.moving + count * moving;
  // Still cards need no arrival, so they share the time from about 300 on: 487 each in the
  // example. `finalAt` and all after it stay the same, so both kinds of player finish together.
  const perCard = isStill ? Math.round((finalAt - BEFORE_SPOT_MS.still) / count) : moving;
  const exitAt = finalAt + HOLD_MS;
  return { perCard, spotStart: finalAt - count * perCard, finalAt, exitAt, end: exitAt + flyOutMs(count) };
}

export function flyOutMs(count: number): number {
  return FLY_OUT.ms + FLY_OUT.stagger * count + FLY_OUT.rest;
}

/** Where the player's own card goes first, it gets longer, and the others share what is left. */
export function spotTimes(perCard: number, locals: number, others: number): { local: number; other: number } {
  if (!locals || !others) return { local: perCard, other: perCard };
  const total = (locals + others) * perCard;
  // At 400 per card with one local and five others, the total of 2400 becomes 800 for the local
  // and 320 for each other. The last limit keeps 240 for each of the others.
  const local = Math.min(PER_CARD.local, 2 * perCard, total - PER_CARD.least * others);
  return { local, other: (total - locals * local) / others };
}

function arrivalMs(kind: CardIntroKind, sizes: readonly number[], count: number): number {
  // These sums repeat the pace and rest times of the entrances and have to change with them.
  if (kind === 'solo' || kind === 'found') return (count - 1) * 50 + 540 + (count - 1) * 105 + 680;
  if (kind === 'versus') return (Math.max(...sizes) - 1) * 70 + 420 + 220;
  return (sizes.length - 1) * 75 + 340 + (count - 1) * 36 + 620;
}
