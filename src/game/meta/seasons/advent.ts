// The calendar of December 2026 and the Thanksgiving gift before it. Days are those of the device's calendar.
import { DAY_MS } from '../../core/time-units';
import type { SpeciesId } from '../../rules/creatures';
import type { SaveRecord } from '../save-record';
import type { PassReward } from './pass-rewards';
import { seasonTwoActive, seasonTwoLive } from './season-two';

type DoorState = 'opened' | 'ready' | 'locked' | 'closed';

const ADVENT_DOORS = 31;
const WHEEL_SLOTS = 8;
export const ADVENT_NO_SPECIES: readonly SpeciesId[] = ['emberveil'];
export const THANKS_REWARD: PassReward = { gems: 100, coins: 2000 };
/** What the Christmas door holds on any day but its own. */
export const ADVENT_25_LATE: PassReward = { egg: 'epic', frame: 'lantern', gems: 600, coins: 10000 };

export const CHRISTMAS = 25;
/** November 26 to 29, as days before December 1. */
const THANKS_DAYS = { from: -5, to: -2 };

const HUGE_DOORS: Partial<Record<number, PassReward>> = {
  1: { egg: 'rare', gems: 500, coins: 8000 },
  15: { creature: 'epic', gems: 600, coins: 10000 },
  24: { egg: 'epic', gems: 800, coins: 12000 },
  25: { wheel: 'prismatic', frame: 'lantern' },
  31: { creature: 'legend', gems: 1000, coins: 15000, dna: 500 },
};

/** The other doors take these in turn. */
const PLAIN_DOORS: readonly PassReward[] = [
  { gems: 200, coins: 3000 },
  { gems: 250, dna: 300 },
  { gems: 300, coins: 5000 },
  { gems: 400, dna: 400 },
];

export const DOORS = Array.from({ length: ADVENT_DOORS }, (_, index) => index + 1);
const plainDoors = DOORS.filter((door) => !adventHuge(door));

/** Door 1 comes first. */
export const ADVENT: readonly PassReward[] = DOORS.map(
  (door) => HUGE_DOORS[door] ?? PLAIN_DOORS[plainDoors.indexOf(door) % PLAIN_DOORS.length],
);

/** 0 on December 1. Rounded, because a day on which the clocks change is not 24 hours long. */
export function adventDay(now: number): number {
  const midnight = new Date(now).setHours(0, 0, 0, 0);
  return Math.round((midnight - new Date(2026, 11, 1).getTime()) / DAY_MS);
}

export function adventOpen(now: number): boolean {
  return adventDay(now) >= 0 && adventDay(now) < ADVENT_DOORS;
}

export function thanksOpen(now: number): boolean {
  return adventDay(now) >= THANKS_DAYS.from && adventDay(now) <= THANKS_DAYS.to;
}

/** A missed door stays ready until the year ends. */
export function adventState(now: number, opened: readonly number[], door: number): DoorState {
  if (opened.includes(door)) return 'opened';
  if (!DOORS.includes(door) || adventDay(now) >= ADVENT_DOORS) return 'closed';
  return door - 1 <= adventDay(now) ? 'ready' : 'locked';
}

export function adventClaimable(now: number, opened: readonly number[] = []): number[] {
  return DOORS.filter((door) => adventState(now, opened, door) === 'ready');
}

export function thanksReady({ s2 }: SaveRecord, now: number): boolean {
  return thanksOpen(now) && !s2?.thanks;
}

/** How many doors and gifts can be opened now. */
export function giftsReady(save: SaveRecord, now: number): number {
  if (!seasonTwoActive(now) || !seasonTwoLive(now)) return 0;
  return adventClaimable(now, save.s2?.advent).length + Number(thanksReady(save, now));
}

export function adventHuge(door: number): boolean {
  return HUGE_DOORS[door] !== undefined;
}

/** Undefined for a number that is no door. */
export function adventReward(door: number, now: number): PassReward | undefined {
  return door === CHRISTMAS && adventDay(now) !== CHRISTMAS - 1 ? ADVENT_25_LATE : ADVENT[door - 1];
}

/** Different species in the wheel's slots, and the index of the slot that wins. */
export function adventWheel(
  species: readonly SpeciesId[],
  chance: () => number,
): { slots: SpeciesId[]; win: number } {
  const left = species.filter((sp) => !ADVENT_NO_SPECIES.includes(sp));
  const slots: SpeciesId[] = [];
  while (slots.length < WHEEL_SLOTS && left.length) {
    slots.push(...left.splice(Math.floor(chance() * left.length), 1));
  }
  return { slots, win: Math.floor(chance() * slots.length) };
}
