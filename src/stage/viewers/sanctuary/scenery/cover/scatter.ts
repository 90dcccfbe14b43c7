// Decides where grass, flowers, pebbles, small bushes and mushrooms go on one island. Each draw has its fixed place.
import { Color, type Matrix4 } from 'three';
import type { IslandId } from '../../../../../game/meta/sanctuary/islands';
import {
  boundsOf,
  distToPoly,
  type GroundPoint,
  type Outline,
  type OutlineBounds,
  pointInPoly,
} from '../../../../kit3d/geometry';
import { type PropRandom, seededRng } from '../../../../kit3d/props/mesh/prop-random';
import { placed, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import type { SceneIsland } from '../../../protocol/sanctuary';
import { DEPTH_SCALE } from '../../shared';
import { isKept, isNearRoad, isOccupied, pointsOf, type SceneryGround } from '../ground';
import { AREA, FLOWERS, GRASS, LAND_DENSITY, PEBBLES, STEP } from './tables';

/**
 * Chooses places and colours for the small ground cover of one island and returns them as lists by
 * kind, with the ground patches apart. Patches and clusters are thrown at random over the bounding
 * box and dropped where they miss the land or come too near to roads, kept areas or occupied
 * ground. Verges and the shore are then walked in even steps. All of it draws from one seeded
 * generator in the shared Site, so the order of the calls, and of the draws within them, decides
 * the result.
 */
export interface CoverItem {
  place: Matrix4;
  colour: Color;
}

/** In the order in which they are drawn. */
export const COVER_KINDS = ['tufts', 'flowers', 'stones', 'bushes', 'mushrooms'] as const;
export type CoverKind = (typeof COVER_KINDS)[number];
type IslandCover = Record<CoverKind | 'patches', CoverItem[]>;

interface Site {
  island: IslandId;
  coast: Outline;
  box: OutlineBounds;
  ground: SceneryGround;
  /**
   * Shared by all helpers: one draw more or less shifts everything that is placed after it.
   */
  rng: PropRandom;
  cover: IslandCover;
}

/** Width and height: a least and a random part each. */
type Size = readonly [wide: number, moreWide: number, high: number, moreHigh: number];

/**
 * Slightly more than two pi, which does no harm for a random turn.
 */
const FULL_TURN = 6.3;
/**
 * Lifts the flat patches a little above height 0, where the other cover stands.
 */
const PATCH_HEIGHT = 0.4;

export function scatterCover(
  { id, owned, coast }: SceneIsland,
  ground: SceneryGround,
  density: number,
): IslandCover {
  const cover: IslandCover = { tufts: [], flowers: [], stones: [], bushes: [], mushrooms: [], patches: [] };
  if (coast.length === 0) return cover;
  const outline = pointsOf(coast);
  const site: Site = {
    island: id,
    coast: outline,
    box: boundsOf(outline),
    ground,
    cover,
    rng: seededRng(id.length * 977 + 13),
  };
  // Earth counts as owned whatever its flag says.
  const isOwned = owned || id === 'earth';
  const share = density * LAND_DENSITY[id === 'earth' ? 'earth' : isOwned ? 'owned' : 'foreign'];
  const area = site.box.width * site.box.depth;
  // These are tries, not results. A box of 1000 by 680 gives 680,000 / 34,000 = 20 tries at full
  // share, and 6 on a foreign island with its share of 0.3.
  for (let tries = Math.round((area / AREA.patch) * share); tries > 0; tries--) addPatch(site);
  for (let tries = Math.round((area / AREA.cluster) * share); tries > 0; tries--) addCluster(site);
  // The step widens as density falls: 34 at density 1, about 76 at 0.45, and never more than 34 /
  // 0.4 = 85.
  if (isOwned) lineRoads(site, STEP.verge / Math.max(STEP.leastDensity, density));
  // Uses the plain density, not the island's share, so foreign shores are lined as closely as
  // owned ones.
  lineCoast(site, STEP.rim / Math.max(STEP.leastDensity, density));
  return cover;
}

/**
 * The point lies in the box and may be in the sea, so callers have to test it.
 */
function anyPoint({ rng, box }: Site): GroundPoint {
  const x = box.minX + rng() * box.width;
  return { x, y: box.minY + rng() * box.depth };
}

function isBlocked({ ground }: Site, at: GroundPoint, margin: number): boolean {
  return isKept(ground, at, margin) || isOccupied(ground, at, margin);
}

function isOnLand({ coast }: Site, { x, y }: GroundPoint, fromCoast = 0): boolean {
  return pointInPoly(x, y, coast) && (fromCoast === 0 || distToPoly(x, y, coast) >= fromCoast);
}

/** Size and turn are drawn first, then the colour. */
function add(site: Site, kind: CoverKind, { x, y }: GroundPoint, size: Size, colour: () => Color): void {
  const { rng, cover } = site;
  const [wide, moreWide, high, moreHigh] = size;
  const across = wide + rng() * moreWide;
  const up = high + rng() * moreHigh;
  const place = placed([x, 0, y * DEPTH_SCALE], [0, rng() * FULL_TURN, 0], [across, up, across]);
  cover[kind].push({ place, colour: colour() });
}

function grass({ island, rng }: Site, least = 0, more = 1): Color {
  // The table's colours are shared, so they are cloned before mixing. With 0.3 and 0.6 the mix
  // runs from 0.3 to 0.9 of the way to the light tone.
  const [dark, light] = GRASS[island];
  return dark.clone().lerp(light, least + rng() * more);
}

function stone({ island, rng }: Site, least: number, more: number): Color {
  return PEBBLES[island].clone().multiplyScalar(least + rng() * more);
}

function leafTint({ rng }: Site): Color {
  const red = 0.9 + rng() * 0.2;
  const green = 0.92 + rng() * 0.16;
  return new Color(red, green, 0.9 + rng() * 0.2);
}

function addPatch(site: Site): void {
  const { rng, island, ground, cover } = site;
  const at = anyPoint(site);
  const isDark = rng() < 0.5;
  const size = 70 + rng() * 90;
  // The draws for place, tone and size are done by now, so a rejected patch always uses up four of
  // them.
  if (!isOnLand(site, at, 30) || isNearRoad(ground, at, 40) || isBlocked(site, at, 30)) return;
  const [dark, light] = GRASS[island];
  const colour = (isDark ? dark : light).clone().multiplyScalar(isDark ? 0.75 : 1.05);
  cover.patches.push({
    place: placed([at.x, PATCH_HEIGHT, at.y * DEPTH_SCALE], UPRIGHT, [size, 1, 0.75 * size]),
    colour: colour.multiplyScalar(0.85 + rng() * 0.3),
  });
}

function addCluster(site: Site): void {
  const { rng, island, ground } = site;
  const centre = anyPoint(site);
  if (!isOnLand(site, centre)) return;
  // On ice and fire the chance is not even drawn, because the test stops at the island.
  const isFlowery = island !== 'ice' && island !== 'fire' && rng() < 0.12;
  // Three to five members in a flowery cluster, three to six in a plain one.
  const members = 3 + Math.floor(rng() * (isFlowery ? 3 : 4));
  // Drawn for plain clusters too, though only flowery ones use it.
  const petals = rng.pick(FLOWERS);
  for (let member = 0; member < members; member++) {
    const x = centre.x + (rng() - 0.5) * 44;
    const at = { x, y: centre.y + (rng() - 0.5) * 30 };
    // A member that does not fit is left out without a substitute, so clusters thin out near roads
    // and shores.
    if (!isOnLand(site, at, 10) || isNearRoad(ground, at, 24) || isBlocked(site, at, 20)) continue;
    addMember(site, at, isFlowery ? petals : undefined);
  }
}

/**
 * One draw picks the kind. In a plain cluster 6% are bushes, 6% stones, 3% mushrooms and the rest
 * tufts; in a flowery one the lowest 60% become flowers. On ice the bushes' share falls to stones,
 * and on fire the mushrooms' share falls to tufts.
 */
function addMember(site: Site, at: GroundPoint, petals: Color | undefined): void {
  const { rng, island } = site;
  const choice = rng();
  // The flowers carry the table's own colour object, not a copy, so nobody may change it in place.
  if (petals && choice < 0.6) add(site, 'flowers', at, [13, 7, 13, 8], () => petals);
  else if (choice > 0.94 && island !== 'ice') add(site, 'bushes', at, [13, 8, 12, 6], () => leafTint(site));
  else if (choice > 0.88) add(site, 'stones', at, [5, 5, 4, 4], () => stone(site, 0.8, 0.4));
  else if (choice > 0.85 && island !== 'fire' && island !== 'ice')
    add(site, 'mushrooms', at, [9, 5, 9, 5], () => leafTint(site));
  else add(site, 'tufts', at, [12, 8, 11, 10], () => grass(site));
}

function lineRoads(site: Site, step: number): void {
  for (const { line: road } of site.ground.roads)
    for (let index = 1; index < road.length; index++)
      for (const { at, normal } of stepsAlong(road[index - 1], road[index], step))
        for (const side of [-1, 1]) addVerge(site, at, { x: normal.x * side, y: normal.y * side });
}

function addVerge(site: Site, road: GroundPoint, aside: GroundPoint): void {
  const { rng, island } = site;
  const choice = rng();
  // About two thirds of the steps stay empty, 22% try a stone and 12% a tuft.
  if (choice >= 0.34) return;
  const isStone = choice < 0.22;
  // Measured from the road's line: stones at 27 to 34, tufts behind them at 34 to 43. There is no
  // test for nearness to roads, as these belong beside one.
  const out = isStone ? 27 + rng() * 7 : 34 + rng() * 9;
  const at = { x: road.x + aside.x * out, y: road.y + aside.y * out };
  if (!isOnLand(site, at) || isBlocked(site, at, 12)) return;
  if (isStone) add(site, 'stones', at, [7, 6, 5, 4], () => stone(site, 0.85, 0.3));
  else if (island !== 'ice') add(site, 'tufts', at, [10, 6, 10, 9], () => grass(site, 0.2, 0.5));
}

function lineCoast(site: Site, step: number): void {
  const { coast, box, ground, rng, island } = site;
  coast.forEach((from, index) => {
    // The remainder joins the last point to the first and so closes the outline.
    for (const { at: edge } of stepsAlong(from, coast[(index + 1) % coast.length], step)) {
      const inward = 6 + rng() * 14;
      const [dx, dy] = [box.centre.x - edge.x, box.centre.y - edge.y];
      // The share of the way to the box's centre: 10 inward from an edge point 500 away gives
      // 0.02. The 1 avoids a division by zero at the centre itself.
      const reach = inward / (Math.hypot(dx, dy) || 1);
      const at = { x: edge.x + dx * reach, y: edge.y + dy * reach };
      if (isBlocked(site, at, 0) || isNearRoad(ground, at, 20)) continue;
      if (rng() < 0.3) add(site, 'stones', at, [8, 9, 5, 5], () => stone(site, 0.8, 0.35));
      else if (island !== 'ice') add(site, 'tufts', at, [10, 6, 12, 10], () => grass(site, 0.3, 0.6));
    }
  });
}

/**
 * Includes the start but not the end, which the next stretch begins with. A length of 100 with
 * step 34 gives points at 0, 34 and 68. Two equal points give no steps, and the 1 keeps the
 * direction from becoming NaN.
 */
function stepsAlong(from: GroundPoint, to: GroundPoint, step: number) {
  const length = Math.hypot(to.x - from.x, to.y - from.y);
  const along = { x: (to.x - from.x) / (length || 1), y: (to.y - from.y) / (length || 1) };
  const normal = { x: -along.y, y: along.x };
  return Array.from({ length: Math.ceil(length / step) }, (_, index) => ({
    at: { x: from.x + along.x * index * step, y: from.y + along.y * index * step },
    normal,
  }));
}
