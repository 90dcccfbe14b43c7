// In the simulation a pond is an obstacle. This finds which, so that it is drawn as a shore and not as a wall.
import { randomStream } from '../../../../game/core/rng';
import type { ArenaObstacle } from '../../../../game/sim';
import { boundsOf, type GroundPoint, type Outline, pointInPoly, polyArea } from '../../../kit3d/geometry';
import { pondOutline } from '../formations';

const SAMPLE_STEP = 12;
const LEAST_COVERED_SHARE = 0.55;

/** Pond index to the index of the smallest obstacle that covers most of it. */
export function pondWallMap(
  obstacles: readonly Pick<ArenaObstacle, 'poly' | 'gate'>[],
  ponds: readonly Outline[],
): Map<number, number> {
  const walls = new Map<number, number>();
  ponds.forEach((pond, pondIndex) => {
    const samples = pond.length >= 3 ? samplesInside(pond) : [];
    if (samples.length === 0) return;
    let smallest = Infinity;
    obstacles.forEach(({ poly, gate }, index) => {
      if (!poly || poly.length < 3 || gate !== undefined || polyArea(poly) >= smallest) return;
      if (samples.filter(({ x, y }) => pointInPoly(x, y, poly)).length < LEAST_COVERED_SHARE * samples.length)
        return;
      smallest = polyArea(poly);
      walls.set(pondIndex, index);
    });
  });
  return walls;
}

/** The shoreline that bank and water share, from the outline and index of the pond's obstacle. */
export function shorelineOf(wallOutline: Outline, index: number): Outline {
  return pondOutline(wallOutline, randomStream(77 + 13 * index));
}

function samplesInside(pond: Outline): GroundPoint[] {
  const box = boundsOf(pond);
  const samples: GroundPoint[] = [];
  for (let y = box.minY; y <= box.maxY; y += SAMPLE_STEP) {
    for (let x = box.minX; x <= box.maxX; x += SAMPLE_STEP) {
      if (pointInPoly(x, y, pond)) samples.push({ x, y });
    }
  }
  return samples;
}
