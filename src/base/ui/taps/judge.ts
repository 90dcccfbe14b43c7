// Whether a press counts. Plain data in, a verdict out: this knows neither the page nor its events.

export interface Press {
  at: number;
  /** A key presses what has the focus, wherever that is. */
  point?: Point;
  /** What it falls on: the same one for as long as that stands on the page. */
  element: object;
  /** All that a control says, also to a screen reader, numbers apart. The ground says nothing. */
  meaning?: string;
  /** What can be read on it, numbers apart. */
  words?: string;
  box: Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;
  /** Since when it can be seen there, saying this, where something else could be tapped before. */
  shownAt: number;
  stake?: Stake;
}

/** What a press could take from the player: money, or something else that is not given back. */
export type Stake = 'money' | 'more';

export interface JudgedPress extends Press {
  counts: boolean;
}

interface Point {
  x: number;
  y: number;
}

export const PAUSE_MS = {
  /** Sooner nobody has seen that something has come. */
  toSee: 200,
  /** Sooner it is the second half of a double tap, or one of many by somebody who hammers on. */
  toMeanIt: 250,
  /** Sooner nobody has read what it would take. */
  toRead: 800,
};
const FINGER_PX = 40;

/** `latest` are the presses before it, the last one first, whether they counted or not. */
export function counts(press: Press, latest: readonly JudgedPress[]): boolean {
  const { element, at, shownAt, stake } = press;
  const lastOnIt = latest.find((before) => before.counts && before.element === element);
  if (lastOnIt && isSameThing(press, lastOnIt)) return true;
  if (at - shownAt < PAUSE_MS.toSee) return false;

  const isWithin = (ms: number, before: Press) => at - before.at < ms;
  const here = latest.filter((before) => isAtSamePlace(press, before));
  const answered = here.find((before) => before.counts);
  const isForOther = answered !== undefined && hasComeSince(press, answered);
  if (!stake) return !isForOther || !isWithin(PAUSE_MS.toMeanIt, answered);

  const [last] = latest;
  if (last && isWithin(PAUSE_MS.toMeanIt, last)) return false;
  if (stake === 'money') {
    // Whoever has just paid here knows the price. Only the second tap may have been unmeant, and not a third.
    const isNextDeal = answered?.element === element && answered.words === press.words;
    if (isNextDeal && last !== answered) return true;
    if (here.some((before) => !before.counts && isWithin(PAUSE_MS.toRead, before))) return false;
  }
  return !isForOther || !isWithin(PAUSE_MS.toRead, answered);
}

/** Two thumbs tap at two places. */
export function isAtSamePlace({ point }: Press, before: Press): boolean {
  return point && before.point ? isNear(point, before.point) : point === before.point;
}

export function isNear(one: Point, other: Point): boolean {
  return Math.hypot(one.x - other.x, one.y - other.y) < FINGER_PX;
}

function isSameThing({ element, meaning }: Press, before: Press): boolean {
  return before.element === element && before.meaning === meaning;
}

/** Whether the press before fell on something else that was here. A neighbour that stood there all the time was aimed at. */
function hasComeSince(press: Press, before: Press): boolean {
  if (isSameThing(press, before)) return false;
  if (press.shownAt >= before.at) return true;
  // The focus had to be led there.
  if (!before.point) return false;
  const [{ x, y }, { box }] = [before.point, press];
  return box.left <= x && x <= box.right && box.top <= y && y <= box.bottom;
}
