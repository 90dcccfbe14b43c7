// What can be left on a fighter for a time, and the letters that tell of it in a snapshot. A new row here is all that
// the simulation needs to set a status, clear it and let it run down. The compiler asks for its words and its place in a
// snapshot, and a test for its badge. Nobody asks for
// - what it does: see who reads `blindT`, the bots among them, or `slowT` for what hinders a move. Guests foresee their own
//   moves from `KINEMATIC_KEYS` alone;
// - its particles and tint (stage/match3d/hud/status, stage/fx2d/specials/statuses.ts);
// - its sound (stage/match3d/audio/status-record.ts, base/audio/sfx).

export const TIMED_STATUSES = {
  burnT: 'b',
  poisonedT: 'p',
  frozenT: 'f',
  slowT: 's',
  wetT: 'w',
  invincibleT: 'iv',
  damageReductionT: 'dr',
  /** Guests are told that the fighter is hidden instead. */
  invisibleT: null,
  phaseT: 'ph',
  flyT: 'fl',
  shrunkT: 'sk',
  blindT: 'bl',
  dizzyT: 'dz',
  /** While it runs the fighter sees foes in bushes. */
  revealBushT: 'rv',
} as const;

export type TimedStatus = keyof typeof TIMED_STATUSES;
export type SentStatus = NonNullable<(typeof TIMED_STATUSES)[TimedStatus]>;
