// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { announceAppState } from '../../base/platform/visibility';
import { load, S, SAVE_KEY, type SaveRecord } from '../../base/save';
import { coverMenus, go } from '../../base/ui/navigation';
import { connectDrawing } from '../../base/ui/navigation/navigate';
import { addRoom } from '../../base/ui/navigation/rooms';
import { closeLayers, openLayer, topLayer } from '../../base/ui/overlays';
import { pageElement } from '../../base/ui/page';
import { offer } from '../../base/ui/slots';
import { lend, mountAppPage } from '../../base/ui/testing/app-page';
import { DAY_MS, MINUTE_MS } from '../../game/core/time-units';
import { dayAt } from '../../game/meta/day-index';
import { FIXTURES } from '../../game/meta/testing/fixtures';
import { progressionRoom } from '.';
import { shows } from './on-demand';

// The trusted clock never goes back, so it must not see the real date.
vi.hoisted(() => vi.useFakeTimers({ now: new Date('2026-11-10T11:00:00Z') }));

/**
 * Later than the time the fake clock starts with, so the step to it goes forward.
 */
const LONG_BEFORE_A_SEASON_ENDS = new Date('2026-12-01T11:00:00Z');
/**
 * The async form also lets promises settle between timers, which the dialogs need in order to
 * appear.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/**
 * The app is hidden, the date jumps by a day, and the app returns. Setting the system time runs no
 * timers, so in between nothing gets a chance to notice the new day, much as on a sleeping device.
 */
function sleepOverMidnight(): void {
  announceAppState(false);
  vi.setSystemTime(Date.now() + DAY_MS);
  announceAppState(true);
}

/** Layers that have closed may still be fading. */
const claimButton = () => topLayer()?.el.querySelector<HTMLElement>('.dx-claim');

/**
 * Looks at the words and not just for the button, because a calendar left open after a claim still
 * has one, reading "Continue". The wait itself also moves the clock by 8 seconds.
 */
async function isAsked(): Promise<boolean> {
  await pass(8000);
  return claimButton()?.textContent === 'CLAIM';
}

/**
 * Fills the play slot with an entry that has a mode, which stands for being in a party. The
 * returned function takes the offer back.
 */
function joinParty(): () => void {
  return offer('play', () => ({ label: '', press() {}, mode: { name: '', note: '', open() {} } }));
}

beforeAll(async () => {
  vi.setSystemTime(LONG_BEFORE_A_SEASON_ENDS);
  mountAppPage();
  pageElement('mvSplash').remove();
  addRoom(progressionRoom);
  addRoom({ screens: { home: { load: () => ({ render: () => null }) } } });
  connectDrawing(() => {});
  // Loaded ahead, so that no test has to wait for an import before a dialog can open.
  await shows.load();
  // The two hooks below read the save, so one must be loaded before they run. They run once for
  // all the tests here, and what they start has to notice each later day by itself.
  start();
  progressionRoom.beforeFirstScreen?.['progression.upkeep']();
  progressionRoom.afterFirstScreen?.['boot.dailyLogin']();
});

/** Yesterday's login was claimed. */
function start(): void {
  const save: SaveRecord = FIXTURES.week(Date.now());
  // One day back is what makes today's login due without breaking the streak.
  save.daily.last = dayAt(Date.now()) - 1;
  save.passSeason = 2;
  localStorage.setItem(SAVE_KEY, JSON.stringify(save));
  load();
}

beforeEach(() => {
  start();
  lend({ social: { offerReminders() {} } });
});

afterEach(async () => {
  // Closed twice, because a calendar may come up during the minute in between.
  closeLayers();
  await pass(MINUTE_MS);
  closeLayers();
  await pass(3000);
  // The next test begins on a day that has not been asked about yet, since what the room remembers
  // outlives the reloaded save.
  vi.setSystemTime(Date.now() + DAY_MS);
});

it('greets each new day, also where the calendar was left open, and costs no streak', async () => {
  const { streak, freezes } = S.daily;
  // Each round claims once, so the streak must be one higher each day. Unchanged freezes show that
  // no day was counted as missed.
  for (const day of [1, 2, 3, 4]) {
    expect(await isAsked()).toBe(true);
    claimButton()?.click();
    await pass(2000);
    expect([claimButton()?.textContent, S.daily]).toMatchObject([
      'Continue',
      { streak: streak + day, freezes },
    ]);
    // On odd days the calendar is closed with "Continue". On even days it stays open over
    // midnight, and must then ask again by itself.
    if (day % 2) claimButton()?.click();
    sleepOverMidnight();
  }
});

it('asks once a day, also whoever never looks away', async () => {
  await pass(MINUTE_MS);
  expect(await isAsked()).toBe(true);
  // Waved away without a claim, so the login is still due. Neither leaving and returning nor
  // another minute may bring it back that day.
  topLayer()?.back();
  for (const away of [true, false]) announceAppState(!away);
  await pass(MINUTE_MS);
  expect(await isAsked()).toBe(false);
  // This time the date changes without any word that the app was hidden, so the room has to find
  // out while it stays in view.
  vi.setSystemTime(Date.now() + DAY_MS);
  await pass(MINUTE_MS);
  expect(await isAsked()).toBe(true);
});

it.each<[what: string, begin: () => () => unknown]>([
  [
    'a match',
    () => {
      coverMenus(true);
      return () => coverMenus(false);
    },
  ],
  [
    'a screen of its own, such as a search',
    () => {
      go('road');
      return () => go('home');
    },
  ],
  ['a dialog', () => openLayer({ content: () => null }).close],
  ['a party', joinParty],
  [
    'a party that is joined just as it is due',
    () => {
      // The party is joined 100 ms after the test went on, so the function that leaves it does not
      // exist yet when begin returns.
      let leave = () => {};
      setTimeout(() => {
        leave = joinParty();
      }, 100);
      // Wrapped, so that leave is read at the end. Returning leave itself would hand out the empty
      // function from the start.
      return () => leave();
    },
  ],
])('does not ask over %s, but after it', async (_what, begin) => {
  // The obstacle is in place before the new day begins, and is only taken away after more than two
  // minutes without a question.
  const end = begin();
  sleepOverMidnight();
  await pass(2 * MINUTE_MS);
  expect(await isAsked()).toBe(false);
  end();
  await pass(MINUTE_MS);
  expect(await isAsked()).toBe(true);
});
