// @vitest-environment happy-dom
import { existsSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { leadCreature, newGame, S } from '../../base/save';
import { installMenus } from '../../base/ui/install';
import { currentView, go, screenIsReady } from '../../base/ui/navigation';
import { addRoom } from '../../base/ui/navigation/rooms';
import { closeLayers } from '../../base/ui/overlays';
import { findAll } from '../../base/ui/page';
import { mountAppPage, tap, textOf } from '../../base/ui/testing/app-page';
import { keysOf } from '../../game/core/records';
import { HOUR_MS } from '../../game/core/time-units';
import { workerUids } from '../../game/meta/collection/busy';
import { newCreature } from '../../game/meta/new-save';
import { COSTS, DECOR_WIDTHS, maxLevel } from '../../game/meta/sanctuary/catalogue';
import { OBSTACLE_KINDS } from '../../game/meta/sanctuary/island-obstacles';
import { BUY_IDS, ISLAND_IDS } from '../../game/meta/sanctuary/islands';
import { facilitiesOf } from '../../game/meta/sanctuary/records';
import { withFlags } from '../../game/rules/testing/flags';
import { buildingPath, decorationPath } from './common/looks';
import { countdownText, hoursText, roughTime } from './common/times';
import { openSheetFromList } from './facility/sheet';
import { sanctuaryRoom } from './index';

/**
 * A fixed moment, so that waits and amounts come out the same on every run.
 */
const NOW = Date.parse('2026-11-10T12:00Z');
/** The sheet looks twice a second how things stand. */
function pass(hours: number): void {
  // Setting the clock runs no timers by itself. The 500 ms after it let the open sheet look again
  // and find the new time, so `pass(0)` is a way to have it redrawn.
  vi.setSystemTime(Date.now() + hours * HOUR_MS);
  vi.advanceTimersByTime(500);
}

/**
 * A function, as the badge has to be read anew after each action.
 */
const badge = () => sanctuaryRoom.tabs?.[0].badge?.();

// Done once for all tests, and in this order: the page and its menus exist before rooms are added
// to them.
mountAppPage();
installMenus();
addRoom(sanctuaryRoom);
// An empty home screen, so that the last test has somewhere to go when it leaves the sanctuary.
addRoom({ screens: { home: { load: () => ({ render: () => null }) } } });
// No app start runs here, so the room's own preparations are called by hand.
for (const step of Object.values(sanctuaryRoom.beforeFirstScreen ?? {})) step();

beforeEach(async () => {
  // Only the clock and the plain timers are faked. Promises go on as usual, which the wait for the
  // screen below relies on.
  vi.useFakeTimers({
    now: NOW,
    toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
  });
  // Comes after the clock is set, so that the new save begins at `NOW`.
  newGame();
  for (const sp of ['voltfox', 'frostbear'] as const) S.creatures.push(newCreature(S, sp, 3));
  Object.assign(S, { coins: 9000, dna: 900, gems: 100 });
  go('sanctuary');
  await screenIsReady();
});

// Layers close while the timers are still the fake ones, so that whatever they clear belongs to
// the same set.
afterEach(() => {
  closeLayers();
  vi.useRealTimers();
});

it('writes waits in their fixed letters', () => {
  // `roughTime` rounds up and changes to hours only above 60 minutes, so one millisecond more
  // turns 60m into 2h. `hoursText` rounds to the nearest minute: 0.999 hours are 59.94 minutes,
  // hence 1h 0m.
  expect([3_600_000, 3_600_001, 60_000, 900].map(roughTime)).toEqual(['60m', '2h', '60s', '1s']);
  expect([0, 61_000, 3_600_000].map(countdownText)).toEqual(['0s', '1m 1s', '1h 0m']);
  expect([1.5, 0.004, 0.999].map(hoursText)).toEqual(['1h 30m', '0m', '1h 0m']);
});

it.each([true, false])('has a picture of everything, with 3D looks %s', (sanc3d) => {
  withFlags({ sanc3d });
  const levels = (type: string) => Array.from({ length: maxLevel(type) }, (_, index) => index + 1);
  const paths = [
    ...keysOf(COSTS).flatMap((type) => levels(type).map((level) => buildingPath(type, level))),
    ...keysOf(DECOR_WIDTHS).map(decorationPath),
    ...ISLAND_IDS.map((id) => `assets/sanctuary/islands/island-${id}.webp`),
    ...BUY_IDS.flatMap((id) =>
      OBSTACLE_KINDS[id].map(([kind]) => `assets/sanctuary/islands/obst-${id}-${kind}.webp`),
    ),
  ];
  // Compares the missing paths themselves with an empty list, so that a failure names them. The
  // paths are relative, so the tests must run from the folder that holds `public`.
  expect(paths.filter((path) => !existsSync(`public/${path}`))).toEqual([]);
});

it('puts a creature to work from the tab, pays it there, and calls the player back when the store is full', () => {
  const [hq] = facilitiesOf(S);
  openSheetFromList(hq.id, () => {});
  tap('[data-place="0"]');
  tap('[data-assign]');
  expect([...workerUids(S)]).toEqual(facilitiesOf(S)[0].assignedUids);
  expect([workerUids(S).size, badge()]).toEqual([1, 0]);

  // Three minutes of work are too little to offer anything for collecting; five more hours bring
  // the button and the badge.
  pass(0.05);
  expect(findAll('.fs [data-collect]')).toHaveLength(0);
  pass(5);
  expect(badge()).toBe(1);
  // Copied before the tap, since `S.coins` itself changes with it.
  const { coins } = S;
  tap('.fs [data-collect]');
  expect(S.coins).toBeGreaterThan(coins + 250);
  expect([findAll('.fs [data-collect]').length, badge()]).toEqual([0, 0]);
});

it('leads straight to the only workplace, marks the lead there, and shows who has begun', () => {
  tap('[data-door="workers"]');
  const marked = findAll('[role="dialog"] [data-assign]').filter((row) => row.querySelector('.al-lead'));
  // Comparing the whole list shows both that the lead is marked and that nobody else is.
  expect(marked.map(({ dataset }) => dataset.assign)).toEqual([leadCreature()?.uid]);
  tap('[role="dialog"] [data-assign]');
  expect([workerUids(S).size, findAll('[role="dialog"] [data-worker]').length]).toEqual([1, 1]);
});

it('raises a facility for its price, refuses without it, and finishes for gems', () => {
  const [hq] = facilitiesOf(S);
  // The price is 2000 coins, so 1980 leaves 20 missing. The refusal must change neither the coins
  // nor the facility.
  S.coins = 1980;
  openSheetFromList(hq.id, () => {});
  tap('[role="dialog"] [data-upgrade]');
  expect([textOf('#toast'), S.coins, hq.upgrading]).toEqual(['You need 20 more coins', 1980, undefined]);
  S.coins = 2500;
  // Lets the open sheet notice the coins that were set behind its back.
  pass(0);
  tap('[role="dialog"] [data-upgrade]');
  // 2500 - 2000 = 500 coins and 900 - 40 = 860 DNA.
  expect([S.coins, S.dna]).toEqual([500, 860]);
  tap('[role="dialog"] [data-finish]');
  // Finishing at once costs 4 of the 100 gems. The badge counts the raised facility, which the
  // player has yet to see.
  expect([S.gems, facilitiesOf(S)[0].level, badge()]).toEqual([96, 2, 1]);
  go('home');
  pass(0);
  expect([currentView(), findAll('[role="dialog"]').length]).toEqual(['home', 0]);
});
