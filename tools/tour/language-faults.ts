// What goes wrong with words in another language: a letter that none of its faces can draw, and English left over.
import { currentLanguage, tables } from '../../src/game/core/texts';
import { ENGLISH } from '../../src/locales/en';

const ENGLISH_TEXTS = new Set<string>(Object.values(ENGLISH));
const HAS_WORD = /\p{L}{3}/u;

/** By family, the ranges of letters that its files hold. */
let ranges: Map<string, [first: number, last: number][]> | undefined;

export function languageFaults(words: string, holder: Element): string[] {
  const faces = getComputedStyle(holder).fontFamily.split(',').map(unquoted);
  const missing = [...new Set(words.match(/\p{L}/gu))].filter((letter) => !isDrawnBy(faces, letter));
  return [
    ...(missing.length > 0 ? [`no face for ${missing.join('')}: "${words}"`] : []),
    ...(isLeftInEnglish(words) && !holder.closest('[translate="no"]') ? [`left in English: "${words}"`] : []),
  ];
}

function isLeftInEnglish(words: string): boolean {
  const language = currentLanguage();
  if (language === 'en' || !HAS_WORD.test(words) || !ENGLISH_TEXTS.has(words)) return false;
  // Some are shown in capitals that the texts themselves don't have.
  const isSame = (text: string) => text === words || text.toLocaleUpperCase(language) === words;
  // Facts with dots between them stand apart in the page.
  const facts = Object.values(tables[language] ?? {}).flatMap((text) => [text, ...text.split(' · ')]);
  return !facts.some(isSame);
}

function isDrawnBy(faces: readonly string[], letter: string): boolean {
  ranges ??= rangesOfFaces();
  const code = letter.codePointAt(0) ?? 0;
  return faces.some((face) => ranges?.get(face)?.some(([first, last]) => first <= code && code <= last));
}

function rangesOfFaces(): NonNullable<typeof ranges> {
  const found: NonNullable<typeof ranges> = new Map();
  for (const { family, unicodeRange } of document.fonts) {
    const own = unicodeRange.split(',').map((range): [number, number] => {
      const [first, last = first] = range.trim().slice('U+'.length).split('-');
      return [Number.parseInt(first, 16), Number.parseInt(last, 16)];
    });
    found.set(unquoted(family), [...(found.get(unquoted(family)) ?? []), ...own]);
  }
  return found;
}

function unquoted(family: string): string {
  return family.trim().replace(/^["']|["']$/g, '');
}
