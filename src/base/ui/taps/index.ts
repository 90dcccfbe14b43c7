// A tap does what the player saw. What a tap, the network or a closing layer brings under the finger has to be noticed
// before it can be pressed, and what takes something has to be read: until then the second half of a double tap, or a finger
// already on its way, does nothing. `judge.ts` decides that; here presses are gathered, and stopped where they don't count.
import { reducedMotion } from '../feel';
import { counts, isAtSamePlace, isNear, type JudgedPress, type Stake } from './judge';
import { isAsPressed, shownAt, type Thing, thingAt, watchSights } from './sights';

type GivenPress = JudgedPress & { thing: Thing };

/** Enough for two thumbs that hammer on. */
const REMEMBERED = 8;
const NOWHERE = { x: Number.POSITIVE_INFINITY, y: Number.POSITIVE_INFINITY };
/** On buttons that spend something at once: the price, or a mark where it stands beside the button. */
const [PRICE, SPENDS] = ['.price', '[data-spends]'];
/** What loses something, answers a question, or is a way out: out of a search, an offer, a dialog. */
const TAKES = '.danger, .plain, .mv-confirm .btn:not(.yes), .mv-layer, [data-takes]';
/** What the player may be tapping row by row, such as who becomes a friend. */
const DEED = '.btn[data-takes]';
/** Of a button that has not taken the player's money, or not done its deed: it would seem broken. */
const REFUSAL = {
  frames: { translate: ['0', '-0.3rem', '0.3rem', '0'] },
  stillFrames: { opacity: ['1', '0.5', '1'] },
  ms: 220,
};
const PRESSING_KEYS = ['Enter', ' '];
/** By the browser, again and again for as long as it is held. */
const PRESSED_BY_ENTER = 'a[href], button, summary';

/** The last one first, by finger or key, whether they counted or not. */
let latest: GivenPress[] = [];
/** By finger. */
const held = new Map<number, GivenPress>();
/** The press that a click is about to follow. */
let lifted: GivenPress | undefined;
/** A label passes each click on to it, as one more click. */
let labelled: Element | null | undefined;

export function installTaps(): void {
  watchSights();
  const first = { capture: true, passive: true };
  window.addEventListener('pointerdown', beginPress, first);
  window.addEventListener('pointerup', endPress, first);
  window.addEventListener('click', judgeClick, { capture: true });
  window.addEventListener('keydown', followKey, { capture: true });
  // Who scrolls brings other things under the finger on purpose.
  window.addEventListener('pointercancel', forgetPlaces, first);
  window.addEventListener('wheel', forgetPlaces, first);
}

function beginPress(event: PointerEvent): void {
  const thing = event.isTrusted ? thingAt(event.target) : undefined;
  lifted = undefined;
  labelled = undefined;
  held.delete(event.pointerId);
  if (!thing) return;
  const press = judged(thing, event.timeStamp, { x: event.clientX, y: event.clientY });
  held.set(event.pointerId, press);
  withhold(press, event);
}

function judged(thing: Thing, at: number, point?: JudgedPress['point']): GivenPress {
  const press = pressOn(thing, at, point);
  const given = { ...press, thing, counts: counts(press, latest) };
  latest = [given, ...latest].slice(0, REMEMBERED);
  return given;
}

function pressOn(thing: Thing, at: number, point?: JudgedPress['point']) {
  const press = { ...thing, at, point, stake: stakeOf(thing.element) };
  return { ...press, box: thing.element.getBoundingClientRect(), shownAt: shownAt(press) };
}

export function stakeOf(element: Element): Stake | undefined {
  if (element.matches(SPENDS) || element.querySelector(PRICE)) return 'money';
  return element.matches(TAKES) ? 'more' : undefined;
}

function endPress(event: PointerEvent): void {
  lifted = held.get(event.pointerId);
  held.delete(event.pointerId);
  if (lifted?.counts === false) withhold(lifted, event);
  // A drag is no tap.
  else if (!lifted?.point || !isNear(lifted.point, { x: event.clientX, y: event.clientY })) forgetPlaces();
  else lifted.at = event.timeStamp;
}

/** Some controls answer a finger before it makes a click. Other presses may begin a drag. */
function withhold(press: GivenPress, event: Event): void {
  const isSecond = latest.some((before) => before.counts && isAtSamePlace(press, before));
  if (!press.counts && isSecond && press.meaning !== undefined) event.stopImmediatePropagation();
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
  if (refused && (stakeOf(refused) === 'money' || refused.matches(DEED)))
    refused.animate(reducedMotion() ? REFUSAL.stillFrames : REFUSAL.frames, REFUSAL.ms);
}

/** A held key presses once. Whoever walks on to another control has looked at it. */
function followKey(event: KeyboardEvent): void {
  if (!PRESSING_KEYS.includes(event.key)) latest = latest.filter(({ point }) => point);
  const isHeld = event.repeat && event.key === 'Enter';
  if (isHeld && event.target instanceof Element && event.target.matches(PRESSED_BY_ENTER))
    event.preventDefault();
}

/** From a keyboard or a screen reader. */
function keyCounts({ target, timeStamp: at }: MouseEvent): boolean {
  const thing = thingAt(target);
  return !thing || judged(thing, at).counts;
}

/** For what presses a control in the player's name, as for a game controller. */
export function hasBeenSeen(control: Element): boolean {
  const thing = thingAt(control);
  return thing !== undefined && counts(pressOn(thing, performance.now()), []);
}

function forgetPlaces(): void {
  for (const press of latest) press.point &&= NOWHERE;
}
