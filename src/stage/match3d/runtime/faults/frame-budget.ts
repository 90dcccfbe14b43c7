// Tells when frames stay slow on a tier that the governor may not leave. On the low tier a slow match is never a
// fault: there is nothing lighter to fall back to, and the player would rather finish it.
import type { FaultGuardConfig } from '../../../../game/wire/match-handoff';
import type { Stage } from '../../../kit3d/stage';

/** A longer frame is a stall or a return from the background, and says nothing about speed. */
export const LONGEST_COUNTED_FRAME = 0.5;
const GOOD_SECOND_CREDIT = 0.5;
const RATIO_SLACK = 0.02;

export class FrameBudget {
  private bucketTime = 0;
  private bucketCount = 0;
  private elapsed = 0;
  private over = 0;

  constructor(private readonly cfg: FaultGuardConfig) {}

  /** Says whether the budget has failed. Frames are judged a second at a time. */
  push(dt: number, active: boolean, stuck: boolean): boolean {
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
      stuck && meanMs > this.cfg.budgetMs ? this.over + 1 : Math.max(0, this.over - GOOD_SECOND_CREDIT);
    return this.over >= this.cfg.overSec;
  }

  private emptyBucket(): void {
    this.bucketTime = 0;
    this.bucketCount = 0;
  }
}

/** The tier is pinned above low and the resolution can fall no further: only a restart on low would help. */
export function stuckAboveLow({
  governor,
  pixelRatio,
  quality,
}: Pick<Stage, 'governor' | 'pixelRatio' | 'quality'>): boolean {
  return (
    quality !== 'low' && governor?.mode === 'fixed' && pixelRatio <= governor.cfg.hardFloor + RATIO_SLACK
  );
}
