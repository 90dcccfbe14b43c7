// A short message at an edge of the screen, or wherever it hides less. A newer one replaces the one that is showing.
import { lerp, times } from '../../../game/core/numbers';
import { setStyle } from '../dom-writes';
import { freestPlace } from '../free-place';
import { type Content, renderInto } from '../html';
import { elementOrNew } from '../page';
import { withCurrencyIcons } from '../rich-text';

const TOAST_MS = 1700;
/** From one edge to the other. */
const PLACES = 7;

let hideTimer: ReturnType<typeof setTimeout> | undefined;

/** In a string, {coins}, {gems} and {dna} become icons. */
export function toast(message: Content, ms = TOAST_MS): void {
  show(message, ms, false);
}

/** For what nobody asked for and takes longer to read: best at the lower edge, away from the heading and the way out. */
export function hint(message: Content, ms: number): void {
  show(message, ms, true);
}

function show(message: Content, ms: number, atLowerEdge: boolean): void {
  const line = elementOrNew('toast');
  renderInto(line, typeof message === 'string' ? withCurrencyIcons(message) : message);
  setStyle(line, 'top', `${Math.round(freeTop(line, atLowerEdge))}px`);
  line.classList.add('show');
  clearTimeout(hideTimer);
  hideTimer = setTimeout(() => line.classList.remove('show'), ms);
}

/** The styles know both edges; between them it takes the place that hides the least. */
function freeTop(line: HTMLElement, atLowerEdge: boolean): number {
  setStyle(line, 'top', '');
  const [from, to] = [atLowerEdge, !atLowerEdge].map((isLow) => {
    line.classList.toggle('is-low', isLow);
    return line.offsetTop;
  });
  line.classList.remove('is-low');
  const { offsetWidth: width, offsetHeight: height } = line;
  const left = (innerWidth - width) / 2;
  const places = times(PLACES, (index) => ({
    left,
    top: lerp(from, to, index / (PLACES - 1)),
    width,
    height,
  }));
  return freestPlace(places, line).top;
}
