// Finding and making the sanctuary's records in the save.
import { type Refusal, refuse } from '../collection/outcome';
import type { Facility, SanctuaryMap, SanctuaryProgress } from '../save/parts/sanctuary';
import type { SaveRecord } from '../save-record';
import type { Price } from './catalogue';
import type { Point } from './shapes';

/** What a facility stores, in the order in which it is settled. */
export const GOODS = ['coins', 'dna', 'gems'] as const;
/**
 * Follows the list above, so a new good becomes a required key wherever goods are built.
 */
export type Goods = Record<(typeof GOODS)[number], number>;

/**
 * Gives a new object each time, because `addGoods` writes into its first argument.
 */
export function noGoods(): Goods {
  return { coins: 0, dna: 0, gems: 0 };
}

export function addGoods(total: Goods, more: Goods): void {
  for (const good of GOODS) total[good] += more[good];
}

export function anyGoods(goods: Goods): boolean {
  return GOODS.some((good) => goods[good] > 0);
}

/**
 * Attaches an empty record when there is none, so code that only looks should read
 * `save.sanctuary` instead.
 */
export function progressOf(save: SaveRecord): SanctuaryProgress {
  save.sanctuary ??= { lastVisitMs: 0 };
  return save.sanctuary;
}

/**
 * The live list of the map. Without a map it is a loose empty array, and pushing to it would not
 * reach the save.
 */
export function facilitiesOf(save: SaveRecord): Facility[] {
  return save.sancMap?.facilities ?? [];
}

export function facilityOf(save: SaveRecord, id: number): Facility | undefined {
  return facilitiesOf(save).find((facility) => facility.id === id);
}

/**
 * Checks neither room nor price. `fields` may replace any default, but never the id or the
 * position, which are spread last.
 */
export function addFacility(
  map: SanctuaryMap,
  type: string,
  { x, y }: Point,
  fields: Partial<Facility> = {},
): Facility {
  const empty = { assignedUids: [], carry: noGoods(), bank: noGoods(), bankHr: 0 };
  const facility = {
    type,
    level: 1,
    constructEnd: null,
    builtAt: 0,
    ...empty,
    ...fields,
    id: map.nextFacId,
    x,
    y,
  };
  map.nextFacId += 1;
  map.facilities.push(facility);
  return facility;
}

/** Takes both currencies, or neither. */
export function pay(save: SaveRecord, cost: Price): (Refusal<'funds'> & { cost: Price }) | null {
  // Both balances are compared before either is touched. Null means paid.
  if (save.coins < cost.coins || save.dna < cost.dna) return { ...refuse('funds'), cost };
  save.coins -= cost.coins;
  save.dna -= cost.dna;
  return null;
}
