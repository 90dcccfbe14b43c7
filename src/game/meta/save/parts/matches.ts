// What the player's matches have added up to.
import { amount, anyNumber, mapOf, text } from '../checks';
import { essential, field, group, optional, recordOf } from '../fields';

export const MATCHES = {
  wins: field(amount, 0),
  losses: field(amount, 0),
  matchesPlayed: field(amount, 0),
  resultsMeta: group({ streak: field(amount, 0), bestDmg: field(amount, 0) }),
  /** The mode that PLAY starts. */
  lastHomeMode: optional(text),
  /** How often each capped reward was paid on one local day. */
  dailyCaps: optional(recordOf({ day: essential(anyNumber), counts: field(mapOf(amount), {}) })),
};
