// One frame of a walk while the player runs in circles: the script of the page and of its 3D view together, and the
// view's draw calls.
import type { Page } from 'playwright-core';
import type { Registry } from '../src/game/core/registry';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';

/** The page's own, for code that is sent into it. */
declare const MV: Registry;

declare global {
  var walkFrames: { ms: number[]; drawCalls: number };
}

const BUDGET = { ms: 4, drawCalls: 80 };
const FRAMES = { warming: 60, eachWay: 40 };
const WAYS = ['ArrowRight', 'ArrowDown', 'ArrowLeft', 'ArrowUp'];
const VIEWS = { flat: 'funoff=creature3d,explore3d', '3D': 'funoff=creature3d' };

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    for (const [view, switches] of Object.entries(VIEWS)) {
      const { page } = await openPage(browser);
      page.setDefaultTimeout(120_000);
      await startFrom(page, { save: 'everything' });
      await page.addInitScript(timeFrames);
      await page.goto(`${server.origin}/?r3dguard=0&${switches}#world`);
      await page.waitForSelector('#mvSplash', { state: 'detached' });
      await page.evaluate(() => MV.world.enterRegion('sunscar', (walk) => delete walk.hooks.encounter));
      await page.waitForSelector(view === '3D' ? '.mv-explore3d' : '#battle');
      const { ms, drawCalls } = await runInCircles(page);
      printTiming(`script of a walk's frame, ${view}`, ms, BUDGET.ms);
      if (view === '3D') printFigure('draw calls of a walk, at most', `${drawCalls} of ${BUDGET.drawCalls}`);
      await page.close();
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

async function runInCircles(page: Page): Promise<typeof walkFrames> {
  const frames = async (count: number) => {
    const until = (await page.evaluate(() => walkFrames.ms.length)) + count;
    await page.waitForFunction((last) => walkFrames.ms.length >= last, until, { polling: 100 });
  };
  await frames(FRAMES.warming);
  await page.evaluate(() => walkFrames.ms.splice(0));
  for (const key of WAYS) {
    await page.keyboard.down(key);
    await frames(FRAMES.eachWay);
    await page.keyboard.up(key);
  }
  return page.evaluate(() => walkFrames);
}

/** Runs in the page and in its frame. The page's own callback begins a frame, and the view's is added to it. */
function timeFrames(): void {
  const request = window.requestAnimationFrame.bind(window);
  let frameTime = 0;
  if (window === parent) globalThis.walkFrames = { ms: [], drawCalls: 0 };
  const noted: typeof walkFrames = Reflect.get(parent, 'walkFrames');
  window.requestAnimationFrame = (work) =>
    request((now) => {
      const began = performance.now();
      work(now);
      if (window === parent && now !== frameTime) noted.ms.push(0);
      frameTime = now;
      noted.ms[Math.max(0, noted.ms.length - 1)] += performance.now() - began;
      noted.drawCalls = Math.max(noted.drawCalls, Reflect.get(window, '__explore')?.info().calls ?? 0);
      // Meeting a wild creature would end the walk.
      const walk = window === parent && MV.world.walk();
      if (walk) walk.over = false;
    });
}
