// Taps each button of a stop several times in a row, as hasty children do, and tells what the later taps did that the
// first one had not shown.
import type { Page } from 'playwright-core';
import { PAUSE_MS } from '../../src/base/ui/taps/judge';
import { setFields } from '../../src/game/core/records';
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
  /** Takes over the page of the stop before. */
  phone?: Phone;
}

/** A page that goes from stop to stop: a start costs more than the taps of most stops. */
export interface Phone {
  page?: Page;
  /** What a page cannot change once it has started. */
  start?: string;
}

/** After the first two, which come as fast as a finger can. By the page's clock: a slow machine taps in time, too. */
const FURTHER_TAPS_MS = [100, 350, 700];
const MATCHES = '**/3d/*.html*';
const WAIT_MS = 15_000;

export async function tapThrough(
  site: Site,
  stop: PlannedStop,
  size: Pass['sizes'][number],
  { selector, spot, tapped = new Set(), phone }: Choice = {},
): Promise<string[]> {
  const faults: string[] = [];
  const ownPhone = phone ?? {};
  const look = async () => {
    const page = await reach(ownPhone, site, stop, size);
    await page.evaluate(() => tour.holdStill());
    const wanted = [selector, spot] as const;
    return { page, targets: await page.evaluate(([...which]) => tour.findTargets(...which), wanted) };
  };
  const first = await look();
  let fresh: typeof first | undefined = first;
  const tapIt = async (key: string, taps: 'many' | 'once' = 'many') => {
    const { page, targets } = fresh ?? (await look());
    fresh = undefined;
    const target = targets.find((other) => other.key === key);
    try {
      if (target) return await tapTarget(page, target, taps);
    } catch {
      // The tap has led out of the page.
      await hangUp(ownPhone);
    }
  };
  if (selector && first.targets.length === 0) faults.push(`nothing to tap: ${selector}`);
  for (const { key, name } of first.targets) {
    if (tapped.has(key)) continue;
    tapped.add(key);
    const again = await tapIt(key);
    if (!again) continue;
    faults.push(...again.strays.map((stray) => `"${name}" is followed by ${stray}`));
    if (again.lostLater.length === 0) continue;
    // What a single tap sets off may be paid a moment later.
    const once = await tapIt(key, 'once');
    const lost = again.lostLater.filter((what) => !once?.lost.includes(what));
    if (lost.length) faults.push(`"${name}" costs ${lost.join(', ')} only when it is tapped again`);
  }
  if (!phone) await hangUp(ownPhone);
  return faults;
}

export async function hangUp(phone: Phone): Promise<void> {
  await phone.page?.close();
  phone.page = undefined;
}

/** The stop as it is for whoever comes to it for the first time. */
async function reach(
  phone: Phone,
  site: Site,
  stop: PlannedStop,
  [width, height]: Pass['sizes'][number],
): Promise<Page> {
  const start = [stop.file, stop.now, stop.switches].join(' ');
  if (phone.page && phone.start === start) {
    try {
      await phone.page.setViewportSize({ width, height });
      await phone.page.evaluate((planned) => tour.returnTo(planned), stop);
      if (stop.waitsFor) await phone.page.locator(stop.waitsFor).first().waitFor({ timeout: WAIT_MS });
      return phone.page;
    } catch {
      // Some stops can be reached only once in a page.
    }
  }
  await hangUp(phone);
  const { page } = await openPage(site.browser, { width, height, timezoneId: 'UTC' });
  setFields(phone, { page, start });
  await page.addInitScript(logTaps);
  await page.route(MATCHES, (route) => route.abort());
  await prepare(page, site, stop, {});
  await arrive(page, site, stop, {});
  await page.evaluate(() => tourLeftovers.end());
  await page.evaluate(() => tour.settle());
  return page;
}

async function tapTarget(page: Page, { x, y }: Target, count: 'many' | 'once') {
  const isOnce = count === 'once';
  await page.evaluate(() => tapLog.begin());
  const start = Date.now();
  await page.mouse.click(x, y, { clickCount: isOnce ? 1 : 2 });
  for (const delay of FURTHER_TAPS_MS) {
    await page.waitForTimeout(Math.max(0, start + delay - Date.now()));
    await page.evaluate((ms) => tapLog.moveTo(ms), delay);
    if (!isOnce) await page.mouse.click(x, y);
  }
  await page.evaluate(() => tapLog.end());
  const [taps, owned] = await page.evaluate(() => [tapLog.taps, tour.belongings()] as const);
  const [first = { owned }, second = { owned }] = taps;
  const lostSince = (before: typeof owned) => Object.keys(owned).filter((what) => owned[what] < before[what]);
  return {
    strays: taps
      .filter((tap) => isStray(tap, taps[0]))
      .map((tap) => `"${tap.name}" after ${Math.round(tap.at - taps[0].at)} ms`),
    lost: lostSince(first.owned),
    lostLater: lostSince(second.owned).filter((what) => second.owned[what] >= first.owned[what]),
  };
}

function isStray(tap: NotedTap, first: NotedTap): boolean {
  const saysTheSame = tap.readsOutChanges || withoutNumbers(tap.name) === withoutNumbers(first.name);
  const isSame = tap.isSameThing && saysTheSame;
  const goesFurtherBack = tap.isWayBack && first.isWayBack;
  // What only gives or leads on may be pressed as soon as a tap can be meant for it.
  const mayFollow = !tap.takesSomething && tap.at - first.at >= PAUSE_MS.toMeanIt;
  return tap.counts && !isSame && !goesFurtherBack && !mayFollow && tap.name !== '';
}

function withoutNumbers(name: string): string {
  return name.replace(/[\d\s.,:%+−-]+/g, '');
}
