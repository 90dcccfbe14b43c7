// Taps each button of a stop several times in a row, as hasty children do, and tells what the later taps did that the
// first one had not shown.
import type { Page } from 'playwright-core';
import { openPage } from '../chromium';
import type { PlannedStop } from './in-page';
import type { Site } from './site';
import { logTaps, type NotedTap } from './tap-log';
import type { Target } from './targets';
import { arrive, type Pass, prepare } from './walk';

interface Choice {
  /** Else all controls. */
  selector?: string;
  /** Else the middle. */
  spot?: { across: number; down: number };
  /** What was tapped already is left out, and what is tapped now is added. */
  tapped?: Set<string>;
}

/** After the first two, which come as fast as a finger can. By the page's clock: a slow machine taps in time, too. */
const FURTHER_TAPS_MS = [100, 350, 700];
const MATCHES = '**/3d/*.html*';

export async function tapThrough(
  site: Site,
  stop: PlannedStop,
  size: Pass['sizes'][number],
  { selector, spot, tapped = new Set() }: Choice = {},
): Promise<string[]> {
  const faults: string[] = [];
  let page = await openStop(site, stop, size);
  const targets = await page.evaluate(([...wanted]) => tour.findTargets(...wanted), [
    selector,
    spot,
  ] as const);
  if (selector && targets.length === 0) faults.push(`nothing to tap: ${selector}`);
  for (const target of targets) {
    if (tapped.has(target.key)) continue;
    tapped.add(target.key);
    try {
      faults.push(...(await tapAgainAndAgain(page, target)));
      await page.evaluate((planned) => tour.returnTo(planned), stop);
    } catch {
      // The tap has led out of the page.
      await page.close();
      page = await openStop(site, stop, size);
    }
  }
  await page.close();
  return faults;
}

async function openStop(
  site: Site,
  stop: PlannedStop,
  [width, height]: Pass['sizes'][number],
): Promise<Page> {
  const { page } = await openPage(site.browser, { width, height, timezoneId: 'UTC' });
  await page.addInitScript(logTaps);
  await page.route(MATCHES, (route) => route.abort());
  await prepare(page, site, stop, {});
  await arrive(page, site, stop, {});
  await page.evaluate(() => tour.settle());
  return page;
}

async function tapAgainAndAgain(page: Page, { name, x, y }: Target): Promise<string[]> {
  await page.evaluate(() => tapLog.begin());
  const start = Date.now();
  await page.mouse.dblclick(x, y);
  for (const delay of FURTHER_TAPS_MS) {
    await page.waitForTimeout(Math.max(0, start + delay - Date.now()));
    await page.evaluate((ms) => tapLog.moveTo(ms), delay);
    await page.mouse.click(x, y);
  }
  await page.evaluate(() => tapLog.end());
  const [taps, owned] = await page.evaluate(() => [tapLog.taps, tour.belongings()] as const);
  const [first, second = { owned }] = taps;
  const strays = taps.filter((tap) => isStray(tap, first));
  const lost = Object.keys(owned).filter(
    (what) => owned[what] < second.owned[what] && second.owned[what] >= first.owned[what],
  );
  return [
    ...strays.map(
      (tap) => `"${name}" is followed by "${tap.name}" after ${Math.round(tap.at - first.at)} ms`,
    ),
    ...(lost.length ? [`"${name}" costs ${lost.join(', ')} only when it is tapped again`] : []),
  ];
}

function isStray(tap: NotedTap, first: NotedTap): boolean {
  const isSame = tap.isSameThing && withoutNumbers(tap.name) === withoutNumbers(first.name);
  const goesFurtherBack = tap.isWayBack && first.isWayBack;
  return tap.counts && !isSame && !goesFurtherBack && tap.name !== '';
}

function withoutNumbers(name: string): string {
  return name.replace(/[\d\s.,:%+−-]+/g, '');
}
