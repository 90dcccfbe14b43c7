// Whether a point of a compiled map is a free place to stand.

import { cos, sin } from '../core/exact-math';
import { distance, distanceToOutline, insidePolygon } from './geometry';
import type { Circle, Point, Polygon, WaterBody } from './types';

/** What the test needs of a compiled map; a match's own arena fits it as well. */
interface StandingGround {
  W: number;
  H: number;
  obstacles: readonly (Point & { r?: number; poly?: Polygon })[];
  water: readonly WaterBody[];
  bushes: readonly Circle[];
}

const DEFAULT_MARGIN = 56;
const BUSH_MARGIN = 10;

/**
 * Bushes keep their own fixed margin, so a caller's `margin` changes only the distance to borders,
 * obstacles and water. Exactly on the limit still counts as free: on a map 3000 wide the default
 * lets x run from 56 to 2944.
 */
export function mapPointClear(map: StandingGround, x: number, y: number, margin = DEFAULT_MARGIN): boolean {
  if (x < margin || y < margin || x > map.W - margin || y > map.H - margin) return false;
  const point = { x, y };
  if (map.bushes.some((bush) => distance(bush, point) < bush.r + BUSH_MARGIN)) return false;
  for (const obstacle of map.obstacles) {
    const blocked = obstacle.poly
      ? touchesOutline(obstacle.poly, point, margin)
      : distance(obstacle, point) < (obstacle.r ?? 0) + margin;
    if (blocked) return false;
  }
  return !map.water.some((body) =>
    body.poly ? touchesOutline(body.poly, point, margin) : touchesEllipse(body, point, margin),
  );
}

function touchesOutline(outline: Polygon, { x, y }: Point, margin: number): boolean {
  // The distance to the outline alone would not do, since a point deep inside a large shape is far
  // from its rim and would pass as free.
  return insidePolygon(outline, x, y) || distanceToOutline(outline, x, y) < margin;
}

function touchesEllipse(body: WaterBody, point: Point, margin: number): boolean {
  const dx = point.x - body.x;
  const dy = point.y - body.y;
  // Turning the offset back by the body's angle lines it up with the ellipse's own axes, where
  // each half axis is lengthened by the margin. With rx 100 and margin 56, a point 150 out along
  // that axis gives (150 / 156)² ≈ 0.92, which is below 1 and so touches.
  const along = (dx * cos(-body.ang) - dy * sin(-body.ang)) / (body.rx + margin);
  const across = (dx * sin(-body.ang) + dy * cos(-body.ang)) / (body.ry + margin);
  return along * along + across * across < 1;
}
