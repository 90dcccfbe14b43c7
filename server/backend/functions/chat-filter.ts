// What typed chat may hold. Children play here: ways to reach someone outside the game are refused, rude words masked.
import { isBlocked } from '../../../src/game/core/blocked-words';

const CONTACT_DETAILS = [
  /[a-z]+:\/\/|www\./i,
  /[\p{L}\p{N}](\.| dot |\s?\(dot\)\s?)(com|net|org|io|gg|me|tv|app|co|ly|xyz|info|de|fr|uk|ru|es|it|br|jp)\b/iu,
  /@\s?[\p{L}\p{N}_]/u,
  /(\p{Nd}[\s().+/-]*){6,}/u,
  /\b\d{1,5} (\p{L}+ ){1,3}(street|st|road|rd|avenue|ave|lane|drive|boulevard|blvd)\b/iu,
];

/** Look-alike letters become plain ones, and characters that cannot be seen go. */
export function tidied(typed: string): string {
  return typed
    .normalize('NFKC')
    .replace(/\s+/g, ' ')
    .replace(/[\p{Cc}\p{Cf}\p{Cs}]/gu, '')
    .trim();
}

export function holdsContactDetails(text: string): boolean {
  return CONTACT_DETAILS.some((pattern) => pattern.test(text));
}

export function masked(text: string): string {
  return text.replace(/[\p{L}\p{N}\p{M}'-]+/gu, (word) => (isBlocked(word) ? '*'.repeat(word.length) : word));
}
