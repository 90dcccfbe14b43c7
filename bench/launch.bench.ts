// From PLAY to a match that is built and drawn. That work runs behind the intro cards, so two figures matter:
// how long it takes, and how much of it is left for the player to wait for when the cards have gone.
// Then what a start costs the thread that the cards move in, and for how long it stops them at most. Both are processor
// time: on a phone they take some five times as long.
import type { Browser, Page } from 'playwright-core';
import type { QualityTier } from '../src/stage/kit3d/quality/tiers';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { prepareQuickMatches } from '../tools/lobby-page';
import { startMatch } from '../tools/match-page';
import { leaveOutDrawing } from '../tools/undrawn';
import { printFigure, printTiming, summarize } from './measure';
import { processorTime } from './processor-time';

interface Launch {
  builtMs: number;
  waitedMs: number;
}

interface Start {
  workMs: number;
  longestStopMs: number;
}

const ROUNDS = 3;
const STARTS = 5;
/** The least of several on a quiet desktop, when the arena was still built in one go. */
const IN_ONE_GO = {
  low: { workMs: 2308, longestStopMs: 1034 },
  high: { workMs: 3016, longestStopMs: 1317 },
} satisfies Partial<Record<QualityTier, Start>>;
const BUDGET_MS = { cold: 5000, warm: 2500 };
const WAIT_LIMIT_MS = 120_000;

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const launches: Record<keyof typeof BUDGET_MS, Launch[]> = { cold: [], warm: [] };
  try {
    for (let round = 0; round < ROUNDS; round++) {
      // A new browser has neither files nor shaders in its caches.
      const browser = await launchBrowser();
      try {
        const { page } = await openPage(browser);
        page.setDefaultTimeout(WAIT_LIMIT_MS);
        await startFrom(page, { save: 'new' });
        await prepareQuickMatches(page);
        await page.goto(`${server.origin}/?r3dguard=0`);
        launches.cold.push(await timeLaunch(page));
        launches.warm.push(await timeLaunch(page));
      } finally {
        await browser.close();
      }
    }
    const browser = await launchBrowser();
    for (const tier of ['low', 'high'] as const) {
      const starts: Start[] = [];
      for (let start = 0; start < STARTS; start++)
        starts.push(await measureStart(browser, server.origin, tier));
      printStarts(tier, starts);
    }
    await browser.close();
  } finally {
    await server.close();
  }
  for (const cache of ['cold', 'warm'] as const) {
    const samples = (figure: keyof Launch) => launches[cache].map((launch) => launch[figure]);
    printTiming(`PLAY to a built match, ${cache}`, samples('builtMs'));
    printTiming(`PLAY to the count, intro apart, ${cache}`, samples('waitedMs'), BUDGET_MS[cache]);
  }
}

async function timeLaunch(page: Page): Promise<Launch> {
  await page.waitForFunction(() => performance.getEntriesByName('mv-usable').length > 0);
  return page.evaluate(async (limitMs) => {
    const giveUpAt = performance.now() + limitMs;
    const when = async (isMet: () => unknown) => {
      while (!isMet()) {
        if (performance.now() > giveUpAt) throw new Error('the match did not start');
        await new Promise((resolve) => setTimeout(resolve, 10));
      }
      return performance.now();
    };
    const frame = () => document.querySelector<HTMLIFrameElement>('#mv3dFrame');
    const pressedAt = performance.now();
    document.getElementById('onlineBtn')?.click();
    const [introBegan, introEnded, built, shown] = await Promise.all([
      when(() => window.MV?.match3d?.earlyOn()),
      when(() => window.MV?.match3d?.busy()),
      when(() => frame()?.contentWindow?.window.MV3D?.ready()),
      when(() => window.MV?.match3d?.covers()),
    ]);
    window.MV?.DuelApp.exitMatch();
    return { builtMs: built - pressedAt, waitedMs: shown - pressedAt - (introEnded - introBegan) };
  }, WAIT_LIMIT_MS);
}

/** From opening the match page to FIGHT. */
async function measureStart(browser: Browser, origin: string, tier: QualityTier): Promise<Start> {
  const { page } = await openPage(browser);
  await leaveOutDrawing(page);
  const { all } = await processorTime(browser, page, async () => {
    await page.goto(`${origin}/3d/embed.html?q=${tier}&govern=0&sound=0`);
    await startMatch(page, sampleRequest('showdown'), { stopAtFight: true });
  });
  await page.close();
  return { workMs: all.reduce((sum, ms) => sum + ms, 0), longestStopMs: Math.max(...all) };
}

function printStarts(tier: keyof typeof IN_ONE_GO, starts: readonly Start[]): void {
  const print = (label: string, figure: keyof Start) => {
    const samples = starts.map((start) => start[figure]);
    const [least, median] = [Math.min(...samples), summarize(samples).median].map(Math.round);
    const before = IN_ONE_GO[tier][figure];
    printFigure(`${tier}: ${label}`, `least ${least} ms  median ${median} ms  built in one go ${before} ms`);
  };
  print('thread time of a start', 'workMs');
  print('longest stop of a start', 'longestStopMs');
}
