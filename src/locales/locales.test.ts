// Guards every language that is there: the same keys as English, each with the same placeholders and tags.
import { describe, expect, it } from 'vitest';
import { isBlocked } from '../game/core/blocked-words';
import { TRANSLATIONS } from '../game/core/language-tags';
import { ENGLISH, ENGLISH_AREAS } from './en';
import { ruledOutWord } from './ruled-out-words';
import { mayReadLikeEnglish } from './same-as-english';

/**
 * Compares flat tables of texts with the English one, key by key. English comes from its
 * TypeScript catalog, while the other languages are put together from the JSON files in their
 * folders. Helpers return the keys at fault, and the tests expect an empty list, so a failure
 * names the texts to mend. One test first feeds the helpers small made-up tables, to show that
 * they do find faults.
 */
type Table = Readonly<Record<string, string>>;

const CREATURE_NAME = /^species\.(evo2?\.)?name\./;
/**
 * Matches a placeholder with a unit letter right behind it, as in "{n}h". "{n} DNA" has a space
 * there and does not match. The g flag is needed by matchAll.
 */
const LENGTH_OF_TIME = /\{(\w+)\}([dhms])\b/gi;
const UNITS = { d: 'time.day', h: 'time.hour', m: 'time.minute', s: 'time.second' } as const;

const english: Table = ENGLISH;
const areas = import.meta.glob<Table>('./*/*.json', { import: 'default', eager: true });

/**
 * Sorted and without repeats, so a translation may reorder a placeholder or use it twice. Tags
 * below keep their repeats, so their number has to agree.
 */
const placeholdersOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort();
const tagsOf = (text: string) => [...(text.match(/<[^>]+>/g) ?? [])].sort();

function textsOf(language: string): Table {
  if (language === 'en') return english;
  const own = Object.entries(areas).filter(([path]) => path.startsWith(`./${language}/`));
  // The empty first object takes the copies, which leaves the imported tables unchanged. A
  // language without files yields an empty table, and every English key then counts as a fault.
  return Object.assign({}, ...own.map(([, table]) => table));
}

/** The keys in which a translation departs from English. */
function faultsOf(table: Table, original: Table): string[] {
  // A missing key gives undefined, but a text without placeholders or tags gives an empty string,
  // so the two stay distinguishable.
  const shapeOf = (text?: string) => text && [...placeholdersOf(text), ...tagsOf(text)].join();
  // Keys of both sides are needed: English ones reveal gaps, the table's own reveal strays.
  const everyKey = new Set([...Object.keys(original), ...Object.keys(table)]);
  return [...everyKey].filter((key) => shapeOf(table[key]) !== shapeOf(original[key]));
}

/** Texts that nobody has translated. The creatures' names are the game's own. */
function leftInEnglish(table: Table, original: Table, language: (typeof TRANSLATIONS)[number]): string[] {
  const untouched = Object.keys(original).filter((key) => table[key] === original[key]);
  return untouched.filter((key) => !CREATURE_NAME.test(key) && !mayReadLikeEnglish(original[key], language));
}

/** Texts that write a length of time otherwise than countdowns do. */
function strayUnits(table: Table, original: Table): string[] {
  // Turns no-break spaces into ordinary ones, so that the kind of space makes no difference.
  const plain = (text: string) => text.toLowerCase().replace(/\s/g, ' ');
  return Object.keys(original).filter((key) =>
    [...original[key].matchAll(LENGTH_OF_TIME)].some(([, value, letter]) => {
      // The unit comes from the language's own table. If time.hour were "{n} hrs", an English
      // "{h}h" would require "{h} hrs" in the translation.
      const unit = table[UNITS[letter.toLowerCase() as keyof typeof UNITS]];
      return !plain(table[key]).includes(plain(unit.replace('{n}', `{${value}}`)));
    }),
  );
}

function closesItsTags(text: string): boolean {
  const paired = tagsOf(text).filter((tag) => tag !== '<br>');
  // Half of the paired tags must be closing ones: "<b>x</b>" has two tags, one of them closing,
  // and 1 * 2 equals 2.
  return paired.filter((tag) => tag.startsWith('</')).length * 2 === paired.length;
}

describe('English', () => {
  it('has every key in one area only', () => {
    const keys = Object.values(ENGLISH_AREAS).flatMap(Object.keys);
    // A key found in two areas counts twice on the left and once in the merged table.
    expect(keys.length).toBe(Object.keys(english).length);
  });

  it('has a whole text for every key', () => {
    const isWhole = (text: string) => text.trim() !== '' && !text.includes('TODO') && closesItsTags(text);
    expect(Object.keys(english).filter((key) => !isWhole(english[key]))).toEqual([]);
  });
});

describe('translations', () => {
  it('are told apart from English by keys, placeholders and tags', () => {
    const original = { same: '<b>{a}</b> {b}', lost: 'x', filled: '{n}', bold: '<b>x</b>' };
    const table = { same: '{b} <b>{a}</b>', filled: '3', bold: 'y', stray: 'z' };
    expect(faultsOf(table, original)).toEqual(['lost', 'filled', 'bold', 'stray']);
    const copied = { a: 'Claim DNA', b: '{n} DNA' };
    // "{n} DNA" passes because "dna" is on the shared list, while "claim" is not.
    expect(leftInEnglish(copied, copied, 'de')).toEqual(['a']);
    // "Lobbys" is let through because a Latin letter follows "Lobby".
    expect(ruledOutWord('de').exec('Lobbys? Nochmal!')?.[0]).toBe('Nochmal');
  });

  it.each(TRANSLATIONS)('%s is whole', (language) => {
    const table = textsOf(language);
    expect(faultsOf(table, english)).toEqual([]);
    expect(leftInEnglish(table, english, language)).toEqual([]);
  });

  it.each(['en', ...TRANSLATIONS] as const)('%s has one word for each thing', (language) => {
    const table = textsOf(language);
    const ruledOut = ruledOutWord(language);
    expect(Object.entries(table).filter(([, text]) => ruledOut.test(text))).toEqual([]);
    expect(strayUnits(table, english)).toEqual([]);
  });

  it('give creatures names that the server lets stand in the name of a room', () => {
    const names = ['en', ...TRANSLATIONS].flatMap((language) => {
      const table = textsOf(language);
      return Object.keys(table).flatMap((key) => (CREATURE_NAME.test(key) ? [table[key]] : []));
    });
    // Were the name pattern to match nothing, the next check would pass on an empty list.
    expect(names.length).toBeGreaterThan(1000);
    expect(names.filter(isBlocked)).toEqual([]);
  });
});
