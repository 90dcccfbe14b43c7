// Guards every language that is there: the same keys as English, each with the same placeholders and tags.
import { describe, expect, it } from 'vitest';
import { ENGLISH, ENGLISH_AREAS } from './en';

type Table = Record<string, string>;

const english: Table = ENGLISH;
const translations = import.meta.glob<Table>(['./*/index.ts', '!./en/index.ts'], {
  import: 'TEXTS',
  eager: true,
});

const placeholdersOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort();
const tagsOf = (text: string) => [...(text.match(/<[^>]+>/g) ?? [])].sort();

/** The keys in which a translation departs from English. */
function faultsOf(table: Table, original: Table): string[] {
  const shapeOf = (text?: string) => text && [...placeholdersOf(text), ...tagsOf(text)].join();
  const everyKey = new Set([...Object.keys(original), ...Object.keys(table)]);
  return [...everyKey].filter((key) => shapeOf(table[key]) !== shapeOf(original[key]));
}

function closesItsTags(text: string): boolean {
  const paired = tagsOf(text).filter((tag) => tag !== '<br>');
  return paired.filter((tag) => tag.startsWith('</')).length * 2 === paired.length;
}

describe('English', () => {
  it('has every key in one area only', () => {
    const keys = Object.values(ENGLISH_AREAS).flatMap(Object.keys);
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
  });

  for (const [path, table] of Object.entries(translations)) {
    it(`${path} matches English`, () => expect(faultsOf(table, english)).toEqual([]));
  }
});
