// A process of its own that does to a backend whatever a seed makes of it, with the sockets of one address, until its parent
// ends it. A seed has a few habits, and each socket one of them: so what is harmless by the dozen shows by the hundred.
import { connect } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import { WebSocket } from 'ws';
import { chance, pickOne, type Random } from '../src/game/core/chance';
import { randomStream } from '../src/game/core/rng';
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
  comes: 'properly' | 'silently' | 'half' | 'loudly';
  readsNothing: boolean;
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
const HALF_A_HANDSHAKE = `GET /backend HTTP/1.1\r\nHost: x\r\nX-Forwarded-For: ${ADDRESS}\r\nUpgrade: webso`;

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
    comes: chance(rng, 0.85) ? 'properly' : pickOne(rng, ['silently', 'half', 'loudly']),
    readsNothing: chance(rng, 0.15),
    asks: Array.from({ length: pickOne(rng, [1, 2, 4]) }, () => pickOne(rng, KINDS)),
    burst: pickOne(rng, [1, 20, 500, 5000]),
    bursts: pickOne(rng, [1, 5, Number.POSITIVE_INFINITY]),
    restMs: pickOne(rng, [0, 1, 50, 1000]),
    leaves: pickOne(rng, ['politely', 'at once', 'never']),
    backInMs: pickOne(rng, [0, 0, 50, 1000]),
    accounts: pickOne(rng, [1, 5, ACCOUNTS]),
  };
}

async function live(habit: Habit, rng: Random): Promise<void> {
  const { comes, leaves, readsNothing } = habit;
  if (comes === 'half') return comeHalf(rng);
  const socket = openSocket(origin);
  if (comes === 'silently') return closed(socket);
  if (comes === 'loudly') socket.on('open', () => socket.send(LARGE));
  const uid = await signIn(socket, Math.floor(rng() * habit.accounts));
  if (uid) {
    if (readsNothing) socket.pause();
    await askAway(socket, uid, habit, rng);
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

async function comeHalf(rng: Random): Promise<void> {
  const { port } = new URL(origin);
  const connection = connect(Number(port), '127.0.0.1', () => connection.write(HALF_A_HANDSHAKE));
  connection.on('error', () => {});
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
      await live(habit, own);
      await pause(habit.backInMs);
    }
  })();
}
