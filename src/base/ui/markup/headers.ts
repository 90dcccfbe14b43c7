// The head of a screen: its way back, its title and the wallet.
import { t } from '../../../game/core/texts';
import { goBack } from '../back/go-back';
import { type Content, html, type Markup } from '../html';
import { icon } from '../icons';
import { walletHTML } from './wallet';

interface ScreenHeader {
  title: Content;
  sub?: Content;
  counter?: Content;
  /** A screen that is a tab needs no back button. */
  back?: boolean;
  wallet?: boolean;
  /** Stands between the title and the wallet. */
  more?: Content;
}

export function screenHeader({
  title,
  sub,
  counter,
  back = true,
  wallet = true,
  more,
}: ScreenHeader): Markup {
  return html`<header class="mvsh">
    ${back && backButton()}
    <h1 class="mvsh-t" data-fit="14">${title}</h1>
    ${counter && html`<span class="pill">${counter}</span>`}
    ${sub && html`<span class="sub">${sub}</span>`}
    ${more}${wallet && walletHTML()}
  </header>`;
}

/** Does what Back and Escape do, unless it is given something else. */
export function backButton(onPress: () => void = goBack): Markup {
  return html`<button type="button" class="back" aria-label=${t('ui.common.back')} @click=${onPress}>${icon('back', 22)}</button>`;
}
