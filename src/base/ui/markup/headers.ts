// The heads of screens, with their way back and the wallet. Titles and sub lines are markup: escape names first.
// The back gestures find the way out by the classes and labels written here.
import { esc } from '../../../game/core/escape';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import type { Currency } from '../../../game/meta/save-record';
import { assetUrl } from '../../platform/assets';
import { S } from '../../save/store';
import { fmtCurrency } from '../format';
import { icon } from '../icons';
import { hasView } from '../navigation/state';
import { classes } from '../page';
import { CURRENCY_LABEL, currencyIconHTML } from './icon-images';

export interface ViewHeaderOptions {
  /** The view that the back button leads to; false for no button. */
  backTo?: string | false;
  icon?: string;
  ornamental?: boolean;
  sub?: string;
  heroImage?: string;
}

export interface WalletOptions {
  /** The shop tab that the plus button opens. */
  plus?: string;
  /** Shows the amounts without any button. */
  still?: boolean;
}

export interface ScreenHeaderOptions extends WalletOptions {
  title: string;
  back?: string;
  reserveBack?: boolean;
  counter?: string;
  cls?: string;
  wallet?: boolean;
}

export function backButton(
  target?: string | false | null,
  options: { mode?: 'back' | 'close'; cls?: string } = {},
): string {
  const closes = options.mode === 'close';
  const className = classes('back', closes && 'back-close', 'mv-back-sprite', options.cls);
  const label = esc(t(closes ? 'ui.common.close' : 'ui.common.back'));
  const leadsTo = target ? ` data-go="${esc(target)}"` : '';
  const picture = closes ? icon('close', 20) : icon('back', 22);
  return `<button type="button" class="${className}" aria-label="${label}"${leadsTo}>${picture}</button>`;
}

export function head(title: string, titleIcon = '', sub = '', backTo: string | false = 'home'): string {
  return viewHeader(title, { icon: titleIcon, sub, backTo });
}

export function viewHeader(title: string, options: ViewHeaderOptions = {}): string {
  const { backTo = 'home', ornamental, heroImage } = options;
  const words = `${options.icon ? `<span class="vh-icon">${options.icon}</span> ` : ''}${title}`;
  const heading = ornamental
    ? `<span class="vh-orn"></span><h2 class="vh-orn-title">${words}</h2><span class="vh-orn r"></span>`
    : `<h2>${words}</h2>`;
  const text = heading + (options.sub ? `<div class="sub">${options.sub}</div>` : '');
  const className = classes('viewhead', ornamental && 'vh-ornamental', heroImage && 'vh-hero');
  return `<div class="${className}">${backTo ? backButton(backTo) : ''}${heroImage ? heroCard(heroImage, text) : text}</div>`;
}

export function screenHeader(options: ScreenHeaderOptions): string {
  const { back, counter } = options;
  return `<div class="${classes('mvsh', (back || options.reserveBack) && 'mvsh-back', options.cls)}" data-mvsh>
    ${back ? backButton(back, { cls: 'mv-back-pinned' }) : ''}
    <div class="mvsh-l">${counter ? `<span class="mvsh-ctr pill">${counter}</span>` : ''}</div>
    <h2 class="mvsh-t">${options.title}</h2>
    <div class="mvsh-r">${options.wallet === false ? '' : walletHTML(options)}</div>
  </div>`;
}

export function header1On(): boolean {
  return funFlags.on('uiHeader1');
}

/** Without a shop to lead to, the wallet is always still. */
export function walletHTML({ plus, still }: WalletOptions = {}): string {
  const isStill = Boolean(still) || !hasView('shop');
  const plusButton =
    plus && !isStill
      ? `<button type="button" class="mvsh-plus" data-shoptab="${esc(plus)}" aria-label="${esc(t('shop.header.moreGems'))}">+</button>`
      : '';
  const entries =
    walletEntry('coins', isStill) + walletEntry('gems', isStill) + plusButton + walletEntry('dna', isStill);
  return `<div class="mvsh-wallet" role="group" aria-label="${esc(t('claim.wallet.aria'))}">${entries}</div>`;
}

export function emptyState(
  parts: { icon?: string; title?: string; description?: string; text?: string } = {},
): string {
  if (!parts.title && !parts.description) return `<div class="empty">${parts.text ?? ''}</div>`;
  const line = (className: string, markup?: string) =>
    markup ? `<div class="${className}">${markup}</div>` : '';
  const lines =
    line('empty-i', parts.icon) + line('empty-t', parts.title) + line('empty-s', parts.description);
  return `<div class="empty empty-rich">${lines}</div>`;
}

function heroCard(image: string, text: string): string {
  const picture = `<img src="${esc(assetUrl(image))}" alt="" data-fb="">`;
  return `<div class="vh-hero-card">${picture}<div class="vh-scrim">${text}</div></div>`;
}

function walletEntry(currency: Currency, still: boolean): string {
  const amount = fmtCurrency(S[currency]);
  const label = esc(t('creature.list.walletAria', { currency: CURRENCY_LABEL[currency], n: amount }));
  const shared = `class="mvsh-wal mvsh-wal-${currency}" aria-label="${label}"`;
  const content = `${currencyIconHTML(currency, currency === 'dna' ? 16 : 18)}<b data-mvsh-v="${currency}">${amount}</b>`;
  return still
    ? `<span ${shared} role="img">${content}</span>`
    : `<button type="button" ${shared} data-act="walletshop" data-uid="${currency}">${content}</button>`;
}
