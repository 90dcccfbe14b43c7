// `npm start` and `npm run backend`, as an operator meets them.
import { execFile, spawnSync } from 'node:child_process';
import { chmodSync, mkdirSync, mkdtempSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { startBackend } from './backend';
import { type Environment, readBackendSettings } from './backend/settings';
import { emptySqlite } from './backend/testing/processes';
import { ROOT } from './paths';

const OPERATOR = 'server/backend/operator.ts';

function run(
  script: string,
  environment: Environment,
  ...words: string[]
): Promise<[code: unknown, printed: string]> {
  const options = { cwd: ROOT, env: { PATH: process.env.PATH, ...environment } };
  return new Promise((resolve) =>
    execFile(process.execPath, ['--import', 'tsx', script, ...words], options, (error, out, complaint) =>
      resolve([error?.code ?? 0, (out + complaint).trim()]),
    ),
  );
}

it.each([
  [{ DATABASE_URL: 'mysql://db' }, 'DATABASE_URL must'],
  [{ ICE_URLS: 'https://turn.example' }, 'ICE_URLS must'],
  [{ ICE_URLS: 'turn:turn.example:3478' }, 'A TURN server needs both'],
  [{ TURN_SECRET: 'secret' }, 'A TURN server needs both'],
  [{ TRUST_PROXY: 'yes' }, 'TRUST_PROXY must'],
  [{ PLAYERS_PER_ADDRESS: '0' }, 'PLAYERS_PER_ADDRESS must'],
  [{ GOOGLE_ISSUER: 'http://plain.example' }, 'GOOGLE_ISSUER must'],
])('refuses the setting %o', (environment, sentence) => {
  expect(() => readBackendSettings(environment)).toThrow(sentence);
});

it('does not start without a store, and says why in one sentence that gives no password away', async () => {
  const outcomes = await Promise.all([
    run('server/start.ts', { DATA_DIR: 'package.json/data' }),
    run('server/start.ts', { DATA_DIR: '/proc/data' }),
    run('server/start.ts', { DATABASE_URL: 'postgres://ann:hunter2@127.0.0.1:1/morvalo' }),
  ]);
  expect(outcomes).toEqual([
    [1, expect.stringMatching(/^The data folder .*package.json.data cannot be used \(.*\)\.$/)],
    [1, expect.stringMatching(/^The data folder .*proc.data cannot be used \(.*\)\.$/)],
    [1, 'The database of DATABASE_URL cannot be used (connect ECONNREFUSED 127.0.0.1:1).'],
  ]);
});

it('serves the last build, and says so, where its user may not build', () => {
  const folder = mkdtempSync(join(tmpdir(), 'morvalo-built-'));
  const built = join(folder, 'dist');
  onTestFinished(() => {
    chmodSync(built, 0o700);
    rmSync(folder, { recursive: true });
  });
  mkdirSync(built);
  writeFileSync(join(built, 'index.html'), '');
  chmodSync(built, 0o555);
  chmodSync(folder, 0o777);
  const start = (BUILD_FOLDER: string) => {
    // It gets as far as this address, which no machine has.
    const env = {
      PATH: process.env.PATH,
      HOST: '198.51.100.1',
      DATA_DIR: join(folder, 'data'),
      BUILD_FOLDER,
    };
    // Root may write everywhere, so it lends the server another user.
    const uid = process.getuid?.() === 0 ? 65_534 : undefined;
    const words = ['--import', 'tsx', 'server/start.ts'];
    return spawnSync(process.execPath, words, { cwd: ROOT, env, uid, encoding: 'utf8' }).stderr;
  };
  expect(start(built)).toMatch(/^The game must be built, .*: npm run build\nHOST 198.51.100.1 is no address/);
  expect(start('/proc/dist')).toMatch(/^The game must be built, .*: npm run build\n$/);
});

it('neither makes a store for the operator nor backs up an empty one', async () => {
  const { environment, remove } = await emptySqlite();
  onTestFinished(remove);
  const file = join(environment.DATA_DIR ?? '', 'backup.db');
  expect(await run(OPERATOR, environment, 'backup', file)).toEqual([
    1,
    expect.stringContaining('has kept nothing in'),
  ]);
  expect(readdirSync(environment.DATA_DIR ?? '')).toEqual([]);
});

it("lets the operator set a switch that a running server's watchers hear of, and back it up", async () => {
  const { environment, remove } = await emptySqlite();
  const backend = await startBackend(readBackendSettings(environment));
  onTestFinished(() => backend.close().then(remove));
  const heard: string[] = [];
  const session = backend.accept({ address: null, send: (text) => heard.push(text), close() {} });
  session.receive('{"type":"hello","version":1}');
  await expect.poll(() => heard).toHaveLength(1);
  session.receive('{"type":"watch","n":1,"target":{"kind":"seasonConfig","ids":[]}}');
  const operator = (...words: string[]) => run(OPERATOR, environment, ...words);
  const place = `In ${join(environment.DATA_DIR ?? '', 'morvalo.db')}:`;

  expect(
    await Promise.all([
      operator('set', 'config/season', '{"s2Start":"2027-01-01"}'),
      operator('set', 'config/chat', '{"enabled":"no"}'),
      operator('set', 'config/chat', '{"enable":true}'),
    ]),
  ).toEqual([
    [0, place],
    [1, `${place}\ninvalid: chatConfig enabled`],
    [1, expect.stringContaining('config/chat has no "enable", only enabled,')],
  ]);
  await expect.poll(() => heard.at(-1)).toContain('2027-01-01');

  const restored = join(environment.DATA_DIR ?? '', 'restored');
  mkdirSync(restored);
  await operator('backup', join(restored, 'morvalo.db'));
  expect(statSync(join(restored, 'morvalo.db')).mode & 0o077).toBe(0);
  expect(await run(OPERATOR, { DATA_DIR: restored }, 'list', 'config', '1')).toEqual([
    0,
    expect.stringMatching(/^season {"s2Start":"2027-01-01"}$/m),
  ]);
}, 120_000);
