// Where the world's state comes from: a simulation stepped here, or records that arrive from elsewhere.
import type { DuelEvent, DuelInput, DuelState, Point } from '../../../game/sim';
import type { OneShot } from '../input/input-reader';

export interface MatchDriver {
  readonly state: DuelState;
  /** Seconds by which the drawing is ahead of the state. */
  readonly lead: number;
  /** Answers with the number of simulation steps taken. */
  advance(dt: number, input: DuelInput | null, oneShots?: readonly OneShot[]): number;
  /** The events since the last call. */
  drain(): readonly DuelEvent[];
  /** Where the fighter is drawn. The record is reused: copy what you keep. */
  pos(slot: number): Readonly<Point>;
}

export const NO_EVENTS: readonly DuelEvent[] = Object.freeze([]);
