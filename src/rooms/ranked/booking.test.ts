// @vitest-environment happy-dom
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { standInStorage } from '../../base/platform/testing/stand-ins';
import { openSave, S, SAVE_KEY, save } from '../../base/save';
import type { Ending } from '../../game/meta/ranked/settle';
import { book, rollRankedSeason, stake } from './booking';
import { settleLeftMatch } from './dues';

/**
 * Both sides stand at 100, so the tests can count on a plain 20 points either way: 120 after a
 * win, 80 after a loss.
 */
const MATCH = {
  matchId: 'm',
  rivalUid: 'bot',
  rivalName: 'Bob',
  rp: 100,
  rivalRp: 100,
  mapId: 'canyon',
  pickUids: [],
};
/**
 * Replaced before each test, so fillStorage has to be called inside a test to reach the current
 * one.
 */
let storage = standInStorage();
const standing = () => [S.rankedRp, S.rankedWins ?? 0, S.rankedLosses ?? 0];

/** From now on it takes no text that is longer than the one in its place. Gives it room again. */
function fillStorage(): () => void {
  const { setItem } = storage;
  storage.setItem = (key, text) => {
    // A key holding 500 characters still takes 500 but refuses 501. A key that is not there yet
    // counts as length zero and takes nothing but an empty text.
    if (text.length > (storage.content[key] ?? '').length) throw new Error('quota exceeded');
    setItem(key, text);
  };
  return () => {
    storage.setItem = setItem;
  };
}

// The order matters: fresh storage before the save is opened from it, the season rolled before the
// points are set so that it cannot alter them, and the stake last so that it is stored with 100
// points.
beforeEach(() => {
  storage = standInStorage();
  openSave();
  rollRankedSeason();
  S.rankedRp = 100;
  expect(stake(MATCH)).toBe(true);
});

it.each<[Ending, number[]]>([
  ['won', [120, 1, 0]],
  ['lost', [80, 0, 1]],
])(
  'a match that is %s while storage is full counts at once, and after any reload',
  async (ending, expected) => {
    // Filled after the stake, so the stored match already has an ending whose text can be replaced
    // by one no longer than it.
    const makeRoom = fillStorage();
    expect(book('m', ending)?.won).toBe(ending === 'won');
    expect(standing()).toEqual(expected);

    // The first reload finds storage still full, so the settlement counts in memory but is not
    // stored. The second reload therefore finds the match pending once more, this time with room
    // to settle it for good.
    for (const isFull of [true, false]) {
      if (!isFull) makeRoom();
      openSave();
      expect(S.rankedPending).toMatchObject({ ending });
      await settleLeftMatch();
      expect(standing()).toEqual(expected);
    }
    expect(JSON.parse(storage.content[SAVE_KEY])).toMatchObject({ rankedRp: expected[0] });
    // With the settlement stored, nothing is pending any more, and settling again must not count
    // the match twice.
    await settleLeftMatch();
    expect(standing()).toEqual(expected);
  },
);

it('no other tab books a match again that this one had no room to save', async () => {
  const makeRoom = fillStorage();
  const held = new Set<string>();
  // Stands in for the browser's lock request: a name is held until the promise of its callback is
  // done.
  const request = async (name: string, untilDone: () => Promise<void>) => {
    held.add(name);
    await untilDone();
    held.delete(name);
  };
  vi.stubGlobal('navigator', { locks: { request } });
  onTestFinished(() => void vi.unstubAllGlobals());
  book('m', 'won');
  expect([...held]).toEqual(['mv-unsaved']);
  makeRoom();
  save();
  // The lock is let go through promises after the save, not within the call, so the test has to
  // wait for it.
  await vi.waitFor(() => expect(held.size).toBe(0));
});

// No ending is booked here, so the one that stake wrote still stands, and the reload turns it into
// a loss: 100 - 20 = 80.
it('a match without an end was left', async () => {
  openSave();
  await settleLeftMatch();
  expect(standing()).toEqual([80, 0, 1]);
});
