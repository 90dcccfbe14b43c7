// The head that screens had before the wallet stood in it: the title in the middle, between two ornaments.
import './older-header.css';
import { html, type Markup } from '../html';
import { classes } from '../page';
import { backButton, type ScreenHeader } from './header-parts';
import { walletHTML } from './wallet';

export function olderHeaderHTML({
  title,
  sub,
  counter,
  back = true,
  more,
  older = {},
}: ScreenHeader): Markup {
  const { isPlain, sides, wallet } = older;
  const [left, right] = sides ?? [counter && html`<span class="pill">${counter}</span>`, undefined];
  return html`<header class=${classes('mvsh vh', isPlain && 'vh-plain')}>
    <span class="vh-side">${(older.back ?? back) && backButton()}${left}</span>
    <span class="vh-words">
      <h1 class="mvsh-t" data-fit="14">${title}</h1>${sub && html`<span class="sub">${sub}</span>`}
    </span>
    <span class="vh-side">${right}${!sides && more}${wallet && walletHTML(wallet)}</span>
  </header>`;
}
