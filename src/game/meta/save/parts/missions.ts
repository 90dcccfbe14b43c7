// The missions in hand, and the lifetime counters that they are measured against.
import { amount, anyNumber, listOf, mapOf, text, yesNo } from '../checks';
import { essential, field, optional, recordOf, type Shape } from '../fields';

const SLOT = {
  id: essential(text),
  givenAt: field(anyNumber, 0),
  /** What the mission's counter read when it was handed out. */
  base: field(amount, 0),
};
export interface MissionSlot extends Shape<typeof SLOT> {}

export const MISSIONS = {
  lifeStats: optional(mapOf(amount)),
  achClaimed: optional(mapOf(yesNo)),
  activeMissions: optional(listOf<MissionSlot>(recordOf(SLOT))),
  /** How many daily missions were claimed on one day. */
  missionClaims: optional(recordOf({ day: essential(anyNumber), n: field(amount, 0) })),
  /** What the counters read when the week began. */
  weeklyBase: optional(mapOf(amount)),
  weeklyClaimed: optional(mapOf(yesNo)),
  weeklyResetAt: optional(anyNumber),
};
