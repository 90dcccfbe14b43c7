// How long other players wait for an answer while 200 sockets of one address do whatever they like, beside how long they
// wait without them. This machine may be busier at one time than at another, so all is measured at a second server as well,
// which nobody abuses. The server has a heap of 1 GB.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import type { Environment } from '../server/backend/settings';
import type { EmptyStore, ServerProcess } from '../server/backend/testing/processes';
import { doc, query, serverTime } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { playerAt } from '../src/base/backend/testing/players';
import { printFigure, printTiming, summarize } from './measure';

const PLAYERS = 100;
const CALM_MS = 4000;
/** `ABUSE_SECONDS=300 npm run bench backend` tries the server's patience. */
const ABUSE_MS = Number(process.env.ABUSE_SECONDS || 20) * 1000;
const REST_MS = 250;
export const MOST_TIMES_SLOWER = 3;
const ABUSERS = fileURLToPath(new URL('backend-abusers.ts', import.meta.url));

export async function withSmallHeap(
  makeStore: () => Promise<EmptyStore>,
  settings: Environment = {},
): Promise<EmptyStore> {
  const store = await makeStore();
  const NODE_OPTIONS = '--max-old-space-size=1024';
  return { ...store, environment: { ...store.environment, NODE_OPTIONS, ...settings } };
}

/** The second server has a database of its own. */
export async function besideAbuse(label: string, servers: ServerProcess[]): Promise<Client[]> {
  const groups = await comeIn(servers);
  const { timesSlower, calm, abused } = await compare(groups, ABUSE_MS, async () => {
    const abusers = fork(ABUSERS, [servers[0].origin], { execArgv: ['--import', 'tsx'], detached: true });
    await once(abusers, 'message');
    return async () => void abusers.kill('SIGKILL');
  });
  printTiming(`${label}: ${PLAYERS} players wait for an answer`, calm);
  printTiming(`${label}: beside 200 sockets that abuse it`, abused);
  printFigure(
    `${label}: so many times as long`,
    `${timesSlower.toFixed(2)}  budget ${MOST_TIMES_SLOWER}`,
    timesSlower > MOST_TIMES_SLOWER,
  );
  printFigure(`${label}: most memory`, `${Math.round((await servers[0].usage()).peakMegabytes)} MB`);
  return groups.flat();
}

/** `begin` lets the abusers loose, and gives what ends them. */
export async function compare(groups: Client[][], forMs: number, begin: () => Promise<() => Promise<void>>) {
  const measure = (ms: number) => Promise.all(groups.map((players) => answerTimes(players, ms)));
  const before = await measure(CALM_MS);
  const end = await begin();
  const during = await measure(forMs);
  await end();
  const after = await measure(CALM_MS);
  const calm = before.map((times, index) => [...times, ...after[index]]);
  const [here, elsewhere] = during.map(
    (times, index) => summarize(times).median / summarize(calm[index]).median,
  );
  return { timesSlower: here / elsewhere, calm: calm[0], abused: during[0] };
}

/** Each from an address of their own. */
export function comeIn(servers: ServerProcess[]): Promise<Client[][]> {
  const everyone = Array.from({ length: PLAYERS }, (_, index) => `198.51.100.${index + 2}`);
  return Promise.all(
    servers.map(({ origin }) => Promise.all(everyone.map((address) => playerAt(origin, { address })))),
  );
}

/** Each player reads, writes and lists in turn. */
export async function answerTimes(players: Client[], forMs: number): Promise<number[]> {
  const startedAt = performance.now();
  const times: number[] = [];
  await Promise.all(
    players.map(async (player, index) => {
      const neighbour = players[(index + 1) % players.length];
      const requests = [
        () => player.read(doc('user', neighbour.uid)),
        () => player.merge(doc('user', player.uid), { online: true, lastSeen: serverTime() }),
        () => player.list(query('openRooms', { quickMatch: false })),
      ];
      await pause((index / players.length) * REST_MS);
      for (let n = 0; performance.now() - startedAt < forMs; n++) {
        const askedAt = performance.now();
        await requests[n % requests.length]();
        times.push(performance.now() - askedAt);
        await pause(REST_MS);
      }
    }),
  );
  return times;
}
