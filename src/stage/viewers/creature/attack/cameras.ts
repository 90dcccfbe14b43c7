// The preview draws two scenes into one picture: the creature in the viewer's units, facing +z, and the
// effects in the simulation's, where it attacks along +x. These are the two cameras that show the same view.

import { MathUtils, PerspectiveCamera, Quaternion, Vector3 } from 'three';
import { clamp, lerp } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import type { Point } from '../../../../game/sim';

interface AttackExtent {
  aspect: number;
  fov: number;
  /** The creature's height in the viewer. */
  heightV: number;
  /** Viewer units in one unit of the simulation. */
  u: number;
  fwd: number;
  lat: number;
}

const YAW = { least: 0.26, most: 0.95, perNarrowness: 0.9 };
const PITCH = { upright: 0.5, wide: 0.38, uprightBelow: 0.9 };
/** In heights of the creature. */
const ROOM = { behind: 0.8, ahead: 0.75, tall: 1.5, aim: 0.4 };
const SLACK = { length: 1.08, width: 1.1 };
/** The entries of a projection that hold its zoom and its lens shift. */
const LENS_ENTRIES = [0, 5, 8, 9];
const INTO_SIMULATION = new Quaternion().setFromAxisAngle(new Vector3(0, 1, 0), Math.PI / 2);

/** A side view that takes in the attacker and all that the attack reaches. */
function frameAttack({ aspect, fov, heightV, u, fwd, lat }: AttackExtent) {
  const halfView = Math.tan(MathUtils.degToRad(fov / 2));
  const yaw = clamp(YAW.least + (1 - aspect) * YAW.perNarrowness, YAW.least, YAW.most);
  const pitch = aspect < PITCH.uprightBelow ? PITCH.upright : PITCH.wide;
  const [front, back, across] = [fwd * u + ROOM.ahead * heightV, ROOM.behind * heightV, 2 * lat * u];
  const length = (front + back) * SLACK.length;
  const width = length * Math.cos(yaw) + across * Math.sin(yaw);
  const height = ROOM.tall * heightV + (length * Math.sin(yaw) + across * Math.cos(yaw)) * Math.sin(pitch);
  const D = Math.max((width * SLACK.width) / aspect, height) / 2 / halfView;
  const target = new Vector3(0, ROOM.aim * heightV, (front - back) / 2);
  const pos = new Vector3().setFromSphericalCoords(D, Math.PI / 2 - pitch, yaw - Math.PI / 2).add(target);
  return { target, pos, D };
}

export class PreviewCameras {
  readonly view = new PerspectiveCamera();
  readonly effects = new PerspectiveCamera();

  /** `blend` leads from the viewer's own camera, 0, to the side view, 1. */
  place(home: PerspectiveCamera, extent: AttackExtent, blend: number, attacker: Point): void {
    const { view, effects } = this;
    const { aspect, fov, u } = extent;
    const { target, pos, D } = frameAttack(extent);
    view.position.copy(pos);
    view.lookAt(target);
    view.position.lerp(home.position, 1 - blend);
    view.quaternion.slerp(home.quaternion, 1 - blend);

    effects.position.copy(view.position).divideScalar(u).applyQuaternion(INTO_SIMULATION);
    effects.position.x += attacker.x;
    effects.position.z += attacker.y;
    effects.quaternion.multiplyQuaternions(INTO_SIMULATION, view.quaternion);

    const far = Math.max(home.far, 4 * D);
    setLens(setFields(view, { fov, aspect, near: home.near, far }), home, blend);
    setLens(setFields(effects, { fov, aspect, near: home.near / u, far: far / u }), home, blend);
  }
}

/** The viewer's camera is zoomed and shifted onto the art, so the lens has to glide too, or the picture would jump. */
function setLens(camera: PerspectiveCamera, home: PerspectiveCamera, blend: number): void {
  camera.updateProjectionMatrix();
  const { elements } = camera.projectionMatrix;
  for (const entry of LENS_ENTRIES)
    elements[entry] = lerp(home.projectionMatrix.elements[entry], elements[entry], blend);
  camera.projectionMatrixInverse.copy(camera.projectionMatrix).invert();
  camera.updateMatrixWorld();
}
