// Tells when a device cannot play the match at all: frames stay slow although quality cannot go lower.
import type { FaultGuardConfig } from '../../../../game/wire/match-handoff';
import type { Stage } from '../../../kit3d/stage';

/** A longer frame is a stall or a return from the background, and says nothing about speed. */
export const LONGEST_COUNTED_FRAME = 0.5;
const GOOD_SECOND_CREDIT = 0.5;
const RATIO_FLOOR = { withoutGovernor: 0.85, slack: 0.02 } as const;

export class FrameBudget {
  private bucketTime = 0;
  private bucketCount = 0;
  private elapsed = 0;
  private over = 0;

  constructor(private readonly cfg: FaultGuardConfig) {}

  /** Says whether the budget has failed. Frames are judged a second at a time. */
  push(dt: number, active: boolean, lowest: boolean): boolean {
    if (!active || !(dt > 0) || dt > LONGEST_COUNTED_FRAME) {
      this.emptyBucket();
      return false;
    }
    this.elapsed += dt;
    this.bucketTime += dt;
    this.bucketCount++;
    if (this.bucketTime < 1) return false;
    const meanMs = (this.bucketTime / this.bucketCount) * 1000;
    this.emptyBucket();
    if (this.elapsed < this.cfg.warmupSec) return false;
    this.over =
      lowest && meanMs > this.cfg.budgetMs ? this.over + 1 : Math.max(0, this.over - GOOD_SECOND_CREDIT);
    return this.over >= this.cfg.overSec;
  }

  private emptyBucket(): void {
    this.bucketTime = 0;
    this.bucketCount = 0;
  }
}

export function atLowestQuality({
  gov,
  maxPR,
  pixelRatio,
  quality,
}: Pick<Stage, 'gov' | 'maxPR' | 'pixelRatio' | 'quality'>): boolean {
  const fixed = gov?.mode === 'fixed';
  const floor = gov
    ? Math.max(gov.cfg.hardFloor, fixed ? 0 : maxPR * gov.cfg.floorK)
    : RATIO_FLOOR.withoutGovernor;
  return pixelRatio <= floor + RATIO_FLOOR.slack && (quality === 'low' || fixed);
}
