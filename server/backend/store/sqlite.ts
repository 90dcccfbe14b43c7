// The store of one machine. Transactions run one after another. A commit only writes to SQLite's log, and is answered once
// that is on disk: `log.ts` flushes it for all who wait, while the event loop goes on.
import { setImmediate } from 'node:timers';
import Database from 'libsql';
import { attempt } from '../../../src/game/core/report';
import type { Driver, Notice, Sql, SqlValue } from './driver';
import { CHECKPOINT, FULL_LOG_BYTES, Log } from './log';

interface Waiting {
  /** Gives what is to be done once the batch is on disk. */
  run(topics: Set<string>): Promise<() => void>;
  reject(error: unknown): void;
}

const SET_UP = [
  'PRAGMA busy_timeout = 5000',
  'PRAGMA journal_mode = WAL',
  // What SQLite would do within a commit is left to `log.ts`.
  'PRAGMA synchronous = NORMAL',
  'PRAGMA wal_autocheckpoint = 0',
  `PRAGMA journal_size_limit = ${FULL_LOG_BYTES}`,
  'PRAGMA cache_size = -16000',
  // The process before may have ended because a flush had failed. So what is in the log is written once more.
  CHECKPOINT,
];
/** Keeps the event loop turning for those who only read. */
const LARGEST_BATCH = 64;
const LONGEST_BATCH_MS = 10;
const LOOK_FOR_OTHER_WRITERS_MS = 1000;

export const IN_MEMORY = ':memory:';

export function openSqlite(file: string): Driver {
  const database = new Database(file);
  for (const statement of SET_UP) database.exec(statement);
  const run = statementRunner(database);
  const waiting: Waiting[] = [];
  let listener = (_notice: Notice) => {};
  let batch: Promise<void> | undefined;
  let isBatchDue = false;
  let isPaused = false;
  let isClosed = false;
  const log =
    file === IN_MEMORY
      ? undefined
      : new Log(file, (isNowPaused) => {
          isPaused = isNowPaused;
          scheduleBatch();
        });
  /** The topics of what is committed, and not yet on disk. */
  const unsafe = new Map<Set<string>, Promise<void>>();

  const sqlInBatch: Sql = async (statement, values) => run(statement, values);
  // It sees what others have committed before that is on disk: whoever only reads must not wait for a slow one. If the power
  // goes off in that moment, every page has lost its server, and reads anew when it is back.
  const sql: Sql = async (statement, values) => {
    while (batch) await batch;
    if (isClosed) throw new Error('The store is closed');
    return run(statement, values);
  };

  function scheduleBatch(): void {
    if (isBatchDue || isPaused || !waiting.length) return;
    isBatchDue = true;
    setImmediate(async () => {
      if (!isPaused) {
        batch = commitTogether().finally(() => {
          batch = undefined;
        });
        await batch;
      }
      isBatchDue = false;
      scheduleBatch();
    });
  }

  async function commitTogether(): Promise<void> {
    const beganAt = performance.now();
    const transactions = waiting.splice(0, 1);
    const isLong = () =>
      transactions.length === LARGEST_BATCH || performance.now() - beganAt > LONGEST_BATCH_MS;
    const topics = new Set<string>();
    const answers: (() => void)[] = [];
    try {
      if (isClosed) throw new Error('The store is closed');
      run('BEGIN IMMEDIATE');
      for (const transaction of transactions) {
        answers.push(await transaction.run(topics));
        if (!isLong()) transactions.push(...waiting.splice(0, 1));
      }
      run('COMMIT');
    } catch (error) {
      if (!isClosed && database.inTransaction) attempt('store.rollback', () => run('ROLLBACK'));
      for (const { reject } of transactions) reject(error);
      return;
    }
    const onDisk = log?.flush() ?? Promise.resolve();
    unsafe.set(topics, onDisk);
    void onDisk.then(() => {
      unsafe.delete(topics);
      listener([...topics]);
      for (const answer of answers) answer();
    });
  }

  const endLookOut = lookOutForOtherWriters(
    () => run<{ data_version: number }>('PRAGMA data_version')[0].data_version,
    () => listener('everything'),
  );

  /** Its failure is its own: the others of its batch are still committed. */
  async function runAlone(work: () => Promise<() => void>, reject: (error: unknown) => void) {
    run('SAVEPOINT one');
    try {
      return await work();
    } catch (error) {
      run('ROLLBACK TO one');
      return () => reject(error);
    } finally {
      run('RELEASE one');
    }
  }

  return {
    textType: 'TEXT',
    sql,
    transaction: (_locks, work) =>
      new Promise((resolve, reject) => {
        const answer = async (topics: Set<string>) => {
          const result = await work(sqlInBatch, topics);
          return () => resolve(result);
        };
        waiting.push({ run: (topics) => runAlone(() => answer(topics), reject), reject });
        scheduleBatch();
      }),
    // They run one after another.
    untilOthersEnd: async () => {},
    async untilOnDisk(topics) {
      const touching = [...unsafe].filter(([touched]) => topics.some((topic) => touched.has(topic)));
      await Promise.all(touching.map(([, onDisk]) => onDisk));
    },
    onNotice(newListener) {
      listener = newListener;
    },
    backUp: async (target) => void (await sql('VACUUM INTO ?', [target])),
    async close() {
      endLookOut();
      while (batch) await batch;
      if (isClosed) return;
      isClosed = true;
      await log?.close();
      database.close();
    },
  };
}

/** The operator's command is another process, and cannot tell this one what it has changed. */
function lookOutForOtherWriters(dataVersion: () => number, onChange: () => void): () => void {
  let knownVersion = dataVersion();
  const look = setInterval(() => {
    const version = attempt('store.version', dataVersion) ?? knownVersion;
    if (version !== knownVersion) onChange();
    knownVersion = version;
  }, LOOK_FOR_OTHER_WRITERS_MS).unref();
  return () => clearInterval(look);
}

/** Prepares each statement once. */
function statementRunner(database: Database.Database) {
  const prepared = new Map<string, Database.Statement<unknown[]>>();
  return <Row>(text: string, values: readonly SqlValue[] = []): Row[] => {
    if (!values.every(isBindable)) throw new Error('Only text, finite numbers and null may be bound');
    const statement = prepared.get(text) ?? database.prepare(text);
    prepared.set(text, statement);
    // Half as dear as a list, and most reads are of one row.
    if (text.endsWith('LIMIT 1')) return [statement.get(values)].filter(Boolean) as Row[];
    if (/^(SELECT|PRAGMA)/.test(text)) return statement.all(values) as Row[];
    statement.run(values);
    return [];
  };
}

function isBindable(value: unknown): boolean {
  return value === null || typeof value === 'string' || Number.isFinite(value);
}
