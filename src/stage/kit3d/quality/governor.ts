// Trades sharpness for frame rate while a match runs: first the pixel ratio, then the tier.
// It answers sustained slowness and heat, never a single hitch.
import { clamp, finiteOr } from '../../../game/core/numbers';
import type { GovernorMode } from './tier-choice';
import { type QualityTier, TIER_ORDER } from './tiers';

/** Share of the pixel-ratio ceiling allowed at each thermal level. */
const THERMAL_PR_CAPS = [1, 0.9, 0.8, 0.75] as const;
export const SHARP_FLOOR_K = 0.85;

const GOVERNOR_TUNING = {
  slowDt: 1 / 40,
  /** Seconds of slow frames before a step down. */
  stepAt: 1,
  prStep: 0.88,
  prUp: 1.04,
  upEvery: 2.5,
  climbAfter: 25,
  failWithin: 20,
  floorK: 0.62,
  hardFloor: 0.85,
  upHold: 7.5,
} as const;

const HEAT = {
  floorK: 0.75,
  lowK: 0.79,
  coolAfter: 20,
  coolStep: 0.1,
  stepEvery: 0.5,
  step: 0.96,
  shadowsOffAfter: 3,
  shadowsOnAfter: 15,
} as const;
const WARM_SECONDS = 2;
/** A longer frame counts as this long: alone it is a stall, or the return from the background. */
const LONGEST_FRAME = 0.4;
/** Frames this many times over budget, one after the other for so many seconds, cost a tier at once. */
const CRAWL = { overBudget: 3, seconds: 1 } as const;
/** A good frame takes back this share of its time from the slow score. */
const GOOD_FRAME_CREDIT = 0.375;
const GENTLE_STEP = 0.94;
const SHARP_UP_EVERY = 4;
/** One margin for climbing and for counting as arrived: between two, the ratio would stick and the tier never rise. */
const FULL_RATIO_MARGIN = 0.01;

interface GovernedStage {
  readonly quality: QualityTier;
  readonly pixelRatio: number;
  readonly maxPR: number;
  setPixelRatio(ratio: number): void;
  setTier(tier: QualityTier, live: boolean): void;
  setShadowsOff(off: boolean): void;
}

export function thermalLevel(level: unknown): number {
  return clamp(Math.round(finiteOr(level, 0)), 0, 3);
}

export class QualityGovernor {
  readonly cfg = GOVERNOR_TUNING;
  readonly log: string[] = [];
  /** Tiers that are never climbed back to. */
  readonly failed = new Set<QualityTier>();
  /** The highest tier it climbs to. */
  ceiling: QualityTier = 'high';
  thermalAware = false;
  thermal = 0;
  /** The power policy's frame-rate cap; 0: none. */
  capFps = 0;
  /** When set, the ratio never falls below this share of the best ratio seen. */
  sharpK: number | undefined;
  fps = 60;
  /** Seconds of slow frames, less the credit for good ones. */
  slow = 0;
  sinceChange = 1e9;

  private warmFor = WARM_SECONDS;
  private crawlingFor = 0;
  private bestRatio = 0;
  private headroomFor = 0;
  private fullRatioFor = 0;
  private readonly heat = {
    ceilingK: 1,
    coolFor: 0,
    lowFor: 0,
    sinceStep: 0,
    sinceShadowSwitch: 0,
    shadowsOff: false,
  };

  constructor(
    private readonly stage: GovernedStage,
    readonly mode: GovernorMode,
    private readonly onTier: (tier: QualityTier, reason: string) => void = () => {},
  ) {}

  get ceilK(): number {
    return this.thermalAware ? this.heat.ceilingK : 1;
  }

  setThermal(level: unknown): void {
    this.thermal = thermalLevel(level);
    this.log.push(`thermal ${this.thermal}`);
  }

  rewarm(): void {
    this.warmFor = WARM_SECONDS;
    this.crawlingFor = 0;
    this.slow = 0;
  }

  /** Once per drawn frame, with the seconds it really took; `active` while the match runs. */
  update(frameTime: number, active = true): void {
    if (!(frameTime > 0)) return;
    const dt = Math.min(frameTime, LONGEST_FRAME);
    this.fps += (1 / dt - this.fps) * 0.05;
    this.sinceChange += dt;
    if (this.warmFor > 0) {
      this.warmFor -= dt;
      return;
    }
    this.bestRatio = Math.max(this.bestRatio, this.stage.maxPR);
    if (this.thermalAware) this.thermalStep(dt);
    const slowDt = this.capFps > 0 ? Math.max(this.cfg.slowDt, 1.35 / this.capFps) : this.cfg.slowDt;
    this.slow = Math.max(0, this.slow + (dt > slowDt ? dt : -GOOD_FRAME_CREDIT * dt));
    this.crawlingFor = dt > CRAWL.overBudget * slowDt ? this.crawlingFor + dt : 0;
    const canDrop = this.mode === 'auto' && this.neighbour(-1) !== undefined;
    if (canDrop && this.crawlingFor > CRAWL.seconds) this.tierDown('frames far over budget');
    else if (this.slow > this.cfg.stepAt) this.stepDown();
    else if (active) this.climb(dt);
  }

  memoryDown(): void {
    this.failed.add(this.stage.quality);
    const lower = this.neighbour(-1);
    if (lower) this.change(lower, 'memory warning');
    else this.stage.setPixelRatio(this.stage.pixelRatio * 0.85);
  }

  tierDown(reason: string): void {
    const lower = this.neighbour(-1);
    if (!lower) {
      const floor = this.thermalAware ? 0 : (this.sharpFloor() ?? 0);
      this.stage.setPixelRatio(Math.max(floor, this.stage.pixelRatio * 0.9));
      return;
    }
    if (this.sinceChange < this.cfg.failWithin) this.failed.add(this.stage.quality);
    this.change(lower, reason);
  }

  tierUp(): void {
    this.fullRatioFor = 0;
    const higher = this.neighbour(1);
    if (higher && this.stage.quality !== this.ceiling && !this.failed.has(higher))
      this.change(higher, 'sustained headroom');
  }

  change(tier: QualityTier, reason: string): void {
    this.log.push(`${this.stage.quality}->${tier}: ${reason}`);
    this.stage.setTier(tier, true);
    this.sinceChange = 0;
    this.rewarm();
    this.onTier(tier, reason);
  }

  private stepDown(): void {
    const { stage, cfg } = this;
    this.slow = 0;
    this.fullRatioFor = 0;
    const firmFloor = this.thermalAware ? stage.maxPR * HEAT.floorK : this.sharpFloor();
    const floor = firmFloor ?? Math.max(cfg.hardFloor, stage.maxPR * cfg.floorK);
    const lowered = stage.pixelRatio * (firmFloor === undefined ? cfg.prStep : GENTLE_STEP);
    if (lowered < floor && this.mode === 'auto') {
      this.tierDown('frames long at floor resolution');
      return;
    }
    stage.setPixelRatio(Math.max(firmFloor ?? 0, lowered));
    this.headroomFor = -cfg.upHold;
  }

  private climb(dt: number): void {
    const { stage, cfg } = this;
    const uncappedGoal = this.thermalAware ? 52 : 57;
    if (this.fps <= (this.capFps > 0 ? this.capFps * 0.9 : uncappedGoal)) {
      this.fullRatioFor = 0;
      return;
    }
    this.headroomFor += dt;
    const ceiling = stage.maxPR * this.ceilK;
    const upEvery = this.sharpK === undefined ? cfg.upEvery : SHARP_UP_EVERY;
    if (stage.pixelRatio < ceiling - FULL_RATIO_MARGIN && this.headroomFor > upEvery) {
      this.headroomFor = 0;
      // Below ratio 1 a step by the factor alone would be too small for the stage to take.
      const step = Math.max(1, stage.pixelRatio) * (cfg.prUp - 1);
      stage.setPixelRatio(Math.min(ceiling, stage.pixelRatio + step));
    }
    this.fullRatioFor = stage.pixelRatio >= stage.maxPR - FULL_RATIO_MARGIN ? this.fullRatioFor + dt : 0;
    if (this.mode === 'auto' && this.fullRatioFor > cfg.climbAfter) this.tierUp();
  }

  private thermalStep(dt: number): void {
    const { stage, heat } = this;
    const target = THERMAL_PR_CAPS[this.thermal] ?? 1;
    heat.coolFor = target > heat.ceilingK ? heat.coolFor + dt : 0;
    if (target < heat.ceilingK) heat.ceilingK = target;
    if (heat.coolFor > HEAT.coolAfter) {
      heat.ceilingK = Math.min(target, heat.ceilingK + HEAT.coolStep);
      heat.coolFor = 0;
    }
    const ceiling = stage.maxPR * heat.ceilingK;
    heat.sinceStep += dt;
    if (stage.pixelRatio > ceiling + 0.04 && heat.sinceStep > HEAT.stepEvery) {
      heat.sinceStep = 0;
      stage.setPixelRatio(Math.max(ceiling, stage.pixelRatio * HEAT.step));
    }
    this.spareShadows(dt);
  }

  private spareShadows(dt: number): void {
    const { stage, heat } = this;
    const hot = this.thermal >= 2;
    const strained = hot || stage.pixelRatio <= stage.maxPR * HEAT.lowK;
    heat.lowFor = strained ? heat.lowFor + dt : 0;
    heat.sinceShadowSwitch += dt;
    const switchNow = heat.shadowsOff
      ? !strained && heat.sinceShadowSwitch > HEAT.shadowsOnAfter
      : hot || heat.lowFor > HEAT.shadowsOffAfter;
    if (!switchNow) return;
    heat.shadowsOff = !heat.shadowsOff;
    heat.sinceShadowSwitch = 0;
    stage.setShadowsOff(heat.shadowsOff);
  }

  private sharpFloor(): number | undefined {
    return this.sharpK === undefined ? undefined : Math.min(this.stage.maxPR, this.bestRatio * this.sharpK);
  }

  private neighbour(step: 1 | -1): QualityTier | undefined {
    return TIER_ORDER[TIER_ORDER.indexOf(this.stage.quality) + step];
  }
}
