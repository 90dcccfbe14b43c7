// The store of several processes: advisory locks keep their commits apart, and NOTIFY tells each what the others did.
import { execFile } from 'node:child_process';
import { createHash, randomUUID } from 'node:crypto';
import { setTimeout as pause } from 'node:timers/promises';
import { promisify } from 'node:util';
import pg from 'pg';
import { report } from '../../../../src/game/core/report';
import type { Driver, Notice, Sql, SqlValue } from '../driver';
import { type Run, runInBatch, type Send, type Work } from './batch';
import { BatchQueue, type Waiting } from './queue';

const CHANNEL = 'morvalo';
/** By this name an operator finds the listening connection in `pg_stat_activity`. */
export const LISTENER_NAME = 'morvalo-listener';
const CONNECTION = { connectionTimeoutMillis: 5000, query_timeout: 15_000, keepAlive: true };
/** A process that froze in mid-commit must not keep its locks. */
const LONGEST_PAUSE_MS = 15_000;
const POOL = {
  max: 10,
  connectionTimeoutMillis: 15_000,
  idle_in_transaction_session_timeout: LONGEST_PAUSE_MS,
  pipeline: true,
};
/** Another process may hold what one of a batch needs. That one then waits alone, and the others don't. */
const WAIT_BRIEFLY = "SET LOCAL lock_timeout = '1s';";
/** Each transaction holds a lock, or waits for one, from its first statement to its end. */
const RUNNING = `SELECT DISTINCT virtualtransaction AS id FROM pg_locks
  JOIN pg_database ON pg_database.oid = database AND datname = current_database() WHERE locktype = 'advisory'`;
const LOOK_AGAIN_MS = 10;
const LISTEN_AGAIN_MS = 500;
const CHECK_LISTENER_MS = 20_000;
/** PostgreSQL takes 8,000 at most. */
const NOTICE_BYTES = 7000;

interface Asked extends Waiting {
  resolve(result: unknown): void;
  reject(error: unknown): void;
}

interface Reading extends Asked {
  statement: string;
  values?: readonly SqlValue[];
}

interface Transaction extends Asked {
  locks: readonly string[];
  work: Work;
}

export async function openPostgres(connectionString: string): Promise<Driver> {
  const sender = randomUUID();
  let listener = (_notice: Notice) => {};
  const stopListening = await keepListening(connectionString, (payload) => {
    if (payload === undefined) return listener('everything');
    const [from, ...topics] = payload.split('\n');
    if (from !== sender) listener(topics);
  });
  const pool = new pg.Pool({ connectionString, ...CONNECTION, ...POOL });
  pool.on('connect', (client) => client.on('error', (error) => report('store.connection', error)));
  // Without a listener an idle connection's end would be the process's. It is reported above.
  pool.on('error', () => {});
  const readings = new BatchQueue<Reading>(readTogether);
  const transactions = new BatchQueue<Transaction>(carryOut);

  async function readTogether(batch: readonly Reading[]): Promise<Reading[]> {
    try {
      const client = await pool.connect();
      const { send } = pipeline(client);
      const answers = batch.map(({ statement, values }) => send(statement, values));
      for (const [index, { resolve, reject }] of batch.entries()) answers[index].then(resolve, reject);
      const outcomes = await Promise.allSettled(answers);
      client.release(
        outcomes.some((outcome) => outcome.status === 'rejected' && !isRolledBack(outcome.reason)),
      );
    } catch (error) {
      for (const { reject } of batch) reject(error);
    }
    return [];
  }

  /** They share one wait for the disk, and one notice to the other processes. */
  async function carryOut(batch: readonly Transaction[]): Promise<Transaction[]> {
    try {
      const runs = await commitTogether(batch);
      return batch.filter((transaction, index) => !settle(transaction, runs[index]));
    } catch (error) {
      // One of them has failed the others, who must not suffer for it.
      if (batch.length > 1 && isRolledBack(error)) return [...batch];
      for (const { reject } of batch) reject(error);
      return [];
    }
  }

  async function commitTogether(batch: readonly Transaction[]): Promise<Run[]> {
    const client = await pool.connect();
    const { send, allAnswered } = pipeline(client);
    const isAlone = batch.length === 1;
    let isBroken = false;
    try {
      void send(
        `BEGIN; ${isAlone ? '' : WAIT_BRIEFLY} ${lockStatement(batch.flatMap(({ locks }) => locks))}`,
      );
      const runs = await Promise.all(batch.map(({ work }) => runInBatch(work, send, isAlone)));
      const done = runs.filter(({ outcome, mustBeAlone }) => outcome.status === 'fulfilled' && !mustBeAlone);
      const topics = new Set(done.flatMap((run) => [...run.topics]));
      for (const run of done) run.sendWrites();
      const notices = inPayloads(topics).map(
        (payload) => `NOTIFY ${CHANNEL}, ${client.escapeLiteral(sender + payload)};`,
      );
      void send(done.length ? `${notices.join('')} COMMIT` : 'ROLLBACK');
      await allAnswered();
      listener([...topics]);
      return runs;
    } catch (error) {
      await client.query('ROLLBACK').catch(() => {
        isBroken = true;
      });
      throw error;
    } finally {
      client.release(isBroken);
    }
  }

  const sql: Sql = (statement, values) => inQueue(readings, { statement, values });

  async function runningTransactions(): Promise<string[]> {
    return (await sql<{ id: string }>(RUNNING)).map(({ id }) => id);
  }

  return {
    textType: 'TEXT COLLATE "C"',
    sql,
    transaction: (locks, work) => inQueue(transactions, { locks, work }),
    async untilOthersEnd() {
      const giveUpAt = Date.now() + LONGEST_PAUSE_MS;
      let others = await runningTransactions();
      while (others.length && Date.now() < giveUpAt) {
        await pause(LOOK_AGAIN_MS);
        const running = await runningTransactions();
        others = others.filter((id) => running.includes(id));
      }
    },
    // Nobody can read it before.
    untilOnDisk: async () => {},
    onNotice(newListener) {
      listener = newListener;
    },
    backUp: (file) => dump(connectionString, file),
    async close() {
      await Promise.all([stopListening(), pool.end()]);
    },
  };
}

/** All that is asked for in one go leaves in one write. */
function pipeline(client: pg.PoolClient): { send: Send; allAnswered(): Promise<unknown> } {
  const answers: Promise<unknown>[] = [];
  const { stream } = client.connection;
  return {
    send(statement, values) {
      if (!stream.writableCorked) {
        stream.cork();
        process.nextTick(() => stream.uncork());
      }
      const answer = query(client, statement, values).then(({ rows }) => rows);
      // It is heard at the end, when somebody may have given up long since.
      answer.catch(() => {});
      answers.push(answer);
      return answer;
    },
    // The first that failed tells why the others did.
    allAnswered: () => Promise.all(answers),
  };
}

/** With a name of its own a statement is parsed and planned once for each connection. */
const statements = new Map<string, { name: string; text: string }>();

function query(connection: pg.PoolClient, statement: string, values?: readonly SqlValue[]) {
  if (!values) return connection.query(statement);
  let known = statements.get(statement);
  if (!known) {
    let marks = 0;
    known = { name: `s${statements.size}`, text: statement.replaceAll('?', () => `$${++marks}`) };
    statements.set(statement, known);
  }
  return connection.query({ ...known, values: [...values] });
}

/** In sorted order, so that two commits never wait for each other. */
function lockStatement(locks: readonly string[]): string {
  const keys = locks.map((name) => createHash('sha1').update(name).digest().readUIntBE(0, 6));
  const sorted = [...new Set(keys)].sort((one, other) => one - other);
  return `SELECT pg_advisory_xact_lock(key) FROM unnest('{${sorted}}'::bigint[]) AS key`;
}

function inQueue<Item extends Asked, Result>(
  queue: BatchQueue<Item>,
  asked: Omit<Item, 'resolve' | 'reject'>,
): Promise<Result> {
  return new Promise((resolve, reject) => queue.add({ ...asked, resolve, reject } as Item));
}

/** False when it has to run again. */
function settle({ resolve, reject }: Asked, { outcome, mustBeAlone }: Run): boolean {
  if (mustBeAlone) return false;
  if (outcome.status === 'fulfilled') resolve(outcome.value);
  else reject(outcome.reason);
  return true;
}

/** After any other failure nobody knows whether it was committed. */
function isRolledBack(error: unknown): boolean {
  return error instanceof pg.DatabaseError && error.severity === 'ERROR';
}

function inPayloads(topics: Set<string>): string[] {
  const payloads: string[] = [];
  for (const topic of topics) {
    const last = payloads.length - 1;
    if (last >= 0 && Buffer.byteLength(payloads[last] + topic) < NOTICE_BYTES) payloads[last] += `\n${topic}`;
    else payloads.push(`\n${topic}`);
  }
  return payloads;
}

/** `hear` gets each payload, and nothing at all when the connection is back after a gap. */
async function keepListening(
  connectionString: string,
  hear: (payload?: string) => void,
): Promise<() => Promise<void>> {
  let isStopped = false;
  let client: pg.Client;

  async function listen(): Promise<void> {
    const own = new pg.Client({ connectionString, ...CONNECTION, application_name: LISTENER_NAME });
    client = own;
    own.on('error', (error) => report('store.listen', error));
    own.on('notification', ({ payload = '' }) => hear(payload));
    try {
      await own.connect();
      await own.query(`LISTEN ${CHANNEL}`);
    } catch (error) {
      void own.end();
      throw error;
    }
    // A connection that only listens would never notice that it has been cut.
    const check = setInterval(() => own.query('SELECT 1').catch(() => own.end()), CHECK_LISTENER_MS).unref();
    own.once('end', () => {
      clearInterval(check);
      listenAgain();
    });
  }

  function listenAgain(): void {
    setTimeout(() => isStopped || listen().then(() => hear(), listenAgain), LISTEN_AGAIN_MS).unref();
  }

  await listen();
  return () => {
    isStopped = true;
    return client.end();
  };
}

/** The password goes by the environment: arguments can be read by every user of the machine. */
async function dump(connectionString: string, file: string): Promise<void> {
  const address = new URL(connectionString);
  const password = address.password && { PGPASSWORD: decodeURIComponent(address.password) };
  address.password = '';
  await promisify(execFile)('pg_dump', ['--format=custom', `--file=${file}`, `--dbname=${address}`], {
    env: { ...process.env, ...password },
  }).catch((error) => {
    if (error.code === 'ENOENT')
      throw new Error('This needs pg_dump, which comes with the tools of PostgreSQL (postgresql-client).');
    throw error;
  });
}
