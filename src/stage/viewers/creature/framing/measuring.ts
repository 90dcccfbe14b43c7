// Small tools of the fits.
import { type Box3, type Camera, Vector3 } from 'three';
import { type ProjectedBounds, projectBounds } from '../../../kit3d/still-light';

/** The largest value between `least` and `most` that passes, found by halving; `least` when none does. */
export function largestPassing(
  least: number,
  most: number,
  steps: number,
  passes: (value: number) => boolean,
): number {
  let [good, bad] = [least, most];
  for (let step = 0; step < steps; step++) {
    const middle = (good + bad) / 2;
    if (passes(middle)) good = middle;
    else bad = middle;
  }
  return good;
}

export function projectBox(camera: Camera, box: Box3): ProjectedBounds {
  const { min, max } = box;
  const corners = [min.x, max.x].flatMap((x) =>
    [min.y, max.y].flatMap((y) => [min.z, max.z].map((z) => new Vector3(x, y, z))),
  );
  return projectBounds(camera, corners);
}
