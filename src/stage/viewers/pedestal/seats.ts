// Finds a viewer its frame: one of its own right after the image, or the pooled one that is fixed to the
// viewport and passes from creature to creature.

import { Lifetime } from '../../../base/platform/lifetime';
import { onAway } from '../../../base/platform/visibility';
import { setFields } from '../../../game/core/records';
import { isLargeScreen, viewers } from '../../gate/viewers/viewer-registry';
import { overlayFrame } from '../host/frame';
import { powerOn, tell } from '../host/viewer-host';
import { endViewer, surrender } from './ending';
import { host, type PedestalViewer, type Seat } from './state';

interface PedestalPool {
  readonly frame: HTMLIFrameElement;
  readonly vid: number;
  readonly life: Lifetime;
  /** It has reported ready at least once. */
  ok: boolean;
  /**
   * Number of the present occupant, raised at each reuse, by which messages meant for an earlier
   * one are told apart.
   */
  seq: number;
  cancelIdleLimit?(): void;
}

const FRAME_CLASS = 'mv-pedestal3d';
const UNPLACED = { width: '0', height: '0', opacity: '0', transition: 'opacity .18s ease-out' };
const POOL_KEPT_MS = { idleOnLarge: 300_000, idleOnSmall: 45_000, away: 20_000 };

let pool: PedestalPool | null = null;

/** Null when the registry has no room. */
export function takeSeat(img: HTMLImageElement, isPooled: boolean, pri?: number): Seat | null {
  // A pool that never became ready is thrown away instead of reused. On a small screen, a request
  // for an own frame also removes the pool first, so the two don't stand side by side.
  if (pool && (!pool.ok || (!isPooled && !isLargeScreen()))) poolDispose();
  return isPooled ? pooledSeat(img, pri) : ownSeat(img, pri);
}

export function poolDispose(): void {
  if (!pool) return;
  const { frame, vid, life } = pool;
  // Cleared before the steps below, so that a nested poolDispose, or a rest of this same pool,
  // returns at once.
  pool = null;
  life.end();
  viewers.unregister(vid);
  const viewer = viewerOn(frame);
  if (viewer) endViewer(viewer);
  viewers.teardown(frame);
}

function ownSeat(img: HTMLImageElement, pri?: number): Seat | null {
  const frame = overlayFrame(FRAME_CLASS, { ...UNPLACED, zIndex: getComputedStyle(img).zIndex });
  const release = (reason: string): void => {
    const viewer = viewerOn(frame);
    if (viewer) surrender(viewer, reason);
  };
  const vid = viewers.register({ kind: 'pedestal', iframe: frame, pri, release });
  // The frame is not yet in the document or powered at this point, so there is nothing to undo.
  if (!vid) return null;
  img.after(frame);
  const powerOff = powerOn(frame);
  const leave = (): void => {
    viewers.unregister(vid);
    powerOff();
    viewers.teardown(frame);
  };
  return { frame, isReused: false, leave };
}

function pooledSeat(img: HTMLImageElement, pri?: number): Seat | null {
  // Read before openPool can fill the gap; a fresh pool starts at number 0 and is not touched or
  // counted up.
  const isReused = pool !== null;
  const used = pool ?? openPool(pri);
  if (!used) return null;
  pool = used;
  // The pool may be waiting out its idle time, and that timer would otherwise dispose of it under
  // the new creature.
  used.cancelIdleLimit?.();
  used.frame.style.zIndex = String(highestLayerAround(img) + 1);
  if (isReused) {
    viewers.touch(used.vid);
    used.seq++;
  }
  return {
    frame: used.frame,
    seq: used.seq,
    isReused,
    leave: () => rest(used),
    // Compares first, so a seat that outlives its pool cannot dispose of the pool that followed.
    spoil: () => pool === used && poolDispose(),
    onReady: () => setFields(used, { ok: true }),
  };
}

function openPool(pri?: number): PedestalPool | null {
  const frame = overlayFrame(FRAME_CLASS, { ...UNPLACED, position: 'fixed' });
  const release = (reason: string): void => {
    // Looked up before poolDispose, which ends the viewer on this frame; afterwards it might no
    // longer be found.
    const viewer = viewerOn(frame);
    poolDispose();
    if (viewer) surrender(viewer, reason);
  };
  // An idle pool, or one whose creature is not shown yet, reports itself as not visible.
  const visible = () => viewerOn(frame)?.shown ?? false;
  const vid = viewers.register({ kind: 'pedestal-pool', iframe: frame, pri, visible, release });
  if (!vid) return null;
  document.body.append(frame);
  const life = new Lifetime('viewer');
  life.add(powerOn(frame));
  life.listen(window, 'pagehide', poolDispose);
  let cancelAwayLimit: (() => void) | undefined;
  life.add(
    onAway((away) => {
      // Each change drops the former timer, so coming back within 20 seconds keeps the pool.
      cancelAwayLimit?.();
      if (away) cancelAwayLimit = life.after(POOL_KEPT_MS.away, poolDispose);
    }),
  );
  return { frame, vid, life, ok: false, seq: 0 };
}

function rest(idle: PedestalPool): void {
  // A seat may be left after its pool was disposed of; nothing is to be paused or timed then.
  if (pool !== idle) return;
  tell(idle, 'pause');
  setFields(idle.frame.style, { visibility: 'hidden', opacity: '0' });
  const keptMs = isLargeScreen() ? POOL_KEPT_MS.idleOnLarge : POOL_KEPT_MS.idleOnSmall;
  // Held on the pool so that the next pooledSeat can cancel it: 300 seconds on a large screen, 45
  // on a small one.
  idle.cancelIdleLimit = idle.life.after(keptMs, poolDispose);
}

function viewerOn(frame: HTMLIFrameElement): PedestalViewer | null {
  return host.active?.frame === frame ? host.active : null;
}

/**
 * The pooled frame hangs on the body, so it has to top the layers around the image. This climbs
 * through the ancestors and keeps the largest z-index of those that are positioned; "auto" counts
 * as 0. Ancestors at 2 and 5 give 5, and the frame gets 6.
 */
function highestLayerAround({ parentElement: parent }: Element): number {
  if (!parent) return 0;
  const { position, zIndex } = getComputedStyle(parent);
  return Math.max(position === 'static' ? 0 : Number(zIndex) || 0, highestLayerAround(parent));
}
