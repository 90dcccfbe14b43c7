// The three trades of the day. They turn by the device's clock, at midnight UTC.
import { S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { toast, topLayer } from '../../../base/ui/overlays';
import { closestTo, findAll } from '../../../base/ui/page';
import { fmtInt, t } from '../../../game/core/texts';
import { MINUTE_MS } from '../../../game/core/time-units';
import {
  applyTrade,
  dailyOffers,
  findOffer,
  missingFor,
  msUntilNewOffers,
  type TradeOffer,
} from '../../../game/meta/progression/trade';
import { claim } from '../claiming';
import { amountIconHTML, nudge } from '../claims/effects';
import { showGain } from '../claims/moment';
import { durationText } from '../durations';
import { showShortfall } from './dialogs';
import { savingsBarHTML } from './prices';
import { shopV3On } from './tabs';

/**
 * Draws the day's trades and carries one out when its button is pressed. A player who falls short
 * gets a dialog, and the offer is remembered as the wish; a later draw in which it can be paid
 * scrolls to its card and clears the wish. There is one wish at a time, so a newer one replaces
 * the older.
 */
const WISH_LASTS_MS = 10 * MINUTE_MS;

/** An offer that the player could not pay, and did not turn down. */
let wish: { id: string; at: number } | undefined;

export function tradeHTML(): Markup {
  // Never less than a minute: with 40 seconds to go it still gives the text for one minute. The
  // newer layout shows the text about rates instead.
  const left = durationText(Math.max(MINUTE_MS, msUntilNewOffers(Date.now())));
  return html`<h2 class="trade-head">${t('shop.trade.title')}
      <span class="pill">${icon('timer', 16)}${shopV3On() ? t('shop.trade.rates') : left}</span></h2>
    <div class="trade-offers">${dailyOffers(Date.now()).map(offerHTML)}</div>`;
}

/** Points out the offer that the player wished for, once they can pay it. */
export function markAffordableOffer(root: HTMLElement): void {
  // A wish made at 12:00 counts up to 12:10. One whose id findOffer no longer knows counts as
  // none.
  const offer = wish && Date.now() - wish.at <= WISH_LASTS_MS ? findOffer(wish.id, Date.now()) : undefined;
  // While a layer is open the wish is kept, and the next draw tries again. That way the card does
  // not move behind a dialog.
  if (!offer || topLayer() || missingFor(S, offer) > 0) return;
  const card = findAll('.trade-offer', root).find(({ dataset }) => dataset.tradeCard === offer.id);
  if (!card) return;
  // Cleared before the card is shown off, or each later redraw would scroll to it again.
  wish = undefined;
  card.scrollIntoView({ block: 'center' });
  nudge(card, { scale: [1, 1.06, 1, 1.06, 1] }, 900);
}

function offerHTML(offer: TradeOffer): Markup {
  const { id, give, giveAmt, get, getAmt } = offer;
  const label = t('shop.trade.aria', {
    give: giveAmt,
    giveCur: t(`shop.trade.cur.${give}`),
    get: getAmt,
    getCur: t(`shop.trade.cur.${get}`),
  });
  // Changes the look of the button but does not disable it, because the press is what opens the
  // shortfall dialog.
  const isShort = missingFor(S, offer) > 0;
  const press = (event: Event) => trade(id, closestTo(event, '.trade-offer'));
  return html`<div class="panel trade-offer" data-trade-card=${id} style="--c:var(--${get})">
    <span class="trade-art">${amountIconHTML(get, 96)}</span>
    <p class="trade-gain">+${fmtInt(getAmt)} <small>${t(`shop.trade.cur.${get}`)}</small></p>
    <div class="trade-pay">${savingsBarHTML(give, giveAmt)}
      <button type="button" class="btn wide ${isShort ? 'plain short' : 'yes'}" data-deal=${S[give]} @click=${press}>
        <span class="sr-only">${label}</span><span data-fit aria-hidden="true">${t('shop.trade.btn')}</span>
        <span class="price" aria-hidden="true">${currencyIconHTML(give, 18)}${fmtInt(giveAmt)}</span>
      </button>
    </div>
  </div>`;
}

function trade(id: string, card: HTMLElement | null): void {
  // Looked up again by id, as the day may have turned since the card was drawn. If the offer is
  // gone, the player is told and the new ones are drawn.
  const offer = findOffer(id, Date.now());
  if (!offer) {
    toast(t('shop.trade.new'));
    render();
  } else if (missingFor(S, offer) > 0) showMissing(offer);
  else if (claim((save) => applyTrade(save, offer) || null)) {
    // Reached when claim returns something truthy; a falsy result of applyTrade is handed to it as
    // null. Any trade that goes through drops the wish, even if the wish was for another offer.
    wish = undefined;
    haptic('light');
    showGain({ [offer.get]: offer.getAmt }, card);
    nudge(card, { scale: [1, 1.05, 1] }, 300);
  }
}

function showMissing({ id, give, giveAmt }: TradeOffer): void {
  // Noted before the dialog opens. The callback given to showShortfall takes it back; unless that
  // is called, the wish waits for markAffordableOffer.
  wish = { id, at: Date.now() };
  showShortfall(give, giveAmt, () => {
    wish = undefined;
  });
}
