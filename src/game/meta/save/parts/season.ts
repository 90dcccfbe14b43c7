// The season's pass, and what was won on it.
import { amount, listOf, oneOf, orNull, text, yesNo } from '../checks';
import { field, optional, recordOf } from '../fields';

const COSMETICS = {
  hats: field(listOf(text), []),
  ko: field(listOf(text), []),
  trails: field(listOf(text), []),
  frames: field(listOf(text), []),
  koOn: optional(orNull(text)),
  trailOn: optional(orNull(text)),
  frameOn: optional(orNull(text)),
};

const WINTER_GIFTS = {
  /** The calendar's opened doors. */
  advent: field(listOf(amount), []),
  /** Whether the Christmas door was opened on its own day. */
  door25: optional(oneOf(['wheel', 'late'])),
  /** Set once the Thanksgiving gift is opened. */
  thanks: optional(amount),
};

export const SEASON = {
  seasonXp: field(amount, 0),
  seasonClaimed: field(listOf(amount), []),
  battlePassClaimed: field(listOf(amount), []),
  /** The record's season progress is of the present scheme. */
  seasonV2: field(yesNo, true),
  /** The season to which the XP and the two lists belong; absent counts as 1. */
  passSeason: optional(oneOf([1, 2])),
  /** The wrap-up of season one was paid. */
  s1Settled: optional(yesNo),
  badges: optional(listOf(text)),
  cosmetics: optional(recordOf(COSMETICS)),
  s2: optional(recordOf(WINTER_GIFTS)),
};
