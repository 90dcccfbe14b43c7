// The one test for words that no player should have to read. It hears a text as a reader would: accents, look-alike
// letters and characters that cannot be seen hide nothing.
import { own } from './own';

const UNSEEN = /[\p{M}\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}]/gu;
const GAPS = /[^\p{L}\p{N}]+/gu;
const DIGITS_AS_LETTERS = { 0: 'o', 1: 'i', 3: 'e', 4: 'a', 5: 's', 7: 't', 8: 'b', 9: 'g' };

/** Refused wherever they stand in a text, so none may be a part of a harmless word. */
const BLOCKED_STEMS = (
  'fuck bullshit shithead bitch nigger nigga faggot asshole whore ' +
  'bastard dickhead hitler retard vagina dildo blowjob porno molest'
).split(' ');
/** Refused only as whole words: "Peacock" and "Grape" are fine. */
const BLOCKED_WORDS = 'ass shit cunt cock dick fag slut rape nazi sex cum tits anal penis porn kkk'.split(
  ' ',
);

export function isBlocked(text: string): boolean {
  const letters = asLetters(text);
  const squeezed = letters.replace(GAPS, '');
  if (BLOCKED_STEMS.some((stem) => squeezed.includes(stem))) return true;
  return letters.split(GAPS).some((word) => BLOCKED_WORDS.includes(word));
}

/** Plain small letters, with the digits that stand for some of them read as such. */
export function asLetters(text: string): string {
  return text
    .replace(/\s/g, ' ')
    .normalize('NFKD')
    .replace(UNSEEN, '')
    .toLowerCase()
    .replace(/\d/g, (digit) => own(DIGITS_AS_LETTERS, digit) ?? digit);
}
