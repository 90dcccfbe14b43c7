// The fade that says "there is more below", and the slide of a tab switch.
import { reducedMotion } from '../feel/motion';

const MORE_BELOW_PX = 4;
const SLIDE = { px: 32, ms: 200 };

export function markMoreBelow(scroller: Element): void {
  const below = scroller.scrollHeight - scroller.scrollTop - scroller.clientHeight;
  scroller.classList.toggle('has-more-below', below > MORE_BELOW_PX);
}

/** From the right (1) or from the left (-1). */
export function slideIn(element: Element | null | undefined, side: 1 | -1): void {
  if (!element || reducedMotion()) return;
  const from = { opacity: 0, translate: `${side * SLIDE.px}px`, offset: 0 };
  element.animate?.([from], { duration: SLIDE.ms, easing: 'ease-out' });
}
