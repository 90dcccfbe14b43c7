// The first ten minutes, by a player who does only what the game points at. Reloads at every step, a lost first
// match and the tutorial's flags are played without a browser, in `src/rooms/onboarding`.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { FIXTURE_TIME } from '../src/game/meta/testing/fixtures';
import { setClock, storedSave } from '../tools/fixed-start';
import { fightIsOn, playToEnd, prepareQuickMatches } from '../tools/lobby-page';
import { openGame } from './support/game';
import { MANY_MATCHES, SMALL } from './support/quick-matches';

/** With flat menus. */
const FRIENDS_LINK = '/?join=ABCD&r3dguard=0&funoff=creature3d,egg3d,explore3d';

/**
 * Handed to openGame as its prepare hook in the first test. The second test has a hook of its own,
 * so neither the set clock nor the prepared quick matches apply there.
 */
async function prepare(page: Page): Promise<void> {
  await setClock(page, Date.parse(FIXTURE_TIME));
  await prepareQuickMatches(page);
}

/** Where the tame must be won, chance has no say. */
async function winTheFight(page: Page): Promise<void> {
  const frame = await fightIsOn(page);
  // The cheat goes into the match's own frame, since that is where __session lives, not in the
  // lobby page. It has to be set before playToEnd.
  await frame.evaluate(() => Object.assign(__session.cheats ?? {}, { god: true }));
  await playToEnd(page);
}

it(
  'leads from an empty browser through a fight, a training and an egg to a tamed creature',
  MANY_MATCHES,
  async () => {
    const { page, problems } = await openGame(FRIENDS_LINK, { ...SMALL, prepare, reducedMotion: 'reduce' });
    // The click waits for an element that is coached right now: for '.back' the selector is
    // '.back[data-coached]'. If the game points elsewhere, the step times out instead of passing
    // by luck.
    const followPointer = (to: string) => page.click(`${to}[data-coached]`);

    await page.click('[data-starter="aquaserpent"]');
    await page.click('#obdChoose');
    await fightIsOn(page);
    await page.waitForSelector('#f2LiveCoach[data-hint="move"] >> text=Move with');
    await winTheFight(page);

    await page.click('#arAgain:has-text("Train")');
    // The code from FRIENDS_LINK comes up again only here, after the first fight, and has to be
    // turned down before the training can go on.
    await page.click('#inviteLanding:has-text("ABCD") .invite-mute');
    await followPointer('.cd2-train');
    await followPointer('.back');
    await page.waitForSelector('.hatch-ew');
    await page.reload();
    await page.click('#obdName .primary');

    await followPointer('[data-tab="world"]');
    await followPointer('[data-enter="emberwild"]');
    // The polling ends as soon as a walk exists, because Object.assign returns the truthy walker.
    // Standing on the first roamer's spot replaces steering there and leads to the second fight.
    await page.waitForFunction(
      () => {
        const walk = window.MV?.world.walk();
        return walk && Object.assign(walk.me, { x: walk.roamers[0].x, y: walk.roamers[0].y });
      },
      undefined,
      { polling: 50 },
    );
    await winTheFight(page);
    await page.click('#arrival .btn');
    await page.waitForSelector('[data-tab="home"]');

    const { creatures, ftue2, tutorialDone } = await storedSave(page);
    // The order counts too: the starter chosen above comes first, the later creatures after it.
    expect(creatures.map(({ sp }) => sp)).toEqual(['aquaserpent', 'voltfox', 'blazelion']);
    expect([ftue2?.stage, tutorialDone, await page.locator('#f2Pointer').count()]).toEqual([5, true, 0]);
    expect(problems).toEqual([]);
  },
);

it('lets nobody into the lobby without a starter, also where a file was lost on its way', async () => {
  // Guide files are aborted while loads is below firstWhole: at 1 they are lost, at 2 they come
  // through. The test asks for no reload before it waits for the starters, so the game has to
  // recover by itself.
  let [loads, firstWhole] = [0, 2];
  const loseGuide = async (page: Page) => {
    page.on('request', (request) => {
      if (request.isNavigationRequest()) loads++;
    });
    await page.route('**/guide-*.js', (route) => (loads < firstWhole ? route.abort() : route.continue()));
  };
  const { page } = await openGame('/?funoff=creature3d', { prepare: loseGuide });
  await page.waitForSelector('[data-starter]');
  // No count of loads reaches infinity, so from here each guide file is lost and the game has to
  // admit it.
  firstWhole = Number.POSITIVE_INFINITY;
  await page.reload();
  await page.waitForSelector('text=That did not load');
});
