// A special is a short list of operations that the simulation carries out.
import type { TimedStatus } from './data/statuses';

export type StatusTimer = TimedStatus | 'buffT';

/** Durations in seconds, in the order a description names them. `buff` is the damage factor of `buffT`. */
export type AbilityTimers = Readonly<Partial<Record<StatusTimer | 'buff', number>>>;

export type AbilityOp =
  /** On the user itself. */
  | readonly [op: 'S', timers: AbilityTimers]
  /** On all foes within `ALL_FOES_RANGE`. */
  | readonly [op: 'A', timers: AbilityTimers]
  /** On the foes near by. */
  | readonly [op: 'N', radius: number, timers: AbilityTimers]
  /** Damage to the foes near by. */
  | readonly [op: 'D', radius: number, damage: number, timers: AbilityTimers | null]
  | readonly [op: 'DASH', distance: number];

export interface AbilityHandler {
  selfBuff(timers: AbilityTimers): void;
  allFoes(timers: AbilityTimers): void;
  near(radius: number, timers: AbilityTimers): void;
  aoeDamage(radius: number, damage: number, timers: AbilityTimers | null): void;
  dash(distance: number, damage: number, hitPad: number): void;
}

export interface SpecialOption {
  name: string;
  ops: readonly AbilityOp[];
  desc: string;
}
