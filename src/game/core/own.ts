// Table look-ups for ids from outside (an address, a save, a peer): "constructor" must find nothing.

export function isOwnKey<Table extends object>(table: Table, id: unknown): id is keyof Table & string {
  return typeof id === 'string' && Object.hasOwn(table, id);
}

export function own<Table extends object>(table: Table, id: unknown): Table[keyof Table] | undefined {
  const key = typeof id === 'number' ? String(id) : id;
  return isOwnKey(table, key) ? table[key] : undefined;
}
