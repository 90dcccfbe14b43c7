// The tilted camera without perspective. One world unit is one pixel across, and the cosine of the tilt downwards.

import type { OrthographicCamera } from 'three';
import { setFields } from '../../../game/core/records';
import type { Spot } from '../../../game/meta/world/field';
import { TILT } from '../protocol/explore-art';

const DISTANCE = 3000;

export function aimCamera(camera: OrthographicCamera, { x, y }: Spot, width: number, height: number): void {
  setFields(camera, {
    left: -width / 2,
    right: width / 2,
    top: height / 2,
    bottom: -height / 2,
    near: 1,
    far: 20_000,
  });
  camera.position.set(x, DISTANCE * Math.cos(TILT), y + DISTANCE * Math.sin(TILT));
  camera.up.set(0, Math.sin(TILT), -Math.cos(TILT));
  camera.lookAt(x, 0, y);
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
}
