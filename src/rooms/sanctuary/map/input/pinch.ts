// Two fingers zoom: the land that was between them stays between them.
import { distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import type { Camera } from '../camera';
import { type Anchor, anchorAt, zoomAround } from '../view3d/stands';

/**
 * Fixed when the pinch begins. Each later move is reckoned from this start and not from the move
 * before, so rounding does not add up.
 */
export interface Pinch {
  ids: readonly [number, number];
  startDistance: number;
  startScale: number;
  /** What lies between the fingers. */
  anchor: Anchor;
}

type Pointers = ReadonlyMap<number, Point>;

/** Of the first two fingers. */
export function pinchOf(camera: Camera, pointers: Pointers): Pinch | null {
  // A Map yields its entries in the order they were added, each as an id with its point.
  const [first, second] = pointers;
  if (!first || !second) return null;
  return {
    ids: [first[0], second[0]],
    startDistance: Math.max(1, distance(first[1], second[1])),
    startScale: camera.scale,
    anchor: anchorAt(camera, between(first[1], second[1])),
  };
}

export function pinchTo(
  camera: Camera,
  { ids, startDistance, startScale, anchor }: Pinch,
  pointers: Pointers,
): void {
  // Looked up by id, so a third finger changes nothing, and a lifted one stops the zoom.
  const [first, second] = ids.map((id) => pointers.get(id));
  if (!first || !second) return;
  // Fingers that start 100 px apart and are now 150 apart give 1.5 times startScale. The minimum
  // of 1 in startDistance rules out a division by zero.
  const scale = (startScale * distance(first, second)) / startDistance;
  zoomAround(camera, scale, anchor, between(first, second));
}

function between(first: Point, second: Point): Point {
  return { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2 };
}
