// A ten-fighter Showdown in the built match page, on each quality tier: the start, the script of a frame, what is drawn.
// As players get it: each match has a page of its own, so its code runs cold, and every frame is drawn.
import type { Browser, Page } from 'playwright-core';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startMatch } from '../tools/match-page';
import { leaveOutDrawing } from '../tools/undrawn';
import { printFigure, printTiming } from './measure';
import { processorTime } from './processor-time';

const BUDGETS = {
  low: { worstMs: 5.5, calls: 100, triangles: 150_000 },
  medium: {},
  high: { worstMs: 7.5, calls: 220 },
} satisfies Record<string, Budget>;
const START_BUDGET_MS = 3000;
/** No single frame may take longer. */
const LONGEST_FRAME_MS = 12;
const MATCHES = 3;
/** Thirty seconds, from FIGHT on. */
const FRAMES = 1800;

interface Budget {
  /** What 99 of 100 frames stay under. */
  worstMs?: number;
  calls?: number;
  triangles?: number;
}

interface Match {
  startMs: number;
  frames: number[];
  calls: number;
  triangles: number;
}

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    for (const tier of ['low', 'medium', 'high'] as const) {
      const { page } = await openPage(browser);
      await leaveOutDrawing(page);
      const address = `${server.origin}/3d/embed.html?q=${tier}&govern=0&sound=0&autoplay&god`;
      const matches: Match[] = [];
      // The first match fetches the files and is not counted.
      for (let match = 0; match <= MATCHES; match++) matches.push(await playMatch(browser, page, address));
      print(tier, BUDGETS[tier], matches.slice(1));
      await page.close();
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

async function playMatch(browser: Browser, page: Page, address: string): Promise<Match> {
  await page.goto(address);
  const begin = performance.now();
  await startMatch(page, sampleRequest('showdown'), { stopAtFight: true });
  const startMs = performance.now() - begin;
  let drawn = { calls: 0, triangles: 0 };
  const { frames } = await processorTime(browser, page, async () => {
    drawn = await drawFrames(page);
  });
  return { startMs, frames, ...drawn };
}

/** One frame of the match in each frame of the display, and the most that any of them draws. */
function drawFrames(page: Page): Promise<{ calls: number; triangles: number }> {
  return page.evaluate((frames) => {
    const { loop, game } = __session;
    const { render } = game.stage.renderer.info;
    const most = { calls: 0, triangles: 0 };
    return new Promise((resolve) => {
      let left = frames;
      const draw = () => {
        loop.frame(1 / 60);
        most.calls = Math.max(most.calls, render.calls);
        most.triangles = Math.max(most.triangles, render.triangles);
        if (--left > 0 && !__session.ended) requestAnimationFrame(draw);
        else resolve(most);
      };
      requestAnimationFrame(draw);
    });
  }, FRAMES);
}

function print(tier: string, budget: Budget, matches: readonly Match[]): void {
  const frames = matches.flatMap((match) => match.frames);
  const most = (figure: (match: Match) => number) => Math.max(...matches.map(figure));
  printTiming(
    `${tier}: start, in a page just loaded`,
    matches.map(({ startMs }) => startMs),
    START_BUDGET_MS,
  );
  printTiming(`${tier}: script of a frame, thread time`, frames);
  if (budget.worstMs) printFigure(`${tier}:   budget of the worst 1 %`, `${budget.worstMs} ms`);
  const longest = matches.map((match) => Math.max(...match.frames).toFixed(1)).join(', ');
  printFigure(`${tier}:   longest frame of each match`, `${longest} ms  budget ${LONGEST_FRAME_MS} ms`);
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

function against(figure: number, budget?: number): string {
  return budget === undefined ? String(figure) : `${figure}  budget ${budget}`;
}
