// Builds the game when its sources are newer than the last build, and compresses it once, ahead of time.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { accessSync, existsSync, constants as modes, statSync } from 'node:fs';
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { MINUTE_MS } from '../src/game/core/time-units';
import { takeTurn } from './build-turn';
import { filesBelow } from './files';
import { BUILD_FOLDER, ROOT } from './paths';

const SOURCES = ['src', 'public', '3d', 'index.html', 'vite.config.ts', 'package-lock.json'];
/** Written last, so that a build that was cut short counts as missing. */
const STAMP = join(BUILD_FOLDER, '.built');
/** Whatever goes wrong in here, the last build stays whole. */
const NEXT_BUILD = join(BUILD_FOLDER, '.next');
const CODE_FOLDER = 'code/';
/** What is older than the last build by more than this was not part of it. */
const LONGEST_BUILD_MS = 10 * MINUTE_MS;
const COMPRESSIBLE = /\.(html|js|css|json|svg|glb)$/;
/** Quality 9 saves less than one byte in a hundred, and takes 25 times as long on code and 100 times on models. */
const BROTLI_OPTIONS = { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } };

/** In a process of its own, or the server would keep the bundler's memory for as long as it runs. */
export async function buildIfStale(): Promise<void> {
  if (existsSync(STAMP) && newestSourceTime() <= statSync(STAMP).mtimeMs) return;
  const isBuilt = existsSync(join(BUILD_FOLDER, 'index.html'));
  if (!isWritable(isBuilt ? BUILD_FOLDER : dirname(BUILD_FOLDER))) {
    const advice = `The game must be built, which this user may not do. As the owner of ${ROOT}: npm run build`;
    if (!isBuilt) throw new Error(advice);
    // A service has a user of its own, and must come back after a crash in the middle of an update.
    console.warn(advice);
    return;
  }
  const builder = spawn(process.execPath, ['--import', 'tsx', 'server/build-now.ts'], {
    cwd: ROOT,
    stdio: 'inherit',
  });
  const [exitCode] = await once(builder, 'exit');
  if (exitCode !== 0) throw new Error('The game could not be built; the reason stands above.');
}

/**
 * A server may run on this very folder, and pages are open that still ask it for the last release. So nothing goes before
 * the new one is whole, and the last one's code not even then.
 */
export async function buildGame(): Promise<void> {
  await mkdir(BUILD_FOLDER, { recursive: true });
  if (existsSync(NEXT_BUILD)) console.log('Another build was begun before, and goes first.');
  const endTurn = await takeTurn(NEXT_BUILD);
  await buildNext().finally(endTurn);
}

async function buildNext(): Promise<void> {
  const started = Date.now();
  const lastBuilt = existsSync(STAMP) ? statSync(STAMP).mtimeMs : 0;
  process.stdout.write('Building Morvalo: bundling… ');
  // A test runner's NODE_ENV would make this a development build.
  process.env.NODE_ENV = 'production';
  const { build } = await import('vite');
  await build({
    root: ROOT,
    configLoader: 'native',
    logLevel: 'warn',
    build: { outDir: NEXT_BUILD, emptyOutDir: true },
  });
  process.stdout.write('compressing… ');
  const compressible = filesBelow(NEXT_BUILD).filter((path) => COMPRESSIBLE.test(path));
  await Promise.all(compressible.map((path) => compress(join(NEXT_BUILD, path))));
  await rm(STAMP, { force: true });
  await putNextBuildInPlace();
  const isOfLastRelease = (path: string, time: number) =>
    path.startsWith(CODE_FOLDER) && time > lastBuilt - LONGEST_BUILD_MS;
  const leftOver = filesBuilt((path, time) => time < started && !isOfLastRelease(path, time));
  await Promise.all(leftOver.map((path) => rm(path)));
  await writeFile(STAMP, '');
  console.log(`done in ${((Date.now() - started) / 1000).toFixed(1)} s`);
}

/** Pages come last, for they name the code. */
async function putNextBuildInPlace(): Promise<void> {
  const files = filesBelow(NEXT_BUILD);
  const isPage = (path: string) => /\.html(\.\w+)?$/.test(path);
  for (const path of [...files.filter((path) => !isPage(path)), ...files.filter(isPage)]) {
    await mkdir(dirname(join(BUILD_FOLDER, path)), { recursive: true });
    await rename(join(NEXT_BUILD, path), join(BUILD_FOLDER, path));
  }
}

function isWritable(folder: string): boolean {
  try {
    accessSync(folder, modes.W_OK);
    return true;
  } catch {
    return false;
  }
}

/** Chosen by their path in the folder and the time at which they were written. */
function filesBuilt(isWanted: (path: string, time: number) => boolean): string[] {
  const files = filesBelow(BUILD_FOLDER).filter((path) =>
    isWanted(path, statSync(join(BUILD_FOLDER, path)).mtimeMs),
  );
  return files.map((path) => join(BUILD_FOLDER, path));
}

async function compress(path: string): Promise<void> {
  const content = await readFile(path);
  await writeFile(`${path}.br`, await promisify(brotliCompress)(content, BROTLI_OPTIONS));
  // Browsers ask for Brotli only over HTTPS and on localhost; a phone in the same network gets this one.
  await writeFile(`${path}.gz`, await promisify(gzip)(content));
}

function newestSourceTime(): number {
  const present = SOURCES.map((name) => join(ROOT, name)).filter((path) => existsSync(path));
  const files = present.flatMap((path) =>
    statSync(path).isDirectory() ? filesBelow(path).map((file) => join(path, file)) : [path],
  );
  return Math.max(...files.map((path) => statSync(path).mtimeMs));
}
