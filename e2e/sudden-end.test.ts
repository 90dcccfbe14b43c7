// The phone dies, or the system ends the browser, in the middle of a game.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { expect, inject, it, onTestFinished } from 'vitest';
import { keys } from '../src/game/core/keys';
import { FIXTURES } from '../src/game/meta/testing/fixtures';
import { launchBrowser, openPage, provideChromium } from '../tools/chromium';
import { startFrom, storedSave } from '../tools/fixed-start';

/**
 * The browser keeps its profile in `folder`, so a second call with the same folder starts from
 * what the first left on disk. `prepare` runs before the game loads; leave it out on the second
 * call, or it would write over the state under test.
 */
async function openOnPhone(folder: string, prepare?: (page: Page) => Promise<void>): Promise<Page> {
  const context = await chromium.launchPersistentContext(folder, {
    executablePath: provideChromium(),
    viewport: { width: 844, height: 390 },
    serviceWorkers: 'block',
  });
  onTestFinished(() => context.close());
  // A persistent context opens with a page already in it.
  const [page] = context.pages();
  await prepare?.(page);
  await page.goto(`${inject('gameOrigin')}/?sound=0#creature:c1`);
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  return page;
}

/**
 * Waiting for `close` starts before the crash is sent, or the event could pass unheard. The
 * command itself is not awaited, and its failure is swallowed, because the browser that should
 * answer it is gone.
 */
async function endBrowser(page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const isGone = page.context().waitForEvent('close');
  session.send('Browser.crash').catch(() => {});
  await isGone;
}

it('still has what was done in the very moment before', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'morvalo-phone-'));
  onTestFinished(() => rm(folder, { recursive: true, force: true }));
  const rich = (page: Page) =>
    startFrom(page, {
      // With `trainBumps` at 0, a single click has to make it exactly 1.
      change: (save) => Object.assign(save, { coins: 9000, trainBumps: 0 }),
      has3dViewers: false,
    });
  const page = await openOnPhone(folder, rich);
  await page.click('.cd2-train');
  // Read straight after the click and before the crash. The same two values are expected from the
  // second browser.
  const { trainBumps, creatures } = await storedSave(page);
  expect(trainBumps).toBe(1);
  await endBrowser(page);
  expect(await storedSave(await openOnPhone(folder))).toMatchObject({ trainBumps, creatures });
});

it('has the trainer and the account back once all of localStorage is lost', async () => {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const { page } = await openPage(browser, { baseURL: inject('gameOrigin') });
  // Replaces all of localStorage from a page of the same origin, before `play` opens the game. An
  // empty `content` leaves nothing behind. Other storage of the browser is not touched.
  async function findOnDisk(content: Record<string, string>): Promise<void> {
    await page.goto('/no-such-page');
    await page.evaluate((found) => {
      localStorage.clear();
      Object.assign(localStorage, found);
    }, content);
  }
  // `getItem` gives null until there is a token, which keeps the wait going; after that the handle
  // holds the token itself.
  async function play(): Promise<{ name: string; token: unknown }> {
    await page.goto('/?sound=0');
    const token = await page.waitForFunction((key) => localStorage.getItem(key), keys.authToken);
    return { name: (await storedSave(page)).name, token: await token.jsonValue() };
  }
  // The first start finds a save but no token, the second finds neither. Equal results mean that
  // name and token came back from somewhere other than localStorage.
  await findOnDisk({ [keys.save]: JSON.stringify(FIXTURES.week(Date.now())) });
  const before = await play();
  await findOnDisk({});
  expect(await play()).toEqual(before);
});
