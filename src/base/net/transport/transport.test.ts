/*
 * Plays a host and its guests against each other over the simulated network and checks what each
 * end is told and shows. A test builds a table, seats guests, begins a match, then awaits some
 * milliseconds of frames before it reads states and statuses. Faked timers drive the table's clock
 * and its network together, so time passes only while a test awaits it. Trouble is made from
 * outside: a peer's ticks are paused, a connection's state is changed, or raw packets are sent
 * from one end of a line.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { report } from '../../../game/core/report';
import { makeRng, rng } from '../../../game/core/rng';
import { blankInput, createDuel, type DuelEvent, step } from '../../../game/sim';
import { kill } from '../../../game/sim/combat/elimination';
import { unpackInput } from '../../../game/wire/peer/inputs';
import { packSnap } from '../../../game/wire/peer/snapshots';
import type { DuelGuest, HostOptions } from '.';
import { InputQueue } from './host/input-queue';
import { playOverBadLine } from './testing/bad-line';
import { lineUp, Table } from './testing/table';

const RUN = { ...blankInput(), mx: 1 };
/**
 * With `maxGuests` set, `Table.seat` opens a new signal pair for each guest instead of reusing the
 * one the host was built with.
 */
const SEVERAL = { maxGuests: 9 };
/**
 * The ring would start to shrink far later than any test here plays, so it does not disturb
 * fighters that stand still.
 */
const CALM = { seed: 'calm', ring: { shrinkStart: 1e9 } };

/**
 * Options are spread last, so a test that passes its own `params` replaces `CALM` as a whole, seed
 * and ring included.
 */
function table(options: Partial<HostOptions> = {}): Table {
  const clock = {
    now: () => performance.now(),
    after: (ms: number, work: () => void) => setTimeout(work, ms),
    pass: vi.advanceTimersByTimeAsync,
  };
  return new Table(clock, { params: { ...CALM }, ...options }, { delayMs: 20 });
}

/**
 * Keeps the news of who holds a seat, such as 'opponent-bot' or 'you-idle-bot', and drops the
 * rest, such as 'playing' or 'peer-left'.
 */
const seatNews = (statuses: readonly string[]) => statuses.filter((status) => /-(bot|back)$/.test(status));
const bots = ({ state }: Table) => state.fighters.map(({ isBot }) => isBot);

/**
 * Passing `open` keeps `Table.seat` from claiming a fighter's slot. The name is 30 characters
 * long, more than the 24 that the watcher list shows.
 */
function spectate(at: Table, key: string, watch: string): Promise<DuelGuest> {
  return at.seat({ spectator: true }, (signal) =>
    at.host.addSpectatorSlot(key, signal, { name: key.repeat(30), watch }),
  );
}

beforeEach(() => {
  vi.useFakeTimers();
  report.clear();
});

afterEach(() => {
  vi.useRealTimers();
  // Problems that the code reports instead of throwing fail the test here. The real timers are
  // restored first, so a failure does not leave the fake ones in place.
  expect(report.list()).toEqual([]);
});

it('plays over a poor line as if alone', async () => {
  const { corrections, strides, presses, starts, events } = await playOverBadLine(1, 40);
  expect(starts.made).toBeGreaterThan(0);
  expect(starts.answered).toBe(starts.made);
  expect(corrections.length).toBeGreaterThan(300);
  // Fewer than one correction in a hundred may reach 8 units. The check above makes sure of at
  // least 301 samples, which allow three such jumps.
  expect(corrections.filter((distance) => distance >= 8).length / corrections.length).toBeLessThan(0.01);
  expect(Math.max(...strides)).toBeLessThan(4);
  expect(presses.played).toBe(presses.made);
  expect(events.heard.map(({ type }) => type)).toEqual(events.stepped.map(({ type }) => type));
});

it('cuts a backlog of inputs short without losing a press, and repeats none', () => {
  const queue = new InputQueue();
  const inputs = Array.from({ length: 7 }, (_, place) =>
    unpackInput([place + 1, 100, 0, 0, place === 1 ? 1 : 0]),
  );
  // Seven inputs arrive newest first, then the first six come once more. Only number 2 carries a
  // press.
  queue.add(inputs.toReversed(), 0);
  queue.add(inputs.slice(0, 6), 0);
  // The first take runs through to input 6 and still reports the press of input 2. The second
  // takes input 7, and the third finds nothing new, so the movement is held and the acknowledged
  // number stays at 7.
  const taken = [1, 2, 3].map(() => [queue.take().fire, queue.current.mx, queue.ack]);
  expect(taken).toEqual([
    [true, 1, 6],
    [false, 1, 7],
    [false, 1, 7],
  ]);
});

describe('the start', () => {
  it('gives each guest its seat and the host’s arena, with the storm’s timing and the match time', async () => {
    const onRoster = vi.fn();
    const ring = { target: 90, shrinkStart: 3, shrinkDur: 40 };
    const at = table({
      ...SEVERAL,
      localCreature: lineUp(1)[0],
      params: { mapId: 'canyons', shards: true, ring },
    });
    await at.seat({ onRoster });
    // One guest is seated already, so `begin` adds only the second. Three people and five fighters
    // make the last two bots.
    await at.begin(2, 5);
    expect(onRoster.mock.lastCall?.[0].guests).toHaveLength(2);
    expect(at.guests.map(({ mySlot }) => mySlot)).toEqual([1, 2]);
    expect(at.guests[1].matchSetup).toMatchObject({
      seed: at.state.seed,
      mapId: 'canyons',
      shards: true,
      ring,
    });
    // Zero digits let the two times differ by just under 0.5, which leaves room for a guest's view
    // that trails the host.
    expect(at.guests[1].getRenderState()?.t).toBeCloseTo(at.state.t, 0);
  });

  it('falls back to what a guest that never picks can play, and then gives up', async () => {
    const at = table({ params: { mapId: 'mirror', mapIdCap: 'mapPack', mapIdFallback: 'oasis' } });
    at.host.hostStart(lineUp(2));
    // Nobody is ever seated, so no guest has named 'mapPack' among its capabilities. The match
    // must exist by now, since `Table.state` throws before a start.
    await at.play(3050);
    expect(at.state).toMatchObject({ mapId: 'oasis', me0: 1, bp0: 1, ca0: 1 });
    await at.play(5200);
    expect(at.statuses[0]).toEqual(['signaling', 'start-failed']);
  });

  it('refuses a peer of another version, and gives its seat to a bot', async () => {
    const at = table(SEVERAL);
    await at.seat({ localCreature: null });
    // `other` is the guest's end of the line, so the host receives this as if the guest had sent
    // it.
    at.line(1).other?.channel('ctrl').send('{"kind":"pick","v":2}');
    await at.play(600);
    at.host.hostStart(lineUp(2));
    expect(at.statuses[1].slice(-2)).toEqual(['version-mismatch', 'peer-left']);
    // `lineUp(2)` lists seat 1 as a person. The bot there comes from the host, which has no slot
    // left for that seat.
    expect([at.host.guestSlotCount, bots(at)]).toEqual([0, [false, true]]);
  });

  it('begins the next match of a series on the same connection', async () => {
    const heard: DuelEvent[] = [];
    const at = table();
    const guest = await at.seat({ onEvent: (event) => heard.push(event) });
    await at.begin(1);
    const line = at.line(1).channel('game');
    const sent = vi.spyOn(line, 'send');
    guest.setLocalInput({ ...RUN, dash: true });
    await at.play(200);
    kill(at.state, at.state.fighters[0]);
    await at.play(2000);
    expect(guest.getRenderState()).toMatchObject({ over: true, winner: 1 });
    const [lastPacket] = sent.mock.lastCall ?? expect.unreachable();
    // The reversed line-up puts 'Player 1' into seat 0, which tells the new match from the old one
    // in the guest's view.
    at.host.restartHost(lineUp(2).toReversed());
    // The last match's end can come after the new start.
    line.send(lastPacket);
    await at.play(1000);
    expect(guest.getRenderState()).toMatchObject({ over: false, fighters: [{ name: 'Player 1' }, {}] });
    // The list is exact, so an event handed over twice, for instance out of the repeated packet,
    // would show as an extra entry.
    expect(heard.map(({ type }) => type)).toEqual(['dash', 'dash']);
    expect(at.statuses[1].filter((status) => status === 'playing')).toHaveLength(2);
  });
});

describe('a bot stands in', () => {
  it.each([{}, SEVERAL])(
    'for a guest who falls silent, but not for the host’s own pause (%j)',
    async (options) => {
      const at = table(options);
      await at.begin(1);
      // Both ends stand still for five seconds, longer than a silent guest is allowed. Once the
      // host runs again the guest gets a fresh allowance, which ends between 3400 and 3700 ms
      // later.
      at.paused.add(at.host).add(at.guests[0]);
      await at.play(5000);
      at.paused.delete(at.host);
      await at.play(3400);
      expect(bots(at)).toEqual([false, false]);
      await at.play(300);
      expect(at.guests[0].getRenderState()?.fighters[1].bot).toBe(1);
      at.paused.clear();
      await at.play(200);
      expect([bots(at), seatNews(at.statuses[0])]).toEqual([
        [false, false],
        ['opponent-bot', 'opponent-back'],
      ]);
    },
  );

  it('for who idles: after 17 s, or 47 s for one who never moved', async () => {
    const at = table();
    await at.begin(1);
    at.guests[0].setLocalInput(RUN);
    await at.play(200);
    at.guests[0].setLocalInput(blankInput());
    // The guest let go 200 ms into play, so it is just short of 17 idle seconds. The host has
    // never moved and falls under the longer limit.
    await at.play(16_800);
    expect(bots(at)).toEqual([false, false]);
    await at.play(28_500);
    expect(bots(at)).toEqual([false, true]);
    // Counted from `hostStart`, with the second that `begin` plays, this goes from 46.5 to 47.5
    // seconds and so crosses the host's limit of 47.
    await at.play(1000);
    at.host.resumeLocal();
    await at.play(1000);
    expect([bots(at), seatNews(at.statuses[0])]).toEqual([
      [false, true],
      ['opponent-idle-bot', 'you-idle-bot'],
    ]);
    // The guest's seat is already a bot's for idling. Falling silent as well is still told, as
    // separate news.
    at.paused.add(at.guests[0]);
    await at.play(4000);
    expect(seatNews(at.statuses[0]).slice(2)).toEqual(['opponent-bot']);
  });

  it('for a lost link, for good after eight seconds, until that one account rejoins', async () => {
    const at = table(SEVERAL);
    await at.begin(1, 3);
    at.line(1).become('disconnected');
    // No time is played between the change and this check, so the bot has to take over within the
    // connection's own state change.
    expect(bots(at)[1]).toBe(true);
    at.line(1).become('connected');
    expect(bots(at)[1]).toBe(false);
    at.line(1).become('disconnected');
    await at.play(8100);
    expect([at.host.guestSlotCount, seatNews(at.statuses[0])]).toEqual([0, []]);

    // The slot is reserved for 'ann', while `uid` is what the guest claims to be. 'eve' therefore
    // gets no match and the bot keeps the seat.
    const comeBack = (uid: string) =>
      at.seat({ rejoin: { uid, slot: 1 } }, (signal) => at.host.addRejoinSlot(1, signal, 'ann'));
    expect([(await comeBack('eve')).matchSetup, bots(at)[1]]).toEqual([null, true]);
    const ann = await comeBack('ann');
    ann.setLocalInput({ ...RUN, aim: 2 });
    await at.play(200);
    expect([ann.mySlot, bots(at)[1]]).toEqual([1, false]);
    expect(at.state.fighters[1].aim).toBeCloseTo(2);
  });
});

describe('spectators', () => {
  it('who come late see the match as it stands, are listed for their friend, and cheer at a measured pace', async () => {
    const at = table(SEVERAL);
    await at.begin(2);
    const [lists, cheers, emotes] = [vi.fn(), vi.fn(), vi.fn()];
    at.host.setSeats(['host', 'ann', 'bob']);
    at.guests[0].onWatchers(lists);
    at.guests[0].onCheer(cheers);
    const fan = await spectate(at, 'f', 'ann');
    expect([fan.seats, lists.mock.lastCall]).toEqual([
      ['host', 'ann', 'bob'],
      [[{ u: 'f', n: 'f'.repeat(24) }]],
    ]);
    expect(fan.matchTime).toBeCloseTo(at.host.matchTime, 0);

    // Places 0 to 3 are the host, the two guests and the fan. The sender of the emotes is place 2.
    [at.host, ...at.guests].forEach(
      (net, place) => void net.onEmote((seat) => emotes(`${seat} to ${place}`)),
    );
    // Cheers and emotes go out at about 0, 1000, 3000 and 5000 ms. Of four each, two cheers and
    // three emotes get through, and the sender does not hear its own.
    for (const wait of [1000, 2000, 2000, 100]) {
      fan.sendCheer();
      at.guests[1].sendEmote(3);
      await at.play(wait);
    }
    expect(cheers).toHaveBeenCalledTimes(2);
    expect(emotes.mock.calls.flat().sort()).toEqual(
      [0, 1, 3].flatMap((place) => Array(3).fill(`2 to ${place}`)),
    );
    fan.close();
    await at.play(100);
    expect([at.host.spectatorSlotCount, lists.mock.lastCall]).toEqual([0, [[]]]);
  });

  it('of a delayed match stay that far behind, to its very end', async () => {
    const at = table({ specDelayMs: 15_000, series: true });
    await at.begin(1);
    await at.play(19_000);
    const fan = await spectate(at, 'f', 'host');
    expect([fan.specDelay, fan.series, Math.round(at.host.matchTime - Number(fan.matchTime))]).toEqual([
      15,
      true,
      15,
    ]);
    // Closing the host does not cut off the 15 seconds still owed to the fan. After 15.3 seconds
    // the fan stands exactly at the host's last time, and by 15.7 it knows that the host has left.
    at.host.close();
    await at.play(15_300);
    expect([fan.matchTime, fan.hostHasLeft]).toEqual([at.host.matchTime, false]);
    await at.play(400);
    expect(fan.hostHasLeft).toBe(true);
  });

  it('of a relay see a match that somebody else steps', async () => {
    const state = createDuel({ players: lineUp(0, 2) });
    const at = table({ relay: state, names: ['Ann'], params: { players: lineUp(0, 2) } });
    const fan = await spectate(at, 'f', 'ann');
    // The frame hook runs before the peers tick, so each tick finds the state already stepped.
    // Seat 1 has no entry in `names` and keeps the name from its line-up.
    at.onFrame = () => {
      step(state);
      at.host.relayStep();
      at.host.relayFrame();
    };
    await at.play(500);
    expect(fan.matchTime).toBeGreaterThan(0.5);
    expect(fan.getRenderState()?.fighters.map(({ name }) => name)).toEqual(['Ann', 'Player 1']);
  });
});

it('leaves no connection and no timer behind', async () => {
  const at = table(SEVERAL);
  await at.begin(2);
  await spectate(at, 'f', 'host');
  at.line(2).become('disconnected');
  for (const net of [at.host, ...at.guests]) net.close();
  await vi.advanceTimersByTimeAsync(1000);
  expect([at.network.openConnections(), vi.getTimerCount()]).toEqual([[], 0]);
});

describe('a hostile', () => {
  // Values of the wrong type or size that JSON can carry. 'length' and '__proto__' find something
  // even when used as a key on an ordinary array or object.
  const ODD = [
    null,
    -1,
    1e308,
    2 ** 53,
    'length',
    '__proto__',
    '<img src=x onerror=alert(1)>',
    [],
    {},
    [[]],
    true,
  ];
  const KINDS = [
    'pick',
    'rejoin',
    'emote',
    'cheer',
    'roster',
    'countdown',
    'watchers',
    'start',
    'spec_hello',
  ];
  const FIELDS = [
    'v',
    'c',
    'caps',
    'cos',
    'uid',
    'e',
    's',
    'u',
    'n',
    'w',
    'at',
    'host',
    'guests',
    'mySlot',
    'slot',
  ];
  // The fixed seed makes a failure repeatable. Both tests below draw from this one generator, so
  // running the second alone gives it other values.
  const chance = makeRng(9);
  const any = <Item>(items: readonly Item[]) => items[Math.floor(rng(chance) * items.length)];
  // The kind is a real one, so the message gets as far as the code that reads its fields.
  const oddMessage = () =>
    JSON.stringify({ kind: any(KINDS), ...Object.fromEntries(FIELDS.map((field) => [field, any(ODD)])) });
  const noise = (length: number) => Uint8Array.from({ length }, () => 256 * rng(chance));

  it('guest moves only its own fighter, and no faster by flooding', async () => {
    const at = table(SEVERAL);
    await at.begin(2);
    const rogue = at.line(1).other;
    const [host, own, other] = at.state.fighters;
    // Copies the numbers, because the fighters themselves are changed as the match is stepped.
    const before = at.state.fighters.map(({ x, y }) => ({ x, y }));
    let seq = 1e6;
    at.paused.add(at.guests[0]);
    at.onFrame = () => {
      // Twenty inputs a frame over 60 frames make about 1200 in the second played. Their numbers
      // start at a million, ahead of those the guest has used.
      for (let sent = 0; sent < 20; sent++) {
        rogue?.channel('game').send(JSON.stringify([[++seq, 1e9, 1e9, any(ODD), 0, any(ODD), 2], any(ODD)]));
        rogue
          ?.channel(any(['ctrl', 'game']))
          .send(any([oddMessage(), noise(40), '['.repeat(9000), JSON.stringify(any(ODD))]));
      }
    };
    await at.play(1000);
    // One second at full speed, with five percent to spare, is as far as the flood may carry the
    // fighter.
    expect(Math.hypot(own.x - before[1].x, own.y - before[1].y)).toBeLessThan(own.speed * 1.05);
    expect([host, other]).toMatchObject([before[0], before[2]]);
    expect(at.host.guestPick(1)).toMatchObject({ lvl: 6 });
  });

  it('host cannot make a guest throw, or hand its view a number that is none', async () => {
    const heard: DuelEvent[] = [];
    const at = table();
    const guest = await at.seat({ onEvent: (event) => heard.push(event) });
    await at.begin(1, 4);
    const { fighters, projectiles, over, ...rest } = at.host.getRenderState() ?? expect.unreachable();
    let tick = at.state.tick;
    // Without ticks of its own the host sends no regular snapshots between the forged ones. `tick`
    // counts on from the real match, so each picture is newer than the last.
    at.paused.add(at.host);
    heard.length = 0;
    at.onFrame = () => {
      const odd = (...keys: string[]) => Object.fromEntries(keys.map((key) => [key, any(ODD)]));
      const ev = [{ type: 'superWindup', idx: 'length', x: 0, y: 0 }, odd('type', 'idx'), any(ODD)];
      const picture = {
        ...rest,
        f: fighters,
        p: projectiles,
        over: 0 as const,
        ev: [],
        tick: ++tick,
        evId: 1e6 + 3 * tick,
      };
      const packet = packSnap(
        Object.assign(picture, { ev }, odd('hs', 'pace', 'rally', 'walls', 'crates', any(['mf', 'la']))),
      );
      // Six new leading bytes and 119 more replace the packet's first six, and the rest of the
      // packet follows unchanged.
      const withOwnBlock = Uint8Array.of(
        182,
        ...noise(4),
        1,
        ...noise(116),
        1,
        ...noise(2),
        ...packet.slice(6),
      );
      at.line(1)
        .channel('game')
        .send(
          any([
            packet,
            withOwnBlock,
            packet.with(Math.floor(rng(chance) * packet.length), 255),
            noise(300),
            Uint8Array.of(183, ...noise(4), 0, ...noise(200)),
          ]),
        );
      at.line(1).channel('ctrl').send(oddMessage());
      guest.setLocalInput(RUN);
      const places = guest.getRenderState()?.fighters.flatMap(({ x, y, aim }) => [x, y, aim]);
      // A missing view gives `undefined` here, which fails the check just as NaN or Infinity
      // would.
      expect(places?.every(Number.isFinite)).toBe(true);
    };
    await at.play(200);
    heard.length = 0;
    await at.play(10_000);
    // Over some 600 frames the event whose `idx` is 'length' is offered again and again, and must
    // not reach the listener.
    expect(heard.filter((event) => 'idx' in event && typeof event.idx !== 'number')).toEqual([]);
  });
});
