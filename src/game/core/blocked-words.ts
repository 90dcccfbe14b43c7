// The one test for words that no player should have to read. It hears a text as a reader would: accents, look-alike
// letters, doubled letters, blanks and characters that cannot be seen hide nothing. The words of all languages are in
// `rude-words.ts`, which the server has at once and a page loads behind its first screen.
import { own } from './own';

/** The marks of が and ぱ make other letters; all others only dress one up. */
const UNSEEN = /(?![\u3099\u309a])[\p{M}\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}]/gu;
const GAPS = /[^\p{L}\p{N}]+/gu;
const WORDS = /[\p{L}\p{N}]+/gu;
const DIGITS_AS_LETTERS = { 0: 'o', 1: 'i', 3: 'e', 4: 'a', 5: 's', 7: 't', 8: 'b', 9: 'g' };

const HIRAGANA = { first: 'ぁ', last: 'ゖ' };
const FROM_HIRAGANA_TO_KATAKANA = 0x60;

/**
 * What no decomposition turns into plain letters: small capitals, letters of other alphabets that look like ours, and
 * the second way to write a Japanese or Chinese one.
 */
const LOOK_ALIKES = new Map(
  [
    ['ᴀʙᴄᴅᴇꜰɢʜɪᴊᴋʟᴍɴᴏᴘꞯʀꜱᴛᴜᴠᴡʏᴢ', 'abcdefghijklmnopqrstuvwyz'],
    ['ɑƅɗđɛəƒɡɠɦıɩɨƙłɭɱɲŋøɔƥɽʂƭʈŧʉʋƴȥ', 'abddeefgghiiikllmnnooprstttuvyz'],
    ['авеѕіјкмнорстухһԁɡԛԝгп', 'abesijkmhopctyxhdgqwrn'],
    ['αβεικνορτυχηωγ', 'abeikvoptuxnwy'],
    [hiragana(FROM_HIRAGANA_TO_KATAKANA), hiragana()],
    [
      '點級爛賤個遊頭僕媽馬雞鴨愛冊軍幾剛癟賣雙顫後簫師處陰養騷貨幹機強無懶飛蕩經雜種亂婦穢溼內褲癡縫貝賊賽贛輪藥樣陽戶莖駛龜兒鹹殺噴縛誘闆腸違糞姦槍渾筆約腦殘',
      '点级烂贱个游头仆妈马鸡鸭爱册军几刚瘪卖双颤后箫师处阴养骚货干机强无懒飞荡经杂种乱妇秽湿内裤痴缝贝贼赛赣轮药样阳户茎驶龟儿咸杀喷缚诱板肠违粪奸枪浑笔约脑残',
    ],
  ].flatMap(([from, to]) => [...from].map((letter, index) => [letter, [...to][index]] as const)),
)
  .set('ß', 'ss')
  .set('œ', 'oe')
  .set('æ', 'ae');

/** Chinese, Japanese and Korean players mix their letters with ours. Nobody else needs two alphabets in one word. */
const LATIN_OR_EAST_ASIAN =
  /[\p{scx=Latin}\p{scx=Han}\p{scx=Hiragana}\p{scx=Katakana}\p{scx=Hangul}\p{scx=Bopomofo}]/u;
const OTHER_ALPHABET =
  /(?![\p{scx=Latin}\p{scx=Han}\p{scx=Hiragana}\p{scx=Katakana}\p{scx=Hangul}\p{scx=Bopomofo}\p{Script=Common}\p{Script=Inherited}])\p{L}/u;

/**
 * "word" is refused as a word of its own, "word*" also where it begins one, "*word*" wherever it stands, so that no
 * harmless word may hold it: "Peacock" and "Grape" are fine.
 */
interface RudeWords {
  refused: readonly string[];
  /** What only looks like one of them, written likewise. */
  harmless: readonly string[];
  /** Words of their own whose accents count. */
  asWritten: readonly string[];
}

/** All that the first script carries. */
const FIRST_WORDS: RudeWords = {
  refused: (
    '*fuck* *bullshit* *shithead* *bitch* *nigger* *nigga* *faggot* *asshole* *whore* *bastard* *dickhead* *hitler* ' +
    '*retard* *vagina* *dildo* *blowjob* *porno* *molest* ass shit cunt cock dick fag slut rape nazi sex cum tits anal ' +
    'penis porn'
  ).split(' '),
  harmless: ['aass', 'fagg', 'rappe', 'por no*'],
  asWritten: [],
};
/** Shorter ones appear by chance where two words meet. */
const SHORTEST_WITH_GAPS = 6;

const SINGLE_LETTERS = /(^| )(\S(?: \S(?= |$))+)/gu;
const DIGITS_AT_AN_END = /^\d+|\d+$/g;
const DIGITS_BETWEEN_SYLLABLES = /([^\P{L}\p{Script=Latin}])\d+(?=[^\P{L}\p{Script=Latin}])/gu;
const NEW_CAPITAL = /(\p{Ll})(?=\p{Lu})/gu;

interface WordList {
  /** By their letters without any doubled: what a text doesn't hold like this need not be looked for. */
  refused: Map<string, string[]>;
  longest: number;
  harmless: RegExp;
  asWritten: RegExp;
}

let words = listOf(FIRST_WORDS);

export function learnRudeWords({ refused, harmless, asWritten }: RudeWords): void {
  words = listOf({
    refused: [...FIRST_WORDS.refused, ...refused],
    harmless: [...FIRST_WORDS.harmless, ...harmless],
    asWritten,
  });
}

export function isBlocked(text: string): boolean {
  return mixesAlphabets(text) || isRude(text);
}

export function isRude(text: string): boolean {
  if (words.asWritten.test(text.normalize('NFC'))) return true;
  const bare = text.replace(WORDS, withoutMereDigits);
  const readings = new Set([text, bare, bare.replace(NEW_CAPITAL, '$1 '), text.replaceAll('1', 'l')]);
  return [...readings].some((reading) => {
    const letters = asLetters(reading).replace(GAPS, ' ').trim();
    const joined = letters.replace(
      SINGLE_LETTERS,
      (_, start: string, spelledOut: string) => start + spelledOut.replaceAll(' ', ''),
    );
    const suspects = suspectsIn(joined);
    if (suspects.length === 0) return false;
    const suspicious = joined.replace(words.harmless, ' ');
    return suspects.some((entry) => waysToWrite(entry).test(suspicious));
  });
}

/** "Leo99", and what Korean players put between two syllables. No letter hides behind those. */
function withoutMereDigits(word: string): string {
  return word.replace(DIGITS_AT_AN_END, ' ').replace(DIGITS_BETWEEN_SYLLABLES, '$1 ');
}

function suspectsIn(letters: string): string[] {
  const plain = undoubled(letters.replaceAll(' ', ''));
  const suspects: string[] = [];
  for (let start = 0; start < plain.length; start++)
    for (let end = start + 1; end <= Math.min(plain.length, start + words.longest); end++)
      suspects.push(...(words.refused.get(plain.slice(start, end)) ?? []));
  return suspects;
}

/** Plain small letters, with the digits that stand for some of them read as such. */
export function asLetters(text: string): string {
  return text
    .replace(/\s/g, ' ')
    .normalize('NFKD')
    .replace(UNSEEN, '')
    .normalize('NFC')
    .toLowerCase()
    .replace(/\P{ASCII}/gu, (letter) => LOOK_ALIKES.get(letter) ?? letter)
    .replace(WORDS, (word) => (/\p{L}/u.test(word) ? withoutDigits(word) : word));
}

function withoutDigits(word: string): string {
  return word.replace(/\d/g, (digit) => own(DIGITS_AS_LETTERS, digit) ?? digit);
}

function hiragana(shift = 0): string {
  const [first, last] = [HIRAGANA.first.charCodeAt(0), HIRAGANA.last.charCodeAt(0)];
  return String.fromCharCode(
    ...Array.from({ length: last - first + 1 }, (_, index) => first + index + shift),
  );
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

function listOf({ refused, harmless, asWritten }: RudeWords): WordList {
  const byLetters = new Map<string, string[]>();
  for (const entry of refused) {
    const letters = undoubled(lettersOf(entry));
    byLetters.set(letters, [...(byLetters.get(letters) ?? []), entry]);
  }
  return {
    refused: byLetters,
    longest: Math.max(...[...byLetters.keys()].map(({ length }) => length)),
    harmless: new RegExp(harmless.map((entry) => bounded(entry, lettersOf(entry))).join('|'), 'gu'),
    asWritten: new RegExp(`(^|\\P{L})(${asWritten.join('|') || '$^'})s?(?!\\p{L})`, 'iu'),
  };
}

function lettersOf(entry: string): string {
  return asLetters(entry.replaceAll('*', ''));
}

function undoubled(letters: string): string {
  return letters.replace(/(.)\1+/gu, '$1');
}

/** "fu ck", but not "Margaret Arden": with gaps, a word begins where one begins. */
function waysToWrite(entry: string): RegExp {
  const word = lettersOf(entry);
  const whole = bounded(entry, spelled(word, ''));
  const hasGaps = entry.startsWith('*') || word.length >= SHORTEST_WITH_GAPS;
  return new RegExp(
    hasGaps ? `${whole}|${bounded(entry.replace('*', ''), spelled(word, ' ?'))}` : whole,
    'u',
  );
}

function bounded(entry: string, pattern: string): string {
  const start = entry.startsWith('*') ? '' : '(?:^| )';
  return start + pattern + (entry.endsWith('*') ? '' : '(?:e?s)?(?= |$)');
}

/** As a pattern that sees through doubled letters: "shhit", but "Niger" has one g too few. */
function spelled(word: string, gap: string): string {
  return word.replace(/(.)\1*/gu, (run) => {
    const [letter] = run;
    const times = [...run].length;
    return gap ? `(?:${letter}${gap}){${times},}` : `${letter}{${times},}`;
  });
}
