// @vitest-environment happy-dom
// Friends on several devices who go to each other's parties, over the real backend. Each has its own copy of the code.
import { afterEach, beforeEach, expect, it, type Mock, vi } from 'vitest';
import type { Client } from '../../../base/backend/client';
import { type RealBackend, realBackend } from '../../../base/backend/testing/real-backend';
import { befriend } from '../../../base/backend/testing/samples';
import { simulatedNetwork } from '../../../base/net/transport/testing/simulated-network';
import { passTime } from '../testing/pass-time';

/**
 * One device of the test, as openPage hands it out. Its functions close over that page's own copy
 * of the modules, so party() can differ between two pages that run in the same process.
 */
interface Page {
  uid: string;
  asked: Mock<() => Promise<boolean>>;
  party(): string | undefined;
  invite(friend: Page): Promise<void>;
  /** Nothing once its card is gone, because the friend has come. */
  join(friend: Page): Promise<void>;
}

let server: RealBackend;
let friends: { device: { token: string | null }; client: Client }[];

/**
 * The registry is reset and the mocks are registered before the first import, and that order
 * matters: a module loaded earlier would keep the backend and the question of the page opened
 * before. What comes out is a separate party, inbox and social state per page, while the document
 * and localStorage are shared.
 */
async function openPage(backend: Client): Promise<Page> {
  const asked = vi.fn(async () => true);
  const account = { uid: backend.uid, name: 'Ann', tag: null, reqFrom: 'anyone' } as const;
  vi.resetModules();
  vi.doMock('../../../base/backend', async (original) => ({
    ...(await original<object>()),
    connectBackend: async () => backend,
    backendIfOnline: () => backend,
  }));
  vi.doMock('../../../base/ui/overlays', async (original) => ({
    ...(await original<object>()),
    ask: asked,
  }));
  vi.doMock('../../../base/social/session', () => ({ ensureAccount: async () => account }));
  const { lend, mountAppPage } = await import('../../../base/ui/testing/app-page');
  const { addRoom } = await import('../../../base/ui/navigation/rooms');
  const { newGame } = await import('../../../base/save');
  const { social } = await import('../../../base/social/state');
  const { trainerFrom } = await import('../../../game/meta/social/trainer');
  mountAppPage();
  lend({ social: { partyChat: async () => ({ follow() {}, isOn: () => false }), askForPush() {} } });
  addRoom({ screens: { home: { load: () => ({ render: () => '' }) } } });
  newGame();
  social.account = account;
  social.friends = friends.map(({ client }) => trainerFrom(client.uid, { name: 'Bob' }, 0));

  const { playWithFriend } = (await import('.')).startParty();
  const { inviteWatch } = await import('./invites/inbox');
  const { acceptInvite } = await import('./invites/card');
  const { party } = await import('./state');
  return {
    asked,
    party: () => party.lobby?.roomId,
    invite: (page) => playWithFriend(page.uid),
    async join(page) {
      const invite = inviteWatch.invites().find(({ fromUid }) => fromUid === page.uid);
      if (invite) await acceptInvite(invite);
    },
    uid: backend.uid,
  };
}

const pass = (ms = 1000) => passTime(ms, 25);

/**
 * Pages are opened one after the other, because openPage changes the one module registry and its
 * mocks. Two at a time would mix up whose backend a module gets.
 */
async function openPages(count: number): Promise<Page[]> {
  const pages = [];
  for (const { client } of friends.slice(0, count)) pages.push(await openPage(client));
  await pass();
  return pages;
}

async function inviteEachOther(one: Page, other: Page): Promise<void> {
  await Promise.all([one.invite(other), other.invite(one)]);
  await pass();
}

async function gather(leader: Page, guest: Page): Promise<void> {
  await leader.invite(guest);
  await pass();
  await guest.join(leader);
  await pass();
}

beforeEach(async () => {
  vi.useFakeTimers();
  vi.stubGlobal('RTCPeerConnection', simulatedNetwork({ delayMs: 20 }).PeerConnection);
  localStorage.clear();
  server = await realBackend();
  const devices = Array.from({ length: 4 }, () => ({ token: null }));
  friends = await Promise.all(
    devices.map(async (device) => ({ device, client: await server.player({ device }) })),
  );
  // Slicing from the next place befriends each pair once: four devices make 3 + 2 + 1 = 6 pairs.
  for (const [place, { client }] of friends.entries())
    for (const { client: later } of friends.slice(place + 1)) await befriend(client, later);
});
afterEach(() => void vi.useRealTimers());

// Whoever moves second may find its target room deleted, since the first gave that room up as it
// sat down. moveIn then sees the other leader among its own guests and answers null, so the player
// stays where both now are. Neither has company to leave behind, hence no question.
it.each([0, 5, 25])('two who invite each other and join %i ms apart are in one party', async (ms) => {
  const [one, other] = await openPages(2);
  await inviteEachOther(one, other);
  void one.join(other);
  if (ms) await pass(ms);
  void other.join(one);
  await pass();
  expect([one.party(), one.asked.mock.calls]).toEqual([expect.any(String), []]);
  expect(other.party()).toBe(one.party());
});

it('a player whose page crashed on the way is found by its next invite', async () => {
  const [one, other] = await openPages(2);
  await inviteEachOther(one, other);
  await one.join(other);
  friends[0].client.close();
  // Handing over the same device object ties the new page to the player whose client was closed.
  // The modules are fresh, so nothing of the earlier party is remembered in memory.
  const again = await openPage(await server.player({ device: friends[0].device }));
  await again.invite(other);
  await pass();
  await other.join(again);
  await pass();
  expect([again.party(), other.asked.mock.calls]).toEqual([expect.any(String), []]);
  expect(other.party()).toBe(again.party());
});

it('two leaders who go to each other at once leave their guests only when they have said so', async () => {
  const [ann, bob, annsGuest, bobsGuest] = await openPages(4);
  await gather(ann, annsGuest);
  await gather(bob, bobsGuest);
  await inviteEachOther(ann, bob);
  const before = [ann, bob].map((leader) => leader.party());
  const joinEachOther = async () => {
    void ann.join(bob);
    void bob.join(ann);
    await pass();
  };
  // The refusal holds for one question each. The second round falls back to the default answer,
  // yes.
  for (const { asked } of [ann, bob]) asked.mockResolvedValueOnce(false);
  await joinEachOther();
  // The list reads leader, leader, guest, guest, so repeating the two rooms says that each guest
  // still sits with its own leader.
  expect([ann, bob, annsGuest, bobsGuest].map((page) => page.party())).toEqual([...before, ...before]);
  await joinEachOther();
  expect(ann.party()).toBe(bob.party());
  // One of the two rooms is deleted as its leader moves. That leader's guest is left behind, and
  // the other guest keeps its seat in the room that remains.
  expect([annsGuest, bobsGuest].filter((guest) => guest.party() === ann.party())).toHaveLength(1);
});
