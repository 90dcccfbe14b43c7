// A list of single triangles, each corner with its own colour and glow, turned by a point that lies behind them.
import { BufferGeometry, type Color, Float32BufferAttribute, Vector3 } from 'three';
import { TAU } from '../../../../../game/core/numbers';
import type { FormationPart } from '../../../../kit3d/geometry';

/**
 * Collects loose triangles and turns them into one geometry with position, colour and glow.
 * Callers give corners in whatever order suits them, and a point behind the face decides the
 * winding. Numbers are copied out at once, so corners and vectors can be shared between triangles
 * or changed afterwards.
 */
export interface Corner {
  at: Vector3;
  color: Color;
  glow?: number;
}

export class Facets {
  private readonly positions: number[] = [];
  private readonly colors: number[] = [];
  private readonly glows: number[] = [];

  get empty(): boolean {
    return this.glows.length === 0;
  }

  /** Faces away from `behind`, in whichever order the corners come. */
  tri(a: Corner, b: Corner, c: Corner, behind: Vector3): void {
    const facing = normalOf(a.at, b.at, c.at).dot(a.at.clone().sub(behind)) >= 0;
    for (const { at, color, glow = 0 } of facing ? [a, b, c] : [a, c, b]) {
      this.positions.push(at.x, at.y, at.z);
      this.colors.push(color.r, color.g, color.b);
      this.glows.push(glow);
    }
  }

  /** Seen from both sides. */
  sheet(a: Corner, b: Corner, c: Corner): void {
    const normal = normalOf(a.at, b.at, c.at);
    // The point behind lies one normal below the face and then one above it, so the second call
    // swaps the winding of the first.
    this.tri(a, b, c, a.at.clone().sub(normal));
    this.tri(a, b, c, a.at.clone().add(normal));
  }

  /** A four-sided pyramid, open below. */
  spike(
    base: Vector3,
    direction: Vector3,
    length: number,
    radius: number,
    baseColor: Color,
    tipColor: Color,
  ): void {
    const axis = direction.clone().normalize();
    const side = new Vector3(0, 1, 0).cross(axis);
    // A direction that is almost vertical leaves no usable cross product, so the x axis stands in
    // for it.
    if (side.lengthSq() < 0.0001) side.set(1, 0, 0);
    const corner = (index: number): Corner => ({
      at: side
        .clone()
        .setLength(radius)
        .applyAxisAngle(axis, (index / 4) * TAU + 0.6)
        .add(base),
      color: baseColor,
    });
    const along = (share: number) => base.clone().addScaledVector(axis, share * length);
    for (let index = 0; index < 4; index++)
      this.tri(corner(index), corner(index + 1), { at: along(1), color: tipColor }, along(0.25));
  }

  toGeo(): FormationPart {
    const geometry = new BufferGeometry()
      .setAttribute('position', new Float32BufferAttribute(this.positions, 3))
      .setAttribute('color', new Float32BufferAttribute(this.colors, 3))
      .setAttribute('aGlow', new Float32BufferAttribute(this.glows, 1));
    // No corner is shared between triangles, so the normals come out flat per face and the edges
    // stay hard.
    geometry.computeVertexNormals();
    return geometry;
  }
}

function normalOf(a: Vector3, b: Vector3, c: Vector3): Vector3 {
  return b.clone().sub(a).cross(c.clone().sub(a));
}
