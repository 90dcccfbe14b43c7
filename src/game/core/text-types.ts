// The English catalog gives the types: which keys exist and which values each text asks for.
import type { ENGLISH } from '../../locales/en';

type English = typeof ENGLISH;

export type CatalogKey = keyof English;

/** A text with tags is markup: only `rich` (base/ui) takes its key. */
export type TextKey = {
  [Key in CatalogKey]: English[Key] extends `${string}<${string}>${string}` ? never : Key;
}[CatalogKey];
export type TextValues = Readonly<Record<string, string | number>>;

/** Keys that come in counted forms: "a.b" for "a.b.one" with "a.b.other" (or with "a.b" itself). */
export type CountedStem = StemOf<CatalogKey>;

/** The keys whose texts ask for no values: what a table of labels holds. */
export type PlainTextKey = {
  [Key in TextKey]: English[Key] extends `${string}{${string}}${string}` ? never : Key;
}[TextKey];

export type PlaceholdersOf<Key extends CatalogKey> = Placeholders<English[Key]>;

export type ValuesOf<Key extends TextKey> = ValueArguments<PlaceholdersOf<Key>>;

export type CountedValuesOf<Stem extends CountedStem> = ValueArguments<
  Exclude<Placeholders<English[(`${Stem}.other` | `${Stem}.one`) & CatalogKey]>, 'n'>
>;

type StemOf<Key> = Key extends `${infer Stem}.one`
  ? [(`${Stem}.other` | Stem) & CatalogKey] extends [never]
    ? never
    : Stem
  : never;

type Placeholders<Text> = Text extends `${string}{${infer Name}}${infer Rest}`
  ? Name | Placeholders<Rest>
  : never;

type ValueArguments<Name extends string> = [Name] extends [never]
  ? [values?: TextValues]
  : [values: Readonly<Record<Name, string | number>> & TextValues];
