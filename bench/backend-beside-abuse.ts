// How long other players wait for an answer while 200 sockets of one address do whatever they like, beside how long they
// wait without them. The server has a heap of 1 GB.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import type { EmptyStore, ServerProcess } from '../server/backend/testing/processes';
import { doc, query, serverTime } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { playerAt } from '../src/base/backend/testing/players';
import { printFigure, printTiming, summarize } from './measure';

const PLAYERS = 100;
const CALM_MS = 5000;
/** `ABUSE_SECONDS=300 npm run bench backend` tries the server's patience. */
const ABUSE_MS = Number(process.env.ABUSE_SECONDS || 20) * 1000;
const REST_MS = { betweenRequests: 250, afterAbuse: 1000 };
const MOST_TIMES_SLOWER = 3;
const ABUSERS = fileURLToPath(new URL('backend-abusers.ts', import.meta.url));

/** The abusers name their address as a proxy would. */
export async function behindProxy(makeStore: () => Promise<EmptyStore>): Promise<EmptyStore> {
  const store = await makeStore();
  const limits = { TRUST_PROXY: '1', NODE_OPTIONS: '--max-old-space-size=1024' };
  return { ...store, environment: { ...store.environment, ...limits } };
}

export async function besideAbuse(label: string, [server]: ServerProcess[]): Promise<Client[]> {
  const players = await Promise.all(Array.from({ length: PLAYERS }, () => playerAt(server.origin)));
  const calm = await answerTimes(players, CALM_MS);
  const abusers = fork(ABUSERS, [server.origin], { execArgv: ['--import', 'tsx'] });
  await once(abusers, 'message');
  const abused = await answerTimes(players, ABUSE_MS);
  abusers.kill('SIGKILL');
  await pause(REST_MS.afterAbuse);
  // This machine may have been busier with other things at one time than at the other.
  calm.push(...(await answerTimes(players, CALM_MS)));

  const timesSlower = summarize(abused).median / summarize(calm).median;
  printTiming(`${label}: ${PLAYERS} players wait for an answer`, calm);
  printTiming(`${label}: beside 200 sockets that abuse it`, abused);
  printFigure(`${label}: so many times as long`, `${timesSlower.toFixed(2)}  budget ${MOST_TIMES_SLOWER}`);
  printFigure(`${label}: most memory meanwhile`, `${Math.round((await server.usage()).peakMegabytes)} MB`);
  return players;
}

/** Each player reads, writes and lists in turn. */
async function answerTimes(players: Client[], forMs: number): Promise<number[]> {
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
      await pause((index / players.length) * REST_MS.betweenRequests);
      for (let n = 0; performance.now() - startedAt < forMs; n++) {
        const askedAt = performance.now();
        await requests[n % requests.length]();
        times.push(performance.now() - askedAt);
        await pause(REST_MS.betweenRequests);
      }
    }),
  );
  return times;
}
