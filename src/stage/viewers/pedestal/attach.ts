// Opens a viewer over an art image, or says why not.
import { urlSwitch } from '../../../base/platform/address';
import { Lifetime } from '../../../base/platform/lifetime';
import { funFlags } from '../../../game/core/flags';
import { clamp01, finiteOr } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import type { SpeciesId } from '../../../game/rules/creatures';
import { isPaintedArt, swapInStill } from '../../creatures2d/stills/hand-over';
import { stat } from '../../gate/log';
import { frameAddress, LayoutMemory } from '../host/frame';
import { safeFor, TIMING, tell } from '../host/viewer-host';
import { joined, PLATFORM_FIELDS, TILE_FIELDS, USUAL_FEET } from '../protocol/framing';
import { measureStill } from './art-shift';
import { endViewer, failViewer } from './ending';
import { layOut } from './layout';
import { isListed, isManifestLoaded, prime } from './manifest';
import {
  allowed,
  gateFor,
  hatFor,
  isStruck,
  needsPack,
  sourceFor,
  stageIndex,
  typeColorOf,
} from './permission';
import { sharesOfLastLayer } from './platform';
import { FAILURE_TEXT_LENGTH, hearReplies } from './replies';
import { takeSeat } from './seats';
import { DETAIL_KEY, host, type PedestalOptions, type PedestalViewer, SURFACE } from './state';
import { turnByDragging } from './touch';
import { queue, rememberRequest, stopWaiting } from './waiters';
import { watchImage } from './watch';

/**
 * Decides whether an image gets a viewer, and builds and starts it if so. A request passes the
 * gate, then the model checks, then the claim for a seat; a refusal at any of them gives null and
 * leaves its text in `host.lastRefusal`. Some refusals also queue the image for another try.
 * `host.active` holds the current viewer, which is ended before a new seat is taken. The new
 * viewer is laid out before it starts, because the address or load message carries the result.
 */
declare global {
  interface Window {
    /** For diagnosis: more keys for the viewer's address, and 0 to load it without delay. */
    __p3dQ?: Record<string, string>;
    __p3dDefer?: unknown;
  }
}

type Request = Pick<
  PedestalViewer,
  'img' | 'key' | 'sp' | 'stage' | 'hat' | 'isOnPodium' | 'isInTile' | 'seat' | 'fallback'
>;
/**
 * The code is for counting, the text for `attachWhy`.
 */
type Refusal = readonly [code: string, text: string];

const PODIUM_KEYS = ['home', 'lobby'];

const countedRefusals = new Set<string>();

/** `fallback` runs when a viewer that was granted fails or is evicted. */
export function attach(
  img: HTMLImageElement | null,
  options: PedestalOptions,
  sp: SpeciesId,
  stage: string,
  fallback?: () => void,
): PedestalViewer | null {
  if (!img) return refuse(['noimg', 'no img']);
  // `queue` is handed the image and at most a wait, so the options and species are stored
  // beforehand.
  rememberRequest(img, options, sp);
  const refusal = refusalByGate(img, sp) ?? refusalByModel(img, sp);
  if (refusal) return refuse(refusal);
  // Reached after the gate and model checks, so a request they refuse leaves the current viewer
  // running. A request denied a seat below has already ended it.
  if (host.active) endViewer(host.active);

  const key = options.key ?? '';
  // Podium and tile exclude each other, and the podium wins. With both flags off the viewer is
  // neither, and is laid out by its platform.
  const isOnPodium = funFlags.on('podium3d') && PODIUM_KEYS.includes(key);
  const isInTile = !isOnPodium && funFlags.on('tile3d');
  const seat = takeSeat(img, isInTile && funFlags.on('viewerpool3d'), options.pri);
  if (!seat) {
    queue(img);
    return refuse(['denied', 'registry denied']);
  }
  const hat = hatFor(key, sp, options.hat);
  const viewer = newViewer({ img, key, sp, stage, hat, isOnPodium, isInTile, seat, fallback });
  // Set before the wiring below, so that whatever ends the viewer from there on also clears this
  // field.
  host.active = viewer;
  hearReplies(viewer);
  if (key !== DETAIL_KEY) turnByDragging(viewer);
  if (funFlags.on('still3d')) showStillMeanwhile(viewer);
  watchImage(viewer);
  layOut(viewer);
  start(viewer);
  return viewer;
}

export function release(img: HTMLImageElement | null, key?: string): void {
  // Either the image or a non-empty key is enough to match. The image stops waiting even when no
  // viewer matches, or it could still be granted one later.
  const viewer = host.active;
  if (viewer && (viewer.img === img || (key && viewer.key === key))) endViewer(viewer);
  if (img) stopWaiting(img);
}

function refusalByGate(img: HTMLImageElement, sp: SpeciesId): Refusal | undefined {
  if (allowed(sp)) return undefined;
  const { pack, reasons } = gateFor(sp);
  const text = `not allowed: ${pack?.why || reasons.join(',')}`;
  // A pack still on its way is worth waiting for; other refusals by the gate are not queued.
  if (!funFlags.on('creature3d') || !pack?.pending) return ['notallowed', text];
  queue(img, pack.pending);
  return ['packpending', text];
}

function refusalByModel(img: HTMLImageElement, sp: SpeciesId): Refusal | undefined {
  prime();
  // The image is queued because the list's arrival retries those that wait.
  if (!isManifestLoaded()) {
    queue(img);
    return ['nomanifest', 'manifest not loaded'];
  }
  const [listed, bad, parent] = [isListed(sp), isStruck(sp), img.parentElement !== null];
  // The first fault in this order gives the code, while the text tells all three. None of them
  // queues the image.
  const code = (!listed && 'notlisted') || (bad && 'bad') || (!parent && 'noparent');
  if (code) return [code, `manifest/bad/parent: listed=${listed} bad=${bad} parent=${parent}`];
  if (!needsPack(sp)) return undefined;
  queue(img, MV.packs?.creature.ensure(sp));
  return ['creaturepack', 'creature pack need'];
}

function refuse([code, text]: Refusal): null {
  host.lastRefusal = text;
  // Each code is counted once per page load, however often the refusal recurs.
  if (!countedRefusals.has(code)) stat(`attachnull_${code}`);
  countedRefusals.add(code);
  return null;
}

function newViewer(request: Request): PedestalViewer {
  // `guard` refers to the viewer under construction, which works because the callback runs after
  // the assignment. An exception in guarded work therefore fails this very viewer. An unreadable
  // `objectPosition` counts as 0.5, the middle.
  const viewer: PedestalViewer = {
    ...request,
    frame: request.seat.frame,
    life: new Lifetime('viewer'),
    guard: safeFor(SURFACE, (label, message) =>
      failViewer(viewer, `exception in ${label}: ${message.slice(0, FAILURE_TEXT_LENGTH)}`),
    ),
    done: false,
    shown: false,
    laidOut: false,
    running: true,
    objY: clamp01(finiteOr(sharesOfLastLayer(getComputedStyle(request.img).objectPosition)[1], 0.5)),
    layoutMemory: new LayoutMemory(TIMING.pedestal.relayout),
    feet: USUAL_FEET,
    sent: '',
    framed: { width: 0, height: 0 },
    revealTries: 0,
    isRevealing: false,
    lastPoke: 0,
    previewing: false,
  };
  return viewer;
}

function showStillMeanwhile(viewer: PedestalViewer): void {
  // Not awaited: the viewer loads in the meantime.
  void swapInStill(viewer.img, viewer.sp, viewer.stage, {
    surface: SURFACE,
    ended: () => viewer.done || viewer.shown,
    async set(address, previous) {
      // A still that was there before the viewer has to be moved onto the podium just the same.
      viewer.art0 ??= isPaintedArt(previous) ? previous : viewer.img.dataset.art2d;
      // Needed on the podium alone, where `morphArt` matches the two figures. Until the
      // measurement is there, it uses the box that the viewer reports for the still.
      if (viewer.isOnPodium) viewer.stillBox = await measureStill(address);
    },
  });
}

function start(viewer: PedestalViewer): void {
  const { key, hat, isOnPodium, isInTile, seat } = viewer;
  const ofStage = `${viewer.sp}-${viewer.stage}`;
  // Stage `a` of `blazelion` asks for `blazelion-a` if that is listed, and otherwise for
  // `blazelion`. Stage `b` goes by the plain name.
  const sp = (isInTile || isOnPodium) && viewer.stage !== 'b' && isListed(ofStage) ? ofStage : viewer.sp;
  const creature = { sp, stage: stageIndex(viewer.stage), hat };
  const calm = key !== DETAIL_KEY;
  // A pooled frame has its page already, so it gets a message instead of an address. Its `seq`
  // tells answers to this load from answers to an older one. Pooled seats are for tiles, hence
  // `tile` and no platform.
  if (seat.isReused) {
    tell(viewer, 'load', { ...creature, calm, seq: seat.seq, tile: viewer.tl });
    tell(viewer, 'resume');
    return;
  }
  const load = (): void => {
    // By now an image that was still making its entrance can be measured.
    layOut(viewer);
    // The order of the keys matters: `__p3dQ` can replace those above it, but the measured `plat`
    // and `tl` come after it and win.
    viewer.frame.src = frameAddress(sourceFor(viewer.sp), {
      ...creature,
      tc: typeColorOf(viewer.sp),
      calm: calm && 1,
      pod: isOnPodium && 1,
      tile: isInTile && 1,
      ...window.__p3dQ,
      plat: viewer.plat && joined(viewer.plat, PLATFORM_FIELDS, 4),
      tl: viewer.tl && joined(viewer.tl, TILE_FIELDS, 4),
    });
  };
  // The menu is drawn first: a page that loads shares its thread.
  const isDeferred = calm && urlSwitch('nodefer') !== '1' && (window.__p3dDefer ?? true);
  // The timer belongs to the viewer's life, so a viewer that ends within these 900 ms should not
  // load afterwards. The detail screen does not wait.
  if (isDeferred) viewer.life.after(TIMING.pedestal.defer, viewer.guard(load, 'deferred start'));
  else load();
}
