// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openSave, S } from '../../../../base/save';
import { randomStream } from '../../../../game/core/rng';
import { newCreature } from '../../../../game/meta/new-save';
import { enterSanctuary } from '../../../../game/meta/sanctuary/entering';
import { islandCenter } from '../../../../game/meta/sanctuary/islands';
import { addFacility } from '../../../../game/meta/sanctuary/records';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import { centerOn, flyOut, isOverview, stepFlight } from '../camera';
import type { MapDoors, MapLayer } from '../layers';
import { type MapState, toScreen } from '../state';
import { openMapForTest } from '../testing/open-map';
import { updateWalkers } from '../walkers';
import { type Input, isHandled, listenToInput } from '.';
import { listenToKeys } from './keys';

const NOW = Date.now();
/**
 * Shared by all tests, so their calls are cleared before each one.
 */
const doors = {
  leave: vi.fn(),
  openWorker: vi.fn(),
  moveWorker: vi.fn(),
  clearObstacle: vi.fn(),
  buyIsland: vi.fn(),
  removeDecoration: vi.fn(),
} satisfies MapDoors;

let map: MapState;
let sancMap: SanctuaryMap;
let layer: MapLayer;
let input: Input;

/** A worker stands at the HQ, and a lab with room for one is near. */
beforeEach(() => {
  vi.clearAllMocks();
  // Only the timers and the page's clock are faked. They stand still until a test moves them, so
  // holds and quick taps do not depend on how fast the machine is.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] });
  openSave();
  S.creatures = [newCreature(S, 'voltfox', 1)];
  // Without a map in the save, entering has to make a new one.
  delete S.sancMap;
  enterSanctuary(S, NOW, randomStream(1));
  if (!S.sancMap) throw new Error('Entering made no map');
  sancMap = S.sancMap;
  const [hq] = sancMap.facilities;
  // Leaves the HQ as facility 0, and the lab added below becomes facility 1. With the obstacles
  // gone too, nothing else is in the way of a tap.
  sancMap.facilities = [hq];
  sancMap.obstacles = [];
  hq.assignedUids = [S.creatures[0].uid];
  addFacility(sancMap, 'research', { x: hq.x + 400, y: hq.y });

  map = openMapForTest();
  // Needs the worker assigned above. The seeded stream gives the same walkers in every run.
  map.walkers = updateWalkers([], sancMap.facilities, NOW, randomStream(1));
  // Answers false, so that taps go on to the land unless a test says otherwise.
  layer = { tap: vi.fn(() => false) };
  input = listenToInput(map, { layers: [layer], doors });
  listenToKeys(map, { layers: [layer], doors });
});

afterEach(() => {
  map.lifetime.end();
  vi.useRealTimers();
});

/**
 * Points on the canvas are passed on as points of the page, which fits only while the canvas lies
 * in the page's corner.
 */
function finger(type: 'down' | 'move' | 'up', { x, y }: Point, pointerId = 1): void {
  const place = { pointerId, clientX: x, clientY: y, cancelable: true };
  map.canvas.dispatchEvent(new PointerEvent(`pointer${type}`, place));
}

function tap(at: Point): void {
  finger('down', at);
  finger('up', at);
}

/**
 * Worked out anew at each call, because panning and zooming move the facilities on the screen.
 */
const onScreen = (index: number) => toScreen(map, sancMap.facilities[index]);
/**
 * A point in the opening view with nothing to select under it.
 */
const EMPTY = { x: 287, y: 141 };

test('one finger pans without selecting; a tap selects, and selects no more', () => {
  const [from, to] = [EMPTY, { x: 327, y: 121 }];
  const before = map.offsetX;
  finger('down', from);
  finger('move', to);
  finger('up', to);
  // 327 - 287 = 40, well over the 4 pixels from which a finger pans.
  expect([map.offsetX - before, map.selected]).toEqual([40, null]);
  tap(onScreen(1));
  expect(map.selected).toBe(sancMap.facilities[1].id);
  tap(onScreen(1));
  expect(map.selected).toBeNull();
});

test('what lies over the map is asked before the land', () => {
  // True means that the layer has used up the tap, so the lab under it is not selected.
  vi.mocked(layer.tap)?.mockReturnValue(true);
  tap(onScreen(1));
  expect(map.selected).toBeNull();
});

test('a drawn control acts when it is let go, and what is being placed stays where it is', () => {
  const act = vi.fn();
  // The control takes up the left 50 pixels of the canvas.
  layer.controlAt = (_map, { x }) => (x < 50 ? act : undefined);
  const spot = { x: 900, y: 700 };
  map.placing = {
    what: { kind: 'decoration', name: 'pond', width: 120 },
    label: '',
    spot,
    isValid: true,
    isDragged: false,
  };
  finger('down', { x: 20, y: 20 });
  expect(act).not.toHaveBeenCalled();
  finger('up', { x: 20, y: 20 });
  // The spot is unchanged although the finger came down elsewhere, because a press on a control
  // never gets as far as placing.
  expect([act.mock.calls.length, map.placing.spot]).toEqual([1, spot]);
  // Pressed, but left before the finger was lifted.
  finger('down', { x: 20, y: 20 });
  // At 90 the finger is outside the control, so the count stays at one.
  finger('up', { x: 90, y: 20 });
  expect([act.mock.calls.length, map.selected]).toEqual([1, null]);
});

test('after a pinch, lifting the fingers one by one selects nothing, and the last goes on panning', () => {
  const [lab, other] = [onScreen(1), { x: 300, y: 100 }];
  finger('down', lab, 1);
  finger('down', other, 2);
  const scale = map.scale;
  // Moves the second finger further from the lab, and the wider gap enlarges the map.
  finger('move', { x: 200, y: 50 }, 2);
  expect(map.scale).toBeGreaterThan(scale);
  finger('up', { x: 200, y: 50 }, 2);
  // Read only now, since lifting the second finger is what starts the pan of the first.
  const before = map.offsetX;
  finger('move', { x: lab.x - 30, y: lab.y }, 1);
  expect(map.offsetX - before).toBe(-30);
  // The finger is lifted exactly where the pan began, so by its distance it would be a tap. Only
  // the 300 ms after a pinch keep the lab from being selected, and the clock has not moved.
  finger('up', lab, 1);
  expect([map.selected, isHandled(map, input, performance.now())]).toEqual([null, false]);
});

test('a tap on a creature opens it; held, it is carried to another facility', () => {
  const [worker] = map.walkers;
  tap(toScreen(map, worker));
  expect(doors.openWorker).toHaveBeenCalledWith(worker.uid, sancMap.facilities[0].id);
  finger('down', toScreen(map, worker));
  // Exactly the time of a hold, with the finger kept still.
  vi.advanceTimersByTime(280);
  expect(map.draggedWorker?.uid).toBe(worker.uid);
  finger('move', onScreen(1));
  finger('up', onScreen(1));
  expect(doors.moveWorker).toHaveBeenCalledWith(worker.uid, sancMap.facilities[1].id);
  expect(map.draggedWorker).toBeNull();
});

test('a thing that is being placed follows the finger, and the release selects nothing', () => {
  map.placing = {
    what: { kind: 'new', type: 'training', cost: { coins: 1, dna: 1 } },
    label: '',
    spot: null,
    isValid: false,
    isDragged: false,
  };
  // The HQ already stands there, so the spot is not valid, but the dragging begins all the same.
  finger('down', onScreen(0));
  expect(map.placing).toMatchObject({ isValid: false, isDragged: true });
  finger('move', { x: -4000, y: 0 });
  // Lifted over the lab, which a plain tap would have selected.
  finger('up', onScreen(1));
  expect([map.selected, map.placing.isDragged]).toEqual([null, false]);
});

test('in the overview a tap flies to the island beside it, and never reaches the land', () => {
  flyOut(map);
  // An endless step finishes the flight at once.
  stepFlight(map, Infinity);
  tap(onScreen(1));
  // The lab is under the finger, yet only the flight to the usual scale begins.
  expect([map.selected, map.flight?.to.scale]).toEqual([null, map.limits.home]);
  stepFlight(map, Infinity);
  expect(isOverview(map)).toBe(false);
  // Two quick taps on empty land lead out again.
  tap(EMPTY);
  tap(EMPTY);
  expect(map.flight?.to.scale).toBe(map.limits.smallest);
});

test('the keys look around, tap the middle, and move what is being placed', () => {
  const press = (key: string) => map.canvas.dispatchEvent(new KeyboardEvent('keydown', { key }));
  // Enter taps the middle of the screen, so the lab has to be there.
  centerOn(map, sancMap.facilities[1]);
  press('Enter');
  expect(map.selected).toBe(sancMap.facilities[1].id);
  const before = map.offsetX;
  press('ArrowRight');
  // Looking to the right shifts the land to the left, hence the minus.
  expect(map.offsetX - before).toBe(-60);
  map.placing = {
    what: { kind: 'decoration', name: 'pond', width: 120 },
    label: '',
    spot: { x: 900, y: 700 },
    isValid: true,
    isDragged: false,
  };
  press('ArrowUp');
  press('Enter');
  // Now the arrow moves the thing 20 units up, from 700 to 680, and the map keeps its place.
  expect([map.placing.spot, map.offsetX - before]).toEqual([{ x: 900, y: 680 }, -60]);
});

test('a locked island offers itself, and the wheel zooms around the pointer unless a sheet is open', () => {
  centerOn(map, islandCenter('fire'));
  // The island has just been centred, so this point in the middle of the view lies on it.
  tap({ x: 422, y: 195 });
  expect(doors.buyIsland).toHaveBeenCalledWith('fire');
  const turn = () =>
    map.canvas.dispatchEvent(new WheelEvent('wheel', { deltaY: -500, clientX: 422, clientY: 195 }));
  const before = map.scale;
  turn();
  // The 500 pixels are cut to 60, and 60 × 0.0025 = 0.15.
  expect(map.scale / before).toBeCloseTo(Math.exp(0.15));
  // A selection stands for the open sheet; the same turn then leaves the scale as it was.
  map.selected = 1;
  turn();
  expect(map.scale / before).toBeCloseTo(Math.exp(0.15));
});
