// Longer, accented English: shows at a glance which texts overflow and which skip the catalogs.
import { mapValues } from './records';

const PLAIN = 'abcdeghijklnorstuwyzACDEGHIJKLNORSTUWYZ';
const ACCENTED = 'áƀçðéĝĥíĵķļñöŕšţüŵýžÅÇÐÉĜĤÎĴĶĻÑÖŔŠŢÜŴÝŽ';
const EXTRA_LENGTH = 0.3;

export function pseudoize(text: string): string {
  // Splitting by a captured pattern leaves the placeholders at the odd places.
  const segments = text.split(/(\{\w+\})/);
  let length = 0;
  const accented = segments.map((segment, place) => {
    if (place % 2 === 1) return segment;
    length += segment.length;
    return segment.replace(/[a-z]/gi, (letter) => ACCENTED[PLAIN.indexOf(letter)] ?? letter);
  });
  const padding = '~'.repeat(Math.max(1, Math.ceil(EXTRA_LENGTH * length)));
  return `[${accented.join('')}${padding}]`;
}

export function buildPseudoTable(english: Readonly<Record<string, string>>): Record<string, string> {
  return mapValues(english, pseudoize);
}
