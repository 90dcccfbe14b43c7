// What the trophy road has paid.
import { amount, mapOf, speciesId, yesNo } from '../checks';
import { optional } from '../fields';

export const TROPHY_ROAD = {
  /** The record was converted to the economy in which the level follows trophies. */
  oneRoadV1: optional(yesNo),
  peakRankIdx: optional(amount),
  /** The highest trainer level whose gems were paid. */
  roadLvlPaid: optional(amount),
  /** By the key of a stop. */
  roadClaimed: optional(mapOf(yesNo)),
  /** By the key of a stop, the species in its egg. */
  roadEggSp: optional(mapOf(speciesId)),
};
