// A short message at the top of the screen. A newer one replaces the one that is showing.
import { type Content, renderInto } from '../html';
import { elementOrNew } from '../page';
import { withCurrencyIcons } from '../rich-text';

const TOAST_MS = 1700;

let hideTimer: ReturnType<typeof setTimeout> | undefined;

/** In a string, {coins}, {gems} and {dna} become icons. */
export function toast(message: Content, ms = TOAST_MS): void {
  show(message, ms, false);
}

/** For what nobody asked for and takes longer to read: at the lower edge it covers neither the heading nor the way out. */
export function hint(message: Content, ms: number): void {
  show(message, ms, true);
}

function show(message: Content, ms: number, atLowerEdge: boolean): void {
  const line = elementOrNew('toast');
  line.classList.toggle('is-low', atLowerEdge);
  renderInto(line, typeof message === 'string' ? withCurrencyIcons(message) : message);
  line.classList.add('show');
  clearTimeout(hideTimer);
  hideTimer = setTimeout(() => line.classList.remove('show'), ms);
}
