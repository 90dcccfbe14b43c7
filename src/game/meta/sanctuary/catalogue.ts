// What can be built: the facility types with their levels, worker slots and prices, and the free decorations.
import { pow } from '../../core/exact-math';
import { funFlags } from '../../core/flags';
import { own } from '../../core/own';
import { DAY_MS, MINUTE_MS } from '../../core/time-units';
import type { Facility } from '../save/parts/sanctuary';

export interface Price {
  coins: number;
  dna: number;
}
export interface Cost extends Price {
  ms: number;
}

type Step = readonly [coins: number, dna: number, minutes: number];

const BASE_LADDER: readonly Step[] = [
  [500, 12, 5],
  [1500, 45, 10],
  [4500, 140, 45],
  [11_000, 380, 180],
  [28_000, 850, 600],
  [65_000, 1700, 1440],
];
const HQ_LADDER: readonly Step[] = [
  [0, 0, 0],
  [2000, 40, 10],
  [6000, 120, 60],
  [15_000, 300, 240],
  [35_000, 700, 720],
];

/** Row 0 builds the facility, row L raises it from level L; so a type has as many levels as rows. */
export const COSTS = {
  hq: HQ_LADDER.map(([coins, dna, minutes]): Cost => ({ coins, dna, ms: minutes * MINUTE_MS })),
  training: scaledLadder(0.9),
  research: scaledLadder(1),
  habitat: scaledLadder(0.8),
  magiclibrary: scaledLadder(0.95),
  gemshrine: scaledLadder(1.2),
  explorergate: scaledLadder(1.1),
  prismforge: scaledLadder(3, 1.2).slice(0, 1),
  nursery: [{ coins: 0, dna: 0, ms: 0 }],
};
export type FacilityType = keyof typeof COSTS;

/** In menu order, with their widths in map units. */
export const DECOR_WIDTHS = {
  sapling: 76,
  bush: 66,
  flowerbed: 74,
  pond: 120,
  lantern: 52,
  totem: 94,
  boulder: 80,
  signpost: 60,
};
export type DecorKind = keyof typeof DECOR_WIDTHS;

function scaledLadder(priceFactor: number, timeFactor = priceFactor): Cost[] {
  const nearest = (value: number, step: number) => Math.round(value / step) * step;
  return BASE_LADDER.map(([coins, dna, minutes]) => ({
    coins: nearest(coins * priceFactor, coins * priceFactor < 5000 ? 50 : 500),
    dna: Math.max(5, nearest(dna * priceFactor, 5)),
    ms: Math.min(DAY_MS, Math.round(minutes * timeFactor) * MINUTE_MS),
  }));
}

export function costFor(type: string, row: number): Cost | null {
  return own(COSTS, type)?.[row] ?? null;
}

export function maxLevel(type: string): number {
  return own(COSTS, type)?.length ?? BASE_LADDER.length;
}

/** What fills the stores that can be seen from outside. The other types serve their workers. */
export const STORES = {
  hq: 'coins',
  research: 'dna',
  gemshrine: 'gems',
  training: null,
  habitat: null,
  magiclibrary: null,
  explorergate: null,
  prismforge: null,
  nursery: null,
} as const satisfies Record<FacilityType, string | null>;

/** A portal employs nobody: it is the door to another screen. */
export function isPortal(type: string): boolean {
  return type === 'prismforge' || type === 'nursery';
}

export function isHiddenType(type: string): boolean {
  return type === 'magiclibrary' && !funFlags.on('specials');
}

export function slotsAt(type: string, level: number): number {
  if (isPortal(type)) return 0;
  return type === 'hq' ? level + 1 : Math.min(4, 1 + Math.ceil(level / 2));
}

/** The gems that finish a wait at once. */
export function skipGems(msLeft: number): number {
  return msLeft > 0 ? Math.max(1, Math.ceil(0.6 * pow(msLeft / MINUTE_MS, 0.7))) : 0;
}

export function constructTotalMs({ type, level, upgrading }: Facility): number {
  return costFor(type, upgrading ? level : 0)?.ms || MINUTE_MS;
}

export function constructMsLeft({ constructEnd }: Facility, now: number): number {
  return Math.max(0, (constructEnd ?? now) - now);
}

/** Only the first build stops production: an upgrading facility works on at its old level. */
export function producing(facility: Facility, now: number): boolean {
  return Boolean(facility.upgrading) || constructMsLeft(facility, now) === 0;
}
