// Figures that pages and the server must agree on. They stand apart so that a page needs no schema for them.

/** A trainer counts as online for this long after the last heartbeat. */
export const ONLINE_WINDOW_MS = 25_000;
/** In characters. */
export const LONGEST_SAVE = 900_000;

/** A search for a ranked rival begins among its neighbours, and reaches no farther than this after the longest wait. */
export const RANKED_BAND = { rp: 100, farthest: 5 };

export function bandOf(rp: number): number {
  return Math.floor(rp / RANKED_BAND.rp);
}
