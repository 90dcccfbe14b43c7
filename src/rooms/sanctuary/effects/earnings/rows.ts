// What each worker has brought in while the player was away, and what was rare about it. Reads only.
import { S } from '../../../../base/save';
import { creatureOf } from '../../../../game/meta/collection/roster';
import type { collectAll, Harvest } from '../../../../game/meta/sanctuary/collecting';
import { islandOf } from '../../../../game/meta/sanctuary/islands';
import type { YieldRow } from '../../../../game/meta/sanctuary/production';
import { elementMult } from '../../../../game/meta/sanctuary/rates';
import { anyGoods, facilityOf, GOODS, type Goods, noGoods } from '../../../../game/meta/sanctuary/records';
import type { CreatureRecord } from '../../../../game/meta/save-record';

/**
 * Derived from what `collectAll` returns on success, so the two cannot drift apart.
 */
export type Earnings = Extract<ReturnType<typeof collectAll>, { ok: true }>;

export interface Earner {
  /** Of the facility. */
  type: string;
  /** Absent for goods that were stored by workers who have left since. */
  worker?: { creature: CreatureRecord; row: YieldRow; isAtHome: boolean };
  goods: Goods;
  /**
   * True for one earner at most, even when several are worth the same.
   */
  isBest: boolean;
}

/**
 * Used only to compare workers, never to pay: 5 DNA weigh as much as 40 coins.
 */
const WORTH: Goods = { coins: 1, dna: 8, gems: 4 };
const MOST_FINDS = 3;

/**
 * Keeps the order of the harvests, with each one's workers before its leftovers. On a tie the
 * first is best. If the list is empty or nobody earned currency, `best` is not above 0 and no one
 * is marked.
 */
export function earnersOf({ harvests }: Pick<Earnings, 'harvests'>): Earner[] {
  const earners = harvests.flatMap((harvest) => [...workersOf(harvest), ...leftOver(harvest)]);
  const best = Math.max(...earners.map(worthOf));
  const first = earners.find((earner) => best > 0 && worthOf(earner) === best);
  return earners.map((earner) => ({ ...earner, isBest: earner === first }));
}

/** The first few workers that came upon something. */
export function findsOf(earners: readonly Earner[]): Earner[] {
  return earners.filter(({ worker }) => worker?.row.found).slice(0, MOST_FINDS);
}

function workersOf({ facId, type, rows }: Harvest): Earner[] {
  const facility = facilityOf(S, facId);
  return rows.flatMap((row) => {
    const creature = creatureOf(S, row.uid);
    // A row whose creature or building can no longer be found is left out of the list.
    if (!creature || !facility) return [];
    const isAtHome = elementMult(creature, islandOf(facility)) > 1;
    const { coins, dna, gems } = row;
    return { type, worker: { creature, row, isAtHome }, goods: { coins, dna, gems }, isBest: false };
  });
}

function leftOver({ type, goods, rows }: Harvest): Earner[] {
  const rest = noGoods();
  // What the store gave beyond the sum of its rows: 107 coins against rows of 60 and 40 leave 7.
  for (const good of GOODS) rest[good] = goods[good] - rows.reduce((sum, row) => sum + row[good], 0);
  return anyGoods(rest) ? [{ type, goods: rest, isBest: false }] : [];
}

function worthOf({ worker, goods }: Earner): number {
  // Leftovers count as 0, so goods without a worker can never be the best.
  return worker ? GOODS.reduce((sum, good) => sum + WORTH[good] * goods[good], 0) : 0;
}
