// The pieces placed for one outline so far, with its stream and its share of the triangles.
import type { BufferGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { between, type GroundPoint, plusMinus, type Random, triangleCount } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { Triple } from '../../looks';
import type { DressingKit, KitPiece, KitRole } from './types';

/** In world coordinates: `y` is the height of its foot. */
export interface KitInstance {
  piece: KitPiece;
  x: number;
  y: number;
  z: number;
  yaw: number;
  scale: number;
  tint: Triple;
}

const SUNK = 0.5;

export function kitLodGeometry(piece: KitPiece, tier: QualityTier): BufferGeometry {
  return tier === 'high' ? piece.geo : (piece.geoLow ?? piece.geo);
}

export class Heap {
  readonly instances: KitInstance[] = [];
  tris = 0;
  /** Top of the tallest piece. */
  h = 0;

  constructor(
    readonly kit: DressingKit,
    private readonly tier: QualityTier,
    readonly rng: Random,
    private readonly budget: number,
  ) {}

  piecesOf(...roles: KitRole[]): KitPiece[] {
    return roles.flatMap((role) => this.kit.pieces.filter((piece) => piece.role === role));
  }

  /** Does nothing when the budget does not allow it. */
  place(piece: KitPiece, at: GroundPoint, base: number, scale: number, yaw = this.rng() * TAU): void {
    const cost = triangleCount(kitLodGeometry(piece, this.tier));
    if (this.tris + cost > this.budget) return;
    const [brightness, warmth] = [between(this.rng, 0.92, 1.06), plusMinus(this.rng, 0.03)];
    const tint: Triple = [brightness * (1 + warmth), brightness, brightness * (1 - warmth)];
    this.instances.push({ piece, x: at.x, y: base - SUNK, z: at.y, yaw, scale, tint });
    this.tris += cost;
    this.h = Math.max(this.h, base + piece.height * scale);
  }
}
