// The small pictures beside numbers and words. Sizes are phone pixels and grow with the screen.
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { rankLabel } from '../../../game/meta/rank-ladder';
import type { Currency } from '../../../game/meta/save-record';
import { TYPES } from '../../../game/rules/creatures';
import { assetUrl } from '../../platform/assets';
import { type Content, html, type Markup } from '../html';

export const CURRENCY_LABEL: Readonly<Record<Currency, string>> = {
  get coins() {
    return t('ui.currency.coins');
  },
  get gems() {
    return t('ui.currency.gems');
  },
  get dna() {
    return t('ui.currency.dna');
  },
};

/** `name` is a path under assets/icons without its ending. The label stands in when the file fails to load. */
export function iconImageHTML(name: string, size: number, label = ''): Markup {
  const source = assetUrl(`assets/icons/${name}.webp`);
  return html`<img class="ico" src=${source} alt=${label} width=${size} height=${size} style="--i:${size}" draggable="false">`;
}

/** Nothing for an unknown type. */
export function typeIconHTML(type: string, size = 22): Content {
  const entry = own(TYPES, type);
  return entry && iconImageHTML(`types/${type}`, size, entry.name);
}

export function currencyIconHTML(currency: Currency, size = 28): Markup {
  return iconImageHTML(`currencies/${currency}`, size, CURRENCY_LABEL[currency]);
}

export function rankIconHTML(rank: { icon: string; name: string }, size = 38): Markup {
  return iconImageHTML(`ranks/${rank.icon}`, size, rankLabel(rank.name));
}

/** The crest beside the rank's own name: it says nothing by itself. */
export function rankCrestHTML(rank: { icon: string }, size = 15): Markup {
  return iconImageHTML(`ranks/${rank.icon}`, size);
}

export function trophyIconHTML(size = 16): Markup {
  return iconImageHTML('mode/ranked', size, t('ui.common.trophies'));
}

export function trainerXpIconHTML(size = 20): Markup {
  return iconImageHTML('xp/trainer', size, t('ui.currency.trainer-xp'));
}

export function seasonXpIconHTML(size = 20): Markup {
  return iconImageHTML('xp/season', size, t('ui.currency.season-xp'));
}
