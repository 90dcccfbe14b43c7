// The numbers of the Creature Heist. Seconds and arena units; shield and health figures are shares of the whole.
import type { EggPlace } from '../../types';

export const HEIST = {
  MATCH_TIME: 180,
  CAPS_TO_WIN: 3,
  OT_TIME: 90,
  RESPAWN: 5,
  RESPAWN_CARRIER: 6.5,
  SPAWN_PROTECT: 1.6,
  CARRY_SPEED: 0.9,
  /** Hits softened for whoever picks up an egg. */
  CARRY_WARD: 5,
  HP_MULT: 0.75,
  PICKUP_PAD: 24,
  SCORE_R: 70,
  RETURN_R: 80,
  RETURN_TIME: 2,
  AUTO_RETURN: 14,
  PASS_RANGE: 440,
  PASS_FLIGHT: 0.42,
  PASS_CATCH_CD: 1.2,
  /** A vault's shield, in basic shots of the match's middle fighter. */
  SHIELD_HITS: 14,
  SHIELD_REGEN_DELAY: 5,
  SHIELD_REGEN_RATE: 0.045,
  SHIELD_REFORM: 0.35,
  RETURN_SHIELD: 0.5,
  SUPER_VAULT_DMG: 0.2,
  SPECIAL_VAULT_DMG: 0.08,
  ABILITY_VAULT_R: 300,
  CELEBRATE: 3.1,
  KICKOFF_FIRST: 1.6,
  KICKOFF: 2.4,
  SPEED_PAD_T: 1.4,
  SPEED_PAD_MULT: 1.5,
  SHRINE_PULSE: 1,
  SHRINE_HEAL: 0.06,
} as const;

/** A snapshot names an egg's place by its index here. */
export const EGG_PLACES: readonly EggPlace[] = ['vault', 'carried', 'dropped', 'flying', 'captured'];

/** The arena's names of team 0 and team 1. */
export const SIDES = ['A', 'B'] as const;

/** A match time before every other. */
export const LONG_AGO = -99;
