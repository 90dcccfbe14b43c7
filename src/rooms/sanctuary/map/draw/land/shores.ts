// How far the land of each island reaches as it is drawn, which is further than one may build.
import { insidePolygon } from '../../../../../game/arenas/geometry';
import { EARTH_COAST, ISLANDS, type IslandId } from '../../../../../game/meta/sanctuary/islands';
import { distance, type Point } from '../../../../../game/meta/sanctuary/shapes';
import { scalePoly } from '../../../../../stage/kit3d/geometry/polygons';

const GROWTH = { home: 1.15, others: 1.2 };
const STRIDE = 8;

const shores = new Map<IslandId, readonly Point[]>();

export function shoreOf(id: IslandId): readonly Point[] {
  const known = shores.get(id);
  if (known) return known;
  const shore =
    id === 'earth' ? scalePoly(EARTH_COAST, GROWTH.home) : scalePoly(ISLANDS[id].outline, GROWTH.others);
  shores.set(id, shore);
  return shore;
}

/** Where the way from a point on the island to one beyond the sea leaves the land. */
export function landEnd(id: IslandId, from: Point, towards: Point): Point {
  const length = distance(from, towards);
  const step = { x: ((towards.x - from.x) / length) * STRIDE, y: ((towards.y - from.y) / length) * STRIDE };
  let end = from;
  while (insidePolygon(shoreOf(id), end.x, end.y)) end = { x: end.x + step.x, y: end.y + step.y };
  return end;
}
