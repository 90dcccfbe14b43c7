// Typed walks over our own tables, and the first check on a record from outside.

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** Only for tables that hold exactly the keys of their type. */
export function keysOf<Table extends object>(table: Table): (keyof Table & string)[] {
  return Object.keys(table) as (keyof Table & string)[];
}

export function entriesOf<Table extends object>(table: Table): [keyof Table & string, Table[keyof Table]][] {
  return keysOf(table).map((key) => [key, table[key]]);
}

/** A table with the same keys and each value mapped. */
export function mapValues<Table extends object, Value>(
  table: Table,
  map: (value: Table[keyof Table], key: keyof Table & string) => Value,
): Record<keyof Table, Value> {
  const entries = entriesOf(table).map(([key, value]) => [key, map(value, key)]);
  return Object.fromEntries(entries);
}

/**
 * Writes several fields at once. Unlike `Object.assign` it refuses a field that the record doesn't have, and a value
 * that doesn't belong there.
 */
export function setFields<Item extends object>(
  item: Item,
  fields: Partial<NoInfer<Item>> | null | undefined,
  more?: Partial<NoInfer<Item>> | false,
): Item {
  return Object.assign(item, fields, more);
}

/** Adds fields that the item's type doesn't know. For what others look for on `window`, and for building up a record. */
export function withFields<Item extends object, More extends object>(item: Item, more: More): Item & More {
  return Object.assign(item, more);
}
