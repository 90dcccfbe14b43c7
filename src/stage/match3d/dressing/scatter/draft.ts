// A scatter layout while it is being made. All steps share one random stream, so the order of draws is the layout.
import type { LookId } from '../../../../game/arenas/ids';
import type { GroundPoint, Random } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { ScatterField } from './field';

/** A full and a quarter turn as the layouts were composed with them; more digits would move every piece. */
export const TURN = 6.283;
export const QUARTER_TURN = 1.571;

export interface ScatterPiece extends GroundPoint {
  /** `lm` is a landmark, `lo` a low prop, `gd` a shape on the ground. */
  kind: 'stand' | 'flat' | 'react' | 'debris' | 'lm' | 'lo' | 'gd';
  /** A sprite's number, a prop's index in the `compositionString`, or a shape's index in `RIM_PALETTES`. */
  k: number;
  /** Size; the radius of a shape. */
  w: number;
  rot: number;
  /** Factor on the colour. */
  c?: number;
}

export interface ScatterDraft {
  readonly mapId: LookId;
  readonly tier: QualityTier;
  readonly dressed: boolean;
  readonly field: ScatterField;
  readonly seed: number;
  readonly rng: Random;
  /** The arena's area against the reference size. */
  readonly areaFactor: number;
  pieces: ScatterPiece[];
}

/** Enters a piece that others keep their distance from. */
export function stand(draft: ScatterDraft, piece: ScatterPiece): void {
  draft.pieces.push(piece);
  draft.field.occupy(piece);
}

/** A random point of a rectangle whose corner and size are given as shares of the arena. */
export function pointIn(
  { rng, field }: ScatterDraft,
  left: number,
  width: number,
  top: number,
  height: number,
): GroundPoint {
  return { x: field.W * (left + width * rng()), y: field.H * (top + height * rng()) };
}

/** A random point at least `inset` from the border. */
export function pointInside({ rng, field }: ScatterDraft, inset: number): GroundPoint {
  return { x: inset + rng() * (field.W - 2 * inset), y: inset + rng() * (field.H - 2 * inset) };
}
