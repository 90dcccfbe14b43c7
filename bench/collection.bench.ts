// The roster of a player with 300 creatures: opening it, and scrolling to its end.
import { collectionOf } from '../src/game/meta/collection/testing/collections';
import type { SaveRecord } from '../src/game/meta/save-record';
import { SPECIES_IDS } from '../src/game/rules/creatures';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';

const CREATURES = 300;
const ROUNDS = 7;
const SCROLL_STEP = 60;
const BUDGET_MS = { open: 150, frame: 50 };

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    const { page } = await openPage(browser);
    await startFrom(page, { change: hoard, has3dViewers: false });
    await page.goto(`${server.origin}/#creatures`);
    await page.waitForSelector('#mvSplash', { state: 'detached' });
    await page.waitForSelector('.crx-card');
    const openings: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      await page.click('[data-tab="home"]');
      openings.push(await page.evaluate(timeOpening));
    }
    printTiming(`open a roster of ${CREATURES}`, openings, BUDGET_MS.open);
    const { scripts, cards } = await page.evaluate(timeScrolling, SCROLL_STEP);
    printTiming('script in a frame that adds cards', scripts, BUDGET_MS.frame);
    printFigure('cards at the end', cards);
  } finally {
    await browser.close();
    await server.close();
  }
}

function hoard(save: SaveRecord): void {
  const plans = Array.from({ length: CREATURES }, (_, index) => ({
    sp: SPECIES_IDS[index % SPECIES_IDS.length],
    lvl: 1 + (index % 11),
    stage: index % 3,
  }));
  const { creatures, _uid } = collectionOf(plans);
  Object.assign(save, { creatures, _uid });
}

/** Script and layout. */
function timeOpening(): number {
  const began = performance.now();
  document.querySelector<HTMLElement>('[data-tab="creatures"]')?.click();
  document.body.getBoundingClientRect();
  return performance.now() - began;
}

/** Cards are added in an observer's callback, so that is what is timed. */
async function timeScrolling(step: number): Promise<{ scripts: number[]; cards: number }> {
  const scripts: number[] = [];
  window.IntersectionObserver = class extends IntersectionObserver {
    constructor(callback: IntersectionObserverCallback, options?: IntersectionObserverInit) {
      super((entries, observer) => {
        const began = performance.now();
        callback(entries, observer);
        if (options?.root && entries.at(-1)?.isIntersecting) scripts.push(performance.now() - began);
      }, options);
    }
  };
  for (const tab of ['home', 'creatures'])
    document.querySelector<HTMLElement>(`[data-tab="${tab}"]`)?.click();
  const list = document.querySelector('.crx-scroll');
  for (let idle = 0; list && idle < 10; ) {
    const before = list.scrollTop;
    list.scrollTop += step;
    await new Promise(requestAnimationFrame);
    idle = list.scrollTop === before ? idle + 1 : 0;
  }
  return { scripts, cards: document.querySelectorAll('[data-creature]').length };
}
