// The regions of the world and the sanctuary.
import { amount, anyNumber, anything, listOf, mapOf, text } from '../checks';
import { essential, field, optional, recordOf } from '../fields';

const FACILITY = { id: field(text, ''), type: essential(text) };
const UNSEEN_UPGRADE = { upgrade: optional(anything) };
const COMBAT_BONUS = { atk: optional(amount), hp: optional(amount), magic: optional(amount) };

export const PLACES = {
  regions: field(mapOf(recordOf({ explored: optional(amount), lastVisit: optional(anyNumber) })), {}),
  sancMap: optional(recordOf({ facilities: optional(listOf(recordOf(FACILITY))) })),
  sanctuary: optional(recordOf({ unseenUpgrades: optional(listOf(recordOf(UNSEEN_UPGRADE))) })),
  /** By creature, the per cent that the sanctuary has added to its stats. */
  sancBonuses: optional(mapOf(recordOf(COMBAT_BONUS))),
};
