// Every shown word comes through here. English is always present; a page adds the player's language
// before its first render (base/texts). The result is plain text; a template shows it as such.
import { ENGLISH } from '../../locales/en';
import { chooseParticles } from './korean-particles';
import { firstSubtag, PSEUDO } from './language-tags';
import { own } from './own';
import { attempt, report } from './report';
import type { CountedStem, CountedValuesOf, PlainTextKey, TextKey, TextValues, ValuesOf } from './text-types';

export type { CountedStem, PlainTextKey, TextKey, TextValues } from './text-types';
export type LocaleTable = Readonly<Record<string, string>>;

const SHORT_NUMBER_LIMIT = 1000;
/** "In 2 Std.": an abbreviation ends the sentence, too. */
const STOP_AFTER_VALUE = /(\{(\w+)\}(?:<\/\w+>)*)\.(?!\.)/g;

export const tables: Record<string, LocaleTable> = { en: ENGLISH };

const reportedMissing = new Set<string>();
const localizers: (() => void)[] = [];
let language = 'en';
let formats = formatsOf('en-US');
let dataIsTranslated = false;

/** The first form is there for the compiler's words: an unknown key is called unknown, not short of values. */
export function t(key: PlainTextKey, values?: TextValues): string;
export function t<Key extends TextKey>(key: Key, ...values: ValuesOf<Key>): string;
export function t(key: string, values?: TextValues): string {
  return tk(key, values);
}

/** The form of a counted text that fits `count`, which also fills `{n}`. */
export function tn<Stem extends CountedStem>(
  stem: Stem,
  count: number,
  ...values: CountedValuesOf<Stem>
): string;
export function tn(stem: string, count: number, values?: TextValues): string {
  return tk(countedKey(stem, count), { n: numberInSentence(count), ...values });
}

/** "1st", "2nd": the text below `stem` for the kind of place that the language makes of `place`. */
export function ordinal(stem: 'results.place', place: number): string {
  const kind = `${stem}.${formats.ordinals().select(place)}`;
  return tk(has(kind) ? kind : `${stem}.other`, { n: numberInSentence(place) });
}

export function countedKey(stem: string, count: number): string {
  const forms = [`${stem}.${pluralCategory(count)}`, `${stem}.other`, stem];
  return forms.find(has) ?? `${stem}.other`;
}

/** Where `{n}` is exactly one, the `.one` twin of a text stands in for it: "1 coin". */
export function keyForOne(key: string, n: unknown): string {
  return String(n) === '1' && has(`${key}.one`) ? `${key}.one` : key;
}

/** For keys built from ids, where a text may be absent. */
export function td(key: string, fallback: string): string {
  return lookUp(key) ?? fallback;
}

/** `t` for a key that is built at run time and must exist. A missing one is reported and shown. */
export function tk(key: string, values?: TextValues): string {
  const text = lookUp(keyForOne(key, values?.n));
  if (text !== undefined) return values ? fillPlaceholders(inflected(text, values), values) : text;
  if (!reportedMissing.has(key)) report('i18n.missing', key);
  reportedMissing.add(key);
  return key;
}

export function has(key: string): boolean {
  return lookUp(key) !== undefined;
}

function fillPlaceholders(text: string, values: TextValues): string {
  return text.replace(/\{(\w+)\}/g, (written, name: string) =>
    Object.hasOwn(values, name) ? asWritten(values[name]) : written,
  );
}

/** Also a fraction that nobody formatted gets the language's own point. */
function asWritten(value: TextValues[string]): string {
  return typeof value === 'number' && !Number.isInteger(value) ? numberInSentence(value) : String(value);
}

/** The words around the values, as they sound beside them. Comes before the values are filled in. */
export function inflected(text: string, values: Readonly<Record<string, unknown>>): string {
  const words = language === 'ko' ? chooseParticles(text, values) : text;
  return words.replace(STOP_AFTER_VALUE, (written, value: string, name: string) =>
    String(values[name]).endsWith('.') ? value : written,
  );
}

/** A number inside a sentence: ungrouped in English and below a thousand. */
export function numberInSentence(value: number): string {
  if (!Number.isFinite(value)) return '0';
  const isPlain = readsAsEnglish() || (Number.isInteger(value) && Math.abs(value) < SHORT_NUMBER_LIMIT);
  return isPlain ? String(value) : formats.short().format(value);
}

/** A number grouped as the language does: 12,345. What is no number reads as 0. */
export function fmtInt(value: number): string {
  return formats.grouped().format(Number.isFinite(value) ? value : 0);
}

/** Always with as many digits behind the language's own point: 7.0, or 7,0 in German. */
export function fmtDecimals(value: number, digits: 1 | 2): string {
  const format = digits === 1 ? formats.tenths() : formats.hundredths();
  return format.format(Number.isFinite(value) ? value : 0);
}

/** "25%", or "25 %" in German and French. */
export function fmtPercent(value: number): string {
  return t('number.percent', { n: numberInSentence(value) });
}

export function currentLanguage(): string {
  return language;
}

export function locale(): string {
  return readsAsEnglish() ? 'en-US' : language;
}

/** Takes a normalised tag. Loads nothing and redraws nothing. */
export function useLanguage(tag: string): void {
  language = tag;
  formats = formatsOf(locale());
  localizeData();
}

export function registerTexts(tag: string, table: LocaleTable): LocaleTable {
  tables[tag] = { ...own(tables, tag), ...table };
  if (localizers.length > 0 && tag !== 'en') localizeData();
  return tables[tag];
}

/** `localizer` rewrites the names in a data table through `td` whenever the language asks for it. */
export function onLocalize(localizer: () => void): void {
  localizers.push(localizer);
  localizeData();
}

/** Returns how many localizers ran without failure. */
export function localizeData(): number {
  const isEnglish = firstSubtag(language) === 'en';
  if (isEnglish && !dataIsTranslated) return 0;
  dataIsTranslated = !isEnglish;
  let succeeded = 0;
  for (const localizer of localizers) {
    attempt('i18n.localizeData', () => {
      localizer();
      succeeded++;
    });
  }
  return succeeded;
}

function lookUp(key: string): string | undefined {
  return textIn(language, key) ?? textIn(firstSubtag(language), key) ?? textIn('en', key);
}

function textIn(tag: string, key: string): string | undefined {
  const table = own(tables, tag);
  return table && own(table, key);
}

function readsAsEnglish(): boolean {
  return language === 'en' || language === PSEUDO;
}

function pluralCategory(count: number): string {
  if (readsAsEnglish()) return count === 1 ? 'one' : 'other';
  return formats.plurals().select(count);
}

/** Formatters are slow to make, so each is made at its first use. */
function formatsOf(tag: string) {
  return {
    plurals: lazily(tag, (usable) => new Intl.PluralRules(usable)),
    ordinals: lazily(tag, (usable) => new Intl.PluralRules(usable, { type: 'ordinal' })),
    short: lazily(tag, (usable) => new Intl.NumberFormat(usable, { maximumFractionDigits: 2 })),
    grouped: lazily(tag, (usable) => new Intl.NumberFormat(usable)),
    tenths: lazily(tag, (usable) => new Intl.NumberFormat(usable, decimals(1))),
    hundredths: lazily(tag, (usable) => new Intl.NumberFormat(usable, decimals(2))),
  };
}

function decimals(digits: number): Intl.NumberFormatOptions {
  return { minimumFractionDigits: digits, maximumFractionDigits: digits };
}

function lazily<Formatter>(tag: string, make: (tag: string) => Formatter): () => Formatter {
  let formatter: Formatter | undefined;
  return () => {
    formatter ??= attempt('i18n.format', () => make(tag)) ?? make('en-US');
    return formatter;
  };
}
