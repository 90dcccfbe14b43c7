// A device at whose address one server after the other answers, as when an operator starts with the wrong data folder.
import { expect, it } from 'vitest';
import { MOST_FORMER_TOKENS } from '../../../game/wire/backend/protocol';
import { doc } from '../index';
import { type RealBackend, realBackend, socketTo } from '../testing/real-backend';
import { createClient } from './index';
import { Keyring } from './keyring';
import type { SocketEvents } from './link';

/** Each call is another tab of the one device, which has room for so many tokens. */
function deviceWithRoomFor(most = Number.POSITIVE_INFINITY) {
  // Replaced on a write and not changed in place, so an array that a test has read earlier stays
  // as it was.
  let stored: readonly string[] = [];
  const tokens = {
    read: () => stored,
    write(all: readonly string[]) {
      // Too many tokens leave the earlier ones untouched and give false, as a full storage must.
      if (all.length <= most) stored = all;
      return all.length <= most;
    },
  };
  return {
    tokens,
    async visit({ running }: RealBackend, hears = (_text: string) => true) {
      const openSocket = (events: SocketEvents) =>
        socketTo(running, {
          ...events,
          // A text that the test does not let through ends the connection for the client instead:
          // the server has done its work, but the answer to it is lost.
          received: (text) => (hears(text) ? events.received(text) : events.closed()),
        });
      const client = createClient({ openSocket, tokens });
      await client.signedIn;
      return client;
    },
  };
}

const uidOf = (client: { uid: string; close(): void }) => {
  client.close();
  return client.uid;
};

it('has its account back on every server that it has met', async () => {
  const [home, wrong, worse] = await Promise.all([realBackend(), realBackend(), realBackend()]);
  const device = deviceWithRoomFor();
  const visit = async (server: RealBackend) => uidOf(await device.visit(server));
  // One after the other, so that each server is shown the tokens of those before it. Afterwards
  // the token of the third stands first and that of `home` last.
  const [own, first, second] = [await visit(home), await visit(wrong), await visit(worse)];
  expect(new Set([own, first, second]).size).toBe(3);
  for (const [server, uid] of [
    [home, own],
    [wrong, first],
    [home, own],
    [worse, second],
    [wrong, first],
    [home, own],
  ] as const)
    expect(await visit(server)).toBe(uid);
});

it('is one trainer in two tabs that meet an empty server at once', async () => {
  const [home, wrong] = [await realBackend(), await realBackend()];
  const device = deviceWithRoomFor();
  const own = uidOf(await device.visit(home));
  // Both show only the token from `home`, so each may be given an account. The tab that is
  // welcomed second then finds a stored token that it has not shown: `use` returns false, and the
  // tab connects again with that token.
  const tabs = await Promise.all([device.visit(wrong), device.visit(wrong)]);
  expect(tabs[0].uid).toBe(tabs[1].uid);
  for (const tab of tabs) tab.close();
  expect(uidOf(await device.visit(home))).toBe(own);
});

it('plays on where nothing more can be stored, and keeps what is there', async () => {
  const [home, wrong] = [await realBackend(), await realBackend()];
  const device = deviceWithRoomFor(1);
  const own = uidOf(await device.visit(home));
  // This token would be the second, so the write fails and the keyring holds it in memory only.
  const guest = await device.visit(wrong);
  await guest.set(doc('user', guest.uid), { wins: 1 });
  guest.close();
  expect(uidOf(await device.visit(home))).toBe(own);
});

it.each([
  ['signOut', 'is heard'],
  ['accountDelete', 'is heard'],
  ['signOut', 'gets lost'],
  ['accountDelete', 'gets lost'],
] as const)('keeps no token after %s, wherever that was, when the answer %s', async (name, answer) => {
  const [home, wrong] = [await realBackend(), await realBackend()];
  const device = deviceWithRoomFor();
  const own = uidOf(await device.visit(home));
  const guest = await device.visit(wrong, (text) => answer === 'is heard' || !text.includes('"ok":true'));
  // Taken before the call, because the client goes on under another uid afterwards.
  const [{ uid }, before] = [guest, device.tokens.read()];
  await guest.call(name, {});
  expect(guest.uid).not.toBe(uid);
  // The new account may have stored a token by now, so the check is for the old ones and not for
  // an empty storage.
  expect(device.tokens.read().filter((token) => before.includes(token))).toEqual([]);
  guest.close();
  expect(uidOf(await device.visit(home))).not.toBe(own);
});

it('keeps the first and the latest of more tokens than it may show', () => {
  const device = deviceWithRoomFor();
  const names = Array.from({ length: 100 }, (_, index) => `token ${index}`);
  for (const name of names) {
    const keyring = new Keyring(device.tokens);
    // Without this, `use` would take the stored token for one from another tab and refuse the new
    // one.
    keyring.show();
    keyring.use(name);
  }
  const kept = device.tokens.read();
  expect(kept).toHaveLength(MOST_FORMER_TOKENS + 1);
  // The surplus token is taken out of the middle of the list, so both its ends survive.
  expect(kept).toEqual(expect.arrayContaining([...names.slice(0, 5), ...names.slice(-5)]));
});
