// The images of a piece under an arena's symmetry.

import { FIELD } from '../../src/game/arenas/field';
import type { Point } from '../../src/game/arenas/types';
import { tenth } from './outline';

export type Transform = <Piece extends Point>(piece: Piece) => Piece;

export const same: Transform = (piece) => piece;
export const acrossX: Transform = (piece) => ({ ...piece, x: tenth(FIELD.W - piece.x) });
export const acrossY: Transform = (piece) => ({ ...piece, y: tenth(FIELD.H - piece.y) });
export const halfTurn: Transform = (piece) => acrossX(acrossY(piece));

export const NONE = [same];
export const HALF_TURN = [same, halfTurn];
export const FOURFOLD = [same, acrossX, acrossY, halfTurn];

/** All pieces as they are, then all of them under each further transform. */
export function imagesOf<Piece extends Point>(
  pieces: readonly Piece[],
  symmetry: readonly Transform[],
): Piece[] {
  return symmetry.flatMap((transform) => pieces.map((piece) => transform(piece)));
}

export function edgeDistance({ x, y }: Point): number {
  return Math.min(x, y, FIELD.W - x, FIELD.H - y);
}
