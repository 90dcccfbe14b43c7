// What typed chat may hold. Children play here: ways to reach someone outside the game are refused, rude words masked.
import { isBlocked } from '../../../src/game/core/blocked-words';
import '../../../src/game/core/rude-words';

/** Look-alike letters become plain ones, and characters that cannot be seen go. */
export function tidied(typed: string): string {
  return typed
    .normalize('NFKC')
    .replace(/\s+/g, ' ')
    .replace(/[\p{Cc}\p{Cf}\p{Cs}]/gu, '')
    .trim();
}

export function masked(text: string): string {
  return text.replace(/[\p{L}\p{N}\p{M}'-]+/gu, (word) => (isBlocked(word) ? '*'.repeat(word.length) : word));
}
