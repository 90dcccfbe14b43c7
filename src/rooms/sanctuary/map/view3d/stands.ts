// The 3D view's overview draws the islands apart. Here the map learns where they stand, for its signs and for taps.
import { clamp } from '../../../../game/core/numbers';
import { ISLAND_IDS, ISLANDS, type IslandId, islandCenter } from '../../../../game/meta/sanctuary/islands';
import { cheapest, contains, distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import {
  formOf,
  type IslandStand,
  islandStand,
  overviewShare,
} from '../../../../stage/viewers/protocol/sanctuary-overview';
import { type Camera, screenUnit, zoomTo } from '../camera';
import { toMap, toScreen } from '../state';

const TAP_BESIDE_PX = 90;

export function standOf({ isDrawnIn3d, scale, width, height }: Camera, id: IslandId): IslandStand {
  return islandStand(id, isDrawnIn3d ? overviewShare(scale, width, height) : 0, formOf(width, height));
}

/** Where the overview shows a point of the island. */
export function islandToScreen(camera: Camera, id: IslandId, point: Point): Point {
  return toScreen(camera, stoodAt(standOf(camera, id), point));
}

/** Where on the map the overview shows a point of the island that stands so. */
export function stoodAt(stand: IslandStand, { x, y }: Point): Point {
  return { x: stand.size * x + stand.x, y: stand.size * y + stand.y };
}

/** Where on the map that would be, if it were a point of the island. */
function screenToIsland(camera: Camera, id: IslandId, point: Point): Point {
  const [stand, { x, y }] = [standOf(camera, id), toMap(camera, point)];
  return { x: (x - stand.x) / stand.size, y: (y - stand.y) / stand.size };
}

/** On an island it is a point of that island, wherever the overview shows it. */
export interface Anchor extends Point {
  island?: IslandId;
}

/** What a zoom at this point of the screen keeps there. */
export function anchorAt(camera: Camera, point: Point): Anchor {
  const island = islandUnder(camera, point);
  return island ? { island, ...screenToIsland(camera, island, point) } : toMap(camera, point);
}

export function zoomAround(camera: Camera, wished: number, anchor: Anchor, at: Point): void {
  const { smallest, largest } = camera.limits;
  const scale = clamp(wished, smallest, largest);
  const { island, ...point } = anchor;
  zoomTo(camera, scale, island ? stoodAt(standOf({ ...camera, scale }, island), point) : point, at);
}

export function islandUnder(camera: Camera, point: Point): IslandId | undefined {
  const hit = ISLAND_IDS.filter((id) => contains(ISLANDS[id].rect, screenToIsland(camera, id, point)));
  return nearest(camera, hit, point);
}

/** The one that a tap beside it means, if any. */
export function islandBeside(camera: Camera, point: Point): IslandId | undefined {
  const reach = TAP_BESIDE_PX * screenUnit(camera);
  const inReach = ISLAND_IDS.filter((id) => awayFrom(camera, id, point) * camera.scale <= reach);
  return nearest(camera, inReach, point);
}

function nearest(camera: Camera, islands: readonly IslandId[], point: Point): IslandId | undefined {
  return cheapest(islands, (id) => awayFrom(camera, id, point));
}

function awayFrom(camera: Camera, id: IslandId, point: Point): number {
  return distance(islandCenter(id), screenToIsland(camera, id, point));
}
