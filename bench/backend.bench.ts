// The backend under load: a server process on SQLite with its real rules, and real clients on loopback. With
// TEST_DATABASE_URL set, also two processes on PostgreSQL.
import { setTimeout as pause } from 'node:timers/promises';
import {
  type EmptyStore,
  emptyPostgres,
  emptySqlite,
  type ServerProcess,
  startServerProcess,
  TEST_DATABASE_URL,
} from '../server/backend/testing/processes';
import { doc, query, serverTime } from '../src/base/backend';
import type { Client } from '../src/base/backend/client';
import { playerAt } from '../src/base/backend/testing/players';
import { befriend, FIGHTER, hostRoom, sitDown } from '../src/base/backend/testing/samples';
import { besideAbuse, withSmallHeap } from './backend-beside-abuse';
import { besideChance, SEEDS } from './backend-beside-chance';
import { fullStores } from './backend-full-store';
import { ordinaryLoads } from './backend-ordinary';
import { type School, school } from './backend-school';
import { ATTACKS, ATTACKS_BY_PROXY, siege } from './backend-siege';
import { besideStranger } from './backend-strangers';
import { inGroups } from './in-groups';
import { overBudget, printFigure, printTiming, reference } from './measure';

const CROWDS = [100, 1000, 3000];
const SCHOOLS: School[] = [
  { pupils: 190, everyMs: 1500 },
  { pupils: 1000, everyMs: 15_000 },
];
const IDLE_SOCKETS = 10_000;
const STORES = [
  { name: 'SQLite', make: emptySqlite },
  ...(TEST_DATABASE_URL ? [{ name: 'PostgreSQL', make: emptyPostgres }] : []),
];
/** On either side in a ring, so that each has ten. */
const FRIENDS_AHEAD = 5;
const CREATURES = 30;
/** Of each ten players one hosts a room, two sit in it, and one browses the open rooms. */
const TABLE = { size: 10, guestSeats: [1, 2], browser: 3 } as const;
/**
 * Beats are spread over the presence interval, which is also how long the measurement lasts.
 */
const BEAT_MS = { presence: 15_000, room: 20_000 };
const FLAT_OUT_MS = 5000;
const BUDGET = { deliveryMs: 50, writesPerSecond: 1000, megabytes: 300 };

/** Notes when a change is sent, and how much later each watcher hears of it. */
class Deliveries {
  /**
   * Filled in the order in which watchers hear, one entry for each watcher and change.
   */
  readonly delaysMs: number[] = [];
  private readonly sentAt = new Map<string, number>();

  sent(id: string): void {
    // Keeps one time for each id, so a second change would replace the first. While deliveries are
    // measured, each player and each room is sent once.
    this.sentAt.set(id, performance.now());
  }

  heard(id: string): void {
    const sentAt = this.sentAt.get(id);
    // A watch also reports what it finds when it opens. Nothing has been sent for that id by then,
    // so it is not counted.
    if (sentAt !== undefined) this.delaysMs.push(performance.now() - sentAt);
  }
}

interface Part {
  /**
   * An estimate, used for nothing but the announcement at the start.
   */
  minutes: number;
  run(): Promise<void>;
}

/** `BACKEND_PARTS=siege,chance npm run bench backend` runs these alone. */
const PARTS: Record<string, Part> = {
  load: {
    minutes: 6,
    async run() {
      // One crowd after the other, each on a new store and server, so that none inherits the
      // memory or data of the one before.
      for (const count of CROWDS)
        await onServers(emptySqlite, 1, (servers) => play(`${count} players`, count, servers));
      // Two processes on one store, so that changes also have to reach watchers who are connected
      // to the other process.
      if (TEST_DATABASE_URL)
        await onServers(emptyPostgres, 2, (servers) => play('1000 on PostgreSQL', 1000, servers));
      await onServers(emptySqlite, 1, idle);
    },
  },
  full: { minutes: 8, run: fullStores },
  ordinary: { minutes: 7, run: ordinaryLoads },
  schools: {
    minutes: 5,
    async run() {
      for (const each of SCHOOLS) {
        // The limit is never set below 200: the school of 190 runs with 200, that of 1000 with
        // 1000.
        const settings = { PLAYERS_PER_ADDRESS: String(Math.max(200, each.pupils)) };
        await onServers(
          () => withSmallHeap(emptySqlite, settings),
          1,
          (servers) => school(each, servers),
        );
      }
    },
  },
  siege: {
    minutes: 4 * STORES.length,
    async run() {
      for (const { name, make } of STORES) {
        // Each attack gets its own store and server, so what one leaves behind does not weigh on
        // the next.
        for (const attack of ATTACKS)
          await onServers(
            () => withSmallHeap(make),
            1,
            (servers) => siege(name, attack, servers),
          );
        // These need a server that has `TRUST_PROXY` set, which the others run without.
        for (const attack of ATTACKS_BY_PROXY)
          await onServers(
            () => withSmallHeap(make, { TRUST_PROXY: '1' }),
            1,
            (servers) => siege(name, attack, servers),
          );
      }
    },
  },
  strangers: { minutes: 1, run: () => onServers(emptySqlite, 1, besideStranger) },
  chance: {
    minutes: Math.ceil((SEEDS.length + 1) * 0.8) * STORES.length,
    async run() {
      for (const { name, make } of STORES) await abuse(name, make);
    },
  },
};

export async function run(): Promise<void> {
  // Names are split at commas and not trimmed. One that is not in PARTS throws while the minutes
  // are added up, before any server starts.
  const names = process.env.BACKEND_PARTS?.split(',') ?? Object.keys(PARTS);
  const parts = names.map((name) => PARTS[name]);
  const minutes = parts.reduce((sum, part) => sum + part.minutes, 0);
  console.log(`  ${names.join(', ')}: this takes about ${minutes} minutes.`);
  if (!TEST_DATABASE_URL) console.log('  Without TEST_DATABASE_URL it leaves PostgreSQL out.');
  // In turn, because parts that ran side by side would take processor time from each other and
  // spoil the figures.
  for (const part of parts) await part.run();
  console.log(overBudget.length ? `  OVER BUDGET: ${overBudget.join('; ')}` : '  All is within its budget.');
}

/**
 * Runs the steady abuse once and the random one for each seed, each time with two new servers.
 */
async function abuse(label: string, makeStore: () => Promise<EmptyStore>): Promise<void> {
  // Gives `work` two servers: the first on the store in question, the second always on SQLite, for
  // comparison on the same machine.
  const besideAnother = (work: (servers: ServerProcess[]) => Promise<Client[]>) =>
    onServers(
      () => withSmallHeap(makeStore),
      1,
      async ([server]) => {
        await onServers(
          () => withSmallHeap(emptySqlite),
          1,
          ([calm]) => work([server, calm]),
        );
        // The inner call has already closed the clients, so there are none left to hand to the
        // outer one.
        return [];
      },
    );
  await besideAnother((servers) => besideAbuse(label, servers));
  for (const seed of SEEDS) await besideAnother((servers) => besideChance(label, seed, servers));
}

async function onServers(
  makeStore: () => Promise<EmptyStore>,
  count: number,
  work: (servers: ServerProcess[]) => Promise<Client[]>,
): Promise<void> {
  // The store comes first, since its environment tells the servers where it is, and goes last,
  // when no process uses it any more.
  const store = await makeStore();
  const servers = await Promise.all(
    Array.from({ length: count }, () => startServerProcess(store.environment)),
  );
  try {
    // Clients close before the servers are killed, so they do not see their server vanish. If
    // `work` throws, the servers and the store are still cleared away before the error goes on.
    for (const player of await work(servers)) player.close();
  } finally {
    await Promise.all(servers.map((server) => server.kill()));
    await store.remove();
  }
}

async function play(label: string, count: number, servers: ServerProcess[]): Promise<Client[]> {
  const deliveries = new Deliveries();
  // Neighbours in the ring sit on different servers when there are two. Of a player's ten friends,
  // those one, three and five places away on either side are on the other process.
  const players = await inGroups(count, (index) => playerAt(servers[index % servers.length].origin));
  await inGroups(count, (index) => writeProfile(players[index], index));
  // Everybody befriends the next five, and the five before do the same, which makes ten. The ring
  // closes at the end: of 100 players, number 98 befriends 99, 0, 1, 2 and 3.
  await inGroups(count, async (index) => {
    for (let ahead = 1; ahead <= FRIENDS_AHEAD; ahead++)
      await befriend(players[index], players[(index + ahead) % count]);
  });
  // The slice runs on to the last player, but `seatTable` uses only its first four.
  const rooms = await inGroups(count / TABLE.size, (table) =>
    seatTable(players.slice(table * TABLE.size), deliveries),
  );
  // Has to follow the befriending, since each player's friends are read once, to decide what to
  // watch.
  await inGroups(count, (index) => watchFriends(players[index], deliveries));

  const [server] = servers;
  // Taken after the setup, so that its work is not charged to the beats.
  const before = await server.usage();
  await Promise.all([
    ...players.map(async (player, index) => {
      // Spreads the beats evenly: 100 players write 150 ms apart.
      await pause((index / count) * BEAT_MS.presence);
      deliveries.sent(player.uid);
      await beat(player);
    }),
    ...rooms.map(async ({ host, roomId }, index) => {
      const dueMs = (index / rooms.length) * BEAT_MS.room;
      // Rooms beat every 20 seconds, but the window lasts 15. Of 100 rooms, the first 76 fall due
      // within it and the rest stay silent, which keeps the usual rate.
      if (dueMs > BEAT_MS.presence) return;
      await pause(dueMs);
      deliveries.sent(roomId);
      await host.update(doc('room', roomId), { seenAt: serverTime() });
    }),
  ]);
  const rested = await server.usage();
  // Processor time of the first server over the window: 3000 ms of 15,000 are 20 % of a core.
  const busyShare = (rested.cpuMs - before.cpuMs) / BEAT_MS.presence;
  // Has to be printed before the writing flat out. Those beats are not noted as sent, so their
  // watchers would measure from the old time and add delays of many seconds.
  printTiming(`${label}: a change reaches a watcher`, deliveries.delaysMs, BUDGET.deliveryMs);
  printFigure(`${label}: server busy`, `${Math.round(busyShare * 100)} % of a core`);

  const { answered, perSecond } = await writeFlatOut(players);
  const spent = await server.usage();
  // Writes done in the time of one reference run, to compare machines of different speed: 2000 a
  // second and a reference of 5 ms give 10.
  const ratio = ((perSecond * reference()) / 1000).toPrecision(3);
  printFigure(
    `${label}: durable writes a second`,
    `${Math.round(perSecond)}, each watched by ten  ${ratio} in one reference  budget ${BUDGET.writesPerSecond}`,
    perSecond < BUDGET.writesPerSecond,
  );
  // Only the first server's time is known, and the others are taken to have worked as much. With
  // two servers, 1000 ms for 10,000 writes are 2000 / 10,000 = 0.2 ms, printed as 200 µs.
  const writeMs = ((spent.cpuMs - rested.cpuMs) * servers.length) / answered;
  printFigure(`${label}: server work for one write`, `${Math.round(writeMs * 1000)} µs`);
  printFigure(
    `${label}: most memory`,
    `${Math.round(spent.peakMegabytes)} MB  budget ${BUDGET.megabytes}`,
    spent.peakMegabytes > BUDGET.megabytes,
  );
  return players;
}

async function idle([server]: ServerProcess[]): Promise<Client[]> {
  // The peak before anybody connects, so that the figure shows what the sockets add.
  const empty = await server.usage();
  const players = await inGroups(IDLE_SOCKETS, async () => {
    const player = await playerAt(server.origin);
    // Waits for the first answer, so the watch is known to be in place when memory is read.
    await new Promise((heard) => player.watch(doc('user', player.uid), heard));
    return player;
  });
  const { peakMegabytes } = await server.usage();
  printFigure(
    `${IDLE_SOCKETS} idle sockets with a watch each`,
    `${Math.round(peakMegabytes)} MB, of which ${Math.round(empty.peakMegabytes)} without any`,
  );
  return players;
}

function writeProfile(player: Client, index: number): Promise<void> {
  // `uid` and `tro` come after the spread, so they replace those of FIGHTER.
  const creatures = Array.from({ length: CREATURES }, (_, number) => ({
    ...FIGHTER,
    uid: `c${number}`,
    tro: 40,
  }));
  const standing = { trophies: 1200, wins: 80, losses: 60, trainerLvl: 9, creature: FIGHTER, creatures };
  return player.set(doc('user', player.uid), {
    name: `Player${'abcdefghij'[index % 10]}`,
    tag: '1234',
    ...standing,
  });
}

async function seatTable(
  players: Client[],
  deliveries: Deliveries,
): Promise<{ host: Client; roomId: string }> {
  const [host] = players;
  const roomId = await hostRoom(host);
  // The number of a seat is also the place in `players` of who takes it: players 1 and 2 sit in
  // seats 1 and 2.
  for (const seat of TABLE.guestSeats) await sitDown(players[seat], roomId, seat);
  for (const member of [0, ...TABLE.guestSeats])
    players[member].watch(doc('room', roomId), () => deliveries.heard(roomId));
  // The browser credits each update of its list to the room in the top row. `heard` ignores it as
  // long as that room has not been sent.
  players[TABLE.browser].watchList(query('openRooms', { quickMatch: false }), ({ rows }) =>
    deliveries.heard(rows[0].id),
  );
  return { host, roomId };
}

/** What the friends screen keeps open: five lists, and two documents of each friend. */
async function watchFriends(player: Client, deliveries: Deliveries): Promise<void> {
  const { uid } = player;
  // Nobody measures these five. They are there for the work they give the server.
  for (const list of ['friends', 'requests', 'blocked', 'invites', 'inviteReplies'] as const) {
    player.watchList(query(list, { uid }), () => {});
  }
  const friends = await player.list(query('friends', { uid }));
  await Promise.all(
    friends.map(({ id }) => {
      player.watch(doc('user', id), () => deliveries.heard(id));
      // Only this second document is waited for, while the first one feeds the deliveries. With
      // ten friends that makes twenty documents for each player.
      return new Promise((heard) => player.watch(doc('privateProfile', id), heard));
    }),
  );
}

function beat(player: Client): Promise<void> {
  return player.merge(doc('user', player.uid), { online: true, inBattle: false, lastSeen: serverTime() });
}

async function writeFlatOut(players: Client[]): Promise<{ answered: number; perSecond: number }> {
  const started = performance.now();
  let answered = 0;
  await Promise.all(
    players.map(async (player) => {
      // A player writes again only when the last write is answered, so there are never more writes
      // under way than players.
      while (performance.now() - started < FLAT_OUT_MS) {
        await beat(player);
        answered++;
      }
    }),
  );
  // Divides by the time that really passed, as the last answers come after the five seconds:
  // 10,400 writes in 5200 ms are 2000 a second.
  return { answered, perSecond: (answered * 1000) / (performance.now() - started) };
}
