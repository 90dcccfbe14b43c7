// `MVEvolve3D`: lays the morphing model over the evolution screen's stage, in step with that screen's clock.
// The screen's flat animation runs all along, so on any failure the frame simply goes away.

import { Lifetime } from '../../../base/platform/lifetime';
import { isAway } from '../../../base/platform/visibility';
import { funFlags } from '../../../game/core/flags';
import { register } from '../../../game/core/registry';
import type { SpeciesId } from '../../../game/rules/creatures';
import { viewers } from '../../gate/viewers/viewer-registry';
import { pedestal3d } from '../pedestal';
import { sourceFor } from '../pedestal/permission';
import { LEAST_SIDE } from '../pedestal/platform';
import {
  IMAGE_FIELDS,
  type ImageBox,
  joined,
  PLATFORM_FIELDS,
  type PlatformEllipse,
  USUAL_MORPH_SECONDS,
} from '../protocol/framing';
import { frameAddress, LayoutMemory, onReply, overlayFrame } from './frame';
import { afterInSight, matchCovers, powerOn, safeFor, TIMING, tell } from './viewer-host';

interface EvolutionRequest {
  sp: SpeciesId;
  from: number;
  to: number;
  /** Seconds. */
  dur?: number;
  /** "seconds:progress" pairs joined by ";". It has to end at progress 1. */
  warp?: string;
  color?: string;
  hat?: string | null;
  /** When the screen's animation began, by `performance.now()`. */
  t0?: number;
}

export interface EvolutionHandle {
  /** The player skips. */
  finish(): void;
  hold(ms: number): void;
  /** Brings the model back to the screen's clock, behind which it falls where frames are slow. */
  catchUp(): void;
  release(): void;
}

/**
 * `shown` turns true on the viewer's first 'ready', and `done` once at the end. `skipped` keeps a
 * skip that came too early to be sent.
 */
interface EvolveViewer {
  readonly stage: HTMLElement;
  readonly img: HTMLElement | null;
  readonly frame: HTMLIFrameElement;
  readonly life: Lifetime;
  readonly sp: SpeciesId;
  readonly t0: number;
  done: boolean;
  shown: boolean;
  skipped: boolean;
  /** The layout values last sent. */
  sent: string;
}

const SURFACE = 'evolve3d';

let active: EvolveViewer | null = null;

export const evolve3d = { allowed, attach, _active: () => active };

declare module '../../../game/core/registry' {
  interface Modules {
    MVEvolve3D: typeof evolve3d;
  }
}

export function installEvolutionHost(): void {
  register('MVEvolve3D', evolve3d);
}

function allowed(sp: SpeciesId): boolean {
  return funFlags.on('evolve3d') && pedestal3d.supports(sp);
}

function attach(stage: HTMLElement | null, request: EvolutionRequest): EvolutionHandle | null {
  const { sp, from, to, t0 = performance.now() } = request;
  // Written as a negation so that a stage that is not a number is refused as well as one that
  // doesn't rise.
  if (!stage || !(to > from) || !allowed(sp)) return null;
  if (active) end(active);
  const frame = overlayFrame('mv-evolve3d', { width: '100%', height: '100%', zIndex: '3' });
  const img = stage.querySelector<HTMLElement>('#evofxImg');
  const life = new Lifetime('viewer');
  const viewer = { stage, img, frame, life, sp, t0, done: false, shown: false, skipped: false, sent: '' };
  const vid = viewers.register({ kind: 'evolve', iframe: frame, modal: true, release: () => end(viewer) });
  // The frame is not in the page yet, so nothing has to be undone.
  if (!vid) return null;
  stage.append(frame);
  life.add(() => viewers.unregister(vid));
  life.add(powerOn(frame));
  // Listens before the address is set, so that no reply of the page can be missed.
  watch(viewer);
  frame.src = addressFor(viewer, request);
  active = viewer;
  return handleOf(viewer);
}

function handleOf(viewer: EvolveViewer): EvolutionHandle {
  return {
    finish() {
      // Noted even when nothing can be sent yet: `show` then sends 'finish' instead of 'play'.
      viewer.skipped = true;
      if (viewer.shown) tell(viewer, 'finish');
    },
    hold(ms) {
      if (viewer.shown) tell(viewer, 'hold', { ms });
    },
    catchUp() {
      // Seconds on the screen's clock: with `t0` at 1000 and the time now at 2500, the model is
      // told 1.5.
      if (viewer.shown) tell(viewer, 'catchup', { at: (performance.now() - viewer.t0) / 1000 });
    },
    release: () => end(viewer),
  };
}

function addressFor(
  viewer: EvolveViewer,
  { sp, from, to, dur = 0, warp, color, hat }: EvolutionRequest,
): string {
  // Without a usable layout both stay undefined and are left out of the address. `layOut` sends
  // them later.
  const { plat, art } = measure(viewer) ?? {};
  // A colour goes without its "#", and one that isn't six hex digits is left out: "#a1b2c3"
  // becomes "a1b2c3", while "#abc" is dropped. A length of zero or less gives way to the usual
  // one.
  return frameAddress(sourceFor(sp, SURFACE), {
    sp,
    stage: from,
    to,
    warp,
    dur: dur > 0 ? dur : USUAL_MORPH_SECONDS,
    color: color?.match(/^#?([\da-f]{6})$/i)?.[1],
    hat: pedestal3d.hatFor('evolve', sp, hat),
    plat: plat && joined(plat, PLATFORM_FIELDS, 4),
    ib: art && joined(art, IMAGE_FIELDS, 4),
  });
}

function watch(viewer: EvolveViewer): void {
  const { stage, frame, life, sp } = viewer;
  const fail = (): void => {
    // Asked before `end` sets it: a failure that arrives after the end must not be held against
    // the species.
    if (!viewer.done) pedestal3d.markBad(sp);
    end(viewer);
  };
  const guard = safeFor(SURFACE, fail);
  const cancelLimit = afterInSight(life, TIMING.evolve.ready, fail);
  const hear = ({ type }: { type: string }): void => {
    if (type === 'error') fail();
    // A repeated 'ready' would start the animation again, so only the first one counts.
    if (type !== 'ready' || viewer.shown) return;
    cancelLimit();
    show(viewer);
  };
  onReply(life, frame, guard(hear, 'message'));

  const memory = new LayoutMemory(TIMING.evolve.relayout);
  // Looks after what sends no event, such as a stage that has moved or a frame taken out of the
  // page.
  const tick = guard(() => {
    if (isAway() || matchCovers()) return;
    if (frame.isConnected) memory.renew(stage, stage, () => layOut(viewer));
    else end(viewer);
  }, 'layout timer');
  life.every(TIMING.evolve.vis, tick);
  life.listen(window, 'mv3d-cover', tick);
  life.listen(window, 'mv3d-pref', () => allowed(sp) || end(viewer));
  // An observer reports once soon after it starts, so `layOut` can run before the page listens.
  // `show` makes up for that by clearing `sent`.
  life.keep(new ResizeObserver(guard(() => layOut(viewer), 'resize'))).observe(stage);
}

function show(viewer: EvolveViewer): void {
  viewer.shown = true;
  // What was said before the page had loaded is lost.
  viewer.sent = '';
  // The layout goes out before the frame is uncovered, and the flat image is hidden after that, so
  // the stage isn't left empty in between.
  layOut(viewer);
  viewer.frame.style.visibility = 'visible';
  viewer.img?.style.setProperty('visibility', 'hidden');
  // The model joins the running animation where it stands: if loading took 0.8 seconds from `t0`,
  // it starts at 0.8.
  if (viewer.skipped) tell(viewer, 'finish');
  else tell(viewer, 'play', { at: (performance.now() - viewer.t0) / 1000 });
}

/**
 * False means that the stage could not be measured. `LayoutMemory` then keeps no signature, so the
 * next tick tries again.
 */
function layOut(viewer: EvolveViewer): boolean {
  const measured = measure(viewer);
  if (!measured) return false;
  const { plat, art } = measured;
  const values = `${joined(plat, PLATFORM_FIELDS, 3)}|${art && joined(art, IMAGE_FIELDS, 3)}`;
  // Observer and timer can both report the same layout, so it is sent only when its values differ
  // from the last.
  if (values !== viewer.sent)
    tell(viewer, 'platform', { plat, ...(art && { ibox: joined(art, IMAGE_FIELDS, 4) }) });
  viewer.sent = values;
  return true;
}

/**
 * Places and sizes are shares of the stage. For a stage of 400 by 500 and a plinth of 200 by 50 at
 * left 100 and top 400, x is 0.25, y 0.8, w 0.5 and h 0.1. That gives `cx` 0.5, `cy` 0.85 and `rx`
 * 0.25. `ratio` comes from the pixels, 50 / 200 = 0.25, and not from h / w, which would be 0.2.
 */
function measure({ stage, img }: EvolveViewer): { plat: PlatformEllipse; art?: ImageBox } | null {
  const { left, top, width, height } = stage.getBoundingClientRect();
  const plinth = stage.querySelector('.cx-plinth')?.getBoundingClientRect();
  if (!plinth || Math.min(width, height, plinth.width) < LEAST_SIDE) return null;
  const within = (rect: DOMRect): ImageBox => ({
    x: (rect.left - left) / width,
    y: (rect.top - top) / height,
    w: rect.width / width,
    h: rect.height / height,
  });
  const { x, y, w, h } = within(plinth);
  // The image's holder is measured, so a transform on the image itself doesn't change the result.
  const holder = img?.parentElement?.getBoundingClientRect();
  return {
    plat: { cx: x + w / 2, cy: y + h / 2, rx: w / 2, ratio: plinth.height / plinth.width },
    art: holder && holder.width > LEAST_SIDE ? within(holder) : undefined,
  };
}

function end(viewer: EvolveViewer): void {
  if (viewer.done) return;
  // Set before the clean-up, so that a call back into `end` from there returns at once.
  viewer.done = true;
  viewer.life.end();
  viewers.teardown(viewer.frame);
  viewer.img?.style.removeProperty('visibility');
  // An older viewer that ends late must not clear the entry of a newer one.
  if (active === viewer) active = null;
}
