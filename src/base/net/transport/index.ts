// The peer transport. It brings the simulation with it, so it is never part of the first script.
import type { DuelGuest } from './guest';
import type { DuelHost } from './host';

export { DuelGuest } from './guest';
export { DuelHost } from './host';
export { isIdleInput } from './host/seat';
export type * from './types';

/** One device's end of a match; `role` tells which. */
export type DuelNet = DuelHost | DuelGuest;
