// Paced matches start in small groups, so that everyone has somebody near and most are far away.
import { pickSpawns, type SpawnPoint } from '../../arenas';
import { gridIn, navLayoutOf } from '../nav/cache';
import { isInAny, isInMain, NAV_R_MAX } from '../nav/grid';
import { SPAWN_CLEARANCE } from '../nav/placing';
import type { Fighter, World } from '../types';
import { fitsInArena } from '../world/bounds';
import { powerCratesOf } from '../world/breakables';
import { touchesAny } from '../world/collision';
import { solidsOf } from '../world/solids';

/**
 * Room left around each. For crates the body's radius is added too, for bushes it is not.
 */
const GAP = { crate: 16, bush: 12 };

/** One point per fighter; null when the map has no room for neighbourhoods. */
export function neighbourhoodStarts(
  world: World,
  fighters: readonly Fighter[],
  seed: number,
): SpawnPoint[] | null {
  if (!world.mapId) return null;
  // The largest body sets the room, so any fighter can take any of the points.
  const r = Math.max(...fighters.map((fighter) => fighter.r));
  const layout = navLayoutOf(world);
  const grid = gridIn(layout, NAV_R_MAX, 'land');
  const solids = solidsOf(layout.view.arena).all;
  // Taken from `world.arena`, because navViewOf drops both crates and bushes. A crate of radius 34
  // with a body of 30 keeps points 80 away from its centre.
  const occupied = [
    ...powerCratesOf(world.arena).map((crate) => ({ x: crate.x, y: crate.y, r: crate.r + r + GAP.crate })),
    ...world.arena.bushes.map((bush) => ({ x: bush.x, y: bush.y, r: bush.r + GAP.bush })),
  ];
  const isClear = (x: number, y: number) =>
    isInMain(grid, x, y) &&
    !isInAny(occupied, x, y) &&
    fitsInArena(world, x, y, r) &&
    !touchesAny(solids, x, y, r + SPAWN_CLEARANCE);
  const points = pickSpawns(world.mapId, {
    mode: 'ffa',
    count: fighters.length,
    seed,
    neighbourhoods: true,
    isClear,
  });
  // All or nothing: too few points, or points without a `hood`, give null, so no match starts with
  // only part of its fighters in groups.
  return points.length === fighters.length && points[0].hood !== undefined ? points : null;
}
