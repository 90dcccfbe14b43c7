// A swipe from the left edge pulls the screen away and leads back.

import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { mvHaptic } from '../../platform/haptics';
import { goBack } from './go-back';
import { forgetSafeInset, panelAt } from './swipe-target';

/**
 * One touch, from its start until it lifts or is given up. Until `lock` is set the panel's styles
 * are untouched, so the gesture can be dropped without any cleaning up.
 */
interface Gesture {
  panel: HTMLElement;
  finger: number;
  startX: number;
  startY: number;
  lastX: number;
  lastAt: number;
  dx: number;
  /** Smoothed, in px per ms. */
  vx: number;
  /** Set once the panel follows the finger. */
  lock?: { width: number; restore(): void };
}

const LOCK = { sidewaysPx: 8, sidewaysRatio: 1.2, downPx: 10 };
const COMMIT = { share: 0.35, flickSpeed: 0.45, flickPx: 24 };
const SLIDE = { slowestSpeed: 1.2, shortestMs: 90, longestMs: 220, slackMs: 10 };
const SPRING_BACK_MS = 220;
const NEW_SPEED_WEIGHT = 0.6;

let gesture: Gesture | undefined;
/**
 * True while a released panel is still sliding. No new swipe starts then, as it would save the
 * half-finished styles as the panel's own.
 */
let releasing = false;

/** Other owners of gestures ask this first, and leave a claimed touch alone. */
export function swipeBackClaims(event: PointerEvent): boolean {
  // Uses the same test as `start`, so both agree on which touches belong to the swipe.
  return event.pointerType === 'touch' && canStart(event.clientX, event.clientY) !== null;
}

export function installSwipeBack(): void {
  const blocking = { capture: true, passive: false };
  // Passive, since `start` never prevents the default. Moves and ends must be able to, and
  // capturing lets them stop the event before the screen's own handlers hear it.
  document.addEventListener('touchstart', start, { capture: true, passive: true });
  document.addEventListener('touchmove', move, blocking);
  document.addEventListener('touchend', end, blocking);
  document.addEventListener('touchcancel', end, blocking);
  window.addEventListener('resize', forgetSafeInset);
  window.addEventListener('orientationchange', forgetSafeInset);
}

/** Far enough, or a quick flick. */
export function swipeCommits(dx: number, vx: number, width: number): boolean {
  // On a panel 400 px wide this takes more than 140 px, or more than 24 px at over 0.45 px per ms.
  return dx > width * COMMIT.share || (vx > COMMIT.flickSpeed && dx > COMMIT.flickPx);
}

function canStart(x: number, y: number): HTMLElement | null {
  return attempt('swipeBack.target', () => panelAt(x, y)) ?? null;
}

function start({ touches, timeStamp }: TouchEvent): void {
  const interrupted = gesture;
  gesture = undefined;
  // A second finger also ends the running swipe. If the panel had moved, springing back sets
  // `releasing`, and the next line then ignores the new touch.
  if (interrupted) springBack(interrupted);
  if (releasing || touches.length !== 1) return;
  const { identifier: finger, clientX: startX, clientY: startY } = touches[0];
  const panel = canStart(startX, startY);
  if (panel) gesture = { panel, finger, startX, startY, lastX: startX, lastAt: timeStamp, dx: 0, vx: 0 };
}

function move(event: TouchEvent): void {
  const touch = fingerIn(event);
  if (!gesture || !touch) return;
  const [dx, down] = [touch.clientX - gesture.startX, Math.abs(touch.clientY - gesture.startY)];
  // At 12 px across, 8 px down still locks, as 12 is more than 9.6. `??=` takes the panel once;
  // taking it again would save the swipe's styles as the original ones.
  if (dx > LOCK.sidewaysPx && dx > down * LOCK.sidewaysRatio) gesture.lock ??= takePanel(gesture.panel);
  if (!gesture.lock) {
    // Given up until the next touch, so the page scrolls as usual.
    if (down > LOCK.downPx || dx < -LOCK.sidewaysPx) gesture = undefined;
    return;
  }
  keepToOurselves(event);
  // At least 1 ms, as two events can share a time stamp.
  const speed = (touch.clientX - gesture.lastX) / Math.max(1, event.timeStamp - gesture.lastAt);
  // Smoothing damps a single jerky event: from rest, two readings of 1 give 0.6 and then 0.84.
  gesture.vx += (speed - gesture.vx) * NEW_SPEED_WEIGHT;
  setFields(gesture, { lastX: touch.clientX, lastAt: event.timeStamp, dx: Math.max(0, dx) });
  gesture.panel.style.transform = `translateX(${gesture.dx}px)`;
}

function end(event: TouchEvent): void {
  const ended = gesture;
  if (!ended || !fingerIn(event)) return;
  // Cleared after `fingerIn`, which compares with `gesture` and would find nothing otherwise.
  gesture = undefined;
  // A touch that never locked was a tap or a scroll, and its event goes on untouched.
  if (!ended.lock) return;
  keepToOurselves(event);
  // A cancelled touch springs back however far it came.
  if (event.type === 'touchend' && swipeCommits(ended.dx, ended.vx, ended.lock.width))
    commit(ended, ended.lock.width);
  else springBack(ended);
}

function commit(ended: Gesture, width: number): void {
  const { dx, vx } = ended;
  // With 240 px left, a slow finger takes 200 ms at the slowest speed of 1.2; at 3 px per ms the
  // 80 ms are raised to 90.
  const ms = clamp((width - dx) / Math.max(SLIDE.slowestSpeed, vx), SLIDE.shortestMs, SLIDE.longestMs);
  mvHaptic('light');
  release(ended, width, `${ms}ms cubic-bezier(.3,.7,.4,1)`, ms + SLIDE.slackMs, goBack);
}

function springBack(ended: Gesture): void {
  release(ended, 0, '.2s cubic-bezier(.22,.61,.36,1)', SPRING_BACK_MS, () => {});
}

function release(
  { panel, lock }: Gesture,
  toX: number,
  timing: string,
  ms: number,
  arrive: () => void,
): void {
  if (!lock) return;
  releasing = true;
  panel.style.transition = `transform ${timing}`;
  panel.style.transform = `translateX(${toX}px)`;
  // A timer, because `transitionend` does not come when the panel is already in place.
  setTimeout(() => {
    // The way back is taken before the styles return, or the old screen would jump into view
    // again.
    attempt('swipeBack.commit', arrive);
    lock.restore();
    releasing = false;
  }, ms);
}

function takePanel({ style, offsetWidth, classList: names }: HTMLElement): Gesture['lock'] {
  // These are the inline styles, so putting them back hands control to the stylesheet again.
  const { transform, transition, boxShadow, willChange } = style;
  const { classList } = document.documentElement;
  setFields(style, {
    transition: 'none',
    boxShadow: '-10px 0 26px rgba(0,0,0,.45)',
    willChange: 'transform',
  });
  classList.add('mv-swiping-back');
  return {
    width: Math.max(1, offsetWidth || innerWidth),
    restore() {
      // A layer that was pulled away still fades, and must not do so in its old place.
      if (!names.contains('mv-leaving')) setFields(style, { transform, transition, boxShadow, willChange });
      classList.remove('mv-swiping-back');
    },
  };
}

function fingerIn({ changedTouches }: TouchEvent): Touch | undefined {
  // Without a gesture this compares with undefined, which matches no finger.
  return [...changedTouches].find(({ identifier }) => identifier === gesture?.finger);
}

function keepToOurselves(event: Event): void {
  // Once the browser has begun to scroll, a move can no longer be cancelled.
  if (event.cancelable) event.preventDefault();
  event.stopPropagation();
}
