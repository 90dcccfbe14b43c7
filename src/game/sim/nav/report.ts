// For arena designers: the pockets of a layout, and how its spawns stand.
import type { Point, World } from '../types';
import { obstaclePenetration } from '../world/collision';
import { distance } from '../world/geometry';
import { shotClear } from '../world/line-of-fire';
import { navGrid } from './cache';
import { cellsOfArea, NAV_R_MAX, type NavGrid, navCellAt, navCellCentre, navCompAt } from './grid';

interface NavReportOptions {
  r?: number;
  type?: string;
  /** A spawn's view is sampled every `losStep`, between these two distances. */
  losMin?: number;
  losMax?: number;
  losStep?: number;
  spawns?: readonly Point[];
}

/**
 * `visible` counts viewpoints out of `samples`, so the two are read together. `mainFrac` is the
 * main area's share of the open cells, and `area` is in squared world units.
 */
interface NavReport {
  grid: NavGrid;
  pockets: (Point & { cells: number; area: number })[];
  mainFrac: number;
  spawns: (Point & { cell: number; inMain: boolean; embedded: boolean; visible: number; minSep: number })[];
  samples: number;
}

export function navReport(world: World, options: NavReportOptions = {}): NavReport {
  const { r = NAV_R_MAX, type = 'land', losMin = 150, losMax = 600, losStep = 80, spawns = [] } = options;
  const grid = navGrid(world, r, type);
  // Turns the sampling distance into whole cells: a step of 80 over cells of 20 gives 4. At least
  // 1, because the stride is used as a modulus below.
  const stride = Math.max(1, Math.round(losStep / grid.cell));
  // Keeps cells whose column and row are both multiples of the stride, about one in 16 for a
  // stride of 4. Without a main area there are no viewpoints, and each spawn's `visible` is 0.
  const samples = (grid.main < 0 ? [] : cellsOfArea(grid, grid.main))
    .filter((cell) => (cell % grid.cols) % stride === 0 && Math.floor(cell / grid.cols) % stride === 0)
    .map((cell) => navCellCentre(grid, cell));
  // Both distance limits are inclusive, and they are checked before the line of fire is asked for.
  const sees = (sample: Point, spawn: Point) => {
    const gap = distance(sample, spawn);
    return gap >= losMin && gap <= losMax && shotClear(world, sample.x, sample.y, spawn.x, spawn.y);
  };
  // Labels of size 0 are skipped, as mergePockets leaves them behind for pockets it has joined to
  // the main area. A lone spawn has a `minSep` of Infinity, the minimum of an empty list.
  return {
    grid,
    pockets: grid.sizes.flatMap((size, label) =>
      size > 0 && label !== grid.main ? [describePocket(grid, label)] : [],
    ),
    mainFrac: grid.main < 0 ? 0 : grid.sizes[grid.main] / grid.freeN,
    spawns: spawns.map((spawn, i) => ({
      x: spawn.x,
      y: spawn.y,
      cell: navCellAt(grid, spawn.x, spawn.y),
      inMain: grid.main >= 0 && navCompAt(grid, spawn.x, spawn.y) === grid.main,
      embedded: obstaclePenetration(world, spawn.x, spawn.y, r, type) > 0,
      visible: samples.filter((sample) => sees(sample, spawn)).length,
      minSep: Math.min(...spawns.filter((_, other) => other !== i).map((other) => distance(spawn, other))),
    })),
    samples: samples.length,
  };
}

/**
 * The position is the rounded mean of the cell centres, so for a bent pocket it can lie outside
 * the pocket. The label must own at least one cell, or the mean divides by zero.
 */
function describePocket(grid: NavGrid, label: number): NavReport['pockets'][number] {
  const centres = cellsOfArea(grid, label).map((cell) => navCellCentre(grid, cell));
  const mean = (axis: 'x' | 'y') =>
    Math.round(centres.reduce((sum, centre) => sum + centre[axis], 0) / centres.length);
  return { cells: centres.length, area: centres.length * grid.cell * grid.cell, x: mean('x'), y: mean('y') };
}
