// Whether the player is looking. Two things say no: a hidden page, and a phone shell that went to the
// background with its page still shown (the native bridge calls `announceAppState`).
import { Listeners } from '../../game/core/listeners';

const listeners = new Listeners<[away: boolean]>('visibility.listener');
let inBackground = false;

export function isAway(): boolean {
  return inBackground || isHidden();
}

/** `listener` hears of every leave and return. Returns its end. */
export function onAway(listener: (away: boolean) => void): () => void {
  // The same function is never added twice, so this joins the document once.
  globalThis.document?.addEventListener('visibilitychange', announceVisibility);
  return listeners.add(listener);
}

export function announceAppState(isActive: boolean): void {
  announce(!isActive);
}

function announceVisibility(): void {
  announce(isHidden());
}

function announce(away: boolean): void {
  if (!away) inBackground = false;
  else if (!isHidden()) inBackground = true;
  listeners.tell(away);
}

function isHidden(): boolean {
  return globalThis.document?.hidden ?? false;
}
