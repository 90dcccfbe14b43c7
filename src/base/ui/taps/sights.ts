// What the player has seen lately: the things that could be tapped before each change, and when the change showed.
import { PAUSE_MS, type Press } from './judge';

/** A control or, where there is none, the ground that controls lie on. */
export interface Thing extends Pick<Press, 'meaning' | 'words'> {
  element: Element;
  /** A map, or what lies beside a dialog: ground that is tapped on purpose. */
  isScene?: boolean;
}

interface Sight {
  things: Map<Element, Thing & { box: DOMRect }>;
  /** Unset until what came of the change is on the screen. */
  replacedAt?: number;
}

type Sighted = Thing & Pick<Press, 'stake' | 'point'>;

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
  const isRecent = ({ replacedAt = now }: Sight) => now - replacedAt < PAUSE_MS.toRead;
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

/** When the latest change showed that has brought it under the finger, or under the key, in place of something else. */
export function shownAt(press: Sighted): number {
  const change = sights?.findLast(({ things }) => !stoodThere(press, things));
  return change ? (change.replacedAt ?? Number.POSITIVE_INFINITY) : Number.NEGATIVE_INFINITY;
}

function stoodThere({ element, meaning, words, stake, point }: Sighted, things: Sight['things']): boolean {
  const before = things.get(element);
  const saidTheSame = before !== undefined && before.meaning === meaning;
  if (!point) return saidTheSame;
  const isHere = ({ box: { left, right, top, bottom } }: { box: DOMRect }) =>
    left <= point.x && point.x <= right && top <= point.y && point.y <= bottom;
  const here = [...things.values()].filter(isHere);
  // Nobody was about to tap the bare ground.
  if (meaning === undefined) return here.every((other) => other.meaning === undefined);
  if (here.every((other) => other.meaning === undefined && !other.isScene)) return true;
  // Where a list moves up, the player goes on seeing the same button.
  const looksTheSame = !stake && words !== '' && here.some((other) => other.words === words);
  return looksTheSame || (saidTheSame && isHere(before));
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
  const isLive = element.getAttribute('aria-live') === 'polite';
  const words = isLive ? '' : element.textContent.replace(NUMBERS, '');
  const name = isLive ? '' : (element.getAttribute('aria-label') ?? '').replace(NUMBERS, '');
  const deal = element instanceof HTMLElement ? (element.dataset.deal ?? '') : '';
  return { element, words, meaning: [name, words, deal].join('|') };
}
