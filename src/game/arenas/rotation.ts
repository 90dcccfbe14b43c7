// The map of the day, worked out from the day number alone so that every device agrees without a server.

import { shuffled } from '../core/chance';
import { hashSeed, randomStream } from '../core/rng';
import { DAY_MS } from '../core/time-units';
import { EXTRA, MAPS } from './catalogue';
import type { PoolEntry } from './types';

/** After some 270 years the days start again. */
const DAYS_UNTIL_RESTART = 100_000;
const POOL_WEIGHTS = new Map([['oasis', 0]]);
const LEGACY_IDS = MAPS.map((entry) => entry.id);

/** For development: a map that replaces every daily choice, and pools that take disabled maps too. */
export const mapSwitches: { _forceMap: string | undefined; _allowUnpainted: boolean } = {
  _forceMap: undefined,
  _allowUnpainted: false,
};

export function dayNumber(nowMs: number): number {
  return Math.floor(nowMs / DAY_MS);
}

export function poolFor(tag: string): PoolEntry[] {
  const extras = EXTRA.filter(
    (entry) => (entry.enabled || mapSwitches._allowUnpainted) && entry.tags.includes(tag),
  );
  return [
    ...MAPS.map(({ id, name }) => ({ id, name, legacy: true, w: POOL_WEIGHTS.get(id) ?? 1 })),
    ...extras.map(({ id, name }) => ({ id, name, legacy: false, w: 1 })),
  ].filter((entry) => entry.w > 0);
}

export function dailyMapId(day: number, tag?: string): string {
  const poolTag = tag || 'ffa';
  const ids = poolFor(poolTag)
    .map((entry) => entry.id)
    .sort();
  const seedPrefix = `sdday-${poolTag}|${ids.join(',')}-`;
  return idOfDay(day, ids, seedPrefix, (cycle) => [...cycle.slice(1), ...cycle.slice(0, 1)]);
}

/** The rotation over the five legacy maps. */
export function mapIdForDay(day: number): string {
  const swapFirstTwo = (cycle: string[]) => [...cycle.slice(0, 2).reverse(), ...cycle.slice(2)];
  return idOfDay(day, LEGACY_IDS, 'sdmap-cycle-', swapFirstTwo);
}

export function todayMapId(nowMs: number): string {
  return mapSwitches._forceMap || mapIdForDay(dayNumber(nowMs));
}

/** The legacy map that stands in for a newer one when a peer lacks it. */
export function legacyFallback(id: string): string {
  if (LEGACY_IDS.includes(id)) return id;
  return LEGACY_IDS[hashSeed(`sdfb-${id}`) % LEGACY_IDS.length] ?? id;
}

/** Every id comes once in a cycle, and no cycle begins with the id that the one before ended with. */
function idOfDay(
  day: number,
  ids: readonly string[],
  seedPrefix: string,
  avoidRepeat: (cycle: string[]) => string[],
): string {
  const wholeDay = Number.isFinite(day) ? Math.floor(day) % DAYS_UNTIL_RESTART : 0;
  const cycleIndex = Math.floor(wholeDay / ids.length);
  const draw = (index: number) => shuffled(randomStream(hashSeed(seedPrefix + index)), ids);
  const cycleAt = (index: number): string[] => {
    const cycle = draw(index);
    if (index === 0) return cycle;
    const before = draw(index - 1);
    // Only where it matters how the one before was changed does that take a look at earlier ones.
    const mayRepeat = [before, avoidRepeat(before)].some((order) => order.at(-1) === cycle[0]);
    return mayRepeat && cycleAt(index - 1).at(-1) === cycle[0] ? avoidRepeat(cycle) : cycle;
  };
  const cycle = cycleIndex < 0 ? ids : cycleAt(cycleIndex);
  return cycle[wholeDay - cycleIndex * ids.length] ?? '';
}
