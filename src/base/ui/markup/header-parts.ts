// What the head of a screen is made from, in its present form and in the older one.
import { t } from '../../../game/core/texts';
import { goBack } from '../back/go-back';
import { type Content, html, type Markup } from '../html';
import { icon } from '../icons';
import type { Wallet } from './wallet';

export interface ScreenHeader {
  title: Content;
  sub?: Content;
  counter?: Content;
  /** A screen that is a tab needs no back button. */
  back?: boolean;
  wallet?: boolean | Wallet;
  /** Stands between the title and the wallet. */
  more?: Content;
  /** How the older head differs on this screen. */
  older?: OlderHead;
}

interface OlderHead {
  /** The title is larger, and has no ornaments. */
  isPlain?: boolean;
  /** Stand left and right of the title, in the place of `more`. */
  sides?: readonly [Content, Content];
  back?: boolean;
  /** Else it has none. */
  wallet?: Wallet;
}

/** Does what Back and Escape do, unless it is given something else. */
export function backButton(onPress: () => void = goBack): Markup {
  return html`<button type="button" class="back" aria-label=${t('ui.common.back')} @click=${onPress}>${icon('back', 22)}</button>`;
}
