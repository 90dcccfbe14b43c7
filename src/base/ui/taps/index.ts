// A tap does what the player saw. What a tap, the network or a closing layer brings under the finger has to be noticed
// before it can be pressed: until then the second half of a double tap, or a finger already on its way, does nothing.
// The same button can be tapped as fast as one likes for as long as it says the same, numbers apart.
import { reducedMotion } from '../feel';
import { type FormerTap, isAsPressed, type Thing, thingAt, wasSeen, watchSights } from './sights';

interface Press {
  thing: Thing;
  point: Point;
  /** Close to the tap before it. */
  isSecond: boolean;
  counts: boolean;
}

type Point = NonNullable<FormerTap['point']>;

const FINGER_PX = 40;
const MOST_FINGERS = 4;
/** Whoever has got no answer for as long does not tap for the same thing again. */
const PATIENCE_MS = 3000;
/** Whoever leaves several screens in a row taps where the last way back was. */
const BACK = '.back';
/** What these do cannot be undone. */
const ANSWERS = '.danger, .mv-confirm .primary';
/** On buttons that spend something at once: the price, or a mark where it stands beside the button. */
const [PRICE, SPENDS] = ['.price', '[data-spends]'];
/** Whoever hammers on, with one thumb or with two, has read neither the question nor the price. */
const CALM_MS = { question: 300, price: 800 };
/** Of a button that has not taken the player's money: it would seem broken. */
const REFUSAL = {
  frames: { translate: ['0', '-0.3rem', '0.3rem', '0'] },
  stillFrames: { opacity: ['1', '0.5', '1'] },
  ms: 220,
};
const PRESSING_KEYS = ['Enter', ' '];
/** By the browser, again and again for as long as it is held. */
const PRESSED_BY_ENTER = 'a[href], button, summary';

const presses = new Map<number, Press>();
/** The press that a click is about to follow. */
let lifted: Press | undefined;
/** A label passes each click on to it, as one more click. */
let labelled: Element | null | undefined;
/** The latest ones, the last first: two thumbs tap at two places. */
let taps: (FormerTap & { point: Point })[] = [];
let lastKeyPress: FormerTap | undefined;
/** Whether it counted or not. */
let lastPress: (FormerTap & Pick<Press, 'counts'>) | undefined;

export function installTaps(): void {
  watchSights();
  const first = { capture: true, passive: true };
  window.addEventListener('pointerdown', beginPress, first);
  window.addEventListener('pointerup', endPress, first);
  window.addEventListener('click', judgeClick, { capture: true });
  window.addEventListener('keydown', followKey, { capture: true });
  // Who scrolls brings other things under the finger on purpose.
  window.addEventListener('pointercancel', forgetTaps, first);
  window.addEventListener('wheel', forgetTaps, first);
}

function beginPress(event: PointerEvent): void {
  const thing = event.isTrusted ? thingAt(event.target) : undefined;
  lifted = undefined;
  labelled = undefined;
  presses.delete(event.pointerId);
  if (!thing) return;
  const tap = tapOn(thing, event);
  const counts = !isHasty(tap) && (taps.some((before) => isRepeated(thing, before)) || wasSeen(tap));
  lastPress = { ...tap, counts };
  const press = { thing, point: tap.point, isSecond: tap.follows !== undefined, counts };
  presses.set(event.pointerId, press);
  withhold(press, event);
}

function isHasty({ thing: { element }, at }: FormerTap): boolean {
  if (!lastPress || (lastPress.counts && lastPress.thing.element === element)) return false;
  const calmFor = at - lastPress.at;
  if (element.matches(ANSWERS) && calmFor < CALM_MS.question) return true;
  return !lastPress.counts && calmFor < CALM_MS.price && hasPrice(element);
}

function hasPrice(element: Element): boolean {
  return element.matches(SPENDS) || element.querySelector(PRICE) !== null;
}

function isRepeated({ element, meaning }: Thing, last: FormerTap | undefined): boolean {
  return meaning !== undefined && last?.thing.element === element && last.thing.meaning === meaning;
}

function tapOn(thing: Thing, event: PointerEvent) {
  const { timeStamp: at, clientX: x, clientY: y } = event;
  const before = taps.find((tap) => isNear(tap.point, event) && at - tap.at < PATIENCE_MS);
  const goesFurtherBack = thing.element.matches(BACK) && before?.thing.element.matches(BACK);
  return { thing, at, point: { x, y }, follows: goesFurtherBack ? undefined : before };
}

function isNear({ x, y }: Point, { clientX, clientY }: PointerEvent): boolean {
  return Math.hypot(clientX - x, clientY - y) < FINGER_PX;
}

function endPress(event: PointerEvent): void {
  lifted = presses.get(event.pointerId);
  presses.delete(event.pointerId);
  if (lifted?.counts === false) withhold(lifted, event);
  // A drag is no tap.
  else if (!lifted || !isNear(lifted.point, event)) forgetTaps();
  else taps = [{ ...lifted, at: event.timeStamp }, ...taps].slice(0, MOST_FINGERS);
}

/** Some controls answer a finger before it makes a click. Other presses may begin a drag. */
function withhold({ counts, isSecond, thing }: Press, event: Event): void {
  if (!counts && isSecond && thing.meaning !== undefined) event.stopImmediatePropagation();
}

function judgeClick(event: MouseEvent): void {
  const press = event.detail > 0 ? lifted : undefined;
  lifted = undefined;
  // What the game clicks by itself, no player has to see.
  if (!event.isTrusted || event.target === labelled) return;
  if (press ? press.counts && isAsPressed(press.thing) : keyCounts(event)) {
    labelled = event.target instanceof Element ? event.target.closest('label')?.control : undefined;
    return;
  }
  event.preventDefault();
  event.stopImmediatePropagation();
  const refused = thingAt(event.target)?.element;
  if (refused && hasPrice(refused))
    refused.animate(reducedMotion() ? REFUSAL.stillFrames : REFUSAL.frames, REFUSAL.ms);
}

/** A held key presses once. Whoever walks on to another control has looked at it. */
function followKey(event: KeyboardEvent): void {
  if (!PRESSING_KEYS.includes(event.key)) lastKeyPress = lastPress = undefined;
  const isHeld = event.repeat && event.key === 'Enter';
  if (isHeld && event.target instanceof Element && event.target.matches(PRESSED_BY_ENTER))
    event.preventDefault();
}

/** From a keyboard or a screen reader. */
function keyCounts({ target, timeStamp: at }: MouseEvent): boolean {
  const thing = thingAt(target);
  if (!thing) return true;
  const press = { thing, at };
  const counts =
    !isHasty(press) && (isRepeated(thing, lastKeyPress) || wasSeen({ ...press, follows: lastKeyPress }));
  lastPress = { ...press, counts };
  if (counts) lastKeyPress = press;
  return counts;
}

/** For what presses a control in the player's name, as for a game controller. */
export function hasBeenSeen(control: Element): boolean {
  const thing = thingAt(control);
  return thing !== undefined && wasSeen({ thing, at: performance.now() });
}

function forgetTaps(): void {
  taps = [];
}
