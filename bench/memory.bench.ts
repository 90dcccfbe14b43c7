// What the game holds in memory in the lobby, in a match and after it: phones end a page that holds too much, and a
// match must give back what it took. Drawing in software costs more than a graphics card would, so compare two builds.
// The tool that drives the browser makes its page keep a copy of all it fetches: some 6 MB more after every match.
import { readFileSync } from 'node:fs';
import type { Browser, Page } from 'playwright-core';
import { keys } from '../src/game/core/keys';
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure } from './measure';

const MATCHES = 2;
const SETTLED_MS = 6000;
const CLEARED_MS = 2000;
const WAIT_LIMIT_MS = 300_000;
const NAMES: Record<string, string> = { renderer: 'pages', GPU: 'graphics' };

export async function run(): Promise<void> {
  if (process.platform !== 'linux') {
    printFigure('memory', 'is only told by Linux');
    return;
  }
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    const { page } = await openPage(browser);
    page.setDefaultTimeout(WAIT_LIMIT_MS);
    await startFrom(page);
    await page.addInitScript((key) => localStorage.setItem(key, 'high'), keys.p3dQuality);
    await page.goto(`${server.origin}/?r3dguard=0`);
    await page.waitForFunction(() => performance.getEntriesByName('mv-usable').length > 0);
    printFigure('lobby', await weigh(browser, page));
    for (let match = 1; match <= MATCHES; match++) {
      await enterMatch(page);
      printFigure(`match ${match}`, await weigh(browser, page));
      await page.evaluate(() => window.MV?.DuelApp.exitMatch());
      await page.waitForSelector('#mv3dFrame', { state: 'detached' });
      printFigure(`lobby after match ${match}`, await weigh(browser, page));
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

/** From the app's own page: a hold on the match's frame would keep its memory after it has gone. */
function enterMatch(page: Page): Promise<void> {
  return page.evaluate(async () => {
    document.getElementById('onlineBtn')?.click();
    const frame = () => document.querySelector<HTMLIFrameElement>('#mv3dFrame');
    while (!frame()?.contentWindow?.window.MV3D?.hero()?.up)
      await new Promise((resolve) => setTimeout(resolve, 100));
  });
}

/**
 * Without the browser's own program. What several processes share counts once. The browser is told that memory is short,
 * so what it merely has not cleared away yet does not count.
 */
async function weigh(browser: Browser, page: Page): Promise<string> {
  await page.waitForTimeout(SETTLED_MS);
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('HeapProfiler.collectGarbage');
  await devTools.send('Memory.simulatePressureNotification', { level: 'critical' });
  await page.waitForTimeout(CLEARED_MS);
  await devTools.detach();
  const session = await browser.newBrowserCDPSession();
  const { processInfo } = await session.send('SystemInfo.getProcessInfo');
  await session.detach();
  const megabytes = new Map<string, number>();
  for (const { type, id } of processInfo) {
    if (!(type in NAMES)) continue;
    const shares = readFileSync(`/proc/${id}/smaps_rollup`, 'utf8').matchAll(
      /^Pss_(?:Anon|Shmem):\s+(\d+)/gm,
    );
    const kilobytes = [...shares].reduce((sum, [, share]) => sum + Number(share), 0);
    megabytes.set(type, (megabytes.get(type) ?? 0) + kilobytes / 1024);
  }
  return [...megabytes].map(([type, amount]) => `${NAMES[type]} ${amount.toFixed(0)} MB`).join('  ');
}
