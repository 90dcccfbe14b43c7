/*
 * Runs room services and signal channels of several players against one server, then the two ways
 * of signalling that need no backend. Most backend tests start from three players, whose backends
 * and services share an index, and move the server's clock by hand where age matters. What a
 * channel hears is gathered in an array that later checks poll, since messages arrive in their own
 * time. Where one player's writes must be done before another looks, a read on the writer's own
 * socket is awaited first.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { WebSocket, WebSocketServer } from 'ws';
import { report } from '../../game/core/report';
import { type Backend, doc, query } from '../backend';
import { signedInPlayer } from '../backend/testing/players';
import { realBackend, socketTo } from '../backend/testing/real-backend';
import { FIGHTER, hostRoom, sitDown } from '../backend/testing/samples';
import { ManualSignal, WorkerSignal } from './other-signals';
import { roomService } from './room-service';
import type { SignalChannel } from './signal-channel';

/**
 * A poll ends at its first match, so the long limit costs time only when a test fails.
 */
const PATIENT = { timeout: 120_000, interval: 5 };

async function threePlayers() {
  const server = await realBackend();
  const players = await Promise.all([1, 2, 3].map(() => server.player()));
  return { server, players, services: players.map(roomService) };
}

/** A socket's requests are answered in order, so after this all that it sent before is done. */
const settled = (player: Backend) => player.read(doc('chatConfig'));

/**
 * Attach it before the channel can hear anything, because a kind without a handler is dropped, and
 * once for each channel, because a second handler replaces the first.
 */
function heardOn(channel: Pick<SignalChannel, 'on'>): string[] {
  const heard: string[] = [];
  for (const kind of ['join', 'peer-ready', 'offer', 'answer', 'ice', 'deny'] as const) {
    // The first of description, candidate and reason that is there follows the kind: a refusal
    // with r "full" gives "deny full", a bare join just "join".
    channel.on(kind, ({ sdp, candidate, r }) =>
      heard.push([kind, sdp ?? candidate?.candidate ?? r].join(' ').trim()),
    );
  }
  return heard;
}

describe('rooms', () => {
  it("lists others' live rooms of the asked kind, also behind fifty abandoned ones", async () => {
    const { server, players, services } = await threePlayers();
    const [ann, bob, cat] = services;
    // The minute that follows takes these rooms past the 50 s after which the service leaves a
    // room out.
    for (let made = 0; made < 51; made++) await hostRoom(await server.player());
    await server.clock.advance(60_000);
    const friendly = await ann.createRoom('Brave Voltfox', 'ABCD', FIGHTER);
    const quick = await bob.createRoom('Wild Voltfox', 'EFGH', FIGHTER, { quickMatch: true });
    await hostRoom(players[1], { code: 'PRTY', private: true });
    const found = async () => [
      ...(await Promise.all([cat.browseOnce(), cat.browseOnce({ quickMatch: true }), ann.browseOnce()])).map(
        (rooms) => rooms.map(({ id }) => id),
      ),
      await cat.byCode('ABCD'),
      await cat.byCode('PRTY'),
    ];
    // Ann's own list is empty because her room is the only friendly one and hosts do not see their
    // own. The party is private: neither listed nor found by its code.
    expect(await found()).toEqual([[friendly], [quick], [], friendly, null]);

    await server.clock.advance(40_000);
    await bob.heartbeat(quick);
    // Ann's room is now 51 s old and was never renewed, so it drops out of the list and the code
    // search. Bob's was renewed 11 s ago.
    await server.clock.advance(11_000);
    expect(await found()).toEqual([[], [quick], [], null, null]);
  });

  it("replaces a host's open room but not her party, and keeps a waiting host's room alive", async () => {
    const { server, players, services } = await threePlayers();
    const [ann] = services;
    const party = await hostRoom(players[0], { private: true });
    const first = await ann.createRoom('First', 'ABCD', FIGHTER);
    const second = await ann.createRoom('Second', 'EFGH', FIGHTER);
    expect([await ann.getRoom(first), (await ann.getRoom(party))?.id]).toEqual([null, party]);
    // The last beat is nine minutes old at the end. That is far too old for the list, but getRoom
    // does not look at age: the question is whether the room still exists.
    for (let beats = 0; beats < 2; beats++) {
      await ann.heartbeat(second);
      await server.clock.advance(9 * 60_000);
    }
    expect((await ann.getRoom(second))?.name).toBe('Second');
  });

  it('gives a seat to one guest, who alone can give it back', async () => {
    const { players, services } = await threePlayers();
    const [ann, bob, cat] = services;
    const roomId = await ann.createRoom('Room', 'ABCD', FIGHTER, { quickMatch: true, grp: 1 });
    const seen: unknown[] = [];
    // The newest state goes to the front, so seen[0] is the latest, and null once the room is
    // gone.
    ann.watchRoom(roomId, (room) => seen.unshift(room));
    expect(await bob.claimGuestSlot(roomId, 3, '', FIGHTER, { Grp: 2 })).toBe(true);
    expect(await cat.claimGuestSlot(roomId, 3, '', FIGHTER)).toBe(false);
    cat.releaseGuestSlot(roomId, 3);
    // A release gives nothing to await and only reports a failure, so Cat's attempt must be
    // answered before the seat is looked at.
    await settled(players[2]);
    expect(await ann.getRoom(roomId)).toMatchObject({ guest3Uid: players[1].uid, guest3Grp: 2 });
    // The flag also clears the group's fields; without it guest3Grp would stay 2. The creature is
    // not part of a release and stays behind.
    bob.releaseGuestSlot(roomId, 3, { isGrouped: true });
    await expect
      .poll(() => seen[0], PATIENT)
      .toMatchObject({ guest3Uid: '', guest3Grp: 0, guest3Creature: FIGHTER });
    ann.removeRoom(roomId);
    await expect.poll(() => seen[0], PATIENT).toBeNull();
  });

  it('counts as online who was seen in the last 25 s', async () => {
    const { server, players, services } = await threePlayers();
    for (const player of players) {
      await server.clock.advance(15_000);
      await player.set(doc('user', player.uid), { online: true, lastSeen: server.clock.now() });
    }
    // The players were seen at 15, 30 and 45 s. At 45 s the first is 30 s back and no longer
    // counts.
    expect(await services[0].estimateOnlinePlayers()).toBe(2);
  });
});

describe('signals through the backend', () => {
  async function seated() {
    const { players, services } = await threePlayers();
    const roomId = await hostRoom(players[0]);
    await sitDown(players[1], roomId, 1);
    await sitDown(players[2], roomId, 2);
    return { players, services, roomId };
  }

  it('come in order, also those written before; and the host clears all but a refusal away', async () => {
    const { players, services, roomId } = await seated();
    const host = services[0].makeSignal(roomId, 'host', 's1', { to: players[1].uid });
    const guest = services[1].makeSignal(roomId, 'guest', 's1', { expect: players[0].uid });
    const [hostHeard, guestHeard] = [heardOn(host), heardOn(guest)];
    // So many sends in one burst can fall within a millisecond. Each gets a time at least one
    // above the last, and the alphabet shows whether the order held.
    const candidates = [...'abcdefghijklmnopqrstuvwxyz'];
    host.send('offer', { sdp: 'o' });
    for (const candidate of candidates) host.send('ice', { candidate: { candidate } });
    // Sending does not wait for connect. The host's messages are written before the guest listens,
    // so they reach it as the past.
    await Promise.all([host.connect(), settled(players[0])]);
    await guest.connect();
    guest.send('answer', { sdp: 'a' });
    await expect.poll(() => hostHeard, PATIENT).toEqual(['peer-ready', 'answer a']);
    expect(guestHeard).toEqual(['offer o', ...candidates.map((candidate) => `ice ${candidate}`)]);

    host.send('deny', { r: 'full', n: 4 });
    host.close();
    const left = (name: 'hostSignals' | 'guestSignals') =>
      players[0].count(query(name, { connection: `${roomId}-s1` }));
    // The refusal is the one message that the host does not mark for clearing. The guest's
    // messages go too, since the host marks those it has accepted.
    expect([await left('hostSignals'), await left('guestSignals'), guestHeard.at(-1)]).toEqual([
      1,
      0,
      'deny full',
    ]);
  });

  it('leave the past out when fresh: a host hears what follows the last join, a guest nothing', async () => {
    const { players, services, roomId } = await seated();
    const channel = (index: number, fresh: boolean) =>
      services[index].makeSignal(roomId, index ? 'guest' : 'host', 's1', { fresh });
    // Each send has a channel and an outbox of its own, so the order rests on the times, which all
    // channels of this module draw from one counter.
    for (const kind of ['join', 'answer', 'join', 'ice'] as const) channel(1, false).send(kind);
    channel(0, false).send('offer', { sdp: 'old' });
    await Promise.all(players.map(settled));
    const [host, guest] = [channel(0, true), channel(1, true)];
    const [hostHeard, guestHeard] = [heardOn(host), heardOn(guest)];
    // The host goes first. Otherwise the guest's new join would be the last in the host's past,
    // and both "ice" and "peer-ready" would be cut off.
    await host.connect();
    await guest.connect();
    host.send('offer', { sdp: 'new' });
    await expect.poll(() => [hostHeard, guestHeard], PATIENT).toEqual([['ice', 'peer-ready'], ['offer new']]);
  });

  // With lost messages the server has seen nothing, and sending again is the first delivery. With
  // lost answers the document is already there, and the refusal of the second write has to count
  // as arrived.
  it.each(['messages', 'answers'] as const)(
    'come once and in order when a line that breaks swallows its %s',
    async (lost) => {
      const server = await realBackend();
      const line = { swallows: false, cut() {} };
      const host = await signedInPlayer((events) => {
        const isLost = (what: typeof lost) => line.swallows && lost === what;
        const received = (text: string) => isLost('answers') || events.received(text);
        const socket = socketTo(server.running, { ...events, received });
        // Set anew for each socket that is made. It tells the host's backend that the line is
        // gone.
        line.cut = events.closed;
        return { ...socket, send: (text) => isLost('messages') || socket.send(text) };
      });
      onTestFinished(host.close);
      const guest = await server.player();
      const roomId = await hostRoom(host);
      await sitDown(guest, roomId, 1);
      const channels = [
        roomService(host).makeSignal(roomId, 'host', 's1', { to: guest.uid }),
        roomService(guest).makeSignal(roomId, 'guest', 's1', { expect: host.uid }),
      ];
      const guestHeard = heardOn(channels[1]);
      for (const channel of channels) await channel.connect();
      const sendIce = (candidate: string) => channels[0].send('ice', { candidate: { candidate } });
      // Cleared so that the empty list at the end speaks for the break alone: a repeated write
      // that is refused must not be reported.
      report.clear();

      line.swallows = true;
      channels[0].send('offer', { sdp: 'o' });
      sendIce('a');
      await settled(guest);
      line.cut();
      // Sent after the cut but while the line still swallows, so it has to queue behind "o" and
      // "a".
      sendIce('b');
      line.swallows = false;
      await expect.poll(() => host.status, PATIENT).toBe('online');
      // If the outbox is still catching up, its loop also takes letters added meanwhile, so "c"
      // cannot overtake the others.
      sendIce('c');
      await expect.poll(() => guestHeard.at(-1), PATIENT).toBe('ice c');
      expect([guestHeard, report.list()]).toEqual([['offer o', 'ice a', 'ice b', 'ice c'], []]);
    },
  );

  it('are dropped when they are for another, or from another', async () => {
    const { players, services, roomId } = await seated();
    // The offer names player 1, so player 2 drops it as "not-mine". Player 2's join names nobody,
    // but the host listens to player 1 alone and drops it as "stranger".
    const host = services[0].makeSignal(roomId, 'host', 'shared', { to: players[1].uid });
    const other = services[2].makeSignal(roomId, 'guest', 'shared');
    const heard = [heardOn(host), heardOn(other)];
    report.clear();
    host.send('offer', { sdp: 'o' });
    await Promise.all([host.connect(), other.connect()]);
    await expect
      .poll(
        () =>
          report
            .list()
            .map(({ msg }) => msg)
            .sort(),
        PATIENT,
      )
      .toEqual(['not-mine', 'stranger']);
    expect(heard).toEqual([[], []]);
  });
});

it('signals by hand with descriptions only, and ignores a bad paste', () => {
  const [one, other] = [ManualSignal(), ManualSignal()];
  const heard = heardOn(other);
  one.onLocalBlob((text) => other.acceptBlob(` ${text}\n`));
  one.send('ice', { candidate: {} });
  one.send('offer', { sdp: 'o' });
  // Each paste fails at a later step: the first is not base64, the second not JSON, the third JSON
  // but no record.
  for (const paste of ['%%%', btoa('{'), btoa('null')]) other.acceptBlob(paste);
  expect(heard).toEqual(['offer o']);
});

it('signals through a relay, once its socket is open', async () => {
  vi.stubGlobal('WebSocket', WebSocket);
  const relay = new WebSocketServer({ port: 0, host: '127.0.0.1' });
  await new Promise((listening) => relay.on('listening', listening));
  // Sends each message back with "here" replaced by the address that was asked for, which lets the
  // test see the query.
  relay.on('connection', (socket, { url = '' }) =>
    socket.on('message', (data) => socket.send(String(data).replace('here', url))),
  );
  const address = relay.address();
  const signal = WorkerSignal(`ws://127.0.0.1:${typeof address === 'object' && address?.port}/`);
  onTestFinished(() => {
    signal.close();
    relay.close();
  });
  const heard = heardOn(signal);
  signal.connect('a&b', 'host');
  // The socket is still connecting, so this is dropped, not kept for later.
  signal.send('offer', { sdp: 'too early' });
  signal.on('open', () => signal.send('offer', { sdp: 'here' }));
  // The ampersand must arrive encoded, or the room's name would end at "a".
  await expect.poll(() => heard, PATIENT).toEqual(['offer /?room=a%26b&role=host']);
});
