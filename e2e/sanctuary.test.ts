// The sanctuary by real taps: from the first visit to a second island, and back a day later to the earnings.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { HOUR_MS } from '../src/game/core/time-units';
import { collectAll } from '../src/game/meta/sanctuary/collecting';
import { islandCenter, worldBounds } from '../src/game/meta/sanctuary/islands';
import { pendingFor } from '../src/game/meta/sanctuary/production';
import { distance, type Point } from '../src/game/meta/sanctuary/shapes';
import type { Facility, Obstacle, SanctuaryMap } from '../src/game/meta/save/parts/sanctuary';
import type { SaveRecord } from '../src/game/meta/save-record';
import { FIXTURE_TIME } from '../src/game/meta/testing/fixtures';
import { zoomLimits } from '../src/rooms/sanctuary/map/camera';
import { setClock, startFrom, storedSave } from '../tools/fixed-start';
import { openGame } from './support/game';

const SIZE = { width: 844, height: 390 };
const START = Date.parse(FIXTURE_TIME);
const unlucky = () => 0.999;
/** By then it is gone. */
const WISP_MS = 25_000;

async function stored(page: Page): Promise<SaveRecord & { sancMap: SanctuaryMap }> {
  const save = await storedSave(page);
  if (!save.sancMap) return expect.fail('the sanctuary was never entered');
  return { ...save, sancMap: save.sancMap };
}

async function facility(page: Page, type: string): Promise<Facility> {
  const { sancMap } = await stored(page);
  return sancMap.facilities.find((each) => each.type === type) ?? expect.fail(`no ${type}`);
}

async function openMapAt(page: Page, now: number): Promise<void> {
  // The map that is still open must not see the new time, or it tells the news just before it goes.
  await page.goto('about:blank');
  await setClock(page, now);
  // Not by way of the tabs, which have their own news on another day.
  await page.goto('/#sanctuarymap');
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  await page.waitForSelector('[data-control="build"]');
}

/** Out to the whole world and back, which brings the HQ to the middle again. */
async function lookHome(page: Page): Promise<void> {
  await page.click('[data-control="map"]');
  await page.waitForSelector('[data-control="build"]', { state: 'detached' });
  await page.click('[data-control="map"]');
  await page.waitForSelector('[data-control="build"]');
}

/** Enter taps the middle. A finger might meet a worker there, while frames are rare and it is still on its way. */
async function openHq(page: Page): Promise<void> {
  const tapMiddle = () => page.press('.sanctuary-canvas', 'Enter');
  await tapMiddle();
  // A wisp may just be drifting by. Then that is caught.
  await page.waitForSelector('.fs', { timeout: WISP_MS }).catch(tapMiddle);
  await page.waitForSelector('.fs [data-collect]');
}

/** With a finger, whose click comes a moment after it is lifted. The camera must be where it opens, over the HQ. */
async function tapLand(page: Page, { x, y }: Point): Promise<void> {
  const hq = await facility(page, 'hq');
  const { home } = zoomLimits(SIZE.width, SIZE.height);
  await page.touchscreen.tap(SIZE.width / 2 + (x - hq.x) * home, SIZE.height / 2 + (y - hq.y) * home);
}

it('is taught, built, staffed, raised and widened by taps, and pays a day away once', async () => {
  const prepare = (page: Page) =>
    startFrom(page, {
      has3dViewers: false,
      change: (save) => Object.assign(save, { coins: 90_000, dna: 2000 }),
    });
  const { page, problems } = await openGame('/', {
    ...SIZE,
    hasTouch: true,
    reducedMotion: 'reduce',
    prepare,
  });
  await page.click('[data-tab="sanctuary"]');
  await page.click('[data-open-map]');

  // The tutorial asks for the HQ, then for a building and its place.
  const ring = (await page.locator('.sc-ring').boundingBox()) ?? expect.fail('no ring');
  await page.mouse.click(ring.x + ring.width / 2, ring.y + ring.height / 2);
  for (const place of [0, 1]) {
    await page.click(`[data-place="${place}"]`);
    await page.locator('[data-assign]').first().click();
  }
  expect((await facility(page, 'hq')).assignedUids).toHaveLength(2);
  await page.click('.fs .back');
  await page.click('[data-control="build"]');
  await page.click('[data-build="research"]');
  await page.click('[data-control="place"]');
  expect((await facility(page, 'research')).constructEnd).toBeGreaterThan(START);
  for (const step of [4, 5, 6]) await page.click(`[data-tutorial="${step}"]`);
  await page.waitForSelector('.sc-card', { state: 'detached' });

  await setClock(page, START + 5 * HOUR_MS);
  expect(await page.textContent('[data-level-card] .sub')).toBe('Research Lab is open for workers');
  await page.click('[data-cheer]');
  await lookHome(page);
  await openHq(page);
  const before = await stored(page);
  const [hq] = before.sancMap.facilities;
  await page.click('.fs [data-collect]');
  const { lastCollectMs = 0 } = await facility(page, 'hq');
  expect((await stored(page)).coins - before.coins).toBe(pendingFor(before, hq, lastCollectMs).coins);
  await page.click('[data-upgrade]');
  expect(await facility(page, 'hq')).toMatchObject({ level: 1, upgrading: true });

  await openMapAt(page, START + 6 * HOUR_MS);
  await page.click('[data-collect-earnings]');
  await page.click('[data-cheer]');
  expect(await facility(page, 'hq')).toMatchObject({ level: 2, assignedUids: hq.assignedUids });
  const wild = inTheOpen((await stored(page)).sancMap);
  await tapLand(page, wild);
  await page.click('[data-action="clear"]');
  await setClock(page, START + 11 * HOUR_MS);
  await expect
    .poll(async () => (await stored(page)).sancMap.obstacles.find(({ id }) => id === wild.id)?.cleared)
    .toBe(true);

  const { coins } = await stored(page);
  await page.click('[data-control="map"]');
  // The world shows with the next frame, and frames are rare on a busy machine.
  await page.waitForSelector('[data-control="build"]', { state: 'detached' });
  await tapInOverview(page, islandCenter('fire'));
  await page.click('[data-control="unlock"]');
  await page.click('[data-action="buy-island"]');
  await page.click('[data-action="explore"]');
  const bought = await stored(page);
  expect([bought.coins - coins, bought.sancMap.islands.fire?.owned]).toEqual([-40_000, true]);

  await openMapAt(page, START + 35 * HOUR_MS);
  await page.click('[data-collect-earnings]');
  const paid = await stored(page);
  const visitedAt = paid.sanctuary?.lastVisitMs ?? 0;
  const earned = collectAll(structuredClone(bought), visitedAt, unlucky);
  expect(paid.coins - bought.coins).toBe(earned.ok && earned.totals.coins);
  expect(paid.coins).toBeGreaterThan(bought.coins);
  await openMapAt(page, START + 35 * HOUR_MS);
  expect((await stored(page)).coins).toBe(paid.coins);
  expect(problems).toEqual([]);
});

/** In sight, and farthest from all buildings and those who walk round them. */
function inTheOpen({ obstacles, facilities }: SanctuaryMap): Obstacle {
  const [hq] = facilities;
  const room = (spot: Point) => Math.min(...facilities.map((each) => distance(each, spot)));
  const inSight = obstacles.filter(({ x, y }) => Math.abs(x - hq.x) < 550 && Math.abs(y - hq.y) < 230);
  return inSight.sort((first, second) => room(second) - room(first))[0] ?? expect.fail('nothing grows here');
}

async function tapInOverview(page: Page, { x, y }: Point): Promise<void> {
  const { x0, y0, x1, y1 } = worldBounds();
  const { smallest } = zoomLimits(SIZE.width, SIZE.height);
  const band = 64 * Math.min(1.5, SIZE.height / 360);
  const middle = { x: (x0 + x1) / 2, y: (y0 + y1) / 2 };
  await page.mouse.click(
    SIZE.width / 2 + (x - middle.x) * smallest,
    SIZE.height / 2 + band / 2 + (y - middle.y) * smallest,
  );
}
