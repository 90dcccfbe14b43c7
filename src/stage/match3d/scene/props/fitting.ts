// How large, how detailed and which way round a prop stands. The same place always gives the same answer.
import { TAU } from '../../../../game/core/numbers';
import { fract, type GroundPoint } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { ProcProp } from '../needs';

const LEVELS: Record<QualityTier, number> = { high: 0, medium: 1, low: 2 };
const THICKET_TRIANGLE_BUDGET = 160000;
const FNV = { offset: 0x811c9dc5, prime: 0x01000193 };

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

export function fitCoverCell(
  prop: Pick<ProcProp, 'height'>,
  cell: number,
): { s: number; height: number; dz: number } {
  const s = Math.min(0.78 * 0.96 * cell, (0.56 * cell) / prop.height);
  return { s, height: prop.height * s, dz: 0.1 * cell };
}

export function fitPropSize(
  prop: Pick<ProcProp, 'height' | 'radius'>,
  size: number,
  factor = 1.1,
  tallest = Infinity,
): number {
  return Math.min((factor * size) / Math.max(1e-6, prop.radius), tallest / prop.height);
}

export function positionHash({ x, y }: GroundPoint): number {
  return Math.abs(Math.round(7 * x + 13 * y));
}

export function mapIdHash(text: string): number {
  let hash = FNV.offset;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), FNV.prime);
  return (hash >>> 0) % 9973;
}

export function thicketSeed(mapId: string, variant: number, seedClass: number): number {
  return mapIdHash(mapId) * 8 + (seedClass % 4) * 2 + (variant & 1);
}

/** A prop with a front turns only a little away from the camera. */
export function seededYaw(seed: number, free: boolean): number {
  const share = fract(Math.sin(12.9898 * seed + 4.1) * 43758.5453);
  return free ? share * TAU : (share - 0.5) * 1.2;
}

export function yawSeedAt({ x, y }: GroundPoint): number {
  return 0.37 * x + 0.71 * y;
}
