// Starts a page on a given day with a given save, for journeys and the tour of screens.
import type { Page } from 'playwright-core';
import { keys } from '../src/game/core/keys';
import type { SaveRecord } from '../src/game/meta/save-record';
import { FIXTURE_TIME, FIXTURES, type FixtureName } from '../src/game/meta/testing/fixtures';

/** The feature switches that leave the menus' creatures as pictures. */
export const WITHOUT_VIEWERS = { creature3d: false, egg3d: false, emblem3d: false, sanc3d: false };

export interface FixedStart {
  save?: FixtureName;
  change?(save: SaveRecord, now: number): void;
  time?: string;
  /** False leaves the menus' creatures as pictures, which is many times cheaper without a graphics card. */
  has3dViewers?: boolean;
}

/** Call before the page loads. The save is stored once, so a reload finds what was played. */
export async function startFrom(page: Page, start: FixedStart = {}): Promise<void> {
  const now = Date.parse(start.time ?? FIXTURE_TIME);
  const save = FIXTURES[start.save ?? 'week'](now);
  start.change?.(save, now);
  await setClock(page, now);
  await storeSave(page, JSON.stringify(save));
  if (start.has3dViewers === false) await switchOffViewers(page);
}

/** The page's date runs on from `now`, also over a reload; timers keep their real pace. A later call wins. */
export async function setClock(page: Page, now: number): Promise<void> {
  await page.addInitScript(shiftDate, now - Date.now());
  if (page.url() !== 'about:blank') await page.evaluate(shiftDate, now - Date.now());
}

export async function storeSave(page: Page, text: string): Promise<void> {
  await storeOnce(page, keys.save, text);
}

/** Read as a property, because a page under test may have lost `getItem`. */
export function storedSave(page: Page): Promise<SaveRecord> {
  return page.evaluate((key) => JSON.parse(localStorage[key] ?? ''), keys.save);
}

export async function switchOffViewers(page: Page): Promise<void> {
  await storeOnce(page, keys.funFlags, JSON.stringify(WITHOUT_VIEWERS));
}

async function storeOnce(page: Page, key: string, text: string): Promise<void> {
  await page.addInitScript(
    (entry) => {
      if (location.protocol === 'http:' && localStorage.getItem(entry.key) === null)
        localStorage.setItem(entry.key, entry.text);
    },
    { key, text },
  );
}

function shiftDate(shiftMs: number): void {
  const RealDate: DateConstructor = Reflect.get(Date, 'real') ?? Date;
  const now = () => RealDate.now() + shiftMs;
  const added = { now, real: RealDate };
  globalThis.Date = new Proxy(RealDate, {
    construct: (target, values) => Reflect.construct(target, values.length ? values : [now()]),
    get: (target, name) => Reflect.get(name in added ? added : target, name),
  });
}
