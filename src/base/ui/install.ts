// The listeners of the menus, put up once for the life of the page.
import { installBackKeys } from './back/go-back';
import { installSwipeBack } from './back/swipe-back';
import { refitLabels } from './feel/fit-labels';
import { installFocusRing } from './focus-ring';
import { drawBottomNav } from './frame/bottom-nav';
import { drawInstallTip } from './frame/install-tip';
import { connectDrawing } from './navigation/navigate';
import { markMoreBelow } from './navigation/scrolling';
import { findAll, isLaidOut, pageElement } from './page';
import { render } from './redraw';
import { hasBeenSeen, installTaps } from './taps';

/**
 * Connects the page's keys, scrolling, font loading and network changes to the menus.
 * `installMenus` puts everything up, and from then on the handlers work from the event and the
 * current page, with no state of their own. The key handlers leave alone whatever does not concern
 * them, and stop the browser's own action only once they know the key is theirs.
 */
const CHOICES = '[role="tab"]:not(:disabled), [role="radio"]:not(:disabled)';
const ARROWS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/**
 * Call it once: a second call would add another scroll listener and another pair of observers.
 */
export function installMenus(): void {
  installTaps();
  installFocusRing();
  connectDrawing(() => {
    drawBottomNav();
    drawInstallTip();
  });
  watchScrolling(pageElement('screen'));
  installBackKeys();
  installSwipeBack();
  document.addEventListener('keydown', pressByKey);
  document.addEventListener('keydown', walkByArrows);
  // Text changes width when a font arrives, so labels need fitting again. The question mark covers
  // browsers without `document.fonts`.
  document.fonts?.addEventListener('loadingdone', refitLabels);
  window.addEventListener('resize', refitLabels);
  for (const change of ['online', 'offline']) window.addEventListener(change, render);
}

function watchScrolling(screen: HTMLElement): void {
  const mark = () => markMoreBelow(screen);
  const sizes = new ResizeObserver(mark);
  screen.addEventListener('scroll', mark, { passive: true });
  // Runs when direct children of the screen come or go. Old elements are dropped before the
  // current ones are watched; a new watch also reports once by itself, so the mark is updated
  // after a swap.
  new MutationObserver(() => {
    sizes.disconnect();
    for (const element of [screen, ...screen.children]) sizes.observe(element);
  }).observe(screen, { childList: true });
}

/** A card that holds buttons cannot be one itself; with `role="button"` it answers the keys like one. */
function pressByKey(event: KeyboardEvent): void {
  const control = event.target;
  if (event.key !== 'Enter' && event.key !== ' ') return;
  // The target is the focused element itself, so a key pressed on a button inside a card does not
  // press the card.
  if (!(control instanceof HTMLElement) || !control.matches('[role="button"]:not(button)')) return;
  // Keeps the space bar from scrolling the page, also while it is held; only the first press
  // clicks.
  event.preventDefault();
  if (!event.repeat && hasBeenSeen(control)) control.click();
}

/** Through tabs and choices: screen readers tell their users to take the arrow keys there. */
function walkByArrows(event: KeyboardEvent): void {
  const control = event.target;
  if (!(control instanceof HTMLElement) || !Object.hasOwn(ARROWS, event.key)) return;
  const group = control.closest<HTMLElement>('[role="tablist"], [role="radiogroup"]');
  const controls = group ? findAll(CHOICES, group).filter(isLaidOut) : [];
  const index = controls.indexOf(control);
  // Also covers a key pressed outside any group, where the list is empty.
  if (index < 0) return;
  event.preventDefault();
  // Wraps at both ends. With three controls, 2 + 1 gives 0, and 0 - 1 gives -1, which `at` reads
  // as the last. It moves the focus without clicking.
  controls.at((index + ARROWS[event.key]) % controls.length)?.focus();
}
