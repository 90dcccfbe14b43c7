// A reward as a row of amounts.
import { html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { fmtInt } from '../../../game/core/texts';
import { CURRENCIES, type Reward } from '../../../game/meta/save-record';

/**
 * Goes through CURRENCIES, not the reward, so the cells keep that order. A currency that is
 * missing, zero or below gives false instead of a cell.
 */
export function amountsHTML(reward: Reward, iconSize: number): Markup {
  const cells = CURRENCIES.map((currency) => {
    const amount = reward[currency] ?? 0;
    return amount > 0 && html`<b>${currencyIconHTML(currency, iconSize)}+${fmtInt(amount)}</b>`;
  });
  return html`<span class="hh-amounts">${cells}</span>`;
}
