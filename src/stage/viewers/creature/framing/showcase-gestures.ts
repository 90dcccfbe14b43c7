// The player's hands on the showcase: drag to spin and tilt, pinch or wheel to zoom, tap to play, tap twice to reset.
import { setFields } from '../../../../game/core/records';
import type { IdleLife } from '../idle-life';
import type { CreatureView } from '../view';

export interface Orbit {
  readonly zoom: number;
  zoomTo(zoom: number): void;
  tilt(radians: number): void;
  reset(): void;
}

interface Spot {
  x: number;
  y: number;
}

/**
 * Measured from where the press began, not along the path; once it is reached, the press stays a
 * drag even if the finger comes back.
 */
const DRAG_FROM_PIXELS = 6;
const TILT_PER_PIXEL = 0.005;
/**
 * Used in an exponent, so equal turns either way cancel out: a deltaY of 100 multiplies the zoom
 * by about 0.89, and -100 by about 1.13.
 */
const ZOOM_PER_WHEEL = 0.0012;
const TAP = { longestMs: 350, doubleMs: 320 };

/** For the page's life: a showcase never gets a second creature. */
export function installShowcaseGestures(view: CreatureView, orbit: Orbit, life: IdleLife): void {
  const { canvas, turntable } = view;
  const fingers = new Map<number, Spot>();
  const press = { x: 0, y: 0, at: 0, hasMoved: false };
  const pinch = { span: 1, zoom: 1 };
  let tappedAt = Number.NEGATIVE_INFINITY;

  const span = (): number => {
    // Needs two fingers down; a third is left out. Two on the same spot give 1, because the span
    // becomes a divisor in `move`.
    const [one, other] = fingers.values();
    return Math.hypot(one.x - other.x, one.y - other.y) || 1;
  };

  function down({ pointerId, clientX: x, clientY: y, timeStamp }: PointerEvent): void {
    view.keepAwake();
    // Keeps moves and the release coming after the finger leaves the canvas; otherwise its entry
    // could stay in `fingers`.
    canvas.setPointerCapture(pointerId);
    fingers.set(pointerId, { x, y });
    if (fingers.size === 1) setFields(press, { x, y, at: timeStamp });
    else setFields(pinch, { span: span(), zoom: orbit.zoom });
    // A press with two fingers can't end as a tap, and the finger that stays after a pinch goes on
    // as a drag at once.
    press.hasMoved = fingers.size > 1;
    turntable.hold();
  }

  function move({ pointerId, clientX: x, clientY: y }: PointerEvent): void {
    const before = fingers.get(pointerId);
    if (!before) return;
    view.keepAwake();
    fingers.set(pointerId, { x, y });
    press.hasMoved ||= Math.hypot(x - press.x, y - press.y) >= DRAG_FROM_PIXELS;
    // Scaled from the pinch's start, not step by step: from zoom 1.2, a span that grows from 100
    // to 150 gives 1.8.
    if (fingers.size > 1) orbit.zoomTo((pinch.zoom * span()) / pinch.span);
    else if (press.hasMoved) {
      turntable.drag(x - before.x);
      orbit.tilt((y - before.y) * TILT_PER_PIXEL);
    }
  }

  function up(event: PointerEvent): void {
    if (!fingers.delete(event.pointerId) || fingers.size > 0) return;
    view.keepAwake();
    turntable.release();
    if (!press.hasMoved && event.timeStamp - press.at < TAP.longestMs) tap(event);
  }

  function tap({ clientX, clientY, timeStamp }: PointerEvent): void {
    const isSecond = timeStamp - tappedAt < TAP.doubleMs;
    // Forgetting the time after a pair makes a third quick tap the first of a new one.
    tappedAt = isSecond ? Number.NEGATIVE_INFINITY : timeStamp;
    if (isSecond) {
      orbit.reset();
      view.send('reset');
      return;
    }
    const name = life.gesture();
    if (name) view.send('tap', { name, x: clientX / innerWidth, y: clientY / innerHeight });
  }

  function wheel(event: WheelEvent): void {
    event.preventDefault();
    view.keepAwake();
    orbit.zoomTo(orbit.zoom * Math.exp(-event.deltaY * ZOOM_PER_WHEEL));
  }

  canvas.style.touchAction = 'none';
  canvas.addEventListener('pointerdown', down);
  canvas.addEventListener('pointermove', move);
  canvas.addEventListener('pointerup', up);
  canvas.addEventListener('pointercancel', up);
  canvas.addEventListener('wheel', wheel, { passive: false });
}
