// The one table, in numbered steps. A step that has been released is never changed: add another. A step only adds what
// older versions can do without (an index, a column that may be empty), for they may still run on the same store.
import type { Driver } from './driver';

const steps = (text: string): string[][] => [
  [
    `CREATE TABLE documents (
      collection ${text} NOT NULL, id ${text} NOT NULL, kind ${text} NOT NULL, version ${text} NOT NULL,
      owner ${text}, other ${text}, written_at DOUBLE PRECISION NOT NULL, expires_at DOUBLE PRECISION,
      label_a ${text}, number_a DOUBLE PRECISION, label_b ${text}, number_b DOUBLE PRECISION,
      body TEXT NOT NULL,
      PRIMARY KEY (collection, id))`,
    'CREATE INDEX by_owner ON documents (owner, kind) WHERE owner IS NOT NULL',
    'CREATE INDEX by_other ON documents (other) WHERE other IS NOT NULL',
    'CREATE INDEX by_expiry ON documents (expires_at) WHERE expires_at IS NOT NULL',
    'CREATE INDEX by_a ON documents (collection, label_a, number_a, id) WHERE label_a IS NOT NULL',
    'CREATE INDEX by_b ON documents (collection, label_b, number_b, id) WHERE label_b IS NOT NULL',
    `INSERT INTO documents (collection, id, kind, version, written_at, body)
      VALUES ('config', 'chat', 'chatConfig', 'first', 0, '{"enabled":true}')`,
  ],
];

export function bringSchemaUpToDate(driver: Driver): Promise<void> {
  const known = steps(driver.textType);
  return driver.transaction(['schema'], async (sql) => {
    await sql('CREATE TABLE IF NOT EXISTS schema_steps (step INTEGER PRIMARY KEY)');
    const done = (await sql('SELECT step FROM schema_steps')).length;
    for (let step = done; step < known.length; step++) {
      for (const statement of known[step]) await sql(statement);
      await sql(`INSERT INTO schema_steps (step) VALUES (${step + 1})`);
    }
  });
}
