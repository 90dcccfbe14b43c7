// `MVEgg3D`: puts 3D eggs in the place of the flat ones that any screen draws. It looks for them by itself, and
// whatever goes wrong, the flat eggs are back.
import { Lifetime } from '../../../base/platform/lifetime';
import { isAway, onAway } from '../../../base/platform/visibility';
import { onNavigate } from '../../../base/ui/navigation';
import { onLayersChange } from '../../../base/ui/overlays/layers';
import { onRender } from '../../../base/ui/redraw';
import { funFlags } from '../../../game/core/flags';
import { clamp01 } from '../../../game/core/numbers';
import { register } from '../../../game/core/registry';
import { note } from '../../gate/log';
import { gate } from '../../gate/viewers/viewer-gate';
import { viewers } from '../../gate/viewers/viewer-registry';
import { matchCovers, safeFor, TIMING } from '../host/viewer-host';
import { pedestal3d } from '../pedestal';
import type { EggViewEgg } from '../protocol/eggs';
import { EggFrame, type FrameEvents, PRIORITY } from './egg-frame';
import { isLive, markAwaited, markLive, stateOf } from './flat-eggs';
import {
  clipBox,
  eggGeometry,
  eggLook,
  MARKED,
  nestBand,
  type SightedEgg,
  sightEggs,
  stackingLevel,
} from './measure';

const SURFACE = 'egg3d';
const MOST = { failures: 3, quietRestarts: 3 };
const COOL_DOWN_MS = 15_000;

const life = new Lifetime('viewer');
/**
 * The times are on the `performance.now()` clock. `failures` is never set back, while
 * `quietRestarts` is cleared whenever a frame gets ready.
 */
const host = { failures: 0, badUntil: 0, quietRestarts: 0, eggSeenAt: 0, changedAt: 0 };
/**
 * This may still hold a frame whose life has ended, so read it through `liveFrame`.
 */
let opened: EggFrame | null = null;
let lastHatching: Element | undefined;
let cancelScan = () => {};

export const egg3d = {
  allowed,
  hatchTap,
  burst,
  release,
  _fail: fail,
  _live: () => ({ ...host, phase: liveFrame()?.phase }),
  _sent: () => liveFrame()?.sent ?? [],
  _info: eggGeometry,
};

declare module '../../../game/core/registry' {
  interface Modules {
    MVEgg3D: typeof egg3d;
  }
}

const FRAME_EVENTS: FrameEvents = {
  onReady() {
    host.quietRestarts = 0;
    scanSoon();
  },
  onTimeOut(isQuiet) {
    // The count rises only on quiet time-outs. Three in a row restart the viewer, as the count
    // reads 0, 1 and 2; the fourth is a failure.
    if (!isQuiet || host.quietRestarts++ >= MOST.quietRestarts)
      return fail(`viewer not ready in ${TIMING.egg.ready / 1000}s`);
    note(SURFACE, 'viewer idle after boot, restarted quietly');
    release();
  },
  onError: fail,
};

export function installEggHost(): void {
  register('MVEgg3D', egg3d);
  life.listen(window, 'mv3d-cover', scanSoon);
  for (const onChange of [onAway, onRender, onLayersChange, onNavigate]) life.add(onChange(scanSoon));
  // This starts the loop: each scan plans the next one, and the events above only bring it
  // forward.
  scanSoon();
}

function permitted(): boolean {
  return funFlags.on('egg3d') && gate('eggview').ok;
}

function allowed(): boolean {
  return performance.now() >= host.badUntil && permitted();
}

/** True when the 3D egg shows the tap. */
function hatchTap(holder: Element, frac: number): boolean {
  const element = eggAt(holder);
  if (!element) return false;
  const state = stateOf(element);
  state.frac = clamp01(frac);
  // The tap is kept even while the egg is still flat, and goes out with its next record. A rising
  // count makes every tap a change, even when `frac` stays the same.
  state.kick++;
  scanSoon();
  return isLive(element);
}

function burst(holder: Element): void {
  const element = eggAt(holder);
  if (element) stateOf(element).burst = 1;
  scanSoon();
}

/**
 * Ending the life also brings back the flat eggs and unregisters the viewer. It does not bar a new
 * frame: the next scan may open one.
 */
function release(): void {
  opened?.life.end();
}

function fail(why = 'viewer failed'): void {
  note(SURFACE, why);
  // The first and second failures block the viewer for 15 seconds, the third for as long as the
  // page lives.
  host.badUntil =
    ++host.failures < MOST.failures ? performance.now() + COOL_DOWN_MS : Number.POSITIVE_INFINITY;
  release();
}

function eggAt(holder: Element): Element | null {
  return holder.matches(MARKED) ? holder : holder.querySelector(MARKED);
}

function liveFrame(): EggFrame | null {
  return opened?.life.ended ? null : opened;
}

function scanSoon(): void {
  // Dropping the planned scan keeps a single loop going, however many events arrive within one
  // frame.
  cancelScan();
  cancelScan = life.nextFrame(scanAndGoOn);
}

/** Every frame while eggs move, less often while they rest, seldom while there are none. */
function scanAndGoOn(): void {
  const isBusy = safeFor(SURFACE, (_, message) => fail(message))(scan, 'scan')();
  if (isBusy && performance.now() - host.changedAt < TIMING.egg.calm) scanSoon();
  else cancelScan = life.after(isBusy ? TIMING.egg.settled : TIMING.egg.scan, scanAndGoOn);
}

/** False when there is no egg to follow, or no room for its viewer. */
function scan(): boolean {
  // Leaves before anything is touched, so an open frame stays while the page is away.
  if (isAway()) return false;
  const now = performance.now();
  // A live frame keeps the scan going after the last egg has left the page, or else nothing would
  // time its closing.
  const isWanted = liveFrame() || document.querySelector(MARKED);
  const mayShow = isWanted && !matchCovers() && allowed();
  const eggs = mayShow ? sightEggs() : [];
  if (eggs.length > 0) {
    host.eggSeenAt = now;
    // When 3D eggs may not show, the frame closes at once. When none is merely in sight, it stays
    // for the idle time, so a short gap between screens does not cost a new start.
    claimFrame(eggs.find(({ element }) => element.closest('.hatch-ov'))?.element);
  } else if (!mayShow || now - host.eggSeenAt > TIMING.egg.idle) release();

  const frame = liveFrame();
  const isStarting = frame?.phase === 'booting' || frame?.phase === 'booted';
  // Outside the start the list is empty, which takes the waiting marks off again.
  markAwaited(isStarting ? eggs.map(({ element }) => element) : [], now);
  // Eggs are sent from `booted` on, before `ready`. A changed list renews `changedAt`, and that
  // keeps the scans at every frame.
  if (frame && frame.phase !== 'booting' && sendEggs(frame, eggs)) host.changedAt = now;
  return eggs.length > 0 && frame !== null;
}

/** A hatching egg comes before every other viewer. */
function claimFrame(hatching?: Element): void {
  // Only a newly hatching egg clears the pedestal, not every scan during the same hatching.
  if (hatching && hatching !== lastHatching) pedestal3d.release(pedestal3d._active()?.img ?? null);
  lastHatching = hatching;
  const priority = hatching ? PRIORITY.hatching : PRIORITY.usual;
  // With no room in the registry this becomes null, the eggs stay flat, and a later scan tries
  // again.
  opened = liveFrame() ?? EggFrame.open(gate('eggview').src, priority, FRAME_EVENTS);
  if (opened) viewers.setPri(opened.id, priority);
}

function sendEggs(frame: EggFrame, sighted: readonly SightedEgg[]): boolean {
  const eggs = sighted.filter(({ element }) => {
    const { art } = eggLook(element);
    // Asking also starts the delivery. Until it is done the egg is left out of the list and
    // remains flat.
    return !art || frame.hasArt(art);
  });
  const elements = eggs.map(({ element }) => element);
  // A flat egg is hidden only while the page is showing its 3D eggs. In any other phase the empty
  // list shows them all again.
  markLive(frame.phase === 'shown' ? elements : []);
  // One level above the highest egg; with no eggs the level is 1.
  return frame.send(eggs.map(recordOf), Math.max(0, ...elements.map(stackingLevel)) + 1);
}

function recordOf({ element, cx, cy, ew, rot }: SightedEgg): EggViewEgg {
  // `send` compares the records as text, so without rounding a tiny jitter in the measures would
  // count as movement and keep the scans at full rate.
  const rounded = (value: number, digits = 1) => Number(value.toFixed(digits));
  return {
    ...stateOf(element),
    ...eggLook(element),
    cx: rounded(cx),
    cy: rounded(cy),
    ew: rounded(ew),
    rot: rounded(rot, 3),
    clip: clipBox(element),
    fade: nestBand(element),
  };
}
