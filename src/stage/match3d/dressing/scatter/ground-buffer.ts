// The translucent layer over the floor as plain vertex lists: floor shapes and motes, drawn in one call.
import { BufferGeometry, type Color, Float32BufferAttribute } from 'three';
import type { GroundPoint } from '../../../kit3d/geometry';

export interface GroundVertex extends GroundPoint {
  alpha: number;
}

/** Phase, mode x 10 + speed, lateral reach, vertical reach. */
export type Motion = readonly [number, number, number, number];

const SHAPE_HEIGHT = 0.95;
const AT_REST: Motion = [0, 0, 0, 0];

export class GroundBuffer {
  /** Positions, colours with alpha, and motions. */
  readonly p: number[] = [];
  readonly c: number[] = [];
  readonly m: number[] = [];

  /** It faces up, whatever the order of its corners. */
  triangle(color: Color, corners: readonly GroundVertex[], height = SHAPE_HEIGHT, motion = AT_REST): void {
    const [first, second, third] = corners;
    const across = (second.x - first.x) * (third.y - first.y) - (second.y - first.y) * (third.x - first.x);
    for (const { x, y, alpha } of across > 0 ? [first, third, second] : corners) {
      this.p.push(x, height, y);
      this.c.push(color.r, color.g, color.b, alpha);
      this.m.push(...motion);
    }
  }

  /** The band from the edge `a`-`b` to the edge `nextA`-`nextB`. */
  band(color: Color, a: GroundVertex, b: GroundVertex, nextA: GroundVertex, nextB: GroundVertex): void {
    this.triangle(color, [a, b, nextA]);
    this.triangle(color, [nextA, b, nextB]);
  }

  /** Scales the alpha of all that is written so far. */
  fade(factor: number): void {
    for (let at = 3; at < this.c.length; at += 4) this.c[at] *= factor;
  }

  toGeometry(): BufferGeometry {
    return new BufferGeometry()
      .setAttribute('position', new Float32BufferAttribute(this.p, 3))
      .setAttribute('color', new Float32BufferAttribute(this.c, 4))
      .setAttribute('aM', new Float32BufferAttribute(this.m, 4));
  }
}

export function withAlpha({ x, y }: GroundPoint, alpha: number): GroundVertex {
  return { x, y, alpha };
}
