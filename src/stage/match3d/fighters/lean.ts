// The camera looks down from so high that an upright creature would show little but its back. In a fight each leans away
// from the camera, and shows face and legs as if seen from lower down. Its feet stay in their place. Beside the middle of
// the screen it is also shorn by what the lens would tip and twist it outward, and so stands straight everywhere.
// In a wide view it is drawn a little larger than life.
import { type Camera, Group, Matrix4, Vector3 } from 'three';
import { smoothstep } from '../../../game/core/numbers';

/** How far back it leans for each unit of height. */
export const LEAN = 0.42;
/** By the CSS pixels that an arena unit takes in the middle of the screen. */
const LARGER = { most: 0.13, until: 0.6, below: 1.05 } as const;

const [EAST, UP, SOUTH] = [new Vector3(1, 0, 0), new Vector3(0, 1, 0), new Vector3(0, 0, 1)];

/** There is one camera: where it stands and looks, and the ground's directions as it sees them. */
const eye = new Vector3(0, 1e4, 1e4);
const sight = new Vector3(0, -1, -1).normalize();
const back = new Vector3(0, 0, 1);
const right = new Vector3(1, 0, 0);
let size = 1;

const lean = new Matrix4();
const above = new Vector3();
const nearer = new Vector3();
const scratch = new Vector3();
const drawnSize = new Vector3();

/** How much who faces this way over the ground turns its back to the camera, 1 at most, and how far it faces right. */
export function seenFacing(angle: number): { away: number; right: number } {
  const [x, z] = [Math.cos(angle), Math.sin(angle)];
  return { away: -(x * back.x + z * back.z), right: x * right.x + z * right.z };
}

/** How much larger than life all are drawn. */
export function drawnGrowth(): number {
  return size;
}

export function leanAwayFrom(camera: Camera): void {
  eye.setFromMatrixPosition(camera.matrixWorld);
  camera.getWorldDirection(sight);
  back.set(-sight.x, 0, -sight.z).normalize();
  right.crossVectors(UP, back);
  const unitPixels = (window.innerHeight * camera.projectionMatrix.elements[5] * -sight.y) / (2 * eye.y);
  size = 1 + LARGER.most * (1 - smoothstep(LARGER.until, LARGER.below, unitPixels));
}

/** Moves a point of an upright creature, seen from its feet at `place`, to where it is drawn. */
export function leant(point: Vector3, place: Vector3): Vector3 {
  return point.applyMatrix4(leanAt(place));
}

/** Leans whatever stands at its parent's place. */
export class LeaningGroup extends Group {
  override updateMatrix(): void {
    super.updateMatrix();
    this.matrix.multiply(leanAt(this.parent?.position ?? this.position));
  }
}

function leanAt(place: Vector3): Matrix4 {
  const toPlace = scratch.subVectors(place, eye);
  const aside = toPlace.dot(right) / toPlace.dot(sight);
  above.copy(UP).addScaledVector(back, -LEAN);
  for (const axis of [above, nearer.copy(SOUTH)]) axis.addScaledVector(right, aside * axis.dot(sight));
  return lean.makeBasis(EAST, above, nearer).scale(drawnSize.setScalar(size));
}
