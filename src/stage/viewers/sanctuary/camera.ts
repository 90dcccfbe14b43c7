// The view's camera stands over the same map point as the 2D map, at the same zoom, so both agree on every pixel.

import { type OrthographicCamera, Vector3 } from 'three';
import { setFields } from '../../../game/core/records';
import type { SanctuaryCamera } from '../protocol/sanctuary';
import { splitStretch } from '../protocol/sanctuary-height';
import { CAMERA_TILT, DEPTH_SCALE } from './shared';

/** So far that an upright phone, which sees all islands and much sky, sees no end of the clouds. */
const DISTANCE = 14_000;

export type MapPlace = Pick<SanctuaryCamera, 'cx' | 'cy' | 's' | 'stretch'>;

/** `width` and `height` are the canvas's, in CSS pixels. */
export function aimCamera(
  camera: OrthographicCamera,
  { cx, cy, s, stretch = 1 }: MapPlace,
  width: number,
  height: number,
): void {
  const { lift, taller } = splitStretch(stretch);
  const [halfWidth, halfHeight] = [width / (2 * s), height / (2 * s * taller)];
  setFields(camera, { left: -halfWidth, right: halfWidth, top: halfHeight, bottom: -halfHeight });
  setFields(camera, { near: 1, far: 2 * DISTANCE });
  const middle = new Vector3(cx, 0, cy * DEPTH_SCALE);
  const tilt = Math.acos(lift * Math.cos(CAMERA_TILT));
  camera.up.set(0, Math.sin(tilt), -Math.cos(tilt));
  camera.position.set(0, Math.cos(tilt), Math.sin(tilt)).multiplyScalar(DISTANCE).add(middle);
  camera.lookAt(middle);
  camera.updateProjectionMatrix();
  camera.updateMatrixWorld();
}
