// Takes the cover out of a generated layout that cuts pockets off the open ground.

import type { MapId } from '../../arenas/ids';
import type { ArenaLayout, NavRect, Point, World } from '../types';
import { distance } from '../world/geometry';
import { cellsOfArea, navCellCentre } from './grid';
import { buildWalkableGrid, navViewOf } from './walkable';

/**
 * `radii` replaces BODY_RADII, while `rect` and `legacy` are handed on as `navRect` and
 * `navLegacy` and so decide how the grid is built.
 */
interface RepairOptions {
  radii?: readonly number[];
  rect?: NavRect;
  legacy?: boolean;
}

/**
 * An upper limit only. A removal made for one radius or type can change the areas of another, so
 * passes repeat until one removes nothing.
 */
const PASSES = 6;
const REMOVALS_PER_RADIUS = 16;
const BODY_RADII = [30, 26, 22];

/** Changes the arena's lists in place and returns how much it removed. Walls and power crates always stay. */
export function navRepairLayout(
  arena: ArenaLayout,
  W: number,
  H: number,
  mapId: MapId | null,
  ring: World['ring'],
  options: RepairOptions = {},
): number {
  // Wraps the caller's own `arena` object, not a copy, so what openLargestPocket splices out
  // disappears from the caller's lists.
  const world: World = {
    W,
    H,
    mapId,
    ring,
    seed: 0,
    arena,
    navRect: options.rect,
    navLegacy: options.legacy,
  };
  let removed = 0;
  for (let pass = 0; pass < PASSES; pass++) {
    const before = removed;
    for (const type of arena.water.length > 0 ? ['land', 'water'] : ['land']) {
      for (const r of options.radii ?? BODY_RADII) {
        // The removal itself happens in the loop condition. False means no pocket is left or
        // nothing may be removed, and either ends the rounds for this radius.
        for (let round = 0; round < REMOVALS_PER_RADIUS && openLargestPocket(world, r, type); round++)
          removed++;
      }
    }
    if (removed === before) break;
  }
  return removed;
}

/**
 * Removes the one piece of cover nearest to the largest pocket. That need not open it, so the grid
 * is built anew on every call and the next round looks again.
 */
function openLargestPocket(world: World, r: number, type: string): boolean {
  const grid = buildWalkableGrid(navViewOf(world), r, type);
  let largest = -1;
  grid.sizes.forEach((size, label) => {
    if (label !== grid.main && (largest < 0 || size > grid.sizes[largest])) largest = label;
  });
  if (largest < 0) return false;

  const pocket = cellsOfArea(grid, largest).map((cell) => navCellCentre(grid, cell));
  const gapTo = (centre: Point, radius: number) =>
    pocket.reduce((least, cell) => Math.min(least, distance(cell, centre) - radius), Infinity);
  const { obstacles, water } = world.arena;
  // Obstacles come first and water after them, so an index leads back to its list: with 5
  // obstacles, index 6 is `water[1]`. Walls and crates stay in as Infinity to keep the positions
  // aligned.
  const gaps = [
    ...obstacles.map((obstacle) =>
      obstacle.kind === 'wall' || obstacle.kind === 'powercrate' ? Infinity : gapTo(obstacle, obstacle.r),
    ),
    ...(type === 'water' ? [] : water.map((body) => gapTo(body, Math.max(body.rx, body.ry)))),
  ];
  // Infinity also results when `gaps` is empty.
  const least = Math.min(...gaps);
  if (least === Infinity) return false;
  const nearest = gaps.indexOf(least);
  if (nearest < obstacles.length) obstacles.splice(nearest, 1);
  else water.splice(nearest - obstacles.length, 1);
  return true;
}
