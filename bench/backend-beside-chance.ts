// How the others fare while one address does whatever a seed makes of it, and how soon its neighbours there are served
// again. `ABUSE_SEEDS=7,12 npm run bench backend` takes other seeds than the usual twenty.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import type { ServerProcess } from '../server/backend/testing/processes';
import { doc } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { playerAt } from '../src/base/backend/testing/players';
import { ADDRESS } from './backend-abuse-kit';
import { comeIn, compare, MOST_TIMES_SLOWER } from './backend-beside-abuse';
import { printFigure } from './measure';

const USUAL_SEEDS = Array.from({ length: 20 }, (_, index) => index + 1);
export const SEEDS = process.env.ABUSE_SEEDS?.split(',').map(Number) ?? USUAL_SEEDS;

const NEIGHBOURS = 5;
const SECONDS = { abuse: 30, patience: 120 };
const BUDGET = { calmAfterSeconds: 10, heapMegabytes: 700 };
const ABUSERS = fileURLToPath(new URL('backend-loose-abusers.ts', import.meta.url));

export async function besideChance(label: string, seed: number, servers: ServerProcess[]): Promise<Client[]> {
  const [{ origin }] = servers;
  const groups = await comeIn(servers);
  const device = { token: null };
  const neighbours = await Promise.all(
    Array.from({ length: NEIGHBOURS }, () => playerAt(origin, { address: ADDRESS })),
  );
  (await playerAt(origin, { device, address: ADDRESS })).close();
  let calmAfter = 0;
  const { timesSlower } = await compare(groups, SECONDS.abuse * 1000, async () => {
    const abusers = fork(ABUSERS, [origin, String(seed)], { execArgv: ['--import', 'tsx'], detached: true });
    await once(abusers, 'message');
    return async () => {
      abusers.kill('SIGKILL');
      const endedAt = performance.now();
      const newcomer = playerAt(origin, { device, address: ADDRESS }).then((player) => player.close());
      const served = Promise.all([newcomer, ...[...groups[0], ...neighbours].map(untilAnswered)]);
      await Promise.race([served, pause(SECONDS.patience * 1000)]);
      calmAfter = (performance.now() - endedAt) / 1000;
    };
  });

  const { heapMegabytes } = await servers[0].usage();
  const isOver =
    timesSlower > MOST_TIMES_SLOWER ||
    calmAfter > BUDGET.calmAfterSeconds ||
    heapMegabytes > BUDGET.heapMegabytes;
  const figures = [
    `${timesSlower.toFixed(2)} times as long`,
    `calm after ${calmAfter.toFixed(1)} s`,
    `heap ${Math.round(heapMegabytes)} MB`,
  ];
  printFigure(`${label}: abusers by chance, seed ${seed}`, figures.join('  '), isOver);
  return [...groups.flat(), ...neighbours];
}

/** Its socket may have been closed as well. */
async function untilAnswered(player: Client): Promise<void> {
  const isAnswered = () =>
    player.read(doc('user', player.uid)).then(
      () => true,
      () => false,
    );
  while (!(await isAnswered()));
}
