// Circles against the arena. Host, guests, bots and the navigation grid all ask here, so they agree.
import { atan2, sin } from '../../core/exact-math';
import type { Point, World } from '../types';
import { keepInArena } from './bounds';
import { boxPenetration, circleOutOfRect, length } from './geometry';
import { circleOutOfOutline, outlinePenetration } from './polygons';
import { type Solid, SQUARE_WALL_SCALE, solidsNear, solidsOf, spriteSafeR } from './solids';

const PASSES = 3;
export const LOG_SHAPE = { along: 1.05, across: 0.5 };
/** Creatures wade a little into the drawn water. */
export const BLOB_SOLID_SHARE = 0.88;
const BLOB_GREATEST_WOBBLE = 1.192;

/** The position pushed out of every obstacle and, unless `type` is "water", every water; then kept in the arena. */
export function resolveObstacleCollision(
  world: World,
  x: number,
  y: number,
  r: number,
  type: string,
  passThrough = false,
): Point {
  const point = { x, y };
  if (!passThrough) pushOut(world, point, r, type);
  return point;
}

/**
 * `resolveObstacleCollision`, in place. One solid can push the point back into another, so callers that must be
 * clear measure what is left with `obstaclePenetration`.
 */
export function pushOut(world: World, point: Point, r: number, type: string): void {
  const index = solidsOf(world.arena);
  const swims = type === 'water';
  for (let pass = 0; pass < PASSES; pass++) {
    let lastPusher = -1;
    let near = solidsNear(index, point.x, point.y, r);
    for (let i = 0; i < near.length; i++) {
      const solid = near[i];
      if (solid.order <= lastPusher || !blocks(solid, swims) || !pushOutOf(solid, point, r)) continue;
      // The point has new neighbours now: go on with those that come later in the arena's order.
      lastPusher = solid.order;
      near = solidsNear(index, point.x, point.y, r);
      i = -1;
    }
    if (lastPusher < 0) break;
  }
  keepInArena(world, point, r);
}

/** The deepest overlap with any solid; 0 when free. */
export function obstaclePenetration(world: World, x: number, y: number, r: number, type: string): number {
  const swims = type === 'water';
  let deepest = 0;
  for (const solid of solidsNear(solidsOf(world.arena), x, y, r)) {
    if (blocks(solid, swims)) deepest = Math.max(deepest, depthIn(solid, x, y, r));
  }
  return deepest;
}

/** For a sweep over the whole arena, which would fill every cell of the solids' grid to use each once. */
export function touchesAny(solids: readonly Solid[], x: number, y: number, r: number): boolean {
  for (let i = 0; i < solids.length; i++) {
    const solid = solids[i];
    const reach = spriteSafeR(r) + solid.grow;
    if (Math.abs(x - solid.x) > solid.extentX + reach || Math.abs(y - solid.y) > solid.extentY + reach)
      continue;
    if (depthIn(solid, x, y, r) > 0) return true;
  }
  return false;
}

/** How far the outline of a water blob bulges at an angle. */
export function waterBlobW(angle: number, seed: number): number {
  const wobble =
    0.55 * sin(3 * angle + seed) +
    0.32 * sin(5 * angle + 1.7 * seed + 1) +
    0.2 * sin(7 * angle + 0.7 * seed + 2) +
    0.13 * sin(11 * angle + 2.3 * seed);
  return 1 + 0.16 * wobble;
}

/** Below 1 inside the ellipse: the share of the way from its centre to its outline. */
export function ellipseShare(dx: number, dy: number, radiusX: number, radiusY: number): number {
  return length(dx / radiusX, dy / radiusY);
}

export function squareDepth(solid: Solid, x: number, y: number, r: number): number {
  const half = solid.r * SQUARE_WALL_SCALE + r;
  return Math.min(half - Math.abs(x - solid.x), half - Math.abs(y - solid.y));
}

export function blocks({ obstacle }: Solid, swims: boolean): boolean {
  return obstacle ? !obstacle.broken : !swims;
}

export function outlineRadius(solid: Solid, r: number): number {
  return solid.obstacle ? r + solid.grow : spriteSafeR(r);
}

function pushOutOf(solid: Solid, point: Point, r: number): boolean {
  if (solid.outline) return circleOutOfOutline(solid.outline, point, outlineRadius(solid, r));
  if (solid.shape === 'box') return circleOutOfRect(solid, point, r);
  const dx = point.x - solid.x;
  const dy = point.y - solid.y;
  if (solid.shape === 'square') {
    if (squareDepth(solid, point.x, point.y, r) <= 0) return false;
    const half = solid.r * SQUARE_WALL_SCALE + r;
    if (Math.abs(dx) >= Math.abs(dy)) point.x = solid.x + (dx < 0 ? -half : half);
    else point.y = solid.y + (dy < 0 ? -half : half);
    return true;
  }
  const share = radialShare(solid, dx, dy, r);
  if (share >= 1 || share === 0) return false;
  point.x = solid.x + dx / share;
  point.y = solid.y + dy / share;
  return true;
}

export function depthIn(solid: Solid, x: number, y: number, r: number): number {
  if (solid.outline) return outlinePenetration(solid.outline, x, y, outlineRadius(solid, r));
  if (solid.shape === 'box') return boxPenetration(solid, x, y, r);
  if (solid.shape === 'square') return squareDepth(solid, x, y, r);
  const share = radialShare(solid, x - solid.x, y - solid.y, r);
  if (share >= 1) return 0;
  // The very centre has no way out to measure along: take the one along +x.
  if (share === 0) return 1 / radialShare(solid, 1, 0, r);
  const gap = length(x - solid.x, y - solid.y);
  return gap / share - gap;
}

/** For the solids that push straight away from their centre: the share of the way out that the offset has come. */
function radialShare(solid: Solid, dx: number, dy: number, r: number): number {
  const margin = solid.shape === 'pillar' ? r : spriteSafeR(r);
  if (solid.shape === 'blob') return blobShare(solid, dx, dy, margin);
  const isLog = solid.shape === 'log';
  const radiusX = (isLog ? solid.r * LOG_SHAPE.along : solid.r) + margin;
  const radiusY = (isLog ? solid.r * LOG_SHAPE.across : solid.r) + margin;
  return Math.abs(dx) >= radiusX || Math.abs(dy) >= radiusY ? 1 : ellipseShare(dx, dy, radiusX, radiusY);
}

function blobShare(blob: Solid, dx: number, dy: number, margin: number): number {
  if (length(dx, dy) >= blob.r * BLOB_GREATEST_WOBBLE * BLOB_SOLID_SHARE + margin) return 1;
  const localX = dx * blob.cos + dy * blob.sin;
  const localY = dy * blob.cos - dx * blob.sin;
  const angle = atan2(localY / blob.hh, localX / blob.hw);
  const size = waterBlobW(angle, blob.x * 0.07 + blob.y * 0.11) * BLOB_SOLID_SHARE;
  return ellipseShare(localX, localY, blob.hw * size + margin, blob.hh * size + margin);
}
