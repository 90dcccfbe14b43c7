// A short message at the top of the screen. A newer one replaces the one that is showing.
import { iconizeCurrency } from '../markup/icon-images';
import { elementOrNew } from '../page';

const TOAST_MS = 1700;
const ICON_SIZE = 15;

let hideTimer: ReturnType<typeof setTimeout> | undefined;

/** No markup in `message` takes effect, but {coins}, {gems} and {dna} become icons. */
export function toast(message: unknown, ms = TOAST_MS): void {
  const line = elementOrNew('toast');
  line.innerHTML = iconizeCurrency(
    String(message).replaceAll('<', '&lt;').replaceAll('>', '&gt;'),
    ICON_SIZE,
  );
  line.style.opacity = '';
  line.classList.add('show');
  clearTimeout(hideTimer);
  hideTimer = setTimeout(() => line.classList.remove('show'), ms);
}
