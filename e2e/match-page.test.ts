// The match page by itself, in a real browser, driven as the app drives it.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { keysOf } from '../src/game/core/records';
import { MATCH_MODES } from '../src/game/wire/match-modes';
import { sampleRequest } from '../src/stage/match3d/runtime/testing/sample-matches';
import { outcomeOf, playFrames, startMatch } from '../tools/match-page';
import { openGame } from './support/game';

const PAGE = '/3d/embed.html?q=low&govern=0&sound=0';
const SMALL = { width: 560, height: 260 };
const BY_HAND = { guard: {}, byHand: true };
/** Every match compiles its shaders anew, in software. */
const MANY_MATCHES = { timeout: 900_000 };
/** These end only when the player leaves, or when a person has done the lessons. */
const ENDLESS = ['practice', 'crates', 'tutorial'];

const hero = (page: Page) => page.evaluate(() => ({ ...MV3D.hero(), ...__session.game.hero }));

it('every mode starts, plays and ends without an error or a missing file', MANY_MATCHES, async () => {
  const { page, problems } = await openGame(`${PAGE}&autoplay`, SMALL);
  for (const mode of keysOf(MATCH_MODES)) {
    await startMatch(page, sampleRequest(mode), BY_HAND);
    await playFrames(page, 5);
    const endless = ENDLESS.includes(mode);
    await playFrames(page, endless ? 10 : 600, 10);
    if (endless) await page.evaluate(() => MV3D.abort());
    const { result, error } = await outcomeOf(page);
    expect({ mode: result?.mode, quit: result?.endedBy === 'quit', error, problems }).toEqual({
      mode,
      quit: endless,
      problems: [],
    });
  }
});

it('is played with keys and mouse, and with two thumbs', async () => {
  const { page, problems } = await openGame(PAGE, { hasTouch: true, isMobile: true });
  await startMatch(page, sampleRequest('practice'), BY_HAND);
  await playFrames(page, 1.2);
  const start = await hero(page);

  const screen = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: [x: number, y: number][]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: points.map(([x, y], id) => ({ x, y, id })),
    });
  await touch('touchStart', [150, 300], [600, 330]);
  await touch('touchMove', [230, 300], [600, 250]);
  await page.waitForFunction(() => __session.ic.stickAim?.manual);
  await playFrames(page, 0.3);
  await touch('touchEnd');
  await playFrames(page, 0.3);
  const touched = await hero(page);
  expect(touched.x).toBeGreaterThan(start.x + 20);
  expect([touched.fires, touched.aim]).toEqual([1, expect.closeTo(-Math.PI / 2, 1)]);

  await playFrames(page, 1);
  await page.keyboard.down('a');
  await playFrames(page, 0.5);
  await page.keyboard.up('a');
  expect((await hero(page)).x).toBeLessThan(touched.x - 20);
  await page.mouse.click(830, 130);
  await playFrames(page, 0.3);
  const keyed = await hero(page);
  expect([keyed.fires, Math.cos(keyed.aim) > 0.8]).toEqual([2, true]);
  expect(problems).toEqual([]);
});

it('twenty matches leave no more behind than two', MANY_MATCHES, async () => {
  const { page, problems } = await openGame(`${PAGE}&autoplay`, SMALL);
  const devTools = await page.context().newCDPSession(page);
  const playAndWeigh = async (matches: number) => {
    for (let match = 0; match < matches; match++) {
      await startMatch(page, sampleRequest('quickmatch'), BY_HAND);
      await playFrames(page, 4, 10);
      await page.evaluate(() => MV3D.abort());
    }
    await devTools.send('HeapProfiler.collectGarbage');
    const { jsEventListeners, nodes } = await devTools.send('Memory.getDOMCounters');
    const { usedSize } = await devTools.send('Runtime.getHeapUsage');
    const { textures, geometries } = await page.evaluate(() => MV3D.info());
    return { textures, geometries, jsEventListeners, nodes, usedSize };
  };
  const early = await playAndWeigh(2);
  const late = await playAndWeigh(18);
  for (const count of ['textures', 'geometries', 'jsEventListeners', 'nodes'] as const) {
    expect(late[count], count).toBeLessThanOrEqual(early[count]);
  }
  // Code that has been optimised meanwhile lives on the heap too.
  expect(late.usedSize).toBeLessThan(early.usedSize * 1.25);
  expect(problems).toEqual([]);
});

it('plays on with sprites for missing models, gives up a lost context, and resumes on a new one', async () => {
  const prepare = (page: Page) =>
    page.route('**/models/creatures/*.glb', (route) => route.fulfill({ status: 404 }));
  const { page } = await openGame(PAGE, { ...SMALL, prepare });
  await startMatch(page, sampleRequest('duel'), { guard: {} });
  await playFrames(page, 2);
  expect(await page.evaluate(() => MV3D.pending())).toBe(0);

  await page.evaluate(() => __session.game.stage.renderer.forceContextLoss());
  const { error } = await outcomeOf(page);
  expect(error).toMatchObject({ name: 'Match3dFault', kind: 'context-lost' });

  await page.evaluate(() => MV3D.dispose());
  await startMatch(page, { ...sampleRequest('duel'), resume: error?.handoff?.state }, { guard: {} });
  const resumed = await page.evaluate(() => ({
    t: MV3D.snapshot()?.t,
    ...__session.game.stage.renderer.info.render,
  }));
  expect(resumed.t).toBeGreaterThanOrEqual(error?.handoff?.t ?? Number.NaN);
  expect(resumed.triangles).toBeGreaterThan(0);
});
