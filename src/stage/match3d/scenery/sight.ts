// Whether something stands in the line of sight from the camera to a fighter. Nothing here allocates per call.
import type { Vector3 } from 'three';
import { boundsOf, type Outline, pointInPoly } from '../../kit3d/geometry';

/** A ground outline raised between two heights. */
export interface Occluder {
  poly: Outline;
  y0: number;
  y1: number;
  minX: number;
  maxX: number;
  minZ: number;
  maxZ: number;
}

/** What lies further along the line than this is beside the fighter, not in front of it. */
const IN_FRONT = 0.985;
const crossings: number[] = [];
const ascending = (a: number, b: number) => a - b;

export function makeOccluder(poly: Outline, y0: number, y1: number): Occluder {
  const { minX, maxX, minY, maxY } = boundsOf(poly);
  return { poly, y0, y1, minX, maxX, minZ: minY, maxZ: maxY };
}

/** Tests the segment `from + s * along` for s in 0..`reach`. */
export function segmentHitsOccluder(
  occluder: Occluder,
  from: Vector3,
  along: Vector3,
  reach: number,
): boolean {
  if (!boxesMeet(occluder, from, along, reach)) return false;
  collectCrossings(occluder.poly, from, along, reach);
  for (let index = 1; index < crossings.length; index++) {
    const enter = crossings[index - 1];
    const leave = crossings[index];
    const middle = (enter + leave) / 2;
    if (
      leave - enter < 1e-9 ||
      !pointInPoly(from.x + along.x * middle, from.z + along.z * middle, occluder.poly)
    )
      continue;
    if (overlaps(from.y + along.y * enter, from.y + along.y * leave, occluder.y0, occluder.y1)) return true;
  }
  return false;
}

/** Whether a ball around `centre` cuts the line from the camera to the target, in front of the target. */
export function ballHides(camera: Vector3, target: Vector3, centre: Vector3, radius: number): boolean {
  const dx = target.x - camera.x;
  const dy = target.y - camera.y;
  const dz = target.z - camera.z;
  const offsetX = centre.x - camera.x;
  const offsetY = centre.y - camera.y;
  const offsetZ = centre.z - camera.z;
  const share = (offsetX * dx + offsetY * dy + offsetZ * dz) / (dx * dx + dy * dy + dz * dz);
  if (!(share > 0 && share < IN_FRONT)) return false;
  return (
    (offsetX - share * dx) ** 2 + (offsetY - share * dy) ** 2 + (offsetZ - share * dz) ** 2 < radius * radius
  );
}

function overlaps(a: number, b: number, low: number, high: number): boolean {
  return Math.max(a, b) >= low && Math.min(a, b) <= high;
}

function boxesMeet(occluder: Occluder, from: Vector3, along: Vector3, reach: number): boolean {
  return (
    overlaps(from.x, from.x + along.x * reach, occluder.minX, occluder.maxX) &&
    overlaps(from.z, from.z + along.z * reach, occluder.minZ, occluder.maxZ) &&
    overlaps(from.y, from.y + along.y * reach, occluder.y0, occluder.y1)
  );
}

function collectCrossings(poly: Outline, from: Vector3, along: Vector3, reach: number): void {
  crossings.length = 0;
  crossings.push(0, reach);
  for (let index = 0, previous = poly.length - 1; index < poly.length; previous = index++) {
    const edgeX = poly[index].x - poly[previous].x;
    const edgeZ = poly[index].y - poly[previous].y;
    const denominator = along.x * edgeZ - along.z * edgeX;
    if (denominator === 0) continue;
    const toX = poly[previous].x - from.x;
    const toZ = poly[previous].y - from.z;
    const onSegment = (toX * edgeZ - toZ * edgeX) / denominator;
    const onEdge = (toX * along.z - toZ * along.x) / denominator;
    if (onSegment > 0 && onSegment < reach && onEdge >= 0 && onEdge <= 1) crossings.push(onSegment);
  }
  crossings.sort(ascending);
}
