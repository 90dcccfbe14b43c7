// The one frame loop of all canvas pedestals: at most 30 pictures a second, a slow poll while one waits to be seen,
// and nothing at all while nothing moves.

import { reducedMotion } from '../../../base/ui/feel/motion';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import { frameClock } from '../../fx2d/frame-clock';
import { isOnScreen } from '../stills/hand-over';
import { planBeat, react, removeCanvas } from './canvas-form';
import { type ArtSquare, measureSquare, placeCanvas } from './canvas-layout';
import { drawPedestal } from './draw';
import { canvasPedestals, NEVER, type PedestalItem } from './stands';

/** What a pedestal needs of the loop after a frame. */
type Need = 'frames' | 'poll' | 'nothing';

/**
 * A tick is due 2 ms before the full period, so a frame that arrives slightly early still counts.
 */
const FRAME_MS = { period: 33.333, due: 31.333, askedAhead: 12, poll: 250 };
const TRUSTED_MS = { visible: 250, hidden: 200, layout: 500 };
const FIRST_REACTION_DELAY_MS = 120;

/**
 * At most one frame request or one alignTimer is outstanding; kick checks both, which keeps a
 * second loop from starting beside the first.
 */
let frameAsked = false;
let alignTimer: ReturnType<typeof setTimeout> | undefined;
let pollTimer: ReturnType<typeof setTimeout> | undefined;
let lastFullTick = NEVER;

document.addEventListener('visibilitychange', layOutAgain);
window.addEventListener('resize', layOutAgain);
matchMedia('(prefers-reduced-motion: reduce)').addEventListener('change', layOutAgain);

/**
 * Safe to call at any time: it does nothing while a frame is on its way, the page is hidden or no
 * pedestal stands. It also replaces a waiting poll.
 */
export function kick(): void {
  if (frameAsked || alignTimer !== undefined || document.hidden || !canvasPedestals.length) return;
  clearTimeout(pollTimer);
  frameAsked = true;
  requestAnimationFrame(frame);
}

function layOutAgain(): void {
  for (const item of canvasPedestals) setFields(item, { dirty: true, lastLayout: NEVER });
  kick();
}

function frame(now: number): void {
  frameAsked = false;
  // Nothing is asked for here; the visibilitychange listener starts the loop again when the page
  // is back.
  if (document.hidden) return;
  // The filter makes a new array, so removeCanvas can shorten the list during this loop.
  for (const item of canvasPedestals.filter(({ img, canvas }) => !img.isConnected || !canvas.isConnected))
    removeCanvas(item);

  const fullTick = now - lastFullTick >= FRAME_MS.due;
  // All reading comes before any writing, so that the page is laid out once at most.
  const measured = canvasPedestals.map((item) => ({ item, square: measure(item, now) }));
  frameClock.beginFrame();
  const needs = measured.map(({ item, square }) => advance(item, square, now, fullTick));
  if (fullTick) lastFullTick = now;

  // One moving pedestal is enough to keep frames coming, and the poll serves only when none moves.
  // With neither, the loop rests until the next kick.
  if (needs.includes('frames')) aimNextFrame();
  else if (needs.includes('poll')) pollTimer = setTimeout(kick, FRAME_MS.poll);
}

function aimNextFrame(): void {
  // After a full tick at 1000 ms, with the clock at 1004, the wait is about 17 ms. The frame is
  // then asked for near 1021, which skips a 60 Hz screen's frame at 1017 and catches the one at
  // 1033.
  const wait = lastFullTick + FRAME_MS.period - FRAME_MS.askedAhead - performance.now();
  if (wait <= 0) {
    kick();
    return;
  }
  alignTimer = setTimeout(() => {
    alignTimer = undefined;
    kick();
  }, wait);
}

/** Undefined when no layout is due. */
function measure(item: PedestalItem, now: number): ArtSquare | null | undefined {
  if (now - item.lookedAt >= (item.visible ? TRUSTED_MS.visible : TRUSTED_MS.hidden)) {
    const visible = isOnScreen(item.img);
    // A pedestal that comes back into view may have an old picture and place, so both are renewed.
    if (visible && !item.visible) setFields(item, { dirty: true, lastLayout: NEVER });
    item.visible = visible;
    item.lookedAt = now;
  }
  const due = !item.box || now - item.lastLayout > TRUSTED_MS.layout;
  return item.visible && due ? measureSquare(item) : undefined;
}

function advance(
  item: PedestalItem,
  square: ArtSquare | null | undefined,
  now: number,
  fullTick: boolean,
): Need {
  // Null means that measuring failed and is tried again later; undefined means that the last
  // layout still holds, so it passes.
  if (!item.visible || item.awaitsEntrance || !item.img.complete || square === null) return 'poll';
  if (square) {
    const hasMoved = placeCanvas(item, square);
    // A picture that moved is often put on its stone's middle a frame later, as when a phone is turned.
    item.lastLayout = hasMoved ? NEVER : now;
    item.dirty ||= hasMoved;
  }
  // Under reduced motion frames go on only while a glow fades or a moved canvas has yet to settle.
  const moves = !reducedMotion() || item.glowT0 > 0 || item.lastLayout === NEVER;
  if (!reducedMotion() && item.shown && !item.reaction) beatWhenDue(item, now);
  // A dirty item is drawn even between full ticks; plain movement waits for one.
  if (item.dirty || (moves && fullTick)) {
    // A creature that could not be drawn loses its canvas, and the image takes its place again.
    if (!attempt('pedestal.draw', () => drawPedestal(item, now))) {
      removeCanvas(item);
      return 'nothing';
    }
    item.dirty = false;
    if (!item.shown) takeOver(item, now);
  }
  return moves ? 'frames' : 'nothing';
}

/**
 * The first call only sets a time. With the flag off, beats are still planned but start no
 * reaction.
 */
function beatWhenDue(item: PedestalItem, now: number): void {
  if (!item.nextBeat) planBeat(item, now, 'first');
  if (now < item.nextBeat) return;
  planBeat(item, now);
  if (funFlags.on('heroLife')) react(item, 'beat', now);
}

/**
 * Runs after the first successful draw, so there is no gap between image and canvas.
 */
function takeOver(item: PedestalItem, now: number): void {
  const { style } = item.img;
  item.shown = true;
  item.canvas.style.visibility = 'visible';
  // Hidden by visibility and not by display, because the image must keep its box for
  // measureSquare.
  style.visibility = 'hidden';
  item.stoppedAnimation = !style.animation;
  if (item.stoppedAnimation) style.animation = 'none';
  // A reaction given at the start has no time yet; it begins 120 ms after the creature appears.
  if (item.reaction) item.reactT0 ??= now + FIRST_REACTION_DELAY_MS;
}
