// The regions of the world and the sanctuary.
import { amount, anyNumber, anything, count, listOf, mapOf, text } from '../checks';
import { essential, field, optional, recordOf } from '../fields';

const FACILITY = { id: field(text, ''), type: essential(text) };
const UNSEEN_UPGRADE = { upgrade: optional(anything) };
const COMBAT_BONUS = { atk: optional(amount), hp: optional(amount), magic: optional(amount) };

export const PLACES = {
  regions: field(mapOf(recordOf({ explored: optional(amount), lastVisit: optional(anyNumber) })), {}),
  /** When each timed arena was last won. */
  crystalCaveAt: optional(anyNumber),
  event_coinrush_at: optional(anyNumber),
  event_dnalab_at: optional(anyNumber),
  event_speedtrial_at: optional(anyNumber),
  /** Spins of the reward wheel that are won and not yet paid. */
  wheelSpins: optional(count),
  sancMap: optional(recordOf({ facilities: optional(listOf(recordOf(FACILITY))) })),
  sanctuary: optional(recordOf({ unseenUpgrades: optional(listOf(recordOf(UNSEEN_UPGRADE))) })),
  /** By creature, the per cent that the sanctuary has added to its stats. */
  sancBonuses: optional(mapOf(recordOf(COMBAT_BONUS))),
};
