// The five events of the hall, and whose turn it is.
import { keysOf } from '../../core/records';
import { DAY_MS } from '../../core/time-units';
import { dayAt, msToNextDay } from '../day-index';

/** In the order of their tiles and of their turns. `art` is a path for `assetUrl`. */
export const EVENT_DEFS = {
  crystalcave: { tint: '#c084fc', art: 'assets/icons/currencies/crystals.webp' },
  coinrush: { tint: '#fbbf24', art: 'assets/icons/currencies/coins.webp' },
  dnalab: { tint: '#86efac', art: 'assets/icons/currencies/dna.webp' },
  mutationshow: { tint: '#b07cff', art: 'assets/mutations/fireball.webp' },
  speedtrial: { tint: '#38bdf8', art: 'assets/icons/ui/stopwatch.webp' },
} as const;

export type EventId = keyof typeof EVENT_DEFS;
export const EVENT_IDS: readonly EventId[] = keysOf(EVENT_DEFS);

const TURN_DAYS = 2;

export function todaysEvent(now: number): EventId {
  if (now < turnsBeginAt()) return 'mutationshow';
  return EVENT_IDS[Math.floor(dayAt(now) / TURN_DAYS) % EVENT_IDS.length];
}

export function daysToNextPick(now: number): number {
  return TURN_DAYS - (Math.abs(dayAt(now)) % TURN_DAYS);
}

export function turnEndsAt(now: number): number {
  return now + msToNextDay(now) + (daysToNextPick(now) - 1) * DAY_MS;
}

/** Until this moment the Mutation Showdown was the event of every day. */
export function turnsBeginAt(): number {
  return new Date(2026, 7, 18).getTime();
}
