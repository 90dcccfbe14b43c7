// Turning time into stored goods. Whatever changes a facility's rate settles it first, so no hour is paid wrongly.
import type { Random } from '../../core/chance';
import { isOwnKey } from '../../core/own';
import { HOUR_MS } from '../../core/time-units';
import { gainCreatureXp } from '../../rules/economy';
import { SANCTUARY_BONUS_CAPS } from '../../rules/growth';
import type { Facility } from '../save/parts/sanctuary';
import type { SaveRecord } from '../save-record';
import { COSTS, producing } from './catalogue';
import { facilityRates, hqMult, RATES, storageHours, type WorkerRates } from './rates';
import { addGoods, facilitiesOf, GOODS, type Goods, noGoods } from './records';

/** One worker's share. The goods include what it has found. */
export interface YieldRow extends Goods {
  uid: string;
  multiplier: number;
  found?: Goods;
  /** Per cent points gained now. */
  gained?: { atk?: number; hp?: number; magic?: number };
  xp?: number;
  leveled?: boolean;
}

const HP_OF_ATK = 0.75;
const FINDS = { gems: 12, chancePerHour: 0.035, highestChance: 0.25, treasureCoins: 200 };
/** Keeps 0.999… of a coin from being floored away. */
const ROUNDING_SLACK = 1e-9;

/** The hours that settling would add: a full store stops the work. */
export function accrualHours(save: SaveRecord, facility: Facility, now: number): number {
  if (!producing(facility, now)) return 0;
  const passed = (now - (facility.lastCollectMs ?? now)) / HOUR_MS;
  return Math.max(0, Math.min(passed, storageHours(save) - facility.bankHr));
}

/** The hours stored by the fullest facility that has workers. */
export function storageFillHours(save: SaveRecord, now: number): number {
  const fills = facilitiesOf(save)
    .filter((facility) => facility.assignedUids.length > 0 && producing(facility, now))
    .map((facility) => facility.bankHr + accrualHours(save, facility, now));
  return Math.min(storageHours(save), Math.max(0, ...fills));
}

function exactYield(facility: Facility, rates: WorkerRates[], good: keyof Goods, hours: number): number {
  return rates.reduce((sum, worker) => sum + worker[good], 0) * hours + facility.carry[good];
}

/** What collecting now would pay, finds apart. */
export function pendingFor(save: SaveRecord, facility: Facility, now: number): Goods {
  const rates = facilityRates(save, facility, now);
  const hours = accrualHours(save, facility, now);
  const pending = noGoods();
  for (const good of GOODS) {
    pending[good] =
      facility.bank[good] + Math.floor(exactYield(facility, rates, good, hours) + ROUNDING_SLACK);
  }
  return pending;
}

export function pendingTotals(save: SaveRecord, now: number): Goods {
  const totals = noGoods();
  for (const facility of facilitiesOf(save)) {
    if (producing(facility, now)) addGoods(totals, pendingFor(save, facility, now));
  }
  return totals;
}

/** Whole shares by weight; what is left goes to the largest fractions, the earlier first. */
export function splitWhole(total: number, weights: readonly number[]): number[] {
  const sum = weights.reduce((all, weight) => all + weight, 0);
  if (sum <= 0) return weights.map(() => 0);
  const exact = weights.map((weight) => (total * weight) / sum);
  const shares = exact.map(Math.floor);
  const left = total - shares.reduce((all, share) => all + share, 0);
  const byFraction = [...exact.keys()].sort((first, second) => (exact[second] % 1) - (exact[first] % 1));
  for (const index of byFraction.slice(0, left)) shares[index] += 1;
  return shares;
}

/** Credits goods to the rows by what each worker produces. */
export function shareOut(goods: Goods, rows: YieldRow[], rates: WorkerRates[]): void {
  for (const good of GOODS) {
    const shares = splitWhole(
      goods[good],
      rates.map((worker) => worker[good]),
    );
    for (const [index, row] of rows.entries()) row[good] += shares[index];
  }
}

/** Banks the production up to `until` at the given rates. Training, study and XP go straight to the workers. */
export function settle(
  save: SaveRecord,
  facility: Facility,
  until: number,
  chance: Random,
  rates = facilityRates(save, facility, until),
): YieldRow[] {
  const hours = accrualHours(save, facility, until);
  const made = noGoods();
  for (const good of GOODS) {
    const exact = exactYield(facility, rates, good, hours);
    made[good] = Math.floor(exact + ROUNDING_SLACK);
    facility.carry[good] = exact - made[good] < ROUNDING_SLACK ? 0 : exact - made[good];
  }
  const rows = rates.map(
    (worker): YieldRow => ({
      uid: worker.creature.uid,
      multiplier: worker.multiplier,
      ...noGoods(),
      ...(hours > 0 ? sideEarnings(save, facility, worker, hours, chance) : {}),
    }),
  );
  shareOut(made, rows, rates);
  for (const row of rows) {
    if (!row.found) continue;
    addGoods(row, row.found);
    addGoods(made, row.found);
  }
  addGoods(facility.bank, made);
  facility.bankHr += hours;
  if (producing(facility, until)) facility.lastCollectMs = Math.max(until, facility.lastCollectMs ?? until);
  return rows;
}

/** For the notices that say who has gained a level. */
export function leveledUids(rows: readonly YieldRow[]): string[] {
  return rows.filter(({ leveled }) => leveled).map(({ uid }) => uid);
}

function sideEarnings(
  save: SaveRecord,
  { type, level }: Facility,
  { creature }: WorkerRates,
  hours: number,
  chance: Random,
): Partial<YieldRow> {
  const raise = (stat: keyof typeof SANCTUARY_BONUS_CAPS, rate: number) =>
    raiseBonus(save, creature.uid, stat, rate * hours);
  if (!isOwnKey(COSTS, type)) return {};
  switch (type) {
    case 'hq': {
      const isLucky = chance() < Math.min(FINDS.highestChance, FINDS.chancePerHour * hours);
      return isLucky ? { found: { ...noGoods(), gems: FINDS.gems } } : {};
    }
    case 'explorergate': {
      if (chance() >= RATES.scouting(level) * hours) return {};
      const coins = Math.floor(FINDS.treasureCoins * level * hqMult(save));
      return { found: { coins, dna: 0, gems: FINDS.gems * (1 + Math.floor(chance() * 2)) } };
    }
    case 'training':
      return {
        gained: {
          atk: raise('atk', RATES.training(level)),
          hp: raise('hp', HP_OF_ATK * RATES.training(level)),
        },
      };
    case 'magiclibrary':
      return { gained: { magic: raise('magic', RATES.magic(level)) } };
    case 'habitat': {
      const xp = Math.round(RATES.xp(level) * hours * 100) / 100;
      return { xp, leveled: xp > 0 && gainCreatureXp(creature, xp) };
    }
    case 'research':
    case 'gemshrine':
    case 'prismforge':
    case 'nursery':
      return {};
  }
}

/** Returns the gain, which the cap may have cut. */
function raiseBonus(
  save: SaveRecord,
  uid: string,
  stat: keyof typeof SANCTUARY_BONUS_CAPS,
  points: number,
): number {
  const bonus = { atk: 0, hp: 0, magic: 0, ...save.sancBonuses?.[uid] };
  const gain = Math.max(0, Math.min(points, SANCTUARY_BONUS_CAPS[stat] - bonus[stat]));
  bonus[stat] = Math.min(SANCTUARY_BONUS_CAPS[stat], bonus[stat] + gain);
  save.sancBonuses = { ...save.sancBonuses, [uid]: bonus };
  return gain;
}
