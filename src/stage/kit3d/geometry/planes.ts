// The quad that flat art stands on.
import { PlaneGeometry } from 'three';

/** A new 1 x 1 upright plane whose bottom edge lies on the ground. The caller disposes it. */
export function billboardPlane(): PlaneGeometry {
  return new PlaneGeometry(1, 1).translate(0, 0.5, 0);
}
