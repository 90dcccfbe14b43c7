// Flat things with a cut outline: boards, signs and emblems.
import { type BufferGeometry, ExtrudeGeometry, Shape, Vector2 } from 'three';

/** Upright and facing +z, with its middle at z = 0. The outline runs counter-clockwise or clockwise. */
export function plate(
  outline: readonly (readonly [x: number, y: number])[],
  thickness: number,
  bevel: number,
): BufferGeometry {
  const solid = new ExtrudeGeometry(new Shape(outline.map(([x, y]) => new Vector2(x, y))), {
    depth: thickness - 2 * bevel,
    bevelThickness: bevel,
    bevelSize: bevel,
    bevelOffset: -bevel,
    bevelSegments: 1,
    curveSegments: 1,
  });
  return solid.translate(0, 0, bevel - thickness / 2);
}
