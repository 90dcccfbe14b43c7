// Out into the world and back with a creature: once by keys over the 3D view, once by thumb on the flat ground with
// a reload after every step. And the two prizes that are won elsewhere: a timed arena's, and the wheel's.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { Registry } from '../src/game/core/registry';
import { type FixedStart, startFrom, storedSave } from '../tools/fixed-start';
import { fightIsOn, playToEnd, prepareQuickMatches } from '../tools/lobby-page';
import { openGame } from './support/game';
import { MANY_MATCHES, SMALL } from './support/quick-matches';

/** The page's own, for code that is sent into it. */
declare const MV: Registry;

/**
 * Turns off `explore3d` as well, so the walk takes place on the flat ground. The journey by keys
 * leaves that one on.
 */
const FLAT = 'funoff=creature3d,explore3d';
/**
 * Looks every 50 ms instead of at each animation frame, which is Playwright's default and comes
 * late when drawing is slow.
 */
const POLLING = { polling: 50 };

/**
 * Opens the world with one known creature and no region visited. `switches` go into the address,
 * while `change` works on the save before the page loads.
 */
function openWorld(switches: string, change?: FixedStart['change']) {
  const prepare = async (page: Page) => {
    await prepareQuickMatches(page);
    await startFrom(page, {
      save: 'everything',
      change: (save, now) => {
        // Alone, so that a tamed creature is no copy and gets a card of its own.
        Object.assign(save, {
          regions: {},
          trophies: 500,
          creatures: [{ ...save.creatures[0], sp: 'pyroclast', lvl: 11, stage: 2 }],
        });
        // Comes last, so a test can override what is set above, and sees the values the game will
        // really start with.
        change?.(save, now);
      },
    });
  };
  return openGame(`/?r3dguard=0&${switches}#world`, {
    ...SMALL,
    height: 320,
    hasTouch: true,
    reducedMotion: 'reduce',
    prepare,
  });
}

/**
 * Cuts the save down to what these journeys compare. The three currencies are added up, so a prize
 * in any of them shows as a rise in `wealth`.
 */
async function stored(page: Page) {
  const save = await storedSave(page);
  const { coins, gems, dna, creatures, eggs, regions, lifeStats, wheelSpins } = save;
  return {
    wealth: coins + gems + dna,
    creatures,
    eggs,
    regions,
    explores: lifeStats?.explores ?? 0,
    wheelSpins,
  };
}

/**
 * Nothing may be lost or paid twice by a reload: the same cut of the save is compared before and
 * after. Ends on the World screen, where the next region can be entered.
 */
async function reloadKeepsAll(page: Page): Promise<void> {
  const before = await stored(page);
  await page.reload();
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  await page.click('#bottomnav >> text=World');
  expect(await stored(page)).toEqual(before);
}

/** Clears the way to the right, and puts a chest on it. The wild creatures wait in the wings. */
async function layOutWalk(page: Page): Promise<void> {
  // Tried again until there is a walk. The changes are made once, since the first try that finds a
  // walk returns true.
  await page.waitForFunction(
    () => {
      // With the walker at (200, 300), the first chest goes to (290, 300), straight to the right.
      // Any other goes to (290, 0), so that walking right is meant to collect just one.
      const walk = MV.world.walk();
      if (!walk) return false;
      // Kept on `window` before the list is emptied, for `meetAndTame` to bring back. A reload
      // wipes it, so the walk has to be laid out again after each one.
      Object.assign(window, { wild: walk.roamers[0] });
      Object.assign(walk, { obstacles: [], roamers: [] });
      for (const [index, chest] of walk.chests.entries())
        Object.assign(chest, { x: walk.me.x + 90, y: index ? 0 : walk.me.y });
      return true;
    },
    undefined,
    POLLING,
  );
  await page.waitForSelector('#regionLoadScreen', { state: 'detached' });
}

/**
 * Needs `layOutWalk` on the same page load, which leaves the wild creature on `window`. Puts it 50
 * to the right of the walker at level 1, fights it, and returns its `sp` so the caller can find it
 * among the creatures.
 */
async function meetAndTame(page: Page): Promise<string> {
  const sp = await page.evaluate(() => {
    const walk = MV.world.walk();
    if (!walk) throw new Error('the walk has ended');
    // Under the walker's nose.
    walk.roamers = [
      { ...Reflect.get(window, 'wild'), x: walk.me.x + 50, y: walk.me.y, lvl: 1, prism: undefined },
    ];
    return walk.roamers[0].sp;
  });
  const match = await fightIsOn(page);
  await match.evaluate(() => {
    // The player cannot lose and fighter 1 has a single hp left, so the fight is short and its end
    // is known. If there are no cheats, the assignment goes to an empty object and does nothing.
    Object.assign(__session.cheats ?? {}, { god: true });
    __session.game.state.fighters[1].hp = 1;
  });
  await playToEnd(page);
  expect(await page.textContent('#arrival .kicker')).toContain('Tamed!');
  return sp;
}

/**
 * Waits for the exact count. Without a walk the value is undefined, which matches no count, so the
 * wait runs into its time limit.
 */
const collected = (page: Page, count: number) =>
  page.waitForFunction((wanted) => MV.world.walk()?.collected === wanted, count, POLLING);

/**
 * The finger goes down, moves 70 to the right and stays there: holding it is what keeps the walker
 * going. It is lifted only after the chest is collected, and `touchEnd` then lists no points
 * because none remain.
 */
async function thumbToTheChest(page: Page): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 100, y: 220 }] });
  await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: 170, y: 220 }] });
  await collected(page, 1);
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

it('by keys: a chest, a taming, the new creature, and a region at rest', MANY_MATCHES, async () => {
  const { page, problems } = await openWorld('funoff=creature3d');
  await page.press('[data-enter="verdant"]', 'Enter');
  const before = await stored(page);
  await layOutWalk(page);
  // On a busy machine the view may miss its time, and the walk goes on flat.
  await page.waitForFunction(
    () => !document.querySelector('.mv-explore3d[style*="hidden"]'),
    undefined,
    POLLING,
  );
  // The key is never released. The `blur` event below has to stop the walker, as it would when a
  // player switches windows with a key held down.
  await page.keyboard.down('ArrowRight');
  await collected(page, 1);
  await page.evaluate(() => window.dispatchEvent(new Event('blur')));
  // Zero speed shows that the held key no longer counts.
  await page.waitForFunction(() => MV.world.walk()?.me.vx === 0, undefined, POLLING);
  expect((await stored(page)).wealth).toBeGreaterThan(before.wealth);

  const sp = await meetAndTame(page);
  await page.press('#arrival .btn', 'Enter');
  // The region that was just visited must now refuse: the card is cooling, and pressing it brings
  // a toast instead of a walk.
  await page.press('[data-enter="verdant"].is-cooling', 'Enter');
  await page.waitForSelector('#toast >> text=Verdant Hollow resets in 2');
  // New creatures stand at the end of the list, so the slice holds what was gained. The match
  // demands exactly one entry, of the kind that was met.
  const tamed = (await stored(page)).creatures.slice(before.creatures.length);
  expect(tamed).toMatchObject([{ sp, lvl: 1 }]);
  await page.press('#bottomnav button:has-text("Creatures")', 'Enter');
  await page.waitForSelector(`[data-creature="${tamed[0].uid}"]`, { state: 'attached' });
  // Neither the battle nor the 3D view may stay behind in the page after the walk.
  expect(await page.locator('#battle, .mv-explore3d').count()).toBe(0);
  expect(problems).toEqual([]);
});

it('by thumb, with a reload after every step', MANY_MATCHES, async () => {
  const { page, problems } = await openWorld(FLAT);
  await page.tap('[data-enter="emberwild"]');
  // Read when Emberwild has already been entered. That walk is cut off by the reload with no chest
  // taken.
  const before = await stored(page);
  await layOutWalk(page);
  await reloadKeepsAll(page);

  await page.tap('[data-enter="tidereef"]');
  await layOutWalk(page);
  await thumbToTheChest(page);
  await reloadKeepsAll(page);

  await page.tap('[data-enter="verdant"]');
  await layOutWalk(page);
  await thumbToTheChest(page);
  await meetAndTame(page);
  await reloadKeepsAll(page);
  const after = await stored(page);
  // Two regions follow after `before` was read, Tidereef and Verdant, so `explores` rises by 2.
  // One creature was tamed.
  expect([after.explores - before.explores, after.creatures.length - before.creatures.length]).toEqual([
    2, 1,
  ]);
  // All three regions are at rest, including the one that was left at once.
  await expect.poll(() => page.locator('.wm-card.is-cooling').count()).toBe(3);
  expect(problems).toEqual([]);
});

it('a spin left open is paid at the next start, and a won arena once', async () => {
  let wealth = 0;
  let belongings = 0;
  const { page, problems } = await openWorld(FLAT, (save) => {
    // One spin is still open at the start. The eggs are emptied, so every egg counted later is a
    // gain and `belongings` need not include any.
    Object.assign(save, { wheelSpins: 1, eggs: [] });
    wealth = save.coins + save.gems + save.dna;
    belongings = save.creatures.length;
  });
  await page.waitForSelector('#toast >> text=Wheel prize', { state: 'attached' });
  const paid = await stored(page);
  expect(paid.wheelSpins).toBe(0);
  // The prize can be currency, an egg or a creature, so all are added up. An egg alone, for
  // example, lifts the sum by 1.
  expect(paid.wealth + paid.eggs.length + paid.creatures.length).toBeGreaterThan(wealth + belongings);

  await page.waitForSelector('#mvSplash', { state: 'detached' });
  await page.evaluate(() => MV.world.openEventHall());
  await page.click('[data-event="coinrush"]');
  await page.evaluate(() => {
    const walk = MV.world.walk();
    // All coins are put under the walker, so the arena is won without steering.
    for (const coin of walk?.chests ?? []) Object.assign(coin, { x: walk?.me.x, y: walk?.me.y });
  });
  await page.click('#worldOutcome .btn.yes');
  // The second visit must end in the toast. Together with the sum below, a rise of 600 since
  // `paid`, it shows that the arena paid a single time.
  await page.evaluate(() => MV.world.openEventHall());
  await page.click('[data-event="coinrush"]');
  await page.waitForSelector('#toast >> text=Recharging. Back in 3h.');
  expect((await stored(page)).wealth - paid.wealth).toBe(600);
  expect(problems).toEqual([]);
});
