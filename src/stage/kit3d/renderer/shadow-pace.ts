// Reads tier, governor and power state to say how many frames moving shadows may wait.
import { funFlags } from '../../../game/core/flags';
import { gpuFeature } from '../power/gpu-switches';
import { powerState } from '../power/power-state';
import type { QualityGovernor } from '../quality/governor';
import { type ShadowCadence, stepShadowCadence } from '../quality/shadow-cadence';
import type { QualityTier, TierSettings } from '../quality/tiers';

/**
 * The getters are read again on each frame, except `quality` and `cfg`, which also fix the base
 * when the counter is made.
 */
interface PacedStage {
  readonly quality: QualityTier;
  readonly cfg: TierSettings;
  readonly governor: QualityGovernor | undefined;
  readonly shadowK: number;
  readonly pixelRatio: number;
  readonly maxPR: number;
}

const STEADY_HIGH_CADENCE = 2;
const LOW_BATTERY = 0.2;

/** A counter for the stage's present tier; a tier change takes a new one. */
export function createShadowPace(stage: PacedStage): (dt: number) => number {
  // Read once per counter, so a flag that changes later counts only for the next counter.
  const adaptive = funFlags.on('slickShadowCadence3d');
  const tierBase = stage.quality === 'high' && !adaptive ? STEADY_HIGH_CADENCE : stage.cfg.shadowEvery;
  // A medium tier with `shadowEvery` 2 gets 3 while the `shadow` switch is on.
  const base = tierBase + (stage.quality === 'medium' && gpuFeature('shadow') ? 1 : 0);
  let cadence: ShadowCadence = { every: base, t: 0 };
  return (dt) => {
    const governor = stage.governor;
    if (!adaptive || !governor) return base;
    // With a cap of 60, more than 54 frames a second count as fast; without a cap, more than 57.
    const fast = governor.fps > (governor.capFps > 0 ? governor.capFps * 0.9 : 57);
    cadence = stepShadowCadence(cadence, {
      base,
      floor: 1,
      dt,
      guarded: stage.quality === 'low' || stage.shadowK > 1 || deviceStrained(),
      slow: governor.slow >= 2 * governor.cfg.slowDt || (!fast && governor.sinceChange > 2),
      headroom:
        fast && governor.slow === 0 && governor.sinceChange > 5 && stage.pixelRatio >= stage.maxPR - 0.01,
    });
    return cadence.every;
  };
}

/**
 * A negative battery level is left out of the check. A level of 0.19 counts as strained, 0.2 does
 * not.
 */
function deviceStrained(): boolean {
  const { lowPower, thermal, battery } = powerState();
  return lowPower || thermal > 0 || (battery >= 0 && battery < LOW_BATTERY);
}
