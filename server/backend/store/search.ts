// A search of the table as SQL, and the topics by which a commit tells the searches that it may have changed.
import type { SqlValue } from './driver';
import { FILING } from './filing';
import { type Place, placeOf, type StoredKind } from './kinds';

/** Every search is answered by an index: by its ids, by its owner, by a label, or by the collection alone. */
export interface Search<Of extends StoredKind = StoredKind> {
  kind: Of;
  /** The ids that lead to the collection. */
  within?: readonly string[];
  ids?: readonly string[];
  /** Searches all collections of the kind, the last written first. */
  owner?: string;
  index?: {
    column: 'a' | 'b';
    label: string;
    order: 'ASC' | 'DESC';
    above?: number;
    /** For numbers that are times: only the latest. */
    lastMs?: number;
    below?: number;
    /** The last row of the page before. */
    after?: { id: string; value: number };
  };
}

/** The columns by which a row is found. */
export interface Whereabouts extends Place {
  kind: StoredKind;
  owner: string | null;
  label_a: string | null;
  label_b: string | null;
}

export const WHEREABOUTS = 'collection, id, kind, owner, label_a, label_b';
export const IS_ALIVE = '(expires_at IS NULL OR expires_at > ?)';

type Condition = [sql: string, ...values: SqlValue[]];

export function whereOf(search: Search, now: number): { where: string; values: SqlValue[] } {
  const conditions = [...conditionsOf(search, now)];
  return {
    where: conditions.map(([sql]) => sql).join(' AND '),
    values: conditions.flatMap(([, ...values]) => values),
  };
}

export function orderOf({ owner, index }: Search): string {
  if (owner !== undefined) return 'written_at DESC, id';
  return index ? `number_${index.column} ${index.order}, id ${index.order}` : 'id';
}

export function topicsOfSearch(search: Search): string[] {
  const { kind, ids, owner, index } = search;
  if (owner !== undefined) return [`${kind} of ${owner}`];
  const collection = collectionOf(search);
  if (ids) return ids.map((id) => `${collection}/${id}`);
  return [index ? `${collection}//${index.column}/${index.label}` : collection];
}

export function topicsOfRow({ collection, id, kind, owner, label_a, label_b }: Whereabouts): string[] {
  const topics = [`${collection}/${id}`, collection];
  if (owner !== null) topics.push(`${kind} of ${owner}`);
  if (label_a !== null) topics.push(`${collection}//a/${label_a}`);
  if (label_b !== null) topics.push(`${collection}//b/${label_b}`);
  return topics;
}

function collectionOf({ kind, within = [] }: Search): string {
  return placeOf({ kind, ids: within }).collection;
}

function* conditionsOf(search: Search, now: number): Generator<Condition> {
  const { kind, ids, owner, index } = search;
  if (owner !== undefined) yield ['owner = ? AND kind = ?', owner, kind];
  else if (ids?.length) yield placesOf(collectionOf(search), ids);
  else yield ids ? ['FALSE'] : ['collection = ?', collectionOf(search)];
  // Where nothing expires, an index answers alone.
  if (FILING[kind].lifeMs) yield [IS_ALIVE, now];
  if (!index) return;
  const { column, label, order, above, lastMs, below, after } = index;
  yield [`label_${column} = ?`, label];
  if (above !== undefined) yield [`number_${column} > ?`, above];
  if (lastMs !== undefined) yield [`number_${column} > ?`, now - lastMs];
  if (below !== undefined) yield [`number_${column} < ?`, below];
  if (after) yield [`(number_${column}, id) ${order === 'ASC' ? '>' : '<'} (?, ?)`, after.value, after.id];
}

/** Each by its whole path: PostgreSQL takes a collection to be as short as most are, and would read through all users. */
function placesOf(collection: string, ids: readonly string[]): Condition {
  const places = ids.map(() => '(collection = ? AND id = ?)').join(' OR ');
  return [`(${places})`, ...ids.flatMap((id) => [collection, id])];
}
