// What chests are joined from: planks, lids, fittings. Every piece is given the place of its middle.
import {
  type BufferGeometry,
  CircleGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  Shape,
  SphereGeometry,
  TorusGeometry,
  Vector2,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import { TAU, times } from '../../src/game/core/numbers';
import {
  extrudeShape,
  mergeParts,
  outlineOf,
  type Point,
  roundedOutline,
  UP,
} from '../../src/stage/viewers/emblem/outlines';

export type Place = readonly [x: number, y: number, z: number];

const HALF_DEPTH = 0.62;
/** Lids seen from the side: depth, and height above the rim. */
export const HIP: readonly Point[] = [
  [-HALF_DEPTH, 0],
  [HALF_DEPTH, 0],
  [0.63, 0.14],
  [0.42, 0.42],
  [-0.42, 0.42],
  [-0.63, 0.14],
];
export const ARCH: readonly Point[] = times(25, (index) => {
  const angle = (index / 24) * Math.PI;
  return [HALF_DEPTH * Math.cos(angle), 0.12 + 0.56 * Math.sin(angle) ** 0.9];
});

export function block([width, height, depth]: Place, at: Place, radius = 0.035): BufferGeometry {
  return new RoundedBoxGeometry(width, height, depth, 3, radius).translate(...at);
}

/** The part of a lid that is `width` wide; `size` makes a band of it that lies on the lid. */
export function tunnel(
  side: readonly Point[],
  width: number,
  size: number,
  x: number,
  y: number,
  rise = 1,
): BufferGeometry {
  const bevel = 0.025;
  const outline = outlineOf(side.map(([depth, height]): Point => [depth * size, height * size * rise]));
  return extrudeShape(roundedOutline(outline, 0.05, 3), width - 2 * bevel, bevel)
    .rotateY(UP)
    .translate(x - width / 2 + bevel, y, 0);
}

/** A shield on the front. */
export function plate(halfWidth: number, height: number, at: Place): BufferGeometry {
  const [top, waist] = [height / 2, -height / 6];
  const outline = outlineOf([
    [-halfWidth, waist],
    [0, -top],
    [halfWidth, waist],
    [halfWidth, top],
    [-halfWidth, top],
  ]);
  return extrudeShape(roundedOutline(outline, 0.07, 5), 0.07, 0.025).translate(...at);
}

export function burstPlate(points: number, outer: number, inner: number, at: Place): BufferGeometry {
  const outline = times(2 * points, (index) => {
    const angle = UP + (index * TAU) / (2 * points);
    return new Vector2(Math.cos(angle), Math.sin(angle)).multiplyScalar(index % 2 ? inner : outer);
  });
  return extrudeShape(roundedOutline(outline, 0.03, 3), 0.07, 0.025).translate(...at);
}

export function rivet(at: Place, radius = 0.042): BufferGeometry {
  return new SphereGeometry(radius, 14, 10).translate(...at);
}

/** A ring on the side. */
export function handle(at: Place, radius: number): BufferGeometry {
  return new TorusGeometry(radius, 0.05, 10, 28).rotateY(0.5).translate(...at);
}

export function keyhole([x, y, z]: Place): Group {
  const slot = new Shape(
    outlineOf([
      [-0.022, 0],
      [-0.045, -0.14],
      [0.045, -0.14],
      [0.022, 0],
    ]),
  );
  const hole = mergeParts([new CircleGeometry(0.05, 20), extrudeShape(slot, 0.001, 0)]);
  return new Group().add(new Mesh(hole.translate(x, y, z), new MeshBasicMaterial({ color: '#1c1017' })));
}
