// A tap does what the player saw. What a tap, the network or a closing layer brings under the finger has to be noticed
// before it can be pressed: until then the second half of a double tap, or a finger already on its way, does nothing.
// The same button can be tapped as fast as one likes for as long as it says the same, numbers apart.
import { type FormerTap, isAsPressed, type Thing, thingAt, wasSeen, watchSights } from './sights';

interface Press {
  thing: Thing;
  point: Point;
  /** Close to the tap before it. */
  isSecond: boolean;
  counts: boolean;
}

type Point = FormerTap['point'];

const FINGER_PX = 40;
/** Whoever has got no answer for as long does not tap for the same thing again. */
const PATIENCE_MS = 3000;
/** Whoever leaves several screens in a row taps where the last way back was. */
const BACK = '.back';

const presses = new Map<number, Press>();
/** The press that a click is about to follow. */
let lifted: Press | undefined;
let lastTap: FormerTap | undefined;

export function installTaps(): void {
  watchSights();
  const first = { capture: true, passive: true };
  window.addEventListener('pointerdown', beginPress, first);
  window.addEventListener('pointerup', endPress, first);
  window.addEventListener('click', judgeClick, { capture: true });
  // Who scrolls brings other things under the finger on purpose.
  window.addEventListener('pointercancel', forgetTap, first);
  window.addEventListener('wheel', forgetTap, first);
}

function beginPress(event: PointerEvent): void {
  const thing = event.isTrusted ? thingAt(event.target) : undefined;
  lifted = undefined;
  presses.delete(event.pointerId);
  if (!thing) return;
  const tap = tapOn(thing, event);
  const counts = isRepeated(thing) || wasSeen(tap);
  const press = { thing, point: tap.point, isSecond: tap.follows !== undefined, counts };
  presses.set(event.pointerId, press);
  withhold(press, event);
}

function isRepeated({ element, meaning }: Thing): boolean {
  const before = lastTap?.thing;
  return meaning !== undefined && before?.element === element && before.meaning === meaning;
}

function tapOn(thing: Thing, event: PointerEvent) {
  const goesFurtherBack = thing.element.matches(BACK) && lastTap?.thing.element.matches(BACK);
  const { timeStamp: at, clientX: x, clientY: y } = event;
  const isSecond = lastTap && isNear(lastTap.point, event) && at - lastTap.at < PATIENCE_MS;
  return { thing, at, point: { x, y }, follows: isSecond && !goesFurtherBack ? lastTap : undefined };
}

function isNear({ x, y }: Point, { clientX, clientY }: PointerEvent): boolean {
  return Math.hypot(clientX - x, clientY - y) < FINGER_PX;
}

function endPress(event: PointerEvent): void {
  lifted = presses.get(event.pointerId);
  presses.delete(event.pointerId);
  if (lifted?.counts === false) withhold(lifted, event);
  // A drag is no tap.
  else lastTap = lifted && isNear(lifted.point, event) ? { ...lifted, at: event.timeStamp } : undefined;
}

/** Some controls answer a finger before it makes a click. Other presses may begin a drag. */
function withhold({ counts, isSecond, thing }: Press, event: Event): void {
  if (!counts && isSecond && thing.meaning !== undefined) event.stopImmediatePropagation();
}

function judgeClick(event: MouseEvent): void {
  const press = event.detail > 0 ? lifted : undefined;
  lifted = undefined;
  // What the game clicks by itself, no player has to see.
  if (!event.isTrusted) return;
  if (press ? press.counts && isAsPressed(press.thing) : keyCounts(event)) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** From a keyboard or a screen reader. */
function keyCounts(event: MouseEvent): boolean {
  const thing = thingAt(event.target);
  return !thing || wasSeen({ thing, at: event.timeStamp });
}

function forgetTap(): void {
  lastTap = undefined;
}
