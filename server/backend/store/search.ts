// A search of the table as SQL, and the topics by which a commit tells the searches that it may have changed.
import type { SqlValue } from './driver';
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
  const conditions: Condition[] = [...conditionsOf(search), [IS_ALIVE, now]];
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

function* conditionsOf(search: Search): Generator<Condition> {
  const { kind, ids, owner, index } = search;
  yield owner === undefined
    ? ['collection = ?', collectionOf(search)]
    : ['owner = ? AND kind = ?', owner, kind];
  if (ids) yield [`id IN (${ids.map(() => '?').join() || 'NULL'})`, ...ids];
  if (!index) return;
  const { column, label, order, above, below, after } = index;
  yield [`label_${column} = ?`, label];
  if (above !== undefined) yield [`number_${column} > ?`, above];
  if (below !== undefined) yield [`number_${column} < ?`, below];
  if (after) yield [`(number_${column}, id) ${order === 'ASC' ? '>' : '<'} (?, ?)`, after.value, after.id];
}
