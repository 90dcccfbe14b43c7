// Images that could not have a viewer yet, and their retries. A retry goes through the living pedestal,
// which takes its still away and brings its own fallback.

import { Lifetime } from '../../../base/platform/lifetime';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import type { SpeciesId } from '../../../game/rules/creatures';
import { addressOf, isOnScreen } from '../../creatures2d/stills/hand-over';
import { TIMING } from '../host/viewer-host';
import { allowed, isStruck } from './permission';
import { host, type PedestalOptions } from './state';

interface PedestalWaiter {
  readonly img: HTMLImageElement;
  opts: PedestalOptions;
  sp: SpeciesId;
  /** When retries produced a viewer. */
  tries: number[];
  /** Its timers; only while it waits. */
  wait?: Lifetime;
  polls: number;
  cancelPoll?(): void;
}

const SWEEP_AFTER_MS = 60;
const POLL = { everyMs: 500, most: 8 };
const MOST_TRIES = 3;

const waiters = new WeakMap<HTMLImageElement, PedestalWaiter>();
const waiting = new Set<PedestalWaiter>();
let isSweepDue = false;

/** Keeps what a retry of this image will need. */
export function rememberRequest(img: HTMLImageElement, opts: PedestalOptions, sp: SpeciesId): void {
  stopWaiting(img);
  waiters.set(img, { img, opts, sp, tries: waiters.get(img)?.tries ?? [], polls: 0 });
}

/** The image is tried again at the next sweep, and also `when` has passed or succeeded. */
export function queue(img: HTMLImageElement, when?: number | Promise<unknown>): void {
  const waiter = waiters.get(img);
  if (!waiter) return;
  for (const other of waiting) if (!other.img.isConnected) stopWaiting(other.img);
  if (!waiter.wait) waiter.polls = 0;
  waiter.wait ??= new Lifetime('viewer');
  waiting.add(waiter);
  if (typeof when === 'number') waiter.wait.after(when, () => retry(waiter));
  // A download reports its own failure; the image goes on waiting for the next sweep.
  else when?.then(() => retry(waiter), Boolean);
}

export function stopWaiting(img: HTMLImageElement): void {
  const waiter = waiters.get(img);
  if (!waiter) return;
  waiter.wait?.end();
  waiter.wait = undefined;
  waiting.delete(waiter);
}

/** A burst of events makes one sweep. */
export function sweepSoon(): void {
  if (isSweepDue || waiting.size === 0) return;
  isSweepDue = true;
  setTimeout(() => {
    isSweepDue = false;
    retryWaiting();
  }, SWEEP_AFTER_MS);
}

export function retryWaiting(): void {
  for (const waiter of [...waiting]) retry(waiter);
}

function retry(waiter: PedestalWaiter): void {
  const { img, opts, sp } = waiter;
  if (!waiter.wait) return;
  if (!img.isConnected || !MV.MVPedestal || showsAnother(img, sp)) {
    stopWaiting(img);
    return;
  }
  if (!mayTryNow(waiter)) return;
  stopWaiting(img);
  attempt('pedestal3d.retry', () => MV.MVPedestal?.attach(img, opts));
  if (host.active?.img === img) waiters.get(img)?.tries.push(Date.now());
}

function mayTryNow(waiter: PedestalWaiter): boolean {
  if (host.active?.img.isConnected) return false;
  if (document.hidden || !isOnScreen(waiter.img)) {
    waiter.cancelPoll?.();
    if (waiter.polls++ < POLL.most) waiter.cancelPoll = waiter.wait?.after(POLL.everyMs, () => retry(waiter));
    return false;
  }
  waiter.tries = waiter.tries.filter((at) => Date.now() - at < TIMING.pedestal.reWin);
  return allowed(waiter.sp) && !isStruck(waiter.sp) && waiter.tries.length < MOST_TRIES;
}

function showsAnother(img: HTMLImageElement, sp: SpeciesId): boolean {
  const address = img.dataset.art2d ?? addressOf(img);
  const shown = MV.MVStill?.ident(address)?.sp ?? /(\w+)-[abc]\.webp(?:[?#].*)?$/.exec(address)?.[1];
  return shown !== undefined && shown !== sp;
}
