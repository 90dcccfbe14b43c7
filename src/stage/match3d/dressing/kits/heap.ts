// The pieces placed for one outline so far, with its stream and its share of the triangles.
import type { BufferGeometry } from 'three';
import { clamp, TAU } from '../../../../game/core/numbers';
import { between, type GroundPoint, plusMinus, type Random, triangleCount } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { Triple } from '../../scene/looks';
import type { DressingKit, KitPiece, KitRole } from './types';

/** In world coordinates: `y` is a slight sinking into the ground. */
export interface KitInstance {
  piece: KitPiece;
  x: number;
  y: number;
  z: number;
  yaw: number;
  tx: number;
  tz: number;
  sx: number;
  sy: number;
  sz: number;
  tint: Triple;
}

export interface PlaceOptions {
  /** How much of the budget may be used up once the piece stands. */
  share?: number;
  tilt?: number;
  tall?: number;
  yaw?: number;
}

const SCALE = { least: 0.45, most: 2.6 };

export function kitLodGeometry(piece: KitPiece, tier: QualityTier): BufferGeometry {
  return tier === 'high' ? piece.geo : (piece.geoLow ?? piece.geo);
}

export class Heap {
  readonly instances: KitInstance[] = [];
  tris = 0;
  /** Height of the tallest piece. */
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

  /** About how many of these pieces the rest of the budget pays for. */
  affords(pieces: readonly KitPiece[]): number {
    const cost = pieces.reduce((sum, piece) => sum + triangleCount(kitLodGeometry(piece, this.tier)), 0);
    return ((this.budget - this.tris) * pieces.length) / cost;
  }

  /** Mostly the one whose radius is nearest to `radius`. */
  pick(candidates: readonly KitPiece[], radius: number): KitPiece {
    const scores = candidates.map((piece) => Math.abs(Math.log(radius / piece.radius)) + this.rng() * 0.45);
    return candidates[scores.indexOf(Math.min(...scores))];
  }

  scaleTo(piece: KitPiece, radius: number): number {
    return clamp((radius / piece.radius) * between(this.rng, 0.95, 1.15), SCALE.least, SCALE.most);
  }

  /** The scale at which the piece stays inside when it stands `depth` from the outline. */
  scaleForDepth(piece: KitPiece, depth: number): number {
    return clamp((depth + 6) / (piece.radius * 1.3), SCALE.least, SCALE.most);
  }

  /** Nothing when the budget does not allow it. */
  place(
    piece: KitPiece,
    at: GroundPoint,
    scale: number,
    options: PlaceOptions = {},
  ): KitInstance | undefined {
    const { share = 1, tilt = 0.06, tall = 1 } = options;
    const { rng } = this;
    const cost = triangleCount(kitLodGeometry(piece, this.tier));
    if (this.tris + cost > this.budget * share) return undefined;

    const [brightness, warmth] = [between(rng, 0.88, 1.08), plusMinus(rng, 0.03)];
    const [sx, sz, sy] = [scale, scale, scale * tall].map((size) => size * between(rng, 0.85, 1.15));
    const instance: KitInstance = {
      piece,
      x: at.x,
      y: -0.04 * piece.height * sy,
      z: at.y,
      yaw: options.yaw ?? rng() * TAU,
      tx: plusMinus(rng, tilt),
      tz: plusMinus(rng, tilt),
      sx,
      sy,
      sz,
      tint: [brightness * (1 + warmth), brightness, brightness * (1 - warmth)],
    };
    this.instances.push(instance);
    this.tris += cost;
    this.h = Math.max(this.h, piece.height * sy);
    return instance;
  }
}
