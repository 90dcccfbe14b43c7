// A process of its own that does to a backend what it should not have to bear: 200 sockets from one address, in each of
// the ways below, until its parent ends it. `backend-beside-abuse.ts` measures meanwhile how the other players fare.
import { setTimeout as pause } from 'node:timers/promises';
import type { WebSocket } from 'ws';
import {
  ACCOUNTS,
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

interface Abuser {
  uid: string;
  socket: WebSocket;
  /** Sends as much as the line takes, until the socket is closed. */
  flood(frame: (n: number) => Frame | Buffer): Promise<void>;
}

const MOST_UNSENT_BYTES = 2_000_000;
const REST_MS = { full: 5, betweenSockets: 50 };

const origin = process.argv[2];
const someUids = (n: number) => uids.filter((_, index) => (n >> (index % 30)) & 1).slice(0, 30);

/** Each goes on until its socket is closed; then another takes its place. */
const ABUSES: ((abuser: Abuser) => Promise<void>)[] = [
  async function watchesBoardsAndWritesThem({ uid, flood }) {
    await flood((n) => {
      const entry = write('leaderboardEntry', [SEASON, uid], { ...BOARD_ENTRY, uid, rp: n });
      if (n % 2) return { type: 'commit', writes: [entry], expect: [] };
      return {
        type: 'watch',
        target: { name: 'leaderboard', values: { season: SEASON, by: 'rp', above: -n } },
      };
    });
  },
  async function watchesTheSameInOtherWords({ uid, flood }) {
    await flood((n) => {
      if (n % 5) return { type: 'watch', target: { name: 'usersByIds', values: { uids: someUids(n) } } };
      return { type: 'commit', writes: [write('user', [uid], { ...FAT_PROFILE, wins: n })], expect: [] };
    });
  },
  async function writesTwentyAtOnce({ uid, flood }) {
    await flood((n) => {
      const blocked = (index: number) => write('blocked', [uid, `${n % 20}-${index}`], { name: '', at: n });
      return { type: 'commit', writes: Array.from({ length: 20 }, (_, index) => blocked(index)), expect: [] };
    });
  },
  async function lists({ flood }) {
    await flood((n) =>
      n % 2 ? ask('list', 'usersByIds', { uids: someUids(n) }) : ask('count', 'onlineUsers', {}),
    );
  },
  async function readsNothing({ socket, flood }) {
    socket.pause();
    await flood((n) => ask('list', 'usersByIds', { uids: someUids(n) }));
  },
  async function pings({ socket, flood }) {
    await flood((n) => {
      socket.ping();
      return { type: 'ping', n };
    });
  },
  async function sendsHeaps({ flood }) {
    await flood(() => HEAP);
  },
  async function neverEndsAFrame({ socket }) {
    socket.send(LARGE, { fin: false });
    await closed(socket);
  },
  async function leavesAtOnce({ socket }) {
    socket.close();
  },
];

async function abuse(index: number): Promise<void> {
  for (;;) {
    const socket = openSocket(origin);
    // Every tenth has much to say before it says who it is.
    if (index % 10 === 9) socket.on('open', () => socket.send(LARGE));
    else {
      const uid = await signIn(socket, index % ACCOUNTS);
      if (uid) await ABUSES[index % ABUSES.length]({ uid, socket, flood: (frame) => flood(socket, frame) });
    }
    await closed(socket);
    await pause(REST_MS.betweenSockets);
  }
}

async function flood(socket: WebSocket, frame: (n: number) => Frame | Buffer): Promise<void> {
  for (let n = 1; socket.readyState === socket.OPEN; n++) {
    const next = frame(n);
    socket.send(Buffer.isBuffer(next) ? next : JSON.stringify({ n, ...next }), { binary: false });
    while (socket.bufferedAmount > MOST_UNSENT_BYTES) await pause(REST_MS.full);
    if (n % 20 === 0) await pause(1);
  }
}

process.on('disconnect', () => process.exit());
await makeAccounts(origin);
process.send?.('ready');
await Promise.all(Array.from({ length: SOCKETS }, (_, index) => abuse(index)));
