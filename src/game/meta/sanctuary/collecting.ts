// Emptying the stores into the wallet.

import type { Random } from '../../core/chance';
import { clamp } from '../../core/numbers';
import { setFields } from '../../core/records';
import { HOUR_MS, MINUTE_MS } from '../../core/time-units';
import { grant } from '../../rules/economy';
import { charge, refuse } from '../collection/outcome';
import { bumpStat } from '../progression/stats';
import type { Facility } from '../save/parts/sanctuary';
import type { SaveRecord } from '../save-record';
import { isHiddenType, producing } from './catalogue';
import { resolveConstruction } from './construction';
import { leveledUids, settle, shareOut, type YieldRow } from './production';
import { facilityRates, storageHours } from './rates';
import { addGoods, anyGoods, facilitiesOf, facilityOf, type Goods, noGoods, progressOf } from './records';
import { localDay, newStreak, streakBonus, updateStreak } from './work-streak';
import { sanctuaryWorkerUids } from './workers';

/** What one facility paid. Goods without rows were banked by workers who have left. */
export interface Harvest {
  facId: number;
  type: string;
  goods: Goods;
  /**
   * The stored hours as they stood before the store was reset.
   */
  hours: number;
  rows: YieldRow[];
}

/**
 * A collection counts for the stat from half a stored hour on, and at most once in 30 minutes.
 */
const COUNTED = { fromHours: 0.5, pauseMs: 30 * MINUTE_MS };

/**
 * A facility still in its first build yields no harvest, so its hours read as 0 and the collection
 * is not counted.
 */
export function collectFacility(save: SaveRecord, id: number, now: number, chance: Random) {
  const facility = facilityOf(save, id);
  if (!facility) return refuse('missing');
  const collected = collect(save, [facility], now, chance);
  countCollection(save, collected.totals, collected.harvests[0]?.hours ?? 0, now);
  return collected;
}

export function collectAll(save: SaveRecord, now: number, chance: Random) {
  if (!save.sancMap) return refuse('missing');
  const collected = collect(save, facilitiesOf(save), now, chance);
  // The leading 0 covers the case where no harvest passes the filter: `Math.max` of nothing would
  // be -Infinity.
  const longest = (counts: (harvest: Harvest) => unknown) =>
    Math.max(0, ...collected.harvests.filter(counts).map(({ hours }) => hours));
  // Only facilities that have workers assigned count here, unlike the price of doubling below.
  const effHr = longest(({ facId }) => facilityOf(save, facId)?.assignedUids.length);
  const progress = progressOf(save);
  // Measured before `lastVisitMs` moves on. A first visit, with 0 stored, gives 0 hours, and so
  // does a clock that was set back.
  const elapsedHr = Math.max(0, now - (progress.lastVisitMs || now)) / HOUR_MS;
  progress.lastVisitMs = Math.max(now, progress.lastVisitMs);
  countCollection(save, collected.totals, effHr, now);
  // By every store that paid, staffed or not: recalling the workers first must not make doubling cheap.
  const doublePrice = doubleCost(longest(({ goods }) => anyGoods(goods)));
  return { ...collected, elapsedHr, effHr, capHr: storageHours(save), doublePrice };
}

/** The gems that double so many stored hours. */
function doubleCost(hours: number): number {
  // Four gems an hour within bounds: 3 hours cost 12, 1 hour is raised from 4 to 5, and from 15
  // hours on the price stays at 60.
  return clamp(Math.round(4 * hours), 5, 60);
}

/** Pays once more what `collectAll` has paid. Whoever offers this sees to it that it happens once. */
export function doubleHarvest(
  save: SaveRecord,
  { totals, doublePrice }: { totals: Goods; doublePrice: number },
) {
  // Charged first, so a refused payment returns before anything is granted.
  const unpaid = charge(save, 'gems', doublePrice);
  if (unpaid) return unpaid;
  grant(save, totals);
  return { ok: true } as const;
}

/**
 * Construction is resolved before `producing` is asked about each facility. The harvests are
 * summed and granted once, after the loop, and the creatures that gained a level while settling
 * join the `leveled` list that construction returned.
 */
function collect(save: SaveRecord, facilities: Facility[], now: number, chance: Random) {
  const news = resolveConstruction(save, now, chance);
  const streak = tickStreak(save, now);
  const totals = noGoods();
  const harvests: Harvest[] = [];
  for (const facility of facilities.filter((each) => producing(each, now))) {
    const harvest = emptyStore(save, facility, now, chance);
    addGoods(totals, harvest.goods);
    news.leveled.push(...leveledUids(harvest.rows));
    harvests.push(harvest);
  }
  grant(save, totals);
  if (totals.dna > 0) bumpStat(save, 'sancDnaEarned', totals.dna);
  return { ok: true, totals, harvests, streak, ...news } as const;
}

function emptyStore(save: SaveRecord, facility: Facility, now: number, chance: Random): Harvest {
  // Copied before `settle` runs, so that `shareOut` gets what was banked earlier apart from the
  // new rows.
  const bankedEarlier = { ...facility.bank };
  const rates = facilityRates(save, facility, now);
  const rows = settle(save, facility, now, chance, rates);
  shareOut(bankedEarlier, rows, rates);
  // Read after `settle` but before the reset; taken any later, the harvest would report an empty
  // bank and 0 hours.
  const { id, type, bank, bankHr } = facility;
  setFields(facility, { bank: noGoods(), bankHr: 0 });
  // A hidden type still pays its goods, but names no workers.
  return { facId: id, type, goods: bank, hours: bankHr, rows: isHiddenType(type) ? [] : rows };
}

/** Null while nobody works: such a collection neither starts nor breaks a streak. */
function tickStreak(save: SaveRecord, now: number) {
  if (sanctuaryWorkerUids(save).size === 0) return null;
  const progress = progressOf(save);
  progress.streak ??= newStreak();
  const event = updateStreak(progress.streak, localDay(now));
  // Day and bonus are read after `updateStreak`, so they belong to the streak as this collection
  // leaves it.
  return { event, day: progress.streak.day, bonus: streakBonus(progress.streak.day) };
}

function countCollection(save: SaveRecord, totals: Goods, hours: number, now: number): void {
  const progress = progressOf(save);
  // Without an earlier count the gap is measured from 0, so the pause does not hold back the first
  // one.
  const since = now - (progress.lastCollectStatMs ?? 0);
  // A negative gap means the clock was set back. It passes, as otherwise nothing would count until
  // the old time was reached again. After a count at 10:00, a collection at 10:20 is skipped and
  // one at 10:30 counts.
  if (!anyGoods(totals) || hours < COUNTED.fromHours || (since >= 0 && since < COUNTED.pauseMs)) return;
  progress.lastCollectStatMs = now;
  bumpStat(save, 'sancCollect');
}
