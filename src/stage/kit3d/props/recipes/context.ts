// What every recipe works with, and how it thins itself out when triangles are short.
import type { Vector3 } from 'three';
import { times } from '../../../../game/core/numbers';
import type { Colourer, MeshBuilder } from '../mesh/mesh-builder';
import type { PropRandom } from '../mesh/prop-random';
import { smoothSphere } from '../mesh/shapes';
import { placed, type Triple, UPRIGHT } from '../mesh/space';
import type { PropPalette } from '../paint/palette';

export interface PropBuildContext {
  builder: MeshBuilder;
  palette: PropPalette;
  /** Draws the structure. A part is drawn before it is left out, so that the others keep their places. */
  rng: PropRandom;
  /** Draws the scattered details, whose number changes with the density. */
  rd: PropRandom;
  /** Density, above 0 and at most 1. */
  d: number;
  lod: number;
  variant: number;
}

export type Recipe = (context: PropBuildContext) => void;

/** Where a group of parts stands within its prop. */
export interface Spot {
  x?: number;
  z?: number;
  scale?: number;
}

export function detailLevel({ d }: PropBuildContext, level: number): number {
  return Math.max(d < 0.5 ? 0 : 1, Math.round(level * d));
}

export function segCount({ d }: PropBuildContext, count: number, least = 3): number {
  return Math.max(least, Math.round(count * d));
}

export function dropItem({ d }: PropBuildContext, item: number, count: number): boolean {
  return item >= Math.max(1, Math.ceil(count * Math.min(1, 1.25 * d)));
}

export function scatterCount({ d }: PropBuildContext, count: number): number {
  return Math.max(count > 0 && d >= 0.4 ? 1 : 0, Math.round(count * d * d));
}

/** Adds `count` details, or as many of them as the density allows. */
export function scatter(context: PropBuildContext, count: number, addOne: (item: number) => void): void {
  times(scatterCount(context, count), addOne);
}

export function standAt(
  { builder }: PropBuildContext,
  { x = 0, z = 0, scale = 1 }: Spot,
  build: () => void,
): void {
  builder.within(placed([x, 0, z], UPRIGHT, scale), build);
}

/** A berry, a bud, a nut or a shelf fungus. */
export function addBall(
  { builder }: PropBuildContext,
  ball: { at: Vector3; size: Triple | number; turn?: Triple; paint: Colourer; sway?: number },
): void {
  builder.add(smoothSphere(0), placed(ball.at, ball.turn, ball.size), ball.paint, { sway: ball.sway });
}
