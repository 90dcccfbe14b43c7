// How the save in use came about. A rescued save looks sound at the next start, so the rescue is noted in
// storage: it must never pass for progress that is ahead of a good copy elsewhere.
import { keys } from '../../game/core/keys';
import { localStore } from '../platform/storage';

/**
 * "lost": a new game took the place of a text with nothing usable in it.
 * "unreadable": storage would not answer, and nothing is written until a later try succeeds.
 */
export type SaveOrigin = 'loaded' | 'repaired' | 'new' | 'lost' | 'unreadable';

let atThisStart: SaveOrigin | null = null;

/** Null until the save is open. Stays "repaired" or "lost" over later starts, until `acceptRescue`. */
export function saveOrigin(): SaveOrigin | null {
  if (atThisStart !== 'loaded') return atThisStart;
  const rescue = localStore.get(keys.saveRescued);
  return rescue === 'repaired' || rescue === 'lost' ? rescue : atThisStart;
}

/** The rescued save was replaced by a better one, or chosen over it. */
export function acceptRescue(): void {
  localStore.remove(keys.saveRescued);
  atThisStart = 'loaded';
}

export function noteOrigin(origin: SaveOrigin): void {
  atThisStart = origin;
  if (origin === 'repaired' || origin === 'lost') localStore.set(keys.saveRescued, origin);
  if (origin === 'new') localStore.remove(keys.saveRescued);
}
