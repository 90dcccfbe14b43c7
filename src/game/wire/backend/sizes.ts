// Figures that pages and the server must agree on. They stand apart so that a page needs no schema for them.

/** A trainer counts as online for this long after the last heartbeat. */
export const ONLINE_WINDOW_MS = 25_000;
/** In characters. */
export const LONGEST_SAVE = 900_000;
