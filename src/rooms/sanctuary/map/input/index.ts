// Fingers, mouse and wheel on the map: one finger pans, taps, places or carries a creature; two zoom.

import type { End } from '../../../../base/platform/lifetime';
import { swipeBackClaims } from '../../../../base/ui/back/swipe-back';
import { clamp } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import { panTo } from '../camera';
import type { MapParts } from '../layers';
import { placeAt } from '../placing';
import { type MapState, toMap, toScreen, type Walker, wakeMap } from '../state';
import { anchorAt, zoomAround } from '../view3d/stands';
import { type Pinch, pinchOf, pinchTo } from './pinch';
import { tapAt } from './taps';
import { dropWorker } from './worker-drag';

/**
 * What the listeners remember between events. One object is changed in place, so `isZooming` and
 * `isHandled` can read the present state from what `listenToInput` has returned.
 */
export interface Input {
  /** Fingers that are down, in the order in which they came. */
  pointers: Map<number, Point>;
  pinch: Pinch | null;
  /** Where one finger came down, and where the map lay then. */
  press: Point;
  /**
   * Null while a creature may be picked up, a thing is being placed or a pinch is on. The offsets
   * are those at the start, so a move never adds to an earlier one.
   */
  pan: { from: Point; offsetX: number; offsetY: number } | null;
  /** The creature under the finger, until it is clear what is meant. */
  candidate: Walker | undefined;
  endHold: End | undefined;
  /** A drawn control was pressed: it acts when the finger leaves it there. */
  isOnControl: boolean;
  ignoresTapsUntil: number;
  /**
   * Starts at minus infinity, so that a fresh map does not count as zooming.
   */
  wheelAt: number;
  /** Of any input, by the page's clock. */
  lastAt: number;
}

const HOLD_MS = 280;
const PAN_FROM_PX = 4;
const AFTER_PINCH_MS = 300;
/**
 * One event counts for at most 60 pixels: a factor of exp(0.15), about 1.16, for a wheel and
 * exp(0.6), about 1.82, for a trackpad pinch.
 */
const WHEEL = { most: 60, perPixel: 0.0025, perPinchedPixel: 0.01, busyMs: 200 };
const WORKER_REACH = 28;
/** In map units, but never so little on the screen that a finger cannot keep still enough. */
const STILL = { tap: 12, press: 9, leastPx: 6 };

export function listenToInput(map: MapState, parts: MapParts): Input {
  const { canvas, lifetime } = map;
  const input: Input = {
    pointers: new Map(),
    pinch: null,
    press: { x: 0, y: 0 },
    pan: null,
    candidate: undefined,
    endHold: undefined,
    isOnControl: false,
    ignoresTapsUntil: 0,
    wheelAt: -Infinity,
    lastAt: performance.now(),
  };
  // The handlers call `preventDefault`, which a passive listener would ignore.
  const active = { passive: false };
  lifetime.listen(canvas, 'pointerdown', (event) => press(map, input, parts, event), active);
  lifetime.listen(canvas, 'pointermove', (event) => move(map, input, event), active);
  lifetime.listen(canvas, 'pointerup', (event) => release(map, input, parts, event), active);
  // A cancelled finger must leave `pointers` too, or the next one would be taken for the second of
  // a pinch.
  lifetime.listen(canvas, 'pointercancel', (event) => release(map, input, parts, event), active);
  lifetime.listen(canvas, 'wheel', (event) => turnWheel(map, input, event), active);
  return input;
}

/**
 * A wheel sends no event when it stops, so it counts as turning for 200 ms after its last event.
 */
export function isZooming(map: MapState, input: Input, now: number): boolean {
  return input.pinch !== null || map.flight !== null || now - input.wheelAt < WHEEL.busyMs;
}

export function isHandled(map: MapState, input: Input, now: number): boolean {
  return (
    input.pointers.size > 0 ||
    map.draggedWorker !== null ||
    map.placing !== null ||
    isZooming(map, input, now)
  );
}

function pointOf({ canvas }: MapState, { clientX, clientY }: MouseEvent): Point {
  const { left, top } = canvas.getBoundingClientRect();
  return { x: clientX - left, y: clientY - top };
}

/**
 * The first layer that answers wins, so the order of the layers matters. The action is only handed
 * back, not run.
 */
function controlAt(map: MapState, { layers }: MapParts, point: Point): (() => void) | undefined {
  for (const layer of layers) {
    const act = layer.controlAt?.(map, point);
    if (act) return act;
  }
  return undefined;
}

function press(map: MapState, input: Input, parts: MapParts, event: PointerEvent): void {
  event.preventDefault();
  wakeMap();
  // A finger that swipes back from the edge is never heard of here again.
  if (swipeBackClaims(event)) return;
  // Keeps the moves and the release coming when the finger leaves the canvas.
  map.canvas.setPointerCapture?.(event.pointerId);
  map.flight = null;
  const point = pointOf(map, event);
  input.pointers.set(event.pointerId, point);
  forgetPress(map, input);
  if (input.pointers.size > 1) {
    // A second finger ends the carrying without a drop, so the creature is not moved.
    map.draggedWorker = null;
    input.pinch = pinchOf(map, input.pointers);
    return;
  }
  input.press = point;
  // Asked before anything else, so that pressing a control neither moves the thing being placed
  // nor starts a pan.
  input.isOnControl = controlAt(map, parts, point) !== undefined;
  if (input.isOnControl) return;
  if (map.placing) {
    placeAt(map, toMap(map, point));
    map.placing.isDragged = true;
  } else if (map.selected === null) {
    input.candidate = map.walkers.find(
      (walker) => walker.uid && distance(toScreen(map, walker), point) < WORKER_REACH * map.scale,
    );
    // Over a creature no pan begins: holding still for 280 ms or moving far enough picks it up,
    // and a short touch stays a tap.
    if (input.candidate) input.endHold = map.lifetime.after(HOLD_MS, () => pickUp(map, input, point));
    else input.pan = { from: point, offsetX: map.offsetX, offsetY: map.offsetY };
  }
}

function pickUp(map: MapState, input: Input, point: Point): void {
  // Has to be read before `forgetPress` clears it. That call also stops the timer, so a creature
  // picked up by moving is not picked up again by the hold.
  const { candidate } = input;
  forgetPress(map, input);
  if (!candidate?.uid) return;
  map.draggedWorker = { uid: candidate.uid, fromFacility: candidate.facilityId, ...toMap(map, point) };
  wakeMap();
}

/**
 * Drops what the last press might have become. The fingers, the pinch and a creature already
 * carried are left as they are.
 */
function forgetPress(map: MapState, input: Input): void {
  input.endHold?.();
  setFields(input, { endHold: undefined, candidate: undefined, pan: null });
  if (map.placing) map.placing.isDragged = false;
}

function move(map: MapState, input: Input, event: PointerEvent): void {
  event.preventDefault();
  // A mouse that hovers without a button down is not in the list and moves nothing.
  if (!input.pointers.has(event.pointerId)) return;
  const point = pointOf(map, event);
  input.pointers.set(event.pointerId, point);
  wakeMap();
  if (input.pinch) {
    pinchTo(map, input.pinch, input.pointers);
    return;
  }
  if (map.placing?.isDragged) placeAt(map, toMap(map, point));
  const moved = distance(input.press, point);
  // Picking up clears the candidate, so this happens once in a press, and the next line already
  // moves the creature in the same event.
  if (input.candidate && moved > stillness(map, STILL.press)) pickUp(map, input, point);
  if (map.draggedWorker) setFields(map.draggedWorker, toMap(map, point));
  else if (input.pan && moved > PAN_FROM_PX) {
    const { from, offsetX, offsetY } = input.pan;
    // Counts from where the finger came down, so the first 4 pixels are made up for and the land
    // stays under the finger.
    panTo(map, offsetX + point.x - from.x, offsetY + point.y - from.y);
  }
}

function stillness({ scale }: MapState, units: number): number {
  // At a scale of 0.25, 12 units would be 3 pixels, so 6 are allowed; at a scale of 1 it is 12.
  return Math.max(STILL.leastPx, units * scale);
}

function release(map: MapState, input: Input, parts: MapParts, event: PointerEvent): void {
  event.preventDefault();
  // Fingers that `press` did not take in, such as one swiping back, end here.
  if (!input.pointers.delete(event.pointerId)) return;
  wakeMap();
  const now = performance.now();
  const point = pointOf(map, event);
  // Kept for the tap below, since `forgetPress` clears it.
  const { candidate } = input;
  const wasPlacing = map.placing !== null;
  forgetPress(map, input);
  if (input.pinch) {
    endPinch(map, input, now);
    return;
  }
  const isCancelled = event.type === 'pointercancel';
  if (input.isOnControl) {
    // Asks again at the point of release: a finger that has slid off every control finds none, and
    // nothing happens.
    if (!isCancelled) controlAt(map, parts, point)?.();
    return;
  }
  // Letting go of a thing being placed leaves it where the last move put it, and selects nothing
  // under it.
  if (now < input.ignoresTapsUntil || wasPlacing) return;
  if (map.draggedWorker) {
    if (isCancelled) map.draggedWorker = null;
    else dropWorker(map, parts.doors, toMap(map, point));
    return;
  }
  const isTap = !isCancelled && distance(input.press, point) <= stillness(map, STILL.tap);
  if (isTap) tapAt(map, parts, point, candidate);
}

/** The finger that stays goes on panning, and lifting it selects nothing. */
function endPinch(map: MapState, input: Input, now: number): void {
  input.ignoresTapsUntil = now + AFTER_PINCH_MS;
  const [first, second] = input.pointers.values();
  // With three fingers down, lifting one starts a new pinch from the two that came first.
  input.pinch = second ? pinchOf(map, input.pointers) : null;
  if (!first || second) return;
  input.press = first;
  // The pan starts from how the pinch has left the map; older offsets would make the land jump.
  input.pan = { from: first, offsetX: map.offsetX, offsetY: map.offsetY };
}

function turnWheel(map: MapState, input: Input, event: WheelEvent): void {
  event.preventDefault();
  // The page still must not scroll, so this comes after `preventDefault`.
  if (map.selected !== null) return;
  map.flight = null;
  const point = pointOf(map, event);
  const turn = clamp(event.deltaY, -WHEEL.most, WHEEL.most);
  // A trackpad reports a pinch as a wheel with the control key.
  const factor = Math.exp(-turn * (event.ctrlKey ? WHEEL.perPinchedPixel : WHEEL.perPixel));
  // Turning up gives a negative delta and so a factor above 1, which zooms in. What lies under the
  // pointer is the anchor.
  zoomAround(map, map.scale * factor, anchorAt(map, point), point);
  input.wheelAt = performance.now();
  wakeMap();
}
