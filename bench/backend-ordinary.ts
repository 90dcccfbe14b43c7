// Loads in which nobody misbehaves, each on a server with its guard and at the same time on one without: the guard must not
// be felt.
import { type ChildProcess, spawn, spawnSync } from 'node:child_process';
import { Agent } from 'node:http';
import { setTimeout as pause } from 'node:timers/promises';
import type { Environment } from '../server/backend/settings';
import { emptySqlite, type ServerProcess, startServerProcess } from '../server/backend/testing/processes';
import { doc, serverTime } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { comingFrom, playerAt } from '../src/base/backend/testing/players';
import { load, timeOf } from './backend-siege';
import { inGroups } from './in-groups';
import { printFigure, summarize } from './measure';
import { slowDisk } from './slow-disk';

type Start = () => Promise<ServerProcess>;

interface Load {
  label: string;
  settings?: Environment;
  /** The server has to share its only processor core with other work. */
  hasBusyCore?: boolean;
  /** All come at the same moment. This process stands for all their devices, and would hear one server's first. */
  isRush?: boolean;
  /** Gives how long somebody waited for an answer, each time. `start` starts the server, and again on the same store. */
  run(start: Start): Promise<number[]>;
}

const SCHOOL = '192.0.2.7';
const HOUSEHOLDS_BESIDE_SCHOOL = 50;
const FRIENDS = 10;
const MS = { beat: 15_000, hold: 30_000, visit: 3000, settle: 2000, comeBack: 2000 };
const RETURNING = 1000;
const RETURNING_PUPILS = 900;
/** Enough to keep a server busy. Were there more, the slower of the two would soon fall behind for good. */
const LESSON_PUPILS = 500;
const NEWCOMERS = { count: 60, files: 100, connections: 6 };
/**
 * So many times as long may somebody wait as without the guard. What nobody feels does not count, nor a single stall of this
 * machine, which hits one server or the other. Who comes back has the page to load as well, and does not feel a second.
 */
const BUDGET = { timesLonger: 1.2, unfeltMs: { median: 50, worst: 100, most: 300 }, unfeltOnReturnMs: 1000 };
const FIGURES = ['median', 'worst', 'most'] as const;

const flushesTake = (ms: number): Load => ({
  label: `1000 players, ${ms} ms for a flush`,
  settings: slowDisk(ms),
  run: (start) => play(start, 1000, 0),
});
const schoolOf = (pupils: number): Load => ({
  label: `${pupils} pupils of one address`,
  settings: { PLAYERS_PER_ADDRESS: String(pupils) },
  run: (start) => play(start, pupils + HOUSEHOLDS_BESIDE_SCHOOL, pupils),
});

export async function ordinaryLoads(): Promise<void> {
  if (slowDisk(0)) for (const ms of [0, 2, 5, 20]) await besideUnguarded(flushesTake(ms));
  else console.log('  Without a C compiler it leaves slow disks out.');
  for (const pupils of [300, 1000]) await besideUnguarded(schoolOf(pupils));
  const newcomers = {
    label: `${NEWCOMERS.count} newcomers on a busy core`,
    hasBusyCore: true,
    isRush: true,
    run: loadGame,
  };
  if (spawnSync('taskset', ['--version']).status === 0) await besideUnguarded(newcomers);
  else console.log('  Without taskset it leaves out a busy core.');
  await besideUnguarded({
    label: `${RETURNING} players come back at once`,
    isRush: true,
    run: (start) => comeBack(start, 0, 0),
  });
  await besideUnguarded({
    label: `${RETURNING} players come back within seconds, ${RETURNING_PUPILS} of them from one address`,
    settings: { PLAYERS_PER_ADDRESS: `${RETURNING_PUPILS}` },
    isRush: true,
    run: (start) => comeBack(start, MS.comeBack, RETURNING_PUPILS),
  });
  await besideUnguarded({
    label: `${LESSON_PUPILS} pupils come at once, and play`,
    settings: { PLAYERS_PER_ADDRESS: `${LESSON_PUPILS}` },
    run: (start) => comeAtOnceAndPlay(start, LESSON_PUPILS * 2),
  });
}

async function besideUnguarded(ordinary: Load): Promise<void> {
  const { label, settings, hasBusyCore, isRush, run } = ordinary;
  const measure = async (guard: Environment, core: number) => {
    const store = await emptySqlite();
    const servers: ServerProcess[] = [];
    const start = async () => {
      const server = await startServerProcess({ ...store.environment, ...settings, ...guard });
      servers.push(server);
      if (hasBusyCore) pin(core, server.pid);
      return server;
    };
    const neighbour = hasBusyCore ? keepBusy(core) : undefined;
    try {
      const waits = await run(start);
      const hasLetGo = servers.some((server) => server.log().includes('let go'));
      return { ...summarize(waits), most: Math.max(...waits), hasLetGo };
    } finally {
      neighbour?.kill();
      await Promise.all(servers.map((server) => server.kill()));
      await store.remove();
    }
  };
  // Only the second one finds this process warm.
  if (isRush) await measure({}, 0);
  const guarded = measure({}, 0);
  if (isRush) await guarded;
  const [felt, usual] = await Promise.all([guarded, measure({ UNGUARDED: '1' }, 1)]);

  const isFelt = FIGURES.some((name) => {
    const asUsual = Math.max(BUDGET.unfeltMs[name], usual[name] * BUDGET.timesLonger);
    return felt[name] > asUsual + (isRush ? BUDGET.unfeltOnReturnMs : 0);
  });
  const [here, there] = [felt, usual].map(
    ({ median, worst, most }) =>
      `median ${median.toFixed()}  worst 1% ${worst.toFixed()}  at most ${most.toFixed()} ms`,
  );
  printFigure(
    label,
    `${here}  without the guard ${there}${felt.hasLetGo ? '  somebody was let go' : ''}`,
    isFelt || felt.hasLetGo,
  );
}

function pin(core: number, pid: number): void {
  spawnSync('taskset', ['-acp', `${core}`, `${pid}`]);
}

/** In a session of its own, like any other service: Linux gives it half of the core. */
function keepBusy(core: number): ChildProcess {
  const loop = ['-c', `${core}`, process.execPath, '-e', 'for (;;);'];
  return spawn('taskset', loop, { stdio: 'ignore', detached: true });
}

/** The first `pupils` of them share one address. */
async function play(start: Start, count: number, pupils: number): Promise<number[]> {
  const { origin } = await start();
  const players = await inGroups(count, (index) =>
    playerAt(origin, { address: index < pupils ? SCHOOL : addressOf(index) }),
  );
  await inGroups(count, (index) => watchFriends(players, index));
  return waitsOf(players, MS.beat, beat);
}

/** Half of them are at school. Who has been quick to come in must not pay for it afterwards. */
async function comeAtOnceAndPlay(start: Start, count: number): Promise<number[]> {
  const { origin } = await start();
  const comeIn = (_: unknown, index: number) =>
    playerAt(origin, { address: index % 2 ? SCHOOL : addressOf(index) });
  const players = await Promise.all(Array.from({ length: count }, comeIn));
  await pause(MS.settle);
  return waitsOf(players, MS.visit, async (player, index) => {
    const leave = await watchFriends(players, index);
    await beat(player);
    leave();
  });
}

/** Each does the same again and again, but not at the same moment as the others. */
async function waitsOf(
  players: Client[],
  everyMs: number,
  deed: (player: Client, index: number) => Promise<void>,
): Promise<number[]> {
  const waits: number[] = [];
  const endsAt = performance.now() + MS.hold;
  await Promise.all(
    players.map(async (player, index) => {
      await pause((index / players.length) * everyMs);
      while (performance.now() < endsAt) {
        waits.push(await timeOf(() => deed(player, index)));
        await pause(everyMs);
      }
    }),
  );
  for (const player of players) player.close();
  return waits;
}

/** All within so long, to a server that has only just begun. The first `pupils` of them share one address. */
async function comeBack(start: Start, withinMs: number, pupils: number): Promise<number[]> {
  const devices = Array.from({ length: RETURNING }, () => ({ token: null }));
  const comeIn = ({ origin }: ServerProcess, index: number) =>
    playerAt(origin, { device: devices[index], address: index < pupils ? SCHOOL : addressOf(index) });
  const before = await start();
  const players = await inGroups(RETURNING, (index) => comeIn(before, index));
  for (const player of players) player.close();
  await before.kill();

  const after = await start();
  const comeBackAndPlay = async (index: number) => {
    players[index] = await comeIn(after, index);
    if (withinMs) await watchFriends(players, index);
    await beat(players[index]);
    return players[index];
  };
  return timesOf(RETURNING, comeBackAndPlay, withinMs);
}

/** Each loads files as a browser does, and comes in. */
async function loadGame(start: Start): Promise<number[]> {
  const { origin } = await start();
  return timesOf(NEWCOMERS.count, async (index) => {
    const address = addressOf(index);
    const agent = new Agent({ keepAlive: true, maxSockets: NEWCOMERS.connections });
    await Promise.all(
      Array.from({ length: NEWCOMERS.files }, () => load(origin, { ...comingFrom(address), agent })),
    );
    agent.destroy();
    return playerAt(origin, { address });
  });
}

/** For each of so many who do it within so long. */
async function timesOf(
  count: number,
  comeIn: (index: number) => Promise<Client>,
  withinMs = 0,
): Promise<number[]> {
  const players: Client[] = [];
  const times = Array.from({ length: count }, async (_, index) => {
    if (withinMs) await pause(Math.random() * withinMs);
    return timeOf(async () => {
      players[index] = await comeIn(index);
    });
  });
  await Promise.all(times);
  for (const player of players) player?.close();
  return Promise.all(times);
}

function beat(player: Client): Promise<void> {
  return player.merge(doc('user', player.uid), { online: true, lastSeen: serverTime() });
}

function addressOf(index: number): string {
  return `198.18.${index >> 8}.${index & 255}`;
}

/** What the friends screen keeps open. Gives its end. */
async function watchFriends(players: Client[], index: number): Promise<() => void> {
  const ends: (() => void)[] = [];
  const heard = Array.from({ length: FRIENDS }, (_, ahead) => {
    const friend = players[(index + ahead + 1) % players.length];
    return new Promise((resolve) => ends.push(players[index].watch(doc('user', friend.uid), resolve)));
  });
  await Promise.all(heard);
  return () => {
    for (const end of ends) end();
  };
}
