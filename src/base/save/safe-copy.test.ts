// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { keys } from '../../game/core/keys';
import { seasonedSave } from '../../game/meta/testing/damaged-saves';
import { standInStorage } from '../platform/testing/stand-ins';
import { sleep } from '../platform/with-timeout';
import * as saves from './index';
import { keptCopies } from './kept-copies';

/**
 * Hoisted above the imports, because `safe-copy.ts` looks for `indexedDB` once, while it loads.
 * Without the stub it would have no database, and would neither copy nor bring back.
 */
const disk = vi.hoisted(() => {
  vi.stubGlobal('indexedDB', {});
  return { content: new Map<string, unknown>(), isFull: false, answer: async () => {} };
});
vi.mock('../platform/packs/pack-store', () => ({
  idbStore: () => ({
    async get(key: string) {
      // Picked up before the wait, so a slow read gives what the disk held when it was asked, not
      // what was written meanwhile.
      const found = disk.content.get(key);
      await disk.answer();
      return found;
    },
    async put(key: string, value: unknown) {
      // The name of this error is what makes `keepSafeCopy` call `onFullDisk`; other failures are
      // just reported.
      if (disk.isFull) throw new DOMException('no room', 'QuotaExceededError');
      disk.content.set(key, value);
    },
  }),
}));

const withWins = (wins: number) => JSON.stringify({ ...seasonedSave(), wins });
let storage = standInStorage();

beforeEach(() => {
  storage = standInStorage({ [keys.save]: withWins(5) });
  disk.content.clear();
  disk.answer = async () => {};
});

/**
 * Changes the token without saving, hence `copyAgain`. The copy reads storage in a microtask, so
 * tests await once before they look at the disk or swap the storage.
 */
function signIn(token?: string): void {
  if (token) storage.setItem(keys.authToken, token);
  else storage.removeItem(keys.authToken);
  saves.copyAgain();
}

// What is found at the next start, against a copy with 7 wins. A text with 6 wins has the older
// turn and gives way. The one with 9 does not match the hash of its turn but can be parsed, so it
// counts as newer and stays.
it.each([
  ['the last minute never reached the disk', (onDisk: typeof storage.content) => onDisk, 7],
  ['all of it was lost', () => ({}), 7],
  ['half of it was lost', () => ({ [keys.save]: withWins(7).slice(0, 900) }), 7],
  [
    'an earlier version played on',
    (onDisk: typeof storage.content) => ({ ...onDisk, [keys.save]: withWins(9) }),
    9,
  ],
])('when %s, the latest save is the one in use', async (what, afterwards, wins) => {
  saves.openSave();
  saves.updateSave((save) => void save.wins++);
  // Taken at 6 wins, between the two updates. The copy is written after both, so it holds 7 and a
  // later turn.
  const onDisk = { ...storage.content };
  saves.updateSave((save) => void save.wins++);
  await Promise.resolve();

  const found: Record<string, string> = afterwards(onDisk);
  storage = standInStorage({ ...found });
  await saves.bringBackSave();
  expect([saves.openSave(), saves.S.wins]).toEqual(['loaded', wins]);
  // Half a text cannot be parsed, so it is put aside before the copy replaces it.
  expect(keptCopies()).toEqual(what.startsWith('half') ? [found[keys.save]] : []);
});

it('tells the player of a full disk, and copies the save once there is room', async () => {
  const listener = vi.fn();
  onTestFinished(saves.onSaveEvent(listener));
  onTestFinished(saves.followOtherTabs());
  saves.openSave();
  disk.isFull = true;
  saves.updateSave((save) => void save.wins++);
  await vi.waitFor(() => expect(listener).toHaveBeenCalledWith('writeFailed'));
  disk.isFull = false;
  // No save follows once there is room, so this event has to bring about the copy.
  document.dispatchEvent(new Event('visibilitychange'));
  await Promise.resolve();

  storage = standInStorage();
  await saves.bringBackSave();
  expect([saves.openSave(), saves.S.wins]).toEqual(['loaded', 6]);
});

it('is copied anew once the browser has cleared the database', async () => {
  // The database is empty and the save is sound: nothing is brought back, but a copy of the 5 wins
  // is written for the loss that follows.
  await saves.bringBackSave();
  await Promise.resolve();
  storage = standInStorage();
  await saves.bringBackSave();
  expect([saves.openSave(), saves.S.wins]).toEqual(['loaded', 5]);
});

it('comes back, with its account, though the player reloads before a slow database has answered', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  saves.openSave();
  signIn('own');
  await Promise.resolve();
  storage = standInStorage();
  // Far beyond the 3000 ms that a start waits, so the game opens without the copy, which is marked
  // as unread.
  disk.answer = () => sleep(1e9);
  const start = saves.bringBackSave();
  await vi.advanceTimersByTimeAsync(3000);
  await start;
  expect(saves.openSave()).toBe('new');
  // Nothing is copied while the old copy is unread, or this token would replace "own" on the disk.
  signIn('of the new game');
  await Promise.resolve();

  disk.answer = async () => {};
  // Stands for the start after the reload. The unread mark is still in storage, so the copy is
  // weighed against the new game, which has no matches and gives way together with its token.
  await saves.bringBackSave();
  expect([saves.openSave(), saves.S.wins, storage.content[keys.authToken]]).toEqual(['loaded', 5, 'own']);
});

describe('the sign-in', () => {
  it.each([
    ['all of localStorage', () => ({})],
    ['its last minute', (before: typeof storage.content) => before],
  ])('comes back with the save after the loss of %s', async (_what, found) => {
    saves.openSave();
    signIn('first');
    const before = { ...storage.content };
    // Reaches the copy but not `before`, so the copy has the later turn and its token is the one
    // put back.
    signIn('second');
    await Promise.resolve();
    storage = standInStorage(found(before));
    await saves.bringBackSave();
    expect(storage.content[keys.authToken]).toBe('second');
  });

  it.each([undefined, 'newer'])('stays as it is (%s), whatever an older copy says', async (token) => {
    saves.openSave();
    signIn('older');
    await Promise.resolve();
    // Keeps the copy with "older", to be put under a storage whose turn is already later.
    const copy = new Map(disk.content);
    // The page ended before this reached the copy.
    signIn(token);
    await Promise.resolve();
    // First a sound save, which stays, then a broken one, which the copy replaces. In both cases
    // the copy's turn is behind, so its sign-in is left out.
    for (const text of [withWins(5), withWins(5).slice(0, 900)]) {
      disk.content = new Map(copy);
      storage = standInStorage({ ...storage.content, [keys.save]: text });
      await saves.bringBackSave();
      expect([saves.openSave(), storage.content[keys.authToken]]).toEqual(['loaded', token]);
      await Promise.resolve();
      // The outdated copy must itself be renewed, or its token could come back at a later start.
      expect(JSON.stringify([...disk.content])).not.toContain('older');
    }
  });

  it.each([
    ['the new game is as it was begun', {}, 'own'],
    ['a match was played in it, under a new account', { matchesPlayed: 1 }, 'newer'],
  ])('comes late from a slow database, and replaces nothing, when %s', async (_what, played, token) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const reload = vi.spyOn(location, 'reload').mockReset();
    saves.openSave();
    signIn('own');
    await Promise.resolve();
    storage = standInStorage();
    // The start gives up at 3000 ms and the answer comes at 5000, so the checks below fall at 4000
    // and 5000.
    disk.answer = () => sleep(5000);
    const start = saves.bringBackSave();
    await vi.advanceTimersByTimeAsync(3000);
    await start;
    expect(saves.openSave()).toBe('new');
    const connect = vi.fn();
    // Called before the new token is set. With a token in storage it would return at once and not
    // wait for the late copy.
    const connecting = saves.untilSignInIsBack().then(connect);
    if (token === 'newer') signIn(token);
    saves.updateSave((save) => Object.assign(save, played));
    await vi.advanceTimersByTimeAsync(1000);
    // Without its sign-in, the player would be given a new account.
    expect(connect).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(1000);
    await connecting;
    expect(storage.content[keys.authToken]).toBe(token);
    // With no match played, the old save returns and the page reloads once. After a match, the new
    // game and its token stay, and the old save is put aside as a kept copy without a reload.
    const isBack = storage.content[keys.save] === withWins(5);
    expect([isBack, keptCopies().length, reload.mock.calls.length]).toEqual(
      token === 'own' ? [true, 0, 1] : [false, 1, 0],
    );
  });
});
