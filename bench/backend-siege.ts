// Each attack that has once stopped or ended a server is tried again, while players write and a visitor loads a file.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { get, type RequestOptions } from 'node:http';
import { constants, setPriority } from 'node:os';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import type { ServerProcess } from '../server/backend/testing/processes';
import { doc } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { comingFrom, playerAt } from '../src/base/backend/testing/players';
import { ADDRESS } from './backend-abuse-kit';
import { printFigure, summarize } from './measure';

export const ATTACKS = [
  'oneConnection',
  'twentyConnections',
  'forms',
  'watchesOfNobody',
  'sixteenMachines',
  'oneAccountEverywhere',
] as const;
/** Over IPv6, which comes through a proxy here. */
export const ATTACKS_BY_PROXY = ['oneHousehold', 'oneNetwork'] as const;

const PLAYERS = 30;
const VISITOR = '198.51.100.200';
/**
 * `calm` and `attack` are the lengths of the two measurements, `rest` the gap between two tries,
 * and `patience` the longest wait that is ever recorded. Since patience is ten times `worstMs`,
 * one unanswered try during the attack is enough to go over the budget.
 */
const MS = { calm: 3000, attack: 20_000, rest: 300, patience: 30_000 };
const BUDGET = { worstMs: 3000, timesSlower: 3, heapMegabytes: 700, newcomerMs: 3000 };
const ATTACKERS = fileURLToPath(new URL('backend-attackers.ts', import.meta.url));

export async function siege(
  store: string,
  attack: (typeof ATTACKS | typeof ATTACKS_BY_PROXY)[number],
  [server]: ServerProcess[],
): Promise<Client[]> {
  const { origin } = server;
  const players = await Promise.all(
    Array.from({ length: PLAYERS }, (_, index) => playerAt(origin, { address: `198.51.100.${index + 2}` })),
  );
  // Has to end before the fork, for its median is what the waits under attack are divided by.
  const calm = await waits(players, origin, MS.calm);
  // In a process of its own, so that its work does not hold up the event loop that times the
  // players. `tsx` lets Node load the TypeScript file.
  const attackers = fork(ATTACKERS, [origin, attack], { execArgv: ['--import', 'tsx'], detached: true });
  // Theirs are other machines: they must not take the players' time.
  setPriority(attackers.pid ?? 0, constants.priority.PRIORITY_LOW);
  // The first message, whatever it says, starts the measurement, so the time the fork takes to
  // load is left out.
  await once(attackers, 'message');
  // Ten seconds into the twenty, one more player comes from ADDRESS and is timed until it is in.
  const [during, newcomerMs] = await Promise.all([
    waits(players, origin, MS.attack),
    pause(MS.attack / 2).then(() =>
      timeOf(async () => (await playerAt(origin, { address: ADDRESS })).close()),
    ),
  ]);
  attackers.kill('SIGKILL');

  const { heapMegabytes } = await server.usage();
  // Medians, so that one stall does not decide: 4 ms in calm and 14 ms now give 3.5, which is over
  // 3. The stall still shows in `worstMs`.
  const timesSlower = summarize(during).median / summarize(calm).median;
  const worstMs = Math.max(...during);
  // Only whoever asks for nothing must let a neighbour in at once.
  const isShutOut = attack === 'oneAccountEverywhere' && newcomerMs > BUDGET.newcomerMs;
  const isOver =
    timesSlower > BUDGET.timesSlower ||
    worstMs > BUDGET.worstMs ||
    heapMegabytes > BUDGET.heapMegabytes ||
    isShutOut;
  const figures = [
    `${timesSlower.toFixed(2)} times as long`,
    `at most ${(worstMs / 1000).toFixed(1)} s`,
    `heap ${Math.round(heapMegabytes)} MB`,
    `a neighbour is in after ${(newcomerMs / 1000).toFixed(1)} s`,
  ];
  printFigure(`${store}: ${attack}`, figures.join('  '), isOver);
  return players;
}

/** How long players and a visitor wait, again and again. */
async function waits(players: Client[], origin: string, forMs: number): Promise<number[]> {
  // The end is looked at only before a try, so the last one may finish later, by up to `patience`.
  const endsAt = performance.now() + forMs;
  const times: number[] = [];
  const repeat = async (work: () => Promise<unknown>) => {
    await pause(Math.random() * MS.rest);
    while (performance.now() < endsAt) {
      times.push(await timeOf(work));
      await pause(MS.rest);
    }
  };
  // All push into one array. The visitor is one of 31 and hardly moves the median, but counts in
  // full for the worst wait. Without an agent it opens a new connection for each file.
  await Promise.all([
    ...players.map((player) => repeat(() => player.merge(doc('user', player.uid), { wins: 1 }))),
    repeat(() => load(origin, { agent: false, ...comingFrom(VISITOR) })),
  ]);
  return times;
}

/** Who gets no answer has waited for as long as anybody would. */
export async function timeOf(work: () => Promise<unknown>): Promise<number> {
  const beganAt = performance.now();
  // Both outcomes become a boolean, so the race never rejects. Work that loses against the timer
  // is not stopped, its result is merely ignored.
  const hasFailed = await Promise.race([
    work().then(
      () => false,
      () => true,
    ),
    pause(MS.patience, true, { ref: false }),
  ]);
  // A refusal after 5 ms counts as 30 seconds too, or a server that turns everybody away would
  // look fast.
  return hasFailed ? MS.patience : performance.now() - beganAt;
}

export function load(origin: string, options: RequestOptions): Promise<void> {
  const file = `${origin.replace('localhost', '127.0.0.1')}/proxy.ts`;
  return new Promise((resolve, reject) => {
    // Nobody reads the body, but without `resume` it would not flow and `end` would not come.
    get(file, options, (response) => response.resume().on('end', resolve).on('error', reject)).on(
      'error',
      reject,
    );
  });
}
