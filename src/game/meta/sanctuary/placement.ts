// Where a facility or a decoration may stand, and which spot to offer first.
import { hypot } from '../../core/exact-math';
import { keysOf } from '../../core/records';
import type { Facility, SanctuaryMap } from '../save/parts/sanctuary';
import { COSTS, type FacilityType, isHiddenType, isPortal } from './catalogue';
import { footprint, layoutLevel, protectedRect, protectedRectOf, spill } from './footprints';
import { type IslandId, islandOf, isOwned, landingSpot } from './islands';
import { blockRadius, buildingArea, isFreeGround, ownsPoint, START_ZONE, standingObstacles } from './land';
import { roomCounter } from './room-left';
import { distance, distanceToRect, gridOver, grown, overlapArea, type Point, shifted } from './shapes';

export type Objection =
  { reason: 'not-land' | 'blocked' | 'island' | 'off' } | { reason: 'close'; neighbour: Facility };

export const SEARCH_STEP = 40;
const SEARCH_INSET = 80;
/** A building may reach this little way into the rim of an island's obstacle. */
const OBSTACLE_CORE = 0.75;
const FIRST_SPOT = { idealGap: 330, verticalStretch: 1.35, perDistance: 0.18, perSpill: 160 };

export function facilitiesOn(map: SanctuaryMap, island: IslandId): Facility[] {
  return map.facilities.filter((facility) => islandOf(facility) === island);
}

export function headquarters(facilities: readonly Facility[]): Facility | undefined {
  return facilities.find(({ type }) => type === 'hq');
}

/** One of each type on an island, and one of each portal in all. */
export function canBuildTypeOn(map: SanctuaryMap, island: IslandId, type: string): boolean {
  if (type === 'hq' || isHiddenType(type) || !isOwned(map, island)) return false;
  const rivals = isPortal(type) ? map.facilities : facilitiesOn(map, island);
  return !rivals.some((facility) => facility.type === type);
}

/** What players build themselves: the portals come by their own ways. */
export function stillToBuild(map: SanctuaryMap, island: IslandId): FacilityType[] {
  return keysOf(COSTS).filter((type) => !isPortal(type) && canBuildTypeOn(map, island, type));
}

/**
 * Gives the test of a spot for a new facility of a type, or for moving one; the test answers null where it may
 * stand. It holds while the map stays as it is, and is cheap enough for a search or a drag.
 */
export function spotTest(map: SanctuaryMap, subject: string | Facility): (spot: Point) => Objection | null {
  const isNew = typeof subject === 'string';
  const shape = isNew ? protectedRect(subject, 1) : protectedRect(subject.type, layoutLevel(subject));
  const neighbours = map.facilities.filter((facility) => facility !== subject);
  const taken = neighbours.map(protectedRectOf);
  const obstacles = standingObstacles(map).filter(({ isl }) => isl);
  return (spot) => {
    if (!isFreeGround(map, spot)) return { reason: ownsPoint(map, spot) ? 'blocked' : 'not-land' };
    const island = islandOf(spot);
    if (!isNew && island !== islandOf(subject)) return { reason: 'island' };
    const rect = shifted(shape, spot);
    const touched = obstacles.some(
      (other) => distanceToRect(other, rect) < OBSTACLE_CORE * blockRadius(other),
    );
    if (island !== 'earth' && touched) return { reason: 'blocked' };
    const neighbour = neighbours[taken.findIndex((other) => overlapArea(rect, other) > 0)];
    if (neighbour) return { reason: 'close', neighbour };
    return isNew && !canBuildTypeOn(map, island, subject) ? { reason: 'off' } : null;
  };
}

/** Decorations may stand on obstacles and on each other. */
export function decorationFits(map: SanctuaryMap, spot: Point): boolean {
  const covers = (facility: Facility) => {
    const { x0, y0, x1, y1 } = shifted(footprint(facility.type, layoutLevel(facility)), facility);
    return spot.x > x0 && spot.x < x1 && spot.y > y0 && spot.y < y1;
  };
  return ownsPoint(map, spot) && !map.facilities.some(covers);
}

export function hasRoomFor(map: SanctuaryMap, type: string, island: IslandId): boolean {
  return searchGrid(island).some(freeFor(map, type));
}

/**
 * Near the HQ yet clear of its neighbours, with the whole art on land; but first of all where it leaves room for the
 * buildings that the island still lacks. Undefined when there is no room.
 */
export function firstSpotFor(map: SanctuaryMap, type: string, island: IslandId): Point | undefined {
  const spotsFor = (each: string) => searchGrid(island).filter(freeFor(map, each));
  const lacking = stillToBuild(map, island).filter((other) => other !== type);
  const others = lacking.map((other) => ({ shape: protectedRect(other, 1), spots: spotsFor(other) }));
  const roomLeftWith = roomCounter(protectedRect(type, 1), others);
  let best: Point | undefined;
  let mostRoom = -1;
  for (const spot of byCharm(map, type, island, spotsFor(type))) {
    const room = roomLeftWith(spot);
    if (room > mostRoom) best = spot;
    mostRoom = Math.max(room, mostRoom);
    if (mostRoom === others.length) break;
  }
  return best;
}

function searchGrid(island: IslandId): Point[] {
  return gridOver(grown(buildingArea(island), -SEARCH_INSET), SEARCH_STEP);
}

function freeFor(map: SanctuaryMap, type: string): (spot: Point) => boolean {
  const objection = spotTest(map, type);
  return (spot) => objection(spot) === null;
}

function byCharm(map: SanctuaryMap, type: string, island: IslandId, spots: readonly Point[]): Point[] {
  const neighbours = facilitiesOn(map, island);
  const anchor = headquarters(neighbours) ?? (island === 'earth' ? START_ZONE : landingSpot(island));
  const { idealGap, verticalStretch, perDistance, perSpill } = FIRST_SPOT;
  const priced = spots.map((spot) => {
    const gaps = neighbours.map(({ x, y }) => hypot(x - spot.x, (y - spot.y) * verticalStretch));
    const price =
      perDistance * distance(anchor, spot) +
      perSpill * spill(map, type, 1, spot) -
      Math.min(idealGap, ...gaps);
    return { spot, price };
  });
  return priced.sort((first, second) => first.price - second.price).map(({ spot }) => spot);
}
