// A ten-fighter Showdown in the built match page, on each quality tier: the start, the script of a frame, what is drawn.
// As players get it: each match has a page of its own, so its code runs cold, and every frame is drawn.
import type { Browser, Page } from 'playwright-core';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startMatch } from '../tools/match-page';
import { leaveOutDrawing } from '../tools/undrawn';
import { printFigure, printTiming } from './measure';
import { processorTime, WORK_BEGINS, WORK_ENDS } from './processor-time';

const BUDGETS = {
  low: { worstMs: 5.5, calls: 100, triangles: 150_000 },
  medium: {},
  high: { worstMs: 7.5, calls: 220 },
} satisfies Record<string, Budget>;
const START_BUDGET_MS = 3000;
/** No single frame may take longer. */
const LONGEST_FRAME_MS = 12;
/** The same match each time. */
const PLAYS = 3;
/** Twenty seconds, from FIGHT on. */
const FRAMES = 1200;

interface Budget {
  /** What 99 of 100 frames stay under. */
  worstMs?: number;
  calls?: number;
  triangles?: number;
}

interface Play {
  startMs: number;
  frames: number[];
  collections: number[];
  calls: number;
  triangles: number;
}

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    for (const tier of ['low', 'medium', 'high'] as const) {
      const address = `${server.origin}/3d/embed.html?q=${tier}&govern=0&sound=0&autoplay&god`;
      const plays: Play[] = [];
      for (let play = 0; play < PLAYS; play++) plays.push(await playMatch(browser, address));
      print(tier, BUDGETS[tier], plays);
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

async function playMatch(browser: Browser, address: string): Promise<Play> {
  const { page } = await openPage(browser);
  await leaveOutDrawing(page);
  await page.goto(address);
  const begin = performance.now();
  await startMatch(page, sampleRequest('showdown'), { stopAtFight: true });
  const startMs = performance.now() - begin;
  let drawn = { calls: 0, triangles: 0 };
  const { marked, collections } = await processorTime(browser, page, async () => {
    drawn = await drawFrames(page);
  });
  await page.close();
  return { startMs, frames: marked, collections, ...drawn };
}

/** One frame of the match in each frame of the display, and the most that any of them draws. */
function drawFrames(page: Page): Promise<{ calls: number; triangles: number }> {
  const work = { frames: FRAMES, begins: WORK_BEGINS, ends: WORK_ENDS };
  return page.evaluate(({ frames, begins, ends }) => {
    const { loop, game } = __session;
    const { render } = game.stage.renderer.info;
    const most = { calls: 0, triangles: 0 };
    return new Promise((resolve) => {
      let left = frames;
      const draw = () => {
        performance.mark(begins);
        loop.frame(1 / 60);
        performance.mark(ends);
        most.calls = Math.max(most.calls, render.calls);
        most.triangles = Math.max(most.triangles, render.triangles);
        if (--left > 0) requestAnimationFrame(draw);
        else resolve(most);
      };
      requestAnimationFrame(draw);
    });
  }, work);
}

function print(tier: string, budget: Budget, plays: readonly Play[]): void {
  const most = (figure: (play: Play) => number) => Math.max(...plays.map(figure));
  const frames = leastOfEach(plays.map((play) => play.frames));
  printTiming(
    `${tier}: start in a new page`,
    plays.map(({ startMs }) => startMs),
    START_BUDGET_MS,
  );
  printTiming(`${tier}: script of a frame`, frames);
  if (budget.worstMs) printFigure(`${tier}:   budget of the worst 1%`, `${budget.worstMs} ms`);
  const longest = Math.max(...frames);
  printFigure(
    `${tier}:   longest frame`,
    `${longest.toFixed(1)} ms  budget ${LONGEST_FRAME_MS} ms  ${frames.indexOf(longest)} frames after FIGHT`,
  );
  printTiming(
    `${tier}: each collection of garbage`,
    plays.flatMap(({ collections }) => collections),
  );
  printFigure(
    `${tier}: most draw calls`,
    against(
      most(({ calls }) => calls),
      budget.calls,
    ),
  );
  printFigure(
    `${tier}: most triangles`,
    against(
      most(({ triangles }) => triangles),
      budget.triangles,
    ),
  );
}

/**
 * Even a thread's own time grows while other programs crowd the processor. The match is the same in each play, so what
 * a frame really costs is its shortest time; garbage is collected elsewhere each time, and is told by itself.
 */
function leastOfEach(plays: readonly (readonly number[])[]): number[] {
  return plays[0].map((_, frame) => Math.min(...plays.map((frames) => frames[frame])));
}

function against(figure: number, budget?: number): string {
  return budget === undefined ? String(figure) : `${figure}  budget ${budget}`;
}
