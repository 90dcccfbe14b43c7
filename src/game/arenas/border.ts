// The wavy edge of a showdown arena. The simulation clamps to it and the scene shapes its rim by it.

import { sin } from '../core/exact-math';
import { clamp } from '../core/numbers';
import type { BoundaryBounds, Point } from './types';

export const EDGE_SEEDS = { top: 0, right: 1000, bottom: 2000, left: 3000 } as const;
/** No dent or bulge of the border is deeper than this. */
export const BORDER_AMPLITUDE = 32;

const KNOT_SPACING = 40;

/** Knot offsets by edge length and seed: fighters ask on every step, and a sine is dear. */
const knotsByLength = new Map<number, Map<number, Float64Array>>();

export function boundaryBoundsAt(
  W: number,
  H: number,
  x: number,
  y: number,
  into: BoundaryBounds = { loX: 0, hiX: 0, loY: 0, hiY: 0 },
): BoundaryBounds {
  into.loX = -edgeOffset(y, EDGE_SEEDS.left, H);
  into.hiX = W + edgeOffset(y, EDGE_SEEDS.right, H);
  into.loY = -edgeOffset(x, EDGE_SEEDS.top, W);
  into.hiY = H + edgeOffset(x, EDGE_SEEDS.bottom, W);
  return into;
}

/** How far outwards the border lies at a position along an edge. */
export function edgeOffset(position: number, seed: number, length: number): number {
  const knots = knotsOf(seed, length);
  const segments = knots.length - 1;
  const t = clamp(position, 0, length);
  const index = clamp(Math.floor((t / length) * segments), 0, segments - 1);
  const from = (index / segments) * length;
  const to = ((index + 1) / segments) * length;
  const atFrom = knots[index] ?? 0;
  const atTo = knots[index + 1] ?? 0;
  return to > from ? atFrom + ((atTo - atFrom) * (t - from)) / (to - from) : 0;
}

/** The whole border, clockwise from the top left corner. */
export function boundaryPolygon(W: number, H: number): Point[] {
  return [
    ...knotPositions(W).map((x) => ({ x, y: -edgeOffset(x, EDGE_SEEDS.top, W) })),
    ...knotPositions(H).map((y) => ({ x: W + edgeOffset(y, EDGE_SEEDS.right, H), y })),
    ...knotPositions(W)
      .reverse()
      .map((x) => ({ x, y: H + edgeOffset(x, EDGE_SEEDS.bottom, W) })),
    ...knotPositions(H)
      .reverse()
      .map((y) => ({ x: -edgeOffset(y, EDGE_SEEDS.left, H), y })),
  ];
}

export function hashNoise(value: number): number {
  const wave = sin(value * 12.9898 + value * 78.233) * 43758.5453;
  return wave - Math.floor(wave);
}

function knotPositions(length: number): number[] {
  const segments = Math.max(2, Math.round(length / KNOT_SPACING));
  return Array.from({ length: segments + 1 }, (_, index) => (index / segments) * length);
}

function knotsOf(seed: number, length: number): Float64Array {
  let bySeed = knotsByLength.get(length);
  if (!bySeed) {
    bySeed = new Map();
    knotsByLength.set(length, bySeed);
  }
  let knots = bySeed.get(seed);
  if (!knots) {
    knots = Float64Array.from(
      knotPositions(length),
      (at) => (hashNoise(at * 0.05 + seed) * 2 - 1) * BORDER_AMPLITUDE,
    );
    bySeed.set(seed, knots);
  }
  return knots;
}
