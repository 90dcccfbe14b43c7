// The head of a screen: its way back, its title and the wallet.
import { funFlags } from '../../../game/core/flags';
import { html, type Markup } from '../html';
import { onDemand } from '../on-demand';
import { render } from '../redraw';
import { backButton, type ScreenHeader } from './header-parts';
import { walletHTML } from './wallet';

/**
 * Imported dynamically, so the older head and its stylesheet are requested only once a screen
 * needs them.
 */
const olderHead = onDemand('header', () => import('./older-header'));

export function newHeadersOn(): boolean {
  return funFlags.on('uiHeader1');
}

export function screenHeader(header: ScreenHeader): Markup {
  if (!newHeadersOn()) return olderHeader(header);
  // A screen gets a back button and a wallet unless it passes false. A wallet of true stands for
  // one without options, so walletHTML receives an empty object.
  const { title, sub, counter, back = true, wallet = true, more } = header;
  return html`<header class="mvsh">
    ${back && backButton()}
    <h1 class="mvsh-t" data-fit="14">${title}</h1>
    ${counter && html`<span class="pill">${counter}</span>`}
    ${sub && html`<span class="sub"><span>${sub}</span></span>`}
    ${more}${wallet && walletHTML(wallet === true ? {} : wallet)}
  </header>`;
}

function olderHeader(header: ScreenHeader): Markup {
  // While the module is still loading the head is empty. `render` is handed over so that a redraw
  // can fill it in.
  const code = olderHead.loaded;
  if (code) return code.olderHeaderHTML(header);
  olderHead.use(render);
  return html``;
}
