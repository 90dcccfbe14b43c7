// @vitest-environment happy-dom
// This page plays online against devices that the test works by hand, over the real backend and a simulated network.
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { BackendError, doc, query } from '../../../base/backend';
import type { Client } from '../../../base/backend/client';
import { type RealBackend, realBackend } from '../../../base/backend/testing/real-backend';
import { befriend, FIGHTER, hostRoom, sitDown } from '../../../base/backend/testing/samples';
import { roomService } from '../../../base/net/room-service';
import { DuelGuest, DuelHost, type DuelNet } from '../../../base/net/transport';
import { simulatedNetwork } from '../../../base/net/transport/testing/simulated-network';
import { lineUp } from '../../../base/net/transport/testing/table';
import { newGame, S } from '../../../base/save';
import { go } from '../../../base/ui/navigation';
import { connectDrawing } from '../../../base/ui/navigation/navigate';
import { addRoom } from '../../../base/ui/navigation/rooms';
import { mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { PartyMode } from '../../../game/meta/party/modes';
import { restoreSave } from '../../../game/meta/restore';
import { santaMatchOptions } from '../../../game/meta/seasons/santa';
import { kill } from '../../../game/sim/combat/elimination';
import type { Seat } from '../../../game/wire/backend/seats';
import { startMatchCode } from '../match';
import { exitMatch } from '../match/exit';
import { party as partyHooks } from '../match/party-hooks';
import { rematchFarewell } from '../party/after/rematch';
import { lineUp as partyLineUp, partyMatchParams } from '../party/start/line-up';
import { showResults } from '../results';
import { crashAndStartAgain } from '../testing/next-start';
import { type StandInPage, standInForFrames } from '../testing/stand-in-page';
import { writeDropResults } from './drop-results';
import { onlineRoom } from './face';
import { joinByCode } from './friendly/browser';
import { hostFriendlyRoom } from './friendly/host';
import { readGuestRecord } from './guest-record';
import { social } from './hooks';
import { quickMatch } from './quick';
import { runNetLoop } from './run';
import { seatGuests } from './seating';
import { onlineTerms } from './state';

/**
 * Vitest lifts the `vi.mock` calls above the imports, so what their factories use has to be lifted
 * too. While `backend` is undefined, this page is offline.
 */
const device = vi.hoisted(() => ({ backend: undefined as Client | undefined }));

// Everything but the way to a connection stays real. The three functions read `device.backend` at
// each call, so a test can take the page offline or lend it another account midway.
vi.mock('../../../base/backend', async (original) => ({
  ...(await original<object>()),
  // Offline, this one rejects, whereas `whenBackendConnects` resolves with undefined.
  connectBackend: async () => device.backend ?? Promise.reject(new Error('offline')),
  whenBackendConnects: async () => device.backend,
  backendIfOnline: () => device.backend,
}));
// The results screen is replaced by a spy, and `results()` reads from it what would have been
// shown. The rank animation reports itself done at once, so nothing waits for it.
vi.mock('../results', () => ({
  showResults: vi.fn(),
  closeResults() {},
  showRankUpAnimation: (_from: unknown, _to: unknown, done: () => void) => done(),
}));
// The reveal calls `done` immediately. The times in these tests therefore hold no animation
// between a start and its arena.
vi.mock('./reveal', () => ({
  introOptions() {},
  showMatchFoundReveal: (_: unknown, done: () => void) => done(),
}));
vi.mock('../../../stage/kit3d/models/stills', () => ({ stillUrls: () => [], paintedArtPath: () => '' }));

/**
 * The step of `pass`, which rounds up to it: `pass(120)` takes three steps and lets 150 ms go by.
 */
const FRAME_MS = 50;

type OnlineKind = PartyMode | 'quick' | 'friendly';

let server: RealBackend;
let me: Client;
/**
 * Three accounts in the order of their uids, each of which sorts before that of `me`.
 */
let others: Client[];
let network: ReturnType<typeof simulatedNetwork>;
let pages: StandInPage[];
let pagesAreBroken: boolean;
let pagesAreSlow: boolean;
/**
 * The transports that `pass` drives by hand. Taking one out stops its device without closing the
 * connection, which is how a test makes a host sleep or vanish.
 */
let ticking: Set<DuelNet>;

/**
 * What the results screen was given since the spy was last cleared, oldest first.
 */
const results = () => vi.mocked(showResults).mock.calls.map(([result]) => result);
/**
 * Asked through another account, so that it also answers when this page has no backend.
 */
const quickRooms = async () =>
  (await others[0].list(query('openRooms', { quickMatch: true }))).map(({ id }) => id);
const seatsPlayed = () => pages.at(-1)?.start.request.players.map(({ name }) => name);

/**
 * In each step the timers of the page run first, then the other devices tick, and at last the
 * arenas that have appeared are loaded. While `pagesAreSlow` holds, they stay unloaded and are
 * picked up by a later step.
 */
async function pass(ms: number): Promise<void> {
  for (let passed = 0; passed < ms; passed += FRAME_MS) {
    await vi.advanceTimersByTimeAsync(FRAME_MS);
    for (const net of ticking) net.tick();
    for (const page of pages) if (!page.isLoaded && !pagesAreSlow) page.load({ broken: pagesAreBroken });
  }
}

/**
 * A guest on another device: it claims its seat in the room, then connects under a signal name
 * made from the seat, such as `s1`. Being in `ticking`, it is driven by `pass` and closed after
 * the test.
 */
async function joinAs(player: Client, roomId: string, seat: Seat, extra = {}): Promise<DuelGuest> {
  const service = roomService(player);
  await service.claimGuestSlot(roomId, seat, '', FIGHTER, extra);
  const signal = service.makeSignal(roomId, 'guest', `s${seat}`);
  const net = new DuelGuest({ signal, localCreature: lineUp(1)[0] });
  net.start();
  await signal.connect();
  ticking.add(net);
  return net;
}

/**
 * A host without a page. It seats and connects guests as they come but doesn't start by itself; a
 * test that wants a match calls `hostStart`.
 */
async function hostAs(player: Client) {
  const service = roomService(player);
  const roomId = await service.createRoom('Brave Voltfox', 'ABCD', FIGHTER, { quickMatch: true });
  const net = new DuelHost({ maxGuests: 9, params: { seed: 1, ring: { shrinkStart: 1e9 } } });
  // The callback uses `seating`, which is declared one line below. That holds as long as no room
  // is reported before this function gets there; a report in the same breath would throw.
  service.watchRoom(roomId, (room) => room && seating.follow(room));
  const seating = seatGuests(net, service, roomId);
  ticking.add(net);
  return { net, roomId };
}

/** This page is the guest in seat 1 of a running match of four, in which nobody moves. */
async function asGuest() {
  // This page has to search first, while seat 1 is the first one free. The two others follow in
  // seats 2 and 3, played by `others[1]` and `others[2]`.
  const { net, roomId } = await hostAs(others[0]);
  quickMatch();
  await pass(500);
  for (const seat of [2, 3] as const) await joinAs(others[seat - 1], roomId, seat);
  await pass(500);
  net.hostStart(lineUp(4));
  await pass(1500);
  // The returned state is the host's own. Tests change it directly, and the page learns of it as
  // any guest does, over the network.
  return { net, roomId, state: net.state ?? expect.unreachable() };
}

beforeAll(async () => {
  document.head.innerHTML = '<meta name="mv-has-3d" content="bundle">';
  vi.stubGlobal('fetch', async () => new Response(''));
  connectDrawing(() => {});
  addRoom(onlineRoom);
  addRoom({ screens: { home: { load: () => ({ render: () => '' }) } } });
  // Both screens are loaded ahead, while time is still real. Within a test the clock moves only by
  // hand, and a first import would not keep to it.
  await Promise.all([import('./quick/screen'), import('./friendly/waiting-screen')]);
  vi.useFakeTimers();
  startMatchCode();
  setFields(partyHooks, { rematchFarewell });
});

// Each test gets a new server, network, save and page. Storage is cleared before `newGame`, so no
// record of an earlier match is found.
beforeEach(async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.mocked(showResults).mockReset();
  localStorage.clear();
  mountAppPage();
  document.getElementById('mvSplash')?.remove();
  newGame();
  // The starting point for the later checks, which compare with 190 or subtract it.
  S.trophies = 190;
  server = await realBackend();
  // Of two hosts the later account gives way; this page's is the last.
  others = (await Promise.all([1, 2, 3, 4].map(() => server.player()))).sort((one, other) =>
    one.uid < other.uid ? -1 : 1,
  );
  // Takes the greatest uid out of the sorted four. Whenever this page and another device both
  // host, this page is thus the one to give way.
  [me] = others.splice(-1);
  device.backend = me;
  network = simulatedNetwork({ delayMs: 10 });
  vi.stubGlobal('RTCPeerConnection', network.PeerConnection);
  pages = standInForFrames();
  pagesAreBroken = false;
  pagesAreSlow = false;
  ticking = new Set();
  report.clear();
});

// The page leaves its match before the other devices close, and a second passes for the goodbyes.
// Then no connection may be left open and nothing may have been reported, apart from a backend
// that timed out.
afterEach(async () => {
  go('home');
  exitMatch();
  for (const net of ticking) net.close();
  await pass(1000);
  expect(network.openConnections()).toEqual([]);
  expect(report.list().filter(({ msg }) => msg !== 'timeout:backend')).toEqual([]);
});

describe('quick match', () => {
  it.each(['alone on the server', 'without a backend'])(
    '%s ends with four bots after four seconds',
    async (how) => {
      if (how === 'without a backend') device.backend = undefined;
      quickMatch();
      // Just short of the four seconds nothing has started, and the page's room is on the list if
      // there is a backend. By 4100 ms the bots play and the room is gone.
      await pass(3950);
      expect([pages.length, (await quickRooms()).length]).toEqual([0, device.backend ? 1 : 0]);
      await pass(150);
      expect([seatsPlayed(), await quickRooms()]).toEqual([['You', 'Bot 1', 'Bot 2', 'Bot 3', 'Bot 4'], []]);
    },
  );

  it.each([
    ['Back', () => go('home')],
    ['a closed tab', () => window.dispatchEvent(new Event('pagehide'))],
  ])('leaves no room and no seat behind after %s', async (_, leave) => {
    quickMatch();
    await pass(500);
    // First as a host: its own room must go. The second half repeats it as a guest in somebody
    // else's room, where the seat must be given back.
    leave();
    await pass(500);
    expect(await quickRooms()).toEqual([]);

    const { net, roomId } = await hostAs(others[0]);
    quickMatch();
    await pass(500);
    expect(net.guestHasPick(1)).toBe(true);
    leave();
    await pass(10_000);
    // An emptied seat holds '' in the room. No arena opens in the ten seconds after, so the search
    // didn't go on to bots behind the player's back.
    expect([(await server.read(doc('room', roomId)))?.guest1Uid, net.guestSlotCount, pages]).toEqual([
      '',
      0,
      [],
    ]);
  });

  it('starts three seconds after its first guest, later for a late one, and without one who never connects', async () => {
    quickMatch();
    await pass(500);
    const [roomId] = await quickRooms();
    const first = await joinAs(others[0], roomId, 1);
    // This one only claims a seat and never connects. The start doesn't wait for it, and a bot
    // plays seat 2.
    await roomService(others[1]).claimGuestSlot(roomId, 2, '', FIGHTER);
    await pass(2500);
    await joinAs(others[2], roomId, 3);
    // About 4.1 seconds after the first guest and still no start: the late guest has pushed it
    // back. Another 300 ms later the match is on.
    await pass(1600);
    expect(first.matchSetup).toBeNull();
    await pass(300);
    // Bots are numbered among themselves and people by their seat. Seats 2 and 4 have nobody
    // connected, so they become Bot 1 and Bot 2, between Player 1 and Player 3.
    expect(seatsPlayed()?.slice(0, 5)).toEqual(['Host', 'Player 1', 'Bot 1', 'Player 3', 'Bot 2']);
    expect([first.players.length, await quickRooms()]).toEqual([10, []]);
  });

  it('ends with bots after nine seconds when its only guest never connects', async () => {
    quickMatch();
    await pass(500);
    const [roomId] = await quickRooms();
    await roomService(others[0]).claimGuestSlot(roomId, 1, '', FIGHTER);
    await pass(9000);
    // Five fighters mark the match against bots alone; an online one is filled up to ten.
    expect(seatsPlayed()).toHaveLength(5);
  });

  it('holds its start for the follower of a seated leader', async () => {
    quickMatch();
    await pass(500);
    const [roomId] = await quickRooms();
    const leader = await joinAs(others[0], roomId, 1, { Grp: 1 });
    // A lone guest without the extra field is waited for three seconds. Here nothing has begun
    // after 11.5 seconds, and the match is on a second later.
    await pass(11_500);
    expect(leader.matchSetup).toBeNull();
    await pass(1000);
    expect(leader.players).toHaveLength(10);
  });

  it('gives way to an earlier host, and battles bots when that one never starts', async () => {
    quickMatch();
    await pass(500);
    const { net, roomId } = await hostAs(others[0]);
    await pass(500);
    // The page has dropped its own room and sits in seat 1 of the other, so just one room is left
    // on the list.
    expect([net.guestHasPick(1), await quickRooms()]).toEqual([true, [roomId]]);
    await pass(8200);
    // That host never calls `hostStart`. The page goes off to five fighters of its own and gives
    // back its seat.
    expect([seatsPlayed()?.length, net.guestSlotCount]).toEqual([5, 0]);
  });
});

describe('a guest', () => {
  it.each(['stays', 'leaves', 'loses its page'])(
    'who falls early and %s is paid for its place once',
    async (choice) => {
      const { state } = await asGuest();
      kill(state, state.fighters[1]);
      await pass(2000);
      // The place is known but not yet paid: the result is pending, the match isn't counted and no
      // guest record can be read.
      expect([results().map(({ pending }) => pending), S.matchesPlayed, readGuestRecord()]).toEqual([
        [true],
        0,
        null,
      ]);
      if (choice === 'leaves') results()[0].context.onClose?.();
      if (choice === 'stays') {
        results()[0].context.onSpectate?.();
        expect(textOf('[data-part=out] button')).toBe(t('match.end.exit'));
      }
      if (choice === 'loses its page') await crashAndStartAgain(() => pass(1000));
      // Only the host's fighter is left, which ends the match while the page is watching, has left
      // or has just been reloaded.
      for (const seat of [2, 3]) kill(state, state.fighters[seat]);
      await pass(5000);
      exitMatch();
      // The trophies promised on the first screen are the ones paid, and the match counts once.
      // Who has left sees no second screen; the other two see fourth place again, now settled.
      expect([S.matchesPlayed, S.trophies - 190]).toEqual([1, results()[0].context.pendingTro]);
      expect(results().map(({ place }) => place)).toEqual(choice === 'leaves' ? [4] : [4, 4]);
    },
  );

  it('whose host leaves takes the worst place that was still open, and loses no trophies by it', async () => {
    const { net, state } = await asGuest();
    // One of four is out and holds fourth place. When the host leaves, the worst place still open
    // is therefore the third.
    kill(state, state.fighters[3]);
    await pass(300);
    net.close();
    await pass(1000);
    expect(results()).toMatchObject([{ place: 3, pending: false, trophyDelta: 0 }]);
    expect(S).toMatchObject({ matchesPlayed: 1, wins: 0, losses: 0 });
  });

  it('whose host has only slept is warned, then told, and plays on by itself', async () => {
    const { net, state } = await asGuest();
    // The host stops ticking but stays connected, as a device does that sleeps. A toast comes
    // after about three seconds, the panel before seven.
    ticking.delete(net);
    await pass(3200);
    expect([textOf('#toast'), textOf('#netPanel h2')]).toEqual([t('net.host.waiting'), undefined]);
    await pass(3500);
    expect(textOf('#netPanel h2')).toBe(t('net.drop.title'));
    ticking.add(net);
    await pass(1000);
    // Ticking again is enough. The panel goes by itself, and the player's fighter was not handed
    // to a bot for good.
    expect([textOf('#netPanel h2'), state.fighters[1].isBot]).toEqual([undefined, false]);
  });

  it('who was cut off is back by itself, with the view still up', async () => {
    const { net, roomId, state } = await asGuest();
    const host = others[0];
    // The bare host doesn't handle rejoins, so the test plays that part: for each request it opens
    // a new slot at seat 1 under the signal id the guest has chosen. A repeated request changes
    // the same document, hence both lists.
    host.watchList(query('rejoins', { roomId }), ({ added, changed }) => {
      for (const { id: uid, fields } of [...added, ...changed])
        net.addRejoinSlot(1, roomService(host).makeSignal(roomId, 'host', fields.sigId, { to: uid }), uid);
    });
    net.dropGuest(1);
    expect(state.fighters[1].isBot).toBe(true);
    await pass(3000);
    // One page in all means that the arena was kept through the break, and an empty list that no
    // results were shown.
    expect([textOf('#netPanel h2'), state.fighters[1].isBot, pages.length, results()]).toEqual([
      undefined,
      false,
      1,
      [],
    ]);
  });

  it('whose host vanishes is paid as for a match that broke off, and gets the rest should it end after all', async () => {
    S.resultsMeta.streak = 4;
    const { net, roomId, state } = await asGuest();
    // Of the next match, in the same room.
    const other = {
      match: 'another',
      uid: me.uid,
      place: 2,
      total: 4,
      placeTotal: 4,
      won: false,
      draw: false,
      t: Date.now() + 60_000,
    };
    // A trap: it lies in the right room for the right player and is newer, but names another
    // match. It must not be taken for the end of this one.
    await others[0].set(doc('dropResult', roomId, me.uid), other);
    kill(state, state.fighters[3]);
    await pass(300);
    const { coins } = S;
    ticking.delete(net);
    await pass(35_000);
    expect(results()).toMatchObject([{ place: 3, trophyDelta: 0, context: { draw: true } }]);
    const advance = S.coins - coins;
    // A match that breaks off pays coins and counts as played. Trophies, wins, losses and the
    // streak stay as they were.
    const untouched = { trophies: 190, wins: 0, losses: 0, resultsMeta: { streak: 4 } };
    expect([S, advance > 0, readGuestRecord()]).toMatchObject([
      { ...untouched, matchesPlayed: 1 },
      true,
      null,
    ]);

    // The first results have to be closed, since the late one waits for a free screen. The new
    // document differs from the trap in its match, its place and the win.
    results()[0].context.onClose?.();
    const first = { ...other, match: net.matchId, place: 1, won: true };
    await others[0].set(doc('dropResult', roomId, me.uid), first);
    await pass(3000);
    expect(results()[1]).toMatchObject({ place: 1, trophyDelta: 20 });
    // The advance had already counted the match, so `matchesPlayed` stays at 1, while the win and
    // the fifth of the streak are added.
    expect(S).toMatchObject({ matchesPlayed: 1, wins: 1, losses: 0, resultsMeta: { streak: 5 } });
    // As if it had been paid in one: 30 for the match, and 14 for each place from the bottom.
    expect(S.coins - coins).toBe(30 + 14 * 10);
  });

  it('who searches on behind the results is paid what the last match was played for', async () => {
    const { state } = await asGuest();
    kill(state, state.fighters[1]);
    await pass(2000);
    // A new search settles the pending result. It pays the trophies of the quick match, although
    // the room now opened is a friendly one.
    hostFriendlyRoom();
    await pass(500);
    expect([S.matchesPlayed, S.trophies - 190]).toEqual([1, results()[0].context.pendingTro]);
  });

  it('whose bot plays while the arena still loads is told so only when that does not end, and until it is back', async () => {
    pagesAreSlow = true;
    const { state } = await asGuest();
    state.fighters[1].isBot = true;
    // A bot in the seat while the arena loads is expected and not worth a word. The panel comes
    // only if it still plays between five and eight seconds after loading.
    await pass(5000);
    expect(textOf('#netPanel h2')).toBeUndefined();
    pagesAreSlow = false;
    await pass(5000);
    expect(textOf('#netPanel h2')).toBeUndefined();
    await pass(3000);
    expect(textOf('#netPanel h2')).toBe(t('match.idle.title'));
    state.fighters[1].isBot = false;
    await pass(500);
    expect(textOf('#netPanel h2')).toBeUndefined();
  });

  it('whose view breaks is covered by a bot until the view is back, and leaves when it stays down', async () => {
    const { state } = await asGuest();
    pages[0].fault('context-lost');
    await pass(500);
    // The second page replaces the one that lost its context, and asks for low quality.
    expect([pages[1].address, textOf('#toast')]).toEqual([
      expect.stringContaining('q=low'),
      t('duel.r3d.netback'),
    ]);
    // From here on each new page fails as it loads. The bot holds the seat during the attempts;
    // with the fifth page they end, and the player is taken out with no record to rejoin by.
    pagesAreBroken = true;
    pages[1].fault('js-error');
    await pass(4000);
    expect(state.fighters[1].isBot).toBe(true);
    await pass(2000);
    expect([pages.length, textOf('#toast'), readGuestRecord()]).toEqual([5, t('duel.r3d.cant'), null]);
  });
});

it('a friend in a room waits for as long as the host is there, and then half a minute more', async () => {
  const { roomId } = await hostAs(others[0]);
  joinByCode('ABCD');
  await pass(1000);
  // A hundred seconds in all, far beyond the twelve that a guest waits for a connection. Once
  // connected, it is the host's heartbeat that counts.
  for (let heartbeats = 0; heartbeats < 5; heartbeats++) {
    expect(textOf('.room-status')).toBe(t('rooms.join.connected'));
    await pass(20_000);
    await roomService(others[0]).heartbeat(roomId);
  }
  // One that is late ends the wait no sooner.
  await pass(60_000);
  await roomService(others[0]).heartbeat(roomId);
  // Seventy seconds after the last heartbeat the guest still waits; at ninety it battles bots.
  await pass(70_000);
  expect(pages).toEqual([]);
  await pass(20_000);
  expect([pages.length, textOf('#toast')]).toEqual([1, t('rooms.join.hoststalled')]);
});

describe('the host of a friendly room', () => {
  // Opens a room from this page and finds its id as another player would, on the list.
  async function openRoom(): Promise<string> {
    hostFriendlyRoom();
    await pass(500);
    return (await others[0].list(query('openRooms', { quickMatch: false })))[0].id;
  }

  it('connects whoever takes a seat that was given up, and the same friend who comes back', async () => {
    const roomId = await openRoom();
    // The first guest gives its seat back before the next one takes it. The second leaves without
    // doing so and claims the same seat again, which must connect as well.
    for (const player of [others[0], others[1], others[1]]) {
      const guest = await joinAs(player, roomId, 1);
      await pass(500);
      expect(textOf('.room-status')).toContain('A friend joined');
      guest.close();
      if (player === others[0]) roomService(player).releaseGuestSlot(roomId, 1);
      await pass(500);
      expect(textOf('.room-status')).toBe(t('rooms.wait.empty'));
    }
  });

  it('frees the seat of a guest who has vanished, and no other', async () => {
    const roomId = await openRoom();
    await joinAs(others[0], roomId, 1);
    const vanishing = await joinAs(others[1], roomId, 2);
    await pass(500);
    // The guest in seat 2 came last, so the newest offering end is the host's line to it. It is
    // made to fail by hand before the guest closes, as with a device that drops off without a
    // goodbye.
    network.connections.findLast(({ isOfferer }) => isOfferer)?.become('failed');
    vanishing.close();
    await pass(21_000);
    expect(await server.read(doc('room', roomId))).toMatchObject({ guest1Uid: others[0].uid, guest2Uid: '' });
  });

  it('is found by its code for as long as the host is in another tab', async () => {
    const roomId = await openRoom();
    const code = (await server.read(doc('room', roomId)))?.code ?? '';
    // Replacing the getter fires nothing, so the event has to be sent by hand, here and after the
    // restore.
    const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    document.dispatchEvent(new Event('visibilitychange'));
    await pass(70_000);
    expect(await roomService(others[0]).byCode(code)).toBe(roomId);
    isHidden.mockRestore();
    document.dispatchEvent(new Event('visibilitychange'));
  });

  it('is on the list again after its phone has slept for too long', async () => {
    const roomId = await openRoom();
    const code = (await server.read(doc('room', roomId)))?.code;
    // Only the server's clock moves; the timers of the page stand still, as on a sleeping phone.
    // The server drops the room, and the page puts it back under the same id and code once it
    // wakes.
    await server.clock.advance(11 * 60_000);
    expect(await server.read(doc('room', roomId))).toBeNull();
    await pass(21_000);
    expect(await server.read(doc('room', roomId))).toMatchObject({ code, status: 'open', hostUid: me.uid });
    await joinAs(others[0], roomId, 1);
    await pass(500);
    expect(textOf('.room-status')).toContain('A friend joined');
  });

  it('keeps its trophies, refuses a blocked watcher, and leaves a result for who may have missed the end', async () => {
    const roomId = await openRoom();
    const guest = await joinAs(others[0], roomId, 2);
    await joinAs(others[2], roomId, 3);
    await pass(500);
    // The spy lets the call through. It is there to catch the host that the page has made, as the
    // `this` of `hostStart`.
    const started = vi.spyOn(DuelHost.prototype, 'hostStart');
    tap('.room-go');
    await pass(1000);
    expect(seatsPlayed()?.slice(0, 4)).toEqual(['Host', 'Bot 1', 'Friend 2', 'Friend 3']);

    const [fan, denied] = [others[1], vi.fn()];
    social.isBlocked = (uid) => uid === fan.uid;
    // The watcher is a friend of a guest and asks to watch by way of that guest. The host has
    // blocked it, and that decides.
    await befriend(fan, others[0]);
    const signal = roomService(fan).makeSignal(roomId, 'guest', `spec-${fan.uid}`, { fresh: true });
    signal.on('deny', denied);
    await signal.connect();
    await fan.set(doc('spectator', roomId, fan.uid), {
      uid: fan.uid,
      hostUid: others[0].uid,
      name: 'Eve',
      joinedAt: 1,
    });
    guest.close();
    await pass(500);
    expect(denied).toHaveBeenCalledWith(expect.objectContaining({ r: 'private' }));

    const [host] = started.mock.contexts;
    const state = (host instanceof DuelHost && host.state) || expect.unreachable();
    // The host's writes fail while the match ends and work again afterwards. The results must
    // arrive all the same, so they have to be tried more than once.
    const lineIsDown = vi.spyOn(me, 'set').mockRejectedValue(new BackendError('unavailable'));
    // They fall in the order of their seats: seat 1 comes tenth, seat 2 ninth and seat 3 eighth,
    // which are the places read below.
    for (const fighter of state.fighters.slice(1)) kill(state, fighter);
    await pass(5000);
    expect([results(), S.trophies, S.wins]).toMatchObject([[{ place: 1, trophyDelta: 0 }], 190, 1]);
    lineIsDown.mockRestore();
    await pass(6000);
    const resultOf = ({ uid }: Client) => server.read(doc('dropResult', roomId, uid));
    expect(await resultOf(others[0])).toMatchObject({ place: 9, total: 10, won: false });
    expect(await resultOf(others[2])).toMatchObject({ place: 8, total: 10, won: false });

    // Nobody waits for the vote of one who has gone home.
    const whoHasLeft = async () => Object.keys((await server.read(doc('matchLeavers', roomId)))?.left ?? {});
    // With the results on screen the host still counts as present. It is entered among the leavers
    // once it exits.
    expect(await whoHasLeft()).toEqual([]);
    exitMatch();
    await pass(100);
    expect(await whoHasLeft()).toEqual([me.uid]);
  });
});

describe('the host of a running match', () => {
  async function asHost({ beforeStart = () => {} } = {}) {
    quickMatch();
    await pass(500);
    const [roomId] = await quickRooms();
    const guest = await joinAs(others[0], roomId, 1);
    // Runs between the guest's arrival and the start, which comes about three seconds later and so
    // falls within the five that pass.
    beforeStart();
    const started = vi.spyOn(DuelHost.prototype, 'hostStart');
    await pass(5000);
    // The newest host is the last context, whatever the spy has recorded before.
    const net = started.mock.contexts.at(-1);
    const state = (net instanceof DuelHost && net.state) || expect.unreachable();
    return { guest, roomId, state };
  }

  it.each(['until it is over', 'until another match begins'])(
    'who has fallen goes elsewhere, and the match goes on %s',
    async (end) => {
      const { guest, roomId, state } = await asHost();
      kill(state, state.fighters[0]);
      await pass(2000);
      results()[0].context.onClose?.();
      await pass(3000);
      // Fresh snapshots show that the match is still being run, though its host has been paid and
      // has closed the results.
      expect([S.matchesPlayed, guest.hostHasLeft, guest.snapAgeMs < 200]).toEqual([1, false, true]);
      if (end === 'until another match begins') {
        hostFriendlyRoom();
        await pass(500);
        // Opening a room does not end the old match yet; starting the new one does. The guest is
        // then told goodbye in a match that isn't over.
        expect(guest.hostHasLeft).toBe(false);
        tap('.room-go');
        await pass(500);
        expect([guest.hostSaidGoodbye, guest.getRenderState()?.over]).toEqual([true, false]);
        return;
      }
      // Leaves out the host, who has already fallen, and seat 1, which thereby wins.
      for (const fighter of state.fighters.slice(2)) kill(state, fighter);
      await pass(1000);
      expect(guest.getRenderState()).toMatchObject({ over: true, winner: 1 });
      await pass(2000);
      expect(await server.read(doc('dropResult', roomId, others[0].uid))).toMatchObject({
        place: 1,
        won: true,
      });
      expect(guest.hostHasLeft).toBe(true);
    },
  );

  /** The browser draws no frames meanwhile. */
  function hidePage(): void {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(0);
    document.dispatchEvent(new Event('visibilitychange'));
  }

  function showPage(): void {
    vi.mocked(window.requestAnimationFrame).mockRestore();
    // Spying on the getter again gives back the spy that is there, so this restores the real one.
    vi.spyOn(document, 'hidden', 'get').mockRestore();
    document.dispatchEvent(new Event('visibilitychange'));
  }

  // The first function of a row runs before the start, the second once the match is on. Each row
  // hides the page at one of the two.
  it.each([
    ['before it begins', hidePage, () => {}],
    ['in the middle of it', () => {}, hidePage],
  ])(
    'plays on for the others when its page is hidden %s, with a bot in its seat',
    async (_, beforeStart, later) => {
      const { guest, state } = await asHost({ beforeStart });
      later();
      const before = state.tick;
      await pass(4000);
      // The match must not hang on drawn frames: more than a hundred ticks go by in four seconds
      // although none is drawn.
      expect([state.tick - before > 100, state.fighters[0].isBot, guest.snapAgeMs < 200]).toEqual([
        true,
        true,
        true,
      ]);
      showPage();
      // No time passes between the two lines, so the seat is handed back in the very moment the
      // page is shown.
      expect(state.fighters[0].isBot).toBe(false);
    },
  );
});

/** This page is the guest in seat 1 of a match that others[0] hosts. */
async function playWith(kind: OnlineKind, roomId = 'party'): Promise<DuelHost> {
  const people = S.creatures.slice(0, 2).map((creature) => ({ ...creature, name: creature.sp }));
  const isOpenToAll = kind === 'quick' || kind === 'friendly';
  const players = isOpenToAll ? lineUp(2, 10) : partyLineUp(kind, people);
  const params = {
    ...(isOpenToAll ? { ring: { shrinkStart: 1e9 } } : partyMatchParams(kind, players)),
    ...(kind === 'santa' && santaMatchOptions(0)),
  };
  const signals = network.signalPair();
  const host = new DuelHost({ params, signal: signals.host });
  const seatUids = [others[0].uid, me.uid];
  const terms = onlineTerms(isOpenToAll ? kind : 'party', S.creatures[1]);
  const guest = new DuelGuest({
    signal: signals.guest,
    localCreature: players[1],
    // `guest` is used inside its own options. It is set by then, as the start is called no earlier
    // than `hostStart` below.
    onStart: () =>
      runNetLoop(guest, { terms, matchRoomId: roomId, seatUids, partyHost: terms.origin === 'party' }),
  });
  // Only the host is driven by hand; the guest ticks in the loop of the page.
  ticking.add(host);
  for (const net of [host, guest]) net.start();
  await Promise.all([signals.host.connect(), signals.guest.connect()]);
  host.hostStart(players);
  await pass(1500);
  return host;
}

/**
 * Timed rules are won on points: for a seat in team 1 the score becomes 0 to 1 with a hundredth of
 * a second left. In other matches all rivals fall at once.
 */
async function winFor(seat: number, { state }: DuelHost): Promise<void> {
  if (!state) expect.unreachable();
  const { timed } = state.rules ?? {};
  const { team } = state.fighters[seat];
  // Without teams everybody else is a rival. With teams, partners are spared, or the win would be
  // shared with no one.
  const isRival = (fighter: (typeof state.fighters)[number]) =>
    fighter.idx !== seat && (team === undefined || fighter.team !== team);
  if (timed) setFields(timed, { timeLeft: 0.01, score: { 0: Number(team === 0), 1: Number(team === 1) } });
  else for (const rival of state.fighters.filter(isRival)) kill(state, rival);
  await pass(300);
}

describe.each(['quick', 'friendly', 'trio', 'duos', 'versus', 'heist', 'santa'] as const)(
  'a guest who is away when a %s match ends',
  (kind) => {
    // The figures in which both runs must agree.
    const tally = () => {
      const { trophies, wins, losses, matchesPlayed, lifeStats } = S;
      return { trophies, wins, losses, matchesPlayed, stats: lifeStats };
    };
    /** The host's device leaves the results. */
    async function leaveResults(host: DuelHost, roomId: string): Promise<void> {
      // The page writes as the host for one call. The account is put back before the first await,
      // so none of the page's own work runs under the wrong one.
      device.backend = others[0];
      writeDropResults(host, roomId, [others[0].uid, me.uid]);
      device.backend = me;
      await pass(500);
    }

    // Plays a win and then a loss in one room. If `isAway`, the first host falls silent until the
    // guest is paid for a broken match, and only then goes on to the end. It starts from a new
    // save, as each test calls it twice.
    async function playTwoMatches(isAway: boolean, comeBack: () => Promise<unknown>): Promise<object> {
      newGame();
      S.trophies = 190;
      vi.mocked(showResults).mockClear();
      const roomId = await hostRoom(others[0]);
      await sitDown(me, roomId, 1);
      const first = await playWith(kind, roomId);
      if (isAway) {
        ticking.delete(first);
        await pass(35_000);
        expect(results()).toMatchObject([{ trophyDelta: 0, context: { headline: t('net.drop.headline') } }]);
        ticking.add(first);
      }
      await winFor(1, first);
      await leaveResults(first, roomId);
      await pass(5000);
      // Closes what is on screen, so that a result which waits for its turn can be shown.
      results().at(-1)?.context.onClose?.();
      const second = await playWith('versus', roomId);
      await winFor(0, second);
      await leaveResults(second, roomId);
      await pass(5000);
      await comeBack();
      results().at(-1)?.context.onClose?.();
      await pass(5000);
      return tally();
    }

    it.each([
      ['after a minute', () => vi.advanceTimersByTimeAsync(60_000)],
      ['after eleven', () => vi.advanceTimersByTimeAsync(660_000)],
      ['after a crash', () => crashAndStartAgain(() => pass(1000))],
    ])('and who plays on in the same room and comes back %s has both, once', async (_, comeBack) => {
      const present = await playTwoMatches(false, comeBack);
      // The run of a player who was there is the measure, so no sums are written down here. Paying
      // twice, or mixing up the two matches, would make the tallies differ.
      expect(await playTwoMatches(true, comeBack)).toEqual(present);
    });
  },
);

describe.each(['versus', 'heist', 'santa'] as const)("a party's %s is paid once", (mode) => {
  const battles = () => S.lifeStats?.battles ?? 0;
  const crash = () => crashAndStartAgain(() => pass(1000));

  // Returns while the end is still on screen and nothing is booked. Each row then does something
  // different in that gap.
  const win = async () => winFor(1, await playWith(mode));

  it.each([
    ['the player stays for the results', () => pass(6000), 1],
    ['the player leaves while the end is on screen', exitMatch, 0],
    ['the player goes on to another match', () => hostFriendlyRoom(), 0],
    ['the page is closed', () => window.dispatchEvent(new Event('pagehide')), 0],
    ['the page crashes while the end is on screen', crash, 0],
  ])('when %s', async (_, happen, resultScreens) => {
    await win();
    expect(battles()).toBe(0);
    await happen();
    await pass(500);
    const paid = { battles: 1, wins: 1, shown: resultScreens };
    expect({ battles: battles(), wins: S.wins, shown: results().length }).toEqual(paid);
    // Starting once more must not find anything left to pay.
    await crash();
    expect({ battles: battles(), wins: S.wins }).toEqual({ battles: 1, wins: 1 });
    // The first events of a day pay in full.
    expect(S.dailyCaps?.counts).toEqual(
      { heist: { partyHeist: 1 }, santa: { partySanta: 1 }, versus: undefined }[mode],
    );
  });

  it('when its end has come to a hidden page, and its host has left no other word of it', async () => {
    const host = await playWith(mode);
    // Frames are collected, not drawn, as in a hidden page. The length that `push` returns serves
    // as the handle.
    const waiting: FrameRequestCallback[] = [];
    const frames = vi.spyOn(window, 'requestAnimationFrame').mockImplementation((draw) => waiting.push(draw));
    await winFor(1, host);
    await pass(1500);
    // The host closes without leaving a result on the server, so the page has nothing but what it
    // received itself before it was hidden.
    host.close();
    await pass(60_000);
    frames.mockRestore();
    // The held frames are asked for again, and with them the loop picks up where it stopped.
    waiting.forEach(requestAnimationFrame);
    await pass(6000);
    expect([S.wins, battles(), results().map(({ place }) => place)]).toEqual([1, 1, [1]]);
  });

  it('when its leader vanishes for good, without a win, a loss or trophies', async () => {
    const { coins } = S;
    ticking.delete(await playWith(mode));
    await pass(40_000);
    const [sub, modeLabel] = {
      versus: [t('net.drop.lost'), 'PARTY SHOWDOWN'],
      heist: [t('party.leader.dropped'), 'PARTY HEIST'],
      santa: [t('party.leader.dropped'), 'ZUZUD ODUVAVUR'],
    }[mode];
    const context = { headline: t('net.drop.headline'), sub, modeLabel, total: 2 };
    expect(results()).toMatchObject([{ trophyDelta: 0, context }]);
    // Its party still expects a player whose page is reloaded on the results.
    expect(readGuestRecord()).toMatchObject({ isPartyMatch: true });
    expect([S, S.coins > coins]).toMatchObject([
      { matchesPlayed: 1, wins: 0, losses: 0, trophies: 190 },
      true,
    ]);
  });
});

it.each(['trio', 'duos'] as const)('who crashes as a %s is won reads the same as who stays', async (mode) => {
  // Plays one match to a win and gives the words of its results. `wait` is the only thing in which
  // the two runs differ.
  const told = async (wait: () => Promise<unknown>) => {
    vi.mocked(showResults).mockClear();
    await winFor(1, await playWith(mode));
    await wait();
    await pass(6000);
    return results().map(({ place, context: { sub, modeLabel } }) => ({ place, sub, modeLabel }));
  };
  const there = await told(() => pass(1000));
  expect(there).toMatchObject([{ place: 1, sub: t('result.teamwon') }]);
  newGame();
  expect(await told(() => crashAndStartAgain(() => pass(1000)))).toEqual(there);
});

// Figures from a host are outside this page's control. If they were added up as they come, an
// overflow to Infinity would be stored by JSON as null, and the save would read as damaged.
it("a host's boundless figures leave a sound save", async () => {
  const host = await playWith('versus');
  setFields(host.state?.fighters[1] ?? expect.unreachable(), { dmgDealt: 1e300, kos: 1e300 });
  await winFor(1, host);
  await pass(6000);
  expect([S.wins, restoreSave(JSON.parse(JSON.stringify(S)), S).damaged]).toEqual([1, false]);
});

// Here the page is the host, and the loop is given `onMatchEnd` and no terms.
it('a round of a series pays nothing, shows nothing, and leaves its transport open', async () => {
  const [onMatchEnd, signals] = [vi.fn(), network.signalPair()];
  const host = new DuelHost({
    params: {},
    signal: signals.host,
    onStart: () => runNetLoop(host, { onMatchEnd }),
  });
  const guest = new DuelGuest({ signal: signals.guest, localCreature: lineUp(1)[0] });
  ticking.add(guest);
  for (const net of [host, guest]) net.start();
  await Promise.all([signals.host.connect(), signals.guest.connect()]);
  // Each round runs over the same connection, restarted with a new line-up. Seat 1 loses first and
  // then seat 0, so the winners are 0 and 1.
  for (const loser of [1, 0]) {
    host.restartHost(lineUp(2));
    await pass(1000);
    kill(host.state ?? expect.unreachable(), host.state?.fighters[loser] ?? expect.unreachable());
    await pass(4500);
  }
  expect(onMatchEnd.mock.calls.map(([{ winner }]) => winner)).toEqual([0, 1]);
  expect([results(), S.matchesPlayed, host.isClosed]).toEqual([[], 0, false]);
});
