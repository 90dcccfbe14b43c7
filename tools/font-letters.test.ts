/*
 * Checks that the installed typefaces can draw every letter of each translation. A letter may come
 * from the face of the language or from the Latin one, which also serves languages that have no
 * face of their own.
 */
import { expect, it } from 'vitest';
import { TRANSLATIONS } from '../src/game/core/language-tags';
import { lettersOf } from './font-letters';
import { readTranslation } from './texts-with-their-code';

const OWN_FACES: Partial<Record<(typeof TRANSLATIONS)[number], readonly [string, number]>> = {
  ja: ['mochiy-pop-one', 400],
  ko: ['bagel-fat-one', 400],
  'zh-Hant': ['noto-sans-tc', 900],
};
const latin = lettersOf('lilita-one', 400);

it('reads which letters a face has', () => {
  expect(['A', 'ß', 'Ё', '字'].map((letter) => latin.has(letter.codePointAt(0) ?? 0))).toEqual([
    ...[true, true, false, false],
  ]);
});

// Signs such as "★" are drawn by every system.
it.each(TRANSLATIONS)('%s has a face for each letter of its texts', (language) => {
  const own = lettersOf(...(OWN_FACES[language] ?? ['lilita-one', 400]));
  // Each letter counts once; digits, signs and spaces are left out by `\p{L}`.
  const letters = new Set(Object.values(readTranslation(language)).join('').match(/\p{L}/gu));
  const isMissing = (code: number) => !latin.has(code) && !own.has(code);
  expect([...letters].filter((letter) => isMissing(letter.codePointAt(0) ?? 0))).toEqual([]);
});
