// A kit is a small library of baked pieces in one style, which are heaped over an obstacle's outline.
import type { BufferGeometry } from 'three';
import type { Outline, Random } from '../../../kit3d/geometry';

/** `mass` fills the inside, `accent` stands between, `edge` lies along x and lines the outline, `fill` plugs holes. */
export type KitRole = 'mass' | 'accent' | 'edge' | 'fill';

/** Stands on y = 0 around the origin. Both levels have `position`, `normal`, `color` and `aGlow`, and are never changed. */
export interface KitPiece {
  name: string;
  role: KitRole;
  readonly geo: BufferGeometry;
  /** The same recipe, built coarser. */
  readonly geoLow?: BufferGeometry;
  radius: number;
  height: number;
  /** A fill of blocks, which is laid along the outline and to ragged heights. */
  masonry?: boolean;
}

export interface DressingKit {
  kind: string;
  /** Each piece takes its seed from the kit's stream in this order. */
  pieces: readonly KitPiece[];
  /** For a kit whose fill is part of its look. Otherwise it stays low, and the pieces stand clear of it. */
  fillHeight?: number;
}

export interface KitModule {
  buildKit(rng: Random): DressingKit;
}

export interface KitOutline {
  kind: 'obstacle' | 'pond';
  poly: Outline;
  seed: number;
  /** How far the collision shape reaches past the outline. */
  grow?: number;
}
