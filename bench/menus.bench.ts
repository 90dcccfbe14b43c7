// The way between the screens, and a lobby that nobody touches. The first visit also runs the screen's code for the
// first time, on a page that has just started.
import type { Browser, Page } from 'playwright-core';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';
import { meterOn } from './page-cost';

/**
 * The tabs are tried before the lobby's own doors, and one that is not visible when its turn comes
 * is left out of the figures.
 */
const DOORS = ['[data-tab="creatures"]', '[data-tab="world"]', '[data-tab="sanctuary"]', '[data-tab="shop"]'];
const LOBBY_DOORS = ['.lob-road', '#passcard', '#rankedBtn', '#lobTrainer', '#homeSocialBtn'];
const VISITS = 4;
/**
 * `tapMs` is held against the median of the later visits and can mark a door as over budget;
 * `idleShare` is only printed beside its figure.
 */
const BUDGET = { tapMs: 100, idleShare: 0.02 };
/** After the start, the rest of the game is loaded ahead. */
const SETTLE_MS = 9000;
const ARRIVAL_MS = 700;
const IDLE_MS = 10_000;

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    // The creature stands still where motion is reduced.
    const still = await openLobby(browser, server.origin, 'reduce');
    // Milliseconds of thread work over milliseconds waited give a share of one core: 200 ms in
    // these 10,000 ms is 0.02, printed as 2.0 %.
    const idle = await still.costOf(() => still.page.waitForTimeout(IDLE_MS));
    const [share, budget] = [idle.all / IDLE_MS, BUDGET.idleShare].map(
      (part) => `${(100 * part).toFixed(1)} %`,
    );
    printFigure('an idle lobby, its creature apart', `${share} of a core  budget ${budget}`);
    await still.page.close();

    const { page, costOf } = await openLobby(browser, server.origin, 'no-preference');
    for (const door of [...DOORS, ...LOBBY_DOORS]) {
      // `isVisible` answers at once instead of waiting, so a door that is missing or hidden is
      // passed over and does not run into a timeout.
      if (!(await page.locator(door).first().isVisible())) continue;
      // The first visit stays out of the samples, as it would raise their worst value. The way
      // home is outside `costOf`, so closing a screen is never counted.
      const first = await costOf(() => visit(page, door));
      await goHome(page);
      const later: number[] = [];
      for (let round = 0; round < VISITS; round++) {
        later.push((await costOf(() => visit(page, door))).script);
        await goHome(page);
      }
      // Of the four samples, sorted, the median is the third and the worst is the last.
      printTiming(`${door}: first ${first.script.toFixed(0)} ms, later`, later, BUDGET.tapMs);
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

async function openLobby(browser: Browser, baseURL: string, reducedMotion: 'reduce' | 'no-preference') {
  const { page } = await openPage(browser, { baseURL, reducedMotion });
  await startFrom(page, { save: 'everything', has3dViewers: false });
  await page.goto('/?funoff=creature3d,egg3d,emblem3d,sanc3d,explore3d');
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  // Waiting before the lobby is handed over keeps the loading ahead out of the first measurement.
  await page.waitForTimeout(SETTLE_MS);
  return { page, costOf: await meterOn(page) };
}

async function visit(page: Page, door: string): Promise<void> {
  // The event goes straight to the element, without the checks and scrolling of a real mouse
  // click.
  await page.locator(door).first().dispatchEvent('click');
  await page.waitForTimeout(ARRIVAL_MS);
}

async function goHome(page: Page): Promise<void> {
  // A layer can lie over the home view, so both conditions must hold before the next door is
  // tried.
  while ((await page.evaluate(() => document.body.dataset.view)) !== 'home' || (await hasLayer(page))) {
    await page.keyboard.press('Escape');
    await page.waitForTimeout(ARRIVAL_MS);
  }
}

function hasLayer(page: Page): Promise<boolean> {
  return page.evaluate(() => Boolean(document.querySelector('[role="dialog"], .mv-full')));
}
