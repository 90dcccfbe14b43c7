// Tells the sanctuary view what stands where, from the save alone: the view itself knows no save.
import { isOwnKey } from '../../../game/core/own';
import { hashText } from '../../../game/core/rng';
import {
  constructMsLeft,
  DECOR_WIDTHS,
  isHiddenType,
  isPortal,
} from '../../../game/meta/sanctuary/catalogue';
import { artRect, footprint } from '../../../game/meta/sanctuary/footprints';
import { islandObstacleLayout } from '../../../game/meta/sanctuary/island-obstacles';
import {
  type Bridge,
  BUY_IDS,
  bridges,
  EARTH_COAST,
  EARTH_FALLS,
  ISLAND_IDS,
  ISLANDS,
  type IslandId,
  islandCenter,
  islandOf,
  isOwned,
  worldBounds,
} from '../../../game/meta/sanctuary/islands';
import { EARTH_TIERS, PLOTS, START_ZONE } from '../../../game/meta/sanctuary/land';
import { type Road, sanctuaryRoads } from '../../../game/meta/sanctuary/roads';
import { type Point, type Rect, shifted } from '../../../game/meta/sanctuary/shapes';
import type { Decoration, Facility, Obstacle, SanctuaryMap } from '../../../game/meta/save/parts/sanctuary';
import type {
  SanctuaryScene,
  SceneBridge,
  SceneClearing,
  SceneDecoration,
  SceneFacility,
  SceneIsland,
  SceneObstacle,
} from '../protocol/sanctuary';

export interface SceneOptions {
  /** Trusted time, in milliseconds. */
  now: number;
  tier: SanctuaryScene['tier'];
  /** The facility that the player is moving, which the map draws itself. */
  moved?: number | null;
  /** The light follows the player's day; else it is always noon. */
  followsDay?: boolean;
}

/** What the 2D outline leaves of an island is its middle; its picture reaches further out. */
const COAST_GROWTH = 1.2;
/** Buildings stand on the upper part of their picture's lower edge. */
const FOOT = 0.3;
/**
 * The factors turn a size into the two radii of an ellipse: a building 200 wide treads ground of
 * 124 by 72.
 */
const TRODDEN = { facility: { rx: 0.62, ry: 0.36, k: 0.55 }, start: { rx: 0.9, ry: 0.85, k: 0.5 } };
const CLEARED = { island: { rx: 0.9, ry: 0.6, k: 0.7 }, earth: { rx: 1.3, ry: 0.9, k: 0.75 } };
const ISLAND_OBSTACLE = { radius: 60, size: 0.85 };
const EARTH_OBSTACLE = { radius: 70, tree: 0.7, other: 0.5, unpainted: 32 };
const PLOT_RADII = { rx: 210 * 1.15, ry: 130 * 1.25 };
const ISLAND_MIDDLE = { rx: 0.24, ry: 0.17 };
const ROAD_STEP = 3;
const NOON = 12;
const OTHER_DECOR_WIDTH = 70;

/**
 * Reads the map without changing it. Buildings, their trodden ground and their reserved ground all
 * come from `shown`, so a building in the player's hand leaves none of these behind.
 */
export function sanctuaryScene(map: SanctuaryMap, options: SceneOptions): SanctuaryScene {
  const { now, tier, moved, followsDay = true } = options;
  const shown = map.facilities.filter(({ id, type }) => !isHiddenType(type) && id !== moved);
  // Islands not yet bought show the obstacles of their fixed layout. For an owned island only
  // those in the save count, or a cleared one would come back.
  const obstacles = [
    ...map.obstacles,
    ...BUY_IDS.filter((id) => !isOwned(map, id)).flatMap((id) => islandObstacleLayout(id)),
  ];
  return {
    tier,
    hour: followsDay ? quarterHour(new Date(now)) : NOON,
    bounds: worldBounds(),
    islands: ISLAND_IDS.map((id) => sceneIsland(map, id)),
    roads: sanctuaryRoads(map).map(sceneRoad),
    clears: [...shown.map(troddenGround), startClearing(), ...map.obstacles.flatMap(clearedGround)],
    ponds: [],
    falls: EARTH_FALLS,
    bridges: bridges(map).map(sceneBridge),
    facilities: shown.map((facility) => sceneFacility(facility, now)),
    obstacles: obstacles.map(sceneObstacle),
    decor: map.decor.map(sceneDecoration),
    keep: shown.map((facility) => rounded(shifted(footprint(facility.type, facility.level), facility))),
    inner: innerGround(),
  };
}

/**
 * Rounds to the nearest quarter, so the light changes in steps and the scene stays the same in
 * between. 23:53 gives 24, not 0.
 */
function quarterHour(time: Date): number {
  return Math.round((time.getHours() + time.getMinutes() / 60) * 4) / 4;
}

function sceneIsland(map: SanctuaryMap, id: IslandId): SceneIsland {
  const centre = islandCenter(id);
  // Pushes each point away from the middle: with the middle at 1000, a point at 1100 moves to
  // 1120. The earth island has a coast of its own, which is passed on as it is.
  const grow = (at: number, middle: number) => Math.round(middle + (at - middle) * COAST_GROWTH);
  const coast: SceneIsland['coast'] =
    id === 'earth'
      ? EARTH_COAST.map(({ x, y }) => [x, y])
      : ISLANDS[id].outline.map(({ x, y }) => [grow(x, centre.x), grow(y, centre.y)]);
  return { id, owned: isOwned(map, id), coast };
}

function sceneRoad({ points }: Road): [number, number][] {
  // Keeps every third point and the last, so a thinned road still reaches its end: of 8 points,
  // those at 0, 3, 6 and 7 remain.
  return points
    .filter((_, index) => index % ROAD_STEP === 0 || index === points.length - 1)
    .map(({ x, y }) => [Math.round(x), Math.round(y)]);
}

function sceneBridge({ a, b, from, to, open }: Bridge): SceneBridge {
  return { a, b, ax: from.x, ay: from.y, bx: to.x, by: to.y, open };
}

function sceneFacility(facility: Facility, now: number): SceneFacility {
  const { id, type, level, assignedUids } = facility;
  const con = constructMsLeft(facility, now) > 0;
  // The headquarters and portals are never idle, as they need no workers. A building under
  // construction isn't dimmed either, even with nobody in it.
  const isIdle = assignedUids.length === 0 && type !== 'hq' && !isPortal(type);
  return { id: String(id), type, lvl: level, ...footOf(facility), con, dim: !con && isIdle };
}

/**
 * Finds where a building meets the ground from the rectangle of its picture. One from 100 to 300
 * across with its lower edge at 500 stands at x 200, 440 down, and is 200 wide.
 */
function footOf(facility: Facility): { x: number; by: number; w: number } {
  const { x0, x1, y1 } = shifted(artRect(facility.type, facility.level), facility);
  const width = x1 - x0;
  return { x: Math.round((x0 + x1) / 2), by: Math.round(y1 - FOOT * width), w: Math.round(width) };
}

function troddenGround(facility: Facility): SceneClearing {
  const { by, w } = footOf(facility);
  // The ground lies around the building's own x, which need not be the middle of its picture.
  return clearing(islandOf(facility), { x: facility.x, y: by }, w, TRODDEN.facility);
}

function startClearing(): SceneClearing {
  const { x, y, radiusX, radiusY } = START_ZONE;
  const { rx, ry, k } = TRODDEN.start;
  return { isl: 'earth', x, y, rx: radiusX * rx, ry: radiusY * ry, k };
}

/**
 * Gives a list so that `flatMap` drops the obstacles that still stand.
 */
function clearedGround(obstacle: Obstacle): SceneClearing[] {
  if (!obstacle.cleared) return [];
  const island = islandOfObstacle(obstacle);
  return island === 'earth'
    ? [clearing(island, obstacle, earthRadius(obstacle), CLEARED.earth)]
    : [clearing(island, obstacle, obstacle.hitR ?? ISLAND_OBSTACLE.radius, CLEARED.island)];
}

function clearing(
  isl: IslandId,
  { x, y }: Point,
  size: number,
  { rx, ry, k }: { rx: number; ry: number; k: number },
): SceneClearing {
  const [across, down] = [Math.round(size * rx), Math.round(size * ry)];
  return { isl, x: Math.round(x), y: Math.round(y), rx: across, ry: down, k };
}

function sceneObstacle(obstacle: Obstacle): SceneObstacle {
  const { id, x, y, cleared } = obstacle;
  const isl = islandOfObstacle(obstacle);
  const isEarth = isl === 'earth';
  // Island obstacles are drawn at 0.85 of their radius, but their clearing is measured from the
  // whole: the usual 60 gives a drawn radius of 51 and cleared ground of 54 by 36.
  const radius = isEarth
    ? earthRadius(obstacle)
    : ISLAND_OBSTACLE.size * (obstacle.hitR ?? ISLAND_OBSTACLE.radius);
  return {
    id,
    isl,
    kind: (isEarth ? obstacle.type : obstacle.kind) ?? '',
    cleared,
    x: Math.round(x),
    y: Math.round(y),
    r: Math.round(radius),
    seed: hashText(id),
  };
}

/**
 * A missing or unknown island name counts as earth. Only own keys are accepted, so an inherited
 * name such as `toString` can't pass for an island.
 */
function islandOfObstacle({ isl }: Obstacle): IslandId {
  return isl && isOwnKey(ISLANDS, isl) ? isl : 'earth';
}

function earthRadius({ art, hitR, type, size }: Obstacle): number {
  const { radius, tree, other, unpainted } = EARTH_OBSTACLE;
  // With a picture, a tree without a radius of its own gets 70 * 0.7 = 49 and anything else 35.
  // Without one, `hitR` is ignored and the size alone decides.
  return art ? (hitR ?? radius) * (type === 'tree' ? tree : other) : unpainted * EARTH_TIERS[size].scale;
}

function sceneDecoration({ n, x, y, w }: Decoration, index: number): SceneDecoration {
  // A width in the save wins over the table, and a name not in the table gets 70.
  const width = w ?? (isOwnKey(DECOR_WIDTHS, n) ? DECOR_WIDTHS[n] : OTHER_DECOR_WIDTH);
  // The seed comes from the place in the list: 17 for the first, 7936 for the second. Taking out a
  // decoration therefore changes the seeds of all after it.
  return { n, x: Math.round(x), y: Math.round(y), w: Math.round(width), seed: index * 7919 + 17 };
}

/**
 * Lists ellipses that depend on no save, so they are the same in every scene. An island 1000 by
 * 800 gets radii of 240 and 136 around its centre.
 */
function innerGround(): SanctuaryScene['inner'] {
  const { x, y, radiusX, radiusY } = START_ZONE;
  const islands = BUY_IDS.map((id) => {
    const { x0, y0, x1, y1 } = ISLANDS[id].rect;
    const { rx, ry } = ISLAND_MIDDLE;
    return { ...islandCenter(id), rx: (x1 - x0) * rx, ry: (y1 - y0) * ry };
  });
  return [
    { x, y, rx: radiusX * 1.05, ry: radiusY * 1.05 },
    ...PLOTS.map((plot) => ({ x: plot.x, y: plot.y, ...PLOT_RADII })),
    ...islands,
  ];
}

/**
 * Each edge is rounded by itself, so the width can differ from the exact one by up to a unit.
 */
function rounded({ x0, y0, x1, y1 }: Rect): Rect {
  return { x0: Math.round(x0), y0: Math.round(y0), x1: Math.round(x1), y1: Math.round(y1) };
}
