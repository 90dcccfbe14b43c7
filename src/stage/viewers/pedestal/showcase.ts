// One creature over the whole window, to spin, zoom and tap. The touches go to the frame itself.

import { html, renderInto } from '../../../base/ui/html';
import { setFields } from '../../../game/core/records';
import './showcase.css';
import { Lifetime } from '../../../base/platform/lifetime';
import { finiteOr, TAU } from '../../../game/core/numbers';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { SpeciesId } from '../../../game/rules/creatures';
import { viewers } from '../../gate/viewers/viewer-registry';
import { frameAddress, onReply } from '../host/frame';
import { afterInSight, powerOn, TIMING, tell } from '../host/viewer-host';
import { prime, supports } from './manifest';
import { hatFor, sourceFor, stageIndex, strikeSpecies, typeColorOf } from './permission';
import { host } from './state';

interface ShowcaseOptions {
  name?: string;
  sub?: string;
  /** "#" and six hexadecimal digits. */
  color?: string;
  hat?: string | null;
  onClose?(): void;
  onGesture?(name: string): void;
}

interface PedestalShowcase {
  readonly overlay: HTMLElement;
  readonly frame: HTMLIFrameElement;
  readonly life: Lifetime;
  readonly options: ShowcaseOptions;
}

const USUAL_COLOR = '#6aa8ff';
const PRIORITY = 3;
const HINT_MS = 5000;
const FADE_MS = 240;
const TAP = { ringMs: 700, sparkMs: 850, sparks: 9, nearest: 40, farthest: 110, lift: 20 };

/**
 * The one showcase there can be; openFull refuses a second while this is set.
 */
let open: PedestalShowcase | null = null;

export function isShowcaseOpen(): boolean {
  return open !== null;
}

/** False when it cannot be had; the caller then shows a flat one. */
export function openFull(sp: SpeciesId, stage: string, options: ShowcaseOptions = {}): boolean {
  prime();
  if (open || !supports(sp)) return false;
  const frame = setFields(document.createElement('iframe'), { title: t('render.pedestal.model') });
  frame.setAttribute('scrolling', 'no');
  const vid = viewers.register({
    kind: 'pedestal-full',
    iframe: frame,
    modal: true,
    pri: PRIORITY,
    release: closeFull,
  });
  // Nothing has been added to the page or stored in open yet, so returning is enough.
  if (!vid) return false;

  // Anything but "#" and six hexadecimal digits, such as "red" or "#fff", falls back to the usual
  // colour. The accepted value goes into a style and, without its "#", into the frame's address.
  const color = options.color?.match(/^#[\da-f]{6}$/i)?.[0] ?? USUAL_COLOR;
  const life = new Lifetime('viewer');
  // Set before the frame gets its address, since closeFull does nothing while this is null. From
  // here on, a pedestal that becomes ready underneath is paused as well.
  open = { overlay: buildOverlay(frame, color, options), frame, life, options };
  document.body.append(open.overlay);
  // Everything tied to life is undone by closeFull when it ends that life, so registration and
  // power need no separate clean-up there.
  life.add(() => viewers.unregister(vid));
  life.add(powerOn(frame));
  // The listeners are in place before the address is set below, so an early message from the page
  // is not missed.
  hearReplies(open, sp);
  closeOnEscape(open);
  if (host.active) tell(host.active, 'pause');
  frame.src = frameAddress(sourceFor(sp), {
    sp,
    stage: stageIndex(stage),
    tc: typeColorOf(sp),
    hat: hatFor('full', sp, options.hat),
    full: 1,
    calm: 0,
    tint: color.slice(1),
    pr: 2,
  });
  return true;
}

export function closeFull(): void {
  if (!open) return;
  const { overlay, frame, life, options } = open;
  // Cleared first, so a second close during the steps below does nothing, and onClose may open a
  // new showcase.
  open = null;
  life.end();
  viewers.teardown(frame);
  overlay.classList.remove('on');
  // A plain timer, because the showcase's own life has already ended. The overlay stays in the
  // page for 240 ms to fade out.
  setTimeout(() => overlay.remove(), FADE_MS);
  // A pedestal that is off screen stays paused.
  if (host.active?.running) tell(host.active, 'resume');
  // Called last, when the frame is torn down and the pedestal has been told to resume.
  attempt('showcase.close', () => options.onClose?.());
}

function buildOverlay(
  frame: HTMLIFrameElement,
  color: string,
  { name = '', sub = '' }: ShowcaseOptions,
): HTMLElement {
  const overlay = setFields(document.createElement('div'), { className: 'mv-p3d-full' });
  overlay.style.setProperty('--tc', color);
  overlay.setAttribute('role', 'dialog');
  overlay.setAttribute('aria-modal', 'true');
  overlay.setAttribute('aria-label', name);
  const content = html`
    <div class="mv-p3d-rays"></div>
    ${frame}
    <header>
      <div><h2>${name}</h2><p>${sub}</p></div>
      <button type="button" @click=${closeFull} aria-label="${t('render.pedestal.close')}">×</button>
    </header>
    <p class="mv-p3d-hint">${t('render.pedestal.hint')}</p>`;
  renderInto(overlay, content);
  return overlay;
}

/**
 * Needs no sequence number, unlike the pedestal's replies, because each showcase has a frame of
 * its own. The overlay gets its "on" class only at "ready"; until then the time limit is running.
 */
function hearReplies({ overlay, frame, life, options }: PedestalShowcase, sp: SpeciesId): void {
  // A failure also counts as a strike against the species, whereas closing by button or Escape
  // does not.
  const fail = (why: string): void => {
    strikeSpecies(sp, why);
    closeFull();
  };
  const cancelLimit = afterInSight(life, TIMING.pedestal.ready, () => fail('full-screen viewer not ready'));
  onReply(life, frame, ({ type, name, x, y }) => {
    if (type === 'error') fail('full-screen viewer error');
    else if (type === 'ready') {
      cancelLimit();
      overlay.classList.add('on');
      life.after(HINT_MS, () => overlay.classList.add('hinted'));
    } else if (type === 'tap') {
      // The viewer gives the tap as shares of the window: x = 0.25 in a window 1200 wide is 300
      // pixels. A missing coordinate falls back to the middle.
      sparkle(overlay, life, finiteOr(x, 0.5) * innerWidth, finiteOr(y, 0.5) * innerHeight);
      attempt('showcase.gesture', () => options.onGesture?.(String(name)));
    }
  });
}

/**
 * Key events inside the frame do not reach the page's window, so the same handler listens in both.
 * Reaching into contentWindow works only for a page of the same origin.
 */
function closeOnEscape({ frame, life }: PedestalShowcase): void {
  const hearKey = (event: KeyboardEvent): void => {
    if (event.key !== 'Escape') return;
    // Caught in the capture phase and stopped, so handlers further along do not act on the same
    // Escape.
    event.stopImmediatePropagation();
    closeFull();
  };
  life.listen(window, 'keydown', hearKey, { capture: true });
  // The first touch of the creature takes the keyboard into the frame.
  frame.addEventListener('load', () => frame.contentWindow?.addEventListener('keydown', hearKey));
}

function sparkle(overlay: HTMLElement, life: Lifetime, x: number, y: number): void {
  const add = (className: string, ms: number): HTMLElement => {
    const mote = setFields(document.createElement('i'), { className });
    setFields(mote.style, { left: `${x}px`, top: `${y}px` });
    overlay.append(mote);
    // If the showcase closes first, the mote goes with the overlay.
    life.after(ms, () => mote.remove());
    return mote;
  };
  add('mv-p3d-ripple', TAP.ringMs);
  for (let i = 0; i < TAP.sparks; i++) {
    const angle = Math.random() * TAU;
    // At least 40 and under 110 pixels; a random 0.5 gives 40 + 0.5 * 70 = 75.
    const distance = TAP.nearest + Math.random() * (TAP.farthest - TAP.nearest);
    // The lift moves each end point up by 20 pixels: angle 0 at distance 75 gives "75px -20px".
    const flight = `${Math.cos(angle) * distance}px ${Math.sin(angle) * distance - TAP.lift}px`;
    add('mv-p3d-spark', TAP.sparkMs).style.setProperty('--flight', flight);
  }
}
