/*
 * Times five moves one after another in a single page of the effects tool and prints the median,
 * 95th percentile and maximum of each, with the wall time. The page's problems come last, and the
 * site is closed even after a failure.
 */
import { openDevSite } from './dev-page';
import { openPage } from './chromium';
const site = await openDevSite();
try {
  const { page, problems } = await openPage(site.browser, { width: 500, height: 420 });
  await page.goto(`${site.origin}/tools/effects-2d/index.html`);
  await page.waitForFunction(() => window.timeMove2D);
  for (const [sp, move] of [['blazelion','super'],['voltfox','super'],['voltfox','classic'],['stonegolem','special'],['torrentdrake','super']]) {
    const t0 = Date.now();
    const t = await page.evaluate(([a, b]) => window.timeMove2D!(a as any, b as any), [sp, move]);
    const s = [...t].sort((a, b) => a - b);
    console.log(sp, move, t.length, 'median', s[s.length >> 1], 'p95', s[Math.floor(s.length * .95)], 'max', s.at(-1), 'wall', Date.now() - t0);
  }
  console.log(problems);
} finally { await site.close(); }
