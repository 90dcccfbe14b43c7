// A ten-fighter Showdown in the built match page, on each quality tier: the start, the script of a frame, what is drawn.
import type { Page } from 'playwright-core';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startMatch, takeOverFrames } from '../tools/match-page';
import { printFigure, printTiming } from './measure';

const BUDGETS = {
  low: { scriptMs: 8, calls: 100, triangles: 150_000 },
  medium: {},
  high: { calls: 220 },
} satisfies Record<string, Budget>;
const START_BUDGET_MS = 3000;
const WARM_STARTS = 3;
/** Forty seconds of play; without a graphics card only a sample of its frames can be drawn. */
const PLAY = { frames: 2400, drawEvery: 60 };

interface Budget {
  scriptMs?: number;
  calls?: number;
  triangles?: number;
}

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    for (const [tier, budget] of Object.entries<Budget>(BUDGETS)) {
      const { page } = await openPage(browser);
      await page.goto(`${server.origin}/3d/embed.html?q=${tier}&govern=0&sound=0&autoplay&god`);
      printTiming(`${tier}: warm start to fighters that move`, await timeStarts(page), START_BUDGET_MS);
      const { work, drawing, calls, triangles } = await measureFrames(page);
      printTiming(`${tier}: script of a frame, before drawing`, work);
      printTiming(`${tier}: script of a frame, with drawing`, drawing, budget.scriptMs);
      printFigure(`${tier}: most draw calls`, against(calls, budget.calls));
      printFigure(`${tier}: most triangles`, against(triangles, budget.triangles));
      await page.close();
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

/** The first start fetches the files and is not counted. The last match is left running. */
async function timeStarts(page: Page): Promise<number[]> {
  const times: number[] = [];
  for (let start = 0; start <= WARM_STARTS; start++) {
    await page.evaluate(() => 'MV3D' in window && MV3D.abort());
    const begin = performance.now();
    await startMatch(page, sampleRequest('showdown'));
    times.push(performance.now() - begin);
    await takeOverFrames(page);
  }
  return times.slice(1);
}

function measureFrames(page: Page) {
  return page.evaluate(async ({ frames, drawEvery }) => {
    const { loop, game } = __session;
    const { stage } = game;
    const figures = { work: [] as number[], drawing: [] as number[], calls: 0, triangles: 0 };
    for (let frame = 1; frame <= frames && !__session.ended; frame++) {
      stage.hold = frame % drawEvery !== 0;
      const begin = performance.now();
      loop.frame(1 / 60);
      figures[stage.hold ? 'work' : 'drawing'].push(performance.now() - begin);
      if (stage.hold) continue;
      figures.calls = Math.max(figures.calls, stage.renderer.info.render.calls);
      figures.triangles = Math.max(figures.triangles, stage.renderer.info.render.triangles);
      // Reading a pixel waits for the software renderer, whose work would otherwise land in the next frames' time.
      const gl = stage.canvas.getContext('webgl2');
      gl?.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
      await new Promise(requestAnimationFrame);
    }
    return figures;
  }, PLAY);
}

function against(figure: number, budget?: number): string {
  return budget === undefined ? String(figure) : `${figure}  budget ${budget}`;
}
