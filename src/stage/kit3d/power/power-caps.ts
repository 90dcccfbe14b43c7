// What a power state allows a 3D page to spend.
import { clamp } from '../../../game/core/numbers';
import type { PowerSnapshot } from './power-state';

export const LOW_POWER_PR_SMALL = 1.25;
export const LOW_POWER_PR_LARGE = 1.5;
const SMALL_SCREEN_SIDE = 500;

export interface PowerCaps {
  /** 0: no cap. */
  readonly fpsCap: number;
  /** 0: no bound on the pixel ratio. */
  readonly prCap: number;
  readonly particleK: number;
  readonly shadowEveryK: number;
  /** No radial blur and no colour fringes. */
  readonly calmFx: boolean;
  readonly reason: 'high-fps' | 'off' | 'low-power' | 'default-30';
}

/**
 * The two factors are 1 and the two caps 0, so a consumer can apply them without a special case.
 */
const UNCAPPED = { fpsCap: 0, prCap: 0, particleK: 1, shadowEveryK: 1, calmFx: false } as const;

/**
 * There are three tiers: no limits without the saver, only a frame cap for a mobile device in
 * normal use, and every limit in low power.
 */
export function powerCaps(power: PowerSnapshot, small: boolean): PowerCaps {
  if (!saverOn(power)) return { ...UNCAPPED, reason: power.highFps ? 'high-fps' : 'off' };
  // Zero or NaN falls back to 30 before the clamp, so 0 gives 30, while 12 gives 20 and 90 gives
  // 60.
  const fpsCap = clamp(Math.round(power.saverFps) || 30, 20, 60);
  if (!ecoOn(power)) return { ...UNCAPPED, fpsCap, reason: 'default-30' };
  const prCap = small ? LOW_POWER_PR_SMALL : LOW_POWER_PR_LARGE;
  return { fpsCap, prCap, particleK: 0.6, shadowEveryK: 2, calmFx: true, reason: 'low-power' };
}

/**
 * Low power counts on any device and overrides `highFps`; `saverAllowed` false overrides both.
 */
function saverOn(power: PowerSnapshot): boolean {
  return power.saverAllowed && (power.lowPower || (power.mobile && !power.highFps));
}

export function ecoOn(power: PowerSnapshot): boolean {
  return power.saverAllowed && power.lowPower;
}

/** In CSS pixels. */
export function smallScreen(width: number, height: number): boolean {
  // Taking the shorter side makes the answer the same in both orientations: 844 by 390 is small
  // either way.
  return Math.min(width, height) <= SMALL_SCREEN_SIDE;
}
