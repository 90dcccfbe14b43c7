// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { type Backend, BackendError } from '../../../base/backend';
import { newGame, S } from '../../../base/save';
import { book, stake } from '../booking';

/**
 * Vitest lifts `vi.mock` above the imports, so the state that its factory shares with the test has
 * to be hoisted too.
 */
const server = vi.hoisted(() => ({
  isAway: true,
  taken: [] as unknown[],
  comeBack: undefined as (() => void) | undefined,
}));

vi.mock('../../../base/backend', async (original) => ({
  ...(await original<object>()),
  // The status stays 'connecting', so a job that fails really waits for `onStatus` instead of
  // trying again at once.
  whenBackendConnects: async (): Promise<Partial<Backend>> => ({
    uid: 'me',
    status: 'connecting',
    serverNow: () => 5_000_000,
    onStatus(listener) {
      server.comeBack = () => listener('online');
      return () => {};
    },
    set: write,
    merge: write,
  }),
}));

async function write(_ref: object, fields: object): Promise<void> {
  // Only this code makes a job wait. Any other would be reported, and the result dropped from the
  // save.
  if (server.isAway) throw new BackendError('unavailable', 'away');
  server.taken.push(fields);
}

it('tells the history of a match that ended while the server was away', async () => {
  newGame();
  const rival = { rivalUid: 'bob', rivalName: 'Bob', rp: 0, rivalRp: 0 };
  stake({ matchId: 'm', ...rival, mapId: 'canyon', pickUids: [] });
  expect(book('m', 'won')?.newRp).toBe(20);
  // Once the listener is there, the first write has failed and the job is waiting. Going online
  // earlier would wake nobody.
  await vi.waitFor(() => expect(server.comeBack).toBeDefined());
  expect(S.rankedUnsent).toMatchObject([{ matchId: 'm', opponentName: 'Bob', won: true, rpAfter: 20 }]);

  server.isAway = false;
  server.comeBack?.();
  // The history entry comes first, then the standing queued behind it.
  await vi.waitFor(() => expect(server.taken).toHaveLength(2));
  expect(server.taken).toMatchObject([
    { matchId: 'm', opponentUid: 'bob', rankAfter: 'Unranked', map: 'canyon' },
    { rp: 20, wins: 1 },
  ]);
  expect(S.rankedUnsent).toEqual([]);
});
