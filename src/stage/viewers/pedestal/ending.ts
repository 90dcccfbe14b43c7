// The ways in which a pedestal viewer ends. Whichever it is, the art image shows again.
import { attempt } from '../../../game/core/report';
import {
  addressOf,
  isPaintedArt,
  restorePaintedArt,
  showArt,
  swapInStill,
} from '../../creatures2d/stills/hand-over';
import { COOL_MS } from '../../gate/restraint';
import { TIMING } from '../host/viewer-host';
import { resetArtShift } from './art-shift';
import { stillsAllowed, strikeSpecies } from './permission';
import { announce, host, type PedestalViewer, SURFACE } from './state';
import { queue } from './waiters';

/**
 * Takes a viewer down and decides what the image gets next. Every way out runs through
 * `endViewer`, which does its work once; the others differ in whether they strike the species,
 * call the fallback and queue the image again. The fallback and the queue come after the end, when
 * `host.active` is free.
 */
const AFTER_COOLING_MS = 250;
const USUAL_FAILURE = `viewer failed or not ready in ${TIMING.pedestal.ready / 1000}s`;

export function endViewer(viewer: PedestalViewer): void {
  if (viewer.done) return;
  // Set before anything else, so that a call made while the parts below are ending returns at
  // once.
  viewer.done = true;
  viewer.previewing = false;
  if (host.active === viewer) host.active = null;
  viewer.life.end();
  viewer.seat.leave();
  giveArtBack(viewer);
  resetArtShift(viewer);
  // A viewer that was never shown goes without an announcement.
  if (viewer.shown) announce('mv-pedestal-gone', { key: viewer.key });
}

export function failViewer(viewer: PedestalViewer, why = USUAL_FAILURE): void {
  if (viewer.done) return;
  strikeSpecies(viewer.sp, why);
  endViewer(viewer);
  viewer.seat.spoil?.();
  fallBack(viewer);
  queue(viewer.img, COOL_MS + AFTER_COOLING_MS);
}

/** The registry has taken the viewer's frame. */
export function surrender(viewer: PedestalViewer, reason: string): void {
  // For any other reason, such as a match, the image neither falls back nor waits for another
  // turn.
  endViewer(viewer);
  if (reason !== 'evicted') return;
  fallBack(viewer);
  queue(viewer.img);
}

/** Gives the image a freshly loaded page, as soon as there is a network to load it from. */
export function renewViewer(viewer: PedestalViewer): void {
  if (!navigator.onLine) {
    // The old viewer runs on while offline, and the listener is tied to its life.
    viewer.life.listen(window, 'online', () => renewViewer(viewer));
    return;
  }
  endViewer(viewer);
  viewer.seat.spoil?.();
  fallBack(viewer);
  queue(viewer.img, 0);
}

export function fallBack(viewer: PedestalViewer): void {
  attempt('pedestal3d.fallback', () => viewer.fallback?.());
}

function giveArtBack({ img, sp, stage, art0 }: PedestalViewer): void {
  showArt(img);
  if (!stillsAllowed()) {
    if (art0 ?? img.dataset.art2d) restorePaintedArt(img, art0);
  } else if (img.isConnected && isPaintedArt(addressOf(img))) {
    // Lets the swap stop once a new viewer has been laid out over the same image.
    const ended = () => host.active?.img === img && host.active.laidOut;
    void swapInStill(img, sp, stage, { surface: SURFACE, ended });
  }
}
