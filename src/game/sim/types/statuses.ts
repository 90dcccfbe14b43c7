// What a hit, a zone or a super can leave on a fighter.

/** Timers that a new status only ever lengthens. */
export interface TimedStatuses {
  burnT: number;
  poisonedT: number;
  frozenT: number;
  slowT: number;
  wetT: number;
  invincibleT: number;
  damageReductionT: number;
  invisibleT: number;
  phaseT: number;
  flyT: number;
  shrunkT: number;
  blindT: number;
  dizzyT: number;
  /** While it runs the fighter sees foes in bushes. */
  revealBushT: number;
}

/** Statuses that a new value replaces. */
export interface PlainStatuses {
  hasteT: number;
  /** Charges that each soften one hit. */
  shield: number;
  buff: number;
  buffT: number;
  nextShotMult: number;
  nextShotBurn: boolean;
}

export type Statuses = Partial<TimedStatuses & PlainStatuses>;
