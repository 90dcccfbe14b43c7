// Opens the built game for one journey and closes it when that journey ends.
import type { Page } from 'playwright-core';
import { inject, onTestFinished } from 'vitest';
import { launchBrowser, openPage, type PageOptions, type WatchedPage } from '../../tools/chromium';

export interface JourneyOptions extends PageOptions {
  /** Runs before the page loads: the place for stored state and routes. */
  prepare?: (page: Page) => Promise<unknown>;
}

const WAIT_LIMIT_MS = 120_000;

export async function openGame(
  path = '/',
  { prepare, ...options }: JourneyOptions = {},
): Promise<WatchedPage> {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const watched = await openPage(browser, { baseURL: inject('gameOrigin'), ...options });
  watched.page.setDefaultTimeout(WAIT_LIMIT_MS);
  await prepare?.(watched.page);
  await watched.page.goto(path);
  return watched;
}
