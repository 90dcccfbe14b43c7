// The lead creature in the lobby of the built game: it comes to life, rests when unseen, and leaves nothing behind.
import type { Frame, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { Inspection } from '../src/stage/viewers/creature/inspection';
import type { FrameSchedulerStats } from '../src/stage/viewers/runtime/frame-scheduler';
import { startFrom } from '../tools/fixed-start';
import { openGame } from './support/game';

/**
 * Both globals live in the viewer's frame, so they may be used only inside functions that are
 * evaluated there.
 */
declare const __cv: Inspection;
declare const __viewerStats: FrameSchedulerStats;

const ART = '#pcArt img';
const SMALL = { width: 560, height: 260 };
/** By the clock: animation frames are rare while shaders compile in software. */
const POLLING = { polling: 50 };

/**
 * Waits until the pedestal is laid out before it asks for the frame. A frame that vanished in
 * between gives a clear error and not a null further on.
 */
async function liveViewer(page: Page): Promise<Frame> {
  await page.waitForFunction(() => window.MV?.MVPedestal3D?._active()?.laidOut, undefined, POLLING);
  const frame = await (await page.$('.mv-pedestal3d'))?.contentFrame();
  if (!frame) throw new Error('the viewer has gone');
  return frame;
}

it('the lead creature takes over from its still, answers a tap, rests unseen and makes room for a match', async () => {
  const { page, problems } = await openGame('/?pedestal3d=https://elsewhere.example/creatureview.html', {
    ...SMALL,
    prepare: (page) => startFrom(page, { save: 'new' }),
  });
  await page.waitForSelector(`${ART}[src*=".still"]`);
  const viewer = await liveViewer(page);
  await page.waitForSelector(ART, { state: 'hidden' });
  // The address in the query names another origin, and the viewer must come from the game's own
  // all the same.
  expect(new URL(viewer.url()).origin).toBe(new URL(page.url()).origin);
  await viewer.waitForFunction(() => __viewerStats.mode === 'idle', undefined, POLLING);

  // From anybody but the parent, a message counts for nothing.
  await viewer.evaluate(() => window.postMessage({ mv3dView: 1, type: 'pause' }, '*'));
  await page.click('#pcArt');
  await viewer.waitForFunction(() => /greet|happy/.test(__cv.cur() ?? ''), undefined, POLLING);
  // A pause that had been obeyed would show here as not running.
  expect(await viewer.evaluate(() => [__cv.running(), __cv.info().triangles > 1000])).toEqual([true, true]);

  await page.evaluate(() => document.documentElement.classList.add('mv-covered'));
  await viewer.waitForFunction(() => !__cv.running(), undefined, POLLING);
  // A stopped loop must also draw nothing: the count of frames has to be the same half a second
  // later, and to grow again once the cover is gone.
  const drawn = await viewer.evaluate(() => __viewerStats.drawn);
  await page.waitForTimeout(500);
  expect(await viewer.evaluate(() => __viewerStats.drawn)).toBe(drawn);
  await page.evaluate(() => document.documentElement.classList.remove('mv-covered'));
  await viewer.waitForFunction((before) => __viewerStats.drawn > before, drawn, POLLING);

  // The context is kept on the parent because the frame is about to go. Asking a canvas again for
  // the same kind of context returns the existing one, so this is the context the viewer draws
  // with.
  await viewer.evaluate(() =>
    Reflect.set(parent, 'kept', document.querySelector('canvas')?.getContext('webgl2')),
  );
  // The number returned is that of the viewers released, here just the pedestal.
  expect(await page.evaluate(() => window.MV?.viewers?.releaseAll('match'))).toBe(1);
  expect([await page.isVisible(ART), await page.locator('.mv-pedestal3d').count()]).toEqual([true, 0]);
  // Removing the frame isn't enough; its graphics context must be given up as well.
  expect(await page.evaluate(() => Reflect.get(window, 'kept').isContextLost())).toBe(true);
  expect(problems).toEqual([]);
});

it('the still stays when the viewer fails', async () => {
  // The route is set before the page opens, so no creature model ever arrives.
  const prepare = (page: Page) =>
    Promise.all([
      startFrom(page, { save: 'new' }),
      page.route('**/models/creatures/*.glb', (route) => route.abort()),
    ]);
  const { page } = await openGame('/?nodefer=1', { ...SMALL, prepare });
  // The failure must be remembered for the session. Only then does it mean something that the
  // still is there and no frame is left.
  await page.waitForFunction(
    () => window.MV?.MVPedestal3D?.attachWhy('blazelion') === 'marked bad this session',
    undefined,
    POLLING,
  );
  await page.waitForSelector(`${ART}[src*=".still"]`);
  expect(await page.locator('.mv-pedestal3d').count()).toBe(0);
});
