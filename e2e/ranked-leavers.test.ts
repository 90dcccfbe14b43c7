// Whoever leaves a ranked match of two devices, in whatever way and at whatever moment, has lost it to the one who stayed,
// and both are told the same. Here the clocks run, and each device is a browser of its own. `RANKED_TABLE=all` plays every
// row, which takes about an hour; choose among them with `-t`.
import type { Page } from 'playwright-core';
import { describe, expect, it, onTestFinished } from 'vitest';
import { query } from '../src/base/backend';
import { launchBrowser } from '../tools/chromium';
import { storedSave } from '../tools/fixed-start';
import { accountOf, leaveStanding, openDevice, POLLING, playWithoutPicture } from './support/online';

/**
 * Types for what installLine and installScreen put on the window, so that the functions run in the
 * page can name it.
 */
declare global {
  const deviceLine: { isUp: boolean };
  const deviceScreen: { isHidden: boolean; frames: FrameRequestCallback[] };
}

/**
 * These must match the names put together in the table below letter by letter: side p2, way
 * "sleeps for 12 s" and place "a round" make the first. After a change of wording the row is
 * skipped without a sound.
 */
const ROWS_OF_EVERY_DAY = ['the guest sleeps for 12 s in a round', 'the host reloads in the draft'];
const PLACES = ['the search', 'the ban', 'the draft', 'a round', 'the break'] as const;
const MASTER_RP = 1300;
const LONGEST_END_MS = 90_000;
/** The time for a choice may run out under the player's hand. */
const LATE_CHOICE = { timeout: 5000 };
const WORDS = { p1: 'host', p2: 'guest' } as const;

type Place = (typeof PLACES)[number];
type Device = Awaited<ReturnType<typeof launchDevice>>;

/**
 * The one win at the start is what isSettled counts from, so a change here has to be made there
 * too.
 */
const start = (name: string) => ({
  change: (save: object) => void Object.assign(save, { name, rankedRp: MASTER_RP, rankedWins: 1 }),
});

/** Each comes back in the end, to read how it went. */
const WAYS: Record<string, (device: Device) => Promise<void>> = {
  async 'closes the game'({ page }) {
    // The address is taken before the page goes blank, as it is the only way back into the game.
    const address = page.url();
    await page.goto('about:blank');
    await pause(45);
    await page.goto(address);
  },
  // The empty then drops the response, so that the way fits the type of the table.
  reloads: ({ page }) => page.reload().then(() => {}),
  'sleeps for 12 s': (device) => device.sleep(12),
  'sleeps for 40 s': (device) => device.sleep(40),
  async 'looks away for 25 s'({ page }) {
    await setHidden(page, true);
    await pause(25);
    await setHidden(page, false);
  },
  async 'loses the line for 40 s'({ page }) {
    await setLine(page, false);
    await pause(40);
    await setLine(page, true);
  },
};

/**
 * Real seconds, since nothing here stops or skips the clocks.
 */
const pause = (seconds: number) => new Promise((resolve) => setTimeout(resolve, seconds * 1000));
const setLine = (page: Page, isUp: boolean) =>
  page.evaluate((up) => {
    deviceLine.isUp = up;
  }, isUp);
const setHidden = (page: Page, isHidden: boolean) =>
  page.evaluate((hidden) => {
    // The flag changes before the event, because listeners read document.hidden when they hear of
    // it. The frames held back are handed on last: by then requestAnimationFrame draws again, and
    // splice(0) empties the queue so none is drawn twice.
    deviceScreen.isHidden = hidden;
    document.dispatchEvent(new Event('visibilitychange'));
    if (!hidden) deviceScreen.frames.splice(0).forEach(requestAnimationFrame);
  }, isHidden);

async function launchDevice(name: string) {
  const browser = await launchBrowser();
  onTestFinished(() => browser.close());
  const session = await browser.newBrowserCDPSession();
  const { page } = await openDevice(browser, start(name), true);
  // Both scripts must be in place before the reload, for they take effect only in pages loaded
  // after them. The game then finds the replaced socket, channel and screen from its first line.
  await page.addInitScript(installLine);
  await page.addInitScript(installScreen);
  await playWithoutPicture(page);
  await page.reload();
  return {
    page,
    /** As a phone does with all of a browser. */
    async sleep(seconds: number) {
      // The processes are listed anew for each sleep, as a reload may have changed them, and the
      // same list is stopped and woken. A stopped process runs no timers and closes nothing by
      // itself, so the other device just hears silence. The test is a process of its own and goes
      // on counting.
      const { processInfo } = await session.send('SystemInfo.getProcessInfo');
      const tell = (signal: NodeJS.Signals) => {
        for (const { id } of processInfo) process.kill(id, signal);
      };
      tell('SIGSTOP');
      await pause(seconds);
      tell('SIGCONT');
    },
  };
}

/** While it is down, nothing comes in or goes out. */
function installLine(): void {
  const line = { isUp: true };
  const RealSocket = WebSocket;
  const { send } = RTCDataChannel.prototype;
  Reflect.set(window, 'deviceLine', line);
  Reflect.set(
    window,
    'WebSocket',
    class extends RealSocket {
      constructor(url: string) {
        super(url);
        // An open socket is closed within about 100 ms after the line goes down. The check at the
        // end of the constructor closes a new one at once if the line is already down, and the
        // timer ends with the socket.
        const closeIfDown = () => line.isUp || this.close();
        const watch = setInterval(closeIfDown, 100);
        this.addEventListener('close', () => clearInterval(watch));
        closeIfDown();
      }
    },
  );
  // What is sent while the line is down is dropped without an error, so the sender can't tell. It
  // must be a plain function, since an arrow would not get the channel as this.
  Reflect.set(RTCDataChannel.prototype, 'send', function (this: RTCDataChannel, data: string) {
    if (line.isUp) Reflect.apply(send, this, [data]);
  });
  // Assigning onmessage adds a listener that asks for the line at each message, so an outage also
  // reaches handlers set long before. Each assignment adds one more instead of replacing the last,
  // so a channel's handler has to be set once.
  Object.defineProperty(RTCDataChannel.prototype, 'onmessage', {
    set(hear: (event: MessageEvent) => void) {
      this.addEventListener('message', (event: MessageEvent) => line.isUp && hear(event));
    },
  });
}

/** A hidden page still hears everything, and draws nothing. */
function installScreen(): void {
  const screen: typeof deviceScreen = { isHidden: false, frames: [] };
  const draw = requestAnimationFrame.bind(window);
  Reflect.set(window, 'deviceScreen', screen);
  Object.defineProperty(document, 'hidden', { get: () => screen.isHidden });
  // Frames asked for while hidden are queued for setHidden to hand on. If they were dropped, a
  // loop that asks for its next frame from within the last would never start again.
  window.requestAnimationFrame = (frame) => (screen.isHidden ? screen.frames.push(frame) : draw(frame));
}

async function search({ page }: Device): Promise<void> {
  await page.locator('#rankedBtn').dispatchEvent('click');
  await page.click('#rk-play');
}

async function choose({ page }: Device, screen: '#rk-ban' | '#rk-draft', patience = {}): Promise<void> {
  const cards = page.locator(`${screen} button.rk-card`);
  // A ban takes one card and a draft three, each time the first ones shown. Patience holds options
  // for the clicks; without it Playwright's usual timeout applies.
  for (const place of screen === '#rk-ban' ? [0] : [0, 1, 2]) await cards.nth(place).click(patience);
  await page.click(`${screen} .rk-confirm`, patience);
}

const isFighting = ({ page }: Device) =>
  page.waitForFunction(
    () => document.querySelector('#rk-hud') && !document.querySelector('#rk-ko') && mvDebugNet.frame,
    undefined,
    POLLING,
  );

/** Takes both as far as that place. */
async function playUpTo(place: Place, leaver: Device, stayer: Device): Promise<void> {
  const both = [leaver, stayer];
  for (const [screen, name] of [
    ['#rk-ban', 'the ban'],
    ['#rk-draft', 'the draft'],
  ] as const) {
    await Promise.all(both.map(({ page }) => page.waitForSelector(`${screen} button.rk-card`)));
    // At the place of leaving only the stayer chooses, so the leaver goes with the choice still
    // open. On screens before it both choose.
    if (place === name) return choose(stayer, screen);
    await Promise.all(both.map((device) => choose(device, screen)));
  }
  await Promise.all(both.map(isFighting));
  await pause(4);
  if (place === 'a round') return;
  // For the break, the stayer wins the round first, and the leaver goes while the knockout is
  // shown.
  await letWin(stayer, leaver);
  await leaver.page.waitForSelector('#rk-ko', { state: 'attached' });
}

/** In the round that is on. */
async function letWin(winner: Device, loser: Device): Promise<void> {
  // Only the hosting page can decide the round, and the host sits in seat 0. If the winner hosts,
  // the index is 0 and the host stays standing; if the loser hosts, it is 1 and the guest, again
  // the winner, stays.
  for (const [seat, { page }] of [winner, loser].entries()) {
    const isHost = await page
      .evaluate(() => mvDebugNet.net.role === 'host' && !mvDebugNet.net.isClosed)
      .catch(() => false);
    // A page that is reloading or has closed its match may fail here. That is no error: the loop
    // that waits for the end simply tries again a second later.
    if (isHost) await leaveStanding(page, [seat]).catch(() => {});
  }
}

const shownBy = async ({ page }: Device) =>
  (await page.innerText('body')).replaceAll(/\s+/g, ' ').slice(0, 300);

const isSettled = async ({ page }: Device) => {
  const { rankedPending, rankedWins = 0, rankedLosses = 0 } = await storedSave(page);
  // Both start with one win and no loss, so a sum above 1 means that this match has been counted.
  // No match may be pending either.
  return !rankedPending && rankedWins + rankedLosses > 1;
};

describe.each(PLACES)('in %s', (place) => {
  // Two sides and six ways make 12 rows for each of the five places, 60 in all.
  const rows = (['p1', 'p2'] as const).flatMap((side) => Object.keys(WAYS).map((way) => ({ side, way })));
  for (const { side, way } of rows) {
    const name = `the ${WORDS[side]} ${way} in ${place}`;
    const isPlayed = process.env.RANKED_TABLE === 'all' || ROWS_OF_EVERY_DAY.includes(name);
    it.runIf(isPlayed)(name, async () => {
      const devices = await Promise.all(['Ann', 'Bob'].map(launchDevice));
      const accounts = await Promise.all(devices.map(({ page }) => accountOf(page)));
      if (place === 'the search') {
        // There is no match yet that could tell the sides, so the first device simply stands for
        // p1.
        const [leaver, stayer] = side === 'p1' ? devices : devices.toReversed();
        await search(leaver);
        // Not awaited here: the other has to search while the leaver is away. It is awaited
        // further down, before the saves are read.
        const leaving = WAYS[way](leaver);
        await search(stayer);
        // Whoever comes is a match, be it against the one who is back.
        await stayer.page.waitForSelector('#rk-ban');
        await leaving;
        for (const { page } of devices) expect(await storedSave(page)).toMatchObject({ rankedRp: MASTER_RP });
        return;
      }
      await Promise.all(devices.map(search));
      await Promise.all(devices.map(({ page }) => page.waitForSelector('#rk-ban')));
      const { rankedPending } = await storedSave(devices[0].page);
      const match = await accounts[0].read({ kind: 'rankedMatch', ids: [rankedPending?.matchId ?? ''] });
      // Who is p1 is up to the game, so the match record is asked. If p1 leaves and its uid
      // belongs to the second device, at is 1 and the stayer is devices[0].
      const at = accounts.findIndex(({ uid }) => uid === match?.[`${side}Uid`]);
      const [leaver, stayer] = [devices[at], devices[1 - at]];

      await playUpTo(place, leaver, stayer);
      await WAYS[way](leaver);
      // A short absence ends no match: then it is played on, and won by the one who had stayed.
      const undecided = place === 'the draft' ? [leaver] : [leaver, stayer];
      const limit = Date.now() + LONGEST_END_MS;
      while (!((await isSettled(leaver)) && (await isSettled(stayer)))) {
        if (Date.now() > limit)
          throw new Error(`no end: ${await Promise.all([leaver, stayer].map(shownBy))}`);
        // Choosing again can fail when the time runs out or the screen moves on, so failures are
        // ignored and the loop looks again.
        if (!(await isSettled(stayer)) && (await leaver.page.isVisible('#rk-draft button.rk-card')))
          await Promise.all(
            undecided.map((device) => choose(device, '#rk-draft', LATE_CHOICE).catch(() => {})),
          );
        await letWin(stayer, leaver);
        await pause(1);
      }
      // One win from the start and one from this match make 2, with 1320 points; the leaver has
      // one loss and 1280.
      expect(await storedSave(stayer.page)).toMatchObject({ rankedWins: 2, rankedRp: MASTER_RP + 20 });
      expect(await storedSave(leaver.page)).toMatchObject({ rankedLosses: 1, rankedRp: MASTER_RP - 20 });
      const history = (account: (typeof accounts)[number]) =>
        account
          .list(query('rankedHistory', { uid: account.uid }))
          .then((rows) => rows.map(({ fields }) => fields.won));
      // An exact list of one entry shows that the match was recorded once for each, and that both
      // were told the same.
      await expect.poll(() => history(accounts[1 - at])).toEqual([true]);
      await expect.poll(() => history(accounts[at])).toEqual([false]);
      const board = query('leaderboard', { season: 'S1', by: 'rp', above: 1000 });
      const points = async () =>
        (await accounts[0].list(board))
          .filter(({ id }) => accounts.some(({ uid }) => uid === id))
          .map(({ fields }) => fields.rp);
      // The board may hold others, so it is cut down to these two accounts. Its order counts: 1320
      // has to stand before 1280.
      await expect.poll(points).toEqual([MASTER_RP + 20, MASTER_RP - 20]);
    });
  }
});
