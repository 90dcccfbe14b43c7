// What can be left on a fighter for a time, and the letters that tell of it in a snapshot. A new row here is all that
// the simulation needs to set a status, clear it, let it run down and send it; the compiler asks for its words.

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
