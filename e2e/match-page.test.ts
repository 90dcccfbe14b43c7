// The match page by itself, in a real browser, driven as the app drives it.
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { keysOf } from '../src/game/core/records';
import { MATCH_MODES } from '../src/game/wire/match-modes';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { outcomeOf, playFrames, startMatch } from '../tools/match-page';
import { openGame } from './support/game';
import { BY_HAND, MANY_MATCHES, MATCH_PAGE, SMALL } from './support/quick-matches';

/** These end only when the player leaves, or when a person has done the lessons. */
const ENDLESS = ['practice', 'crates', 'tutorial'];

/**
 * The copy is made in the page, since only plain values come back to the test. Where both sources
 * have a field, the game's own hero wins.
 */
const hero = (page: Page) => page.evaluate(() => ({ ...MV3D.hero(), ...__session.game.hero }));

it('every mode starts, plays and ends without an error or a missing file', MANY_MATCHES, async () => {
  const { page, problems } = await openGame(`${MATCH_PAGE}&autoplay`, SMALL);
  // All modes run on one page, so each also has to start on what the last one left. The list of
  // problems is shared and names the first mode that added to it.
  for (const mode of keysOf(MATCH_MODES)) {
    await startMatch(page, sampleRequest(mode), BY_HAND);
    await playFrames(page, 5);
    const endless = ENDLESS.includes(mode);
    // An endless mode gets a short stretch and is then aborted. The others get 600, enough to
    // reach their end by themselves, so a quit among them is a failure.
    await playFrames(page, endless ? 10 : 600, 10);
    if (endless) await page.evaluate(() => MV3D.abort());
    const { result, error } = await outcomeOf(page);
    // Leaving out the error is enough to demand that there is none: this comparison treats an
    // undefined field as absent.
    expect({ mode: result?.mode, quit: result?.endedBy === 'quit', error, problems }).toEqual({
      mode,
      quit: endless,
      problems: [],
    });
  }
});

it('is played with keys and mouse, and with two thumbs', async () => {
  const { page, problems } = await openGame(MATCH_PAGE, { hasTouch: true, isMobile: true });
  await startMatch(page, sampleRequest('practice'), BY_HAND);
  await playFrames(page, 1.2);
  const start = await hero(page);

  const screen = await page.context().newCDPSession(page);
  // A finger's id is its place in the list, so each call must name the fingers in the same order.
  // A call without points lifts them all.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: [x: number, y: number][]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: points.map(([x, y], id) => ({ x, y, id })),
    });
  await touch('touchStart', [150, 300], [600, 330]);
  // The left thumb moves 80 to the right to walk, and the right one 80 up to aim. As y grows
  // downwards, up is an angle of -π/2.
  await touch('touchMove', [230, 300], [600, 250]);
  // The touch must have reached the reader before frames are played, or they would run without it.
  await page.waitForFunction(() => __session.reader.stickAim?.manual);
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
  // The click lies to the hero's right, and a cosine above 0.8 allows about 37 degrees to either
  // side. Two shots in all: one by thumb, one by mouse.
  expect([keyed.fires, Math.cos(keyed.aim) > 0.8]).toEqual([2, true]);
  expect(problems).toEqual([]);
});

it('plays on without models and pictures that never come, gives up a lost context, and resumes on a new one', async () => {
  const prepare = async (page: Page) => {
    await page.route('**/models/creatures/*.glb', (route) => route.fulfill({ status: 404 }));
    // The handler does nothing, so these requests neither succeed nor fail. The match must not
    // wait for them.
    await page.route('**/assets/terrain/**', () => {});
  };
  const { page } = await openGame(MATCH_PAGE, { ...SMALL, prepare });
  await startMatch(page, sampleRequest('duel'), BY_HAND);
  await playFrames(page, 2);
  expect(await page.evaluate(() => MV3D.pending())).toBe(0);

  await page.evaluate(() => __session.game.stage.renderer.forceContextLoss());
  const { error } = await outcomeOf(page);
  expect(error).toMatchObject({ name: 'Match3dFault', kind: 'context-lost' });

  // The old match is cleared away first, and the new one starts from the state that the error
  // handed over.
  await page.evaluate(() => MV3D.dispose());
  await startMatch(page, { ...sampleRequest('duel'), resume: error?.handoff?.state }, { guard: {} });
  const resumed = await page.evaluate(() => ({
    t: MV3D.snapshot()?.t,
    ...__session.game.stage.renderer.info.render,
  }));
  // Without a handed-over time the limit is NaN, and every comparison with that fails, so a
  // missing handoff can't slip through.
  expect(resumed.t).toBeGreaterThanOrEqual(error?.handoff?.t ?? Number.NaN);
  expect(resumed.triangles).toBeGreaterThan(0);
});
