// Finding the way: a field of distances to a goal, and the direction in which it falls.
import type { Point } from '../types';
import { length } from '../world/geometry';
import { cellOf, cellsAround, flood, type NavGrid, navCellAt, navCellCentre, nearestCellIn } from './grid';

const KEPT_FIELDS = 32;
/** Looking a few cells ahead rounds the corners of a path. */
const LOOK_AHEAD = 4;
const NEIGHBOURS = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
] as const;

/** Steps from every cell to the main-area cell nearest to the goal; -1 where there is no way. */
export function distanceField(grid: NavGrid, goal: Point): Int32Array | null {
  const goalCell = nearestCellIn(grid, goal.x, goal.y, grid.main, []);
  if (goalCell < 0) return null;
  const known = grid._flow.get(goalCell);
  if (known) return known;
  const field = new Int32Array(grid.free.length).fill(-1);
  field[goalCell] = 0;
  flood(grid, goalCell, field, 1, new Int32Array(field.length));
  if (grid._flow.size >= KEPT_FIELDS) {
    const [oldest] = grid._flow.keys();
    grid._flow.delete(oldest);
  }
  grid._flow.set(goalCell, field);
  return field;
}

/** A unit vector along the field; null at the goal and where there is no way. */
export function downhillStep(grid: NavGrid, field: Int32Array, from: Point): Point | null {
  let cell = navCellAt(grid, from.x, from.y);
  if (cell >= 0 && field[cell] < 0) cell = lowestAround(grid, field, cell);
  if (cell < 0) return null;
  for (let step = 0; step < LOOK_AHEAD; step++) cell = lowerNeighbour(grid, field, cell);
  const { x, y } = navCellCentre(grid, cell);
  const gap = length(x - from.x, y - from.y);
  return gap < 1 ? null : { x: (x - from.x) / gap, y: (y - from.y) / gap };
}

function lowestAround(grid: NavGrid, field: Int32Array, cell: number): number {
  let lowest = -1;
  for (const other of cellsAround(grid, cell, 1)) {
    if (field[other] >= 0 && (lowest < 0 || field[other] < field[lowest])) lowest = other;
  }
  return lowest;
}

/** The cell itself when no neighbour is lower. */
function lowerNeighbour(grid: NavGrid, field: Int32Array, cell: number): number {
  let lowest = cell;
  for (const [across, down] of NEIGHBOURS) {
    const other = cellOf(grid, (cell % grid.cols) + across, Math.floor(cell / grid.cols) + down);
    if (other >= 0 && field[other] >= 0 && field[other] < field[lowest]) lowest = other;
  }
  return lowest;
}
