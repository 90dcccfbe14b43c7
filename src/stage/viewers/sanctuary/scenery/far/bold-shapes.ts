// What the landmarks have in common: few large shapes in two tones, which are still clear when they are thumbnail-sized.
import type { Color, Matrix4 } from 'three';
import { TAU } from '../../../../../game/core/numbers';
import type { Colourer, Corner, MeshBuilder } from '../../../../kit3d/props/mesh/mesh-builder';
import { smoothSphere } from '../../../../kit3d/props/mesh/shapes';
import { placed, type Triple } from '../../../../kit3d/props/mesh/space';
import { blend, upward } from '../pieces/context';

export interface Ball {
  at: Triple;
  size: number;
}

interface Tones {
  shade: Color;
  light: Color;
}

/** The two edges of a band at one place along it. */
export type Rung = readonly [Corner, Corner];

/** Light above and dark beneath, with a soft border. */
export function shaded({ shade, light }: Tones, glow = 0): Colourer {
  return ({ n }, colour) => {
    blend(colour, shade, light, upward(n) ** 1.5);
    return glow;
  };
}

export function addBall(builder: MeshBuilder, ball: Ball, tones: Tones): void {
  builder.add(smoothSphere(1), ballPlace(ball), shaded(tones));
}

/** Where a ball, or what covers it, belongs. */
export function ballPlace({ at, size }: Ball): Matrix4 {
  return placed(at, [0, TAU * at[0], 0], [size, 0.8 * size, size]);
}

/** A band that looks along `facing`. */
export function addBand(builder: MeshBuilder, rungs: readonly Rung[], facing: Corner['at']): void {
  for (let next = 1; next < rungs.length; next++) {
    const [[a, b], [c, d]] = [rungs[next - 1], rungs[next]];
    builder.triF(a, b, c, facing);
    builder.triF(b, d, c, facing);
  }
}
