// The regions of the world.
import { amount, anyNumber, count, mapOf } from '../checks';
import { field, optional, recordOf } from '../fields';

export const PLACES = {
  regions: field(mapOf(recordOf({ explored: optional(amount), lastVisit: optional(anyNumber) })), {}),
  /** When each timed arena was last won. */
  crystalCaveAt: optional(anyNumber),
  event_coinrush_at: optional(anyNumber),
  event_dnalab_at: optional(anyNumber),
  event_speedtrial_at: optional(anyNumber),
  /** Spins of the reward wheel that are won and not yet paid. */
  wheelSpins: optional(count),
};
