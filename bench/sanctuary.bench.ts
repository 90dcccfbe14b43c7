// The finished sanctuary while the player drags it about: the script of a frame, of the map and its 3D view together,
// and the view's draw calls. Then what an upgrade costs, and how often the view draws when nobody touches it.
import type { Frame, Page } from 'playwright-core';
import { buildWholeSanctuary } from '../src/game/meta/testing/sanctuary';
import type { SanctuaryScene } from '../src/stage/viewers/protocol/sanctuary';
import type { FrameSchedulerStats } from '../src/stage/viewers/runtime/frame-scheduler';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';

/** The view's own, for code that is sent into it. */
declare const __viewerStats: FrameSchedulerStats;

declare global {
  var sanctuaryFrames: { ms: number[]; drawCalls: number; longestTask: number; scene?: SanctuaryScene };
}

const BUDGET = { ms: 6, drawCalls: 250, longestTask: 50 };
const SETTLING_MS = 15_000;
const DRAG = { steps: 25, reach: 260 };
const CHANGE_MS = 6000;
const IDLE_MS = 5000;

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    const { page } = await openPage(browser);
    page.setDefaultTimeout(120_000);
    await startFrom(page, { save: 'everything', change: (save, now) => void buildWholeSanctuary(save, now) });
    await page.addInitScript(timeFrames);
    await page.goto(`${server.origin}/?r3dguard=0&funoff=creature3d,egg3d,emblem3d#sanctuarymap`);
    await page.waitForSelector('#mvSplash', { state: 'detached' });
    await page.waitForSelector('.mv-sanc3d');
    await page.waitForTimeout(SETTLING_MS);
    const view = page.frames().find((frame) => frame.url().includes('sanctview'));
    if (!view) throw new Error('the 3D view has gone');
    await dragAbout(page);
    const { ms, drawCalls } = await page.evaluate(() => sanctuaryFrames);
    printTiming('script of a frame of the dragged sanctuary', ms, BUDGET.ms);
    printFigure('draw calls of the sanctuary, at most', `${drawCalls} of ${BUDGET.drawCalls}`);
    const longest = await upgradeOne(page);
    printFigure('longest task after an upgrade', `${Math.round(longest)} of ${BUDGET.longestTask} ms`);
    printFigure('frames a second of the idle sanctuary', await idleRate(view));
  } finally {
    await browser.close();
    await server.close();
  }
}

async function dragAbout(page: Page): Promise<void> {
  const middle = { x: 422, y: 170 };
  await page.evaluate(() => sanctuaryFrames.ms.splice(0));
  for (const way of [1, -1, 1]) {
    await page.mouse.move(middle.x, middle.y);
    await page.mouse.down();
    for (let step = 1; step <= DRAG.steps; step++) {
      const aside = (way * DRAG.reach * step) / DRAG.steps;
      await page.mouse.move(middle.x + aside, middle.y + aside / 4);
      await page.evaluate(() => new Promise(requestAnimationFrame));
    }
    await page.mouse.up();
  }
}

/** Tells the view what its host would tell it, and listens for long tasks. */
async function upgradeOne(page: Page): Promise<number> {
  await page.evaluate(() => {
    sanctuaryFrames.longestTask = 0;
    const { scene } = sanctuaryFrames;
    const view = document.querySelector<HTMLIFrameElement>('.mv-sanct3d')?.contentWindow;
    if (!scene || !view) throw new Error('the view has heard no scene');
    const facilities = scene.facilities.map((each) => (each.type === 'habitat' ? { ...each, lvl: 5 } : each));
    view.postMessage({ ...scene, facilities }, location.origin);
  });
  await page.waitForTimeout(CHANGE_MS);
  return page.evaluate(() => sanctuaryFrames.longestTask);
}

async function idleRate(view: Frame): Promise<number> {
  const drawn = () => view.evaluate(() => __viewerStats.drawn);
  const before = await drawn();
  await view.waitForTimeout(IDLE_MS);
  return Math.round(((await drawn()) - before) / (IDLE_MS / 1000));
}

/** Runs in the page and in its frame. The page's own callback begins a frame, and the view's is added to it. */
function timeFrames(): void {
  const request = window.requestAnimationFrame.bind(window);
  let frameTime = 0;
  if (window === parent) globalThis.sanctuaryFrames = { ms: [], drawCalls: 0, longestTask: 0 };
  const noted: typeof sanctuaryFrames = Reflect.get(parent, 'sanctuaryFrames');
  window.addEventListener('message', ({ data }) => {
    if (data?.type === 'scene') noted.scene = data;
  });
  new PerformanceObserver((list) => {
    for (const { duration } of list.getEntries()) noted.longestTask = Math.max(noted.longestTask, duration);
  }).observe({ type: 'longtask' });
  window.requestAnimationFrame = (work) =>
    request((now) => {
      const began = performance.now();
      work(now);
      if (window === parent && now !== frameTime) noted.ms.push(0);
      frameTime = now;
      noted.ms[Math.max(0, noted.ms.length - 1)] += performance.now() - began;
      noted.drawCalls = Math.max(noted.drawCalls, Reflect.get(window, '__sanct')?.info().calls ?? 0);
    });
}
