// The nursery places itself, where it leaves the most room for the buildings that the player has yet to build.
import { funFlags } from '../../core/flags';
import type { Obstacle, SanctuaryMap } from '../save/parts/sanctuary';
import { isHiddenType } from './catalogue';
import { artRectIn3d, protectedRect, spill } from './footprints';
import { ISLANDS, type IslandId, ownedIslands } from './islands';
import { obstacleWidth, START_ZONE, standingObstacles } from './land';
import { headquarters, SEARCH_STEP, spotTest } from './placement';
import { addFacility } from './records';
import { roomCounter } from './room-left';
import { distance, distanceToRect, gridOver, type Point, shifted } from './shapes';

const STANDARD_TYPES = ['training', 'research', 'habitat', 'magiclibrary'];

/** `noRoom` is true once per save: the player is then told to make room. */
export function ensureNursery(map: SanctuaryMap, now: number): { noRoom: boolean } {
  if (!funFlags.on('sanctuaryHome')) {
    map.facilities = map.facilities.filter(({ type }) => type !== 'nursery');
    return { noRoom: false };
  }
  if (map.facilities.some(({ type }) => type === 'nursery')) return { noRoom: false };
  const [home, ...bought] = ownedIslands(map);
  for (const island of [home, ...bought.sort()]) {
    const site = bestSite(map, island);
    if (!site) continue;
    makeWay(map, site);
    addFacility(map, 'nursery', site, { builtAt: now, lastCollectMs: now });
    return { noRoom: false };
  }
  const noRoom = !map._nurseryWarned;
  map._nurseryWarned = true;
  return { noRoom };
}

function validSpots(map: SanctuaryMap, type: string, island: IslandId): Point[] {
  const { rect } = ISLANDS[island];
  const onGrid = (edge: number) => Math.ceil(edge / SEARCH_STEP) * SEARCH_STEP;
  const objection = spotTest(map, type);
  const grid = gridOver({ ...rect, x0: onGrid(rect.x0), y0: onGrid(rect.y0) }, SEARCH_STEP);
  return grid.filter((spot) => !objection(spot)).sort((first, second) => first.x - second.x);
}

function bestSite(map: SanctuaryMap, island: IslandId): Point | undefined {
  const spots = validSpots(map, 'nursery', island);
  if (spots.length === 0) return undefined;
  const anchor = headquarters(map.facilities) ?? START_ZONE;
  const roomLeftWith = island === 'earth' ? standardRoomCounter(map) : () => 0;
  const sites = spots.map((spot) => {
    const offLand = spill(map, 'nursery', 1, spot);
    const room = offLand === 0 ? roomLeftWith(spot) : 0;
    return { spot, offLand, room, hidden: hiddenAt(map, spot).length, far: distance(spot, anchor) };
  });
  sites.sort(
    (first, second) =>
      first.offLand - second.offLand ||
      second.room - first.room ||
      first.hidden - second.hidden ||
      first.far - second.far,
  );
  return sites[0].spot;
}

/** The player did not choose the site, and could hardly find a tree that the nest hides. */
function makeWay(map: SanctuaryMap, site: Point): void {
  for (const obstacle of hiddenAt(map, site)) {
    const isOnOwnLand = !obstacle.plotId && !obstacle.isl;
    if (isOnOwnLand && obstacle.clearEnd === null) obstacle.cleared = true;
  }
}

/** What would stand in the nursery's picture. */
function hiddenAt(map: SanctuaryMap, spot: Point): Obstacle[] {
  const picture = shifted(artRectIn3d('nursery', 1), spot);
  return standingObstacles(map).filter(
    (obstacle) => distanceToRect(obstacle, picture) < obstacleWidth(obstacle) / 2,
  );
}

/** Scans the island once per type; each site then only strikes out the spots that it would cover. */
function standardRoomCounter(map: SanctuaryMap): (site: Point) => number {
  const wanted = STANDARD_TYPES.filter((type) => !isHiddenType(type)).map((type) => ({
    shape: protectedRect(type, 1),
    spots: validSpots(map, type, 'earth'),
  }));
  return roomCounter(protectedRect('nursery', 1), wanted);
}
