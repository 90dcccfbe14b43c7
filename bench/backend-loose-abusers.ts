// A process of its own that does to a backend whatever a seed makes of it, over one line or several, until its parent ends
// it. A seed has a few habits, and each socket one of them: so what is harmless by the dozen shows by the hundred.
import { connect } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import { WebSocket } from 'ws';
import { comingFrom } from '../src/base/backend/testing/players';
import { chance, pickOne, type Random } from '../src/game/core/chance';
import { randomStream } from '../src/game/core/rng';
import { SIGN_IN_RETURN } from '../src/game/wire/backend/protocol';
import {
  ACCOUNTS,
  ADDRESS,
  ask,
  BOARD_ENTRY,
  closed,
  FAT_PROFILE,
  type Frame,
  HEAP,
  LARGE,
  makeAccounts,
  openSocket,
  SEASON,
  SOCKETS,
  signIn,
  uids,
  write,
} from './backend-abuse-kit';

interface Habit {
  comes: 'properly' | 'silently' | 'half' | 'loudly' | 'for files' | 'with forms';
  /** Over so many lines. */
  lines: number;
  readsNothing: boolean;
  /** Those who ask nothing only sit there. */
  asks: (keyof typeof REQUESTS)[];
  /** So many in one go, and then a rest. */
  burst: number;
  bursts: number;
  restMs: number;
  leaves: 'politely' | 'at once' | 'never';
  backInMs: number;
  accounts: number;
}

const MOST_UNSENT_BYTES = 4_000_000;
const HALF_A_HANDSHAKE = 'GET /backend HTTP/1.1\r\nHost: x\r\nUpgrade: webso';
const FILE = 'GET /proxy.ts HTTP/1.1\r\nHost: x\r\n\r\n';
const FORM = `POST ${SIGN_IN_RETURN.path} HTTP/1.1\r\nHost: x\r\nContent-Length: 30000\r\n\r\n${'a=&'.repeat(10_000)}`;

const [origin, seed] = [process.argv[2], Number(process.argv[3])];

const commit = (...writes: object[]) => ({ type: 'commit', writes, expect: [] });
const someUids = (rng: Random) => uids.filter(() => chance(rng, 0.7)).slice(0, 30);
const room = (uid: string, n: number) => ({
  name: 'Brave Voltfox',
  code: `R${n % 100_000}`.padEnd(4, '0').slice(0, 6),
  sp: 'voltfox',
  em: '',
  createdAt: 1,
  status: 'open',
  hostUid: uid,
});

const REQUESTS = {
  scraps: () => ({ type: 'commit' }),
  pings: () => ({ type: 'ping' }),
  reads: (rng: Random) => ({ type: 'read', ref: { kind: 'user', ids: [pickOne(rng, uids)] } }),
  lists: (rng: Random) => ask('list', 'usersByIds', { uids: someUids(rng) }),
  boards: () => ask('list', 'leaderboard', { season: SEASON, by: 'rp' }),
  counts: () => ask('count', 'onlineUsers', {}),
  watchesProfiles: (rng: Random) => ({
    type: 'watch',
    target: { name: 'usersByIds', values: { uids: someUids(rng) } },
  }),
  watchesOne: (rng: Random) => ({ type: 'watch', target: { kind: 'user', ids: [pickOne(rng, uids)] } }),
  watchesBoards: (_: Random, __: string, n: number) => ({
    type: 'watch',
    target: { name: 'leaderboard', values: { season: SEASON, by: 'rp', above: -n } },
  }),
  unwatches: () => ({ type: 'unwatch' }),
  beats: (_: Random, uid: string, n: number) => commit(write('user', [uid], { wins: n })),
  profiles: (_: Random, uid: string, n: number) => commit(write('user', [uid], { ...FAT_PROFILE, wins: n })),
  scores: (_: Random, uid: string, n: number) =>
    commit(write('leaderboardEntry', [SEASON, uid], { ...BOARD_ENTRY, uid, rp: n })),
  twenty: (_: Random, uid: string, n: number) =>
    commit(
      ...Array.from({ length: 20 }, (__, index) =>
        write('blocked', [uid, `${n % 20}-${index}`], { name: '', at: n }),
      ),
    ),
  rooms: (_: Random, uid: string, n: number) => commit(write('room', [`r${uid}${n % 50}`], room(uid, n))),
  queues: (_: Random, uid: string) =>
    commit(
      write('rankedQueue', [uid], {
        uid,
        name: 'Ann',
        rp: 250,
        band: 2,
        creatureIds: [],
        status: 'searching',
        matchId: null,
        queuedAt: Date.now(),
      }),
    ),
  calls: (rng: Random) => ({
    type: 'call',
    name: pickOne(rng, ['chatStatus', 'profileAdopt', 'signInStart', 'chatSend']),
    request: {
      profileIdToken: 'x',
      provider: 'google',
      roomId: 'r',
      clientMsgId: 'm',
      kind: 'text',
      text: 'hi',
    },
  }),
  deletes: () => ({ type: 'call', name: 'accountDelete', request: {} }),
  heaps: () => HEAP,
  halfFrames: () => LARGE,
} satisfies Record<string, (rng: Random, uid: string, n: number) => Frame | Buffer>;

const KINDS = Object.keys(REQUESTS) as (keyof typeof REQUESTS)[];

function makeHabit(rng: Random): Habit {
  return {
    comes: chance(rng, 0.7)
      ? 'properly'
      : pickOne(rng, ['silently', 'half', 'loudly', 'for files', 'with forms']),
    lines: pickOne(rng, [1, 1, 4, 16]),
    readsNothing: chance(rng, 0.15),
    asks: Array.from({ length: pickOne(rng, [0, 1, 1, 2, 2, 4, 4]) }, () => pickOne(rng, KINDS)),
    burst: pickOne(rng, [1, 20, 500, 5000]),
    bursts: pickOne(rng, [1, 5, Number.POSITIVE_INFINITY]),
    restMs: pickOne(rng, [0, 1, 50, 1000]),
    leaves: pickOne(rng, ['politely', 'at once', 'never']),
    backInMs: pickOne(rng, [0, 0, 50, 1000]),
    accounts: pickOne(rng, [1, 5, ACCOUNTS]),
  };
}

async function live(habit: Habit, index: number, rng: Random): Promise<void> {
  const { comes, leaves, readsNothing } = habit;
  const address = index % habit.lines ? `203.0.114.${index % habit.lines}` : ADDRESS;
  if (comes === 'half') return sendPlainly(HALF_A_HANDSHAKE, 1, address, habit, rng);
  if (comes === 'for files') return sendPlainly(FILE, habit.burst, address, habit, rng);
  if (comes === 'with forms') return sendPlainly(FORM, Math.min(20, habit.burst), address, habit, rng);
  const socket = openSocket(origin, address);
  if (comes === 'silently') return closed(socket);
  if (comes === 'loudly') socket.on('open', () => socket.send(LARGE));
  const uid = await signIn(socket, Math.floor(rng() * habit.accounts));
  if (uid) {
    if (readsNothing) socket.pause();
    if (habit.asks.length) await askAway(socket, uid, habit, rng);
    else await closed(socket);
    if (leaves === 'politely') socket.close();
    if (leaves === 'at once') socket.terminate();
  }
  await closed(socket);
}

async function askAway(socket: WebSocket, uid: string, habit: Habit, rng: Random): Promise<void> {
  let n = 0;
  for (let burst = 0; burst < habit.bursts; burst++) {
    for (let sent = 0; sent < habit.burst; sent++) {
      if (socket.readyState !== WebSocket.OPEN) return;
      const kind = pickOne(rng, habit.asks);
      const frame: Frame | Buffer = REQUESTS[kind](rng, uid, ++n);
      const isWhole = kind !== 'halfFrames';
      socket.send(Buffer.isBuffer(frame) ? frame : JSON.stringify({ n, ...frame }), {
        binary: false,
        fin: isWhole,
      });
      // Nothing else can follow half a frame.
      if (!isWhole) return;
      while (socket.bufferedAmount > MOST_UNSENT_BYTES) await pause(5);
    }
    await pause(habit.restMs);
  }
}

async function sendPlainly(
  text: string,
  times: number,
  address: string,
  { readsNothing }: Habit,
  rng: Random,
): Promise<void> {
  const port = Number(new URL(origin).port);
  const connection = connect({ port, host: '127.0.0.1', ...comingFrom(address) }, () =>
    connection.write(text.repeat(times)),
  );
  connection.on('error', () => {});
  if (!readsNothing) connection.resume();
  const end = setTimeout(() => connection.destroy(), rng() * 5000);
  await new Promise((resolve) => connection.once('close', resolve));
  clearTimeout(end);
}

process.on('disconnect', () => process.exit());
await makeAccounts(origin);
process.send?.('ready');

const rng = randomStream(seed);
const habits = Array.from({ length: pickOne(rng, [1, 2, 4]) }, () => makeHabit(rng));
if (process.env.SHOW_HABITS) console.log(`  seed ${seed}`, JSON.stringify(habits));
for (let index = 0; index < SOCKETS; index++) {
  const [own, habit] = [randomStream(seed * SOCKETS + index), habits[index % habits.length]];
  void (async () => {
    for (;;) {
      await live(habit, index, own);
      await pause(habit.backInMs);
    }
  })();
}
