// Scroll positions across redraws, the fade that says "there is more below", and the slide of a tab switch.
import { findAll } from '../page';

const INNER_SCROLLERS = '.shop2-viewport, .msn-body, .nx-rcps, .nur-hist-body, .mc-scroll';
const MORE_BELOW_PX = 4;
/** An animation that never runs sends no end. */
const SLIDE_LIMIT_MS = 400;

/** Returns the function that puts the positions back after the screen was written anew. */
export function rememberScroll(screen: HTMLElement): () => void {
  const outer = screen.scrollTop;
  const inner = findAll(INNER_SCROLLERS, screen).map(({ scrollTop }) => scrollTop);
  return () => {
    if (outer) jumpTo(screen, outer);
    const scrollers = findAll(INNER_SCROLLERS, screen);
    if (scrollers.length !== inner.length) return;
    for (const [index, scroller] of scrollers.entries()) if (inner[index]) jumpTo(scroller, inner[index]);
  };
}

export function scrollToTop(scroller: Element): void {
  jumpTo(scroller, 0);
}

export function markMoreBelow(scroller: Element): void {
  const below = scroller.scrollHeight - scroller.scrollTop - scroller.clientHeight;
  scroller.classList.toggle('has-more-below', below > MORE_BELOW_PX);
}

export function playSwapIn(screen: HTMLElement): void {
  scrollToTop(screen);
  slideIn(screen.querySelector(INNER_SCROLLERS) ?? screen.firstElementChild, 'mv-tabin-x');
}

/** From the right ("r"), from the left ("l"), or a plain fade ("x"). */
export function slideIn(element: Element | null, variant: 'mv-tabin-r' | 'mv-tabin-l' | 'mv-tabin-x'): void {
  if (!element) return;
  const finish = (event?: Event) => {
    if (event && event.target !== element) return;
    clearTimeout(limit);
    element.removeEventListener('animationend', finish);
    element.classList.remove('mv-tabin', variant);
  };
  const limit = setTimeout(finish, SLIDE_LIMIT_MS);
  element.addEventListener('animationend', finish);
  element.classList.add('mv-tabin', variant);
}

function jumpTo(scroller: Element, top: number): void {
  scroller.scrollTo({ top, behavior: 'instant' });
}
