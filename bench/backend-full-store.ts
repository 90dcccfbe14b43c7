// A store with a million accounts: whatever a page may ask, nobody else may have to wait because the game has grown.
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import Database from 'libsql';
import {
  askPostgres,
  type EmptyStore,
  emptyPostgres,
  emptySqlite,
  type ServerProcess,
  startServerProcess,
  TEST_DATABASE_URL,
} from '../server/backend/testing/processes';
import { doc, query } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { playerAt } from '../src/base/backend/testing/players';
import { FIGHTER, hostRoom, sampleBoardEntry } from '../src/base/backend/testing/samples';
import { DAY_MS, MINUTE_MS } from '../src/game/core/time-units';
import type { QueryName, QueryValues } from '../src/game/wire/backend/queries';
import { printFigure, printTiming, summarize } from './measure';

const ACCOUNTS = Number(process.env.ACCOUNTS || 1_000_000);
const SEASON = 'S1';
const ASKED_TIMES = 9;
const REST_MS = 5;
const BUDGET = { startMs: 5000, answerMs: 100, waitMs: 10 };

/** All that the store keeps of one player stands in it again for each of the others, with other figures. */
const COPY = [
  'CREATE TABLE samples AS SELECT * FROM documents WHERE owner IS NOT NULL',
  `WITH RECURSIVE copies(n) AS (SELECT CAST(1 AS BIGINT) UNION ALL SELECT n + 1 FROM copies WHERE n < ${ACCOUNTS})
  INSERT INTO documents SELECT
    replace(collection, owner, 'copy' || (1000000000000000 + n)),
    CASE kind WHEN 'token' THEN id || n ELSE replace(id, owner, 'copy' || (1000000000000000 + n)) END,
    kind, version || '-' || n, 'copy' || (1000000000000000 + n), other, written_at,
    expires_at - CASE WHEN n % 100 = 0 THEN ${90 * DAY_MS} ELSE 0 END,
    label_a, CASE kind
      WHEN 'account' THEN number_a - CASE WHEN n % 1000 = 0 THEN ${30 * DAY_MS} ELSE 0 END
      WHEN 'user' THEN number_a + CASE WHEN n % 20 = 0 THEN ${DAY_MS} ELSE -n END
      ELSE n * 7919 % 100003 END,
    label_b, n * 7907 % 10007,
    replace(body, owner, 'copy' || (1000000000000000 + n))
  FROM samples CROSS JOIN copies`,
  'DROP TABLE samples',
];

const copyOf = (number: number) => `copy${1e15 + number}`;

export async function fullStores(): Promise<void> {
  const stores = { SQLite: emptySqlite, ...(TEST_DATABASE_URL && { PostgreSQL: emptyPostgres }) };
  for (const [name, make] of Object.entries(stores)) {
    const store = await make();
    await fullStore(name, store).finally(store.remove);
  }
}

export async function fullStore(label: string, store: EmptyStore): Promise<void> {
  const filledAt = performance.now();
  await fill(store);
  const minutes = ((performance.now() - filledAt) / MINUTE_MS).toFixed(1);
  printFigure(`${label}: filled with ${ACCOUNTS} accounts`, `in ${minutes} minutes`);
  const startedAt = performance.now();
  const server = await startServerProcess(store.environment);
  printTiming(`${label}: start`, [performance.now() - startedAt], BUDGET.startMs);
  try {
    const ann = await playerAt(server.origin);
    await askEverything(label, server, ann);
    printTiming(
      `${label}: waits for an answer during a sweep`,
      await besideSweep(server, ann),
      BUDGET.waitMs,
    );
    ann.close();
  } finally {
    await server.kill();
  }
}

async function besideSweep(server: ServerProcess, ann: Client): Promise<number[]> {
  const waits: number[] = [];
  let isOver = false;
  const sweep = server.advance(MINUTE_MS).then(() => {
    isOver = true;
  });
  while (!isOver) {
    const askedAt = performance.now();
    await ann.read(doc('user', copyOf(waits.length)));
    waits.push(performance.now() - askedAt);
  }
  await sweep;
  return waits;
}

async function askEverything(label: string, server: ServerProcess, ann: Client): Promise<void> {
  for (const [name, values] of Object.entries(await valuesFor(ann))) {
    const asked = query(name as QueryName, values as QueryValues[QueryName]);
    await ask(`${label}: ${name}, listed`, server, () => ann.list(asked));
    await ask(`${label}: ${name}, counted`, server, () => ann.count(asked));
  }
}

async function ask(label: string, server: ServerProcess, work: () => Promise<unknown>): Promise<void> {
  const answers: number[] = [];
  const turns: number[] = [];
  for (let time = 0; time < ASKED_TIMES; time++) {
    await server.usage();
    await pause(REST_MS);
    const askedAt = performance.now();
    await work();
    answers.push(performance.now() - askedAt);
    turns.push((await server.usage()).longestRoundMs);
  }
  const [answerMs, othersWaitMs] = [answers, turns].map((samples) => summarize(samples).median);
  printFigure(
    label,
    `after ${answerMs.toFixed(1)} ms, first ${answers[0].toFixed(1)} ms; others wait ${othersWaitMs.toFixed(1)} ms`,
    answerMs > BUDGET.answerMs || othersWaitMs > BUDGET.waitMs,
  );
}

async function valuesFor(ann: Client): Promise<QueryValues> {
  const { uid } = ann;
  const roomId = await hostRoom(ann);
  const connection = `${roomId}-s1`;
  const uids = Array.from({ length: 30 }, (_, index) => copyOf(1 + Math.floor((ACCOUNTS / 30) * index)));
  return {
    usersByIds: { uids },
    onlineUsers: {},
    requests: { uid },
    friends: { uid },
    blocked: { uid },
    invites: { uid },
    inviteReplies: { uid },
    pings: { uid },
    openRooms: { quickMatch: false },
    roomsByCode: { code: 'ABCD' },
    ownRooms: { uid },
    rejoins: { roomId },
    spectators: { roomId },
    hostSignals: { connection },
    guestSignals: { connection },
    chatInbox: { roomId, uid },
    rankedQueue: {},
    rankedLobbies: { uid, side: 'p1' },
    rankedHistory: { uid },
    leaderboard: { season: SEASON, by: 'trophies', above: 20 },
    leaderboardByIds: { season: SEASON, uids },
    hauntedSpeedBoard: {},
  };
}

async function fill({ environment }: EmptyStore): Promise<void> {
  const server = await startServerProcess(environment);
  const ann = await playerAt(server.origin);
  const { uid } = ann;
  const now = ann.serverNow();
  const creatures = Array.from({ length: 10 }, (_, number) => ({ ...FIGHTER, uid: `c${number}`, tro: 40 }));
  await ann.set(doc('user', uid), { name: 'Ann', online: true, lastSeen: now, creatures });
  await ann.set(doc('leaderboardEntry', SEASON, uid), sampleBoardEntry(ann, 100));
  const run = { uid, name: 'Ann', nameLower: 'ann', sp: 'voltfox', ms: 20_000, updatedAt: now };
  await ann.set(doc('hauntedSpeed', uid), run);
  await ann.set(doc('usageDay', uid, new Date(now).toISOString().slice(0, 10)), { opened: now });
  ann.close();
  await server.kill();

  if (environment.DATABASE_URL) {
    for (const statement of [...COPY, 'VACUUM ANALYZE documents'])
      await askPostgres(statement, environment.DATABASE_URL);
    return;
  }
  const database = new Database(join(environment.DATA_DIR ?? '', 'morvalo.db'));
  for (const pragma of ['journal_mode = OFF', 'synchronous = OFF', 'cache_size = -1000000'])
    database.exec(`PRAGMA ${pragma}`);
  for (const statement of COPY) database.exec(statement);
  database.close();
}
