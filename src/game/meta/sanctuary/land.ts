// Whose land a point is: the start zone, the four plots around it, bought islands, and what obstacles block.
import { insidePolygon } from '../../arenas/geometry';
import { MINUTE_MS } from '../../core/time-units';
import type { Obstacle, SanctuaryMap } from '../save/parts/sanctuary';
import { ISLANDS, type IslandId, islandAt, isOwned, onIsland } from './islands';
import { distance, type Point, pointsOf, type Rect } from './shapes';

export interface Plot extends Point {
  id: string;
  outline: Point[];
}

/**
 * An ellipse, from 700 to 1460 across and from 540 to 1140 down. Its centre also stands in for a
 * missing headquarters when building spots are ranked at home.
 */
export const START_ZONE = { x: 1080, y: 840, radiusX: 380, radiusY: 300 };
const HOME_VIEW: Rect = { x0: 168, y0: 168, x1: 1992, y1: 1512 };
const BLOCK_RADIUS = 90;
const WIDTH = 64;
/**
 * 41.6 before scaling, far less than `BLOCK_RADIUS`: a small obstacle blocks building within 54
 * but takes taps only within about 25.
 */
const TAP_RADIUS = 0.65 * WIDTH;

export const PLOTS: readonly Plot[] = [
  { id: 'w', x: 710, y: 960, outline: pointsOf('703.5,795 448.5,963 715.5,1123.5 970.5,957') },
  {
    id: 'n',
    x: 1140,
    y: 360,
    outline: pointsOf('1390.5,357 1210.5,249 1105.5,331.5 1036.5,342 1014,316.5 909,375 1146,523.5'),
  },
  { id: 'e', x: 1635, y: 810, outline: pointsOf('1629,645 1383,813 1641,973.5 1885.5,807') },
  {
    id: 's',
    x: 1170,
    y: 1215,
    outline: pointsOf(`1164,1050 978,1180.5 1068,1219.5 1063.5,1245 997.5,1264.5 1176,1378.5
      1296,1294.5 1299,1225.5 1326,1227 1338,1269 1420.5,1212`),
  },
];

/** `gemMax` finishes a clearing that has only just begun. */
export const EARTH_TIERS = {
  s: { ms: 3 * MINUTE_MS, coins: 100, gemMax: 5, scale: 0.6 },
  m: { ms: 20 * MINUTE_MS, coins: 400, gemMax: 18, scale: 0.92 },
  l: { ms: 90 * MINUTE_MS, coins: 1500, gemMax: 45, scale: 1.3 },
  xl: { ms: 240 * MINUTE_MS, coins: 4000, gemMax: 90, scale: 1.75 },
};

/**
 * The sum of squares is 1 on the edge, which still counts as inside. `inset` shortens both radii
 * and must stay below 300, where the vertical one reaches zero.
 */
export function inStartZone({ x, y }: Point, inset = 0): boolean {
  const across = (x - START_ZONE.x) / (START_ZONE.radiusX - inset);
  const down = (y - START_ZONE.y) / (START_ZONE.radiusY - inset);
  return across * across + down * down <= 1;
}

export function inPlot({ outline }: Plot, { x, y }: Point): boolean {
  return insidePolygon(outline, x, y);
}

export function lockedPlots(map: SanctuaryMap): Plot[] {
  return PLOTS.filter(({ id }) => !map.plots.includes(id));
}

export function lockedPlotAt(map: SanctuaryMap, point: Point): Plot | undefined {
  return lockedPlots(map).find((plot) => inPlot(plot, point));
}

/**
 * `islandAt` only compares rectangles, so a bought island needs its outline tested as well. At
 * home the coast does not matter: a point counts only in the start zone or an unlocked plot.
 */
export function ownsPoint(map: SanctuaryMap, point: Point): boolean {
  const island = islandAt(point);
  if (!island) return false;
  if (island !== 'earth') return isOwned(map, island) && onIsland(island, point);
  return inStartZone(point) || PLOTS.some((plot) => map.plots.includes(plot.id) && inPlot(plot, point));
}

/**
 * Element islands store a radius with each obstacle; without one the size decides, so an `l`
 * blocks 90 * 1.3 = 117.
 */
export function blockRadius({ hitR, size }: Pick<Obstacle, 'hitR' | 'size'>): number {
  return hitR ?? BLOCK_RADIUS * EARTH_TIERS[size].scale;
}

/** Of its picture, on the home island. */
export function obstacleWidth({ size }: Pick<Obstacle, 'size'>): number {
  return WIDTH * EARTH_TIERS[size].scale;
}

/**
 * An obstacle whose clearing is still running counts as standing, since only `cleared` is looked
 * at.
 */
export function standingObstacles(map: SanctuaryMap): Obstacle[] {
  return map.obstacles.filter(({ cleared }) => !cleared);
}

/** The obstacle that a tap means. */
export function obstacleAt(map: SanctuaryMap, point: Point): Obstacle | undefined {
  // Where tap circles overlap, the first in the map's list wins, not the nearest.
  return standingObstacles(map).find(
    (obstacle) =>
      distance(obstacle, point) < (obstacle.hitR ?? TAP_RADIUS * EARTH_TIERS[obstacle.size].scale),
  );
}

export function isFreeGround(map: SanctuaryMap, point: Point): boolean {
  const blocks = (obstacle: Obstacle) =>
    !obstacle.cleared && distance(obstacle, point) <= blockRadius(obstacle);
  return ownsPoint(map, point) && !map.obstacles.some(blocks);
}

/**
 * A rectangle to search in, not a promise of land: it takes in sea and locked ground, so each spot
 * still needs its own test.
 */
export function buildingArea(island: IslandId): Rect {
  return island === 'earth' ? HOME_VIEW : ISLANDS[island].rect;
}

/** Unlocks the plots whose last obstacle has gone, and names them. */
export function unlockClearedPlots(map: SanctuaryMap): string[] {
  const isClear = (id: string) => {
    // Cleared obstacles must stay in the list, because a plot with none at all does not count as
    // clear. Without the length check `every` would unlock it at once.
    const obstacles = map.obstacles.filter(({ plotId }) => plotId === id);
    return obstacles.length > 0 && obstacles.every(({ cleared }) => cleared);
  };
  const unlocked = lockedPlots(map)
    .map(({ id }) => id)
    .filter(isClear);
  // Changes the map it is given, so a trial run needs its own copy of `plots`, as `makesRoom`
  // makes. A second call finds these plots no longer locked and returns an empty list.
  map.plots.push(...unlocked);
  return unlocked;
}
