// The script that the shop's aura previews cost in a frame, on a screen so tall that all thirty-one are in sight.
import { serveBuiltGame } from '../tools/built-game';
import { launchBrowser, openPage } from '../tools/chromium';
import { startFrom } from '../tools/fixed-start';
import { printFigure, printTiming } from './measure';

const SCREENS = { phone: { width: 844, height: 390 }, tall: { width: 1400, height: 3400 } };
const FRAMES = 240;
const BUDGET_MS = 4;

export async function run(): Promise<void> {
  const server = await serveBuiltGame();
  const browser = await launchBrowser();
  try {
    for (const [name, size] of Object.entries(SCREENS)) {
      const { page } = await openPage(browser, size);
      await startFrom(page, { time: '2026-12-15T12:00Z', has3dViewers: false });
      await page.goto(`${server.origin}/#shop`);
      await page.click('[data-shoptab="cosmetics"]', { timeout: 120_000 });
      await page.waitForSelector('.aura-card > canvas[width]');
      printTiming(`script of a frame, ${name}`, await page.evaluate(timeFrames, FRAMES), BUDGET_MS);
      printFigure(`previews that run, ${name}`, await page.locator('.aura-card > canvas[width]').count());
      await page.close();
    }
  } finally {
    await browser.close();
    await server.close();
  }
}

/** Runs in the page. Sums all callbacks of each frame. */
function timeFrames(count: number): Promise<number[]> {
  const request = requestAnimationFrame;
  const spent = new Map<number, number>();
  return new Promise((resolve) => {
    window.requestAnimationFrame = (work) =>
      request((now) => {
        const startedAt = performance.now();
        work(now);
        spent.set(now, (spent.get(now) ?? 0) + performance.now() - startedAt);
        if (spent.size > count) resolve([...spent.values()]);
      });
  });
}
