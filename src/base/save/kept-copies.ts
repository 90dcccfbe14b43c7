// Save texts that could not be used as they stood. Each is kept under a key of its own, and none is ever
// replaced: the first under `keys.saveCorrupt`, later ones under that key plus "-2", "-3" and so on.
import { keys } from '../../game/core/keys';
import { localStore } from '../platform/storage';

/** Oldest first. */
export function keptCopies(): string[] {
  const copies: string[] = [];
  for (;;) {
    const text = localStore.area().getItem(keyOfCopy(copies.length));
    if (text === null) return copies;
    copies.push(text);
  }
}

/** Throws when the text could not be kept. */
export function keepCopy(text: string): void {
  const copies = keptCopies();
  if (!copies.includes(text)) localStore.area().setItem(keyOfCopy(copies.length), text);
}

function keyOfCopy(index: number): string {
  return index === 0 ? keys.saveCorrupt : `${keys.saveCorrupt}-${index + 1}`;
}
