// A find, shown for a moment where it was made; then it flies to the wallet.
import './effects.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { setStyle } from '../../../base/ui/dom-writes';
import { fmtCurrency } from '../../../base/ui/format';
import { elementOf, html } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { GOODS } from '../../../game/meta/sanctuary/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Reward } from '../../../game/meta/save-record';
import type { MapState } from '../map/state';
import { flyToWallet } from './fly-ups';
import type { Good } from './looks';

const MARGIN = 12;
const LEAVE_MS = 350;

let shown: Lifetime | undefined;

/** `at` is a point of the screen. Call it between saving the reward and drawing. A new find takes the last one's place. */
export function reveal(
  map: MapState,
  at: Point,
  title: string,
  reward: Reward,
  { holdMs = 1500 } = {},
): void {
  const gains = GOODS.filter((good) => (reward[good] ?? 0) > 0);
  if (gains.length === 0) return;
  shown?.end();
  const card = elementOf(html`<aside class="panel se-find" role="status" data-may-overlap>
    <b class="title">${title}</b>
    <div>${gains.map((good) => html`<span class="se-gain is-${good}">${currencyIconHTML(good, 30)}+${fmtCurrency(reward[good])}</span>`)}</div>
  </aside>`);
  document.body.append(card);
  keepInside(card, at);
  const middle = { x: card.offsetLeft, y: card.offsetTop };
  flyToWallet(reward, middle, { delayMs: holdMs, iconsFor: iconsOfFind, stay: map.lifetime });
  const stay = map.lifetime.child();
  shown = stay;
  stay.add(() => card.remove());
  stay.after(holdMs, () => card.classList.add('is-leaving'));
  stay.after(holdMs + LEAVE_MS, () => stay.end());
}

/** Below the news at the top, and whole, also when the phone is turned meanwhile: hence in shares of the screen. */
function keepInside(card: HTMLElement, { x, y }: Point): void {
  const [aside, above] = [card.offsetWidth / 2 + MARGIN, card.offsetHeight / 2 + MARGIN];
  const banner = document.querySelector<HTMLElement>('.se-banner');
  const newsEnds = banner ? `${banner.offsetTop + banner.offsetHeight}px` : 'var(--news-top)';
  const [left, top] = [(100 * x) / innerWidth, (100 * y) / innerHeight];
  setStyle(card, 'left', `clamp(${aside}px, ${left}%, 100% - ${aside}px)`);
  setStyle(card, 'top', `clamp(${newsEnds} + ${above}px, ${top}%, 100% - ${above}px)`);
}

function iconsOfFind(amount: number, good: Good): number {
  return good === 'gems' ? Math.min(9, Math.ceil(amount / 12) + 2) : 5;
}
