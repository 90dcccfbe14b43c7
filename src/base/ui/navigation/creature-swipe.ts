// On a creature's screen, a sideways drag leafs to the next or the previous creature.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { MVSwipeBack } from '../back/swipe-back';
import { go } from './render';
import { nav, renderFlags } from './state';

/**
 * Pointer events on the screen feed a single shared `drag`. A press records the page and the
 * starting point, moves decide whether the drag is sideways and shift the page, and the release
 * either commits or snaps back. A commit slides the old page out, then navigates to the neighbour
 * in the roster and slides the new page in from the other side. Moves and releases without a
 * started drag do nothing.
 */
type Direction = 1 | -1;

interface Drag {
  page: HTMLElement;
  startX: number;
  startY: number;
  dx: number;
  lock?: 'horizontal' | 'vertical';
}

/**
 * With 12 px across and 8 px down a drag locks as horizontal, since 12 > 8 * 1.3 = 10.4. With 12
 * across and 10 down it stays undecided, because 13 would be needed and `down` has not passed 10.
 */
const DRAG = { lockPx: 10, sidewaysRatio: 1.3, commitPx: 70, fallbackWidth: 320 };
const SLIDE_IN = 'transform .2s cubic-bezier(.22,.61,.36,1)';
const SLIDE_OUT = 'transform .18s cubic-bezier(.22,.61,.36,1)';
/** A transition that never runs sends no end. */
const SLIDE_OUT_LIMIT_MS = 260;

let drag: Drag | undefined;

export function listenToCreatureSwipes(screen: HTMLElement): void {
  screen.addEventListener('pointerdown', (event) => {
    if (nav.view !== 'creature') return;
    // A drag still open from an earlier press is dropped first, and its page goes back to its
    // place if it had moved.
    swipeDragEnd(false);
    const page = detailPage();
    if (page && !MVSwipeBack.claims(event)) swipeDragStart(page, event.clientX, event.clientY);
  });
  screen.addEventListener(
    'pointermove',
    (event) => swipeDragMove(event.clientX, event.clientY) && event.preventDefault(),
  );
  screen.addEventListener('pointerup', () => swipeDragEnd(true));
  screen.addEventListener('pointercancel', () => swipeDragEnd(false));
  screen.addEventListener('pointerleave', () => swipeDragEnd(false));
}

export function swipeDragStart(page: HTMLElement, startX: number, startY: number): void {
  drag = { page, startX, startY, dx: 0 };
  page.style.transition = 'none';
}

/** True while the drag is horizontal. */
export function swipeDragMove(x: number, y: number): boolean {
  if (!drag) return false;
  const [across, down] = [Math.abs(x - drag.startX), Math.abs(y - drag.startY)];
  // `??=` keeps the first verdict for the whole drag, so a scroll that began vertically never
  // turns into a swipe.
  if (across > DRAG.lockPx && across > down * DRAG.sidewaysRatio) drag.lock ??= 'horizontal';
  if (down > DRAG.lockPx) drag.lock ??= 'vertical';
  if (drag.lock !== 'horizontal') return false;
  drag.dx = x - drag.startX;
  slide(drag.page, drag.dx, 'none');
  return true;
}

export function swipeDragEnd(mayCommit: boolean): void {
  const ended = drag;
  // Cleared before anything else, so that a `pointerleave` after the `pointerup` finds no drag and
  // cannot snap back a page that is sliding out.
  drag = undefined;
  if (ended?.lock !== 'horizontal') return;
  if (mayCommit && Math.abs(ended.dx) > DRAG.commitPx) swipeCommit(ended.page, ended.dx < 0 ? 1 : -1);
  else swipeSnapBack(ended.page);
}

export function swipeSnapBack(page: HTMLElement): void {
  slide(page, 0, SLIDE_IN);
}

export function swipeCommit(page: HTMLElement, direction: Direction): void {
  // Runs once, on the transition's end or on the timeout, whichever comes first: each run cancels
  // the other trigger.
  const turnPage = () => {
    clearTimeout(limit);
    page.removeEventListener('transitionend', turnPage);
    // With nobody to turn to, the page must not stay off the screen.
    if (!attempt('nav.swipe', () => swipeCreatureNav(direction))) swipeSnapBack(page);
  };
  const limit = setTimeout(turnPage, SLIDE_OUT_LIMIT_MS);
  page.addEventListener('transitionend', turnPage);
  slide(page, -direction * widthOf(page), SLIDE_OUT);
}

/** False when there is no other creature to show. */
export function swipeCreatureNav(direction: Direction): boolean {
  const roster = MV.orderedRoster?.() ?? [];
  const index = roster.findIndex(({ uid }) => uid === nav.viewArg);
  if (nav.view !== 'creature' || index < 0 || roster.length < 2) return false;
  // Both flags must be set before `go`, which draws at once and spends them: no fade and no
  // entrance on top of the slide.
  renderFlags.noFadeOnce = true;
  renderFlags.creatureSwipe = true;
  // Adding the length keeps the index from going negative: in a roster of 5, going back from 0
  // gives (0 - 1 + 5) % 5 = 4.
  go('creature', roster[(index + direction + roster.length) % roster.length].uid);
  const page = detailPage();
  if (page) {
    slide(page, direction * widthOf(page), 'none');
    // Two frames let the browser take in the position off the screen first; otherwise the page
    // would appear in place without sliding.
    requestAnimationFrame(() => requestAnimationFrame(() => swipeSnapBack(page)));
  }
  return true;
}

function slide({ style }: HTMLElement, dx: number, transition: string): void {
  style.transition = transition;
  style.transform = `translateX(${dx}px)`;
}

function detailPage(): HTMLElement | null {
  return document.querySelector('#screen .detail');
}

function widthOf(page: HTMLElement): number {
  return page.offsetWidth || DRAG.fallbackWidth;
}
