// From PLAY to a match that is built and drawn. That work runs behind the intro cards, so two figures matter:
// how long it takes, and how much of it is left for the player to wait for when the cards have gone.
import type { Page } from 'playwright-core';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { prepareQuickMatches } from '../tools/lobby-page';
import { printTiming } from './measure';

interface Launch {
  builtMs: number;
  waitedMs: number;
}

const ROUNDS = 3;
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
