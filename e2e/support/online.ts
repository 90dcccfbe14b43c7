// Several devices in one browser, for journeys through online play. A machine that draws in software stalls for longer
// than online play forgives, so each device's clock stands still until the journey lets it run.
import type { Browser, Page } from 'playwright-core';
import { inject, onTestFinished } from 'vitest';
import type { Backend } from '../../src/base/backend';
import { playerAt } from '../../src/base/backend/testing/players';
import { keys } from '../../src/game/core/keys';
import type { MatchRun } from '../../src/rooms/duel/online/run/state';
import { launchBrowser, openPage, type WatchedPage } from '../../tools/chromium';
import { type FixedStart, startFrom } from '../../tools/fixed-start';
import { matchFrame, prepareQuickMatches } from '../../tools/lobby-page';

declare global {
  const mvDebugNet: MatchRun;
  const deviceClock: { run(isRunning: boolean): void; skip(ms: number): void };
}

const LOBBY = '/?debug=1&r3dguard=0&pcards=0&sound=0&funoff=creature3d,egg3d';
const DEVICE = { width: 560, height: 300, reducedMotion: 'reduce', permissions: ['microphone'] } as const;
const WAIT_LIMIT_MS = 180_000;
export const POLLING = { polling: 100 };

/** Without a picture, every match is up at once. That is for journeys in which nobody has to see it. */
export async function launchDevices({
  hasPicture = true,
} = {}): Promise<(start?: FixedStart) => Promise<WatchedPage>> {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  return async (start) => {
    const device = await openDevice(browser, start);
    if (!hasPicture) await playWithoutPicture(device.page);
    return device;
  };
}

export async function playWithoutPicture(page: Page): Promise<void> {
  const body = `<script>(${standInForMatchPage})()</script>`;
  await page.route('**/3d/embed.html*', (route) => route.fulfill({ contentType: 'text/html', body }));
}

/** That device's account, for what the journey arranges beside the screens. */
export async function accountOf(page: Page): Promise<Backend> {
  const stored = await page.waitForFunction((key) => localStorage.getItem(key), keys.authToken, POLLING);
  const player = await playerAt(inject('gameOrigin'), { device: { token: await stored.jsonValue() } });
  onTestFinished(() => player.close());
  return player;
}

export async function runClocks(isRunning: boolean, ...pages: Page[]): Promise<void> {
  await Promise.all(pages.map((page) => page.evaluate((runs) => deviceClock.run(runs), isRunning)));
}

/** Waits until the match page shows the match. From then on it plays without drawing. */
export async function viewIsLive(page: Page): Promise<void> {
  await page.waitForSelector('#mv3dFrame.revealed', { state: 'attached' });
  const frame = await matchFrame(page);
  await frame.waitForFunction(() => 'MV3D' in window && MV3D.ready(), undefined, POLLING);
  await frame.waitForFunction(() => MV3D.hero()?.up, undefined, POLLING);
  await frame.evaluate(() => {
    if ('__session' in window) __session.game.stage.hold = true;
  });
}

/** On the host: those in `spared` cannot fall, and the storm takes everybody else at once. */
export function leaveStanding(host: Page, spared: readonly number[]): Promise<void> {
  return host.evaluate((seats) => {
    const state = mvDebugNet.net.role === 'host' ? mvDebugNet.net.state : null;
    if (!state) throw new Error('this device hosts no match');
    for (const fighter of state.fighters)
      fighter.hp = seats.includes(fighter.idx) ? 1e6 : Math.min(fighter.hp, 1);
    state.ring = { ...state.ring, target: 0, shrinkStart: -1, shrinkDur: 1 };
  }, spared);
}

/** With a clock that stands still, unless it `runsFreely`. */
export async function openDevice(
  browser: Browser,
  start: FixedStart = {},
  runsFreely = false,
): Promise<WatchedPage> {
  const watched = await openPage(browser, {
    ...DEVICE,
    permissions: [...DEVICE.permissions],
    baseURL: inject('gameOrigin'),
  });
  const { page } = watched;
  page.setDefaultTimeout(WAIT_LIMIT_MS);
  await startFrom(page, start);
  await prepareQuickMatches(page);
  if (!runsFreely) await page.addInitScript(installDeviceClock);
  await page.goto(LOBBY);
  await page.waitForSelector('#lobby');
  if (!runsFreely) await runClocks(false, page);
  return watched;
}

/** Its player walks in circles. */
function standInForMatchPage(): void {
  const walk = () => ({
    mx: Math.sin(performance.now() / 500),
    my: Math.cos(performance.now() / 500),
    aim: 0,
  });
  const remote = { input: walk, consume() {}, feed() {} };
  const progress = { frac: 1, label: '', done: true };
  const silent = ['go', 'pace', 'beat', 'headOf', 'snapshot', 'unlock', 'setForeground', 'abort', 'dispose'];
  const page = {
    ...Object.fromEntries(silent.map((name) => [name, () => null])),
    requestFromLive: (live: object) => live,
    startMatch: () => new Promise(() => {}),
    remote: () => remote,
    progress: () => progress,
    hero: () => ({ up: true }),
    ready: () => true,
    pending: () => 0,
  };
  Reflect.set(window, 'MV3D', page);
}

/** Only the app's own page: the match page needs its time to load. Limits of ten seconds and more never come. */
function installDeviceClock(): void {
  if (window !== top) return;
  const [realNow, dateNow] = [performance.now.bind(performance), Date.now];
  const [realFrame, realTimeout] = [requestAnimationFrame, setTimeout];
  const clock = { lostMs: 0, stoppedAt: Number.NaN };
  const lostMs = () => clock.lostMs + (realNow() - clock.stoppedAt || 0);
  const now = () => (clock.stoppedAt || realNow()) - clock.lostMs;
  const dateAtZero = dateNow() - realNow();
  performance.now = now;
  const replaced = {
    Date: new Proxy(Date, {
      get: (date, name) => (name === 'now' ? () => Math.round(dateAtZero + now()) : Reflect.get(date, name)),
    }),
    requestAnimationFrame: (frame: FrameRequestCallback) => realFrame(() => frame(now())),
    setTimeout: (work: () => void, ms = 0) => realTimeout(work, ms >= 10_000 ? 1e9 : ms),
    deviceClock: {
      run(isRunning: boolean) {
        clock.lostMs = lostMs();
        clock.stoppedAt = isRunning ? Number.NaN : realNow();
      },
      skip(ms: number) {
        clock.lostMs -= ms;
      },
    },
  };
  for (const [name, value] of Object.entries(replaced)) Reflect.set(window, name, value);
}
