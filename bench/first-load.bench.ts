// From the address to a returning player's usable lobby, with a cold and a warm cache: time, script size, and layout shift after it.

import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';

/**
 * Opens the lobby twice in each round's new page and times both loads up to the mark mv-usable:
 * the first is the cold one, the second the warm one. The mark counts from the start of its
 * navigation, as do the start times of scripts and layout shifts, so these can be compared with it
 * directly. Both are read between the two loads, because the second navigation starts a new
 * timeline.
 */
const ROUNDS = 5;
const BUDGET = { coldMs: 1500, warmMs: 500, scriptKb: 200 };
/** How long the page is watched for layout shifts once it is usable; its background work is over by then. */
const WATCH_MS = 2500;

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  const cold: number[] = [];
  const warm: number[] = [];
  try {
    for (let round = 0; round < ROUNDS; round++) {
      const { page } = await openPage(browser, { serviceWorkers: 'allow' });
      await startFrom(page);
      cold.push(await timeToUsable(page, server.origin));
      // Runs in every round, though only the first result is printed: its wait also lets
      // background work end before the warm load.
      const shift = await layoutShiftAfter(page, cold[round]);
      if (round === 0) {
        printFigure(
          'script before the first screen',
          `${await scriptKbBefore(page, cold[round])} KB gzip  budget ${BUDGET.scriptKb} KB`,
        );
        printFigure('layout shift after it', shift.toFixed(4));
      }
      warm.push(await timeToUsable(page, server.origin));
      await page.close();
    }
  } finally {
    await browser.close();
    await server.close();
  }
  printTiming('usable, cold cache', cold, BUDGET.coldMs);
  printTiming('usable, warm cache', warm, BUDGET.warmMs);
}

/** The page sets this mark as its splash lifts. */
async function timeToUsable(page: Page, address: string): Promise<number> {
  await page.goto(address);
  // Until the mark exists this gives undefined, which keeps the wait going.
  const mark = await page.waitForFunction(() => performance.getEntriesByName('mv-usable')[0]?.startTime);
  return mark.jsonValue();
}

async function scriptKbBefore(page: Page, time: number): Promise<number> {
  const addresses = await page.evaluate(
    (before) =>
      performance
        .getEntriesByType('resource')
        .filter(({ name, startTime }) => name.endsWith('.js') && startTime < before)
        .map(({ name }) => name),
    time,
  );
  // The scripts are fetched again and compressed here one by one, so the figure does not depend on
  // how the server sent them.
  const sizes = await Promise.all(
    addresses.map(async (address) => gzipSync(await (await fetch(address)).arrayBuffer()).length),
  );
  return Math.round(sizes.reduce((sum, size) => sum + size, 0) / 1024);
}

async function layoutShiftAfter(page: Page, time: number): Promise<number> {
  await page.waitForTimeout(WATCH_MS);
  return page.evaluate((after) => {
    const observer = new PerformanceObserver(() => {});
    // `buffered` brings in shifts from before the observer existed, and takeRecords hands them
    // over at once, so the callback has nothing to do.
    observer.observe({ type: 'layout-shift', buffered: true });
    const shifts = observer.takeRecords().filter(({ startTime }) => startTime > after);
    return shifts.reduce((sum, shift) => sum + Number(shift.toJSON().value), 0);
  }, time);
}
