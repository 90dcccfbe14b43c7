// The quad on which ground marks are painted by their shaders.
import { PlaneGeometry } from 'three';

/** A new 2 x 2 square lying on the floor, so that its scale is a radius. */
export function floorSquare(): PlaneGeometry {
  return new PlaneGeometry(2, 2).rotateX(-Math.PI / 2);
}
