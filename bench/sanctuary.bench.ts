// The finished sanctuary while the player drags it about: the script of a frame, of the map and its 3D view together,
// and the view's draw calls. Then what an upgrade costs, and how often the view draws when nothing moves.
// Drawing itself is left out: without a graphics card it would take all the time and say nothing about the script.

import type { Browser, Frame, Page } from 'playwright-core';
import { FIXTURE_TIME, FIXTURES } from '../src/game/meta/testing/fixtures';
import { buildWholeSanctuary } from '../src/game/meta/testing/sanctuary';
import { sanctuaryScene } from '../src/stage/viewers/host/sanctuary-scene';
import type { SanctuaryScene } from '../src/stage/viewers/protocol/sanctuary';
import type { FrameSchedulerStats } from '../src/stage/viewers/runtime/frame-scheduler';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';
import { processorTime } from './processor-time';

/** The view's own, for code that is sent into it. */
declare const __viewerStats: FrameSchedulerStats;
declare const __sanct: { info(): { calls: number; geometries: number } };

const BUDGET = { ms: 6, drawCalls: 250, longestTask: 50, idleRate: 20 };
const SETTLED = { everyMs: 1500, looks: 4 };
const DRAG = { steps: 25, reach: 260, from: { x: 422, y: 170 } };
const IDLE_MS = 5000;
/** So long the host waits for the view's first picture, which a busy machine may exceed. */
const HOST_PATIENCE_MS = 25_000;

interface OpenSanctuary {
  page: Page;
  view: Frame;
}

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    const busy = await openSanctuary(browser, server.origin, true);
    let drawCalls = 0;
    const dragged = await processorTime(browser, busy.page, async () => {
      drawCalls = await dragAbout(busy);
    });
    printTiming('script of a frame of the dragged sanctuary', dragged.frames, BUDGET.ms);
    printFigure('draw calls of the sanctuary, at most', `${drawCalls} of ${BUDGET.drawCalls}`);
    await tellView(busy.page, sceneWith(5));
    await settled(busy.view);
    const upgraded = await processorTime(browser, busy.page, async () => {
      await tellView(busy.page, sceneWith(6));
      await settled(busy.view);
    });
    const longest = Math.round(Math.max(...upgraded.tasks));
    printFigure('longest task after an upgrade', `${longest} of ${BUDGET.longestTask} ms`);
    await busy.page.close();
    const idle = await openSanctuary(browser, server.origin, false);
    printFigure(
      'frames a second of the idle sanctuary',
      `${await idleRate(idle.view)} of ${BUDGET.idleRate}`,
    );
  } finally {
    await browser.close();
    await server.close();
  }
}

/** Creatures at work keep the view busy, so an idle one has none. */
async function openSanctuary(browser: Browser, origin: string, hasWorkers: boolean): Promise<OpenSanctuary> {
  const { page } = await openPage(browser);
  page.setDefaultTimeout(120_000);
  await startFrom(page, {
    save: 'everything',
    change(save, now) {
      const { facilities } = buildWholeSanctuary(save, now);
      if (!hasWorkers) for (const facility of facilities) facility.assignedUids = [];
    },
  });
  await page.addInitScript(leaveOutDrawing);
  await page.addInitScript(bePatient, HOST_PATIENCE_MS);
  await page.goto(`${origin}/?r3dguard=0&funoff=creature3d,egg3d,emblem3d#sanctuarymap`);
  await page.waitForSelector('#mvSplash', { state: 'detached' });
  await page.waitForSelector('.mv-sanc3d');
  const view = page.frames().find((frame) => frame.url().includes('sanctview'));
  if (!view) throw new Error('the 3D view has gone');
  await settled(view);
  return { page, view };
}

/** Waits until the view has built all that it was told. */
async function settled(view: Frame): Promise<void> {
  let known = -1;
  for (let same = 0; same < SETTLED.looks; ) {
    await view.waitForTimeout(SETTLED.everyMs);
    const { geometries } = await view.evaluate(() => __sanct.info());
    same = geometries === known ? same + 1 : 0;
    known = geometries;
  }
}

/** Tells the most draw calls of a frame. */
async function dragAbout({ page, view }: OpenSanctuary): Promise<number> {
  const { steps, reach, from } = DRAG;
  let most = 0;
  for (const way of [1, -1, 1]) {
    await page.mouse.move(from.x, from.y);
    await page.mouse.down();
    for (let step = 1; step <= steps; step++) {
      const aside = (way * reach * step) / steps;
      await page.mouse.move(from.x + aside, from.y + aside / 4);
      await page.evaluate(() => new Promise(requestAnimationFrame));
      most = Math.max(most, await view.evaluate(() => __sanct.info().calls));
    }
    await page.mouse.up();
  }
  return most;
}

/** What the host would tell of the finished sanctuary, its first habitat at this level. */
function sceneWith(level: number): SanctuaryScene {
  const now = Date.parse(FIXTURE_TIME);
  const map = buildWholeSanctuary(FIXTURES.everything(now), now);
  const habitat = map.facilities.find(({ type }) => type === 'habitat');
  if (habitat) habitat.level = level;
  return sanctuaryScene(map, { now, tier: 'high' });
}

async function tellView(page: Page, scene: SanctuaryScene): Promise<void> {
  await page.evaluate((fields) => {
    const view = document.querySelector<HTMLIFrameElement>('.mv-sanct3d')?.contentWindow;
    view?.postMessage({ mv3dView: 1, kind: 'sanct', type: 'scene', ...fields }, location.origin);
  }, scene);
}

async function idleRate(view: Frame): Promise<number> {
  const drawn = () => view.evaluate(() => __viewerStats.drawn);
  const before = await drawn();
  await view.waitForTimeout(IDLE_MS);
  return Math.round(((await drawn()) - before) / (IDLE_MS / 1000));
}

function leaveOutDrawing(): void {
  const nothing = () => {};
  const { prototype } = WebGL2RenderingContext;
  prototype.drawElements = nothing;
  prototype.drawArrays = nothing;
  prototype.drawElementsInstanced = nothing;
  prototype.drawArraysInstanced = nothing;
}

function bePatient(limitMs: number): void {
  const start = window.setTimeout.bind(window);
  const patient = (work: TimerHandler, ms?: number) => start(work, ms === limitMs ? 10 * limitMs : ms);
  Reflect.set(window, 'setTimeout', patient);
}
