// The languages of the game and how a tag from a device, an address or storage is read.

export const LANGUAGE_NAMES = {
  en: 'English',
  de: 'Deutsch',
  es: 'Español',
  fr: 'Français',
  it: 'Italiano',
  ja: '日本語',
  ko: '한국어',
  pt: 'Português',
  'zh-Hant': '繁體中文',
} as const;

/** Those whose texts stand whole in `src/locales/<tag>`. Only they are on offer beside English. */
export const TRANSLATIONS: readonly (keyof typeof LANGUAGE_NAMES)[] = [
  'de',
  'es',
  'fr',
  'it',
  'ja',
  'ko',
  'pt',
  'zh-Hant',
];

/** A made-up language of longer, accented English, for checking layouts. */
export const PSEUDO = 'pseudo';

const WELL_FORMED_TAG = /^[a-z]{2,8}(-[a-z0-9]{1,8})*$/;
const TRADITIONAL_CHINESE_SUBTAGS = ['hant', 'tw', 'hk', 'mo'];

/** "pt_BR" gives "pt", "zh-TW" gives "zh-Hant", anything malformed `null`. */
export function normalizeTag(value: unknown): string | null {
  const tag = String(value ?? '')
    .replaceAll('_', '-')
    .trim()
    .toLowerCase();
  if (!WELL_FORMED_TAG.test(tag)) return null;
  const [language, ...subtags] = tag.split('-');
  const isTraditional = subtags.some((subtag) => TRADITIONAL_CHINESE_SUBTAGS.includes(subtag));
  return language === 'zh' && isTraditional ? 'zh-Hant' : language;
}

export function firstSubtag(tag: string): string {
  return tag.split('-')[0];
}

/** The first of a device's preferred languages that is on offer. */
export function firstOffered(preferred: readonly unknown[], offered: readonly string[]): string | null {
  return preferred.map(normalizeTag).find((tag) => tag !== null && offered.includes(tag)) ?? null;
}
