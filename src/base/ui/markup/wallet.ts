// The three currencies. A gain flies in and counts up; a claim may hold it back until its own coins have flown here.
import { t } from '../../../game/core/texts';
import { CURRENCIES, type Currency, type Reward } from '../../../game/meta/save-record';
import type { End } from '../../platform/lifetime';
import { S } from '../../save/store';
import { counted, flyReward, GAIN_COUNT_MS } from '../feel/count-up';
import { fmtCurrency } from '../format';
import { html, type Markup } from '../html';
import { rooms } from '../navigation/rooms';
import { render } from '../redraw';
import { CURRENCY_LABEL, currencyIconHTML } from './icon-images';

/** Wallets stand at the top of the screen, so a gain rises into them from just below. */
const GAIN_STARTS_BELOW_PX = 40;

const heldBack = new Set<Reward>();
let hasFlownHere = false;

export interface Wallet {
  /** The amounts lead nowhere, for a page that lies over a screen. */
  isStill?: boolean;
  /** Where more gems come from: a "+" beside them leads there. A still wallet has none. */
  getGems?(): void;
  currencies?: readonly Currency[];
}

/** Each amount carries `data-currency`, so that a flight finds where to land. */
export function walletHTML({ isStill = false, getGems, currencies = CURRENCIES }: Wallet = {}): Markup {
  const plus =
    !isStill &&
    getGems &&
    html`<button type="button" class="mvsh-plus" aria-label=${t('shop.header.moreGems')} @click=${() => getGems()}>+</button>`;
  return html`<div class="mvsh-wallet" role="group" aria-label=${t('claim.wallet.aria')}>
    ${currencies.map((currency) => [amountHTML(currency, isStill), currency === 'gems' && plus])}
  </div>`;
}

/** For a reward that is in the save already: wallets leave it out until the end is called. */
export function holdBackFromWallet(reward: Reward): End {
  const held = { ...reward };
  heldBack.add(held);
  return () => {
    if (!heldBack.delete(held)) return;
    hasFlownHere = true;
    render();
    hasFlownHere = false;
  };
}

function shownAmount(currency: Currency): number {
  const held = [...heldBack].reduce((sum, reward) => sum + (reward[currency] ?? 0), 0);
  return Math.max(0, S[currency] - held);
}

function amountHTML(currency: Currency, isStill: boolean): Markup {
  const open = !isStill && rooms.find((room) => room.onWalletTap)?.onWalletTap;
  const label = t('creature.list.walletAria', {
    currency: CURRENCY_LABEL[currency],
    n: fmtCurrency(shownAmount(currency)),
  });
  const hint = t('nav.top.currencyHint', { currency: CURRENCY_LABEL[currency] });
  const content = html`${currencyIconHTML(currency, 26)}<b>${counted(shownAmount(currency), fmtCurrency, GAIN_COUNT_MS, (gain, { parentElement }) => flyGain(currency, gain, parentElement))}</b>`;
  return open
    ? html`<button type="button" class="mvsh-wal" data-currency=${currency} aria-label=${label} title=${hint} @click=${() => open(currency)}>${content}</button>`
    : html`<span class="mvsh-wal" data-currency=${currency} role="img" aria-label=${label}>${content}</span>`;
}

/** Only where the player sees it land: not under a dialog or a match. */
function flyGain(currency: Currency, gain: number, amount: HTMLElement | null): number {
  const box = amount?.getBoundingClientRect();
  if (!amount || !box?.width || hasFlownHere) return 0;
  const x = box.left + box.width / 2;
  if (!amount.parentElement?.contains(document.elementFromPoint(x, box.top + box.height / 2))) return 0;
  const from = { x, y: box.bottom + GAIN_STARTS_BELOW_PX };
  return flyReward(from, amount, html`+${fmtCurrency(gain)} ${currencyIconHTML(currency, 20)}`);
}
