// How the shop says what something costs, and how much of it is still missing.
import './prices.css';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { fmtInt, t } from '../../../game/core/texts';
import type { Currency } from '../../../game/meta/save-record';

export function gemPriceHTML(gems: number, size = 16): Markup {
  return html`<span class="price ${S.gems < gems && 'price-short'}">${currencyIconHTML('gems', size)}${fmtInt(gems)}</span>`;
}

/** This and the bar are nothing when the player can pay. */
export function missingGemsHTML(price: number): Content {
  const words = t('shop.short.missing', { n: fmtInt(price - S.gems), currency: t('rewards.cur.gems') });
  return S.gems < price && html`<p class="missing-gems">${words}</p>`;
}

export function savingsBarHTML(currency: Currency, price: number): Content {
  const held = S[currency];
  if (held >= price) return null;
  return html`<span class="bar savings" style="--c:var(--${currency})">
    <i style="--v:${held / price}"></i><b>${fmtInt(held)} / ${fmtInt(price)}</b>
  </span>`;
}
