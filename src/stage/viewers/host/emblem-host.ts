// Lays the 3D emblem over a flat one. The flat one is hidden only while the viewer shows, and only one viewer lives.

import { Lifetime } from '../../../base/platform/lifetime';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { gate } from '../../gate/viewers/viewer-gate';
import { viewers } from '../../gate/viewers/viewer-registry';
import { type EmblemTier, tierOf } from '../protocol/emblems';
import { frameAddress, onReply, overlayFrame } from './frame';
import { afterInSight, matchCovers, powerOn, TIMING, tell } from './viewer-host';

export interface EmblemHandle {
  readonly shown: boolean;
  swap(tierName: string): void;
  reveal(): void;
  destroy(): void;
}

interface EmblemOptions {
  zoom?: number;
  onShown?(): void;
}

const OVERSCAN = { left: '-15%', top: '-15%', width: '130%', height: '130%', zIndex: '3' };
/** The widest wings just fit. */
const USUAL_ZOOM = 0.98;
const MOST_PIXEL_RATIO = 2;
const NARROWEST_BOX = 4;

let active: Lifetime | undefined;

function emblemIsAllowed(): boolean {
  return funFlags.on('emblem3d') && gate('emblemview').ok;
}

/** `box` is positioned, and holds the flat emblem. */
export function attachEmblem(
  box: HTMLElement | null,
  tierName: string,
  { zoom = USUAL_ZOOM, onShown }: EmblemOptions = {},
): EmblemHandle | undefined {
  if (!box?.isConnected || !emblemIsAllowed()) return undefined;
  // The old viewer ends before the new one registers, so the two don't compete for a place.
  active?.end();
  const life = new Lifetime('viewer');
  const frame = overlayFrame('mv-emblem3d', OVERSCAN);
  setFields(frame.style, OVERSCAN);
  const id = viewers.register({ kind: 'emblem', iframe: frame, modal: true, release: () => life.end() });
  // A refused place returns before the frame is in the page, so the flat emblem simply stays.
  if (!id) return undefined;

  // The frame's address carries this tier. A `swap` before the viewer is ready changes `tier`
  // alone, and the difference is made good on 'ready'.
  const firstTier = tierOf(tierName);
  let tier: EmblemTier = firstTier;
  let shown = false;
  // Silent until the viewer shows and after its life has ended, so the handle may be used at any
  // time.
  const say = (type: string, fields = {}) => shown && !life.ended && tell({ frame }, type, fields);
  // A viewer that isn't ready in time ends, with the flat emblem still untouched.
  const cancelLimit = afterInSight(life, TIMING.emblem.ready, () => life.end());
  onReply(life, frame, ({ type }) => {
    if (type === 'error') life.end();
    if (type !== 'ready' || shown) return;
    shown = true;
    cancelLimit();
    if (tier !== firstTier) say('tier', { tier });
    takePlace(life, box, frame);
    onShown?.();
  });

  // Held to 2: a screen of 3 asks for 2, and a ratio of 0 or none counts as 1.
  const pr = Math.min(devicePixelRatio || 1, MOST_PIXEL_RATIO);
  const { src, low } = gate('emblemview');
  frame.src = frameAddress(src, { tier, pr, zoom, low: low && 1 });
  box.append(frame);
  active = life;
  life.add(() => viewers.unregister(id));
  life.add(powerOn(frame));
  life.add(() => viewers.teardown(frame));
  life.listen(window, 'mv3d-pref', () => emblemIsAllowed() || life.end());
  pauseOutOfSight(life, box, frame);

  return {
    get shown() {
      return shown && !life.ended;
    },
    swap(name) {
      // Compares tiers and not names, so two names of the same tier cause no swap.
      if (tierOf(name) === tier) return;
      tier = tierOf(name);
      say('swap', { to: tier });
    },
    reveal: () => void say('reveal'),
    destroy: () => life.end(),
  };
}

function takePlace(life: Lifetime, box: HTMLElement, frame: HTMLIFrameElement): void {
  // The viewer's frame is a child of the box too, so the loop hides it with the rest. That is why
  // it is made visible after the loop.
  const covered = [...box.children].filter(
    (child) => child instanceof HTMLElement || child instanceof SVGElement,
  );
  for (const { style } of covered) {
    // The inline value from before is put back when the life ends, whatever it was.
    const before = style.visibility;
    style.visibility = 'hidden';
    life.add(() => style.setProperty('visibility', before));
  }
  frame.style.visibility = 'visible';
}

function pauseOutOfSight(life: Lifetime, box: HTMLElement, frame: HTMLIFrameElement): void {
  // Starts as true because a new viewer runs without being told to. From then on just the changes
  // are sent.
  let isRunning = true;
  function check(): void {
    // A box that has left the page ends the viewer, and the test of `life.ended` below then stops
    // any message.
    if (!box.isConnected) life.end();
    const { width, top, bottom } = box.getBoundingClientRect();
    // A box scrolled off above or below is out of sight, as is one no more than 4 pixels wide. Its
    // place from left to right isn't looked at.
    const isSeen = !document.hidden && width > NARROWEST_BOX && bottom > 0 && top < innerHeight;
    if (life.ended || isSeen === isRunning) return;
    isRunning = isSeen;
    tell({ frame }, isSeen ? 'resume' : 'pause');
  }
  // The timer rests while the page is hidden or a match covers it. The two events below call
  // `check` directly, so hiding the page still sends 'pause'.
  life.every(TIMING.emblem.vis, () => document.hidden || matchCovers() || check());
  life.listen(document, 'visibilitychange', check);
  life.listen(window, 'mv3d-cover', check);
}
