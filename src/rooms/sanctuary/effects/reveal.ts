// A find, shown for a moment where it was made; then it flies to the wallet.
import { setFields } from '../../../game/core/records';
import './effects.css';
import { fmtCurrency } from '../../../base/ui/format';
import { elementOf, html } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { clamp } from '../../../game/core/numbers';
import { GOODS } from '../../../game/meta/sanctuary/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Reward } from '../../../game/meta/save-record';
import type { MapState } from '../map/state';
import { flyToWallet } from './fly-ups';
import type { Good } from './looks';

const MARGIN = 12;
/** Below the wallet, where its amounts fly to. */
const HIGHEST = 70;
const LEAVE_MS = 350;

/** `at` is a point of the screen. Call it between saving the reward and drawing. */
export function reveal(
  map: MapState,
  at: Point,
  title: string,
  reward: Reward,
  { holdMs = 1500 } = {},
): void {
  const gains = GOODS.filter((good) => (reward[good] ?? 0) > 0);
  if (gains.length === 0) return;
  const card = elementOf(html`<div class="panel se-find" role="status" data-may-overlap>
    <b class="title">${title}</b>
    <div>${gains.map((good) => html`<span class="se-gain is-${good}">${currencyIconHTML(good, 30)}+${fmtCurrency(reward[good])}</span>`)}</div>
  </div>`);
  document.body.append(card);
  const middle = keptInside(at, card);
  setFields(card.style, { left: `${middle.x}px`, top: `${middle.y}px` });
  const shown = map.lifetime.child();
  flyToWallet(reward, middle, { delayMs: holdMs, iconsFor: iconsOfFind, stay: map.lifetime });
  shown.add(() => card.remove());
  shown.after(holdMs, () => card.classList.add('is-leaving'));
  shown.after(holdMs + LEAVE_MS, () => shown.end());
}

/** Where the middle of the card goes, so that all of it can be read. */
function keptInside({ x, y }: Point, { offsetWidth, offsetHeight }: HTMLElement): Point {
  const [aside, above] = [offsetWidth / 2 + MARGIN, offsetHeight / 2 + MARGIN];
  return {
    x: clamp(x, aside, Math.max(aside, innerWidth - aside)),
    y: clamp(y, HIGHEST, Math.max(HIGHEST, innerHeight - above)),
  };
}

function iconsOfFind(amount: number, good: Good): number {
  return good === 'gems' ? Math.min(9, Math.ceil(amount / 12) + 2) : 5;
}
