// One player on two devices, signed in through a real OpenID provider on this machine.
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { throwawaySettings } from '../server/backend/settings';
import { startIdentityProvider } from '../server/backend/testing/identity-provider';
import { serveGame } from '../server/serve';
import { keys } from '../src/game/core/keys';
import type { SaveRecord } from '../src/game/meta/save-record';
import { launchBrowser, openPage } from '../tools/chromium';
import { type FixedStart, startFrom, storedSave } from '../tools/fixed-start';
import { BUILD_FOLDER } from '../tools/paths';

declare global {
  const mvDebugMatch: { heistResults(): void };
}

/**
 * A relative address, which works because `openDevice` gives each page the server's origin as its
 * base.
 */
const LOBBY = '/?sound=0&debug=1&funoff=creature3d,egg3d';
const WAIT_LIMIT_MS = 120_000;
/**
 * Where a device keeps the progress that gave way to the cloud's. The test reads it after the
 * tablet has taken over the phone's save.
 */
const BACKUP_KEY = `${keys.prefixes.cloudBackup}save_main`;

async function openAccountTab(page: Page): Promise<void> {
  await page.waitForSelector('#lobby');
  await page.evaluate(() => window.MV?.home.openProfile({ tab: 'account' }));
  await page.waitForSelector('.account-tab');
}

/** `work` ends in a page that is loaded again, `times` times. */
async function reloading(page: Page, work: () => Promise<unknown>, times = 1): Promise<void> {
  // The wait is set up before the work starts, so even a prompt reload is noticed. With `times` at
  // 2 the first load makes the count 1 and is passed over, and the second ends the wait.
  let loads = 0;
  await Promise.all([page.waitForEvent('domcontentloaded', () => ++loads === times), work()]);
}

async function signIn(page: Page): Promise<void> {
  // The pop-up is awaited before the click is sent, since it may open before the click is reported
  // done.
  const [popUp] = await Promise.all([page.waitForEvent('popup'), page.click('[data-sign-in=google]')]);
  await popUp.fill('[name=login]', 'ann');
  // The pop-up may close itself before the click is reported done.
  await popUp.click('text=Sign in').catch(() => {});
}

/** Takes the device up, or puts it away. */
async function look(page: Page, isLooking: boolean): Promise<void> {
  await page.evaluate((hidden) => {
    // An own property on the document hides the browser's getter. It must be configurable because
    // the tablet is put away and taken up again, which defines it a second time.
    Object.defineProperty(document, 'hidden', { get: () => hidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, !isLooking);
}

/** A match won in another tab of that device, which this page takes over. */
async function play(page: Page, coins: number, more: Partial<SaveRecord> = {}): Promise<void> {
  // The function runs in the page and sees nothing of this module, so the key, the gain and the
  // fields are handed over as an argument.
  await page.evaluate(
    ([key, gain, fields]) => {
      const save = JSON.parse(localStorage.getItem(key) ?? '');
      const won = { wins: save.wins + 1, coins: save.coins + gain };
      // `fields` is spread last, so a caller can replace the wins and coins worked out here as
      // well as add to them.
      localStorage.setItem(key, JSON.stringify({ ...save, ...won, ...fields }));
      // A browser reports a storage change only to the other pages of an origin. This page wrote
      // the value itself, so the event has to be sent by hand.
      window.dispatchEvent(new StorageEvent('storage', { key }));
    },
    [keys.save, coins, more] as const,
  );
}

it('signs in, finds the progress on a second device, settles a conflict, signs out and deletes the account', async () => {
  const provider = await startIdentityProvider();
  const server = await serveGame({
    folder: BUILD_FOLDER,
    port: 0,
    settings: throwawaySettings(provider.environment),
  });
  const browser = await launchBrowser();
  onTestFinished(async () => {
    await browser.close();
    await server.close();
    provider.close();
  });
  // The server needs the provider's settings to start, and its port is known only once it listens,
  // so the provider learns the origin afterwards.
  provider.admit(server.origin);
  const rows = () =>
    server.backend.store.driver.sql<{ collection: string; id: string; body: string }>(
      'SELECT * FROM documents',
    );
  // Undefined as long as no such document is stored, which lets a poll carry on until the first
  // upload arrives.
  const coinsInCloud = async (id: string): Promise<number | undefined> => {
    const row = (await rows()).find((stored) => stored.id === id);
    return row && JSON.parse(row.body).summary.coins;
  };
  const openDevice = async (start: FixedStart) => {
    const { page, problems } = await openPage(browser, { baseURL: server.origin, reducedMotion: 'reduce' });
    page.context().setDefaultTimeout(WAIT_LIMIT_MS);
    await startFrom(page, start);
    await page.goto(LOBBY);
    await openAccountTab(page);
    return { page, problems };
  };
  // The devices start with different saves. The tablet's name, Newbie, must later give way to
  // Robin, which shows that its save was really replaced.
  const devices = await Promise.all([
    openDevice({}),
    openDevice({ save: 'new', change: (save) => Object.assign(save, { name: 'Newbie' }) }),
  ]);
  const [phone, tablet] = devices.map(({ page }) => page);
  // The selector matches only once the tab says it is synced, so the click waits for earlier work
  // to finish. Success is then read from the server's store, not from what the page claims.
  const sync = async (page: Page, coins: number) => {
    await page.click('[data-cloud=synced] [data-account=sync]');
    await expect.poll(() => coinsInCloud('save_main'), { timeout: WAIT_LIMIT_MS }).toBe(coins);
  };

  // Read before signing in, to show later that the tablet takes over the code the phone already
  // had.
  const code = await phone.innerText('.own-code');
  await reloading(phone, () => signIn(phone));
  await openAccountTab(phone);
  // It is also in the middle of a ranked match, which is no business of the tablet's.
  const match = {
    matchId: 'm',
    rivalUid: 'bot',
    rivalName: '',
    rp: 300,
    rivalRp: 300,
    mapId: '',
    pickUids: [],
  };
  await play(phone, 100, { rankedRp: 300, rankedPending: match });
  const { coins, trophies, creatures } = await storedSave(phone);
  await sync(phone, coins);
  // The account's id is the second part of the collection's path: 'a/u1/b' gives 'u1'. It is kept
  // for the end, when no row may mention it.
  const uid = (await rows()).find(({ id }) => id === 'save_main')?.collection.split('/')[1] ?? 'nobody';

  // The tablet loads twice here, where the phone loaded once. Opening the tab after the first load
  // would lose it to the second.
  await reloading(tablet, () => signIn(tablet), 2);
  await openAccountTab(tablet);
  const pulled = await storedSave(tablet);
  expect(pulled).toMatchObject({ name: 'Robin', coins, trophies, creatures, rankedRp: 300 });
  // The rating has travelled but the unfinished match has not, nor has it been counted as a loss
  // on the tablet. The phone must still have it.
  expect([pulled.rankedPending, pulled.rankedLosses]).toEqual([undefined, undefined]);
  expect((await storedSave(phone)).rankedPending).toEqual(match);
  expect(await tablet.innerText('.own-code')).toBe(code);

  // The tablet is put away on the results of a match, and the phone is offered the win a moment later.
  await tablet.waitForSelector('[data-cloud=synced]');
  // The debugging handle may appear later than the lobby, so it is awaited before use.
  await tablet.waitForFunction(() => 'mvDebugMatch' in window);
  await tablet.evaluate(() => mvDebugMatch.heistResults());
  await tablet.waitForSelector('#resultsCard');
  const { coins: shared, wins } = await storedSave(tablet);
  expect(wins).toBe(pulled.wins + 1);
  // Nobody presses sync this time: the upload has to follow from hiding the page. Only then is the
  // phone taken up, so that there is a newer save to offer.
  await look(tablet, false);
  await expect.poll(() => coinsInCloud('save_main'), { timeout: WAIT_LIMIT_MS }).toBe(shared);
  await look(phone, true);
  await phone.click('#cloudQuestion:has-text("Newer progress") [autofocus]');
  await look(tablet, true);
  await tablet.click('#arClose');
  await openAccountTab(tablet);

  // Both play apart, and the phone's progress is chosen: the tablet's stays with the account, and on the tablet.
  await tablet.waitForSelector('[data-cloud=synced]');
  // The tablet uploads shared + 20 first. The phone then has its own 3 coins more on top of
  // `coins`, so its sync meets progress it does not know and must ask.
  await play(tablet, 20);
  await sync(tablet, shared + 20);
  await play(phone, 3);
  await phone.click('[data-account=sync]');
  await phone.click('#cloudQuestion:has-text("Keep which progress?") [data-keep=device]');
  await phone.waitForSelector('[data-cloud=synced]');
  // The phone's choice becomes the main save, and the tablet's total moves to the backup document,
  // so neither is lost.
  expect([await coinsInCloud('save_main'), await coinsInCloud('save_main_bak')]).toEqual([
    coins + 3,
    shared + 20,
  ]);
  await tablet.click('[data-account=signOut]');
  await tablet.click('.mv-question .primary');
  // Signing out first puts the newer cloud save before the tablet. Taking it reloads the page, and
  // the tablet's own shared + 20 must then lie in its local backup.
  await reloading(tablet, () => tablet.click('#cloudQuestion:has-text("Newer progress") [data-keep=cloud]'));
  const kept: SaveRecord = await tablet.evaluate(
    (key) => JSON.parse(localStorage.getItem(key) ?? '').save,
    BACKUP_KEY,
  );
  expect([(await storedSave(tablet)).coins, kept.coins]).toEqual([coins + 3, shared + 20]);

  await openAccountTab(phone);
  await phone.click('[data-cloud=synced] [data-account=signOut]');
  await reloading(phone, () => phone.click('.mv-question .primary'));
  // After signing out the phone is back at a fresh save, with no trophies and the welcome still to
  // come.
  expect(await storedSave(phone)).toMatchObject({ trophies: 0, welcomeDone: false });

  // Planted so that the deletion has something to clear besides the save and the cloud's own
  // entries.
  await tablet.evaluate((key) => localStorage.setItem(key, 'a damaged save'), keys.saveCorrupt);
  await openAccountTab(tablet);
  await tablet.waitForSelector('[data-cloud=synced]');
  await tablet.click('.danger-zone > summary');
  await tablet.click('[data-account=delete]');
  await reloading(tablet, () => tablet.click('#accountWarning .danger'));
  // The whole row is searched as text, so the id is found in the path, the document's id or its
  // body alike.
  expect((await rows()).filter((row) => JSON.stringify(row).includes(uid))).toEqual([]);
  expect(await tablet.evaluate(() => JSON.stringify(localStorage))).not.toMatch(
    /a damaged save|cloudsave-(meta|backup)/,
  );
  // Checked last, so it covers whatever either page reported during the whole test.
  expect(devices.flatMap(({ problems }) => problems)).toEqual([]);
});
