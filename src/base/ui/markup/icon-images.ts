// The small pictures beside numbers and words. Sizes are phone pixels and grow with the screen.
import { esc } from '../../../game/core/escape';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { rankLabel } from '../../../game/meta/rank-ladder';
import type { Currency } from '../../../game/meta/save-record';
import { TYPES } from '../../../game/rules/creatures';
import { assetUrl } from '../../platform/assets';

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
export function iconImageHTML(name: string, size: number, label = ''): string {
  const source = esc(assetUrl(`assets/icons/${name}.webp`));
  const measures = `width="${size}" height="${size}" style="--i:${size}"`;
  return `<img class="ico" src="${source}" alt="${esc(label)}" ${measures} draggable="false">`;
}

/** Nothing for an unknown type. */
export function typeIconHTML(type: string, size = 22): string {
  const entry = own(TYPES, type);
  return entry ? iconImageHTML(`types/${type}`, size, entry.name) : '';
}

export function currencyIconHTML(currency: Currency, size = 28): string {
  return iconImageHTML(`currencies/${currency}`, size, CURRENCY_LABEL[currency]);
}

export function rankIconHTML(rank: { icon: string; name: string }, size = 38): string {
  return iconImageHTML(`ranks/${rank.icon}`, size, rankLabel(rank.name));
}

/** The crest beside the rank's own name: it says nothing by itself. */
export function rankIconBG(rank: { icon: string }, size = 15): string {
  return iconImageHTML(`ranks/${rank.icon}`, size);
}

export function trophyIconHTML(size = 16): string {
  return iconImageHTML('mode/ranked', size, t('ui.common.trophies'));
}

export function placementMedalIconHTML(size = 60): string {
  return iconImageHTML('ranks/silver', size);
}

export function placementTargetIconHTML(size = 60): string {
  return iconImageHTML('mode/practice', size);
}

export function trainerXpIconHTML(size = 20): string {
  return iconImageHTML('xp/trainer', size, t('ui.currency.trainer-xp'));
}

export function seasonXpIconHTML(size = 20): string {
  return iconImageHTML('xp/season', size, t('ui.currency.season-xp'));
}

/** Turns {coins}, {gems} and {dna} into icons. Tokens inside a tag, as in a label that holds a name, stay. */
export function iconizeCurrency(markup: string, size = 13): string {
  return markup.replace(/<[^>]*>|\{(coins|gems|dna)\}/g, (found, currency?: Currency) =>
    currency ? currencyIconHTML(currency, size) : found,
  );
}
