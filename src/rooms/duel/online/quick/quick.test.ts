// @vitest-environment happy-dom
// Pages that search at the same time, over the real backend and a simulated network. Each has its own copy of the code.
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Client } from '../../../../base/backend/client';
import { type RealBackend, realBackend } from '../../../../base/backend/testing/real-backend';
import { hostRoom } from '../../../../base/backend/testing/samples';
import { roomService } from '../../../../base/net/room-service';
import { DuelHost } from '../../../../base/net/transport';
import { simulatedNetwork } from '../../../../base/net/transport/testing/simulated-network';
import { SEATS, seatedAt } from '../../../../game/wire/backend/seats';
import { passTime } from '../../testing/pass-time';
import type { runNetLoop } from '../run';
import { seatGuests } from '../seating';

let server: RealBackend;
let players: Client[];

/** It answers where the search ends: in a room's match, or against bots. */
async function openPage(backend: Client) {
  // `in` stays undefined while the search runs, so a test can tell an unfinished search from one
  // that ended with bots.
  const match: { in?: string | null } = {};
  // Drops the loaded modules, so the imports below build a new copy with its own state. doMock
  // affects later imports only, which is why the code under test is imported dynamically, after
  // the mocks.
  vi.resetModules();
  vi.doMock('../../../../base/backend', async (original) => ({
    ...(await original<object>()),
    connectBackend: async () => backend,
    backendIfOnline: () => backend,
  }));
  vi.doMock('../../../../base/ui/navigation', () => ({
    ...{ go() {}, render() {}, menusAreShown: () => true },
    onNavigate: () => () => {},
  }));
  // The match itself is not played: the room id handed to the loop is all that the tests compare.
  vi.doMock('../run', () => ({
    attachView() {},
    runNetLoop: (...[, options]: Parameters<typeof runNetLoop>) => {
      match.in = options?.matchRoomId;
    },
  }));
  vi.doMock('../../match/runner', () => ({
    startLocal() {
      match.in = 'bots';
    },
  }));
  // Calls `done` at once, so the match loop is reached without waiting for a reveal.
  vi.doMock('../reveal', () => ({
    introOptions() {},
    showMatchFoundReveal: (_: unknown, done: () => void) => done(),
  }));
  vi.doMock('../availability', () => ({ refuseIfNo3d: () => false }));
  vi.doMock('../../match/exit', () => ({ exitMatch() {}, teardownMatchView() {} }));
  vi.doMock('../../results', () => ({ closeResults() {} }));
  vi.doMock('../../screens', () => ({ showMatchScreen() {} }));
  const { newGame } = await import('../../../../base/save');
  newGame();
  const { quickMatch } = await import('.');
  // The search is handed back rather than started, so that all pages can be open before the first
  // one begins.
  return { match, search: () => quickMatch() };
}

const pass = (ms: number) => passTime(ms, 50);

beforeEach(async () => {
  vi.useFakeTimers();
  vi.stubGlobal('RTCPeerConnection', simulatedNetwork({ delayMs: 20 }).PeerConnection);
  server = await realBackend();
  players = await Promise.all([1, 2, 3].map(() => server.player()));
  // Of two hosts the later account gives way, so everybody would give way to the first.
  players.sort((one, other) => (one.uid < other.uid ? -1 : 1));
});
afterEach(() => void vi.useRealTimers());

// The limits follow from the waits in the code. A silent host is left after 3000 ms, and a new
// pair counts down for 3000, which fits in 7000. A host that counts down for 3000 is given 4000
// more, and the new pair's 3000 makes 10,000 of the 11,000.
it.each([
  ['never answers', 7000],
  ['clears its seats', 4000],
  ['connects, and never counts down', 7500],
  ['counts down, and never starts', 11_000],
])('two who search at once meet, though a room on top of the list %s', async (trick, withinMs) => {
  const [stranger, ...seekers] = players;
  const service = roomService(stranger);
  const roomId = await hostRoom(stranger, { quickMatch: true, seenAt: Date.now() + 1000 });
  const net = new DuelHost({
    ...{ maxGuests: 9, params: {} },
    // Announces a start but does not call hostStart, so its guests wait in vain.
    onGuestJoin: () => trick.startsWith('counts') && net.startCountdown(Date.now() + 3000),
  });
  const seating = seatGuests(net, service, roomId);
  service.watchRoom(roomId, (room) => {
    // The start of the title picks the behaviour: "co" covers both hosts that connect, "clears"
    // frees every taken seat, and "never answers" matches neither branch.
    if (room && trick.startsWith('co')) seating.follow(room);
    if (room && trick.startsWith('clears'))
      for (const seat of SEATS) if (seatedAt(room, seat)) service.releaseGuestSlot(roomId, seat);
  });
  const pages = [];
  // One after another, because the pages share one mock registry: opened together, they could pick
  // up each other's backend.
  for (const seeker of seekers) pages.push(await openPage(seeker));
  for (const { search } of pages) search();
  await pass(withinMs);
  const [one, other] = pages.map(({ match }) => match.in);
  // Twenty word characters are a room id; neither 'bots' nor an unfinished search passes.
  expect(one).toMatch(/^\w{20}$/);
  // Both are in the same room, and it is not the stranger's.
  expect([other, one === roomId]).toEqual([one, false]);
});

it.each([
  [1, 8000],
  [3, 15_000],
])(
  'two who have never played meet beside sixty rooms that somebody keeps at %i addresses',
  async (addresses, withinMs) => {
    for (let count = 0; count < 20; count++) {
      // Twenty accounts with three rooms each make sixty. Over three addresses the accounts split
      // 7, 7 and 6.
      const pest = await server.player({ address: `10.0.0.${count % addresses}` });
      for (let room = 0; room < 3; room++) await hostRoom(pest, { quickMatch: true });
    }
    const pages = [];
    for (const address of ['10.0.1.1', '10.0.1.2'])
      pages.push(await openPage(await server.player({ address })));
    for (const { search } of pages) search();
    // One silent host spoils its whole address for set-back rooms, so one address costs about 3000
    // ms and three about 9000. The countdown adds 3000, giving 6000 of 8000 and 12,000 of 15,000.
    // Trying room by room would take far longer.
    await pass(withinMs);
    const [one, other] = pages.map(({ match }) => match.in);
    expect(one).toMatch(/^\w{20}$/);
    expect(other).toBe(one);
  },
);

// The silent room can spoil the address that both seekers share. They still meet because a host
// learns its own address before it browses, and sift spares rooms from there.
it('two at one address meet, though a third one there has been cut off in its room', async () => {
  const home = { address: '10.0.0.1' };
  await hostRoom(await server.player(home), { quickMatch: true });
  const pages = [];
  for (let count = 0; count < 2; count++) pages.push(await openPage(await server.player(home)));
  for (const { search } of pages) search();
  // Leaves room for 3000 ms of silence in the dead room and 3000 of countdown in the new one.
  await pass(8000);
  const [one, other] = pages.map(({ match }) => match.in);
  expect(one).toMatch(/^\w{20}$/);
  expect(other).toBe(one);
});
