// People on several devices in one match, with the real backend and real data channels.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { doc, query } from '../src/base/backend';
import { befriend } from '../src/base/backend/testing/samples';
import { keys } from '../src/game/core/keys';
import type { WatchedPage } from '../tools/chromium';
import { storedSave } from '../tools/fixed-start';
import { matchFrame } from '../tools/lobby-page';
import { accountOf, launchDevices, leaveStanding, POLLING, runClocks, viewIsLive } from './support/online';
import { MANY_MATCHES } from './support/quick-matches';

/**
 * The clocks stand still until runClocks starts them, so the countdown would never end by itself.
 * Each device is moved past it by this much.
 */
const START_COUNTDOWN_MS = 3000;

/** What a device believes of the match when it is over. */
const outcomeOn = (page: Page) =>
  page.evaluate(() => mvDebugNet.ending?.result.fighters.map(({ name, pl, ko }) => [name, pl, ko]));

/**
 * The lobby alone is no proof: the match frame and the net overlay must be gone from the page, and
 * the stored guest session must be cleared. Call it only after the results were closed or the
 * match was left.
 */
async function backInLobby(page: Page): Promise<void> {
  await page.waitForSelector('#lobby');
  await page.waitForSelector('#mv3dFrame, #netOverlay', { state: 'detached' });
  expect(await page.evaluate((key) => localStorage.getItem(key), keys.guestMatchSession)).toBeNull();
}

/** Their clocks have stood still since different moments, and what another device sends would seem old. */
async function agreeOnTime(pages: readonly Page[]): Promise<void> {
  for (const page of pages) await page.evaluate(() => void dispatchEvent(new Event('online')));
}

/** Two who search at once are in one match, and their clocks run. The host comes first. */
async function meetInQuickMatch(openDevice: () => Promise<WatchedPage>): Promise<[WatchedPage, WatchedPage]> {
  // The order matters. Both agree on the time before they search, both must show "Starting" before
  // any clock is skipped, and the clocks run only once both views are live. Otherwise one device
  // could be ahead of the other in the match.
  const [one, other] = await Promise.all([openDevice(), openDevice()]);
  const pages = [one.page, other.page];
  await agreeOnTime(pages);
  for (const page of pages) await page.evaluate(() => window.MV?.online.openRoomBrowser());
  await Promise.all(pages.map((page) => page.click('.room-quick')));
  for (const page of pages) await page.waitForSelector('.ready-status:has-text("Starting")');
  for (const page of pages) await page.evaluate((ms) => deviceClock.skip(ms), START_COUNTDOWN_MS);
  await Promise.all(pages.map(viewIsLive));
  await runClocks(true, ...pages);
  // Which of two simultaneous searches becomes the host is up to the game, so the role is read
  // from the match and the pair is turned round if needed.
  const firstHosts = await one.page.evaluate(() => mvDebugNet.net.role === 'host');
  return firstHosts ? [one, other] : [other, one];
}

it(
  'two who search at once meet among bots, agree on the result, and are each paid once',
  MANY_MATCHES,
  async () => {
    const devices = await meetInQuickMatch(await launchDevices());
    const pages = devices.map(({ page }) => page);
    const [host, guest] = pages;
    const before = await storedSave(host);

    // A key on the guest's device moves its fighter on the host's.
    const speedOfGuest = () => host.evaluate(() => mvDebugNet.frame?.fighters[1].vx ?? 0);
    // Key presses go to the focused frame. Without this the lobby page around the match would get
    // the "d".
    await (await matchFrame(guest)).focus('body');
    await guest.keyboard.down('d');
    await expect.poll(speedOfGuest).toBeGreaterThan(0);
    await guest.keyboard.up('d');

    // Done in two steps so that the last two are the players. First seats 0 and 1 are left, and
    // once na has come down to 2 in the host's frame, only the guest's seat 1 stays.
    await leaveStanding(host, [0, 1]);
    await host.waitForFunction(() => mvDebugNet.frame?.na === 2, undefined, POLLING);
    await leaveStanding(host, [1]);
    for (const page of pages) await page.waitForSelector('#resultsCard:has-text("QUICK MATCH")');
    expect(await outcomeOn(guest)).toEqual(await outcomeOn(host));
    // Rows are [name, pl, ko], so { 1: 2 } asks for a pl of 2 in the host's row and { 1: 1 } for a
    // pl of 1 in the guest's. Seat 2 is the first bot.
    expect((await outcomeOn(host))?.slice(0, 3)).toMatchObject([{ 1: 2 }, { 1: 1 }, { 0: 'Bot 1' }]);

    for (const page of pages) await page.click('#arClose');
    for (const page of pages) await backInLobby(page);
    const { matchesPlayed, wins, trophies } = before;
    // The save read from the host serves as the baseline for both, which holds only while both
    // devices start from the same save. Exact sums show the single payment: the winner has 20
    // trophies more, the loser 18, and a second payment would raise matchesPlayed by 2.
    expect(await storedSave(guest)).toMatchObject({
      matchesPlayed: matchesPlayed + 1,
      wins: wins + 1,
      trophies: trophies + 20,
    });
    expect(await storedSave(host)).toMatchObject({
      matchesPlayed: matchesPlayed + 1,
      wins,
      trophies: trophies + 18,
    });
    // A quick match that is over must leave no room behind that others could still find.
    expect(await (await accountOf(host)).list(query('openRooms', { quickMatch: true }))).toEqual([]);
    expect(devices.flatMap(({ problems }) => problems)).toEqual([]);
  },
);

it(
  'a guest whose host vanishes is paid without a win or a loss, and gets the rest once the match has ended',
  MANY_MATCHES,
  async () => {
    const [host, guest] = await meetInQuickMatch(await launchDevices({ hasPicture: false }));
    // Accounts, room and match id are fetched while both pages live. After the crash the host's
    // page can't be asked, yet its account still has to write the result.
    const hostAccount = await accountOf(host.page);
    const { uid } = await accountOf(guest.page);
    const roomId = (await guest.page.evaluate(() => mvDebugNet.options.matchRoomId)) ?? '';
    const match = await guest.page.evaluate(() => mvDebugNet.net.matchId);
    const before = await storedSave(guest.page);
    // Who has seen nothing of a match is paid nothing for it.
    await guest.page.waitForFunction(() => (mvDebugNet.frame?.t ?? 0) > 1, undefined, POLLING);
    // Chromium kills the page's renderer here, so the host runs no farewell code. The navigation
    // itself fails, which is why its rejection is swallowed.
    await host.page.goto('chrome://crash').catch(() => {});
    await guest.page.click('#netPanel button:has-text("Leave")');
    await guest.page.waitForSelector('#resultsCard:has-text("ENDED EARLY")');
    const { matchesPlayed, wins, losses, trophies, coins } = before;
    const paid = await storedSave(guest.page);
    // The first payment counts the match and gives coins, but leaves wins, losses and trophies as
    // they were, because the outcome isn't known yet.
    expect(paid).toMatchObject({ matchesPlayed: matchesPlayed + 1, wins, losses, trophies });
    expect(paid.coins).toBeGreaterThan(coins);

    const standing = { place: 1, total: 10, placeTotal: 10, won: true, draw: false };
    const result = { uid, match, ...standing, t: Date.now() };
    // The test writes the result in the host's name, filed under the guest's uid: first of 10,
    // won, no draw.
    await hostAccount.set(doc('dropResult', roomId, uid), result);
    await guest.page.click('#arClose');
    await guest.page.waitForSelector('#resultsCard:has-text("VICTORY")');
    // Compared with the save from before the match, not with the first payment: matchesPlayed is
    // still only 1 higher, so the late result adds the win and the 20 trophies without counting
    // the match again.
    expect(await storedSave(guest.page)).toMatchObject({
      matchesPlayed: matchesPlayed + 1,
      wins: wins + 1,
      trophies: trophies + 20,
    });
    // Only the guest is asked, as the host's page was crashed on purpose.
    expect(guest.problems).toEqual([]);
  },
);

it(
  'a friend joins by code, another comes late to watch, and the match outlives the leaving of its host',
  MANY_MATCHES,
  async () => {
    const openDevice = await launchDevices();
    const devices = await Promise.all([openDevice(), openDevice(), openDevice()]);
    const [host, guest, fan] = devices.map(({ page }) => page);
    const before = await storedSave(guest);
    for (const page of [host, guest]) await page.evaluate(() => window.MV?.online.openRoomBrowser());
    await host.click('.room-create');
    const code = (await host.getAttribute('[data-code]', 'data-code')) ?? '';
    // The code is typed in small letters to show that its case doesn't matter to the one who
    // joins.
    await guest.fill('#roomCode', code.toLowerCase());
    await guest.keyboard.press('Enter');
    await host.waitForSelector('.room-status:has-text("A friend joined")');
    await agreeOnTime([host, guest]);
    await guest.click('.chat-box button');
    await guest.click('text="Yeah, I\'m down!"');
    await host.waitForSelector('.chat-line:has-text("Yeah, I\'m down!")');
    await host.click('.room-go');
    await Promise.all([host, guest].map(viewIsLive));

    // Nobody can fall before the fan has come.
    await host.evaluate(() => {
      // Only the host's state decides the fight, so on another role, or before there is a state,
      // the loop runs over an empty list.
      const { net } = mvDebugNet;
      for (const fighter of (net.role === 'host' && net.state?.fighters) || []) fighter.hp = 1e6;
    });
    await runClocks(true, host, guest);
    await guest.waitForFunction(() => (mvDebugNet.frame?.t ?? 0) > 1, undefined, POLLING);
    // The match is held just after its start while the fan is made a friend and let in. Its clocks
    // go on only when the fan's view is live.
    await runClocks(false, host, guest);
    const player = await accountOf(guest);
    await befriend(await accountOf(fan), player);
    const roomId = (await host.evaluate(() => mvDebugNet.options.matchRoomId)) ?? '';
    // The request is passed as an argument because a function run in the page can't see the test's
    // variables. onFail has to be written inside it, since functions can't be handed over.
    await fan.evaluate(
      (request) => window.MV?.online.watchMatch({ ...request, myName: 'Mika', onFail: console.error }),
      { roomId, friend: { uid: player.uid, name: 'Nova', matchMode: 'friendly' } },
    );
    await viewIsLive(fan);
    await runClocks(true, host, guest, fan);
    await guest.waitForSelector('.net-eye.on:has-text("1")');
    await fan.waitForSelector('.watch-card:has-text("Nova")');
    await fan.waitForSelector('.watch-meta:has-text("10 left")');

    // The host falls while seats 1 and 2 still stand, so the match isn't over when its player
    // closes the card and returns to the lobby.
    await leaveStanding(host, [1, 2]);
    await host.click('#arClose');
    await backInLobby(host);
    // The host's page is asked again although its player is already in the lobby: it still runs
    // the match for the others, and ends it here with the guest as the winner.
    await leaveStanding(host, [1]);
    await guest.waitForSelector('#resultsCard:has-text("VICTORY")');
    await fan.click('#watchEnd button:has-text("Leave")');
    await guest.click('#arClose');
    for (const page of [guest, fan]) await backInLobby(page);
    for (const page of [host, guest]) {
      // One baseline serves both players. Each has one match more, only the guest has a win more,
      // and a friendly match moves no trophies.
      expect(await storedSave(page)).toMatchObject({
        matchesPlayed: before.matchesPlayed + 1,
        wins: before.wins + (page === guest ? 1 : 0),
        trophies: before.trophies,
      });
    }
    // Watching doesn't count as playing.
    expect((await storedSave(fan)).matchesPlayed).toBe(before.matchesPlayed);
    expect(devices.flatMap(({ problems }) => problems)).toEqual([]);
  },
);
