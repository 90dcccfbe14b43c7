// What the rules share in setting themselves up.
import { finiteOr } from '../../core/numbers';
import { keysOf } from '../../core/records';
import type { DuelState, Fighter, Offset, Point } from '../types';

/** A timer that counts down in steps may miss zero by a rounding error. */
export const EPSILON = 1e-9;

/** The element of a body that cannot swim, for finding a spot on land. */
export const ON_LAND = 'earth';

/** Every setting that is not a finite number takes its default. */
export function fillNumbers<Key extends string>(
  config: Record<NoInfer<Key>, number>,
  defaults: Record<Key, number>,
): void {
  for (const key of keysOf(defaults)) config[key] = finiteOr(config[key], defaults[key]);
}

export function positiveOr(value: unknown, fallback: number): number {
  const number = finiteOr(value, 0);
  return number > 0 ? number : fallback;
}

export function fromCenter(state: DuelState, [dx, dy]: Offset = [0, 0]): Point {
  return { x: state.W / 2 + finiteOr(dx, 0), y: state.H / 2 + finiteOr(dy, 0) };
}

/** A new full health, which is also the lowest so far. */
export function setFullHealth(fighter: Fighter, max: number): void {
  fighter.max = Math.max(1, Math.round(max));
  fighter.hp = fighter.max;
  fighter.minHp = fighter.max;
}
