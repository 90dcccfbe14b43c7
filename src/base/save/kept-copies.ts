// Save texts that could not be used as they stood, each under a key of its own: the first under
// `keys.saveCorrupt`, later ones under that key plus "-2", "-3" and so on.
import { keys } from '../../game/core/keys';
import { localStore } from '../platform/storage';

/** More would crowd the save itself out of storage. */
export const MOST_KEPT_COPIES = 5;

export function keptCopies(): string[] {
  const copies: string[] = [];
  for (;;) {
    const text = localStore.area().getItem(keyOfCopy(copies.length));
    if (text === null) return copies;
    copies.push(text);
  }
}

/**
 * Throws when the text could not be kept. Once all places are taken the shortest copy gives way, as it
 * holds the least progress; of equals, the oldest.
 */
export function keepCopy(text: string): void {
  const copies = keptCopies();
  if (copies.includes(text)) return;
  const lengths = copies.map(({ length }) => length);
  const place = copies.length < MOST_KEPT_COPIES ? copies.length : lengths.indexOf(Math.min(...lengths));
  localStore.area().setItem(keyOfCopy(place), text);
}

/** For when the player's data is to be erased. Throws when storage refuses. */
export function removeKeptCopies(): void {
  // From the end, so that a failure halfway leaves no copy hidden behind a gap.
  for (let index = keptCopies().length - 1; index >= 0; index--)
    localStore.area().removeItem(keyOfCopy(index));
}

function keyOfCopy(index: number): string {
  return index === 0 ? keys.saveCorrupt : `${keys.saveCorrupt}-${index + 1}`;
}
