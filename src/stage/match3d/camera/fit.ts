// How far back the camera must stand for a rectangle of ground to fit the screen.
import { MathUtils } from 'three';

interface Lens {
  pitchDeg: number;
  yaw: number;
  fovDeg: number;
  aspect: number;
}

const SEARCH = { nearest: 80, farthest: 40_000, rounds: 40, margin: 0.97 } as const;
const BEHIND_CAMERA = 9;
const SMALLEST_DEPTH = 0.001;

/** The rectangle is turned with the camera and centred (offsetX, offsetZ) from the point the camera looks at. */
export function fitDistance(
  lens: Lens,
  width: number,
  height: number,
  offsetX: number,
  offsetZ: number,
  margin: number = SEARCH.margin,
): number {
  const pitch = MathUtils.degToRad(lens.pitchDeg);
  const sinPitch = Math.sin(pitch);
  const cosPitch = Math.cos(pitch);
  const halfLens = Math.tan(MathUtils.degToRad(lens.fovDeg) / 2);
  // In the camera's own ground axes the rectangle is upright, so only its near and far edges need testing.
  const sideways = Math.abs(offsetX * Math.cos(lens.yaw) - offsetZ * Math.sin(lens.yaw)) + width / 2;
  const ahead = -offsetX * Math.sin(lens.yaw) - offsetZ * Math.cos(lens.yaw);

  const edgeExtent = (distance: number, forward: number) => {
    const depth = distance + forward * cosPitch;
    if (depth <= SMALLEST_DEPTH) return BEHIND_CAMERA;
    return Math.max(sideways / lens.aspect, Math.abs(forward * sinPitch)) / (depth * halfLens);
  };

  let near: number = SEARCH.nearest;
  let far: number = SEARCH.farthest;
  for (let round = 0; round < SEARCH.rounds; round++) {
    const distance = (near + far) / 2;
    const extent = Math.max(
      edgeExtent(distance, ahead - height / 2),
      edgeExtent(distance, ahead + height / 2),
    );
    if (extent > margin) near = distance;
    else far = distance;
  }
  return far;
}
