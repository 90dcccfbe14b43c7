// @vitest-environment happy-dom
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { S } from '../../../base/save';
import { buildWholeSanctuary } from '../../../game/meta/testing/sanctuary';
import { clearStrikes } from '../../gate/restraint';
import { viewers } from '../../gate/viewers/viewer-registry';
import { FRAME, heardBy, muteFrames, pass, reply } from '../testing/host-page';
import { sanctuary3d } from './sanctuary-host';
import type { SanctuaryMapView } from './sanctuary-map-view';

/**
 * With these numbers the middle of the screen is the map point 1000, 500: (400 + 100) / 0.5 across
 * and (200 + 50) / (0.5 * 1) down.
 */
const view = { width: 800, height: 400, offsetX: -100, offsetY: -50, scale: 0.5, stretch: 1, far: 0 };
const wake = vi.fn();
let outer: HTMLElement;

function frame(): HTMLIFrameElement {
  const found = document.querySelector<HTMLIFrameElement>(FRAME);
  if (!found) throw new Error('there is no frame');
  return found;
}

/**
 * Each call builds a new map element and points `outer` at it, so `state` tells of the map that
 * was opened last.
 */
function openMap(): boolean {
  outer = document.body.appendChild(document.createElement('div'));
  const canvas = outer.appendChild(document.createElement('canvas'));
  const map: SanctuaryMapView = {
    outer,
    canvas,
    wake,
    view: () => view,
    selectedFacility: () => null,
    movedFacility: () => null,
    walkers: () => [],
  };
  return sanctuary3d.attach(map);
}

/**
 * The host ignores messages of another kind, so every answer carries `sanct`.
 */
const answer = (type: string, fields = {}) => reply(frame(), type, { kind: 'sanct', ...fields });
/**
 * Each call gives only what has come since the call before, which is why some tests call it just
 * to empty the list.
 */
const heard = () => heardBy(frame()).map(({ type, on }) => (type === 'pause' ? `pause ${on}` : type));
const state = () => [outer.className, outer.querySelector('.sxl') !== null, sanctuary3d.on()];

beforeAll(() => {
  vi.useFakeTimers({ now: Date.parse('2026-11-10T12:00:00Z') });
  muteFrames();
  buildWholeSanctuary(S, Date.now());
});

beforeEach(() => {
  // The host keeps its frame in module state, so it must go between tests. Releasing can wake the
  // map of the last test, so the mock is reset after it.
  sanctuary3d.release();
  clearStrikes();
  wake.mockReset();
});

it('waits for the first picture, then says each thing once', async () => {
  expect(openMap()).toBe(true);
  expect([state(), sanctuary3d.pipeCam()]).toEqual([['mv-sanc3d-wait', true, false], null]);
  frame().dispatchEvent(new Event('load'));
  expect(heard()).toEqual(['scene', 'cam', 'sel', 'walk']);
  answer('ready');
  // The loading card needs 700 ms to fade, and is gone from the page only then.
  await pass(700);
  expect([state(), wake.mock.calls.length]).toEqual([['mv-sanc3d', false, true], 1]);
  expect(sanctuary3d.pipeCam()).toMatchObject({ cx: 1000, cy: 500, s: 0.5 });
  // The queue holds 16, so the seventeenth effect is dropped. The first frame sends all 16, and
  // the second finds the queue empty and everything else unchanged.
  for (let count = 0; count < 17; count++) sanctuary3d.fx({ fx: 'clear', x: count, y: 0 });
  sanctuary3d.frame();
  sanctuary3d.frame();
  expect(heard()).toEqual(Array(16).fill('fx'));
});

it('keeps the frame asleep after the map has closed, and lets it go in the end', async () => {
  openMap();
  frame().dispatchEvent(new Event('load'));
  answer('ready');
  heard();
  sanctuary3d.park();
  expect([heard(), state()]).toEqual([['pause true'], ['', false, false]]);
  await pass(100_000);
  openMap();
  // The view kept its world while asleep, so the camera goes again but no scene does.
  expect(heard().slice(0, 2)).toEqual(['pause false', 'cam']);
  answer('ready');
  sanctuary3d.park();
  await pass(121_000);
  // After the long wait nothing may be left over: no frame, no registry entry and no timer.
  expect([document.querySelector(FRAME), viewers.size(), vi.getTimerCount()]).toEqual([null, 0, 0]);
});

it('gives the map back at once when the view fails or never comes', async () => {
  openMap();
  answer('error', { why: 'contextlost' });
  // An error also counts as a strike, so the map cannot open in 3D again until the strikes are
  // cleared.
  expect([state(), wake.mock.calls.length, openMap()]).toEqual([['', false, false], 1, false]);
  clearStrikes();
  expect(openMap()).toBe(true);
  await pass(25_000);
  expect([state(), document.querySelector(FRAME)]).toEqual([['', false, false], null]);
});

it('gives a view time only while the player can see it, and one that has drawn all the time it needs', async () => {
  // Plays the page going out of sight and coming back, as a browser would report it.
  const look = (isHidden: boolean) => {
    Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  };
  openMap();
  await pass(20_000);
  look(true);
  await pass(60_000);
  look(false);
  // The test before shows that 25 seconds in sight are too many. Here 20 and 24 seconds are in
  // sight, so the frame survives only because the count starts anew when the page returns.
  await pass(24_000);
  expect(document.querySelector(FRAME)).not.toBeNull();
  frame().dispatchEvent(new Event('load'));
  answer('ready');
  sanctuary3d.park();
  openMap();
  await pass(60_000);
  // A view that has drawn before gets no time limit, but the map still waits for its next `ready`.
  expect(state()).toEqual(['mv-sanc3d-wait', true, false]);
  answer('ready');
  expect(sanctuary3d.on()).toBe(true);
});

it('builds its world ahead of need, out of sight', async () => {
  sanctuary3d.warm(250);
  await pass(250);
  frame().dispatchEvent(new Event('load'));
  // Without an open map there is no selection and there are no walkers to send.
  expect(heard()).toEqual(['scene', 'cam']);
  answer('ready');
  expect(heard()).toEqual(['pause true']);
  expect(sanctuary3d.loading()).toBe(false);
});
