// Counting a list of thousands, on both stores.
import { expect, it, onTestFinished } from 'vitest';
import { doc } from '../../../src/game/wire/backend/paths';
import { readBackendSettings } from '../settings';
import { emptyPostgres, emptySqlite, TEST_DATABASE_URL } from '../testing/processes';
import { openStore } from './open';
import type { Search } from './search';

/**
 * PostgreSQL joins the run only where `TEST_DATABASE_URL` is set, and otherwise SQLite is tested
 * alone.
 */
const STORES = [
  { name: 'SQLite', empty: emptySqlite },
  ...(TEST_DATABASE_URL ? [{ name: 'PostgreSQL', empty: emptyPostgres }] : []),
];
/** Many have the same score, and most have none. */
const scoreOf = (entry: number) => (entry % 3 ? 0 : Math.floor(entry / 15));
/**
 * Enough for four marks of 1000 and a rest of 500. Each score from 1 to 299 comes five times, and
 * the other 3005 entries have 0.
 */
const ENTRIES = 4500;

it.each(STORES)('tells how many are ahead of any score, on $name', async ({ empty }) => {
  const { environment, remove } = await empty();
  const store = await openStore(readBackendSettings(environment));
  // Registered before the first write, so that a failed expectation still closes the store before
  // its data is removed.
  onTestFinished(() => store.driver.close().then(remove));
  const board: Search = {
    kind: 'leaderboardEntry',
    within: ['S1'],
    index: { column: 'a', label: '', order: 'DESC' },
  };
  const ahead = (above?: number) =>
    store.reader().countList({ ...board, index: { column: 'a', label: '', order: 'DESC', above } });
  const put = (rps: readonly number[], from = 0) =>
    store.step(null, [], async (step) => {
      for (const [index, rp] of rps.entries()) {
        const uid = `trainer${from + index}`;
        const entry = { uid, name: '', nameLower: '', rp, trophies: 0, wins: 0, losses: 0, winStreak: 0 };
        await step.put(doc('leaderboardEntry', 'S1', uid), entry);
      }
    });
  const scores = Array.from({ length: ENTRIES }, (_, entry) => scoreOf(entry));
  await put(scores);
  // Above 99 lie 200 scores of five entries, exactly 1000: the smallest count that needs the
  // marks. Above 0 lie 1495, one mark and 495 more.
  for (const above of [undefined, -1, 0, 1, 99, 150, 200, 299, 1000]) {
    const truth = scores.filter((score) => above === undefined || score > above).length;
    // The threshold stands in both pairs so that a failure shows which one it was.
    expect([above, await ahead(above)]).toEqual([above, truth]);
  }
  // Numbered from `ENTRIES` on, these add to the list and overwrite nobody. Only three are above
  // 299, so they are counted directly, however old the kept marks are.
  await put([500, 500, 500], ENTRIES);
  expect(await ahead(299)).toBe(3);
});
