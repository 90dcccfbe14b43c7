// The store of several processes: advisory locks keep their commits apart, and NOTIFY tells each what the others did.
import { execFile } from 'node:child_process';
import { createHash, randomUUID } from 'node:crypto';
import { promisify } from 'node:util';
import pg from 'pg';
import { report } from '../../../src/game/core/report';
import type { Driver, Notice, Sql, SqlValue } from './driver';

const CHANNEL = 'morvalo';
/** By this name an operator finds the listening connection in `pg_stat_activity`. */
export const LISTENER_NAME = 'morvalo-listener';
const CONNECTION = { connectionTimeoutMillis: 5000, query_timeout: 15_000, keepAlive: true };
/** A process that froze in mid-commit must not keep its locks. */
const POOL = {
  max: 10,
  connectionTimeoutMillis: 15_000,
  idle_in_transaction_session_timeout: 15_000,
  pipeline: true,
};
/** All others are sent along with the next one that does, or with the commit. */
const GIVES_ROWS = /^SELECT/;
const LISTEN_AGAIN_MS = 500;
const CHECK_LISTENER_MS = 20_000;
/** PostgreSQL takes 8,000 at most. */
const NOTICE_BYTES = 7000;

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

  return {
    textType: 'TEXT COLLATE "C"',
    sql: async (statement, values) => (await query(pool, statement, values)).rows,
    async transaction(locks, work) {
      const client = await pool.connect();
      const topics = new Set<string>();
      const unanswered: Promise<unknown>[] = [];
      const { stream } = client.connection;
      const send = (statement: string, values?: readonly SqlValue[]) => {
        // All that is asked for in one go leaves in one write.
        if (!stream.writableCorked) {
          stream.cork();
          process.nextTick(() => stream.uncork());
        }
        const answer = query(client, statement, values);
        // It is heard at the end, when somebody may have given up long since.
        answer.catch(() => {});
        unanswered.push(answer);
        return answer;
      };
      let isBroken = false;
      try {
        send(`BEGIN; ${lockStatements(locks)}`);
        const sql: Sql = async (statement, values) => {
          const answer = send(statement, values);
          return GIVES_ROWS.test(statement) ? (await answer).rows : [];
        };
        const result = await work(sql, topics);
        const notices = inPayloads(topics).map(
          (payload) => `NOTIFY ${CHANNEL}, ${client.escapeLiteral(sender + payload)};`,
        );
        send(`${notices.join('')} COMMIT`);
        await Promise.all(unanswered);
        listener([...topics]);
        return result;
      } catch (error) {
        await client.query('ROLLBACK').catch(() => {
          isBroken = true;
        });
        // The first statement that failed tells why the others did.
        await Promise.all(unanswered);
        throw error;
      } finally {
        client.release(isBroken);
      }
    },
    onNotice(newListener) {
      listener = newListener;
    },
    backUp: (file) => dump(connectionString, file),
    async close() {
      await Promise.all([stopListening(), pool.end()]);
    },
  };
}

/** With a name of its own a statement is parsed and planned once for each connection. */
const statements = new Map<string, { name: string; text: string }>();

function query(connection: pg.Pool | pg.PoolClient, statement: string, values?: readonly SqlValue[]) {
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
function lockStatements(locks: readonly string[]): string {
  const keys = locks.map((name) => createHash('sha1').update(name).digest().readUIntBE(0, 6));
  return keys
    .sort((one, other) => one - other)
    .map((key) => `SELECT pg_advisory_xact_lock(${key});`)
    .join('');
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
  });
}
