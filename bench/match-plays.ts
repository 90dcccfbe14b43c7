// Plays a match in the built match page and measures each of its frames.
import type { Browser, Page } from 'playwright-core';
import type { MatchRequest } from '../src/game/wire/match-request';
import type { QualityTier } from '../src/stage/kit3d/quality/tiers';
import { openPage } from '../tools/chromium';
import { playFrames, startMatch } from '../tools/match-page';
import { leaveOutDrawing } from '../tools/undrawn';
import { processorTime, WORK_BEGINS, WORK_ENDS } from './processor-time';

interface MeasuredMatch {
  tier: QualityTier;
  request: MatchRequest;
  /** How many are played, from FIGHT on. */
  frames: number;
}

export interface Play {
  startMs: number;
  /** Milliseconds of script. */
  frames: number[];
  /** Milliseconds of each collection of garbage. */
  collections: number[];
  /** The most that any frame draws. */
  calls: number;
  triangles: number;
}

/** As players get it: each match has a page of its own, so its code runs cold, and every frame is drawn. */
export async function playMatch(browser: Browser, origin: string, match: MeasuredMatch): Promise<Play> {
  const { page } = await openPage(browser);
  await leaveOutDrawing(page);
  await page.goto(`${origin}/3d/embed.html?q=${match.tier}&govern=0&sound=0&autoplay&god`);
  const begin = performance.now();
  await startMatch(page, match.request, { stopAtFight: true });
  const startMs = performance.now() - begin;
  let drawn = { calls: 0, triangles: 0 };
  const { marked, collections } = await processorTime(browser, page, async () => {
    drawn = await drawFrames(page, match.frames);
  });
  await page.close();
  return { startMs, frames: marked, collections, ...drawn };
}

/** Milliseconds of a whole frame at the end of each of `seconds`: its drawing waits until the last pixel is there. */
export async function drawMatch(
  browser: Browser,
  origin: string,
  { tier, request }: Pick<MeasuredMatch, 'tier' | 'request'>,
  seconds: number,
): Promise<number[]> {
  const { page } = await openPage(browser);
  await page.goto(`${origin}/3d/embed.html?q=${tier}&govern=0&sound=0&autoplay&god`);
  await startMatch(page, request, { stopAtFight: true });
  const times: number[] = [];
  for (let second = 0; second < seconds; second++) {
    await playFrames(page, 1);
    times.push(await page.evaluate(timeDrawnFrame));
  }
  await page.close();
  return times;
}

/** Runs in the page. */
function timeDrawnFrame(): number {
  const { loop, game } = __session;
  const began = performance.now();
  loop.frame(1 / 30);
  const gl = game.stage.renderer.getContext?.();
  gl?.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  return performance.now() - began;
}

/** One frame of the match in each frame of the display, and the most that any of them draws. */
function drawFrames(page: Page, frames: number): Promise<{ calls: number; triangles: number }> {
  const work = { frames, begins: WORK_BEGINS, ends: WORK_ENDS };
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

/**
 * Even a thread's own time grows while other programs crowd the processor. The match is the same in each play, so what
 * a frame really costs is its shortest time; garbage is collected elsewhere each time, and is told by itself.
 */
export function leastOfEach(plays: readonly (readonly number[])[]): number[] {
  return plays[0].map((_, frame) => Math.min(...plays.map((frames) => frames[frame])));
}
