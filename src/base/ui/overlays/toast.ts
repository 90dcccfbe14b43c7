// A short message at an edge of the screen, or wherever it hides less. A newer one replaces the one that is showing.
import { lerp, times } from '../../../game/core/numbers';
import { setStyle } from '../dom-writes';
import { type Box, freestPlace } from '../free-place';
import { type Content, renderInto } from '../html';
import { elementOrNew } from '../page';
import { withCurrencyIcons } from '../rich-text';

/** Of the screen. */
type Edge = 'upper' | 'lower';

const TOAST_MS = 1700;
/** From one edge to the other. */
const ROWS = 7;
/** Beside the middle of a row, as a share of the screen's width: clear of a camera in the glass. */
const FROM_SIDE = 0.06;

let hideTimer: ReturnType<typeof setTimeout> | undefined;

/** In a string, {coins}, {gems} and {dna} become icons. */
export function toast(message: Content, ms = TOAST_MS): void {
  show(message, ms, 'upper');
}

/** For what nobody asked for and takes longer to read: best at the lower edge, away from the heading and the way out. */
export function hint(message: Content, ms: number): void {
  show(message, ms, 'lower');
}

function show(message: Content, ms: number, edge: Edge): void {
  const line = elementOrNew('toast');
  renderInto(line, typeof message === 'string' ? withCurrencyIcons(message) : message);
  const { left, top, width } = freePlace(line, edge);
  // In shares of the screen, and kept within it: a phone may be turned while the words are up.
  const [middle, most] = [(100 * (left + width / 2)) / innerWidth, Math.ceil(width / 2) + 8];
  setStyle(line, 'left', `clamp(${most}px, ${middle.toFixed(1)}%, 100% - ${most}px)`);
  setStyle(line, 'top', `${Math.round(top)}px`);
  line.classList.add('show');
  clearTimeout(hideTimer);
  hideTimer = setTimeout(() => line.classList.remove('show'), ms);
}

/** The styles know both edges; between them it takes the place that hides the least. */
function freePlace(line: HTMLElement, best: Edge): Box {
  setStyle(line, 'top', '');
  const [from, to] = (best === 'lower' ? ['lower', 'upper'] : ['upper', 'lower']).map((edge) => {
    line.classList.toggle('is-low', edge === 'lower');
    return line.offsetTop;
  });
  line.classList.remove('is-low');
  const { offsetWidth: width, offsetHeight: height } = line;
  const farRight = innerWidth * (1 - FROM_SIDE) - width;
  const places = times(ROWS, (row) => {
    const top = lerp(from, to, row / (ROWS - 1));
    return [(innerWidth - width) / 2, farRight, innerWidth * FROM_SIDE].map((left) => ({
      left,
      top,
      width,
      height,
    }));
  });
  return freestPlace(places.flat(), line);
}
