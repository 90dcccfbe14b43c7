/*
 * Checks in four languages how lists, sentences and capitals come out. The language is shared
 * state, so English is put back after each case.
 */
import { afterEach, expect, it } from 'vitest';
import { inCapitals } from './capitals';
import { commaList, sentenceGap } from './lists';
import { useLanguage } from './texts';

afterEach(() => useLanguage('en'));

// Korean has the blanks of English but, like Japanese and Chinese, keeps the name's case.
it.each([
  ['en', '+1, +2', 'A. B.', 'MARLO'],
  ['ko', '+1, +2', 'A. B.', 'Marlo'],
  ['ja', '+1、+2', 'A.B.', 'Marlo'],
  ['zh-Hant', '+1、+2', 'A.B.', 'Marlo'],
])('%s has its own commas, blanks and capitals', (language, list, sentences, name) => {
  useLanguage(language);
  expect([commaList(['+1', '+2']), `A.${sentenceGap()}B.`, inCapitals('Marlo')]).toEqual([
    list,
    sentences,
    name,
  ]);
});
