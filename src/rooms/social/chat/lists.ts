// The three lists that the chat keeps on the device: favourite phrases, recent ones, and muted players.
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';

const MOST = { Fav: 12, Recent: 8, Mute: 200 };

type ListName = keyof typeof MOST;

/** Newest first. */
export function chatList(name: ListName): string[] {
  const stored = localStore.getJson(keys.prefixes.chat + name);
  return Array.isArray(stored) ? stored.filter((entry) => typeof entry === 'string') : [];
}

/** The oldest entry falls off a full list. */
export function setListed(name: ListName, entry: string, isListed: boolean): void {
  const others = chatList(name).filter((other) => other !== entry);
  localStore.setJson(
    keys.prefixes.chat + name,
    (isListed ? [entry, ...others] : others).slice(0, MOST[name]),
  );
}

export function isMuted(uid: string): boolean {
  return chatList('Mute').includes(uid);
}
