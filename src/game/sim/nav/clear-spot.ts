// Getting a body to a place where it fits and from which it can walk on.
import { TAU } from '../../core/numbers';
import { STUCK_DEPTH } from '../constants';
import type { Circle, Point, World } from '../types';
import { clampToArena } from '../world/bounds';
import { obstaclePenetration, pushOut, resolveObstacleCollision } from '../world/collision';
import { distance, pointAt } from '../world/geometry';
import { navGrid } from './cache';
import { isInPocket, navCompAt, navNearestInComp } from './grid';

export interface Body extends Circle {
  type: string;
}

interface PhasingBody extends Body {
  phaseT: number;
  flyT: number;
}

const SPIRAL = { rings: 12, ringGap: 20, directions: 12 };
const RAY_STEP = 10;

export function passesThrough(body: PhasingBody): boolean {
  return body.phaseT !== 0 || body.flyT !== 0;
}

export function placeAt(body: Point, { x, y }: Point): void {
  body.x = x;
  body.y = y;
}

/** The nearest spot where the body fits, on the main walkable area. */
export function findClearSpot(world: World, x: number, y: number, r: number, type: string): Point {
  const spot = spiralClearSpot(world, { x, y, r, type });
  const grid = navGrid(world, r, type);
  return (isInPocket(grid, spot.x, spot.y) && navNearestInComp(grid, spot.x, spot.y)) || spot;
}

export function isOpen(world: World, x: number, y: number, r: number, type: string): boolean {
  const grid = navGrid(world, r, type);
  return (
    grid.main >= 0 && navCompAt(grid, x, y) === grid.main && obstaclePenetration(world, x, y, r, type) <= 0
  );
}

/** Moves a body that is still deep in something to the nearest clear spot. */
export function freeIfStuck(world: World, body: Body): void {
  const { x, y, r, type } = body;
  if (obstaclePenetration(world, x, y, r, type) > STUCK_DEPTH)
    placeAt(body, findClearSpot(world, x, y, r, type));
}

/** Pushes a body out of the obstacles, by whatever it takes. */
export function settle(world: World, body: Body): void {
  pushOut(world, body, body.r, body.type);
  freeIfStuck(world, body);
}

/** Pushes a body out of the obstacles unless it is phasing or flying. */
export function nudgeOut(world: World, body: PhasingBody): void {
  if (!passesThrough(body)) pushOut(world, body, body.r, body.type);
}

/** Where a leap or a rush ends: it slides along what it grazes and stops before what it meets head on. */
export function dashPath(world: World, body: PhasingBody, angle: number, reach: number): Point {
  const { r, type } = body;
  if (passesThrough(body)) {
    const end = pointAt(body, angle, reach);
    return clampToArena(world, end.x, end.y, r);
  }
  const reached = { x: body.x, y: body.y, r, type };
  const steps = Math.max(1, Math.ceil(reach / RAY_STEP));
  for (let step = 1; step <= steps; step++) {
    const wished = pointAt(body, angle, Math.min(reach, step * RAY_STEP));
    const pushed = resolveObstacleCollision(world, wished.x, wished.y, r, type);
    if (distance(wished, pushed) > r) break;
    placeAt(reached, pushed);
  }
  settle(world, reached);
  return { x: reached.x, y: reached.y };
}

function spiralClearSpot(world: World, body: Body): Point {
  const pushedFrom = ({ x, y }: Point) => resolveObstacleCollision(world, x, y, body.r, body.type);
  const fits = ({ x, y }: Point) => obstaclePenetration(world, x, y, body.r, body.type) <= STUCK_DEPTH;
  const first = pushedFrom(body);
  if (fits(first)) return first;
  for (let ring = 1; ring <= SPIRAL.rings; ring++) {
    for (let direction = 0; direction < SPIRAL.directions; direction++) {
      const spot = pushedFrom(pointAt(body, (direction / SPIRAL.directions) * TAU, ring * SPIRAL.ringGap));
      if (fits(spot)) return spot;
    }
  }
  return first;
}
