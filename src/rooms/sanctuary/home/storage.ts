// The store: how full it is, what it holds, and the button that empties it.
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML } from '../../../base/ui/markup';
import { inUnits } from '../../../game/core/durations';
import { funFlags } from '../../../game/core/flags';
import { fmtDecimals, fmtPercent, t } from '../../../game/core/texts';
import { facilitiesOf, GOODS, type Goods } from '../../../game/meta/sanctuary/records';
import { staffFigures, storageFigures } from '../common/figures';
import { amountChip } from '../common/looks';
import { perDay, totalRates } from '../common/outputs';
import { hoursText } from '../common/times';
import { collectEverything } from '../effects/collecting';

/**
 * Draws the store's panel: hours held against the limit, a bar, the goods inside and the collect
 * button. All its figures come from one call of storageFigures, so bar, goods and button agree
 * with each other. When nothing can be collected, the goods give way to a hint or to the current
 * rates, depending on what stands beside the store. The button passes its own element on to
 * collectEverything.
 */
export function storageHTML(): Markup {
  const { cap, hours, share, pending, canCollect } = storageFigures(mvNow());
  // Full means a share of exactly 1, not a rounded percentage. At 0.996 the bar reads 100% but the
  // panel does not count as full yet.
  const isFull = share === 1;
  return html`<section class="panel sh-store ${isFull && 'is-full'}" aria-label=${t('sanctuary.home.storage')}>
    <div class="sh-store-head">
      <b class="title">${t('sanctuary.home.storage')}</b>
      <span data-fit="7">${hoursText(hours)} / ${inUnits({ hour: cap })}</span>
    </div>
    <span class="bar" style="--v:${share.toFixed(3)}"><i></i><b>${isFull ? t('sanctuary.home.full') : fmtPercent(Math.round(share * 100))}</b></span>
    <div class="sh-store-goods">${canCollect ? pendingHTML(pending) : idleHTML()}</div>
    <button type="button" class="btn ${canCollect ? 'yes want' : 'plain'}" data-collect ?disabled=${!canCollect}
      aria-label=${t('sanctuary.home.collect-aria')} @click=${collect}>${t('sanctuary.home.collect')}</button>
  </section>`;
}

/**
 * Only goods of at least one whole unit get a chip. With 120 coins and 0.6 gems pending, the coins
 * are shown and the gems are not.
 */
function pendingHTML(pending: Goods): Content {
  const held = GOODS.filter((good) => pending[good] >= 1);
  const chips = held.map((good) => amountChip(good, pending[good], { size: 20 }));
  return listsProduction() ? [chips, t('sanctuary.home.ready')] : chips;
}

/** What comes in, unless the list of all production stands beside the store. */
function idleHTML(): Content {
  if (!listsProduction()) return ratesHTML();
  return staffFigures().working > 0 ? t('sanctuary.home.nothing') : t('sanctuary.home.assign-earn');
}

/**
 * The same flag by which the screen chooses its side panel. While it is off, the tiles with their
 * production list are shown, so the store need not repeat the rates. The two places have to keep
 * using the same flag.
 */
function listsProduction(): boolean {
  return !funFlags.on('sanctuaryHome');
}

/**
 * Adds up all facilities before anything is rounded, so small contributions are not lost one by
 * one. Coins and DNA stay hourly, while gems are turned into a daily figure by perDay.
 */
function ratesHTML(): Content {
  const rates = { coins: 0, dna: 0, gems: 0 };
  for (const facility of facilitiesOf(S)) {
    const total = totalRates(S, facility, mvNow());
    for (const good of GOODS) rates[good] += total[good];
  }
  const [hour, day] = [t('sanctuary.home.per-hr'), t('sanctuary.home.per-day')];
  const texts = {
    coins: `+${fmtCurrency(Math.round(rates.coins))}${hour}`,
    dna: `+${fmtDecimals(rates.dna, 1)}${hour}`,
    gems: `+${perDay(rates.gems)}${day}`,
  };
  // Tests the raw sum, not the text. A good that earns very little still gets its chip, even if
  // its figure is rounded down. Without any earnings a hint to assign workers takes the place of
  // the chips.
  const earned = GOODS.filter((good) => rates[good] > 0);
  if (earned.length === 0) return t('sanctuary.home.assign-earn-short');
  return earned.map(
    (good) => html`<span class="sxc-chip">${currencyIconHTML(good, 16)}<b>${texts[good]}</b></span>`,
  );
}

/**
 * The browser sets currentTarget only while the event is being handled, so it is read here at
 * once. The check also narrows its type, which may be null, to an element.
 */
function collect({ currentTarget }: Event): void {
  if (currentTarget instanceof Element) collectEverything(currentTarget);
}
