// How detailed a prop is, and its seeds. The same place always gives the same answer.
import type { LookId } from '../../../../game/arenas/ids';
import { hashText } from '../../../../game/core/rng';
import type { GroundPoint } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';

const LEVELS: Record<QualityTier, number> = { high: 0, medium: 1, low: 2 };
const THICKET_TRIANGLE_BUDGET = 160000;

export function lodForQuality(quality: QualityTier): number {
  return LEVELS[quality];
}

/** The finest level at which `count` props stay within the budget, or else the coarsest. */
export function thicketLod(
  quality: QualityTier,
  count: number,
  trianglesAt: (level: number) => number,
): number {
  let level = lodForQuality(quality);
  while (level < LEVELS.low && count * trianglesAt(level) > THICKET_TRIANGLE_BUDGET) level++;
  return level;
}

export function positionHash({ x, y }: GroundPoint): number {
  return Math.abs(Math.round(7 * x + 13 * y));
}

export function mapIdHash(mapId: string): number {
  return hashText(mapId) % 9973;
}

export function thicketSeed(mapId: LookId, variant: number, seedClass: number): number {
  return mapIdHash(mapId) * 8 + (seedClass % 4) * 2 + (variant & 1);
}

export function yawSeedAt({ x, y }: GroundPoint): number {
  return 0.37 * x + 0.71 * y;
}
