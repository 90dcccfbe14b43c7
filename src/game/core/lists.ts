// Words, amounts and sentences in a row, as the player's language joins them.
import { firstSubtag } from './language-tags';
import { currentLanguage, locale } from './texts';

const WRITTEN_WITHOUT_BLANKS = ['ja', 'zh'];

/** "Earth & Nature" */
export function listed(names: readonly string[]): string {
  return new Intl.ListFormat(locale(), { style: 'short', type: 'conjunction' }).format(names);
}

/** "+10 gems, +50 DNA" */
export function commaList(items: readonly string[]): string {
  return items.join(hasBlanks() ? ', ' : '、');
}

/** What stands between two sentences. */
export function sentenceGap(): string {
  return hasBlanks() ? ' ' : '';
}

function hasBlanks(): boolean {
  return !WRITTEN_WITHOUT_BLANKS.includes(firstSubtag(currentLanguage()));
}
