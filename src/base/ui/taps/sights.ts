// What the player has seen lately: the things that could be tapped before each change, and when the change showed.
/** A control or, where there is none, the ground that controls lie on. */
export interface Thing {
  element: Element;
  /** What a control says, numbers apart. The ground says nothing. */
  meaning?: string;
  /** A map, or what lies beside a dialog: ground that is tapped on purpose. */
  isScene?: boolean;
}

interface Sight {
  things: Map<Element, Thing & { box: DOMRect }>;
  /** Unset until what came of the change is on the screen. */
  replacedAt?: number;
}

interface Tap {
  thing: Thing;
  at: number;
  /** A key presses what has the focus, wherever that is. */
  point?: { x: number; y: number };
  /** The tap before it, when that was at the same place, or the press of a key before that of another. */
  follows?: FormerTap;
}

export type FormerTap = Omit<Tap, 'follows'>;

declare global {
  interface Window {
    /** Safari has none. */
    scheduler?: { postTask(work: () => void, how: { priority: 'user-blocking' }): Promise<void> };
  }
}

const CONTROLS =
  'a[href], button, input, label, select, summary, textarea, [role="button"], [role="tab"], [role="radio"]';
const SCENES = 'canvas, .mv-layer';
const GROUNDS = `${SCENES}, #screen > *, body > *, body`;
const NUMBERS = /[\d\s.,:%+−–-]+/g;
/** How long a thing must have been there. Where the last tap was, a finger that has grown impatient comes sooner. */
const SEEN_AFTER_MS = { underTheFinger: 350, elsewhere: 200 };
/** For as long, a tap may have been meant for what the one before it was meant for. */
const DOUBLE_TAP_MS = 800;

let sights: Sight[] | undefined;

export function watchSights(): void {
  sights = [];
}

/** Comes before every change to the page. Between two frames only the first one counts: nobody saw the others. */
export function keepSight(): void {
  const latest = sights?.at(-1);
  if (!sights || (latest && latest.replacedAt === undefined)) return;
  const now = performance.now();
  const sight: Sight = { things: thingsInReach() };
  const isRecent = ({ replacedAt = now }: Sight) => now - replacedAt < DOUBLE_TAP_MS;
  sights = [...sights.filter(isRecent), sight];
  afterDrawing(() => {
    sight.replacedAt = performance.now();
  });
}

/** Not by a timer: on a busy phone those come long after what was drawn can be seen. */
function afterDrawing(work: () => void): void {
  requestAnimationFrame(() => {
    if (window.scheduler) void window.scheduler.postTask(work, { priority: 'user-blocking' });
    else requestAnimationFrame(work);
  });
}

export function thingAt(target: EventTarget | null): Thing | undefined {
  const element = target instanceof Element && (target.closest(CONTROLS) ?? target.closest(GROUNDS));
  return element ? thingOf(element) : undefined;
}

export function isAsPressed({ element, meaning }: Thing): boolean {
  return element.isConnected && thingOf(element).meaning === meaning;
}

/** Whether it stood there before every change that is too recent to have been noticed. */
export function wasSeen(tap: Tap): boolean {
  return !wasUncovered(tap) && !sights?.some((sight) => isTooRecent(sight, tap));
}

/** By the tap before it: a notice can leave without anything being drawn. */
function wasUncovered({ thing: { element }, at, follows }: Tap): boolean {
  if (!follows?.point || follows.thing.element === element || at - follows.at >= DOUBLE_TAP_MS) return false;
  const { x, y } = follows.point;
  return thingAt(document.elementFromPoint(x, y))?.element === element;
}

function isTooRecent(sight: Sight, tap: Tap): boolean {
  const { replacedAt = Number.POSITIVE_INFINITY } = sight;
  const ms = timeToNotice(sight, tap);
  const { at, follows } = tap;
  const isDoubleTap = follows && follows.at <= replacedAt && at - follows.at < DOUBLE_TAP_MS;
  return ms > 0 && (isDoubleTap || at - replacedAt < ms);
}

function timeToNotice({ things }: Sight, { thing, point, follows }: Tap): number {
  const before = things.get(thing.element);
  const saidTheSame = before !== undefined && before.meaning === thing.meaning;
  if (!point) {
    if (saidTheSame) return 0;
    return before ? SEEN_AFTER_MS.underTheFinger : SEEN_AFTER_MS.elsewhere;
  }
  const isHere = ({ box }: { box: DOMRect }) =>
    box.left <= point.x && point.x <= box.right && box.top <= point.y && point.y <= box.bottom;
  const isControl = thing.meaning !== undefined;
  const takesTaps = ({ meaning, isScene }: Thing) => meaning !== undefined || (isControl && isScene);
  const stoodHere = [...things.values()].some((other) => takesTaps(other) && isHere(other));
  if (saidTheSame && (isControl ? isHere(before) : !stoodHere)) return 0;
  if (follows) return SEEN_AFTER_MS.underTheFinger;
  return stoodHere ? SEEN_AFTER_MS.elsewhere : 0;
}

function thingsInReach(): Sight['things'] {
  const things: Sight['things'] = new Map();
  for (const element of document.querySelectorAll(`${CONTROLS}, ${GROUNDS}`)) {
    const box = element.getBoundingClientRect();
    const isInSight = box.width > 0 && box.bottom > 0 && box.top < innerHeight;
    if (isInSight && !element.closest('[inert]')) things.set(element, { ...thingOf(element), box });
  }
  return things;
}

function thingOf(element: Element): Thing {
  if (element.matches(SCENES))
    return { element, isScene: getComputedStyle(element).pointerEvents !== 'none' };
  if (!element.matches(CONTROLS)) return { element };
  // What reads out its own changes stays the same button: a dial, a story. A trade that is repeated is another deal.
  const words =
    element.getAttribute('aria-live') === 'polite'
      ? ''
      : `${element.getAttribute('aria-label') ?? ''} ${element.textContent}`;
  const deal = element instanceof HTMLElement ? (element.dataset.deal ?? '') : '';
  return { element, meaning: words.replace(NUMBERS, '') + deal };
}
