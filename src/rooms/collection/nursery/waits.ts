// How the nursery shows a wait: a countdown, a filling and a price that keep themselves up to date.
import { type Content, html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML, ticking } from '../../../base/ui/markup';
import { clamp01 } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { HOUR_MS, MINUTE_MS, SECOND_MS } from '../../../game/core/time-units';

/** "1h 5m", "4m 07s", "3s". */
export function waitText(ms: number): string {
  const [h, m] = [Math.floor(ms / HOUR_MS), Math.floor((ms % HOUR_MS) / MINUTE_MS)];
  if (ms >= HOUR_MS) return t('nursery.wait.hours', { h, m });
  if (ms >= MINUTE_MS) {
    const seconds = Math.floor((ms % MINUTE_MS) / SECOND_MS);
    return t('nursery.wait.minutes', { m, s: String(seconds).padStart(2, '0') });
  }
  return t('nursery.wait.seconds', { s: Math.ceil(Math.max(0, ms) / SECOND_MS) });
}

export function countdownHTML(endsAt: number): Markup {
  const read = () => (endsAt > Date.now() ? waitText(endsAt - Date.now()) : t('nursery.timer.ready'));
  return html`<b class="countdown">${ticking(read)}</b>`;
}

/** For a `style` attribute: sets `--v` from 0 to 1. */
export function filling(startedAt: number, ms: number): Content {
  return ticking(() => `--v:${clamp01((Date.now() - startedAt) / Math.max(1, ms)).toFixed(3)}`);
}

export function gemPriceHTML(priceAt: (now: number) => number): Markup {
  return html`<span class="price">${currencyIconHTML('gems', 15)}${ticking(() => String(priceAt(Date.now())))}</span>`;
}
