// @vitest-environment happy-dom
// This page in a party with devices that the test works by hand, over the real backend and a simulated network.
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { BackendError, doc, query, serverTime } from '../../../base/backend';
import type { Client } from '../../../base/backend/client';
import { type RealBackend, realBackend } from '../../../base/backend/testing/real-backend';
import {
  befriend,
  FIGHTER,
  hostRoom,
  sampleInvite,
  sampleRoom,
  sitDown,
} from '../../../base/backend/testing/samples';
import { roomService } from '../../../base/net/room-service';
import { DuelGuest, DuelHost } from '../../../base/net/transport';
import { simulatedNetwork } from '../../../base/net/transport/testing/simulated-network';
import { lineUp } from '../../../base/net/transport/testing/table';
import { Lifetime } from '../../../base/platform/lifetime';
import { holdTabLock } from '../../../base/platform/tab-locks';
import { freshCreature, newGame, S } from '../../../base/save';
import { social } from '../../../base/social/state';
import { html, renderInto } from '../../../base/ui/html';
import { coverMenus, currentView, go, menusAreShown, render } from '../../../base/ui/navigation';
import { connectDrawing } from '../../../base/ui/navigation/navigate';
import { addRoom } from '../../../base/ui/navigation/rooms';
import { closeLayers, openLayer } from '../../../base/ui/overlays';
import { offered, slot } from '../../../base/ui/slots';
import { lend, mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { type FlagName, funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { STAGE } from '../../../game/meta/onboarding/record';
import { type PartySeat, type RoomWrite, seatClearWrite } from '../../../game/meta/party/members';
import type { PartyMode } from '../../../game/meta/party/modes';
import { newVote } from '../../../game/meta/party/rematch';
import { santaIsOpen } from '../../../game/meta/seasons/season-two';
import { trainerFrom } from '../../../game/meta/social/trainer';
import { MAXLVL } from '../../../game/rules/creatures';
import type { Fields } from '../../../game/wire/backend/documents';
import { SEATS, seatField, seatWrite } from '../../../game/wire/backend/seats';
import { PARTY_SEATS } from '../../../game/wire/backend/sizes';
import { exitMatch } from '../match/exit';
import { party as hooks } from '../match/party-hooks';
import { payMatch, showdownEnd } from '../match/rewards';
import { onlineRoom } from '../online/face';
import { hostFriendlyRoom } from '../online/friendly/host';
import { readGuestRecord, writeGuestRecord } from '../online/guest-record';
import { runNetLoop } from '../online/run';
import { noteSeat } from '../online/run/guest-notes';
import { seatGuests } from '../online/seating';
import { cancelActivity } from '../online/state';
import { showResults } from '../results';
import { showClosingCard } from '../santa/results';
import { newMatch } from '../state';
import { passTime } from '../testing/pass-time';
import { startParty } from '.';
import { rematchControl, rematchFarewell } from './after/rematch';
import { returnToPartyLobby } from './after/return';
import { partyRoom } from './face';
import { kickMember } from './lobby/deeds';
import { joinLobby } from './lobby/guest';
import { createLobby } from './lobby/host';
import { lineUp as partyLineUp } from './start/line-up';
import { beAlone, type Lobby, party } from './state';

/**
 * The mock factories below are lifted above the imports, so what they read must be lifted as well.
 * They look the backend up at each call: a test that sets it to undefined takes the line away, and
 * putting it back restores it.
 */
const device = vi.hoisted(() => ({ backend: undefined as Client | undefined }));

vi.mock('../../../base/backend', async (original) => ({
  ...(await original<object>()),
  connectBackend: vi.fn(async () => device.backend),
  // This one and the next are plain functions, whereas connectBackend is a mock function, so that
  // a single test can delay or refuse a connection.
  whenBackendConnects: async () => device.backend,
  backendIfOnline: () => device.backend,
}));
// The account is read at the time of the call, which lets beforeEach and the test of crossing
// invites exchange the player.
vi.mock('../../../base/social/session', () => ({ ensureAccount: async () => social.account }));
vi.mock('../../../game/meta/seasons/season-two', async (original) => ({
  ...(await original<object>()),
  santaIsOpen: vi.fn(() => false),
}));
vi.mock('../santa/wheel', () => ({ showSantaWheel: vi.fn(({ onDone }) => onDone()) }));
// The results are not drawn, but their calls are kept: tests read the place and the trophies from
// them. closeResults must exist too, since showLobby calls it on the way to the menus.
vi.mock('../results', () => ({ showResults: vi.fn(), closeResults() {} }));
// No match is played here. A call of runNetLoop is the sign that one has begun, and its arguments
// hold the net and the options that the tests examine.
vi.mock('../online/run', () => ({ attachView() {}, runNetLoop: vi.fn() }));
vi.mock('../online/availability', () => ({
  refuseIfNo3d: () => false,
  noteOnline() {},
  refreshOnlineEstimate() {},
  playersOnline: () => 0,
}));
// The reveal takes 2000 ms of fake time, so a match counts as begun only after that much has been
// passed.
vi.mock('../online/reveal', () => ({
  introOptions() {},
  showMatchFoundReveal: (_: unknown, done: () => void) => setTimeout(done, 2000),
}));
vi.mock('../intro', () => ({
  cancelIntro() {},
  showTeamIntroCards: (_: string, _cards: unknown, done: () => void) => done(),
}));

let server: RealBackend;
let me: Client;
let bob: Client;
let cy: Client;
let network: ReturnType<typeof simulatedNetwork>;
let life: Lifetime;
let code: ReturnType<typeof startParty>;

/**
 * Read from the server itself, not through a player's client: the answer stays true while a test
 * makes that client fail.
 */
const roomOf = (roomId: string) => server.read(doc('room', roomId));
const invitesOf = (player: Client) => player.list(query('invites', { uid: player.uid }));
/**
 * Starts since the last clearAllMocks, which beforeEach calls, so the count begins at zero in each
 * test.
 */
const matches = () => vi.mocked(runNetLoop).mock.calls.map(([net, options]) => ({ net, options }));
const playLabel = () => offered('play')?.label;

/**
 * Longer waits are cut more coarsely to keep them quick. Up to 5000 ms the second argument is 25;
 * for 240,000 ms it is 1200.
 */
const pass = (ms = 500) => passTime(ms, Math.max(25, ms / 200));

/**
 * The true function is taken out before the spy is put in its place; asking funFlags.on from
 * within the replacement would call the replacement again. The flag comes back when the test's
 * life ends.
 */
function switchOff(flag: FlagName): void {
  const { on } = funFlags;
  const spy = vi.spyOn(funFlags, 'on').mockImplementation((name) => name !== flag && on(name));
  life.add(() => spy.mockRestore());
}

/**
 * A new id by default, so two calls leave two invites, even from one friend to one room. The name
 * shown is Bob's, whoever sends.
 */
async function receive(from: Client, roomId: string, id = from.newId()): Promise<void> {
  await from.set(doc('invite', me.uid, id), { ...sampleInvite(from, roomId), fromName: 'Bob' });
  await pass();
}

/**
 * createLobby gives null without an account. Throwing here stops the test at the cause and spares
 * the callers a check.
 */
async function lead(mode: PartyMode): Promise<Lobby> {
  const lobby = await createLobby(mode);
  if (!lobby) throw new Error('no lobby');
  return lobby;
}

/**
 * Takes a seat as a foreign device would: by a plain write to the room, past joinLobby and its
 * checks, and then with a true DuelGuest over the simulated network. The peer name must be the one
 * the leader expects. That is s1 for seat 1 in a new room, and s1g1 once partyGen has become 1,
 * else the two do not find each other.
 */
async function sit(
  guest: Client,
  roomId: string,
  seat: PartySeat,
  { Creature = FIGHTER, peer = `s${seat}` } = {},
) {
  const Name = guest === bob ? 'Bob' : 'Cy';
  await guest.update(doc('room', roomId), seatWrite(seat, { Uid: guest.uid, Name, Creature, Ready: true }));
  const signal = roomService(guest).makeSignal(roomId, 'guest', peer);
  // This fighter is the same for each guest and differs from the one written to the seat, so a
  // test can tell which of the two the leader went by.
  const net = new DuelGuest({ signal, localCreature: { sp: 'voltfox', lvl: 3 } });
  life.add(() => net.close());
  net.start();
  await signal.connect();
  await pass();
  return net;
}

/** The host's device connects whoever sits down in its room. */
function connectGuestsOf(host: Client, roomId: string): DuelHost {
  // Offers no more than the leader's transport does. The seating follows the room by a watch, so a
  // guest who sits down later is connected without another word from the test.
  const net = new DuelHost({ maxGuests: 2, params: { seed: 1 } });
  const seating = seatGuests(net, roomService(host), roomId);
  life.add(roomService(host).watchRoom(roomId, (room) => room && seating.follow(room)));
  life.add(() => net.close());
  return net;
}

/**
 * Bob as a leader whose moves the test makes itself. None of the page's leader code runs for him:
 * no heartbeat, no countdown and no sweep, so whatever happens to the room comes from a write in
 * the test.
 */
async function bobLeads() {
  const roomId = await hostRoom(bob, { status: 'party', private: true, mode: 'duos', hostName: 'Bob' });
  const net = connectGuestsOf(bob, roomId);
  // Lets half a second pass after the write, so that this page has heard of it by the time the
  // caller goes on.
  const write = (fields: RoomWrite) => bob.update(doc('room', roomId), fields).then(() => pass());
  return { roomId, net, write };
}

/**
 * This page sits down by its real code, unlike the guests of sit().
 */
async function inBobsParty() {
  const led = await bobLeads();
  await joinLobby(led.roomId);
  await pass();
  return led;
}

/**
 * If no button is offered, nothing is pressed and no error is thrown, so callers check matches()
 * afterwards. The 4000 ms have to hold the countdown and the 2000 ms of the mocked reveal.
 */
async function start(): Promise<void> {
  offered('play')?.press();
  await pass(4000);
}

// The document and the registered rooms outlast the single test. What belongs to a player or a
// party is built anew in beforeEach.
beforeAll(() => {
  mountAppPage();
  document.getElementById('mvSplash')?.remove();
  // A home screen with just the slots that the party fills. Without them there would be no bar,
  // podium or cross for tap() to find.
  const stage = () =>
    html`${slot('lobbyBar', undefined)}${slot('lobbySeats', { side: 'left' })}${slot('lobbySeats', { side: 'right' })}`;
  addRoom({
    screens: { home: { load: () => ({ render: stage }) }, battle: { load: () => ({ render: () => '' }) } },
  });
  for (const room of [onlineRoom, partyRoom]) addRoom(room);
  connectDrawing(() => {});
});

beforeEach(async () => {
  // Fake time begins before the backend, the network and the party are made, so that the timers
  // they set are moved by pass().
  vi.useFakeTimers();
  lend({ social: { partyChat: async () => ({ follow() {}, isOn: () => false }), askForPush() {} } });
  network = simulatedNetwork({ delayMs: 5 });
  vi.stubGlobal('RTCPeerConnection', network.PeerConnection);
  vi.clearAllMocks();
  // The session storage holds the note by which a party is found after a reload. Left over, it
  // would lead this test into the party of the one before.
  for (const storage of [localStorage, sessionStorage]) storage.clear();
  newGame();
  // Two different creatures, so that a change of the chosen fighter shows in the room.
  S.creatures = [freshCreature('voltfox', 6), freshCreature('frostbear', 2)];
  server = await realBackend();
  [me, bob, cy] = await Promise.all([server.player(), server.player(), server.player()]);
  for (const friend of [bob, cy]) await befriend(me, friend);
  // Backend, account and friends have to be in place before startParty, which begins to use them.
  device.backend = me;
  social.account = { uid: me.uid, name: 'Ann', tag: null, reqFrom: 'anyone' };
  // Online is set on purpose: a friend who is known to be offline would have its seat freed by the
  // leader's sweep.
  social.friends = [bob, cy].map(({ uid }) =>
    trainerFrom(uid, { name: uid === bob.uid ? 'Bob' : 'Cy', online: true, lastSeen: 1 }, 0),
  );
  life = new Lifetime();
  code = startParty(life);
  go('home');
  await pass();
});

// Everything is ended first, and then time passes once more, so that the last writes and timers
// run out under the fake clock and do not reach into the next test.
afterEach(async () => {
  cancelActivity();
  exitMatch();
  life.end();
  closeLayers();
  await pass();
  vi.useRealTimers();
});

describe('the leader', () => {
  it.each([
    ['trio', [0, 0, 0, 1, 1, 1, 2, 2, 2, 3, 3, 3]],
    ['duos', [0, 0, 1, 1, 2, 2, 3, 3, 4, 4]],
    ['versus', [0, 1]],
    ['heist', [0, 0, 0, 1, 1, 1]],
  ] as const)('starts %s once, with a guest who cannot lie about its level', async (mode, teams) => {
    const { roomId } = await lead(mode);
    const guest = await sit(bob, roomId, 1, { Creature: { sp: 'frostbear', lvl: 999, stage: 2 } });
    // Pressed here and once more in start(): two presses in one countdown must still make one
    // match.
    offered('play')?.press();
    await start();
    expect(matches()).toHaveLength(1);
    // One team number for each player, bots included: trio gives twelve players in four teams of
    // three, duos ten in five pairs, heist six in two teams.
    expect(guest.players.map(({ team }) => team)).toEqual(teams);
    // The seat claims level 999, and the line-up holds MAXLVL. The guest's own device receives it
    // this way, so the cut is made before the line-up is sent.
    expect(guest.players[1]).toMatchObject({ sp: 'frostbear', lvl: MAXLVL, name: 'Bob' });
    expect(matches()[0].options?.terms).toMatchObject({ origin: 'party', forTrophies: mode !== 'versus' });
    // The room is kept through the match, and its generation goes from none to 1, which gives the
    // next gathering new signal names.
    expect(await roomOf(roomId)).toMatchObject({ status: 'match', partyGen: 1 });
  });

  it('tells every device of the same giant, and gives the mode up when its event ends', async () => {
    vi.mocked(santaIsOpen).mockReturnValue(true);
    const guest = await sit(bob, (await lead('santa')).roomId, 1);
    await start();
    // The index is compared with the one in the leader's own net. If each device chose its giant
    // by itself, the two could differ.
    expect([guest.players.length, guest.santaIdx >= 0, guest.santaIdx]).toEqual([
      5,
      true,
      matches()[0].net.santaIdx,
    ]);
    const rematch = rematchControl(matches()[0].options?.rematch ?? expect.unreachable());
    showClosingCard({ party: true, rematch, close() {}, again() {} });
    expect(textOf('.santa-rematch')).toBe(t('rematch.backtoparty'));
    // The event closes between the match and the return. The room still says santa when it is
    // opened again, and followMode finds the mode closed on its first look, sets the usual one and
    // says why.
    vi.mocked(santaIsOpen).mockReturnValue(false);
    returnToPartyLobby();
    await pass();
    expect([party.lobby?.room.mode, textOf('#toast')]).toEqual(['trio', t('party.mode.santaended')]);
  });

  it('falls back to trio for a third, and still plays when the first guest has gone', async () => {
    const lobby = await lead('duos');
    await sit(bob, lobby.roomId, 1);
    const guest = await sit(cy, lobby.roomId, 2);
    // The third member makes three, a size for which duos is not offered. The change comes from
    // followMode, without a tap by the leader.
    expect([lobby.room.mode, textOf('#toast')]).toEqual(['trio', '3 players: Trio Showdown']);
    await kickMember(lobby, bob.uid);
    // With Bob removed two are left, so versus fits again and followMode lets it stand.
    await lobby.write({ mode: 'versus' });
    await pass();
    expect(lobby.room).toMatchObject({ guest1Uid: '' });
    await start();
    // Cy sits in the second seat but plays in slot 1: closedRanks moves the guests up before they
    // are seated, so the gap in front of Cy reaches neither the line-up nor the list of uids.
    expect([guest.mySlot, matches()[0].options?.seatUids]).toEqual([1, [me.uid, cy.uid]]);
  });

  it('calls the start off when the guest leaves, and connects whoever takes the seat next', async () => {
    const { roomId } = await lead('trio');
    await sit(bob, roomId, 1);
    offered('play')?.press();
    await pass(1500);
    // The seat is cleared 1500 ms after the press, while the countdown is still running. The
    // following 5000 ms would have been enough for the match to begin.
    await bob.update(doc('room', roomId), seatClearWrite(1));
    await pass(5000);
    expect([matches(), textOf('#toast'), (await roomOf(roomId))?.countdownAt]).toEqual([
      [],
      'Bob left the party.',
      null,
    ]);
    expect(offered('play')).toBeUndefined();
    // The same seat and peer name are used by somebody else now. The name in the line-up shows
    // that the leader has linked the new guest and kept nothing of Bob.
    const guest = await sit(cy, roomId, 1);
    await start();
    expect(guest.players[1].name).toBe('Cy');
  });

  it('starts by itself in the older style, once all are ready', async () => {
    switchOff('partyLeaderStart');
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    offered('play')?.press();
    await pass(2000);
    // A guest who takes back its "ready" holds the start for as long as the test waits. Ready
    // again, the match begins without a second press.
    await bob.update(doc('room', roomId), { guest1Ready: false });
    await pass(15_000);
    expect(matches()).toEqual([]);
    await bob.update(doc('room', roomId), { guest1Ready: true });
    await pass(15_000);
    // In this style the room does not outlast the start, unlike in the tests where it ends in
    // status match.
    expect([matches().length, await roomOf(roomId)]).toEqual([1, null]);
  });

  it('takes nobody along into a quick match who is in a match of its own', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    await bob.update(doc('room', roomId), { guest1Away: true });
    await pass();
    // The quick match would take along whoever sits in the room, so the tap is refused while a
    // guest is away, and the lobby stays as it was.
    tap('#partyQuickMatch');
    await pass();
    expect([party.lobby?.roomId, textOf('#toast')]).toEqual([roomId, 'Waiting for Bob to come back…']);
  });

  it('waits in the same room for a guest to come back, and frees the seat of one who has vanished', async () => {
    const { roomId } = await lead('trio');
    await sit(bob, roomId, 1);
    await sit(cy, roomId, 2);
    await start();
    returnToPartyLobby();
    await pass();
    // One match has been played, so the guest signals as s1g1. Once it is linked, followReturning
    // strikes it from partyAway, and Cy alone is left there.
    await sit(bob, roomId, 1, { peer: 's1g1' });
    expect([offered('play')?.sub, party.lobby?.room.partyAway]).toEqual(['FOR CY', [cy.uid]]);
    // Now Cy is known to be offline, and that outweighs its still being listed as returning: the
    // sweep counts its seat as vacant in its next rounds and frees it within the 70 s.
    social.friends = social.friends.map((friend) => ({ ...friend, online: friend.uid !== cy.uid }));
    await pass(70_000);
    expect(offered('play')).toMatchObject({ label: 'START', look: undefined });
    // A leader whose page ends removes the room, for there is nobody else who would look after it.
    window.dispatchEvent(new Event('pagehide'));
    await pass();
    expect(await roomOf(roomId)).toBeNull();
  });

  it('finds its room again after a long match, and plays the next one there', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    await start();
    // Twelve minutes with the server's clean-up after each six. The heartbeat of a minute goes on
    // for the kept room too, and without it the room would look abandoned.
    for (const minutes of [6, 6]) {
      await pass(minutes * 60_000);
      await server.running.sweep();
    }
    returnToPartyLobby();
    await pass();
    const guest = await sit(bob, roomId, 1, { peer: 's1g1' });
    await start();
    // Ten players in the second match say that the guest has been linked under the new generation
    // and that the line-up was filled up as usual.
    expect([matches().length, guest.players.length]).toEqual([2, 10]);
    // The third match must not hear the signals of the second.
    expect((await roomOf(roomId))?.partyGen).toBe(2);
  });

  it('keeps the seats of its friends while its own line is away', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    social.friends = social.friends.map((friend) => ({ ...friend, online: false }));
    // Without a backend the sweep works on an empty list of guests, so the 70 s that the friends
    // appear offline count against nobody. After the line is back, 10 s are two rounds of the
    // sweep, too few to free a seat.
    device.backend = undefined;
    await pass(70_000);
    device.backend = me;
    await pass(10_000);
    expect((await roomOf(roomId))?.guest1Uid).toBe(bob.uid);
  });

  it('waits for minutes for a guest who is online and plays on, and then frees its seat', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    await start();
    returnToPartyLobby();
    // The guest is not linked, but it stands in partyAway and is online, so isReturning protects
    // its seat. That protection has an end set when the lobby opened: after 240 s it still holds,
    // after 380 s it has run out.
    await pass(240_000);
    expect(offered('play')?.sub).toBe('FOR BOB');
    await pass(140_000);
    expect([offered('play'), (await roomOf(roomId))?.guest1Uid]).toEqual([undefined, '']);
  });

  it('leaves no empty lobby open during a ranked match, where a guest would wait', async () => {
    const { roomId } = await lead('duos');
    const match = life.child();
    // The lock lives on a child of the test's life and is ended at the close, so that it does not
    // count as a running match any longer.
    holdTabLock('mv-ranked-match', match);
    await pass();
    expect([party.lobby, await roomOf(roomId)]).toEqual([null, null]);
    match.end();
  });

  it('comes back to its room as soon as there is a line, and whom it invites meanwhile is invited there', async () => {
    const { roomId } = await lead('trio');
    await sit(bob, roomId, 1);
    await start();
    // The first look at the room fails and is made again. The invite pressed in between has to
    // wait for the outcome: sent at once, it could name no room, or a second one.
    vi.spyOn(me, 'read').mockRejectedValueOnce(new BackendError('unavailable'));
    returnToPartyLobby();
    void code.playWithFriend(cy.uid);
    await pass(3000);
    expect([party.lobby?.roomId, (await roomOf(roomId))?.guest1Uid]).toEqual([roomId, bob.uid]);
    expect((await invitesOf(cy)).map(({ fields }) => fields.roomId)).toEqual([roomId]);
    // Giving up the room goes through untilOnline, so a failed delete is repeated and the room
    // does not stay behind.
    vi.spyOn(me, 'delete').mockRejectedValueOnce(new BackendError('unavailable'));
    tap('#partyLeave');
    await pass(3000);
    expect(await roomOf(roomId)).toBeNull();
  });

  it.each(['update', 'set'] as const)(
    'leaves no room behind when it leaves while its %s is under way',
    async (how) => {
      // A room that is kept is changed, and a new one is made.
      if (how === 'set') switchOff('partyPersist');
      await sit(bob, (await lead('duos')).roomId, 1);
      await start();
      const write = me[how] as Client['set'];
      // The write is made in full, and the player leaves before its answer is handled. The lobby
      // code then finds that it is no longer wanted and gives the room up again. Skipping that
      // would leave a room that nobody leads.
      vi.spyOn(me, how).mockImplementationOnce(async (...fields: Parameters<typeof write>) => {
        await write(...fields);
        tap('#partyLeave');
      });
      returnToPartyLobby();
      await pass(2000);
      expect([party.lobby, await me.list(query('ownRooms', { uid: me.uid }))]).toEqual([null, []]);
    },
  );

  it('plays alone when there is no line for a minute after a match', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    await start();
    // Each read fails from here on, not just the first. Half a second later the button still waits
    // for Bob; after a minute the page gives up, says so and lets the player go on alone.
    vi.spyOn(me, 'read').mockRejectedValue(new BackendError('unavailable'));
    returnToPartyLobby();
    await pass();
    expect(offered('play')?.sub).toBe('FOR BOB');
    await pass(60_000);
    expect([offered('play'), textOf('#toast')]).toEqual([undefined, t('party.net.connectfailed')]);
  });

  it('waits for a guest in a match of its own, and frees the seat of one who has crashed', async () => {
    const { roomId } = await lead('trio');
    await sit(bob, roomId, 1);
    // A guest who is away keeps its seat and its link, but START has to wait for it.
    await bob.update(doc('room', roomId), { guest1Away: true });
    await start();
    expect([matches(), offered('play')?.sub, textOf('.ready-pill')]).toEqual([[], 'FOR BOB', 'BACK SOON']);
    await bob.update(doc('room', roomId), { guest1Away: false });
    await pass();
    offered('play')?.press();
    await pass();
    // The same once the countdown runs: going away in its midst calls it off.
    await bob.update(doc('room', roomId), { guest1Away: true });
    await pass(4000);
    expect([matches(), textOf('#toast')]).toEqual([[], t('party.lstart.canceled')]);
    await cy.update(
      doc('room', roomId),
      seatWrite(2, { Uid: cy.uid, Name: 'Cy', Creature: FIGHTER, Away: true }),
    );
    // Cy was written into the seat without a connection, so there is no link and no entry in
    // partyAway to protect it. Bob is marked away as well, but his link stands, and the sweep
    // leaves him alone.
    await pass(70_000);
    expect(await roomOf(roomId)).toMatchObject({ guest1Uid: bob.uid, guest2Uid: '' });
  });

  it('gathers only the voters for a rematch, and does not wait for ever', async () => {
    switchOff('partyPersist');
    const { roomId } = await lead('trio');
    await sit(bob, roomId, 1);
    await sit(cy, roomId, 2);
    await start();
    const scope = matches()[0].options?.rematch ?? expect.unreachable();
    const button = document.createElement('button');
    rematchControl(scope)?.attach(button, () => {});
    button.click();
    await pass();
    // The count includes the player's own vote, and the seconds are the time that the others have
    // left.
    expect(button.textContent).toBe('WAITING1 of 3 · 20s');
    const { votes } = (await bob.read(doc('rematch', roomId))) ?? {};
    // The votes that are there are written back together with Bob's, because this field is set as
    // a whole.
    await bob.update(doc('rematch', roomId), { votes: { ...votes, [bob.uid]: 1 } });
    // Its word to go is lost, and said again.
    vi.spyOn(me, 'update').mockRejectedValueOnce(new BackendError('unavailable'));
    await pass(21_000);
    // Bob has voted and is called; Cy has not, and gets no invite although it sat in the party.
    expect([(await invitesOf(bob)).length, (await invitesOf(cy)).length, playLabel()]).toEqual([
      1,
      0,
      'WAITING…',
    ]);
    // Bob was called but does not come. When the hold is over, endArrivalOnTime drops him from
    // those waited for, and with nobody left the player is alone again.
    await pass(15_000);
    expect([party.snapshot, offered('play')]).toEqual([null, undefined]);
  });
});

describe('the leader of two', () => {
  it('takes the guest along into a quick match', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    tap('#partyQuickMatch');
    await pass();
    // The guest learns of the other room from this field of the party's room. The same leader
    // hosts it, so the guest can go there without searching.
    const followed = (await roomOf(roomId))?.qmFollow?.roomId ?? '';
    expect(await roomOf(followed)).toMatchObject({ hostUid: me.uid, quickMatch: true });
  });

  it('takes the guest along into a quick match that somebody else hosts, and that has a seat for both', async () => {
    const open = { quickMatch: true, grp: 1 } as const;
    // Takes every seat but the first, so this room has space for one. It must be passed over, for
    // the party would be split.
    const takenSeats = SEATS.slice(1).map((seat) => [seatField(seat, 'Uid'), 'somebody']);
    await server.put(
      doc('room', 'oneSeatLeft'),
      sampleRoom(bob, { ...open, ...Object.fromEntries(takenSeats) }),
    );
    const hosted = await hostRoom(cy, open);
    connectGuestsOf(cy, hosted);
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    tap('#partyQuickMatch');
    await pass(1000);
    expect((await roomOf(hosted))?.guest1Uid).toBe(me.uid);
    // The leader sits down as a guest and points its own guest to the same room.
    expect((await roomOf(roomId))?.qmFollow?.roomId).toBe(hosted);
  });
});

describe('the vote for a rematch among friends', () => {
  /** The results' main button. */
  async function afterMatch(host: Client, ...guests: Client[]) {
    // The ended match is represented by its room, whose id is the key for votes, goodbyes and the
    // scope alike. This player may be the host or one of the guests, depending on the order of the
    // arguments.
    const key = await hostRoom(host);
    for (const [at, guest] of guests.entries()) await sitDown(guest, key, PARTY_SEATS[at]);
    const members = [host, ...guests].map(({ uid }) => uid);
    const scope = { kind: 'friendly', key, hostUid: host.uid, members, names: {} } as const;
    const button = document.createElement('button');
    const sayGoodbye = rematchFarewell(scope);
    // The control is attached to a bare button: its text and state are what the tests look at.
    rematchControl(scope)?.attach(button, () => {});
    const leavers = async () => Object.keys((await bob.read(doc('matchLeavers', key)))?.left ?? {});
    // Merges one field for the guest, so goodbyes that are there already stay.
    const leave = (guest: Client) =>
      guest.merge(doc('matchLeavers', key), { [`left.${guest.uid}`]: Date.now() }).then(() => pass());
    const bobVotes = () => bob.set(doc('rematch', key), newVote(host.uid, 'friendly', bob.uid, Date.now()));
    return { key, members, button, sayGoodbye, leavers, leave, bobVotes };
  }

  it('opens a new room once all have voted who did not go home', async () => {
    const { key, button, sayGoodbye, leavers, leave, bobVotes } = await afterMatch(me, bob, cy);
    await bobVotes();
    button.click();
    await pass();
    expect(button.textContent).toBe('WAITING2 of 3 · 20s');
    // With two of three votes the room still waits for Cy. Its goodbye takes it out of the count,
    // so two of two have voted and the call to go follows without another tap.
    await leave(cy);
    const next = (await bob.read(doc('rematch', key)))?.go?.roomId ?? '';
    expect([next === key, (await roomOf(next))?.hostUid]).toEqual([false, me.uid]);
    // It starts as soon as the last voter is there.
    await sit(bob, next, 1);
    await pass(1000);
    expect(matches()).toHaveLength(1);
    // Who goes on to the rematch has not gone home: its farewell adds nothing, and Cy stays the
    // one leaver.
    sayGoodbye?.();
    await pass();
    expect(await leavers()).toEqual([cy.uid]);
  });

  it('takes a guest along whose first vote got lost', async () => {
    const { key, button, bobVotes } = await afterMatch(bob, me, cy);
    await bobVotes();
    // The first vote fails. The button must come back to showing Bob's vote alone, 1 of 3, and be
    // ready for another tap; if it stayed on waiting, the player would miss the call.
    vi.spyOn(me, 'transaction').mockRejectedValueOnce(new BackendError('unavailable'));
    button.click();
    await pass();
    expect([textOf('#toast'), button.textContent]).toEqual([
      t('rematch.failed'),
      expect.stringContaining('REMATCH1 of 3'),
    ]);
    button.click();
    await pass();
    const next = await hostRoom(bob);
    await bob.update(doc('rematch', key), { go: { at: Date.now(), roomId: next } });
    await pass();
    // The call names a room, and the page sits down there by itself, in the first seat.
    expect((await roomOf(next))?.guest1Uid).toBe(me.uid);
  });

  it('does not keep a guest whose host has gone without a word', async () => {
    const { button, bobVotes } = await afterMatch(bob, me);
    await bobVotes();
    button.click();
    // Both votes are there, but the call would have to come from the host. After 36 s without it
    // the button closes.
    await pass(36_000);
    expect([button.ariaDisabled, button.textContent]).toEqual(['true', 'REMATCHNot enough players']);
  });

  it('leaves a guest on the results who has not voted when the others go', async () => {
    const { key, button, bobVotes } = await afterMatch(bob, me, cy);
    await bobVotes();
    // Bob calls without this player's vote. The room named here does not exist, and it need not:
    // who has not voted is not taken along.
    await bob.update(doc('rematch', key), { go: { at: Date.now(), roomId: 'next' } });
    await pass();
    expect(button.textContent).toBe(`REMATCH${t('rematch.startedwithout')}`);
  });

  it('hears goodbye from whoever leaves, and asks for no vote that nobody else can give', async () => {
    const { members, button, sayGoodbye, leavers, leave } = await afterMatch(bob, me);
    await leave(bob);
    expect([button.ariaDisabled, button.textContent]).toEqual(['true', 'REMATCHNot enough players']);
    sayGoodbye?.();
    await pass();
    // Both names are there, in the order of members: Bob's from his own goodbye, this player's
    // from the farewell.
    expect(await leavers()).toEqual(members);
  });
});

describe('a guest', () => {
  it('shows the others its new fighter, stays ready for 30 s in the menus, and frees its seat', async () => {
    const { roomId } = await inBobsParty();
    S.selectedFighter = S.creatures[1].uid;
    // A screen away from home, but still in the menus. The seat stays ready at 29 s and no longer
    // at 31 s, and the new fighter reaches the room in the meantime.
    go('battle');
    await pass(29_000);
    expect(await roomOf(roomId)).toMatchObject({ guest1Ready: true, guest1Creature: { sp: 'frostbear' } });
    await pass(2000);
    expect([(await roomOf(roomId))?.guest1Ready, playLabel()]).toEqual([false, 'READY']);
    go('home');
    await pass();
    tap('#partyLeave');
    await pass();
    expect((await roomOf(roomId))?.guest1Uid).toBe('');
  });

  it.each<[string, (led: Awaited<ReturnType<typeof bobLeads>>) => unknown, number, boolean?]>([
    [t('party.removed'), ({ write }) => write({ kickUid: me.uid }), 0],
    [t('party.removed'), ({ write }) => write(seatClearWrite(1)), 0],
    [t('party.net.hostleft'), ({ roomId }) => bob.delete(doc('room', roomId)), 0],
    [t('party.net.hostleft'), ({ net }) => net.close(), 15_000, true],
    [t('party.net.hoststartfailed'), ({ write }) => write({ countdownAt: Date.now() }), 36_000],
  ])('is let go with a sentence: %s', async (sentence, happen, waitMs, comesToNext = false) => {
    const led = await inBobsParty();
    await happen(led);
    await pass(waitMs + 500);
    // The defaults stand for a room that has been deleted, where there is no seat left to look at.
    const { guest1Uid = '', guest1Away = false } = (await roomOf(led.roomId)) ?? {};
    // The last value tells the two kinds of leaving apart: the seat is empty in each case, and it
    // keeps the mark of one who may be back where the leader's line fell silent.
    expect([party.lobby, textOf('#toast'), guest1Uid, guest1Away]).toEqual([null, sentence, '', comesToNext]);
  });

  it('is told of a full party, and takes the second seat when another was quicker', async () => {
    const { roomId } = await bobLeads();
    const { transaction } = me;
    let getAhead = () => cy.update(doc('room', roomId), { guest1Uid: cy.uid });
    // Cy takes the first seat after this player's step has read the room and before it is
    // committed. The step then has to run again on the new state, finds seat 1 held by another and
    // takes 2. The intruder is replaced by an empty function, so the second run is left in peace.
    vi.spyOn(me, 'transaction').mockImplementationOnce((work) =>
      transaction(async (step) => {
        const result = await work(step);
        await getAhead();
        getAhead = async () => {};
        return result;
      }),
    );
    void joinLobby(roomId);
    await pass();
    expect(party.lobby?.place).toBe(2);
    const full = await bobLeads();
    await server.put(
      doc('room', full.roomId),
      sampleRoom(bob, { private: true, guest1Uid: 'dan', guest2Uid: 'eve' }),
    );
    // A refused move changes nothing: the player still sits in the first party.
    await joinLobby(full.roomId);
    expect([textOf('#toast'), party.lobby?.roomId]).toEqual([t('party.join.full'), roomId]);
  });

  it('follows the leader into a quick match', async () => {
    const { write } = await inBobsParty();
    const roomId = await hostRoom(bob, { quickMatch: true, grp: 1 });
    // The call carries its time in n. One that is 61 s old is taken for a leftover and ignored,
    // although the trigger is set; the same room with a fresh time is followed.
    await write({ qmFollow: { roomId, n: Date.now() - 61_000 }, quickMatchTrigger: true });
    expect(party.lobby).not.toBeNull();
    await write({ qmFollow: { roomId, n: Date.now() } });
    // The seat names the leader it came with, which keeps the two together in a room full of
    // strangers.
    expect(await roomOf(roomId)).toMatchObject({ guest1Uid: me.uid, guest1With: bob.uid });
    expect([party.lobby, party.snapshot?.stage]).toEqual([null, 'match']);
  });

  it.each([
    ['', false],
    [', and in which its page is reloaded', true],
  ])('belongs to its party through the quick match that it has followed into%s', async (_, isReloaded) => {
    const { write } = await inBobsParty();
    const roomId = await hostRoom(bob, { quickMatch: true, grp: 1 });
    const net = new DuelHost({ maxGuests: 9, params: { seed: 1 } });
    const seating = seatGuests(net, roomService(bob), roomId);
    life.add(roomService(bob).watchRoom(roomId, (room) => room && seating.follow(room)));
    life.add(() => net.close());
    await write({ qmFollow: { roomId, n: Date.now() }, quickMatchTrigger: true });
    await pass(1000);
    net.hostStart(lineUp(2));
    await pass(3000);
    expect([matches().length, hooks.waitsAfterMatch?.()]).toEqual([1, true]);
    if (isReloaded) {
      const [{ net: own, options = {} }] = matches();
      // What the running match would note for a reload is written by hand, since runNetLoop is a
      // mock. beAlone() then clears the party from memory, as a new page would have it.
      noteSeat(own, options);
      beAlone();
      void code.attemptGuestReconnect();
      await pass(15_000);
      expect(hooks.waitsAfterMatch?.()).toBe(true);
    }

    const leaderPlaysOn = (inBattle: boolean) => {
      const is = { online: true, inBattle };
      social.friends = social.friends.map((friend) =>
        friend.uid === bob.uid ? { ...friend, ...is } : friend,
      );
    };
    // While Bob is shown in battle, the wait goes on, here for 100 s. Once he is online and out of
    // battle without having opened the party, 70 s are enough to end it.
    leaderPlaysOn(true);
    returnToPartyLobby();
    await pass(100_000);
    expect(offered('play')?.sub).toBe('FOR BOB');
    leaderPlaysOn(false);
    await pass(70_000);
    expect([offered('play'), textOf('#toast')]).toEqual([undefined, t('party.ended')]);
    const next = await bobLeads();
    await receive(bob, next.roomId);
    // No tap on the invite is needed: the player was waiting for this very leader.
    expect(party.lobby?.roomId).toBe(next.roomId);
  });

  it('is not taken for away after results that were left while it sat down', async () => {
    const { roomId } = await bobLeads();
    coverMenus(true);
    const { transaction } = me;
    // moveIn decides on Away from what is on the screen during the step. The results are closed
    // after that and before the lobby is entered, so the seat says "away" of somebody who is home,
    // and has to be corrected.
    vi.spyOn(me, 'transaction').mockImplementationOnce(async (work) => {
      const seated = await transaction.call(me, work);
      coverMenus(false);
      return seated;
    });
    await joinLobby(roomId);
    await pass();
    expect(await roomOf(roomId)).toMatchObject({ guest1Uid: me.uid, guest1Away: false });
  });

  it('waits a minute for a leader whose phone has frozen', async () => {
    await inBobsParty();
    // The line is first disconnected for 25 s and then failed for another 25 s, and the change of
    // state must not end the wait. At 65 s in total the guest lets go.
    for (const state of ['disconnected', 'failed'] as const) {
      network.connections[0].become(state);
      await pass(25_000);
      expect(party.lobby).not.toBeNull();
    }
    await pass(15_000);
    expect([party.lobby, textOf('#toast')]).toEqual([null, t('party.net.dropped')]);
  });

  it('is not torn out of a match of its own', async () => {
    const { roomId, net, write } = await inBobsParty();
    // Covered menus stand for a match of the player's own. The seat follows in both directions,
    // without a tap.
    coverMenus(true);
    await pass();
    expect((await roomOf(roomId))?.guest1Away).toBe(true);
    coverMenus(false);
    await pass();
    expect((await roomOf(roomId))?.guest1Away).toBe(false);
    // The leader cannot know yet.
    coverMenus(true);
    await write({ countdownAt: Date.now() });
    // The leader starts before the mark has reached it. The guest's page must not begin that
    // match, for it would replace the one being played, so it leaves the party instead.
    net.hostStart(lineUp(2));
    await pass(3000);
    expect([menusAreShown(), matches(), party.lobby]).toEqual([false, [], null]);
    coverMenus(false);
  });

  it.each([
    ["a ranked match's ban", (match: Lifetime) => holdTabLock('mv-ranked-match', match)],
    ['a friendly room of its own', () => hostFriendlyRoom()],
  ])('is torn out of %s by no START, quick match or invite', async (_, begin) => {
    const { roomId, write } = await inBobsParty();
    const match = life.child();
    begin(match);
    openLayer({ id: 'ban', content: () => '' });
    await pass();
    const view = currentView();
    // Two things must survive: the screen and the layer on top of it. Going to the lobby would
    // close the layer, even if the view happened to be the same.
    const isLeftAlone = () => currentView() === view && document.querySelector('#ban') !== null;
    expect((await roomOf(roomId))?.guest1Away).toBe(true);
    // A countdown that is set and taken back again, which for a free guest would open the lobby.
    await write({ countdownAt: Date.now() });
    await write({ countdownAt: null });
    await cy.set(doc('invite', me.uid, 'cys'), sampleInvite(cy, 'cysRoom'));
    await pass(2000);
    expect([party.lobby?.roomId, isLeftAlone(), document.querySelector('#inviteCard')]).toEqual([
      roomId,
      true,
      null,
    ]);
    // A quick match cannot wait for this guest. It drops out of the party with a sentence, but
    // stays where it is.
    const quickRoom = await hostRoom(bob, { quickMatch: true, grp: 1 });
    await write({ qmFollow: { roomId: quickRoom, n: Date.now() }, quickMatchTrigger: true });
    expect([party.lobby, isLeftAlone(), textOf('#toast')]).toEqual([null, true, t('rematch.startedwithout')]);
    // The invite was held back, not lost: its card comes up as soon as the player is free and at
    // home.
    match.end();
    go('home');
    await pass(2000);
    expect(document.querySelector('#inviteCard')).not.toBeNull();
  });

  it('takes a suggested creature, and never sees a 1v1 pick', async () => {
    const { roomId, write } = await inBobsParty();
    await write({
      hostCreature: FIGHTER,
      mode: 'versus',
      hostSug: { to: me.uid, sp: 'frostbear', n: Date.now() },
    });
    // Before a 1v1 neither may choose by the other's pick, so the podium shows a question mark
    // even though the room holds the fighter.
    expect([textOf('.podium-art'), code.pickHiddenFor(bob.uid)]).toEqual(['?', true]);
    tap('#sugCard .yes');
    await pass();
    expect((await roomOf(roomId))?.guest1Creature?.sp).toBe('frostbear');
  });

  it.each([
    ['its own', () => me.uid, 0, 1],
    ["another account's", () => cy.uid, 0, 0],
    ['an old', () => me.uid, 660_000, 1],
    ["a day's old", () => me.uid, 86_400_000, 0],
  ])('after a reload, %s record', async (_, owner, ageMs, paid) => {
    // The result lies under the uid of the record's owner. With another account signed in, neither
    // matches and the record is dropped unpaid.
    const { roomId } = await bobLeads();
    const [uid, standing] = [owner(), { place: 2, total: 10, placeTotal: 10, won: false, draw: false, t: 1 }];
    await server.put(doc('dropResult', roomId, uid), { uid, ...standing });
    writeGuestRecord({
      roomId,
      beganAt: 0,
      uid,
      slot: 1,
      seats: [],
      isFunMatch: false,
      isPartyMatch: false,
      standing: null,
    });
    // Moves the clock without running the timers in between, as for a page that was closed: 660 s
    // later the match is still paid for, a day later it is not.
    vi.setSystemTime(Date.now() + ageMs);
    void code.attemptGuestReconnect();
    await pass(15_000);
    expect([S.matchesPlayed, vi.mocked(showResults).mock.calls.length, readGuestRecord()]).toEqual([
      paid,
      paid,
      null,
    ]);
  });
});

it('a guest is back in its match from the start on, and is paid for one that nobody has ended', async () => {
  const { net } = await inBobsParty();
  net.hostStart(
    partyLineUp(
      'duos',
      S.creatures.slice(0, 2).map((creature) => ({ ...creature, name: '' })),
    ),
  );
  await pass();
  // The record is there as soon as the match begins, so that a crash in its first seconds can be
  // made good too.
  expect(readGuestRecord()).toMatchObject({ match: net.matchId, slot: 1, isPartyMatch: true });
  vi.setSystemTime(Date.now() + 660_000);
  void code.attemptGuestReconnect();
  await pass();
  // No result can be found after 660 s, so the match counts as played and brings no trophies.
  expect([S.matchesPlayed, S.trophies, readGuestRecord()]).toEqual([1, 0, null]);
});

it.each([
  ['among friends still counts for the rematch', 'friendly', 'REMATCH'],
  ['in the match of its party still belongs to it', 'party', t('rematch.backtoparty')],
] as const)('a guest who reloads its page %s', async (_, kind, label) => {
  const isPartyMatch = kind === 'party';
  const key = await hostRoom(bob, isPartyMatch ? { status: 'party', private: true } : {});
  await sitDown(me, key, 1);
  const net = new DuelHost({ maxGuests: 2, params: { seed: 1 } });
  life.add(() => net.close());
  net.hostStart(lineUp(2));
  // The returning guest asks with a document of its own, and the host opens a new signal to that
  // uid under the id given there. The place in the match stays slot 1.
  const admit = (uid: string, { sigId }: Fields<'rejoin'>) =>
    net.addRejoinSlot(1, roomService(bob).makeSignal(key, 'host', sigId, { to: uid }), uid);
  life.add(
    bob.watchList(query('rejoins', { roomId: key }), ({ added }) => {
      for (const { id, fields } of added) admit(id, fields);
    }),
  );
  // The page that ended has said goodbye. Back again, the guest must still be a member, or its
  // rematch would count it among those who have gone.
  await me.merge(doc('matchLeavers', key), { [`left.${me.uid}`]: Date.now() });
  // The empty third seat is left out of members: three entries become two.
  const seat = { roomId: key, beganAt: 5, uid: me.uid, slot: 1, seats: [bob.uid, me.uid, null] };
  writeGuestRecord({ ...seat, isFunMatch: !isPartyMatch, isPartyMatch, standing: null });
  void code.attemptGuestReconnect();
  await pass(3000);
  const scope = matches()[0].options?.rematch ?? expect.unreachable();
  expect(scope).toMatchObject({ kind, hostUid: bob.uid, members: [bob.uid, me.uid] });
  const button = document.createElement('button');
  rematchControl(scope)?.attach(button, () => {});
  await pass();
  expect(button.textContent).toBe(label);
});

describe('a party outlasts the reload of', () => {
  // A reload in two halves. The page's end runs the real leaving code, and beAlone() with
  // uncovered menus then stands for the empty memory of a new page. The session storage is left as
  // it is, for the note in it is what the return goes by.
  async function reload(): Promise<void> {
    window.dispatchEvent(new Event('pagehide'));
    await pass();
    expect([party.lobby, party.kept]).toEqual([null, null]);
    beAlone();
    coverMenus(false);
  }

  /** By the room's last word a guest knows whether its leader may be back. */
  function hearWhoIsAway(roomId: string): () => readonly string[] | undefined {
    let away: readonly string[] | undefined;
    life.add(
      bob.watch(doc('room', roomId), (room) => {
        // Keeps the last version before the deletion. The null that follows would wipe out the
        // very word the test wants to read.
        if (room) away = room.partyAway;
      }),
    );
    return () => away;
  }

  it.each(['party', 'match'] as const)('a guest, whose seat is free meanwhile: %s', async (status) => {
    const { roomId, write } = await inBobsParty();
    await reload();
    // The seat is free for others, but marked as that of somebody who may return.
    expect(await roomOf(roomId)).toMatchObject({ guest1Uid: '', guest1Away: true });
    await write({ status });
    await code.returnAfterReload();
    await pass();
    // During the match there is no lobby to sit in. The guest waits and takes its seat when the
    // leader sets the room back to party.
    if (status === 'match') {
      expect(party.lobby).toBeNull();
      await write({ status: 'party' });
    }
    expect([party.lobby?.roomId, (await roomOf(roomId))?.guest1Uid]).toEqual([roomId, me.uid]);
  });

  it.each(['lobby', 'results'])(
    'its leader in the %s, who gathers the others in another room',
    async (place) => {
      const { roomId } = await lead('duos');
      await sit(bob, roomId, 1);
      if (place === 'results') await start();
      const awayAtLast = hearWhoIsAway(roomId);
      await reload();
      // The leader names itself as away and then deletes the room. From this order its guests can
      // tell a reload from a goodbye.
      expect([awayAtLast(), await roomOf(roomId)]).toEqual([[me.uid], null]);
      await code.returnAfterReload();
      await pass();
      expect(party.lobby?.room).toMatchObject({ hostUid: me.uid, mode: 'duos' });
      expect((await invitesOf(bob)).map(({ fields }) => fields.roomId)).toEqual([party.lobby?.roomId]);
      // Leaving also withdraws the invites that the return has sent; otherwise a friend could
      // accept one to a room that is gone.
      tap('#partyLeave');
      await pass();
      expect(await invitesOf(bob)).toEqual([]);
    },
  );

  it('its leader in a quick match that they play together', async () => {
    await sit(bob, (await lead('duos')).roomId, 1);
    tap('#partyQuickMatch');
    await pass();
    await reload();
    await code.returnAfterReload();
    await pass();
    expect((await invitesOf(bob)).map(({ fields }) => fields.roomId)).toEqual([party.lobby?.roomId]);
  });

  it('its leader, who invites until an invite gets through, and may stop waiting', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    await reload();
    const { set } = me;
    const loseInvites = vi
      .spyOn(me, 'set')
      .mockImplementation((ref, fields) =>
        ref.kind === 'invite' ? Promise.reject(new BackendError('unavailable')) : set(ref, fields),
      );
    await code.returnAfterReload();
    await pass();
    loseInvites.mockRestore();
    await pass(5000);
    expect([(await invitesOf(bob)).length, offered('play')?.sub]).toEqual([1, 'FOR BOB']);
    tap('.podium-cross');
    expect(offered('play')).toBeUndefined();
  });

  it.each([
    [true, 'before'],
    [false, 'before'],
    [true, 'after'],
    [false, 'after'],
  ])('its leader, who invites a guest only if its page has ended as well: %s, %s', async (Away, order) => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    if (order === 'after') await kill();
    // The two fields are cleared and marked in one write, as freeSeat does. Away decides: true
    // means a page that ended, false a guest who left on purpose and is not called back.
    await bob.update(doc('room', roomId), { ...seatClearWrite(1), ...seatWrite(1, { Away }) });
    await pass();
    if (order === 'before') await reload();
    await code.returnAfterReload();
    await pass();
    expect([(await invitesOf(bob)).length, offered('play') !== undefined]).toEqual([Number(Away), Away]);
  });

  it('its leader on the results, however the page ended, but not as a copy of its tab', async () => {
    const { roomId } = await lead('duos');
    await sit(bob, roomId, 1);
    await start();
    const crash = () => {
      // Ending the life without pagehide lets the locks go and leaves the room standing, as after
      // a crash.
      party.kept?.life.end();
      beAlone();
    };
    crash();
    const tab = life.child();
    // Another holder of the party's lock makes this page look like a copied tab. It must then
    // leave the room and the party to the tab that holds it.
    holdTabLock(`mv-party-${roomId}`, tab);
    const note = { ...sessionStorage };
    void code.returnAfterReload();
    await pass(10_000);
    expect([party.lobby, (await roomOf(roomId))?.hostUid]).toEqual([null, me.uid]);
    tab.end();
    // The note is put back for the second attempt, in which the lock is free. Now the page gathers
    // the party in a new room and removes the former one.
    Object.assign(sessionStorage, note);
    void code.returnAfterReload();
    await pass(2000);
    expect((await invitesOf(bob)).map(({ fields }) => fields.roomId)).toEqual([party.lobby?.roomId]);
    expect(await roomOf(roomId)).toBeNull();
  });

  const playRanked = () => holdTabLock('mv-ranked-match', life.child());
  async function playAlone(): Promise<void> {
    coverMenus(true);
    await pass();
    coverMenus(false);
  }

  it.each([
    ['reloads', true, 5000],
    ['closes its page', true, 60_000],
    ['leaves the party', false, 5000],
    ['reloads while the guest plays ranked', true, 5000, playRanked],
    ['reloads after the guest has gone on to a match', true, 5000, playAlone],
  ])(
    'its leader: a guest comes unasked only to one who %s',
    async (way, isPageEnd, awayMs, goOn = () => {}) => {
      const { roomId, write } = await inBobsParty();
      // The leader's own uid in partyAway is what distinguishes the end of a page from leaving. It
      // must be written before the delete, since nothing can be read from the room later.
      if (isPageEnd) await write({ partyAway: [bob.uid] });
      await bob.delete(doc('room', roomId));
      await pass(awayMs);
      await goOn();
      const next = await bobLeads();
      await bob.set(doc('invite', me.uid, next.roomId), sampleInvite(bob, next.roomId));
      await pass();
      // Of the five cases only the first ends in the new room. A minute is too long a wait, a
      // goodbye ends it, and a guest who has begun something else is not fetched.
      expect(party.lobby?.roomId).toBe(way === 'reloads' ? next.roomId : undefined);
    },
  );

  /** Its page ended without a word. */
  async function kill(): Promise<void> {
    // The delete is swallowed, so that ending the page tells nobody: no room removed, no seat
    // freed.
    const silence = vi.spyOn(me, 'delete').mockResolvedValue();
    party.lobby?.life.end();
    await pass();
    silence.mockRestore();
  }

  it.each([
    ['reloads again on the way back', reload],
    ['was killed', kill],
  ])('a guest or a leader who %s', async (_, end) => {
    const comeBack = async () => {
      await end();
      // The first return breaks off on its first read. The note has to survive this, for the
      // second return starts from it.
      vi.spyOn(me, 'read').mockRejectedValueOnce(new Error('the page has ended'));
      await expect(code.returnAfterReload()).rejects.toThrow();
      expect([party.lobby, offered('play')]).toEqual([null, undefined]);
      void code.returnAfterReload();
      // Shown at once, before the line answers. The press that follows must do nothing, as there
      // is no room yet to start in.
      expect([playLabel(), textOf('[data-kind=returning] .ready-pill')]).toEqual([
        'CONNECTING…',
        'BACK SOON',
      ]);
      offered('play')?.press();
      await pass();
    };
    const { roomId } = await inBobsParty();
    await comeBack();
    expect([party.lobby?.roomId, (await roomOf(roomId))?.guest1Uid]).toEqual([roomId, me.uid]);

    tap('#partyLeave');
    const own = await lead('duos');
    await sit(bob, own.roomId, 1);
    await comeBack();
    // A returning leader does not reuse its room: the old one is gone, and the friend is invited
    // into the new one.
    expect([await roomOf(own.roomId), party.lobby?.room.hostUid]).toEqual([null, me.uid]);
    expect((await invitesOf(bob)).map(({ fields }) => fields.roomId)).toEqual([party.lobby?.roomId]);
  });

  it.each([
    ['reloads', reload],
    ['was killed', kill],
  ])('a leader whose friend has not answered yet, and who %s', async (_, end) => {
    await lead('duos');
    await code.playWithFriend(bob.uid);
    await end();
    const { set } = me;
    const loseAnswer = vi.spyOn(me, 'set').mockImplementation(async (ref, fields) => {
      // The invite is written and just its answer is lost. The page must not take it for
      // undelivered and forget about it, nor leave two behind.
      await set(ref, fields);
      if (ref.kind !== 'invite') return;
      loseAnswer.mockRestore();
      throw new BackendError('unavailable');
    });
    void code.returnAfterReload();
    expect([playLabel(), textOf('#partyBar')]).toEqual([
      'CONNECTING…',
      expect.stringContaining(t('party.bar.leave')),
    ]);
    await pass();
    // Its page ends once more, before the invite has been answered for.
    await end();
    await code.returnAfterReload();
    await pass();
    const { roomId, room } = party.lobby ?? expect.unreachable();
    expect([room.mode, offered('play')?.sub]).toEqual(['duos', 'FOR BOB']);
    // After two ends of the page one invite is left, and it names the room of the latest page.
    expect((await invitesOf(bob)).map(({ fields }) => fields.roomId)).toEqual([roomId]);
    await sit(bob, roomId, 1);
    expect(offered('play')).toMatchObject({ label: 'START', look: undefined });
  });

  it('a leader, for a friend who accepts just then', async () => {
    // The invite leads to a room that is not there any more. The player has said yes, so the next
    // one from the same leader is followed without a second tap.
    await receive(bob, 'roomOfThePageBefore');
    tap('#inviteJoin');
    await pass();
    expect(textOf('#toast')).toBe(t('party.join.closed'));
    const { roomId } = await bobLeads();
    await receive(bob, roomId);
    expect(party.lobby?.roomId).toBe(roomId);
  });

  it('a leader and a guest, one after the other', async () => {
    const { roomId, write } = await inBobsParty();
    await write({ partyAway: [bob.uid] });
    await bob.delete(doc('room', roomId));
    await pass();
    // Memory is cleared without pagehide: the guest's page is replaced while it is already waiting
    // for its leader, and that wait has to be carried over by the note.
    beAlone();
    await code.returnAfterReload();
    const next = await bobLeads();
    await bob.set(doc('invite', me.uid, next.roomId), sampleInvite(bob, next.roomId));
    await pass();
    expect(party.lobby?.roomId).toBe(next.roomId);
  });

  it('nobody whom the leader has removed meanwhile, until it is invited anew', async () => {
    const { roomId, write } = await inBobsParty();
    await kill();
    await write({ kickUid: me.uid, ...seatClearWrite(1) });
    await code.returnAfterReload();
    await pass();
    // The seat stays empty: the note does not outweigh the leader's decision, which moveIn reads
    // from kickUid. A new invite works once that field is cleared.
    expect([party.lobby, textOf('#toast'), (await roomOf(roomId))?.guest1Uid]).toEqual([
      null,
      t('party.removed'),
      '',
    ]);
    await write({ kickUid: '' });
    await bob.set(doc('invite', me.uid, 'anew'), sampleInvite(bob, roomId));
    await pass();
    tap('#inviteJoin');
    await pass();
    expect(party.lobby?.roomId).toBe(roomId);
  });

  it('a line that is away for half a minute, and says so after a whole one', async () => {
    const { roomId } = await inBobsParty();
    const { connectBackend } = await import('../../../base/backend');
    for (const [awayMs, found] of [
      [30_000, roomId],
      [70_000, undefined],
    ] as const) {
      await reload();
      // Behaves like the true connection with a limit: it answers after the outage if that is
      // shorter, and fails at the limit if not. At 30 s the party is found; at 70 s the page has
      // given up.
      vi.mocked(connectBackend).mockImplementationOnce(async (limitMs = 0) => {
        await new Promise((resolve) => setTimeout(resolve, Math.min(awayMs, limitMs)));
        if (awayMs > limitMs) throw new BackendError('unavailable');
        return me;
      });
      code.returnAfterReload().catch(() => {});
      await pass(awayMs + 1000);
      expect(party.lobby?.roomId).toBe(found);
    }
    expect([textOf('#toast'), offered('play')]).toEqual([t('party.net.connectfailed'), undefined]);
  });

  it('a slow line, on which a leader does not wait for the others much longer than for the line', async () => {
    await sit(bob, (await lead('duos')).roomId, 1);
    await reload();
    const { connectBackend } = await import('../../../base/backend');
    vi.mocked(connectBackend).mockImplementationOnce(async () => {
      await new Promise((resolve) => setTimeout(resolve, 55_000));
      return me;
    });
    void code.returnAfterReload();
    // The line alone took 55 s, most of the time that a return has. The others still get a short
    // while: they are waited for at 56 s and no longer at 76 s.
    await pass(56_000);
    expect([playLabel(), offered('play')?.sub]).toEqual(['WAITING…', 'FOR BOB']);
    await pass(20_000);
    expect(offered('play')).toBeUndefined();
  });

  it.each(['at once', 'just as it took its seat'])('nobody who has left it meanwhile, %s', async (when) => {
    const { roomId } = await inBobsParty();
    await reload();
    const { transaction } = me;
    if (when !== 'at once')
      vi.spyOn(me, 'transaction').mockImplementationOnce(async (move) => {
        const outcome = await transaction(move);
        tap('#partyLeave');
        return outcome;
      });
    void code.returnAfterReload();
    if (when === 'at once') tap('#partyLeave');
    await pass();
    expect([party.lobby, offered('play')]).toEqual([null, undefined]);
    expect((await roomOf(roomId))?.guest1Uid).toBe('');
    // Leaving has forgotten the note as well, so a further reload brings nothing back.
    await code.returnAfterReload();
    expect(party.lobby).toBeNull();
  });

  it('nobody who has stayed away for long, or was alone', async () => {
    await inBobsParty();
    await reload();
    // The note is more than a minute old and no longer counts. The second half has a fresh one,
    // but no company to return to.
    vi.setSystemTime(Date.now() + 61_000);
    await code.returnAfterReload();
    await lead('trio');
    await reload();
    await code.returnAfterReload();
    await pass();
    expect(party.lobby).toBeNull();
  });
});

describe('a guest whose leader goes while it reads the results', () => {
  async function beOnResults() {
    const led = await inBobsParty();
    led.net.hostStart(lineUp(2));
    await led.write({ status: 'match' });
    // The lobby has turned into a kept room: the place is held through the match, and the deletion
    // is heard there.
    expect(party.kept?.roomId).toBe(led.roomId);
    return led;
  }

  it('is told so at once when that was on purpose', async () => {
    const { roomId } = await beOnResults();
    await bob.delete(doc('room', roomId));
    await pass();
    returnToPartyLobby();
    await pass();
    expect([offered('play'), textOf('#toast')]).toEqual([undefined, t('party.ended')]);
  });

  it.each([true, false])('waits a while for one whose page has ended, who comes back: %s', async (isBack) => {
    const { roomId, write } = await beOnResults();
    await write({ partyAway: [bob.uid] });
    await bob.delete(doc('room', roomId));
    await pass(60_000);
    returnToPartyLobby();
    await pass(30_000);
    expect(offered('play')?.sub).toBe('FOR BOB');
    if (isBack) {
      // An invite to a room that has vanished again ends in a sentence, but not in the end of the
      // wait: the leader may have reloaded twice.
      await bob.set(doc('invite', me.uid, 'gone'), sampleInvite(bob, 'alsoReloaded'));
      await pass();
      expect(textOf('#toast')).toBe(t('party.join.closed'));
    }
    const next = await bobLeads();
    if (isBack) await bob.set(doc('invite', me.uid, next.roomId), sampleInvite(bob, next.roomId));
    await pass(20_000);
    expect(party.lobby?.roomId).toBe(isBack ? next.roomId : undefined);
    if (!isBack) expect([offered('play'), textOf('#toast')]).toEqual([undefined, t('party.ended')]);
  });
});

describe('a guest who is home before its leader', () => {
  /** Its page ended on the results. */
  async function reloadResults(happenMeanwhile = async (_: string) => {}) {
    const led = await bobLeads();
    const { roomId } = led;
    await me.update(doc('room', roomId), seatWrite(1, { Uid: me.uid, Name: 'Me', Creature: FIGHTER }));
    await led.write({ status: 'match' });
    const seat = { roomId, beganAt: 5, uid: me.uid, slot: 1, seats: [bob.uid, me.uid] };
    writeGuestRecord({ ...seat, isFunMatch: false, isPartyMatch: true, standing: null });
    // The id is made of the room and beganAt, both as in the record. It marks the match as paid
    // already, so the return goes straight to the party and shows no results.
    S.matchAccounts = [{ id: `${roomId}@5`, at: Date.now() }];
    await happenMeanwhile(roomId);
    await code.attemptGuestReconnect();
    await pass();
    return led;
  }

  async function beHomeFirst() {
    const led = await reloadResults();
    // The guest record has done its work and is gone, while the party is still waited for: there
    // is no lobby until the leader sets the room back.
    expect([party.lobby, offered('play')?.sub, readGuestRecord()]).toEqual([null, 'FOR BOB', null]);
    return led;
  }

  it('keeps its party, whatever it taps, and sits in it when it is back from practice', async () => {
    const { roomId, write } = await beHomeFirst();
    offered('play')?.press();
    offered('friendlyDoor')?.open();
    expect([textOf('#toast'), currentView()]).toEqual([t('party.leave.first.friendly'), 'home']);
    // Neither a tap on the button nor a game of practice gives the place up. When the leader is
    // back, the guest is seated as away and is not pulled out of what it plays.
    hooks.forgetReturn?.();
    coverMenus(true);
    await write({ status: 'party' });
    expect(await roomOf(roomId)).toMatchObject({ guest1Uid: me.uid, guest1Away: true });
    expect([party.lobby?.roomId, menusAreShown()]).toEqual([roomId, false]);
    coverMenus(false);
    await pass();
    expect(await roomOf(roomId)).toMatchObject({ guest1Ready: true, guest1Away: false });
  });

  it('frees its seat when its page ends, and is back in it after a reload', async () => {
    const { roomId, write } = await beHomeFirst();
    window.dispatchEvent(new Event('pagehide'));
    await pass();
    expect(await roomOf(roomId)).toMatchObject({ guest1Uid: '', guest1Away: true });
    beAlone();
    void code.returnAfterReload();
    await pass();
    await write({ status: 'party' });
    expect([party.lobby?.roomId, (await roomOf(roomId))?.guest1Uid]).toEqual([roomId, me.uid]);
  });

  it('is told when its leader has given its seat away', async () => {
    const { write } = await beHomeFirst();
    await write(seatClearWrite(1));
    expect([offered('play'), textOf('#toast')]).toEqual([undefined, t('party.removed')]);
  });

  it.each(['before', 'after'])('comes unasked to a leader who has reloaded the results %s', async (order) => {
    // The leader's reload as its guests see it: first the mark, then, once it can have been heard,
    // the delete.
    const endRoom = async (roomId: string) => {
      await bob.update(doc('room', roomId), { partyAway: [bob.uid] });
      await pass();
      await bob.delete(doc('room', roomId));
    };
    if (order === 'before') await reloadResults(endRoom);
    else await endRoom((await beHomeFirst()).roomId);
    const next = await bobLeads();
    await bob.set(doc('invite', me.uid, next.roomId), sampleInvite(bob, next.roomId));
    await pass();
    expect(party.lobby?.roomId).toBe(next.roomId);
  });

  it.each(['read', 'set'] as const)(
    'stays in a party of its own that it opens meanwhile, while the line is slow to %s',
    async (slow) => {
      let led: Awaited<ReturnType<typeof bobLeads>> | undefined;
      if (slow === 'read') {
        const { read } = me;
        // The own party is opened after the room has been read and before the answer is used. The
        // other case below is its mirror image: the return runs while the own room is still being
        // written.
        vi.spyOn(me, 'read').mockImplementationOnce(async (ref) => {
          const room = await read(ref);
          await lead('duos');
          return room;
        });
        led = await reloadResults();
      } else {
        const { set } = me;
        vi.spyOn(me, 'set').mockImplementationOnce(async (ref, fields) => {
          led = await reloadResults();
          await set(ref, fields);
        });
        await lead('duos');
      }
      // Bob's room is ready now, and the guest must not be drawn into it. The long wait after it
      // makes sure that no late timer of the return closes the own party either.
      await led?.write({ status: 'party' });
      expect(party.lobby?.hostUid).toBe(me.uid);
      await pass(660_000);
      expect(party.lobby?.hostUid).toBe(me.uid);
    },
  );

  it('waits no longer than the leader is about, and may leave before', async () => {
    await beHomeFirst();
    // Being offline ends the wait within 70 s. With the leader online again the same wait can be
    // ended by hand, and the seat is freed with it.
    social.friends = social.friends.map((friend) => ({ ...friend, online: friend.uid !== bob.uid }));
    await pass(70_000);
    expect([offered('play'), textOf('#toast')]).toEqual([undefined, t('party.ended')]);
    social.friends = social.friends.map((friend) => ({ ...friend, online: true }));
    const { roomId } = await beHomeFirst();
    tap('#partyLeave');
    await pass();
    expect([offered('play'), (await roomOf(roomId))?.guest1Uid]).toEqual([undefined, '']);
  });

  it.each(['seenAt', 'matchStartedAt'])(
    'waits for nobody who is back in a new tab and has forgotten the room: %s',
    async (lastWord) => {
      const { write } = await beHomeFirst();
      // Either field shows that the leader was there after the match, yet the room stays in status
      // match. After 200 s the guest stops waiting.
      await write({ [lastWord]: Date.now() });
      await pass(200_000);
      expect([offered('play'), textOf('#toast')]).toEqual([undefined, t('party.ended')]);
    },
  );

  it.each(['paid', 'lost'])(
    'finds its party although the line is away for a while after a match that is %s',
    async (account) => {
      const { connectBackend } = await import('../../../base/backend');
      // Three refusals in a row, used up one by one. The return must outlast them within the 5 s
      // that follow.
      for (let tries = 0; tries < 3; tries++)
        vi.mocked(connectBackend).mockRejectedValueOnce(new BackendError('unavailable'));
      void reloadResults(async () => {
        if (account === 'lost') S.matchAccounts = [];
      });
      await pass(5000);
      expect([offered('play')?.sub, readGuestRecord()]).toEqual(['FOR BOB', null]);
    },
  );

  it('finds its party although its page ends once more on the way', async () => {
    const { connectBackend } = await import('../../../base/backend');
    // A connection that does not settle holds the first attempt for good. The record may be
    // cleared only after an answer, and that is why the second attempt still finds it.
    vi.mocked(connectBackend).mockImplementationOnce(() => new Promise(() => {}));
    void reloadResults();
    await pass(1000);
    expect(readGuestRecord()).not.toBeNull();
    await code.attemptGuestReconnect();
    await pass();
    expect([offered('play')?.sub, readGuestRecord()]).toEqual(['FOR BOB', null]);
  });
});

it('a guest whose answers all get lost after a reload is paid in full as soon as one arrives', async () => {
  const { roomId } = await bobLeads();
  // One millisecond after beganAt, so the result belongs to this match and not to one played
  // before it in the same room.
  const found = { place: 2, total: 10, placeTotal: 10, won: false, draw: false, t: Date.now() + 1 };
  await server.put(doc('dropResult', roomId, me.uid), { uid: me.uid, ...found });
  vi.spyOn(me, 'read').mockRejectedValue(new Error('lost'));
  const standing = { place: 6, total: 10, placeTotal: 10, kills: 0 };
  const seat = { roomId, beganAt: Date.now(), uid: me.uid, slot: 1, seats: [] };
  writeGuestRecord({ ...seat, isFunMatch: false, isPartyMatch: false, standing });
  void code.attemptGuestReconnect();
  await pass(30_000);
  const shown = () =>
    vi.mocked(showResults).mock.calls.map(([{ place, trophyDelta }]) => [place, trophyDelta]);
  // Without an answer the player's last known standing counts: sixth place and no trophies. The
  // match is booked once.
  expect([shown(), S.matchesPlayed, readGuestRecord()]).toEqual([[[6, 0]], 1, null]);
  exitMatch();
  await pass(5000);
  // The late result is shown as a second card with second place and 18 trophies, while
  // matchesPlayed stays at 1: a correction, not another match.
  expect([shown(), S.matchesPlayed]).toEqual([
    [
      [6, 0],
      [2, 18],
    ],
    1,
  ]);
});

it('leaves the rest of a broken-off match to a tab that has no room to save it', async () => {
  const { roomId } = await bobLeads();
  const found = { place: 2, total: 10, placeTotal: 10, won: false, draw: false, t: Date.now() + 1 };
  const match = newMatch({ origin: 'quick', fighter: S.creatures[0], forTrophies: true });
  const end = showdownEnd(match, { place: 6, total: 10, placeTotal: 10, isCutShort: true });
  payMatch(match, 'showdown', end, { player: me.uid, roomId, beganAt: Date.now() });
  // Taken after the first payment, so gained() measures what is added to it.
  const { trophies } = S;
  await server.put(doc('dropResult', roomId, me.uid), { uid: me.uid, ...found });
  // The stubbed query hands out this same array. Emptying it later lets go of the lock without
  // another stub.
  const held = [{ name: 'mv-unsaved' }];
  vi.stubGlobal('navigator', { locks: { query: async () => ({ held }), request: async () => {} } });
  const gained = async () => {
    void code.attemptGuestReconnect();
    await pass(5000);
    return S.trophies - trophies;
  };
  // While the other tab holds the lock, the rest is left unpaid here; it stays available and is
  // paid on the next attempt.
  expect(await gained()).toBe(0);
  held.length = 0;
  expect(await gained()).toBeGreaterThan(0);
  vi.unstubAllGlobals();
});

describe('a link with the code of a room', () => {
  const invitedTo = () => textOf('#inviteLanding b');

  function openLink(): void {
    history.replaceState(null, '', '/?join=ABCD');
    void code.inviteOnLoad();
  }

  it('waits in the address until a first battle is fought, as every invite does', async () => {
    const guide = { v: 1, seen: {}, egg: false };
    S.ftue2 = { ...guide, stage: STAGE.firstBattle };
    openLink();
    await receive(bob, 'someRoom');
    await pass(2000);
    expect([document.querySelector('#inviteLanding, #inviteCard'), location.search]).toEqual([
      null,
      '?join=ABCD',
    ]);
    // The first battle is behind the player, but the menus are covered, and both conditions have
    // to be met. The code leaves the address when the question is shown, so a reload before that
    // still finds it.
    coverMenus(true);
    S.ftue2 = { ...guide, stage: STAGE.training };
    await pass(2000);
    expect(invitedTo()).toBeUndefined();
    coverMenus(false);
    await pass(0);
    expect([invitedTo(), location.search]).toEqual(['ABCD', '']);
    tap('#inviteLanding .primary');
    await pass();
    expect(textOf('#toast')).toBe('Room ABCD has closed.');
  });

  it('is followed only after the match in whose midst it was opened', async () => {
    const { roomId } = await bobLeads();
    const standing = { place: 2, total: 10, placeTotal: 10, won: false, draw: false, t: 1 };
    await server.put(doc('dropResult', roomId, me.uid), { uid: me.uid, ...standing });
    const seat = { roomId, beganAt: 0, uid: me.uid, slot: 1, seats: [] };
    writeGuestRecord({ ...seat, isFunMatch: false, isPartyMatch: false, standing: null });
    // The results cover the menus as the real ones would, which the mock does not do by itself.
    // The link has to wait until they are closed.
    vi.mocked(showResults).mockImplementationOnce(() => coverMenus(true));
    openLink();
    await pass(2000);
    expect([S.matchesPlayed, invitedTo()]).toEqual([1, undefined]);
    coverMenus(false);
    await pass(0);
    expect(invitedTo()).toBe('ABCD');
  });
});

describe('invites', () => {
  const reply = (status: 'seen' | 'joining' | 'declined') =>
    bob
      .set(doc('inviteReply', me.uid, bob.uid), {
        roomId: party.lobby?.roomId ?? '',
        status,
        at: serverTime(),
      })
      .then(() => pass());

  it('are followed on the podium until they are answered, withdrawn or run out', async () => {
    await code.playWithFriend(bob.uid);
    // The second "seen" arrives late and must not turn "joining" back.
    for (const status of ['seen', 'joining', 'seen'] as const) await reply(status);
    expect([textOf('[data-kind=inviting] small'), offered('play')?.sub]).toEqual(['Joining…', 'FOR BOB']);
    await reply('declined');
    // After a refusal there is nobody to wait for, so the button goes, while the podium still says
    // why.
    expect([textOf('[data-kind=inviting] small'), offered('play')]).toEqual(['Busy right now', undefined]);
    await pass(120_000);
    await code.playWithFriend(cy.uid);
    tap('.podium-cross');
    // The cross withdraws the invite from the friend's inbox and does not just hide it here.
    await pass();
    expect(await invitesOf(cy)).toEqual([]);
    await code.playWithFriend(cy.uid);
    // One second more than five minutes, after which the podium says that no answer came.
    await pass(301_000);
    expect(textOf('[data-kind=inviting] small')).toBe('No answer');
  });

  it('bring back a friend whom the leader has removed', async () => {
    const lobby = await lead('duos');
    await sit(bob, lobby.roomId, 1);
    await kickMember(lobby, bob.uid);
    expect((await roomOf(lobby.roomId))?.kickUid).toBe(bob.uid);
    await code.playWithFriend(bob.uid);
    // kickUid would turn the friend away in moveIn. Inviting it again has to clear the field, or
    // the invite would lead to a refusal.
    expect((await roomOf(lobby.roomId))?.kickUid).toBe('');
  });

  it('never go to whoever comes online under the finger', async () => {
    await lead('duos');
    const [bobsCard, cysCard] = social.friends;
    social.friends = [bobsCard];
    render();
    // The element is held from before the new drawing. If cards were reused by position, it would
    // be Cy's by the time of the click.
    const pressed = document.querySelector<HTMLElement>('[data-friend]');
    social.friends = [cysCard, bobsCard];
    render();
    pressed?.click();
    await pass();
    expect([pressed?.textContent, await invitesOf(cy)]).toEqual([expect.stringContaining('Bob'), []]);
  });

  it('are accepted as they were shown when the tap began', async () => {
    const { roomId } = await bobLeads();
    await receive(bob, 'bobsOtherRoom');
    // The button of the first card, whose room does not exist. A second invite replaces the card,
    // and the click must still mean the first: joining the new room would accept something the
    // player has not seen.
    const join = document.querySelector<HTMLElement>('#inviteJoin');
    await receive(bob, roomId);
    join?.click();
    await pass();
    expect(party.lobby).toBeNull();
  });

  it('wait for the end of a match, and lead into the party', async () => {
    const { roomId } = await bobLeads();
    coverMenus(true);
    await receive(bob, 'anOlderRoom');
    await receive(bob, roomId);
    // The later invite from the same friend replaces the earlier one, even while no card can be
    // shown.
    expect([document.querySelector('#inviteCard'), (await invitesOf(me)).length]).toEqual([null, 1]);
    coverMenus(false);
    await pass(1300);
    expect(textOf('#inviteCard h2')).toBe('Bob wants to play Duos');
    tap('#inviteJoin');
    await pass();
    expect([party.lobby?.roomId, await invitesOf(me)]).toEqual([roomId, []]);
    expect((await bob.read(doc('inviteReply', bob.uid, me.uid)))?.status).toBe('joining');
  });

  it('are not taken at the cost of the own party without a question, nor lost with an answer', async () => {
    const own = await lead('duos');
    await sit(cy, own.roomId, 1);
    const { roomId } = await bobLeads();
    await receive(bob, roomId);
    tap('#inviteJoin');
    await pass();
    expect(textOf('.mv-question')).toContain(t('party.leave.ends', { names: 'Cy' }));
    tap('.mv-question .plain');
    await pass();
    // A "no" leaves the very same lobby object in place and keeps the invite for later.
    expect([party.lobby, (await invitesOf(me)).length]).toEqual([own, 1]);
    const { transaction } = me;
    // The move is committed, but its answer is lost with a code for which takeSeat tries once
    // more. The second moveIn finds the own room gone and looks for a seat with the own uid before
    // a free one, so it keeps the seat it has already taken.
    vi.spyOn(me, 'transaction').mockImplementationOnce(async (work) => {
      await transaction(work);
      throw new BackendError('unavailable');
    });
    tap('#inviteJoin');
    await pass();
    tap('.mv-layer:last-of-type .danger');
    await pass();
    expect([party.lobby?.roomId, await roomOf(own.roomId)]).toEqual([roomId, null]);
  });

  it('of a muted friend are dropped for ten minutes, and the rest wait under the bell', async () => {
    await receive(bob, 'someRoom');
    tap('.invite-mute');
    await receive(bob, 'someRoom');
    // Muted invites do not reach the list under the bell either. After ten minutes the same invite
    // brings up a card again, and closing that card with the cross leaves a row there.
    expect(offered('invites')?.count).toBe(0);
    await pass(600_000);
    await receive(bob, 'someRoom');
    tap('#inviteCard .modal-x');
    await pass(3000);
    const panel = document.createElement('div');
    renderInto(panel, offered('invites')?.rows(render));
    expect([document.querySelector('#inviteCard'), panel.querySelectorAll('.row').length]).toEqual([null, 1]);
  });

  it.each(['first', 'last'])('that cross end in one party, when this player sorts %s', async (order) => {
    // Both ends of the order are tried, since the uids are given out by the server. Whichever
    // player this page is, the party of the one who sorts last must win, or both would move and
    // miss each other.
    const [first, last] = [me, bob].sort((one, other) => (one.uid < other.uid ? -1 : 1));
    [me, bob] = order === 'first' ? [first, last] : [last, first];
    // The party code was started for the other player, so it is ended and started again with the
    // new account and friend.
    life.end();
    device.backend = me;
    social.account = { uid: me.uid, name: 'Ann', tag: null, reqFrom: 'anyone' };
    social.friends = [trainerFrom(bob.uid, { name: 'Bob' }, 0)];
    life = new Lifetime();
    code = startParty(life);
    await receive(bob, (await bobLeads()).roomId);
    await code.playWithFriend(bob.uid);
    await pass();
    expect([party.lobby?.hostUid, await invitesOf(me)]).toEqual([last.uid, []]);
  });

  it('pings keep their pace, also on a device that remembers none', async () => {
    const said = [];
    // The pings fall at about 0, 20, 31, 62 and 93 s. The second comes too early, 10 s short of
    // the half minute between two; the third and fourth are sent, and the fifth meets the limit of
    // three.
    for (const waitMs of [0, 20_000, 11_000, 31_000, 31_000]) {
      await pass(waitMs);
      // With the local memory wiped before each ping, the pace has to come from somewhere else.
      localStorage.clear();
      await code.pingFriend(bob.uid);
      said.push(textOf('#toast'));
    }
    expect(said).toEqual([
      'You pinged Bob. 2 pings left.',
      'You can ping Bob again in 10s.',
      'You pinged Bob. 1 ping left.',
      t('invite.ping.sentmax', { name: 'Bob' }),
      'You can ping Bob again in 9m.',
    ]);
  });
});
