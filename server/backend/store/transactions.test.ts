// What the two stores must do alike, whether a transaction runs alone or beside many.
import { afterAll, beforeAll, describe, expect, it, onTestFinished } from 'vitest';
import { type BackendSettings, readBackendSettings } from '../settings';
import { emptyPostgres, emptySqlite, TEST_DATABASE_URL } from '../testing/processes';
import type { Driver } from './driver';
import { openStore } from './open';

const STORES = [
  { name: 'SQLite', empty: emptySqlite, isThere: true },
  { name: 'PostgreSQL', empty: emptyPostgres, isThere: Boolean(TEST_DATABASE_URL) },
];
const NOTE = 'INSERT INTO notes (name) VALUES (?)';
const COUNT = 'SELECT count(*) AS found FROM notes WHERE name LIKE ?';

// Without TEST_DATABASE_URL the PostgreSQL half is left out, and only SQLite is tried.
describe.each(STORES.filter(({ isThere }) => isThere))('transactions on $name', ({ name, empty }) => {
  let driver: Driver;
  let settings: BackendSettings;
  let end: () => Promise<void>;
  const heard: string[] = [];

  beforeAll(async () => {
    const store = await empty();
    settings = readBackendSettings(store.environment);
    ({ driver } = await openStore(settings));
    await driver.transaction([], (sql) => sql('CREATE TABLE notes (name TEXT NOT NULL)'));
    driver.onNotice((topics) => void heard.push(...topics));
    end = () => driver.close().then(store.remove);
  });
  afterAll(() => end());

  // By default pg hands over a count as text, where SQLite gives a number, so both are turned into
  // a number here.
  const countOf = async (start: string) =>
    Number((await driver.sql<{ found: number }>(COUNT, [`${start}%`]))[0].found);

  it('keeps what one of many does wrong from the others', async () => {
    // Items 0 and 20 both want `lock 0`, 1 and 21 `lock 1`, and so on, so each lock is wanted by
    // two. Two are meant to fail, hence allSettled.
    const outcomes = await Promise.allSettled(
      Array.from({ length: 40 }, (_, index) =>
        driver.transaction([`lock ${index % 20}`], async (sql, topics) => {
          await sql(NOTE, [`many ${index}`]);
          topics.add(`topic ${index}`);
          // Thrown once the note is written, so that note has to be undone. Item 5 fails in the
          // database instead, on a table that does not exist.
          if (index === 3) throw new Error('It changed its mind');
          if (index === 5) await sql('INSERT INTO nowhere (name) VALUES (?)', ['many']);
          // Items 7, 17, 27 and 37 count their own note before it is committed. Without a % the
          // pattern fits that one name, so they give 1 like the rest.
          if (index % 10 === 7)
            return Number((await sql<{ found: number }>(COUNT, [`many ${index}`]))[0].found);
          return 1;
        }),
      ),
    );
    const failed = outcomes.flatMap(({ status }, index) => (status === 'rejected' ? [index] : []));
    expect(failed).toEqual([3, 5]);
    // Each sees what it has written itself.
    expect(outcomes.flatMap((outcome) => (outcome.status === 'fulfilled' ? [outcome.value] : []))).toEqual(
      new Array(38).fill(1),
    );
    expect(await countOf('many')).toBe(38);
    // At least 38, not exactly: SQLite rolls the rows of a failed transaction back to its
    // savepoint, but what it added to `topics` stays.
    expect(new Set(heard).size).toBeGreaterThanOrEqual(38);
  });

  // SQLite runs transactions one after another and ignores their locks, so there one that holds on
  // would stop all.
  it.runIf(name === 'PostgreSQL')('lets only those wait who need what another process holds', async () => {
    const other = (await openStore(settings)).driver;
    onTestFinished(() => other.close());
    let letGo = () => {};
    const isHeld = new Promise<void>((begun) => {
      const holding = new Promise<void>((ended) => {
        letGo = ended;
      });
      void other.transaction(['held'], async (sql) => {
        // `begun` is called after a statement has come back, so the test goes on only when this
        // transaction is truly under way.
        await sql(COUNT, ['']);
        begun();
        await holding;
      });
    });
    await isHeld;
    const ended: string[] = [];
    const note = (lock: string) =>
      driver.transaction([lock], (sql) => sql(NOTE, [`waits ${lock}`])).then(() => ended.push(lock));
    const blocked = note('held');
    // If `held` kept these waiting too, this would never end, as `letGo` comes after it.
    await Promise.all(['a', 'b', 'c'].map(note));
    letGo();
    // No await lies between `letGo` and this line, so `held` cannot have slipped in. Sorted,
    // because the three may end in any order.
    expect(ended.sort()).toEqual(['a', 'b', 'c']);
    await blocked;
    expect(await countOf('waits')).toBe(4);
  });
});
