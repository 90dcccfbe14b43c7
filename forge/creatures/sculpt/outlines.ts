// Flat outlines of about radius 1, for emblems painted on the skin and for plates.
import { TAU } from '../../../src/game/core/numbers';
import { spread, type V2 } from './vector';

/** A closed outline from its radius at each share of a turn, starting at the top. */
export function polar(count: number, radius: (turn: number) => number): V2[] {
  return Array.from({ length: count }, (_, index) => {
    const turn = index / count;
    return [Math.sin(turn * TAU) * radius(turn), Math.cos(turn * TAU) * radius(turn)];
  });
}

export function star(points: number, inner = 0.45): V2[] {
  return polar(points * 2, (turn) => (Math.round(turn * points * 2) % 2 ? inner : 1));
}

export const DISC = polar(16, () => 1);
export const SPARKLE = star(4, 0.36);
export const DIAMOND: V2[] = [
  [0, 1],
  [0.62, 0],
  [0, -1],
  [-0.62, 0],
];
export const CHEVRON: V2[] = [
  [0, -0.7],
  [1, 0.3],
  [0.9, 0.75],
  [0, 0],
  [-0.9, 0.75],
  [-1, 0.3],
];
export const BOLT: V2[] = [
  [0.55, 1],
  [0.2, 0.22],
  [0.65, 0.22],
  [-0.45, -1],
  [-0.12, -0.2],
  [-0.6, -0.2],
  [-0.1, 1],
];
export const DROP: V2[] = [
  [0, 1],
  ...spread(9, 1, TAU - 1).map((angle): V2 => [Math.sin(angle) * 0.6, Math.cos(angle) * 0.6 - 0.35]),
];
export const CRESCENT: V2[] = [
  ...spread(10, 0.7, TAU - 0.7).map((angle): V2 => [Math.sin(angle), Math.cos(angle)]),
  ...spread(8, TAU - 1.2, 1.2).map((angle): V2 => [Math.sin(angle) * 0.68, Math.cos(angle) * 0.68 + 0.32]),
];
