// The road that every player walks: from the lobby into a match against bots, and back with the rewards.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { startFrom, storedSave } from '../tools/fixed-start';
import { fightIsOn, playToEnd, prepareQuickMatches } from '../tools/lobby-page';
import { openGame } from './support/game';
import { MANY_MATCHES, SMALL } from './support/quick-matches';

/** Without the guard: a machine that draws in software is slower than any device it would let play. */
const LOBBY = '/?r3dguard=0&allmodes=1&heisttime=20';
const WAIT_LIMIT_MS = 120_000;
/**
 * `prepare` is a function declaration further down, which is hoisted and can be used here already.
 */
const QUICK = { ...SMALL, prepare };

async function prepare(page: Page): Promise<void> {
  await startFrom(page, { save: 'new' });
  await prepareQuickMatches(page);
}

/**
 * Tiles are tapped in the order given, as one may open the next choice: `__showdown` first, then
 * `elite` within it. The last click starts the match.
 */
async function choose(page: Page, ...tiles: string[]): Promise<void> {
  await page.click('#lobOfflineBtn');
  for (const tile of tiles) await page.click(`#modePicker [data-mode="${tile}"]`);
  await page.click('#onlineBtn');
}

/**
 * The lobby may be in the page while the arena still lies over it. With a selector list,
 * `detached` waits until neither the frame nor the veil is left.
 */
async function backInLobby(page: Page): Promise<void> {
  await page.waitForSelector('#lobby');
  await page.waitForSelector('#mv3dFrame, #mv3dVeil', { state: 'detached' });
}

it('a new player plays, is paid, plays again at once, and finds it all after a reload', async () => {
  const { page, problems } = await openGame(LOBBY, QUICK);
  await page.waitForSelector('#onlineBtn');
  const fresh = await storedSave(page);

  await page.click('#onlineBtn');
  const first = await playToEnd(page);
  await page.waitForSelector('#arAgain');
  const paid = await storedSave(page);
  // Who wins is left open, so wins and losses are added up. Exactly one of them must have grown,
  // and by one.
  expect([paid.matchesPlayed, paid.wins + paid.losses]).toEqual([1, 1]);
  expect(paid.coins).toBeGreaterThan(fresh.coins);

  await page.click('#arAgain');
  const second = await playToEnd(page);
  // A different seed shows that playing again starts a new match and does not repeat the old one.
  expect(second.seed).not.toBe(first.seed);
  await page.click('#arClose');
  await backInLobby(page);
  const { coins, trophies, seasonXp } = await storedSave(page);
  expect(coins).toBeGreaterThan(paid.coins);

  await page.reload();
  await page.waitForSelector('#lobby');
  expect(await storedSave(page)).toMatchObject({ coins, trophies, seasonXp, matchesPlayed: 2 });
  // The lobby groups its digits, so 1234 coins are looked for as 1,234.
  expect(await page.textContent('#duelCurr')).toContain(coins.toLocaleString('en-US'));
  expect(problems).toEqual([]);
});

it('every other mode runs from its button to its end', MANY_MATCHES, async () => {
  const { page, problems } = await openGame(LOBBY, { ...QUICK, reducedMotion: 'reduce' });
  // This mode is started through the page's own `MV` object, while the other modes in the table go
  // through the picker.
  async function startMutation(): Promise<void> {
    await page.evaluate(() => window.MV?.DuelApp.startMutationShowdown());
  }
  // Each row holds the mode the match must report, the title its end must show and the way to
  // start it. Every round ends back in the lobby, where the next one begins.
  const roads = [
    ['showdown', 'ELITE SHOWDOWN', () => choose(page, '__showdown', 'elite')],
    ['elementwar', 'ELEMENT WAR', () => choose(page, 'elementwar')],
    ['livingarena', 'LIVING ARENA', () => choose(page, 'livingarena')],
    ['heist', 'CREATURE HEIST', () => choose(page, 'heist')],
    ['bushwar', 'BUSH WAR', () => choose(page, 'bushwar')],
    ['mutation', 'MUTATION SHOWDOWN', startMutation],
  ] as const;
  for (const [mode, label, start] of roads) {
    await start();
    expect((await playToEnd(page)).mode).toBe(mode);
    // Whoever wins a mutation showdown turns the wheel instead.
    const end = await page.waitForSelector('.ar-modal, #rewardWheel');
    expect(await end.textContent()).toContain(label);
    // One selector serves both endings, because a match leaves either the results or the wheel to
    // close.
    await page.click('#arClose, #rewardWheel .modal-x');
    await backInLobby(page);
  }

  // Practice is left by its exit button halfway, so it is only checked for starting and for a
  // clean return to the lobby.
  await page.getByRole('button', { name: 'Practice' }).click();
  await fightIsOn(page);
  await page.click('#practiceExit');
  await backInLobby(page);
  expect(problems).toEqual([]);
});

it('a loss is booked although the page is closed on it, and the backend never answers', async () => {
  // The socket opens but nobody answers, so the booking cannot depend on a reply. It is set up
  // before the page loads, as sockets opened earlier would not be caught.
  const alone = (page: Page) => Promise.all([prepare(page), page.routeWebSocket('**/backend', () => {})]);
  const { page } = await openGame(LOBBY, { ...SMALL, prepare: alone, reducedMotion: 'reduce' });
  await page.click('#onlineBtn');
  const frame = await fightIsOn(page);
  // The loop is driven by hand in steps of 0.1 within a single call, so the browser gets no turn
  // in between. The page is therefore caught at the very moment of the loss.
  await frame.evaluate(() => {
    __session.game.stage.hold = true;
    while (__session.game.hero.alive && !__session.game.state.over) __session.loop.frame(0.1);
  });
  // Nothing is booked yet, which proves that the 1 after the reload comes from the interrupted
  // match.
  expect((await storedSave(page)).matchesPlayed).toBe(0);
  await page.reload();
  await page.waitForSelector('#lobby');
  expect((await storedSave(page)).matchesPlayed).toBe(1);
});

it('a win is paid once, and shown, although the page crashes while its end is on screen', async () => {
  const { page } = await openGame(LOBBY, { ...SMALL, prepare, reducedMotion: 'reduce' });
  await page.click('#onlineBtn');
  const frame = await fightIsOn(page);
  await frame.evaluate(() => {
    const { game, loop } = __session;
    const { state, hero, stage } = game;
    stage.hold = true;
    // One hit point for everyone else and a million for the hero decide the winner, and a ring
    // with target 0 keeps the match from dragging on.
    for (const fighter of state.fighters) fighter.hp = fighter === hero ? 1e6 : 1;
    state.ring = { ...state.ring, target: 0, shrinkStart: -1, shrinkDur: 1 };
    while (!state.over) loop.frame(0.1);
  });
  // The win is not in the save yet, so the crash falls between the end of the match and its
  // payment.
  expect((await storedSave(page)).wins).toBe(0);
  // The next page, on the same device but in a process of its own.
  const opening = page.waitForEvent('popup');
  // `noopener` cuts the tie between the two pages, so the new one need not share a process with
  // the one about to crash. `void` keeps the window from being returned.
  await page.evaluate(() => void open('about:blank', '_blank', 'noopener'));
  const next = await opening;
  const devTools = await page.context().newCDPSession(page);
  const crashed = page.waitForEvent('crash');
  // A crashed page may never answer the command, so it is not awaited and its failure is ignored.
  // The wait for the crash is set up beforehand, so the event cannot be missed.
  devTools.send('Page.crash').catch(() => {});
  await crashed;
  // This page was opened by the browser and not through `openGame`, so its time limit and its
  // preparation are set here.
  next.setDefaultTimeout(WAIT_LIMIT_MS);
  await prepare(next);
  await next.goto(LOBBY);
  await next.click('#resultsCard:has-text("VICTORY") #arClose');
  await backInLobby(next);
  const { coins } = await storedSave(next);
  // The second start would pay again if the finished match were still waiting. Coins must stay as
  // they were, with one win and 20 trophies.
  await next.reload();
  await next.waitForSelector('#lobby');
  expect(await storedSave(next)).toMatchObject({ wins: 1, matchesPlayed: 1, trophies: 20, coins });
});

it.each([
  ['the match page', '**/3d/embed.html*', "Couldn't start 3D. Try again."],
  ['the match code', '**/code/match-*.js', 'That did not load'],
])('without %s the player stays in the lobby and is told', async (_what, address, sentence) => {
  // Only the one address is cut off, so the lobby itself loads as usual and the failure comes when
  // the match is started.
  const cutOff = (page: Page) => Promise.all([prepare(page), page.route(address, (route) => route.abort())]);
  const { page } = await openGame(LOBBY, { ...SMALL, prepare: cutOff, reducedMotion: 'reduce' });
  await page.click('#onlineBtn');
  // The message may appear as a toast or as a dialog, and either will do. After it the arena's
  // frame and veil must be gone, or the player would be stuck behind them.
  await page.waitForSelector(`:is(#toast, [role="dialog"]):has-text("${sentence}")`);
  await backInLobby(page);
});
