// The curves of a minion's birth and the weights of its clips. Pure numbers.
import { clamp, clamp01, smoothstep } from '../../../../../game/core/numbers';
import type { ClipRole } from './kinds';

interface MinionActivity {
  readonly speed: number;
  /** Progress of the birth. */
  readonly birth: number;
  readonly attackLeft: number;
  readonly attackLength: number;
}

const SPEEDS = { still: 10, walking: 30, runFrom: 150, runFully: 190 };
const ATTACK_FADE = 0.08;

/** Swells by a quarter and settles again. */
export function popScale(birth: number): number {
  const early = clamp01(birth) - 1;
  return Math.max(0, 1 + 1.9 * early ** 3 + 1.9 * early ** 2);
}

export function birthFlash(birth: number): number {
  return 1 - smoothstep(0, 0.7, birth);
}

/** The share of its height that is still under the floor. */
export function birthSink(birth: number): number {
  return (1 - clamp01(birth)) * 0.45;
}

export function minionClipWeights(
  has: Partial<Record<ClipRole, unknown>>,
  now: MinionActivity,
): Record<ClipRole, number> {
  const { speed, attackLeft } = now;
  const attack = has.attack ? clamp01(Math.min(attackLeft, now.attackLength - attackLeft) / ATTACK_FADE) : 0;
  const canMove = Boolean(has.walk || has.run || has.fly);
  const moving =
    canMove && now.birth >= 1 ? clamp01((speed - SPEEDS.still) / (SPEEDS.walking - SPEEDS.still)) : 0;
  const share = has.idle ? moving : Number(canMove);
  const running =
    has.walk && has.run
      ? clamp01((speed - SPEEDS.runFrom) / (SPEEDS.runFully - SPEEDS.runFrom))
      : Number(Boolean(has.run));
  const travel = share * (1 - attack);
  const onFoot = has.fly ? 0 : travel;
  return {
    attack,
    idle: has.idle ? (1 - share) * (1 - attack) : 0,
    fly: travel - onFoot,
    run: onFoot * running,
    walk: onFoot * (1 - running),
  };
}

/** Without an idle clip, a standing minion's walk freezes rather than sliding. */
export function minionClipRate(speed: number, stride: number | undefined, hasIdle: boolean): number {
  if (!hasIdle && speed < SPEEDS.still) return 0;
  return stride ? clamp(speed / stride, 0.25, 3.2) : 1;
}
