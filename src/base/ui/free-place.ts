// Where something that floats over a screen hides the fewest words, buttons and pictures. Pointers, tips, toasts and
// chips ask here.
import { clamp, times } from '../../game/core/numbers';

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

export type Side = 'above' | 'below' | 'right' | 'left';

const FARTHER_UP = 4;
const FARTHER_RIGHT = 4;
const TEXT_MARGIN = 4;
/** A share of the floating thing's own area. */
const NEXT_TO_NOTHING = 0.02;
/** A whole card can be a button, too; there only its words count. In rem, as screens grow. */
const LARGEST_BUTTON = 7;
/** In a wider one the words have room beside them. */
const WIDE_BUTTON = 24;
/** What is larger is scenery. A share of the screen. */
const LARGEST_PICTURE = 0.2;
/** Of pictures and wide buttons, beside words. A message speaks of what is pictured, so it should not lie on that. */
const LIGHTER = 0.3;
/** News that floats over the screen. Taps go through it, so what lies at its place is the screen itself. */
const NEWS = 'aside[role="status"]';
/** Bars, and the faces of players: as telling as words. */
const TELLING = '.bar, .avatar-picture';
const CONTROLS = 'button, a[href], input, select, textarea, [role="button"], [role="tab"]';

/** The first place that hides next to nothing, or else the one that hides least. What is in `floating` doesn't count. */
export function freestPlace<Place extends Box>(places: readonly Place[], floating: Element): Place {
  const hidden = places.map(() => 0);
  const count = (box: Box, weight: number) => {
    for (const [index, place] of places.entries())
      hidden[index] += (weight * sharedArea(place, box)) / (place.width * place.height);
  };
  for (const box of takenBoxes(places, floating)) count(box, 1);
  for (const box of lighterBoxes(places, floating)) count(box, LIGHTER);
  const free = places.find((_, index) => hidden[index] <= NEXT_TO_NOTHING);
  return free ?? places[hidden.indexOf(Math.min(...hidden))];
}

/** Whether `box` covers no word, no bar and no small button. */
export function hidesNothing(box: Box, floating: Element): boolean {
  return takenBoxes([box], floating).next().done === true;
}

/** Above, below and to both sides of `element`, then farther up and farther along its row, where the screen has room. */
export function placesAround(element: Element, floating: HTMLElement, gap: number): (Box & { side: Side })[] {
  const { left, top, right, bottom } = element.getBoundingClientRect();
  const { offsetWidth: width, offsetHeight: height } = floating;
  const middle = clamp((left + right - width) / 2, gap, innerWidth - width - gap);
  const level = clamp((top + bottom - height) / 2, gap, innerHeight - height - gap);
  const places = [
    { side: 'above', left: middle, top: top - height - gap },
    { side: 'below', left: middle, top: bottom + gap },
    { side: 'right', left: right + gap, top: level },
    { side: 'left', left: left - width - gap, top: level },
    ...times(
      FARTHER_UP,
      (step) => ({ side: 'above', left: middle, top: top - gap - (1.75 + 0.75 * step) * height }) as const,
    ),
    ...times(
      FARTHER_RIGHT,
      (step) => ({ side: 'right', left: right + gap + (0.5 + 0.5 * step) * width, top: level }) as const,
    ),
  ] as const;
  const fitting = places.filter(
    (place) =>
      Math.min(place.left, place.top) >= 0 &&
      place.left + width <= innerWidth &&
      place.top + height <= innerHeight,
  );
  return (fitting.length > 0 ? fitting : places.slice(0, 1)).map((place) => ({ ...place, width, height }));
}

/** Lines of text, bars and small buttons that the player sees, each as its box. */
function* takenBoxes(places: readonly Box[], floating: Element): Generator<Box> {
  const isOfNote = (box: Box) => isHiddenBySome(places, box);
  for (const { box, isWide } of buttonBoxes(places)) if (!isWide) yield box;
  for (const element of document.querySelectorAll(TELLING)) {
    const box = element.getBoundingClientRect();
    if (isOfNote(box) && isOnTop(element, box)) yield box;
  }
  for (const news of document.querySelectorAll(NEWS)) {
    const box = news.getBoundingClientRect();
    if (news !== floating && isOfNote(box)) yield withMargin(box);
  }
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const line = document.createRange();
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    const parent = text.parentElement;
    if (!parent || !text.nodeValue?.trim() || floating.contains(parent)) continue;
    line.selectNodeContents(text);
    for (const letters of line.getClientRects()) {
      const box = withMargin(letters);
      if (isOfNote(box) && isOnTop(parent, letters)) yield box;
    }
  }
}

function* lighterBoxes(places: readonly Box[], floating: Element): Generator<Box> {
  for (const { box, isWide } of buttonBoxes(places)) if (isWide) yield box;
  for (const picture of document.querySelectorAll('img')) {
    const box = picture.getBoundingClientRect();
    const isScenery = box.width * box.height > LARGEST_PICTURE * innerWidth * innerHeight;
    if (!isScenery && !floating.contains(picture) && isHiddenBySome(places, box) && isOnTop(picture, box))
      yield box;
  }
}

function* buttonBoxes(places: readonly Box[]): Generator<{ box: Box; isWide: boolean }> {
  const rem = Number.parseFloat(getComputedStyle(document.documentElement).fontSize);
  for (const button of document.querySelectorAll(CONTROLS)) {
    const box = button.getBoundingClientRect();
    if (box.height <= LARGEST_BUTTON * rem && isHiddenBySome(places, box) && isOnTop(button, box))
      yield { box, isWide: box.width > WIDE_BUTTON * rem };
  }
}

function isHiddenBySome(places: readonly Box[], box: Box): boolean {
  return places.some((place) => sharedArea(place, box) > 0);
}

/** Words mostly stand on a chip or a button of their own. */
function withMargin({ left, top, width, height }: Box): Box {
  return {
    left: left - TEXT_MARGIN,
    top: top - TEXT_MARGIN,
    width: width + 2 * TEXT_MARGIN,
    height: height + 2 * TEXT_MARGIN,
  };
}

/** Not what lies under a dialog or has been scrolled out of its frame. */
function isOnTop(element: Element, { left, top, width, height }: Box): boolean {
  const found = document.elementFromPoint(left + width / 2, top + height / 2);
  return found !== null && (element.contains(found) || found.contains(element));
}

function sharedArea(one: Box, other: Box): number {
  const across = Math.min(one.left + one.width, other.left + other.width) - Math.max(one.left, other.left);
  const down = Math.min(one.top + one.height, other.top + other.height) - Math.max(one.top, other.top);
  return Math.max(0, across) * Math.max(0, down);
}
