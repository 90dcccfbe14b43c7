// How a creature is posed and framed for each kind of picture.
import { MathUtils, Vector3 } from 'three';
import { FLIPPED_ART } from '../../../src/stage/kit3d/models/tuning';
import {
  collectVertices,
  projectBounds,
  STILL,
  stillCamera,
  stillFraming,
} from '../../../src/stage/kit3d/still-light';
import type { View } from './painter';
import type { Subject } from './subject';

/** The figure catches the creature as it turns to look at the player; its feet stand on one line for all. */
const FIGURE = { clip: 'idle2', phase: 0.2, feet: 0.938 } as const;
/**
 * The fallen lie with their heads to the left and a little towards the viewer, in degrees. Whoever lies on its back shows
 * its face only from above; one that has sunk down where it stood keeps the still's own side.
 */
const FALLEN = {
  headTowardsViewer: 25,
  elevation: { onSide: 22, onBack: 42 },
  upright: 0.6,
  fill: 0.95,
} as const;
/** Side of a portrait in head radii. */
const PORTRAIT_SIDE = 5;

export function stillView(subject: Subject): View {
  subject.standForStill();
  const camera = stillCamera();
  return { camera, framing: stillFraming(projectBounds(camera, collectVertices(subject.scene))) };
}

export function figureView(subject: Subject, species: string): View {
  subject.standForStill();
  subject.pose(FIGURE.clip, FIGURE.phase);
  const camera = stillCamera();
  const bounds = projectBounds(camera, collectVertices(subject.scene));
  const framing = stillFraming(bounds, STILL.fill);
  return {
    camera,
    framing: { ...framing, oy: 1 - 2 * FIGURE.feet - bounds.y0 * framing.s },
    mirrored: FLIPPED_ART.has(species),
  };
}

export function fallenView(subject: Subject): View {
  subject.standForStill();
  subject.pose('die', 1);
  const crown = subject.bone('crown');
  const [top, face] = [new Vector3(0, 1, 0), new Vector3(0, 0, 1)].map((way) =>
    way.transformDirection(crown.matrixWorld),
  );
  if (top.y < FALLEN.upright) {
    const headLies = MathUtils.radToDeg(Math.atan2(top.x, top.z));
    subject.scene.rotation.y = MathUtils.degToRad(STILL.azimuth - 90 + FALLEN.headTowardsViewer - headLies);
    subject.scene.updateMatrixWorld(true);
  }
  const camera = stillCamera(STILL.azimuth, FALLEN.elevation[face.y > 0.5 ? 'onBack' : 'onSide']);
  return {
    camera,
    framing: stillFraming(projectBounds(camera, collectVertices(subject.scene)), FALLEN.fill, 0),
  };
}

export function portraitView(subject: Subject): View {
  const { camera } = stillView(subject);
  const crown = subject.bone('crown');
  const middle = crown.getWorldPosition(new Vector3());
  const corner = new Vector3(1, 1, 0)
    .applyQuaternion(camera.quaternion)
    .multiplyScalar((crown.getWorldScale(new Vector3()).x * PORTRAIT_SIDE) / 2);
  return {
    camera,
    framing: stillFraming(
      projectBounds(camera, [middle.clone().add(corner), middle.clone().sub(corner)]),
      1,
      0,
    ),
  };
}
