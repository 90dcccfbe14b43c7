// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { mvNow } from '../../../base/platform/clock';
import { newGame, S } from '../../../base/save';
import { installMenus } from '../../../base/ui/install';
import { closeLayers } from '../../../base/ui/overlays';
import { findAll } from '../../../base/ui/page';
import { mountAppPage, tap, textOf } from '../../../base/ui/testing/app-page';
import { randomStream } from '../../../game/core/rng';
import { HOUR_MS, MINUTE_MS } from '../../../game/core/time-units';
import { newCreature } from '../../../game/meta/new-save';
import { collectAll } from '../../../game/meta/sanctuary/collecting';
import { enterSanctuary } from '../../../game/meta/sanctuary/entering';
import { addFacility, facilitiesOf } from '../../../game/meta/sanctuary/records';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { drawnRect } from '../map/drawn-rect';
import { type MapState, toScreen } from '../map/state';
import { openMapForTest } from '../map/testing/open-map';
import { setMapLayers } from '../map-layers';
import { announceStreak } from './banners';
import { bubbleLayer } from './bubbles';
import { openEarnings } from './earnings';
import { earnersOf, findsOf } from './earnings/rows';
import { MAP_EFFECTS } from './index';
import { perksOf } from './perks';
import { plannedReminders } from './reminders';

const NOW = Date.parse('2026-11-10T12:00Z');
/**
 * A fixed roll just below 1, so that collecting gives the same result on every run.
 */
const unlucky = () => 0.999;

let map: MapState;
let hq: Facility;

mountAppPage();
installMenus();

/** Two work at the HQ, one trains; the map has just opened. */
beforeEach(() => {
  // Only these are faked. `performance.now` keeps real time, so the ticking of the tiles does not
  // follow the test's clock.
  vi.useFakeTimers({
    now: NOW,
    toFake: ['Date', 'setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
  });
  newGame();
  for (let count = 0; count < 3; count++) S.creatures.push(newCreature(S, 'voltfox', 1 + count));
  // Known amounts to start from: with 0 coins, whatever is there later was collected, and 4 gems
  // are too few to double.
  Object.assign(S, { coins: 0, dna: 0, gems: 4 });
  enterSanctuary(S, NOW, randomStream(1));
  [hq] = facilitiesOf(S);
  // The last three are the ones just added, whatever creatures a new game begins with.
  const [first, second, third] = S.creatures.slice(-3).map(({ uid }) => uid);
  hq.assignedUids = [first, second];
  const training = S.sancMap && addFacility(S.sancMap, 'training', { x: hq.x + 300, y: hq.y });
  // Training starts to fill at `NOW`, like the visit itself.
  Object.assign(training ?? {}, { assignedUids: [third], lastCollectMs: NOW });
  map = openMapForTest();
  setMapLayers(MAP_EFFECTS);
  // With `collected` at null no welcome dialog opens, so each test begins with a bare map.
  for (const layer of MAP_EFFECTS)
    layer.opened?.(map, { lastVisitMs: NOW, collected: null, lacksRoomForNursery: false });
});

afterEach(() => {
  // The map goes first and takes along what is tied to it. Real timers come back last, so that the
  // cleanup still meets the fake ones it has to clear.
  map.lifetime.end();
  closeLayers();
  vi.useRealTimers();
});

/**
 * Moves the clock and gives each layer one update. Setting the time fires no timers, so tests that
 * wait for a delay also advance them.
 */
function pass(ms: number): void {
  vi.setSystemTime(Date.now() + ms);
  for (const layer of MAP_EFFECTS) layer.update?.(map, ms / 1000, Date.now());
}

function tapAbove(facility: Facility): boolean {
  // The bubble floats above the roof, so the tap lands 30 above the top of the drawn building.
  const roof = toScreen(map, { x: facility.x, y: drawnRect(facility, map).y0 });
  const point = { x: roof.x, y: roof.y - 30 };
  // Not the other layers: a wisp may drift by here.
  return bubbleLayer.tap?.(map, point) ?? false;
}

/**
 * Really collects: the goods are in `S` afterwards. A refused harvest fails the test, so callers
 * get a successful one.
 */
function earnedIn(hours: number) {
  const earnings = collectAll(S, NOW + hours * HOUR_MS, unlucky);
  return earnings.ok ? earnings : expect.fail('nothing was collected');
}

it('a store has a bubble after ten minutes, and a tap on it pays once', () => {
  // One minute short of the ten. After the next hour the store is well past them.
  pass(9 * MINUTE_MS);
  expect(tapAbove(hq)).toBe(false);
  pass(60 * MINUTE_MS);
  // The last facility is the training ground, which has a worker but no currency to tap for.
  expect(tapAbove(facilitiesOf(S)[facilitiesOf(S).length - 1])).toBe(false);
  // The first tap empties the store, so the second finds no bubble.
  expect([tapAbove(hq), tapAbove(hq)]).toEqual([true, false]);
  expect(S.coins).toBeGreaterThan(100);
  expect(MAP_EFFECTS.some((layer) => layer.isBusy?.(map))).toBe(true);
});

it('tells its news once the islands can be seen, one after the other', () => {
  const titles = () => findAll('.se-banner .title').map(({ textContent }) => textContent);
  map.isWaitingFor3d = true;
  // Two at once, to see that the second waits for the first to go and does not cover it.
  for (const day of [4, 5]) announceStreak(map, { event: 'next', day, bonus: 0 }, 0);
  // Far longer than both would take, so only the wait for the islands can be holding them back.
  vi.advanceTimersByTime(20_000);
  expect(findAll('.se-banner')).toHaveLength(0);
  map.isWaitingFor3d = false;
  vi.advanceTimersByTime(1000);
  expect(titles()).toEqual([expect.stringContaining('4')]);
  vi.advanceTimersByTime(4000);
  expect(titles()).toEqual([expect.stringContaining('5')]);
});

it('earnings are doubled once, for gems that are there, and go with the map', () => {
  const earnings = earnedIn(5);
  const { coins } = S;
  openEarnings(earnings, map);
  tap('[role="dialog"] [data-double]');
  // Four gems do not cover the price, so the press changes nothing.
  expect([S.coins, S.gems]).toEqual([coins, 4]);
  S.gems = 25;
  // The open button was drawn for 4 gems, so the dialog is opened anew with 25.
  closeLayers();
  openEarnings(earnings, map);
  tap('[role="dialog"] [data-double]');
  tap('[role="dialog"] [data-double]');
  // The price is 20: 25 gems become 5, and the second press neither pays nor costs. The coins
  // began at 0, so one doubling makes them exactly twice the harvest.
  expect([S.coins, S.gems]).toEqual([2 * coins, 5]);
  map.lifetime.end();
  expect(findAll('[role="dialog"]')).toHaveLength(0);
});

it('lists who earned what, marks one as the best, and keeps what the departed have left', () => {
  const found = { coins: 0, dna: 0, gems: 12 };
  const { harvests } = earnedIn(5);
  const [first] = harvests;
  // Gives both workers of the HQ a find, whatever the roll was.
  for (const row of first.rows) row.found = found;
  // Seven coins more than the rows explain, as if left by a worker who has gone.
  first.goods.coins += 7;
  const earners = earnersOf({ harvests });
  // The second worker has the higher level and earns more, so it is best. The leftovers follow the
  // workers of their own building, before the next building begins.
  expect(earners.map(({ type, worker, isBest }) => [type, Boolean(worker), isBest])).toEqual([
    ['hq', true, false],
    ['hq', true, true],
    ['hq', false, false],
    ['training', true, false],
  ]);
  expect(earners[2].goods).toEqual({ coins: 7, dna: 0, gems: 0 });
  // The two finders listed twice make at least four, and the list stops at three.
  expect(findsOf([...earners, ...earners])).toHaveLength(3);
});

it('cheers each finished building in its turn, and takes its card along when the map closes', () => {
  const work = { facId: hq.id, type: 'hq', level: 2, upgrade: true };
  // The same work twice must give one card; the level after it gets its own.
  for (const layer of MAP_EFFECTS) layer.finished?.(map, [work, work, { ...work, level: 3 }]);
  const titles: (string | undefined)[] = [];
  // The update in `pass` starts a cheer, and 500 ms outlast the 450 before its card. Only the
  // first card is tapped away, so the second stays open and is read again in the last round.
  for (let count = 0; count < 3; count++) {
    pass(1000);
    vi.advanceTimersByTime(500);
    titles.push(textOf('[role="dialog"] h2'));
    if (count === 0) tap('[role="dialog"] [data-cheer]');
    vi.advanceTimersByTime(500);
  }
  expect(titles).toEqual(['LEVEL 2!', 'LEVEL 3!', 'LEVEL 3!']);
  map.lifetime.end();
  expect(findAll('[role="dialog"]')).toHaveLength(0);
});

it('says "Welcome back" first, and cheers what was built meanwhile when that is closed', () => {
  const work = { facId: hq.id, type: 'hq', level: 2, upgrade: true };
  const collected = { ...earnedIn(5), elapsedHr: 5 };
  // Updates the layers and then lets the timers run, so the clock moves by twice `ms`.
  const run = (ms: number) => {
    pass(ms);
    vi.advanceTimersByTime(ms);
  };
  for (const layer of MAP_EFFECTS) {
    layer.opened?.(map, { lastVisitMs: NOW, collected, lacksRoomForNursery: false });
    layer.finished?.(map, [work]);
  }
  // Time enough for the cheer to have come, were the open dialog not holding it back.
  for (const ms of [16, 200, 600, 1000]) run(ms);
  expect(findAll('[role="dialog"] h2').map(({ textContent }) => textContent)).toEqual(['Welcome Back']);
  closeLayers();
  // With the dialog gone, this update starts the cheer and its timers bring the card.
  run(1000);
  run(0);
  expect(textOf('[role="dialog"] h2')).toBe('LEVEL 2!');
});

it('compares a level with the one before, and only where it differs', () => {
  // Only the rate differs between levels 1 and 2, so nothing else is listed. A new building has no
  // level before it, hence no `before`.
  expect(perksOf({ type: 'training', level: 2, upgrade: true })).toEqual([
    { label: 'ATK/h', before: '0.2%', after: '0.25%' },
  ]);
  expect(perksOf({ type: 'research', level: 1, upgrade: false })).toEqual([
    { label: 'DNA/h', after: '5' },
    { label: 'Worker slots', after: '2' },
  ]);
  expect(perksOf({ type: 'nursery', level: 1, upgrade: false })).toHaveLength(1);
});

it('asks to be reminded in words', () => {
  // The trusted clock has been ahead of this day before.
  const inAnHour = mvNow() + HOUR_MS;
  // Both times come from the clock that the game itself reads, not from `NOW`.
  Object.assign(facilitiesOf(S)[0], { upgrading: true, constructEnd: inAnHour, lastCollectMs: mvNow() });
  // An array must match in length too, so there are exactly two reminders, in this order.
  expect(plannedReminders()).toMatchObject([
    { title: 'Your Sanctuary is brimming' },
    { atMs: inAnHour, title: 'Creature HQ is upgraded', body: expect.stringContaining('Level 2') },
  ]);
});
