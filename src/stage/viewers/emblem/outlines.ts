// Flat outlines, and how they become bodies. One unit is the radius of a round emblem, which faces +z.

import {
  type BufferGeometry,
  ExtrudeGeometry,
  Float32BufferAttribute,
  Path,
  QuadraticBezierCurve,
  Shape,
  Vector2,
} from 'three';
import { mergeGeometries, toCreasedNormals } from 'three/addons/utils/BufferGeometryUtils.js';
import { TAU, times } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';

/**
 * Provides the steps from a list of points to a finished body. Outlines are plain arrays of
 * vectors that can be rounded, scaled or pierced before extrudeShape gives them depth. The helpers
 * after it work on finished geometry: joining, bending, mirroring, or setting copies around an
 * outline. Outline helpers return new points, whereas bent changes the body it is given.
 */
export type Point = readonly [x: number, y: number];
export type Outline = Vector2[];

export const UP = Math.PI / 2;
/**
 * In radians, about 29 degrees: faces meeting at a smaller angle are shaded as one smooth surface,
 * sharper edges stay hard.
 */
const CREASE = 0.5;

export const outlineOf = (points: readonly Point[]): Outline => points.map(([x, y]) => new Vector2(x, y));

/**
 * Runs counter-clockwise from the top without repeating the first point; 180 points are 2 degrees
 * apart.
 */
export function radialOutline(radiusAt: (angle: number) => number, count = 180): Outline {
  return times(count, (index) => {
    const angle = UP + (index / count) * TAU;
    return new Vector2(Math.cos(angle), Math.sin(angle)).multiplyScalar(radiusAt(angle));
  });
}

export function roundedOutline(corners: Outline, radius: number, segments = 10): Outline {
  return corners.flatMap((corner, index) => {
    const towards = (neighbour: Vector2) => {
      const edge = neighbour.clone().sub(corner);
      // Each curve takes less than half of an edge, so neighbouring curves cannot overlap. On an
      // edge of 0.1, a radius of 0.3 is cut to 0.048.
      return edge.setLength(Math.min(radius, 0.48 * edge.length())).add(corner);
    };
    // Adding length - 1 steps back by one without a negative index.
    const [before, after] = [corners.length - 1, 1].map((step) => corners[(index + step) % corners.length]);
    return new QuadraticBezierCurve(towards(before), corner, towards(after)).getPoints(segments);
  });
}

export function scaleOutline(outline: Outline, scale: number): Outline {
  return outline.map((point) => point.clone().multiplyScalar(scale));
}

export function shapeWithHole(outer: Outline, inner: Outline): Shape {
  return setFields(new Shape(outer), { holes: [new Path(inner.toReversed())] });
}

/**
 * The bevels add to the depth: 0.05 with a bevel of 0.03 runs from -0.03 to 0.08. The negative
 * offset makes the body only half a bevel wider than its outline.
 */
export function extrudeShape(
  shape: Shape | Outline,
  depth: number,
  bevel = 0.03,
  z = 0,
  bevelSegments = 5,
): BufferGeometry {
  const body = new ExtrudeGeometry(shape instanceof Shape ? shape : new Shape(shape), {
    depth,
    bevelSize: bevel,
    bevelThickness: bevel,
    bevelOffset: -bevel / 2,
    bevelSegments,
    curveSegments: 6,
  });
  return toCreasedNormals(body, CREASE).translate(0, 0, z);
}

/** One geometry, so that a part costs one draw. */
export function mergeParts(parts: readonly BufferGeometry[]): BufferGeometry {
  // Merging fails unless all parts lack an index and have the same attributes. Parts without uv,
  // such as facets, therefore get zeros, written onto the given part if it had no index.
  const loose = parts.map((part) => (part.index ? part.toNonIndexed() : part));
  for (const part of loose) {
    const { position, uv } = part.attributes;
    if (!uv) part.setAttribute('uv', new Float32BufferAttribute(position.count * 2, 2));
  }
  return mergeGeometries(loose);
}

/** Moves every vertex, and shades the result anew. */
export function bent(
  body: BufferGeometry,
  move: (x: number, y: number, z: number) => [number, number, number],
): BufferGeometry {
  const { position } = body.attributes;
  for (let index = 0; index < position.count; index++)
    position.setXYZ(index, ...move(position.getX(index), position.getY(index), position.getZ(index)));
  body.computeVertexNormals();
  return body;
}

/** The body and its mirror image. */
export function mirrorPair(given: BufferGeometry, dx = 0, dy = 0): BufferGeometry[] {
  // Merging a single part yields an unindexed copy, so the given body stays untouched and every
  // three vertices are one triangle. The shift comes before mirroring, so the left body moves by
  // -dx.
  const right = mergeParts([given]).translate(dx, dy, 0);
  const left = right.clone().scale(-1, 1, 1);
  // Mirroring turns the triangles inside out: two corners of each change places.
  for (const { array, itemSize, count } of Object.values(left.attributes)) {
    for (let vertex = 0; vertex < count; vertex += 3) {
      const [second, third] = [(vertex + 1) * itemSize, (vertex + 2) * itemSize];
      // A copy, because the next line overwrites these values.
      const held = array.slice(second, third);
      array.copyWithin(second, third, third + itemSize);
      array.set(held, third);
    }
  }
  return [right, left];
}

export function aroundOutline(
  outline: Outline,
  count: number,
  z: number,
  make: () => BufferGeometry,
): BufferGeometry[] {
  return times(count, (index) => {
    // Spaced by index, not by length: with 8 pieces on 180 points, piece 3 sits at point 67. Each
    // piece is turned so that its own up points away from the centre.
    const { x, y } = outline[Math.floor((index * outline.length) / count)];
    return make()
      .rotateZ(Math.atan2(y, x) - UP)
      .translate(x, y, z);
  });
}
