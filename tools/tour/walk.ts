// Opens the stops of the tour in a browser, and measures each at the sizes it is given.
import { readdirSync } from 'node:fs';
import { createRequire } from 'node:module';
import { join, sep } from 'node:path';
import type { Page } from 'playwright-core';
import { openPage } from '../chromium';
import { setClock, storeSave, switchOffViewers } from '../fixed-start';
import { ROOT } from '../paths';
import type * as InPage from './in-page';
import { watchLeftovers } from './leftovers';
import { IN_PAGE, type Site } from './site';

declare global {
  var tour: typeof InPage;
  var axe: typeof import('axe-core');
}

/** One page, seen at several sizes. */
export interface Pass {
  sizes: readonly (readonly [width: number, height: number])[];
  /** The largest text, and reduced motion. */
  isStrained?: boolean;
  /** One after the other. Else English. */
  languages?: readonly string[];
  has3dViewers?: boolean;
  takesPictures?: boolean;
}

export interface Sighting {
  view: string;
  faults: string[];
  pictures: { width: number; png: Buffer }[];
}

const LOAD_LIMIT_MS = 180_000;
const STEP_LIMIT_MS = 60_000;
const LAST_FADE_MS = 2000;
/** Until what was won has flown to the wallet and been counted there, its amounts are not what their names say. */
const LAST_COUNT_MS = 10_000;
/** What a screen reader calls a thing. Screens swap buttons for icons where there is little room, so each size counts. */
const NAME_RULES = [
  ...['button-name', 'link-name', 'image-alt', 'label', 'select-name', 'input-button-name'],
  ...['aria-command-name', 'aria-dialog-name', 'aria-input-field-name', 'aria-toggle-field-name'],
];
const AXE_SCRIPT = createRequire(import.meta.url).resolve('axe-core/axe.min.js');

export function tourFiles(): string[] {
  const files = readdirSync(join(ROOT, 'src'), { recursive: true, encoding: 'utf8' });
  return files.filter((file) => file.endsWith('.tour.ts')).map((file) => `src/${file.replaceAll(sep, '/')}`);
}

export async function planTour(site: Site, files: string[]) {
  const { page } = await openPage(site.browser);
  await switchOffViewers(page);
  await load(page, site.origin);
  const stops = await page.evaluate((names) => Promise.all(names.map(tour.planStops)), files);
  const views: string[] = await page.evaluate(() => tour.viewNames());
  await page.close();
  return { stops: stops.flat(), views };
}

export async function visit(site: Site, stop: InPage.PlannedStop, pass: Pass): Promise<Sighting> {
  const [[width, height]] = pass.sizes;
  const reducedMotion = pass.isStrained ? 'reduce' : 'no-preference';
  const { page, problems } = await openPage(site.browser, {
    width,
    height,
    reducedMotion,
    timezoneId: 'UTC',
  });
  const sighting: Sighting = { view: '', faults: [], pictures: [] };
  await prepare(page, site, stop, pass);
  const untranslated = await translateInPlace(page, site, stop, pass, sighting);
  for (const language of untranslated) {
    try {
      await arrive(page, site, stop, pass, language);
      sighting.view = await page.evaluate(() => tour.currentView());
      for (const size of pass.sizes) await measure(page, size, pass, sighting, language);
      if (!pass.isStrained && !language)
        sighting.faults.push(...(await barriers(page)), ...(await leftovers(page)));
    } catch (error) {
      sighting.faults.push([language, `not reached: ${error}`].filter(Boolean).join(' '));
    }
    if (pass.languages) await forget(page, site);
    await page.setViewportSize({ width, height });
  }
  sighting.faults.push(...new Set(problems));
  await page.close();
  return sighting;
}

/**
 * Most screens change their language while they show, in a fraction of the time of a start. Returns the languages for which
 * the game has to start: from the first on in which something is wrong, be it only a word that stayed English.
 */
async function translateInPlace(
  page: Page,
  site: Site,
  stop: InPage.PlannedStop,
  pass: Pass,
  sighting: Sighting,
): Promise<readonly (string | undefined)[]> {
  const { languages = [undefined], sizes } = pass;
  if (languages.length < 2) return languages;
  let done = 0;
  try {
    await arrive(page, site, stop, pass);
    for (const language of languages) {
      const seen: Sighting = { view: '', faults: [], pictures: [] };
      await page.evaluate((tag) => tour.speak(tag), language ?? 'en');
      for (const size of sizes) await measure(page, size, pass, seen, language);
      if (seen.faults.length) break;
      sighting.pictures.push(...seen.pictures);
      done++;
    }
  } catch {
    // The start in that language tells what is wrong.
  }
  await forget(page, site);
  return languages.slice(done);
}

export async function prepare(
  page: Page,
  { sourceLines }: Site,
  stop: InPage.PlannedStop,
  pass: Omit<Pass, 'sizes'>,
) {
  await page.addInitScript(watchLeftovers, sourceLines);
  await setClock(page, stop.now);
  await storeSave(page, stop.save);
  if (!pass.has3dViewers) await switchOffViewers(page);
}

/** The next start then finds an empty storage again. */
async function forget(page: Page, { origin }: Site): Promise<void> {
  await page.goto('about:blank');
  const session = await page.context().newCDPSession(page);
  await session.send('Storage.clearDataForOrigin', {
    origin,
    storageTypes: 'local_storage,indexeddb,cookies',
  });
  await session.detach();
}

export async function arrive(
  page: Page,
  { origin }: Site,
  stop: InPage.PlannedStop,
  pass: Omit<Pass, 'sizes'>,
  language?: string,
): Promise<void> {
  const switches = [stop.switches, pass.isStrained && 'textsize=xl', language && `lang=${language}`];
  await load(page, `${origin}/?${switches.filter(Boolean).join('&')}`);
  page.setDefaultTimeout(STEP_LIMIT_MS);
  await page.evaluate(() => tourLeftovers.begin());
  await page.evaluate((planned) => tour.openStop(planned), stop);
  for (const selector of stop.taps ?? []) {
    await page.evaluate(() => tour.settle());
    // Not with the pointer: on a busy machine things move between its aim and its press.
    await page.locator(selector).first().dispatchEvent('click');
  }
  if (stop.waitsFor) await page.locator(stop.waitsFor).first().waitFor();
}

async function load(page: Page, address: string): Promise<void> {
  page.setDefaultTimeout(LOAD_LIMIT_MS);
  await page.goto(address);
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  await page.evaluate(`import('/${IN_PAGE}').then((module) => { globalThis.tour = module; })`);
}

async function measure(
  page: Page,
  [width, height]: Pass['sizes'][number],
  pass: Pass,
  sighting: Sighting,
  language: string | undefined,
): Promise<void> {
  await page.setViewportSize({ width, height });
  await page.evaluate(() => tour.settle());
  const place = [language, `${width}x${height}`, pass.isStrained && 'xl'].filter(Boolean).join(' ');
  const faults = await page.evaluate(() => tour.findFaults());
  if (!pass.isStrained && !language) faults.push(...(await barriers(page, NAME_RULES)));
  sighting.faults.push(...faults.map((fault) => `${place}: ${fault}`));
  if (pass.takesPictures) sighting.pictures.push({ width, png: await page.screenshot() });
}

/** Without `rules`, by all of them. */
async function barriers(page: Page, rules?: string[]): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.addScriptTag({ path: AXE_SCRIPT });
  const end = Date.now() + LAST_COUNT_MS;
  let found = await presentBarriers(page, rules);
  while (found.length && Date.now() < end) found = await presentBarriers(page, rules);
  return found;
}

/** Contrast is left out: it cannot be measured over a painting. */
function presentBarriers(page: Page, names?: string[]): Promise<string[]> {
  return page.evaluate(async (runOnly) => {
    const rules = { 'color-contrast': { enabled: false } };
    const asked = runOnly ? { runOnly } : { rules };
    const { violations } = await axe.run({ ...asked, iframes: false, resultTypes: ['violations'] });
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ help, nodes }) => `${help}: ${nodes[0].target}`);
  }, names);
}

async function leftovers(page: Page): Promise<string[]> {
  await page.evaluate(() => tour.leave());
  const hasEnded = () => tourLeftovers.list().length === 0;
  await page.waitForFunction(hasEnded, undefined, { polling: 50, timeout: LAST_FADE_MS }).catch(() => {});
  return (await page.evaluate(() => tourLeftovers.list())).map((what) => `left running: ${what}`);
}
