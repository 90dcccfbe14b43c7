// A short message at the top of the screen. A newer one replaces the one that is showing.
import { type Content, renderInto } from '../html';
import { elementOrNew } from '../page';
import { withCurrencyIcons } from '../rich-text';

const TOAST_MS = 1700;

let hideTimer: ReturnType<typeof setTimeout> | undefined;

/** In a string, {coins}, {gems} and {dna} become icons. */
export function toast(message: Content, ms = TOAST_MS): void {
  const line = elementOrNew('toast');
  renderInto(line, typeof message === 'string' ? withCurrencyIcons(message) : message);
  line.classList.add('show');
  clearTimeout(hideTimer);
  hideTimer = setTimeout(() => line.classList.remove('show'), ms);
}
