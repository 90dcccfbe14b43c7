// @vitest-environment happy-dom
// A page that ends as it signs out, at each step of the way.
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { hiddenDoc } from '../../../../server/backend/store/kinds';
import { BackendError, doc } from '../../../base/backend';
import type { Client } from '../../../base/backend/client';
import { leaveFormerAccount, noteSigningOut, signingOut } from '../../../base/backend/signing-out';
import { realBackend } from '../../../base/backend/testing/real-backend';
import { sleep } from '../../../base/platform/with-timeout';
import { newGame, openSave, S, updateSave } from '../../../base/save';
import { connectDrawing } from '../../../base/ui/navigation/navigate';
import { mountAppPage } from '../../../base/ui/testing/app-page';
import { report } from '../../../game/core/report';
import { startCloudSave, stopCloudSave, syncNow } from '../cloud/runner';
import { deleteAccount, finishSignOut, signOutDevice } from './leave';
import { forgetAccountLists } from './sign-in';

/**
 * The tests tell saves apart by this count: 0 is a new game, 1 is what the cloud was given, 2 is
 * play that came later.
 */
const win = () => updateSave((save) => void save.wins++);

/**
 * Has no limit of its own; a client that never gets online runs into the time limit of the test.
 */
async function untilOnline(client: Client): Promise<void> {
  while (client.status !== 'online') await sleep(1);
}

/** A player with one win, and the server's copy of it. */
async function signedIn() {
  // The server is run for the test, so what the cloud holds afterwards is read from its store and
  // not from a mock.
  const server = await realBackend();
  const device = { token: null as string | null };
  const player = await server.player({ device });
  const account = hiddenDoc('account', player.uid);
  await server.running.store.step(null, [account], (step) =>
    step.put(account, { seenAt: Date.now(), linked: ['google'] }),
  );
  // The win comes before the cloud save starts, so that the server's copy already holds it when a
  // test begins.
  win();
  await startCloudSave(player);
  const { uid } = player;
  // A copy of the token as it is now. The other tab therefore keeps the old sign-in, even when the
  // device has been given a new one.
  const { token } = device;
  return {
    player,
    uid,
    device,
    otherTab: () => server.player({ device: { token } }),
    // A document that is missing is read as an empty save and gives undefined, so it cannot be
    // mistaken for a save with 0 wins.
    winsInCloud: async () => JSON.parse((await server.read(doc('cloudSave', uid)))?.data ?? '{}').wins,
    /** As the next page does. Gives the account that it then has. */
    async startAnew(): Promise<string> {
      // The order is that of a page loading: finish what the note allows without a server, open
      // the save, connect, then try again with the account that the server gave.
      stopCloudSave();
      finishSignOut();
      openSave();
      const client = await server.player({ device });
      // The first call had no news from the server and so leaves a noted deletion alone. This one
      // can compare accounts. If the first has already finished a sign-out, the note has no print
      // any more and nothing happens twice.
      finishSignOut(signingOut(), client.uid);
      await leaveFormerAccount(client, () => untilOnline(client));
      return client.uid;
    },
  };
}

beforeEach(() => {
  // Storage is emptied before the new game, or a note or save from the test before would decide
  // this one.
  localStorage.clear();
  connectDrawing(() => {});
  mountAppPage();
  newGame();
  onTestFinished(stopCloudSave);
  onTestFinished(() => report.clear());
});

describe('signing out', () => {
  it.each(['has heard', 'has not heard'])(
    'is finished by the next page when this one ends before the answer, and the server %s',
    async (server) => {
      const { player, uid, otherTab, startAnew, winsInCloud } = await signedIn();
      // An answer that never comes holds signOutDevice at this point for good, as if the page had
      // ended there. The note is already written by then.
      const call = vi.spyOn(player, 'call').mockReturnValue(new Promise(() => {}));
      void signOutDevice(player);
      await vi.waitFor(() => expect(call).toHaveBeenCalled());
      // The other tab sends the request in place of the mocked one, so the server really has ended
      // the sign-in while this page knows nothing of it.
      if (server === 'has heard') await (await otherTab()).call('signOut', {});
      expect(await startAnew()).not.toBe(uid);
      // The new game has no wins, the cloud still has the one win, and the note is used up.
      expect([S.wins, await winsInCloud(), signingOut()]).toEqual([0, 1, undefined]);
      expect((await otherTab()).uid).not.toBe(uid);
    },
  );

  it('leaves the trainer behind when the line breaks, and never brings it back', async () => {
    const { player, uid, startAnew, winsInCloud } = await signedIn();
    // 'unavailable' is the one code after which signOutDevice goes on, since the server may have
    // heard. Hence 'done' despite the error.
    vi.spyOn(player, 'call').mockRejectedValue(new BackendError('unavailable'));
    expect(await signOutDevice(player)).toBe('done');
    // As another tab would, which is still signed in.
    await startCloudSave(player);
    // Neither starting the cloud save nor asking for a sync may fetch the old trainer: there are
    // still 0 wins, and null says that no sync took place.
    expect([S.wins, await syncNow()]).toEqual([0, null]);
    expect([await startAnew(), await winsInCloud()]).toEqual([expect.not.stringContaining(uid), 1]);
  });

  it('keeps what another tab has earned since the cloud was told', async () => {
    const { player, uid, startAnew, winsInCloud } = await signedIn();
    const call = vi.spyOn(player, 'call').mockReturnValue(new Promise(() => {}));
    void signOutDevice(player);
    await vi.waitFor(() => expect(call).toHaveBeenCalled());
    // The stored save no longer matches the print in the note, so finishSignOut drops the note and
    // stays. The account is the same and the device has 2 wins, while the cloud still has 1.
    win();
    expect([await startAnew(), S.wins, await winsInCloud()]).toEqual([uid, 2, 1]);
  });

  it('is not undone by another tab that was just fetching the save', async () => {
    const { player, uid, winsInCloud } = await signedIn();
    // Kept before the spy replaces it, so that the mock can fetch the real save and then let the
    // other tab sign out before the sync gets to see the result.
    const { read } = player;
    vi.spyOn(player, 'read').mockImplementation(async (ref) => {
      const found = await read(ref);
      forgetAccountLists();
      newGame();
      noteSigningOut({ uid });
      return found;
    });
    // The save that was fetched must not come back to the device, and the new game must not
    // replace the one in the cloud.
    expect([await syncNow(), S.wins, await winsInCloud()]).toEqual(['error', 0, 1]);
  });

  it('is finished though the page ended between the new game and the note of it', async () => {
    const { player, uid, startAnew, winsInCloud } = await signedIn();
    const call = vi.spyOn(player, 'call').mockReturnValue(new Promise(() => {}));
    void signOutDevice(player);
    await vi.waitFor(() => expect(call).toHaveBeenCalled());
    // The print now differs from the note, as it does after more play. What tells the two apart is
    // that the stored save is pristine, so the sign-out is finished.
    newGame();
    expect([await startAnew(), S.wins, await winsInCloud()]).toEqual([
      expect.not.stringContaining(uid),
      0,
      1,
    ]);
  });

  it('waits for what another tab has won and not saved yet', async () => {
    const { player } = await signedIn();
    const held = [{ name: 'mv-match-due' }];
    // A lock of this name, held by another tab, is what signOutDevice looks for first. It gives up
    // before any sync or note.
    vi.stubGlobal('navigator', { locks: { query: async () => ({ held }) } });
    onTestFinished(() => void vi.unstubAllGlobals());
    expect([await signOutDevice(player), S.wins]).toEqual(['failed', 1]);
  });

  it('does not happen when the server refuses', async () => {
    const { player } = await signedIn();
    // Any code but 'unavailable' is a clear refusal: the note is withdrawn, so a later page does
    // not sign out after all.
    vi.spyOn(player, 'call').mockRejectedValue(new BackendError('too-many'));
    expect([await signOutDevice(player), S.wins, signingOut()]).toEqual(['failed', 1, undefined]);
  });
});

describe('deleting the account', () => {
  // The number is both the wins to expect and the sign of who is left: 1 means the same account
  // with its trainer, 0 a new account with a new game.
  it.each([
    ['has deleted it', 0],
    ['never heard', 1],
  ])('leaves what the server says when the page ends before the answer, and it %s', async (server, wins) => {
    const { player, uid, otherTab, startAnew } = await signedIn();
    const call = vi.spyOn(player, 'call').mockReturnValue(new Promise(() => {}));
    void deleteAccount(player);
    await vi.waitFor(() => expect(call).toHaveBeenCalled());
    if (server === 'has deleted it') await (await otherTab()).call('accountDelete', {});
    // A noted deletion takes effect only when the server gives the device another account. As long
    // as it gives the same one, the trainer stays.
    expect([(await startAnew()) === uid, S.wins]).toEqual([wins === 1, wins]);
  });
});
