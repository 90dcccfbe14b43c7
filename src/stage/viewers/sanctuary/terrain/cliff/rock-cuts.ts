// How each element breaks its rock: in broad boulders, thin columns, low shelves or sharp shards.
import type { GroundPattern } from '../looks';

export type Span = readonly [least: number, most: number];

export interface RockCut {
  /** Of the columns that stand side by side, and of the blocks that each is made of. */
  width: Span;
  height: Span;
  /** How far down the rock reaches between its tips, and at them. */
  foot: Span;
  bevel: number;
  /** How much further out one block can stand than its neighbour. */
  jut: number;
  /** How far the joints between columns wander sideways, and those between blocks tilt. */
  lean: number;
}

export const ROCK_CUTS: Record<GroundPattern, RockCut> = {
  plain: { width: [70, 165], height: [64, 150], foot: [300, 500], bevel: 11, jut: 26, lean: 16 },
  lava: { width: [34, 70], height: [90, 220], foot: [270, 540], bevel: 6, jut: 22, lean: 3 },
  ice: { width: [46, 120], height: [90, 210], foot: [290, 550], bevel: 5, jut: 26, lean: 14 },
  void: { width: [40, 110], height: [80, 190], foot: [270, 580], bevel: 4, jut: 32, lean: 22 },
  beach: { width: [130, 290], height: [34, 64], foot: [290, 450], bevel: 13, jut: 20, lean: 10 },
  slabs: { width: [60, 140], height: [44, 120], foot: [300, 530], bevel: 5, jut: 30, lean: 12 },
  grove: { width: [90, 190], height: [70, 130], foot: [300, 470], bevel: 18, jut: 26, lean: 16 },
};
