// Ranked matches from the lobby's door to the board: against a bot, and between two devices.
import type { Page } from 'playwright-core';
import { expect, inject, it, onTestFinished } from 'vitest';
import { doc, query } from '../src/base/backend';
import { playerAt } from '../src/base/backend/testing/players';
import { sampleBoardEntry } from '../src/base/backend/testing/samples';
import { TEAM_SIZE } from '../src/game/meta/ranked/picks';
import type { SaveRecord } from '../src/game/meta/save-record';
import { storedSave } from '../tools/fixed-start';
import { fightIsOn, playToEnd } from '../tools/lobby-page';
import { accountOf, launchDevices, leaveStanding, POLLING, runClocks, viewIsLive } from './support/online';
import { MANY_MATCHES } from './support/quick-matches';

/** From here on the queue waits longest for a person. */
const MASTER_RP = 1300;

/**
 * The save starts with one win, so a first ranked win shows as 2, and a value that was never
 * written cannot pass for it.
 */
const ranked = (name: string, rankedRp: number) => ({
  change: (save: SaveRecord) => void Object.assign(save, { name, rankedRp, rankedWins: 1 }),
});

/**
 * A dispatched event skips Playwright's checks for a button that is visible, still and uncovered.
 * Waiting for the play button lets callers click on at once.
 */
async function openHome(page: Page): Promise<void> {
  await page.locator('#rankedBtn').dispatchEvent('click');
  await page.waitForSelector('#rk-play');
}

/**
 * `page.click` takes the first match when several cards fit, so the first card on offer is banned.
 * The draft can begin only after the ban is confirmed.
 */
async function banAndDraft(page: Page): Promise<void> {
  await page.click('#rk-ban button.rk-card');
  await page.click('#rk-ban .rk-confirm');
  await draft(page);
}

/**
 * Kept apart from the ban because a ghost match goes straight to the draft. The locator is looked
 * up again for each place, so the cards must keep their order while they are being picked.
 */
async function draft(page: Page): Promise<void> {
  for (const place of [0, 1, 2]) await page.locator('#rk-draft button.rk-card').nth(place).click();
  await page.click('#rk-draft .rk-confirm');
}

/** From the lobby of two devices into the first round of their gauntlet. */
async function battleOfTwo() {
  const openDevice = await launchDevices();
  // Both get the same points, so the two are an even pair. `Promise.all` keeps the order of the
  // names, whichever device is ready first.
  const devices = await Promise.all(['Ann', 'Bob'].map((name) => openDevice(ranked(name, MASTER_RP))));
  const pages = devices.map(({ page }) => page);
  await Promise.all(pages.map(openHome));
  await Promise.all(pages.map((page) => page.click('#rk-play')));
  await Promise.all(pages.map(banAndDraft));
  await Promise.all(pages.map((page) => page.waitForSelector('#rk-hud')));
  // Both press play at the same moment, so either may become host. The role is asked for only once
  // both show the match HUD.
  const isHost = await pages[0].evaluate(() => mvDebugNet.net.role === 'host');
  // `toReversed` makes a copy, so `pages` stays in the order of `devices`.
  const [host, guest] = isHost ? pages : pages.toReversed();
  return { devices, pages, host, guest };
}

it('plays a bot with the backend away; one who quits or reloads has lost, once', MANY_MATCHES, async () => {
  const { page } = await (await launchDevices())(ranked('Ann', 100));
  // The handler never connects to a server, so each socket seems open but stays silent. Only
  // sockets made after this line are caught, hence the reload.
  await page.routeWebSocket(/./, () => {});
  await page.reload();
  await openHome(page);
  await page.click('#rk-play');
  await banAndDraft(page);
  const rounds = { won: 0, lost: 0 };
  // After a fight comes either the next arena or the results. `isVisible` does not wait, so the
  // wait for one of the two must come first, or the loop would ask too early.
  do {
    const { mode, winner } = await playToEnd(page);
    expect(mode).toBe('ranked');
    rounds[winner === 0 ? 'won' : 'lost']++;
    await page.waitForSelector('#rk-results, #mv3dFrame', { state: 'attached' });
  } while (!(await page.isVisible('#rk-results')));
  const won = rounds.won > rounds.lost;
  // The match stops once one side has won TEAM_SIZE rounds, so the higher count must equal it and
  // the two can never be level.
  expect(Math.max(rounds.won, rounds.lost)).toBe(TEAM_SIZE);
  expect(await page.textContent('.arOutcome')).toBe(won ? 'VICTORY' : 'DEFEAT');
  // A match moves 20 points: from 100 to 120 or to 80. The result stays in `rankedUnsent`, as no
  // backend confirms it.
  const rankedRp = won ? 120 : 80;
  const fought = await storedSave(page);
  expect(fought).toMatchObject({ rankedRp, rankedForm: [won ? 'W' : 'L'], rankedUnsent: [{ won }] });

  await page.click('#rk-again');
  await banAndDraft(page);
  // The timer lets `evaluate` return before the session ends, as the frame it runs in may go with
  // the match.
  await (await fightIsOn(page)).evaluate(() => void setTimeout(() => __session.finish('quit')));
  await page.waitForSelector('#rk-results:has-text("YOU LEFT THE MATCH")');
  expect((await storedSave(page)).rankedRp).toBe(rankedRp - 20);

  await page.click('#rk-again');
  await page.waitForSelector('#rk-ban');
  await page.reload();
  // The reload comes during the ban, before any fight, and still costs 20: after a first win the
  // points go 120, 100, 80. Polling gives the restarted page time to book it.
  await expect.poll(async () => (await storedSave(page)).rankedRp).toBe(rankedRp - 40);
  // Leaving costs points and pays nothing.
  const left = await storedSave(page);
  // Three results wait to be sent: the one fought out, the one quit and the one reloaded. A second
  // booking of the reload would make it four.
  expect(left).toMatchObject({ coins: fought.coins, seasonXp: fought.seasonXp, rankedUnsent: { length: 3 } });
  expect(left.rankedPending).toBeUndefined();
});

it(
  'two queue, ban, draft and fight the gauntlet; then one of them leaves the rematch',
  MANY_MATCHES,
  async () => {
    const { devices, pages, host, guest } = await battleOfTwo();
    // The host loses each round, so its team is out after three. The clocks run only between the
    // set-up of a round and its end on both pages.
    for (const round of [1, 2, 3]) {
      await Promise.all(pages.map(viewIsLive));
      await leaveStanding(host, [1]);
      await runClocks(true, host, guest);
      // This runs inside the page, so the round comes in as an argument. After the last round the
      // results count as well, in case they have replaced the HUD.
      const isOver = (fallen: number) =>
        document.querySelectorAll('#rk-hud .is-out').length === fallen ||
        document.querySelector('#rk-results');
      for (const page of pages) await page.waitForFunction(isOver, round, POLLING);
      await runClocks(false, host, guest);
    }
    expect(await storedSave(guest)).toMatchObject({ rankedRp: MASTER_RP + 20, rankedWins: 2 });
    expect(await storedSave(host)).toMatchObject({ rankedRp: MASTER_RP - 20, rankedLosses: 1 });
    const [winner, loser] = [await accountOf(guest), await accountOf(host)];
    // Other players may be on the same board, so only these two are kept. The filter leaves the
    // order alone, so the check also proves that the winner stands above the loser.
    const board = async () =>
      (await winner.list(query('leaderboard', { season: 'S1', by: 'rp', above: 1000 })))
        .filter(({ id }) => [winner.uid, loser.uid].includes(id))
        .map(({ id, fields }) => [id, fields.rp]);
    await expect.poll(board).toEqual([
      [winner.uid, MASTER_RP + 20],
      [loser.uid, MASTER_RP - 20],
    ]);
    expect(await loser.list(query('rankedHistory', { uid: loser.uid }))).toMatchObject([
      { fields: { won: false, rpDelta: -20, opponentUid: winner.uid } },
    ]);

    await Promise.all(pages.map((page) => page.click('#rk-again')));
    await Promise.all(pages.map((page) => page.waitForSelector('#rk-ban')));
    await guest.click('#rk-ban .back');
    await guest.click('#rk-leave .danger');
    await host.waitForSelector('#rk-results:has-text("YOUR RIVAL LEFT")');
    // One check fits both: the guest goes from 1320 back to 1300 and the host from 1280 up to
    // 1300. Each began with one win, and has now won one and lost one.
    for (const page of pages)
      expect(await storedSave(page)).toMatchObject({ rankedRp: MASTER_RP, rankedWins: 2, rankedLosses: 1 });
    expect(devices.flatMap(({ problems }) => problems)).toEqual([]);
  },
);

it('a ghost fights with its published team, and nothing is at stake', MANY_MATCHES, async () => {
  const { page } = await (await launchDevices())(ranked('Ann', 100));
  // The rival is only an account on the backend, with no page of its own. Its team and board entry
  // are written before the board is opened.
  const rival = await playerAt(inject('gameOrigin'));
  onTestFinished(() => rival.close());
  const creatures = ['frostbear', 'thornstag', 'voltfox'].map((sp) => ({
    uid: sp,
    sp,
    lvl: 1,
    stage: 0,
    tro: 0,
  }));
  await rival.merge(doc('user', rival.uid), { name: 'Cleo', nameLower: 'cleo', creatures });
  await rival.set(doc('leaderboardEntry', 'S1', rival.uid), {
    ...sampleBoardEntry(rival, 5000),
    name: 'Cleo',
    nameLower: 'cleo',
  });
  await openHome(page);
  // Taken after the ranked home has opened, so that anything saved on the way there does not count
  // as a change made by the ghost match.
  const before = await storedSave(page);
  await page.click('[data-nav="trophy"]');
  await page.click('.rk-entry:has-text("Cleo") .rk-challenge');
  await draft(page);
  do {
    await playToEnd(page);
    await page.waitForSelector('#rk-ghost, #mv3dFrame', { state: 'attached' });
  } while (!(await page.isVisible('#rk-ghost')));
  expect(await page.textContent('#rk-ghost')).toContain('Cleo (Ghost)');
  await page.click('#rk-ghost .primary');
  await page.waitForSelector('#rk-play');
  // The whole save is compared, so points, form, coins or a result left to send would all show up
  // here.
  expect(await storedSave(page)).toEqual(before);
});
