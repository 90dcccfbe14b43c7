// Real server processes on real stores, for the tests and the bench.
import { fork } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import pg from 'pg';
import type { Environment } from '../settings';

interface Usage {
  cpuMs: number;
  peakMegabytes: number;
  /** Of what its scripts keep, at most so far. */
  heapMegabytes: number;
  /** For how long it has heard nobody, at most since it was last asked. */
  longestRoundMs: number;
}

export interface ServerProcess {
  pid: number;
  origin: string;
  /** All that it has printed. */
  log(): string;
  /** Moves its clock and sweeps. */
  advance(ms: number): Promise<Usage>;
  usage(): Promise<Usage>;
  /** Without warning, as `kill -9` does. */
  kill(): Promise<void>;
}

export interface EmptyStore {
  environment: Environment;
  remove(): Promise<void>;
}

/** A PostgreSQL in which the tests may make and drop databases. */
export const TEST_DATABASE_URL = process.env.TEST_DATABASE_URL ?? '';

const ENTRY = fileURLToPath(new URL('serve-alone.ts', import.meta.url));

export async function startServerProcess(environment: Environment): Promise<ServerProcess> {
  const env = { PATH: process.env.PATH, PORT: '0', ...environment };
  // In a session of its own: Linux shares the processors out by session, so no other process here eats of its share.
  const child = fork(ENTRY, { env, execArgv: ['--import', 'tsx'], silent: true, detached: true });
  let log = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream?.on('data', (text) => {
      log += text;
    });
  }
  const ended = once(child, 'close');
  const answer = async () => {
    const died = ended.then(() => Promise.reject(new Error(`The server has ended: ${log}`)));
    return (await Promise.race([once(child, 'message'), died]))[0];
  };
  const ask = (advanceMs: number) => {
    child.send(advanceMs);
    return answer();
  };
  return {
    pid: child.pid ?? 0,
    origin: await answer(),
    log: () => log,
    advance: ask,
    usage: () => ask(0),
    async kill() {
      child.kill('SIGKILL');
      await ended;
    },
  };
}

export async function emptySqlite(): Promise<EmptyStore> {
  const folder = mkdtempSync(join(tmpdir(), 'morvalo-data-'));
  return { environment: { DATA_DIR: folder }, remove: async () => rmSync(folder, { recursive: true }) };
}

export async function emptyPostgres(): Promise<EmptyStore> {
  const name = `morvalo_test_${randomBytes(6).toString('hex')}`;
  await askPostgres(`CREATE DATABASE ${name}`);
  const address = new URL(TEST_DATABASE_URL);
  address.pathname = name;
  return {
    environment: { DATABASE_URL: address.href },
    remove: async () => void (await askPostgres(`DROP DATABASE ${name} WITH (FORCE)`)),
  };
}

export async function askPostgres(
  statement: string,
  connectionString = TEST_DATABASE_URL,
): Promise<unknown[]> {
  const client = new pg.Client({ connectionString });
  await client.connect();
  return (await client.query(statement).finally(() => client.end())).rows;
}
