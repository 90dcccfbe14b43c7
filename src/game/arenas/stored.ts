// The compact form in which the forge writes level data, and how it is unpacked.

import type { BushShape } from './field';
import type { Circle, DressingProp, Point } from './types';

/** x, y, x, y, … */
type FlatPoints = readonly number[];

interface StoredWall extends Circle {
  thick?: boolean;
  outline: FlatPoints;
}

export type StoredBush = readonly [column: number, row: number, shape: BushShape] | Circle;
export type StoredProp = readonly [x: number, y: number, k: number, s: number, rot: number];

export interface StoredLayout {
  walls: StoredWall[];
  water: FlatPoints[];
  bushes: StoredBush[];
  spawns: FlatPoints;
}

export interface StoredExtra {
  walls: StoredWall[];
  /** So many of the last walls are ponds. */
  ponds: number;
  bushes: Circle[];
  spawns: FlatPoints;
  props: StoredProp[];
}

/** In ten-thousandths of the field. Without `visible` the collision outline is also the one drawn. */
export interface StoredEdge {
  centre: FlatPoints;
  collision: FlatPoints;
  visible?: FlatPoints;
}

export function unpackPoints(flat: FlatPoints): Point[] {
  return Array.from({ length: flat.length / 2 }, (_, index) => ({
    x: flat[2 * index] ?? 0,
    y: flat[2 * index + 1] ?? 0,
  }));
}

export function unpackProp([x, y, k, s, rot]: StoredProp): DressingProp {
  return { x, y, k, s, rot };
}
