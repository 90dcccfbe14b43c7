// The frame's budget of optional particles: ask here how many may be drawn, then draw them through the system.
import { randomStream } from '../../../../game/core/rng';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { projFxOn } from '../switches';

interface VfxTier {
  /** The emitter's count factor, and the most it grants in one call and in one frame. */
  grantFactor: number;
  shot: number;
  frame: number;
  secondary: boolean;
  /** The system's count factor, and the share of the buffers in use. */
  counts: number;
  room: number;
}

export const VFX_TIERS: Readonly<Record<QualityTier, VfxTier>> = {
  high: { grantFactor: 1, shot: 14, frame: 260, secondary: true, counts: 1, room: 1 },
  medium: { grantFactor: 0.55, shot: 8, frame: 140, secondary: false, counts: 0.75, room: 0.55 },
  low: { grantFactor: 0.3, shot: 4, frame: 70, secondary: false, counts: 0.45, room: 0.3 },
};

const PRIORITY_HEADROOM = 1.5;

export class EffectBudget {
  tier = VFX_TIERS.high;
  used = 0;
  totalDropped = 0;
  /** While on, everything is granted. */
  priority = false;

  take(count: number, priority: boolean): number {
    const limit = this.tier.frame * (priority ? PRIORITY_HEADROOM : 1);
    const granted = this.priority ? count : Math.max(0, Math.min(count, Math.floor(limit - this.used)));
    this.used += granted;
    this.totalDropped += count - granted;
    return granted;
  }
}

export class FxEmitter {
  /** The chance of the species' own shot draws. */
  readonly rng = randomStream(1);
  readonly budget = new EffectBudget();
  readonly on = projFxOn();

  /** Whether this tier draws secondary particles. */
  get secondary(): boolean {
    return this.budget.tier.secondary;
  }

  setTier(name: QualityTier): void {
    this.budget.tier = VFX_TIERS[name];
  }

  beginFrame(): void {
    this.budget.used = 0;
  }

  /** How many of `count` particles may be drawn. */
  grant(count: number, priority = false): number {
    if (!this.on || !(count > 0)) return 0;
    const { grantFactor, shot } = this.budget.tier;
    return this.budget.take(Math.max(1, Math.min(shot, Math.round(count * grantFactor))), priority);
  }

  one(): boolean {
    return this.on && this.budget.take(1, true) === 1;
  }
}
