// One transaction of a batch, which the database takes as a single one. It reads at once, and its writes wait until it is done:
// so one that fails leaves nothing behind, and the others go on.
import type { Sql, SqlValue } from '../driver';

/** Statements run in the order in which they are sent. */
export type Send = (statement: string, values?: readonly SqlValue[]) => Promise<unknown[]>;

export type Work = (sql: Sql, topics: Set<string>) => Promise<unknown>;

export interface Run {
  outcome: PromiseSettledResult<unknown>;
  topics: ReadonlySet<string>;
  /** It would have to see what it has written itself, which the others must not see yet. */
  mustBeAlone: boolean;
  sendWrites(): void;
}

const GIVES_ROWS = /^SELECT/;

export async function runInBatch(work: Work, send: Send, isAlone: boolean): Promise<Run> {
  const topics = new Set<string>();
  const writes: Parameters<Send>[] = [];
  let mustBeAlone = false;
  const sendWrites = () => {
    for (const write of writes.splice(0)) void send(...write);
  };
  const sql: Sql = async <Row>(statement: string, values?: readonly SqlValue[], rows?: 'untouched') => {
    if (!GIVES_ROWS.test(statement)) {
      writes.push([statement, values]);
      return [];
    }
    if (isAlone) sendWrites();
    else if (writes.length && rows !== 'untouched') mustBeAlone = true;
    if (mustBeAlone) throw new Error('This transaction needs one of its own');
    return (await send(statement, values)) as Row[];
  };
  const [outcome] = await Promise.allSettled([work(sql, topics)]);
  return { outcome, topics, mustBeAlone, sendWrites };
}
