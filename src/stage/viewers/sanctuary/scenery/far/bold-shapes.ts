// What the landmarks have in common: few large shapes in two tones, which are still clear when they are thumbnail-sized.
import { type Color, IcosahedronGeometry, type Matrix4, Vector3 } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, smoothstep, TAU } from '../../../../../game/core/numbers';
import type { Colourer, Corner, MeshBuilder, SurfacePoint } from '../../../../kit3d/props/mesh/mesh-builder';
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

interface PaintedTones extends Tones {
  middle: Color;
}

/** Painted light falls from the upper left, towards the eye. */
const PAINTED_LIGHT = new Vector3(-0.5, 0.72, 0.48).normalize();
const BRUSH = { frequency: 2.6, seed: 5, strength: 0.34 };

/** The two edges of a band at one place along it. */
export type Rung = readonly [Corner, Corner];

/** Light above and dark beneath, with a soft border. */
export function shaded({ shade, light }: Tones, glow = 0): Colourer {
  return ({ n }, colour) => {
    blend(colour, shade, light, upward(n) ** 1.5);
    return glow;
  };
}

/** How much painted light a surface gets, from 0 to 1: not quite evenly, as a brush leaves it. */
export function paintedLight({ p, n }: SurfacePoint): number {
  const { frequency, seed, strength } = BRUSH;
  const brush = fbm3(p.x * frequency, p.y * frequency, p.z * frequency, seed, 2) - 0.5;
  return clamp01(0.5 + 0.5 * n.dot(PAINTED_LIGHT) + strength * brush);
}

/** Three clear tones with soft borders. */
export function paint(colour: Color, { shade, middle, light }: PaintedTones, lit: number): void {
  blend(colour, shade, middle, smoothstep(0.2, 0.5, lit)).lerp(light, smoothstep(0.62, 0.88, lit));
}

export function addBall(builder: MeshBuilder, ball: Ball, tones: Tones): void {
  builder.add(smoothSphere(1), ballPlace(ball), shaded(tones));
}

/** Rubble at a figure's foot, which hides where it meets the ground. */
export function addStone(builder: MeshBuilder, { at, size }: Ball, tones: Tones): void {
  const place = placed(at, [at[0], TAU * at[2], 0], [size, 0.8 * size, size]);
  builder.add(new IcosahedronGeometry(1, 0), place, shaded(tones), { flat: true });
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
