// The roster of a player with 300 creatures: opening it, and scrolling to its end. Times are the
// page's own processor time, so they hold on a busy machine.
import { setFields } from '../src/game/core/records';
import { collectionOf } from '../src/game/meta/collection/testing/collections';
import type { SaveRecord } from '../src/game/meta/save-record';
import { SPECIES_IDS } from '../src/game/rules/creatures';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';
import { type Cost, meterOn } from './page-cost';

/**
 * Fills a save with a generated roster, opens the built game on it and meters two things in one
 * page: repeated switches from the home tab to the creatures tab, then scroll steps until a card
 * for each creature is in the document. Each sample keeps script time apart from the total, and
 * the two are printed as separate lines.
 */
const CREATURES = 300;
const ROUNDS = 7;
const SCROLL_STEP = 120;
const BUDGET_MS = { open: 150, frame: 50 };

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    const { page } = await openPage(browser);
    await startFrom(page, { change: hoard });
    await page.goto(`${server.origin}/?funoff=creature3d,egg3d#creatures`);
    await page.waitForSelector('#mvSplash', { state: 'detached' });
    await page.waitForFunction(() => window.MV?.MVList3D && document.querySelector('.crx-card'));
    const costOf = await meterOn(page);
    const openings: Cost[] = [];
    // The click on the home tab stays outside the meter, so a sample holds only the way into the
    // roster.
    for (let round = 0; round < ROUNDS; round++) {
      await page.dispatchEvent('[data-tab="home"]', 'click');
      openings.push(await costOf(() => page.dispatchEvent('[data-tab="creatures"]', 'click')));
    }
    const frames: Cost[] = [];
    const cards = () => page.evaluate(() => document.querySelectorAll('[data-creature]').length);
    // The list gains cards as it is scrolled, so the number of steps is a result and not a
    // setting; it is printed at the end.
    while ((await cards()) < CREATURES)
      frames.push(await costOf(() => page.evaluate(scrollOnce, SCROLL_STEP)));
    printTiming(
      `open a roster of ${CREATURES}: script`,
      openings.map(({ script }) => script),
      BUDGET_MS.open,
    );
    printTiming(
      '  with style and layout',
      openings.map(({ all }) => all),
    );
    printTiming(
      'a step of scrolling: script',
      frames.map(({ script }) => script),
    );
    printTiming(
      '  with style, layout and paint',
      frames.map(({ all }) => all),
      BUDGET_MS.frame,
    );
    printFigure('steps to the end', frames.length);
  } finally {
    await browser.close();
    await server.close();
  }
}

/**
 * Species repeat in order, levels run from 1 to 11 and stages from 0 to 2: index 25 gets level 4
 * and stage 1.
 */
function hoard(save: SaveRecord): void {
  const plans = Array.from({ length: CREATURES }, (_, index) => ({
    sp: SPECIES_IDS[index % SPECIES_IDS.length],
    lvl: 1 + (index % 11),
    stage: index % 3,
  }));
  const { creatures, _uid } = collectionOf(plans);
  setFields(save, { creatures, _uid });
}

/**
 * Runs in the page, so it can use nothing from this module. The timeout after the animation frame
 * lets the browser style, lay out and paint before the metered work ends.
 */
async function scrollOnce(step: number): Promise<void> {
  document.querySelector('.crx-scroll')?.scrollBy(0, step);
  await new Promise(requestAnimationFrame);
  await new Promise((resolve) => setTimeout(resolve));
}
