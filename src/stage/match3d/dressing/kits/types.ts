// A kit is a small library of baked pieces in one style, which stand on the slabs of a wall.
import type { BufferGeometry } from 'three';
import type { Random } from '../../../kit3d/geometry';
import type { Slab } from '../../scenery/stonework/slabs';

/** `mass` takes up a slab, `accent` stands on a small one, `edge` lies along x beside an accent. */
export type KitRole = 'mass' | 'accent' | 'edge';

/** Stands on y = 0 around the origin. Both levels have `position`, `normal`, `color` and `aGlow`, and are never changed. */
export interface KitPiece {
  name: string;
  role: KitRole;
  readonly geo: BufferGeometry;
  /** The same recipe, built coarser. */
  readonly geoLow?: BufferGeometry;
  radius: number;
  height: number;
}

export interface DressingKit {
  kind: string;
  /** Each piece takes its seed from the kit's stream in this order. */
  pieces: readonly KitPiece[];
}

export interface KitModule {
  buildKit(rng: Random): DressingKit;
}

export interface KitOutline {
  seats: readonly Slab[];
  seed: number;
}
