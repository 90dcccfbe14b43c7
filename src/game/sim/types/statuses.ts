// What a hit, a zone or a super can leave on a fighter.
import type { TimedStatus } from '../../rules/data/statuses';

/** Timers that a new status only ever lengthens. */
export type TimedStatuses = Record<TimedStatus, number>;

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
