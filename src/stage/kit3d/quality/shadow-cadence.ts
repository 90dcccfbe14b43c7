// How many frames pass between two redraws of moving shadows: the tier's base, or fewer while there is headroom.
import { clamp } from '../../../game/core/numbers';

const HEADROOM_PER_STEP = 1.5;
const SLOW_PENALTY = 4;

export interface ShadowCadence {
  readonly every: number;
  /** Seconds of headroom so far. */
  readonly t: number;
}

interface CadenceConditions {
  readonly base: number;
  readonly floor: number;
  readonly dt: number;
  /** Power, heat or the tier forbid spending more. */
  readonly guarded: boolean;
  readonly slow: boolean;
  readonly headroom: boolean;
}

export function stepShadowCadence(cadence: ShadowCadence, now: CadenceConditions): ShadowCadence {
  const base = Math.max(1, now.base);
  const floor = clamp(now.floor, 1, base);
  if (now.guarded) return { every: base, t: 0 };
  const every = clamp(cadence.every, floor, base);
  if (now.slow) return { every: Math.min(base, every + 1), t: -SLOW_PENALTY };
  if (!now.headroom) return { every, t: Math.min(0, cadence.t) };
  const t = cadence.t + now.dt;
  return t >= HEADROOM_PER_STEP && every > floor ? { every: every - 1, t: 0 } : { every, t };
}
