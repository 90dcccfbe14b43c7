// For how long the screen has been free. A counted match, and whatever was just shown, start the wait anew.
import { S } from '../../save/store';
import { screenIsFree } from './free-screen';

/** Over a longer gap between two looks, anything may have happened. */
const TRUSTED_GAP_MS = 2000;

let freeSince: number | undefined;
let last = { at: Number.NEGATIVE_INFINITY, matches: 0 };

/** Milliseconds; -1 while the screen is not free. Whoever waits for calm asks again and again. */
export function calmFor(): number {
  const now = performance.now();
  if (S.matchesPlayed !== last.matches || now - last.at > TRUSTED_GAP_MS) breakCalm();
  last = { at: now, matches: S.matchesPlayed };
  freeSince = screenIsFree() ? (freeSince ?? now) : undefined;
  return freeSince === undefined ? -1 : now - freeSince;
}

export function breakCalm(): void {
  freeSince = undefined;
}
