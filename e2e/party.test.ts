// A party of three on three devices, with the real backend and real data channels.
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { query } from '../src/base/backend';
import { befriend } from '../src/base/backend/testing/samples';
import { launchBrowser } from '../tools/chromium';
import type { FixedStart } from '../tools/fixed-start';
import { storedSave } from '../tools/fixed-start';
import {
  accountOf,
  launchDevices,
  leaveStanding,
  openDevice,
  POLLING,
  playWithoutPicture,
  runClocks,
  viewIsLive,
} from './support/online';
import { MANY_MATCHES } from './support/quick-matches';

/**
 * Each device gets a name of its own, because later steps find friends and podiums by the names
 * they show.
 */
const named = (name: string): FixedStart => ({ change: (save) => Object.assign(save, { name }) });
/**
 * Works on all pages at once and fails with the first that fails. Where the order of the pages
 * matters, the tests use a plain loop instead.
 */
const each = (pages: Page[], work: (page: Page) => Promise<unknown>) => Promise.all(pages.map(work));
const outcomeOn = (page: Page) =>
  page.evaluate(() => mvDebugNet.ending?.result.fighters.map(({ name, tm, pl, ko }) => [name, tm, pl, ko]));

/**
 * nth counts from 0, so nth=1 waits for a second member's podium on each page. This fits a party
 * of three only; with two friends the tests wait for the leader's START button.
 */
async function allStandInLobby(leader: Page, guests: Page[]): Promise<void> {
  await each([leader, ...guests], (page) => page.waitForSelector('.podium[data-kind=member] >> nth=1'));
  await leader.waitForSelector('#onlineBtn[aria-disabled=false]:has-text("START")');
}

/** The clocks stand still while the match loads. */
async function intoMatch(pages: Page[]): Promise<void> {
  await each(pages, async (page) => {
    // Attached is enough, as the frame need not be visible yet. Each page stops its clocks as soon
    // as it has the frame, and all start again together once the slowest view is live, so nobody
    // plays ahead.
    await page.waitForSelector('#mv3dFrame', { state: 'attached' });
    await runClocks(false, page);
    await viewIsLive(page);
  });
  await runClocks(true, ...pages);
}

/** The leader's device decides the heist for the party. */
const winHeist = (leader: Page) =>
  leader.evaluate(() => {
    // Does nothing unless this device hosts a match with timed rules. There it sets a score of 1
    // to 0 for side 0 and takes away the time left, so the match can end by its own rules.
    const { net } = mvDebugNet;
    const timed = net.role === 'host' && net.state?.rules?.timed;
    if (timed) Object.assign(timed, { score: { 0: 1, 1: 0 }, timeLeft: 0 });
  });

it(
  'three friends get ready, fight, outlast a reload, come back, and vote for a rematch',
  MANY_MATCHES,
  async () => {
    const openDevice = await launchDevices();
    const devices = await Promise.all(['Annika', 'Boris', 'Cyrus'].map((name) => openDevice(named(name))));
    const pages = devices.map(({ page }) => page);
    const [leader, boris, cyrus] = pages;
    const guests = [boris, cyrus];
    const before = await storedSave(leader);
    await runClocks(true, ...pages);
    await each(pages, (page) => page.waitForSelector('.podium'));
    // The leader comes first in pages, so account is the leader's. Only the leader is befriended
    // with the two others; they aren't made friends of each other.
    const [account, ...friends] = await Promise.all(pages.map(accountOf));
    for (const friend of friends) await befriend(account, friend);

    // Whoever comes online last moves the other friend to the next podium.
    await leader.waitForSelector('[data-friend] >> nth=1');
    // One after the other, because the order of joining gives the seats: Boris gets 1 and Cyrus 2.
    // The checks after the reload below count on that.
    for (const [guest, name] of [
      [boris, 'Boris'],
      [cyrus, 'Cyrus'],
    ] as const) {
      // On a busy machine a click can last so long that it counts as holding, which opens a sheet.
      await leader.press(`[data-friend]:has-text("${name}")`, 'Enter');
      await guest.click('#inviteJoin');
      await leader.waitForSelector(`.podium[data-kind=member]:has-text("${name}")`);
    }
    await allStandInLobby(leader, guests);
    // Boris takes back his readiness. The leader has to see that before pressing start, or the
    // question that names Boris would not come up.
    await boris.click('#onlineBtn:has-text("HOLD ON")');
    await leader.waitForSelector('.podium:has-text("WAITING")');
    await leader.click('#onlineBtn');
    // The leader may start without waiting for him, but only after confirming it.
    await leader.click('.mv-question:has-text("Boris") .primary');
    await intoMatch(pages);

    // A reloaded guest is back in the same seat, and in control of it.
    await runClocks(false, leader, boris);
    await cyrus.reload();
    await intoMatch([cyrus]);
    await runClocks(true, leader, boris);
    // A bot may hold the seat of someone who is away. Control is back when the leader's frame no
    // longer marks seat 2 as one, and the guest's own mySlot must agree.
    await leader.waitForFunction(() => !mvDebugNet.frame?.fighters[2].bot, undefined, POLLING);
    expect(await cyrus.evaluate(() => mvDebugNet.net.mySlot)).toBe(2);

    await leaveStanding(leader, [0, 1, 2]);
    await each(pages, (page) => page.waitForSelector('#arAgain:has-text("BACK TO PARTY")'));
    const outcome = await outcomeOn(leader);
    // Rows are [name, tm, pl, ko] here, so { 0: name, 1: 0 } asks that the three friends hold the
    // first seats in order and share tm 0.
    expect(outcome?.slice(0, 3)).toMatchObject(
      ['Annika', 'Boris', 'Cyrus'].map((name) => ({ 0: name, 1: 0 })),
    );
    for (const guest of guests) expect(await outcomeOn(guest)).toEqual(outcome);
    // One guest is back before the leader, the other after.
    await boris.click('#arAgain');
    await leader.click('#arAgain');
    // With Boris back and Cyrus not, the leader's button names the one who is still awaited.
    await leader.waitForSelector('#onlineBtn:has-text("FOR CYRUS")');
    await cyrus.click('#arAgain');
    await allStandInLobby(leader, guests);
    // The saves between the two matches are kept per seat. They prove the first payment now and
    // are the baseline for the coins of the heist later.
    const afterFirst = await Promise.all(pages.map(storedSave));
    for (const save of afterFirst)
      expect(save).toMatchObject({
        matchesPlayed: before.matchesPlayed + 1,
        wins: before.wins + 1,
      });

    // A party that does not keep its room votes, and is gathered anew by invites.
    await each(pages, (page) => page.evaluate(() => window.MV?.funFlags?.set('partyPersist', false)));
    await leader.click('#lobOfflineBtn');
    await leader.click('[data-mode=heist]');
    // The leader's choice has to reach the guests before the start.
    await boris.waitForSelector('#lobOfflineBtn:has-text("Creature Heist")');
    await leader.click('#onlineBtn');
    await intoMatch(pages);
    await winHeist(leader);
    await each(pages, (page) => page.waitForSelector('#arAgain:has-text("REMATCH")'));
    // With the clocks stopped, nothing timed by them can run out between the three votes, which
    // come one by one with the leader's last.
    await runClocks(false, ...pages);
    for (const page of [cyrus, boris, leader]) await page.click('#arAgain');
    await allStandInLobby(leader, guests);
    for (const [seat, page] of pages.entries())
      expect((await storedSave(page)).coins).toBeGreaterThan(afterFirst[seat].coins);

    await leader.click('#partyLeave');
    await each(pages, (page) => page.waitForSelector('#onlineBtn:has-text("PLAY")'));
    // Once the leader has left, the others are back to playing alone, and the backend must hold no
    // room that the leader still owns.
    expect(await account.list(query('ownRooms', { uid: account.uid }))).toEqual([]);
    expect(devices.flatMap(({ problems }) => problems)).toEqual([]);
  },
);

it('two friends play a quick match, and a heist whose end one misses', MANY_MATCHES, async () => {
  const openDevice = await launchDevices({ hasPicture: false });
  const devices = await Promise.all(['Annika', 'Boris'].map((name) => openDevice(named(name))));
  const pages = devices.map(({ page }) => page);
  const [leader, boris] = pages;
  await runClocks(true, ...pages);
  await each(pages, (page) => page.waitForSelector('.podium'));
  const [account, friend] = await Promise.all(pages.map(accountOf));
  await befriend(account, friend);
  await leader.press('[data-friend]:has-text("Boris")', 'Enter');
  await boris.click('#inviteJoin');
  // Both conditions are needed: the button can say START while it is still disabled.
  const canStart = '#onlineBtn[aria-disabled=false]:has-text("START")';
  await leader.waitForSelector(canStart);

  await leader.click('#lobOfflineBtn');
  await leader.click('[data-mode=duos]');
  await leader.click('#partyQuickMatch');
  await intoMatch(pages);
  await leaveStanding(leader, [1]);
  await each(pages, (page) => page.click('#arAgain:has-text("BACK TO PARTY")'));
  await leader.waitForSelector(canStart);
  // Read after the quick match, so that only the heist's payment is measured below.
  const before = await Promise.all(pages.map(storedSave));

  await leader.click('#lobOfflineBtn');
  await leader.click('[data-mode=heist]');
  await boris.waitForSelector('#lobOfflineBtn:has-text("Creature Heist")');
  await leader.click('#onlineBtn');
  await intoMatch(pages);
  await leader.waitForFunction(() => (mvDebugNet.frame?.t ?? 0) > 1, undefined, POLLING);

  const address = boris.url();
  // Boris moves to a bare page of the same site. His game is gone while his storage stays, and the
  // address is kept for the way back.
  await boris.goto('/3d/embed.html');
  await winHeist(leader);
  // The leader's card has to be up before Boris returns. Otherwise he might come back into a heist
  // that is still running and see its end after all.
  await leader.waitForSelector('#resultsCard:has-text("PARTY HEIST")');
  await boris.goto(address);
  await boris.waitForSelector('#resultsCard:has-text("PARTY HEIST")');
  // Both get the same, also the one who wasn't there at the end: a win and 23 trophies.
  for (const [seat, { wins, trophies }] of before.entries())
    expect(await storedSave(pages[seat])).toMatchObject({ wins: wins + 1, trophies: trophies + 23 });
  expect(devices.flatMap(({ problems }) => problems)).toEqual([]);
});

it('a party calls nobody out of a ranked match', MANY_MATCHES, async () => {
  const browser = await launchBrowser();
  // Registered right after the launch, so the browser is closed even when a later step fails.
  onTestFinished(() => browser.close());
  const start = (name: string): FixedStart => ({
    change: (save) => Object.assign(save, { name, rankedRp: 1300, rankedWins: 1 }),
  });
  const { page: leader } = await openDevice(browser, start('Annika'), true);
  const { page: boris } = await openDevice(browser, start('Boris'), true);
  const [account, friend] = [await accountOf(leader), await accountOf(boris)];
  await befriend(account, friend);
  await leader.press('[data-friend]:has-text("Boris")', 'Enter');
  await boris.click('#inviteJoin');
  await leader.waitForSelector('.podium[data-kind=member]:has-text("Boris")');

  const address = leader.url();
  // The leader's page leaves the game, and Boris may search alone only once his lobby says PLAY
  // again.
  await leader.goto('about:blank');
  await boris.waitForSelector('#onlineBtn:has-text("PLAY")');
  await boris.locator('#rankedBtn').dispatchEvent('click');
  await boris.click('#rk-play');
  await boris.waitForSelector('#rk-ban');
  // Its invite goes to one who has been in its party a moment ago.
  await leader.goto(address);
  const invites = () => friend.list(query('invites', { uid: friend.uid }));
  // The invite is looked up in the backend, since Boris isn't to see it. Without this proof that
  // it has arrived, a missing card would mean nothing.
  await expect.poll(invites).toHaveLength(1);
  await boris.locator('#rk-ban button.rk-card').first().click();
  await boris.click('#rk-ban .rk-confirm');
  await boris.waitForSelector('#rk-draft');
  // Boris has gone on from the ban to the draft in the meantime. No card is in his way, and the
  // invite still lies there unanswered.
  expect([await boris.isVisible('#inviteCard'), await invites()]).toEqual([false, [expect.anything()]]);
});

it('a party outlasts the death of a page, and ends with a leader who leaves it', MANY_MATCHES, async () => {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const open = async (name: string) => {
    const { page } = await openDevice(browser, named(name), true);
    // An init script takes effect only from the next navigation on, hence the reload. It then runs
    // before the game's own scripts, so its listener is the first.
    await page.addInitScript(installSuddenDeath);
    await page.reload();
    await playWithoutPicture(page);
    return page;
  };
  const [leader, boris] = [await open('Annika'), await open('Boris')];
  await befriend(await accountOf(leader), await accountOf(boris));
  const canStart = '#onlineBtn[aria-disabled=false]:has-text("START")';
  async function playToResults(): Promise<void> {
    await leader.click(canStart);
    await each([leader, boris], (page) =>
      page.waitForFunction(
        () => 'mvDebugNet' in window && !mvDebugNet.life.ended && (mvDebugNet.frame?.t ?? 0) > 1,
        undefined,
        POLLING,
      ),
    );
    await leaveStanding(leader, [0, 1]);
    await each([leader, boris], (page) => page.waitForSelector('#arAgain:has-text("BACK TO PARTY")'));
  }
  await leader.press('[data-friend]:has-text("Boris")', 'Enter');
  await boris.waitForSelector('#inviteJoin');
  // The leader reloads between sending the invite and Boris's answer, so the party has to be there
  // again when he accepts.
  await leader.reload();
  await boris.click('#inviteJoin');

  await playToResults();
  await boris.click('#arAgain');
  // The mark sits on the window, which the reload replaces. So just this one end goes unheard, and
  // the new page says goodbye as usual.
  await leader.evaluate(() => Object.assign(window, { diesSuddenly: true }));
  await leader.reload();
  await playToResults();

  await leader.click('#arAgain');
  await leader.click('#partyLeave');
  await leader.waitForSelector('#onlineBtn:has-text("PLAY")');
  // Boris is still at the results when the party ends. His button says BACK TO PARTY, but it takes
  // him to a lobby where he plays alone.
  await boris.click('#arAgain');
  await boris.waitForSelector('#onlineBtn:has-text("PLAY")');
});

/** Nothing else in the page hears of its end. It must be the first to listen. */
function installSuddenDeath(): void {
  // The mark is looked up when the event comes, not when the listener is added, so one set late
  // still counts. Listeners added to the window after this one are then skipped.
  addEventListener('pagehide', (event) => 'diesSuddenly' in window && event.stopImmediatePropagation());
}
