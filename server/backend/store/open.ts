// Opens the store that the settings name. A failure is one plain sentence, without the database's address.
import { accessSync, constants, mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { messageOf } from '../../../src/game/core/report';
import type { BackendSettings } from '../settings';
import type { Driver } from './driver';
import { Store } from './index';
import { bringSchemaUpToDate } from './schema';

export const DATABASE_FILE = 'morvalo.db';
const OWNER_ONLY = 0o700;

export async function openStore(settings: BackendSettings, now: () => number = Date.now): Promise<Store> {
  const { databaseUrl, dataFolder } = settings;
  let driver: Driver | undefined;
  try {
    driver = databaseUrl
      ? await (await import('./postgres')).openPostgres(databaseUrl)
      : await openIn(dataFolder);
    await bringSchemaUpToDate(driver);
    // Finds out now, and not at a player's first write, that the store can only be read.
    await driver.transaction(['schema'], (sql) => sql('UPDATE schema_steps SET step = step'));
    return new Store(driver, now);
  } catch (error) {
    await driver?.close();
    const why = reasonOf(error);
    throw new Error(
      databaseUrl
        ? `The database of DATABASE_URL cannot be used (${why}).`
        : `The data folder ${dataFolder} cannot be used (${why}); choose another with DATA_DIR.`,
    );
  }
}

async function openIn(folder: string | null): Promise<Driver> {
  const { IN_MEMORY, openSqlite } = await import('./sqlite');
  if (folder === null) return openSqlite(IN_MEMORY);
  mkdirSync(folder, { recursive: true, mode: OWNER_ONLY });
  accessSync(folder, constants.W_OK);
  return openSqlite(join(folder, DATABASE_FILE));
}

function reasonOf(error: unknown): string {
  const [firstCause = error] = error instanceof AggregateError ? error.errors : [];
  const words = messageOf(firstCause).split('\n')[0];
  return /^E(ACCES|PERM|ROFS|NOTDIR|EXIST|NOENT)\b|readonly/.test(words) ? 'it cannot be written' : words;
}
