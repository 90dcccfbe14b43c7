// What the abusers of `backend-abusers.ts` and `backend-loose-abusers.ts` share: one address, its sockets and accounts, and
// the frames that weigh the most.
import { WebSocket } from 'ws';
import { comingFrom, socketAddress } from '../src/base/backend/testing/players';
import { FIGHTER } from '../src/base/backend/testing/samples';
import { WIRE_VERSION } from '../src/game/wire/backend/protocol';

export type Frame = Record<string, unknown>;

export const SOCKETS = 200;
export const ACCOUNTS = 40;
export const ADDRESS = '203.0.113.9';
export const SEASON = 'S1';
export const LARGE = Buffer.alloc(3_900_000, 'x');
export const HEAP = Buffer.from(
  `{"type":"read","n":1,"ref":[${new Array(45_000).fill('{}').join()},"${LARGE}"]}`,
);

const CREATURE = { ...FIGHTER, tro: 40, uid: 'c'.repeat(64) };
export const FAT_PROFILE = {
  creatures: new Array(100).fill(CREATURE),
  badges: new Array(450).fill('b'.repeat(60)),
};
export const BOARD_ENTRY = { name: 'Ann', nameLower: 'ann', wins: 1, losses: 0, winStreak: 1 };

/** Masks of zeros cost nothing: the effort is to be the server's. */
const generateMask = (mask: Buffer) => void mask.fill(0);
const tokens: string[] = [];
export const uids: string[] = [];

export const ask = (type: string, name: string, values: Frame) => ({ type, query: { name, values } });
export const write = (kind: string, ids: string[], fields: Frame) => ({
  how: 'set',
  ref: { kind, ids },
  fields,
});

export function openSocket(origin: string, address = ADDRESS): WebSocket {
  return new WebSocket(socketAddress(origin), { ...comingFrom(address), generateMask }).on('error', () => {});
}

/** Nothing when the socket is closed instead. */
export function signIn(socket: WebSocket, account: number): Promise<string | undefined> {
  return new Promise((resolve) => {
    const hello = { type: 'hello', version: WIRE_VERSION, token: tokens[account] ?? null };
    socket.on('open', () => socket.send(JSON.stringify(hello)));
    socket.once('close', () => resolve(undefined));
    socket.once('message', (data) => {
      const { uid, token } = JSON.parse(data.toString());
      if (token) tokens[account] = token;
      if (uid) uids[account] = uid;
      resolve(uid);
    });
  });
}

export async function makeAccounts(origin: string): Promise<void> {
  for (let account = 0; account < ACCOUNTS; account++) {
    const socket = openSocket(origin);
    await signIn(socket, account);
    socket.terminate();
  }
}

export async function closed(socket: WebSocket): Promise<void> {
  if (socket.readyState === socket.CLOSED) return;
  await new Promise((resolve) => socket.once('close', resolve));
}
