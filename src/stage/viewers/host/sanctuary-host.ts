// `MVSanct3D`: shows the sanctuary in 3D behind its open map. The map is whole without it, so on any trouble the frame
// goes away. When the map closes, the frame is kept for a while, because loading it again would take seconds.
import { setFields, withFields } from '../../../game/core/records';
import './sanctuary-host.css';
import { mvNow } from '../../../base/platform/clock';
import { type End, Lifetime } from '../../../base/platform/lifetime';
import { power } from '../../../base/platform/power';
import { isAway } from '../../../base/platform/visibility';
import { S } from '../../../base/save';
import { funFlags } from '../../../game/core/flags';
import { finiteOr } from '../../../game/core/numbers';
import { register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { ISLANDS } from '../../../game/meta/sanctuary/islands';
import { START_ZONE } from '../../../game/meta/sanctuary/land';
import { headquarters } from '../../../game/meta/sanctuary/placement';
import { lowDevice, strike, struck } from '../../gate/restraint';
import { gate } from '../../gate/viewers/viewer-gate';
import { viewers } from '../../gate/viewers/viewer-registry';
import type { ViewerMessage } from '../protocol/envelope';
import type { SanctuaryCamera, SanctuaryEffect, SanctuaryScene } from '../protocol/sanctuary';
import { frameAddress, onReply } from './frame';
import { type LoadingCard, showLoadingCard } from './sanctuary-card';
import { SanctuaryFrame } from './sanctuary-frame';
import type { SanctuaryMapView } from './sanctuary-map-view';
import { afterInSight, matchCovers, powerOn, safeFor, TIMING } from './viewer-host';

/** The map that is open, for as long as it wants the view. */
interface Visit {
  map: SanctuaryMapView;
  card: LoadingCard;
  isLive: boolean;
  /** The last one sent: the map draws its labels with it, so that both layers agree. */
  camera: SanctuaryCamera | null;
  /**
   * They wait here for the next `sendFrame`, which empties the list.
   */
  effects: SanctuaryEffect[];
}

const SURFACE = 'sanc3d';
const WAITING = 'mv-sanc3d-wait';
const LIVE = 'mv-sanc3d';
const PRIORITY = { unseen: 0.4, open: 2 };
const MOST_EFFECTS = 16;
const MEDIUM_MEMORY_GB = 4;
const HOME_WIDTH = 720;

/**
 * A throw in a guarded call ends in `fail`, so it costs the player the 3D view but not the map.
 */
const guard = safeFor(SURFACE, (label, message) => fail(`${label} threw: ${message}`));

/**
 * The frame can outlive many visits, but a visit needs a frame: whatever drops the frame ends the
 * visit too.
 */
let frame: SanctuaryFrame | null = null;
let registryId = 0;
let visit: Visit | null = null;
let cancelRelease: End = () => {};
let cancelReadyLimit: End = () => {};
let warmDelay: ReturnType<typeof setTimeout> | undefined;

export const sanctuary3d = {
  /** The map has opened. False when it has to draw everything itself. */
  attach(map: SanctuaryMapView): boolean {
    // When the guarded call yields nothing, the map hears false and draws everything itself.
    return guard(attach, 'attach')(map) ?? false;
  },
  warm,
  park,
  /** At the end of every frame of the map. */
  frame: guard(sendFrame, 'frame'),
  release,
  /** Shown with the next frame of the map. */
  fx(effect: SanctuaryEffect): void {
    // Effects are dropped, not saved up, while the view is still loading or when 16 are already
    // waiting.
    if (visit?.isLive && visit.effects.length < MOST_EFFECTS) visit.effects.push(effect);
  },
  on: (): boolean => visit?.isLive ?? false,
  loading: (): boolean => visit !== null && !visit.isLive,
  pipeCam: (): SanctuaryCamera | null => (visit?.isLive ? visit.camera : null),
};

declare module '../../../game/core/registry' {
  interface Modules {
    MVSanct3D: typeof sanctuary3d;
  }
}
register('MVSanct3D', sanctuary3d);
window.addEventListener('mv3d-pref', () => {
  // A changed preference removes the frame only if the view may no longer be shown at all.
  if (frame && !source()) release();
});

/**
 * An empty answer means that the view may not be shown: its flag is off, it has been struck, or
 * the gate gives no source.
 */
function source(): string {
  if (!funFlags.on('sanc3d') || struck(SURFACE)) return '';
  const { src } = gate('sanctview', { surface: SURFACE });
  return src && frameAddress(src, { q: tier() });
}

function tier(): NonNullable<SanctuaryScene['tier']> {
  if (lowDevice()) return 'low';
  // Browsers that don't tell their memory count as having 4 GB, and since only less than 4 is
  // `medium`, they get `high`.
  const memory = finiteOr(Reflect.get(navigator, 'deviceMemory'), MEDIUM_MEMORY_GB);
  return memory < MEDIUM_MEMORY_GB ? 'medium' : 'high';
}

function sceneOptions() {
  return { now: mvNow(), tier: tier(), followsDay: funFlags.on('sancMood3d') };
}

/**
 * Asks for a frame before any map is open. If an unseen one exists, its time until release starts
 * again; while a delay is running, further calls do nothing.
 */
function warm(ms = 0): void {
  if (frame) {
    if (!visit) releaseLater();
    return;
  }
  if (warmDelay !== undefined || !funFlags.on('sanc3d')) return;
  warmDelay = setTimeout(() => {
    warmDelay = undefined;
    attempt('sanct3d.warm', () => {
      // These are asked when the delay is over, not when it starts, since a match may have begun
      // or the player may have left in between.
      const isBadMoment = frame || tier() === 'low' || isAway() || matchCovers() || power.eco();
      if (!isBadMoment && create({ isWarm: true })) releaseLater();
    });
  }, ms);
}

function attach(map: SanctuaryMapView): boolean {
  // The release of a kept frame is called off first, or its timer could fire during the visit. A
  // frame that may no longer be shown is replaced or refused before the visit begins.
  cancelRelease();
  clearTimeout(warmDelay);
  warmDelay = undefined;
  if (frame && !source()) release();
  if (!frame && !create({ isWarm: false })) return false;
  if (!frame) return false;
  viewers.setPri(registryId, PRIORITY.open);
  viewers.touch(registryId);
  frame.forgetView();
  visit = { map, card: showLoadingCard(map.canvas, mvNow()), isLive: false, camera: null, effects: [] };
  map.outer.classList.add(WAITING);
  hold().classList.add('on');
  const { ready } = TIMING.sanct;
  // One that has drawn before only has to wake.
  if (!frame.isReady)
    cancelReadyLimit = afterInSight(frame.life, ready, () => fail(`viewer not ready in ${ready / 1000}s`));
  // A kept page must be woken before it gets the current state. A page still loading hears nothing
  // yet; its `load` listener sends the first frame instead.
  if (frame.isLoaded) {
    frame.tell('pause', { on: false });
    sendFrame();
  }
  return true;
}

/**
 * The view answers `ready` after each waking, so a repeat during the same visit is ignored. The
 * map is woken last, when `on()` is already true for its redraw.
 */
function goLive(): void {
  if (!visit || visit.isLive) return;
  cancelReadyLimit();
  visit.isLive = true;
  visit.map.outer.classList.replace(WAITING, LIVE);
  visit.card.leave();
  visit.map.wake();
}

/**
 * Ends the visit but keeps the frame, asleep, until its time is up. A second call finds no visit
 * and leaves the running timer alone.
 */
function park(): void {
  if (!frame || !visit) return;
  leaveMap();
  if (frame.isLoaded) frame.tell('pause', { on: true });
  viewers.setPri(registryId, PRIORITY.unseen);
  releaseLater();
}

/** Takes everything off the map at once. */
function leaveMap(): SanctuaryMapView | undefined {
  // The map is returned because `visit` is cleared here, and `release` still has to wake it.
  const map = visit?.map;
  cancelReadyLimit();
  map?.outer.classList.remove(WAITING, LIVE);
  visit?.card.remove();
  visit = null;
  document.getElementById('mvSanctHold')?.classList.remove('on');
  return map;
}

function releaseLater(): void {
  cancelRelease();
  if (!frame) return;
  const { keep, warm } = TIMING.sanct;
  // Each call replaces the timer before it, so at most one counts. The visit is checked again when
  // it fires, and a view that has drawn gets the `keep` time instead of the `warm` one.
  cancelRelease = frame.life.after(frame.isReady ? keep : warm, () => visit || release());
}

function fail(why: string): void {
  // The strike comes first, so that a map that is woken and asks for 3D again is already judged by
  // it.
  strike(SURFACE, why);
  release();
}

function release(): void {
  clearTimeout(warmDelay);
  warmDelay = undefined;
  const gone = frame;
  // The frame is forgotten before its life ends, so a nested call from one of the ends finds
  // nothing left to release. The map is woken last and only if one was open.
  frame = null;
  gone?.life.end();
  leaveMap()?.wake();
}

function create({ isWarm }: { isWarm: boolean }): boolean {
  const address = source();
  if (!address) return false;
  const made = new SanctuaryFrame(new Lifetime('sanct3d'));
  const { element, life } = made;
  registryId = viewers.register({
    kind: 'sanct',
    iframe: element,
    release,
    ...(isWarm ? { warm: true, pri: PRIORITY.unseen, visible: () => visit !== null } : { modal: true }),
  });
  // The registry answers with a falsy id when it takes no more; the frame has not been put in the
  // page by then.
  if (!registryId) return false;
  // `registryId` moves on to the next frame, so the end of this one needs its own copy of the id.
  const id = registryId;
  frame = made;
  onReply(life, element, guard(hear, 'message'));
  life.listen(element, 'load', () => {
    made.isLoaded = true;
    // A loaded page knows nothing, even if the frame had told an earlier one, so all that was sent
    // must count as unsent.
    made.forgetAll();
    if (visit) sendFrame();
    else attempt('sanct3d.warm', sendWarmScene);
  });
  element.src = address;
  hold().append(element);
  life.add(powerOn(element));
  life.add(() => {
    viewers.unregister(id);
    viewers.teardown(element);
  });
  return true;
}

/**
 * After an error `fail` has already cleared the frame, and the type check below stops the rest.
 * Only `ready` goes on to mark the view as drawn.
 */
function hear({ type, ...fields }: ViewerMessage): void {
  if (!frame || fields.kind !== 'sanct') return;
  if (type === 'error') fail(`viewer error: ${fields.why ?? ''}`);
  if (type === 'stats') withFields(window, { __sanctStats: fields });
  if (type !== 'ready') return;
  frame.isReady = true;
  if (visit) goLive();
  else {
    // Nobody is looking, so the finished view is put to sleep and its release is timed anew as one
    // that has drawn.
    frame.tell('pause', { on: true });
    releaseLater();
  }
}

function sendFrame(): void {
  const { sancMap } = S;
  if (!frame?.isLoaded || !visit || !sancMap) return;
  const { map, effects } = visit;
  frame.sendScene(sancMap, { ...sceneOptions(), moved: map.movedFacility() });
  // The queue is emptied as it is read, so no effect plays twice.
  for (const effect of effects.splice(0)) frame.tell('fx', effect);
  const { width, height, offsetX, offsetY, scale, stretch, far } = map.view();
  // Turns the map's formula round to find the point in the middle of the screen. At width 600,
  // offset 100 and scale 2, cx is (300 - 100) / 2 = 100.
  const camera = {
    cx: (width / 2 - offsetX) / scale,
    cy: (height / 2 - offsetY) / (scale * stretch),
    s: scale,
    stretch,
    cw: width,
    ch: height,
    far,
  };
  // Kept only when it was sent, so labels never move by a change too small for the view to hear
  // of.
  if (frame.sendCamera(camera)) visit.camera = camera;
  frame.sendSelection(String(map.selectedFacility() ?? ''));
  frame.sendWalkers(() => map.walkers());
}

/** Lets an unseen view build its world, so that the map opens on a finished one. */
function sendWarmScene(): void {
  const { sancMap } = S;
  // A map without obstacles has not been laid out far enough to be worth building.
  if (!frame || !sancMap?.obstacles.length) return;
  frame.sendScene(sancMap, sceneOptions());
  const { x0, y0, x1, y1 } = ISLANDS.earth.rect;
  const { x, y } = headquarters(sancMap.facilities) ?? START_ZONE;
  const fills = Math.max(innerWidth / (x1 - x0), innerHeight / (y1 - y0));
  // The shorter side shows 720 map units, unless the island would then not fill the window. A
  // window of 390 by 844 gives 0.54; an island of 2000 by 1600 would need 0.53 to fill it, so 0.54
  // stands.
  const s = Math.max(Math.min(innerWidth, innerHeight) / HOME_WIDTH, fills);
  frame.sendCamera({ cx: x, cy: y, s, cw: innerWidth, ch: innerHeight, far: 0 });
}

/** A frame loads anew whenever it is moved in the page, so it has a place of its own for good. */
function hold(): HTMLElement {
  const known = document.getElementById('mvSanctHold');
  if (known) return known;
  const made = setFields(document.createElement('div'), { id: 'mvSanctHold' });
  document.body.append(made);
  return made;
}
