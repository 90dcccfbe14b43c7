// A process of its own that attacks a server in one of the ways below, each of which has once stopped or ended it, until its
// parent ends it. `backend-siege.ts` measures meanwhile how the others fare.
import { connect, type Socket } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import { comingFrom } from '../src/base/backend/testing/players';
import { newId } from '../src/game/wire/backend/ids';
import { SIGN_IN_RETURN } from '../src/game/wire/backend/protocol';
import {
  ADDRESS,
  ask,
  closed,
  FAT_PROFILE,
  makeAccounts,
  openSocket,
  signIn,
  write,
} from './backend-abuse-kit';

const WATCHES = 340;
const REST_MS = 50;

const [origin, attack] = process.argv.slice(2);
const port = Number(new URL(origin).port);
const someId = () => newId((bytes) => crypto.getRandomValues(bytes));

/** Opens it again whenever it is closed. */
async function keepConnected(work: (connection: Socket) => Promise<void>): Promise<never> {
  for (;;) {
    const connection = connect({ port, host: '127.0.0.1', ...comingFrom(ADDRESS) }).on('error', () => {});
    const end = new Promise((resolve) => connection.once('close', resolve));
    connection.once('connect', () => void work(connection));
    await end;
    await pause(REST_MS);
  }
}

/** Requests for one small file, none of which waits for the answer to the last. */
async function askWithoutWaiting(connection: Socket): Promise<void> {
  const requests = 'GET /proxy.ts HTTP/1.1\r\nHost: game\r\n\r\n'.repeat(1000);
  connection.resume();
  while (!connection.destroyed) {
    if (!connection.write(requests)) await new Promise((drained) => connection.once('drain', drained));
    await pause(1);
  }
}

async function postForms(connection: Socket): Promise<void> {
  const form = 'a=&'.repeat(10_000);
  const head = `POST ${SIGN_IN_RETURN.path} HTTP/1.1\r\nHost: game\r\nContent-Length: ${form.length}\r\n\r\n`;
  while (!connection.destroyed) {
    connection.write(head + form);
    await new Promise((answered) => connection.once('data', answered));
  }
}

async function watchNobody(account: number): Promise<void> {
  for (;;) {
    const socket = openSocket(origin);
    await signIn(socket, account);
    for (let n = 1; n <= WATCHES && socket.readyState === socket.OPEN; n++) {
      const values = { uids: Array.from({ length: 30 }, someId) };
      socket.send(JSON.stringify({ type: 'watch', n, target: { name: 'usersByIds', values } }));
      if (n % 20 === 0) await pause(REST_MS);
    }
    await closed(socket);
    await pause(REST_MS);
  }
}

async function writeAndList(account: number, address: string): Promise<void> {
  for (;;) {
    const socket = openSocket(origin, address);
    const uid = await signIn(socket, account);
    for (let n = 1; uid && socket.readyState === socket.OPEN; n += 2) {
      const profile = write('user', [uid], { ...FAT_PROFILE, wins: n });
      socket.send(JSON.stringify({ type: 'commit', n, writes: [profile], expect: [] }));
      socket.send(JSON.stringify({ n: n + 1, ...ask('list', 'usersByIds', { uids: [uid] }) }));
      await pause(socket.bufferedAmount > 1_000_000 ? 100 : 5);
    }
    await closed(socket);
    await pause(REST_MS);
  }
}

async function sitThere(account: number): Promise<void> {
  for (;;) {
    const socket = openSocket(origin);
    await signIn(socket, account);
    await closed(socket);
    await pause(REST_MS);
  }
}

const times = (count: number, work: (index: number) => Promise<void>) => {
  for (let index = 0; index < count; index++) void work(index);
};

const ATTACKS: Record<string, () => void> = {
  oneConnection: () => times(1, () => keepConnected(askWithoutWaiting)),
  twentyConnections: () => times(20, () => keepConnected(askWithoutWaiting)),
  forms: () => times(1300, () => keepConnected(postForms)),
  watchesOfNobody: () => times(192, (index) => watchNobody(index % 8)),
  /** Through a proxy, as IPv6 mostly comes. */
  oneHousehold: () =>
    times(320, (index) => writeAndList(index, `2001:db8:0:${(index % 16).toString(16)}::1`)),
  /** All that a free tunnel gives to one stranger. */
  oneNetwork: () =>
    times(320, (index) => writeAndList(index, `2001:db8:1:${(index % 256).toString(16)}00::1`)),
  sixteenMachines: () => times(320, (index) => writeAndList(index, `203.0.113.${(index % 16) + 2}`)),
  oneAccountEverywhere: () => times(230, () => sitThere(0)),
};

process.on('disconnect', () => process.exit());
await makeAccounts(origin);
ATTACKS[attack]();
process.send?.('ready');
