// The camera looks down from so high that an upright creature would show little but its back. In a fight each leans away
// from the camera, and shows face and legs as if seen from lower down. Its feet stay in their place.
import { Group, Matrix4, type Vector3 } from 'three';

/** How far back it leans for each unit of height. */
export const LEAN = 0.42;

/** One for all: there is one camera. */
const lean = new Matrix4();

export function leanAwayFromCamera(yaw: number): void {
  const [back, up] = [-LEAN, 1];
  lean.set(1, back * Math.sin(yaw), 0, 0, 0, up, 0, 0, 0, back * Math.cos(yaw), 1, 0, 0, 0, 0, 1);
}

/** Moves a point of an upright creature, seen from its feet, to where it is drawn. */
export function leant(point: Vector3): Vector3 {
  return point.applyMatrix4(lean);
}

export class LeaningGroup extends Group {
  override updateMatrix(): void {
    super.updateMatrix();
    this.matrix.multiply(lean);
  }
}

leanAwayFromCamera(0);
