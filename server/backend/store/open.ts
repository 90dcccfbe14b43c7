// Opens the store that the settings name. A failure is one plain sentence, which gives no password away.
import { accessSync, constants, existsSync, mkdirSync, statSync } from 'node:fs';
import { userInfo } from 'node:os';
import { dirname, join } from 'node:path';
import { messageOf } from '../../../src/game/core/report';
import type { BackendSettings } from '../settings';
import type { Driver } from './driver';
import { Store } from './index';
import { bringSchemaUpToDate } from './schema';

export const DATABASE_FILE = 'morvalo.db';
/** SQLite keeps what is not yet in the file itself beside it. */
const FILE_ENDINGS = ['', '-wal', '-shm'];
const OWNER_ONLY = 0o700;
const READ_AND_WRITE = constants.R_OK | constants.W_OK;

export async function openStore(settings: BackendSettings, now: () => number = Date.now): Promise<Store> {
  return usingDriver(settings, async (driver) => {
    await bringSchemaUpToDate(driver);
    // Finds out now, and not at a player's first write, that the store can only be read.
    await driver.transaction(['schema'], (sql) => sql('UPDATE schema_steps SET step = step'));
    return new Store(driver, now);
  });
}

/** False before the first start, and where the settings lead to a wrong place. */
export async function storeExists(settings: BackendSettings): Promise<boolean> {
  if (!settings.databaseUrl) return existsSync(placeOfStore(settings));
  return usingDriver(settings, async (driver) => {
    const tables = driver.sql('SELECT step FROM schema_steps');
    return tables.then(Boolean, () => false).finally(() => driver.close());
  });
}

/** To be shown: it holds no password. */
export function placeOfStore({ databaseUrl, dataFolder }: BackendSettings): string {
  if (!databaseUrl) return join(dataFolder ?? '', DATABASE_FILE);
  const { username, host, pathname } = new URL(databaseUrl);
  return `postgres://${username && `${username}@`}${host}${pathname}`;
}

async function usingDriver<Result>(
  settings: BackendSettings,
  work: (driver: Driver) => Promise<Result>,
): Promise<Result> {
  const { databaseUrl, dataFolder } = settings;
  let driver: Driver | undefined;
  try {
    driver = databaseUrl
      ? await (await import('./postgres')).openPostgres(databaseUrl)
      : await openIn(dataFolder);
    return await work(driver);
  } catch (error) {
    await driver?.close();
    const [firstCause = error] = error instanceof AggregateError ? error.errors : [];
    const why = messageOf(firstCause).split('\n')[0];
    if (databaseUrl) throw new Error(`The database of DATABASE_URL cannot be used (${why}).`);
    throw new Error(sentenceOfOwner(dataFolder) ?? `The data folder ${dataFolder} cannot be used (${why}).`);
  }
}

async function openIn(folder: string | null): Promise<Driver> {
  const { IN_MEMORY, openSqlite } = await import('./sqlite');
  if (folder === null) return openSqlite(IN_MEMORY);
  makeFolder(folder);
  accessSync(folder, constants.W_OK);
  const file = join(folder, DATABASE_FILE);
  // SQLite would only speak of an error of the disk.
  if (existsSync(file)) accessSync(file, READ_AND_WRITE);
  return openSqlite(file);
}

/** One after the other: where none can be made, as below /proc, Node's own way of making them all never ends. */
function makeFolder(folder: string): void {
  if (existsSync(folder)) return;
  makeFolder(dirname(folder));
  mkdirSync(folder, { mode: OWNER_ONLY });
}

/** What root has restored or made belongs to root, and the server has a user of its own. */
function sentenceOfOwner(folder: string | null): string | undefined {
  if (folder === null || !existsSync(folder)) return undefined;
  const files = FILE_ENDINGS.map((ending) => join(folder, DATABASE_FILE + ending));
  const foreign = [folder, ...files].find((path) => existsSync(path) && isForeign(path));
  if (!foreign) return undefined;
  const { uid } = statSync(foreign);
  const user = ownName();
  return `${foreign} belongs to ${uid === 0 ? 'root' : `user ${uid}`}, and user ${user} cannot write it. Give it back: chown ${user} ${foreign}`;
}

/** Where a disk can only be read, or its own user has closed a file, another owner would not help. */
function isForeign(path: string): boolean {
  try {
    accessSync(path, READ_AND_WRITE);
    return false;
  } catch (error) {
    return messageOf(error).startsWith('EACCES') && statSync(path).uid !== process.getuid?.();
  }
}

/** In a container the user may have none but its number. */
function ownName(): string {
  try {
    return userInfo().username;
  } catch {
    return `${process.getuid?.()}`;
  }
}
