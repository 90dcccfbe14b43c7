// Opens the map on its canvas: sizes it, listens, and draws until the player leaves.

import { mvNow } from '../../../base/platform/clock';
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { START_ZONE } from '../../../game/meta/sanctuary/land';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { facilitiesOf } from '../../../game/meta/sanctuary/records';
import {
  centerOfView,
  centerOn,
  showWholeWorld,
  stepFlight,
  updatePanBounds,
  zoomLimits,
  zoomTo,
} from './camera';
import { framePainter } from './draw/frame';

import { isHandled, isZooming, listenToInput } from './input';
import { listenToKeys } from './input/keys';
import type { Arrival, MapLayer, MapParts } from './layers';
import { frameGap, runPaced } from './pacing';
import { blankMap, type MapState, type Surface, setMapState } from './state';
import { upkeep } from './upkeep';
import { attachView } from './view3d';
import { stepWalker, updateWalkers } from './walkers';

/**
 * On a screen with ratio 3 the canvas gets 2 pixels per CSS pixel, so 844 by 390 becomes 1688 by
 * 780 and not 2532 by 1170.
 */
const MOST_PIXEL_RATIO = 2;
/**
 * In seconds. It lies above the idle pause of 66 ms, so ordinary frames keep real time, but after
 * a gap of 5 s the animation moves on by only 0.1 s and nothing leaps.
 */
const LONGEST_STEP = 0.1;
/** Without idle pauses, frames still come no faster than this while nobody touches the map. */
const UNPACED_GAP_MS = 30;
/** Phones report their new size some time after they have turned. */
const MEASURE_AGAIN_MS = 320;

export function openMap(root: HTMLElement, lifetime: Lifetime, parts: MapParts, arrival: Arrival): void {
  const canvas = root.querySelector('canvas');
  const outer = canvas?.parentElement;
  const context = canvas?.getContext('2d');
  if (!canvas || !outer || !context) throw new Error('the sanctuary has no canvas');
  const map = newMap({ outer, canvas, context, lifetime });
  const input = listenToInput(map, parts);
  listenToKeys(map, parts);
  const keepUp = upkeep(map, parts.layers);
  const draw = framePainter(map, parts.layers);
  const savesPower = funFlags.on('sancMapCache');
  let lastAt: number | undefined;

  const wake = runPaced(lifetime, (at) => {
    // The first frame has no predecessor and passes 0 ms.
    const passedMs = at - (lastAt ?? at);
    const handled = isHandled(map, input, at);
    // The 0 asks for the display's next frame without drawing this one. Because lastAt stays as it
    // was, the skipped time adds up: at 60 Hz, 17 ms is skipped and 33 ms is drawn and stepped in
    // full.
    if (!savesPower && !handled && lastAt !== undefined && passedMs < UNPACED_GAP_MS) return 0;
    lastAt = at;
    step(map, Math.min(LONGEST_STEP, passedMs / 1000));
    // A true answer keeps the next frame unpaused under savesPower, just as handling does.
    const isUnfinished = draw(isZooming(map, input, at));
    const isLively = map.selected !== null || parts.layers.some((layer) => layer.isBusy?.(map));
    const msSinceInput = at - input.lastAt;
    return savesPower ? frameGap({ isHandled: handled || isUnfinished, isLively, msSinceInput }) : 0;
  });

  function step(state: MapState, seconds: number): void {
    const now = mvNow();
    state.time += seconds;
    stepFlight(state, reducedMotion() ? Infinity : seconds);
    moveWalkers(state, seconds, now);
    // Runs before the layers update, so they have heard of ended work by the time they step in the
    // same frame.
    keepUp(seconds, now);
    for (const layer of parts.layers) layer.update?.(state, seconds, now);
  }

  // Waking counts as input: with savesPower, the fresh lastAt holds the pace at 33 ms or faster
  // for the next 3 seconds, even if nothing else is lively.
  setMapState(map, () => {
    input.lastAt = performance.now();
    wake();
  });
  lifetime.add(() => setMapState(null));
  followSize(map, parts.layers, wake);
  attachView(map);
  for (const layer of parts.layers) layer.opened?.(map, arrival);
}

function newMap(surface: Surface): MapState {
  const map = blankMap(surface);
  map.tutorialStep = S.sancMap?.tutStep ?? -1;
  map.isWaitingFor3d = true;
  // Has to come before the scale is set, since it replaces the blank limits that home is read
  // from.
  measure(map);
  map.scale = map.limits.home;
  updatePanBounds(map);
  centerOn(map, headquarters(facilitiesOf(S)) ?? START_ZONE);
  return map;
}

/** False when the size is as it was. */
function measure(map: MapState): boolean {
  const { clientWidth: width, clientHeight: height } = map.outer;
  const pixelRatio = Math.min(MOST_PIXEL_RATIO, devicePixelRatio || 1);
  const isSame = width === map.width && height === map.height && pixelRatio === map.pixelRatio;
  // A canvas area without width or height keeps the last good size, so no limits are worked out
  // from zero.
  if (width === 0 || height === 0 || isSame) return false;
  setFields(map, { width, height, pixelRatio, limits: zoomLimits(width, height) });
  // Setting the width or height clears a canvas, hence only after a real change and with a redraw
  // to follow.
  map.canvas.width = Math.round(width * pixelRatio);
  map.canvas.height = Math.round(height * pixelRatio);
  return true;
}

/** What was in the middle of the screen stays there, and what filled it still does. What is being placed moves there. */
function followSize(map: MapState, layers: readonly MapLayer[], wake: () => void): void {
  let cancelSecondLook = () => {};
  const resize = () => {
    // Read before measure replaces the size and limits. A scale of 0.6 with home 0.5 gives zoom
    // 1.2; if the new home is 0.4, the scale becomes 0.48.
    const [middle, zoom] = [map.placing?.spot ?? centerOfView(map), map.scale / map.limits.home];
    const isWhole = map.scale === map.limits.smallest;
    if (!measure(map)) return;
    if (isWhole) showWholeWorld(map);
    else zoomTo(map, zoom * map.limits.home, middle, { x: map.width / 2, y: map.height / 2 });
    for (const layer of layers) layer.resized?.(map);
    wake();
  };
  const resizeTwice = () => {
    resize();
    // A new event drops the pending second look, so a burst of them leaves one, 320 ms after the
    // last.
    cancelSecondLook();
    cancelSecondLook = map.lifetime.after(MEASURE_AGAIN_MS, resize);
  };
  map.lifetime.listen(window, 'resize', resizeTwice);
  map.lifetime.listen(window, 'orientationchange', resizeTwice);
}

function moveWalkers(map: MapState, seconds: number, now: number): void {
  const facilities = facilitiesOf(S);
  const byId = new Map(facilities.map((facility) => [facility.id, facility]));
  map.walkers = updateWalkers(map.walkers, facilities, now, Math.random);
  // A walker whose facility is not in the list is stepped with undefined.
  for (const walker of map.walkers) stepWalker(walker, byId.get(walker.facilityId), seconds, Math.random);
}
