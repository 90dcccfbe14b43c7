// A sideways drag leafs to the next or the previous creature of the roster.
import type { Lifetime } from '../../../base/platform/lifetime';
import { swipeBackClaims } from '../../../base/ui/back/swipe-back';
import { reducedMotion } from '../../../base/ui/feel';
import { go } from '../../../base/ui/navigation';
import { closestTo } from '../../../base/ui/page';
import { rosterInOrder } from '../roster/order';

/**
 * Lets a drag or an arrow key move from one creature's page to its neighbour. A press opens a
 * drag, movement decides whether it is sideways and pulls the page along, and the release either
 * leafs or lets the page spring back. Leafing slides the page out, remembers the direction and
 * navigates; the next page then calls arriveBySwipe to slide in from the matching side.
 */
type Direction = 1 | -1;

interface Drag {
  x: number;
  y: number;
  dx: number;
  lock?: 'sideways' | 'upright';
}

const DRAG = { lockPx: 10, sidewaysRatio: 1.3, commitPx: 70 };
const SLIDE = { outMs: 180, inMs: 200, easing: 'cubic-bezier(.22,.61,.36,1)' };
const KEYS: Record<string, Direction> = { ArrowRight: 1, ArrowLeft: -1 };

/**
 * Kept outside the listeners because it passes from the page that is left to the one that opens.
 */
let arrivingFrom: Direction | undefined;

export function listenToSwipes(root: HTMLElement, uid: string, lifetime: Lifetime): void {
  let drag: Drag | undefined;
  let hasDragged = false;

  function leaf(direction: Direction, from: number): void {
    const roster = rosterInOrder();
    if (roster.length < 2) {
      slide(root, from, 0, SLIDE.inMs);
      return;
    }
    // Wraps at both ends. In a roster of five, stepping on from index 4 gives 5 % 5 = 0; stepping
    // back from index 0 gives -1, which at() reads as the last.
    const next = roster.at((roster.findIndex((other) => other.uid === uid) + direction) % roster.length);
    slide(root, from, -direction * root.offsetWidth, SLIDE.outMs);
    // Navigation waits until the page has slid out. The direction is set just before it, so a page
    // opened in another way meanwhile doesn't take it for its own.
    lifetime.after(reducedMotion() ? 0 : SLIDE.outMs, () => {
      arrivingFrom = direction;
      go('creature', next?.uid ?? uid);
    });
  }

  function end({ mayLeaf }: { mayLeaf: boolean }): void {
    const { lock, dx = 0 } = drag ?? {};
    drag = undefined;
    if (lock !== 'sideways') return;
    // A finger moving left has a negative dx and calls the next creature. The distance must exceed
    // 70 pixels; exactly 70 springs back.
    if (mayLeaf && Math.abs(dx) > DRAG.commitPx) leaf(dx < 0 ? 1 : -1, dx);
    else slide(root, dx, 0, SLIDE.inMs);
  }

  lifetime.listen(root, 'pointerdown', (event) => {
    end({ mayLeaf: false });
    // Reset at the next press and not at the release, because the click that has to be swallowed
    // comes after pointerup.
    hasDragged = false;
    if (!swipeBackClaims(event) && !closestTo(event, '.cd2-train'))
      drag = { x: event.clientX, y: event.clientY, dx: 0 };
  });
  lifetime.listen(root, 'pointermove', ({ clientX, clientY }) => {
    if (!drag) return;
    const [across, down] = [Math.abs(clientX - drag.x), Math.abs(clientY - drag.y)];
    // The first decision holds for the whole drag. At 12 across and 10 down nothing is settled, as
    // 12 is less than 10 * 1.3; at 20 across and 10 down it is sideways. Once upright, the drag no
    // longer moves the page.
    if (across > DRAG.lockPx && across > down * DRAG.sidewaysRatio) drag.lock ??= 'sideways';
    if (down > DRAG.lockPx) drag.lock ??= 'upright';
    if (drag.lock !== 'sideways') return;
    hasDragged = true;
    drag.dx = clientX - drag.x;
    slide(root, drag.dx, drag.dx, 0);
  });
  lifetime.listen(root, 'pointerup', () => end({ mayLeaf: true }));
  lifetime.listen(root, 'pointercancel', () => end({ mayLeaf: false }));
  lifetime.listen(root, 'pointerleave', () => end({ mayLeaf: false }));
  // The page has moved with the finger, so the button under it would take the release for a tap.
  lifetime.listen(root, 'click', (event) => hasDragged && event.detail > 0 && event.stopPropagation(), {
    capture: true,
  });
  lifetime.listen(root, 'keydown', ({ key }) => Object.hasOwn(KEYS, key) && leaf(KEYS[key], 0));
}

/** False when the page was opened in another way. */
export function arriveBySwipe(root: HTMLElement): boolean {
  if (!arrivingFrom) return false;
  // Switches off the page's own CSS animation, so that the slide is the movement seen.
  root.style.animation = 'none';
  slide(root, arrivingFrom * root.offsetWidth, 0, SLIDE.inMs);
  arrivingFrom = undefined;
  return true;
}

function slide(root: HTMLElement, from: number, to: number, duration: number): void {
  const page = root.querySelector<HTMLElement>('.detail2');
  // The final position is set at once and the animation plays over it, so the page stays in place
  // when the animation ends or is left out. Zero removes the property altogether.
  page?.style.setProperty('translate', to ? `${to}px` : null);
  if (duration && !reducedMotion())
    page?.animate({ translate: [`${from}px`, `${to}px`] }, { duration, easing: SLIDE.easing });
}
