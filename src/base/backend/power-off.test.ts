// What a player has been told is on disk, whatever happens to the power or to the disk.
import { randomBytes } from 'node:crypto';
import fs, { copyFileSync, mkdirSync, statSync, writeFileSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { join } from 'node:path';
import { setImmediate as nextRound } from 'node:timers/promises';
import { expect, it, onTestFinished } from 'vitest';
import { readBackendSettings } from '../../../server/backend/settings';
import { DATABASE_FILE, openStore } from '../../../server/backend/store/open';
import { emptySqlite, startServerProcess } from '../../../server/backend/testing/processes';
import { doc, errorCodeOf } from './index';
import { playerAt } from './testing/players';
import { realBackend } from './testing/real-backend';

/**
 * SQLite's write-ahead log, which lies beside the database. A copy of the disk needs both files.
 */
const LOG = `${DATABASE_FILE}-wal`;
const ROUNDS = 66;
/**
 * Random bytes in base64 make 93,336 characters a write, so the log grows fast.
 */
const LONG_BADGE = 70_000;
const LOOK_AT_EACH = 12;

it('has on disk what it has answered and what watchers have heard, whenever the power goes off', async () => {
  const { environment, remove } = await emptySqlite();
  onTestFinished(remove);
  const folder = environment.DATA_DIR ?? '';
  const server = await realBackend(environment);
  const players = await Promise.all(Array.from({ length: 8 }, () => server.player()));
  /** The newest that anybody knows of each. */
  const known = new Map<string, number>();
  // News may arrive late or out of order, and what somebody has once been told stays told. Hence
  // the larger number wins.
  const learn = (uid: string, wins = 0) => known.set(uid, Math.max(wins, known.get(uid) ?? 0));
  // Each player watches the next one's document, so `known` also holds what was heard and not only
  // what was answered.
  for (const [index, { uid }] of players.entries())
    players[(index + 1) % players.length].watch(doc('user', uid), (fields) => learn(uid, fields?.wins));

  // What a disk keeps is what it was given before a flush began. That counts until the next one.
  const disks: { DATA_DIR: string; promised?: Map<string, number> }[] = [];
  let flushes = 0;
  const { fdatasync } = fs;
  // Stands in for the real flush, and looks at the files at the moment when it is asked for.
  fs.fdatasync = ((file: number, done: fs.NoParamCallback) => {
    const last = disks.at(-1);
    // Whatever was known when the next flush began must rest on the flush before it. `??=` keeps
    // that first moment, as later flushes may cover more than this copy holds.
    if (last) last.promised ??= new Map(known);
    // Copies the disk at flushes 1, 13, 25 and so on. The copying is synchronous, so this process
    // writes nothing in between.
    if (flushes++ % LOOK_AT_EACH === 0) {
      const DATA_DIR = join(folder, `disk ${flushes}`);
      mkdirSync(DATA_DIR);
      for (const name of [DATABASE_FILE, LOG]) copyFileSync(join(folder, name), join(DATA_DIR, name));
      disks.push({ DATA_DIR });
    }
    fdatasync(file, done);
  }) as typeof fdatasync;
  // Without this, modules that import `fdatasync` by name would keep the original.
  syncBuiltinESMExports();
  onTestFinished(() => {
    fs.fdatasync = fdatasync;
    syncBuiltinESMExports();
  });

  let written = 0;
  const write = async (uid: string, wins: number) => {
    const badges = [randomBytes(LONG_BADGE).toString('base64')];
    written += badges[0].length;
    await server.put(doc('user', uid), { wins, badges });
    learn(uid, wins);
  };
  for (let wins = 1; wins <= ROUNDS; wins += 2) {
    // The second comes while the first is on its way to the disk, and its news to the watchers.
    const first = players.map(({ uid }) => write(uid, wins));
    // One turn of the event loop lets the first writes set off before the second ones join them.
    await nextRound();
    await Promise.all([...first, ...players.map(({ uid }) => write(uid, wins + 1))]);
  }
  // It has begun anew twice meanwhile, and no longer the second time.
  expect(statSync(join(folder, LOG)).size).toBeLessThan(written * 0.6);

  expect(disks.length).toBeGreaterThan(3);
  // No flush may have followed the last copy. It then has to hold everything known at the end.
  for (const { DATA_DIR, promised = known } of disks) {
    const store = await openStore(readBackendSettings({ DATA_DIR }));
    // More than was promised is fine, since a write can be on disk before anybody hears of it.
    // Less is a broken promise.
    for (const [uid, wins] of promised)
      expect((await store.reader().read(doc('user', uid)))?.wins ?? 0).toBeGreaterThanOrEqual(wins);
    await store.driver.close();
  }
});

it('answers nothing more, and ends with one sentence, when the disk fails to keep it', async () => {
  const { environment, remove } = await emptySqlite();
  onTestFinished(remove);
  // The file serves as a switch between the two processes: while it exists, each flush in the
  // server fails.
  const broken = join(environment.DATA_DIR ?? '', 'broken');
  const breaksOnDemand = `import fs from 'node:fs'; import { syncBuiltinESMExports } from 'node:module';
    const { fdatasync } = fs;
    fs.fdatasync = (file, done) => (fs.existsSync(${JSON.stringify(broken)}) ? done(new Error('EIO')) : fdatasync(file, done));
    syncBuiltinESMExports();`;
  // Loaded before the server's own code. The encoding also removes the spaces, at which
  // `NODE_OPTIONS` would be split.
  const NODE_OPTIONS = `--import=data:text/javascript,${encodeURIComponent(breaksOnDemand)}`;
  const server = await startServerProcess({ ...environment, NODE_OPTIONS });
  const device = { token: null };
  const ann = await playerAt(server.origin, { device });
  onTestFinished(ann.close);
  await ann.set(doc('user', ann.uid), { wins: 1 });
  writeFileSync(broken, '');
  const writes = [2, 3].map((wins) =>
    ann.set(doc('user', ann.uid), { wins }).then(() => 'done', errorCodeOf),
  );
  expect(await Promise.all(writes)).toEqual(['unavailable', 'unavailable']);
  await server.kill();
  // `.` doesn't match a line break, so the whole log has to be this one line, without a stack
  // trace.
  expect(server.log()).toMatch(/^The disk does not keep what is written to it \(EIO\), .*\n$/);

  // Started without the option, on the same folder, so flushes work again.
  const next = await startServerProcess(environment);
  onTestFinished(next.kill);
  const back = await playerAt(next.origin, { device });
  onTestFinished(back.close);
  // The first win was confirmed and has to be there. The unconfirmed ones may have reached the
  // file all the same, so 2 or 3 is right too.
  expect((await back.read(doc('user', back.uid)))?.wins).toBeGreaterThanOrEqual(1);
});
