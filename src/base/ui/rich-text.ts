// Texts that hold tags, or that take a picture or other markup as a value. Only the catalog's own tags are markup:
// a value that is a string stays text, whoever wrote it.
import { isOwnKey } from '../../game/core/own';
import type { CatalogKey, CountedStem, PlaceholdersOf } from '../../game/core/text-types';
import { countedKey, inflected, keyForOne, numberInSentence, tk } from '../../game/core/texts';
import type { Currency } from '../../game/meta/save-record';
import { type Content, catalogMarkup, type Markup } from './html';
import { CURRENCY_LABEL, currencyIconHTML } from './markup/icon-images';

type RichValues = Readonly<Record<string, Content>>;
type RichValuesOf<Key extends CatalogKey, Asked extends string = Exclude<PlaceholdersOf<Key>, Currency>> = [
  Asked,
] extends [never]
  ? [values?: RichValues]
  : [values: Readonly<Record<Asked, Content>> & RichValues];

const ICON_SIZE = 15;

/** A {coins}, {gems} or {dna} that is given no value becomes the currency's icon. */
export function rich<Key extends CatalogKey>(key: Key, ...values: RichValuesOf<Key>): Markup;
export function rich(key: string, values?: RichValues): Markup {
  return richByKey(key, values);
}

/** The form of a counted text that fits `count`, which also fills `{n}`. */
export function richCounted(stem: CountedStem, count: number, values?: RichValues): Markup {
  return richByKey(countedKey(stem, count), { n: numberInSentence(count), ...values });
}

/** `rich` for a key that is built at run time. */
export function richByKey(key: string, values: RichValues = {}): Markup {
  const { words, names } = splitAt(inflected(tk(keyForOne(key, values.n)), values), /\{(\w+)\}/);
  const shown = names.map((name) => (Object.hasOwn(values, name) ? values[name] : unfilled(name)));
  return catalogMarkup(words, shown);
}

/** Plain text, in which {coins}, {gems} and {dna} become icons. */
export function withCurrencyIcons(text: string): Content {
  const { words, names } = splitAt(text, /\{(coins|gems|dna)\}/);
  return words.flatMap((word, index) => (index < names.length ? [word, unfilled(names[index])] : [word]));
}

function splitAt(text: string, placeholder: RegExp): { words: string[]; names: string[] } {
  const pieces = text.split(placeholder);
  return {
    words: pieces.filter((_, index) => index % 2 === 0),
    names: pieces.filter((_, index) => index % 2 === 1),
  };
}

function unfilled(name: string): Content {
  return isOwnKey(CURRENCY_LABEL, name) ? currencyIconHTML(name, ICON_SIZE) : `{${name}}`;
}
