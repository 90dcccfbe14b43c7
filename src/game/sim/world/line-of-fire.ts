// What stands in the way of a shot. Water never does.
import type { World } from '../types';
import { length, MISS, segmentHitsRect, sweptCircleHit } from './geometry';
import { segmentHitsOutline } from './polygons';
import { type Solid, solidsOf } from './solids';

/** Polygons are sampled, so a long line is tested in pieces. */
const LONGEST_PIECE = 320;

/** How far along the segment a shot of radius `r` first touches the solid, or MISS. */
export function shotContact(solid: Solid, x0: number, y0: number, x1: number, y1: number, r: number): number {
  if (solid.outline) return segmentHitsOutline(x0, y0, x1, y1, solid.outline, r);
  if (solid.shape === 'box') return segmentHitsRect(x0, y0, x1, y1, solid, r);
  return sweptCircleHit(x0, y0, x1, y1, solid, solid.r + r);
}

/** Power crates do not count: shooting them is worth the shot. */
export function shotClear(world: World, x0: number, y0: number, x1: number, y1: number, pad = 6): boolean {
  const dx = x1 - x0;
  const dy = y1 - y0;
  const polygonPieces = Math.max(1, Math.ceil(length(dx, dy) / LONGEST_PIECE));
  for (const solid of solidsOf(world.arena).all) {
    const { obstacle } = solid;
    if (!obstacle || obstacle.broken || obstacle.kind === 'powercrate') continue;
    const pieces = solid.outline ? polygonPieces : 1;
    for (let piece = 0; piece < pieces; piece++) {
      const from = piece / pieces;
      const to = (piece + 1) / pieces;
      if (shotContact(solid, x0 + dx * from, y0 + dy * from, x0 + dx * to, y0 + dy * to, pad) !== MISS)
        return false;
    }
  }
  return true;
}
