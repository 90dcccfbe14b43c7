// The one test for words that no player should have to read. It hears a text as a reader would: accents, look-alike
// letters, doubled letters and characters that cannot be seen hide nothing.
import { own } from './own';

const UNSEEN = /[\p{M}\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}]/gu;
const GAPS = /[^\p{L}\p{N}]+/gu;
const WORDS = /[\p{L}\p{N}]+/gu;
const DIGITS_AS_LETTERS = { 0: 'o', 1: 'i', 3: 'e', 4: 'a', 5: 's', 7: 't', 8: 'b', 9: 'g' };

/** What no decomposition turns into plain letters: small capitals, and letters of other alphabets that look like ours. */
const LOOK_ALIKES = new Map(
  [
    ['ᴀʙᴄᴅᴇꜰɢʜɪᴊᴋʟᴍɴᴏᴘꞯʀꜱᴛᴜᴠᴡʏᴢ', 'abcdefghijklmnopqrstuvwyz'],
    ['ɑƅɗđɛəƒɡɠɦıɩɨƙłɭɱɲŋøɔƥɽʂƭʈŧʉʋƴȥ', 'abddeefgghiiikllmnnooprstttuvyz'],
    ['авеѕіјкмнорстухһԁɡԛԝгп', 'abesijkmhopctyxhdgqwrn'],
    ['αβεικνορτυχηωγ', 'abeikvoptuxnwy'],
  ].flatMap(([from, to]) => [...from].map((letter, index) => [letter, to[index]] as const)),
);

/** Chinese, Japanese and Korean players mix their letters with ours. Nobody else needs two alphabets in one word. */
const LATIN_OR_EAST_ASIAN =
  /[\p{scx=Latin}\p{scx=Han}\p{scx=Hiragana}\p{scx=Katakana}\p{scx=Hangul}\p{scx=Bopomofo}]/u;
const OTHER_ALPHABET =
  /(?![\p{scx=Latin}\p{scx=Han}\p{scx=Hiragana}\p{scx=Katakana}\p{scx=Hangul}\p{scx=Bopomofo}\p{Script=Common}\p{Script=Inherited}])\p{L}/u;

/** Refused wherever they stand in a text, so none may be a part of a harmless word. */
const BLOCKED_STEMS = (
  'fuck bullshit shithead bitch nigger nigga faggot asshole whore ' +
  'bastard dickhead hitler retard vagina dildo blowjob porno molest'
).split(' ');
/** Refused only as whole words: "Peacock" and "Grape" are fine. */
const BLOCKED_WORDS = 'ass shit cunt cock dick fag slut rape nazi sex cum tits anal penis porn kkk'.split(
  ' ',
);
/** Surnames that only look like one of them with a doubled letter. */
const HARMLESS_WORDS = ['aass', 'fagg', 'rappe'];

const STEM = new RegExp(BLOCKED_STEMS.map((stem) => spelled(stem, '')).join('|'));
/** "fu ck", but not "Margaret Arden": such a stem begins with a word. */
const STEM_WITH_GAPS = new RegExp(`(^| )(${BLOCKED_STEMS.map((stem) => spelled(stem, ' ?')).join('|')})`);
const WORD = new RegExp(`^(${BLOCKED_WORDS.map((word) => spelled(word, '')).join('|')})$`);
const SINGLE_LETTERS = /^(\S )+\S$/;

export function isBlocked(text: string): boolean {
  return mixesAlphabets(text) || isRude(text);
}

export function isRude(text: string): boolean {
  const letters = asLetters(text).replace(GAPS, ' ').trim();
  if (STEM.test(letters) || STEM_WITH_GAPS.test(letters)) return true;
  const words = SINGLE_LETTERS.test(letters) ? [letters.replaceAll(' ', '')] : letters.split(' ');
  return words.some((word) => WORD.test(word) && !HARMLESS_WORDS.includes(word));
}

/** Plain small letters, with the digits that stand for some of them read as such. */
export function asLetters(text: string): string {
  return text
    .replace(/\s/g, ' ')
    .normalize('NFKD')
    .replace(UNSEEN, '')
    .toLowerCase()
    .replace(/\P{ASCII}/gu, (letter) => LOOK_ALIKES.get(letter) ?? letter)
    .replace(WORDS, (word) => (/\p{L}/u.test(word) ? withoutDigits(word) : word));
}

function withoutDigits(word: string): string {
  return word.replace(/\d/g, (digit) => own(DIGITS_AS_LETTERS, digit) ?? digit);
}

/** Within one word. "Аnna" with a Cyrillic first letter is not what it looks like. */
function mixesAlphabets(text: string): boolean {
  const words = text.normalize('NFKC').replace(UNSEEN, '').match(WORDS) ?? [];
  return words.some(
    (word) =>
      OTHER_ALPHABET.test(word) &&
      (LATIN_OR_EAST_ASIAN.test(word) || (/\p{scx=Greek}/u.test(word) && /\p{scx=Cyrillic}/u.test(word))),
  );
}

/** As a pattern that sees through doubled letters: "shhit", but "Niger" has one g too few. */
function spelled(word: string, gap: string): string {
  return word.replace(/(.)\1*/g, (run) =>
    gap ? `(?:${run[0]}${gap}){${run.length},}` : `${run[0]}{${run.length},}`,
  );
}
