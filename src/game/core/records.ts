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
