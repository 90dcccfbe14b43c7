// A frame or a canvas left over from the match can lie unseen on the result buttons and swallow their taps.
// This watch finds such layers and lets taps through them.
import { findAll } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';

/**
 * The first pass comes after 150 ms, then at most 241 more follow at 400 ms each, so a watch ends
 * after some 97 seconds even if the buttons stay.
 */
const WATCH = { firstMs: 150, everyMs: 400, passes: 241 };
const SMALLEST_BUTTON = { width: 20, height: 14 };
const MOST_LAYERS = 4;
const INVISIBLE_BELOW = 0.02;
const ACTION_ROW = '.ar-modal .arActions';

/**
 * Shared by all calls, so there is one watch at a time: starting a new one first clears the
 * pending pass of the old.
 */
let timer: ReturnType<typeof setTimeout> | undefined;

export function watchActionTaps(): void {
  let passesLeft = WATCH.passes;
  const pass = () => {
    attempt('results.tapWatch', selfCheckActions);
    // The next pass is set only after this one is done, and the chain ends by itself once the
    // action row has left the page.
    if (passesLeft-- > 0 && document.querySelector(ACTION_ROW)) timer = setTimeout(pass, WATCH.everyMs);
  };
  stopTapWatch();
  timer = setTimeout(pass, WATCH.firstMs);
}

export function stopTapWatch(): void {
  clearTimeout(timer);
}

function selfCheckActions(): void {
  const row = document.querySelector(ACTION_ROW);
  // Under another dialog the row is inert on purpose.
  if (row && !row.closest('[inert]')) for (const button of findAll('button', row)) uncover(button);
}

/**
 * Tests only the centre of the button. `elementFromPoint` skips elements without pointer events,
 * so after a layer is switched off the next round finds what lay beneath it, up to four deep. A
 * button with no size, as when hidden, is passed over.
 */
function uncover(button: HTMLElement): void {
  const { left, top, width, height } = button.getBoundingClientRect();
  if (width < SMALLEST_BUTTON.width || height < SMALLEST_BUTTON.height) return;
  for (let layer = 0; layer < MOST_LAYERS; layer++) {
    const cover = document.elementFromPoint(left + width / 2, top + height / 2);
    if (button.contains(cover)) return;
    // Anything visible that is not a frame or canvas is only noted, and so is a centre outside the
    // viewport, where the cover is null.
    if (!(cover instanceof HTMLElement) || !isStray(cover)) {
      MV.render3d?.note('results-tap', `results button under ${describe(cover)}`);
      return;
    }
    cover.style.pointerEvents = 'none';
    MV.render3d?.note('results-tap', `results button covered by ${describe(cover)}; its touches are off`);
  }
}

/**
 * Frames and canvases count whatever their opacity; other elements only when their own opacity is
 * below 0.02.
 */
function isStray(cover: HTMLElement): boolean {
  return (
    cover.matches('iframe, canvas') || Number.parseFloat(getComputedStyle(cover).opacity) < INVISIBLE_BELOW
  );
}

/**
 * A canvas with the id `stage` and the class `view` gives `canvas#stage.view`.
 */
function describe(element: Element | null): string {
  if (!element) return '?';
  const [firstClass] = element.classList;
  return element.localName + (element.id && `#${element.id}`) + (firstClass ? `.${firstClass}` : '');
}
