/*
 * Drives the guard on a feigned clock and checks whom it closes, whom it keeps waiting and whom it
 * leaves alone. Work is only pretended: the helper moves wall time and processor time forward
 * inside `workFor`, which charges the guest. Connections are plain objects that note their name
 * when they are let go. The clock is shared by all tests and never set back, so they may rely on
 * time that passes, not on the hour.
 */
import { setImmediate as nextRound } from 'node:timers/promises';
import { afterEach, expect, it, vi } from 'vitest';
import { lineOf } from '../addresses';
import { Guard } from './index';
import type { Connection, Guest } from './lines';
import { workFor } from './payers';

const MEGABYTE = 2 ** 20;
/**
 * Must match the guard's own interval, which is not exported: with less, a `rest` could pass
 * without a look.
 */
const LOOK_EVERY_MS = 100;
/** The time, and what the process has used of it. Only the tests turn them, whatever else this machine has to do. */
const { user, system } = process.cpuUsage();
/**
 * Read before the mocks below take over. `cpuUsage` counts in microseconds, hence the division.
 */
const clock = { ms: performance.now(), workedMs: (user + system) / 1000 };
vi.spyOn(performance, 'now').mockImplementation(() => clock.ms);
vi.spyOn(process, 'cpuUsage').mockImplementation(() => ({ user: clock.workedMs * 1000, system: 0 }));
// Only intervals are feigned. `setImmediate` stays real, so that `rest` can wait for a true round
// of the event loop.
vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });

const guards: Guard[] = [];
afterEach(() => {
  // `splice` empties the list as well, so no guard is closed twice and none goes on looking during
  // the next test.
  for (const guard of guards.splice(0)) guard.close();
});

function makeGuard(playersPerAddress = 3) {
  const guard = new Guard(playersPerAddress);
  guards.push(guard);
  const closed: string[] = [];
  const connect = (name: string, guest: Guest, megabytes = 0): Connection => {
    const connection: Connection = {
      kind: 'player',
      guest,
      lastAskedAt: performance.now(),
      keptLength: () => megabytes * MEGABYTE,
      // Only notes the name. The connection stays in its line's set with `isLeaving` on it, like a
      // socket that is still closing.
      close: () => closed.push(name),
    };
    guest.line.connections.add(connection);
    return connection;
  };
  return { guard, closed, connect };
}

function work(guest: Guest, ms: number): void {
  workFor(guest, () => {
    clock.ms += ms;
    clock.workedMs += ms;
  });
}

/** Gives up after so much work that the guard must have noticed. */
function workUntil(guest: Guest, isNoticed: () => boolean): void {
  for (let ms = 0; ms < 5000 && !isNoticed(); ms += 20) work(guest, 20);
}

/** Nobody asks for anything until the guard has looked again. */
async function rest(): Promise<void> {
  // What was done is counted at the end of its round.
  await nextRound();
  // The clock goes first, because the look set off by the timer measures the time gone by on it.
  clock.ms += LOOK_EVERY_MS;
  vi.advanceTimersByTime(LOOK_EVERY_MS);
}

it('lets those go who keep the event loop from turning, in the midst of a round, and nobody else', () => {
  const { guard, closed, connect } = makeGuard(200);
  const [line, school] = [guard.line('192.0.2.1'), guard.line('192.0.2.2')];
  const attacker = line.guest('attacker');
  connect('attacker', attacker);
  connect('neighbour', line.guest('neighbour'));
  connect('this machine', guard.line(null).guest('player'));
  // Once counted, 200 players make 1 + 200 / 10 = 21 households, so the school's use is weighed as
  // that of many.
  const pupils = Array.from({ length: 200 }, (_, index) => school.guest(`pupil ${index}`));
  for (const pupil of pupils) connect('pupil', pupil);
  // The attacker takes 5 of every 7 ms. Nothing is awaited here, so the interval cannot fire and
  // the look has to come from within the work.
  for (let round = 0; round < 1000 && !closed.length; round++) {
    work(attacker, 5);
    work(pupils[round % pupils.length], 1);
    work(guard.line(null).guest('player'), 1);
  }
  expect(closed).toEqual(['attacker']);
  expect([attacker.isOut, line.guest('neighbour').isOut]).toEqual([true, false]);
});

it('lets go who does so alone, and only with its watches', () => {
  const { guard, closed, connect } = makeGuard();
  const line = guard.line('192.0.2.1');
  const [attacker, neighbour] = [line.guest('attacker'), line.guest('neighbour')];
  connect('attacker', attacker);
  connect('neighbour', neighbour);
  connect('elsewhere', guard.line('192.0.2.2').guest());
  // Node comes back again and again for the same payer.
  const { forNews } = attacker;
  // `forNews` is not among the line's guests, but `wholeShare` adds its use to the account's, so
  // the account's socket is the one to close.
  workFor(forNews, () => workUntil(forNews, () => closed.length > 0));
  expect(closed).toEqual(['attacker']);
});

it('makes nobody wait while all use much alike, however late it is, nor for what the process did not work', () => {
  const { guard, connect } = makeGuard();
  const players = Array.from({ length: 40 }, (_, index) => guard.line(`192.0.2.${index}`).guest('player'));
  for (const player of players) connect('player', player);
  const sleeper = guard.line('192.0.2.200').guest('player');
  connect('sleeper', sleeper);
  // 20 rounds of 2 ms give each player 40 ms and all of them 1600 ms: much work, but nobody stands
  // out.
  for (let round = 0; round < 20; round++) for (const player of players) work(player, 2);
  workFor(sleeper, () => {
    // Only wall time moves, as when the machine itself was held up.
    clock.ms += 500;
  });
  work(players[0], 2);
  expect(players.map((player) => guard.turn(player))).toEqual(players.map(() => undefined));
  // Had the 500 ms been charged, the share would be about 500 / 2000 = 0.25.
  expect(sleeper.share).toBeLessThan(0.05);
});

it('lets only those wait who stand out while others are late, until there is time for them', async () => {
  const { guard, connect } = makeGuard();
  // Two households of one tunnel, which share what they may use.
  const [attacker, neighbour] = ['8193:3512:1:0', '8193:3512:1:255'].map((line) =>
    guard.line(line).guest('a'),
  );
  const player = guard.line('8193:3512:2:0').guest('player');
  for (const guest of [attacker, neighbour, player]) connect('socket', guest);
  workUntil(attacker, () => guard.mustWait(attacker));
  // The neighbour has done nothing, yet waits too, because standing out is a matter of the whole
  // network.
  expect([player, neighbour].map((guest) => guard.mustWait(guest))).toEqual([false, true]);
  // Who has asked for little there goes ahead of who has asked for much.
  const served: Guest[] = [];
  // The attacker asks first, so the order served shows that use decides and not arrival. `turn`
  // gives undefined to whoever need not wait.
  for (const guest of [attacker, neighbour]) void guard.turn(guest)?.then(() => served.push(guest));
  await vi.waitFor(() => expect(served).toEqual([neighbour]));
  // Each rest of 100 ms leaves about 95 % of a share, so the attacker's use fades until it may go
  // ahead.
  while (guard.mustWait(attacker)) await rest();
  await vi.waitFor(() => expect(served).toEqual([neighbour, attacker]));
});

it.each(['stranger', 'player'] as const)(
  'lets a school of %ss play on that stood out while it was coming in',
  (kind) => {
    const { guard, connect } = makeGuard(400);
    const school = guard.line('192.0.2.1');
    const homes = Array.from({ length: 8 }, (_, index) => guard.line(`198.51.100.${index}`).guest('player'));
    const strangers = school.guest();
    for (const guest of [strangers, ...homes]) connect('socket', guest);
    workUntil(strangers, () => guard.mustWait(strangers));
    // Without a name, all 400 sockets belong to one and the same guest. The line still counts each
    // stranger's socket as a possible player, so both cases reach 400 players, or 41 households.
    const nameOf = (index: number) => (kind === 'player' ? `pupil ${index}` : undefined);
    const pupils = Array.from({ length: 400 }, (_, index) => school.guest(nameOf(index)));
    for (const pupil of pupils) connect('pupil', pupil).kind = kind;
    expect(guard.mustWait(pupils[0])).toBe(true);
    // The school uses 800 of about 4100 ms, two turns for each pupil, while this machine's 4 ms a
    // round keep the process busy.
    for (let round = 0; round < 800; round++) {
      work(pupils[round % pupils.length], 1);
      if (round % 50 === 0) for (const home of homes) work(home, 1);
      work(guard.line(null).guest(), 4);
    }
    expect(guard.mustWait(pupils[0])).toBe(false);
  },
);

it('frees memory at the line that takes the most, and no more than it must', () => {
  const { guard, closed, connect } = makeGuard();
  const line = guard.line('192.0.2.1');
  for (const [name, megabytes] of Object.entries({ small: 30, large: 60, larger: 61, tiny: 1 }))
    connect(name, line.guest(name), megabytes);
  connect('elsewhere', guard.line('192.0.2.2').guest(), 127);
  connect('this machine', guard.line(null).guest(), 500);
  // The first line keeps 152 MB against 127 elsewhere, and this machine's 500 are passed over. Its
  // largest connection, 61 MB, already covers the 60.
  guard.free(60 * MEGABYTE);
  // What is on its way out is as good as gone.
  guard.free(60 * MEGABYTE);
  expect(closed).toEqual(['larger']);
  // The 61 MB on their way out leave 39 to find. The first line now keeps 91 MB, so the 127
  // elsewhere are the most.
  guard.free(100 * MEGABYTE);
  expect(closed).toEqual(['larger', 'elsewhere']);
});

it('always has room for another player, unless all who are there have one socket and use it', () => {
  const { guard, closed, connect } = makeGuard();
  const line = guard.line('192.0.2.1');
  const comeIn = (name: string) => {
    const isIn = guard.makeRoomForPlayer(line.guest(name));
    return isIn && connect(name, line.guest(name));
  };
  for (const name of ['hog', 'hog', 'ann']) comeIn(name);
  // Three sockets fill the line, and hog has two of them, so one makes place for bob.
  expect([Boolean(comeIn('bob')), closed]).toEqual([true, ['hog']]);
  // Now hog, ann and bob have one socket each and have just asked for something, so nobody makes
  // place.
  expect([comeIn('cid'), closed]).toEqual([false, ['hog']]);
  for (const connection of line.connections)
    if (connection.guest === line.guest('ann')) connection.lastAskedAt = -1e6;
  // Ann has been silent for far more than a minute. With one socket each, the longest silence
  // decides.
  expect([Boolean(comeIn('cid')), closed]).toEqual([true, ['hog', 'ann']]);
});

it('takes what one household or one machine can have for one line', () => {
  const lineAt = (remoteAddress: string) => lineOf({ socket: { remoteAddress } as never, headers: {} }, 0);
  // Both addresses share their first 56 bits; the next pair differs in the 56th, so that is where
  // a line ends.
  expect(lineAt('2001:db8:0:12ff::1')).toBe(lineAt('2001:db8:0:1234:5:6:7:8'));
  expect(lineAt('2001:db8:0:1300::1')).not.toBe(lineAt('2001:db8:0:1200::1'));
  expect(lineAt('::ffff:192.0.2.1')).toBe('192.0.2.1');
  // Null stands for this machine, also when its IPv4 loopback address comes written as IPv6.
  expect([lineAt('::1'), lineAt('::ffff:127.0.0.2')]).toEqual([null, null]);
});
