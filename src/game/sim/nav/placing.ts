// Start positions that can be walked away from.
import type { Circle, Point, World } from '../types';
import { clampToArena, fitsInArena } from '../world/bounds';
import { obstaclePenetration } from '../world/collision';
import { angleTo, distance, pointAt } from '../world/geometry';
import { gridIn, navLayoutOf } from './cache';
import { isInAny, isInMain, navCompAt, navNearestInComp } from './grid';
import { navPenetration } from './walkable';

/** Free room around a spawn, beyond the body. */
export const SPAWN_CLEARANCE = 24;
const SNAP_TOLERANCE = 24;
const SEARCH = { turns: 30, turn: 0.05, radii: [0, -40, 40, -80, 80], openAhead: [35, 70, 105, 140] };

/** The point itself when it is a good place on the main area, else the nearest cell of that area outside `taken`. */
export function navSnapToMain(
  world: World,
  x: number,
  y: number,
  r: number,
  type: string,
  taken: readonly Circle[] = [],
): Point {
  const layout = navLayoutOf(world);
  const grid = gridIn(layout, r, type);
  const point = { x, y };
  const isGood =
    navCompAt(grid, x, y) === grid.main &&
    navPenetration(layout.view, x, y, r, type) <= 0 &&
    !isInAny(taken, x, y) &&
    (world.navRect !== undefined || distance(point, clampToArena(world, x, y, r)) <= SNAP_TOLERANCE);
  return isGood ? point : (navNearestInComp(grid, x, y, grid.main, taken) ?? point);
}

/** A spawn near the circle at the angle, if possible one with open ground towards the centre. */
export function searchSpawn(
  world: World,
  circle: Circle,
  angle: number,
  r: number,
  type: string,
  taken: readonly Circle[],
): Point {
  const layout = navLayoutOf(world);
  const grid = gridIn(layout, r, type);
  const isFree = ({ x, y }: Point, radius: number) =>
    obstaclePenetration(layout.view, x, y, radius, type) <= 0;
  const isGood = (spot: Point) =>
    isInMain(grid, spot.x, spot.y) &&
    isFree(spot, r + SPAWN_CLEARANCE) &&
    fitsInArena(world, spot.x, spot.y, r) &&
    !isInAny(taken, spot.x, spot.y);
  const hasView = (spot: Point) =>
    SEARCH.openAhead.every((ahead) => isFree(pointAt(spot, angleTo(spot, circle), ahead), r));

  let withoutView: Point | null = null;
  for (const spot of candidates(circle, angle)) {
    if (!isGood(spot)) continue;
    if (hasView(spot)) return spot;
    withoutView ??= spot;
  }
  const wished = pointAt(circle, angle, circle.r);
  return withoutView ?? navSnapToMain(world, wished.x, wished.y, r, type, taken);
}

function* candidates(circle: Circle, angle: number): Generator<Point> {
  for (let turn = 0; turn <= SEARCH.turns; turn++) {
    for (const side of turn === 0 ? [1] : [1, -1]) {
      for (const offset of SEARCH.radii)
        yield pointAt(circle, angle + side * turn * SEARCH.turn, circle.r + offset);
    }
  }
}
