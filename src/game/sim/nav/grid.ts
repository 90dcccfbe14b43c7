// A coarse grid of where a body can stand, split into connected areas. The largest is the main area; the rest are pockets.
import { clamp } from '../../core/numbers';
import type { Circle, NavRect, Point } from '../types';

export const NAV_CELL = 20;
export const NAV_R_MAX = 30;

export interface NavGrid {
  x0: number;
  y0: number;
  cell: number;
  cols: number;
  rows: number;
  /** Row by row: 1 where a body fits at the cell's centre. */
  free: Uint8Array;
  /** The area of each cell, -1 where blocked. */
  comp: Int32Array;
  sizes: number[];
  /** -1 when nothing is open. */
  main: number;
  freeN: number;
  /** Distance fields by goal cell. */
  _flow: Map<number, Int32Array>;
}

let labelQueue = new Int32Array(0);

export function navBuild(
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  cell: number,
  isFree: (x: number, y: number) => boolean,
): NavGrid {
  const grid = openGrid({ x0, y0, x1, y1 }, cell);
  const { cols, rows, free } = grid;
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) {
      if (!isFree(x0 + (col + 0.5) * cell, y0 + (row + 0.5) * cell)) free[row * cols + col] = 0;
    }
  }
  return navLabel(grid);
}

/** Every cell open, and no area labelled yet. */
export function openGrid({ x0, y0, x1, y1 }: NavRect, cell: number): NavGrid {
  const cols = Math.max(1, Math.ceil((x1 - x0) / cell));
  const rows = Math.max(1, Math.ceil((y1 - y0) / cell));
  const free = new Uint8Array(cols * rows).fill(1);
  const comp = new Int32Array(free.length);
  return { x0, y0, cell, cols, rows, free, comp, sizes: [], main: -1, freeN: 0, _flow: new Map() };
}

/** Areas are numbered in order of discovery; of equally large ones the first is the main one. */
export function navLabel(grid: NavGrid): NavGrid {
  const { free, comp } = grid;
  if (labelQueue.length < free.length) labelQueue = new Int32Array(free.length);
  comp.fill(-1);
  grid.sizes = [];
  grid.main = -1;
  grid.freeN = 0;
  for (let cell = 0; cell < free.length; cell++) {
    if (!free[cell] || comp[cell] >= 0) continue;
    const label = grid.sizes.length;
    comp[cell] = label;
    const size = flood(grid, cell, comp, 0, labelQueue);
    grid.sizes.push(size);
    grid.freeN += size;
    if (grid.main < 0 || size > grid.sizes[grid.main]) grid.main = label;
  }
  return grid;
}

/** Spreads the mark of `start` over the open, unmarked cells it connects to, `growth` higher each step. Returns their number. */
export function flood(
  { cols, free }: NavGrid,
  start: number,
  marks: Int32Array,
  growth: number,
  queue: Int32Array,
): number {
  let reached = 1;
  queue[0] = start;
  const visit = (cell: number, mark: number) => {
    if (!free[cell] || marks[cell] >= 0) return;
    marks[cell] = mark;
    queue[reached++] = cell;
  };
  for (let head = 0; head < reached; head++) {
    const cell = queue[head];
    const col = cell % cols;
    const mark = marks[cell] + growth;
    if (col > 0) visit(cell - 1, mark);
    if (col < cols - 1) visit(cell + 1, mark);
    if (cell >= cols) visit(cell - cols, mark);
    if (cell + cols < free.length) visit(cell + cols, mark);
  }
  return reached;
}

/** -1 outside the grid. */
export function navCellAt(grid: NavGrid, x: number, y: number): number {
  return cellOf(grid, Math.floor((x - grid.x0) / grid.cell), Math.floor((y - grid.y0) / grid.cell));
}

export function navCellCentre({ x0, y0, cell, cols }: NavGrid, index: number): Point {
  return { x: x0 + ((index % cols) + 0.5) * cell, y: y0 + (Math.floor(index / cols) + 0.5) * cell };
}

/** The cells within `reach` cells of one, row by row. */
export function cellsAround(grid: NavGrid, cell: number, reach: number): number[] {
  const col = cell % grid.cols;
  const row = Math.floor(cell / grid.cols);
  const cells: number[] = [];
  for (let down = -reach; down <= reach; down++) {
    for (let across = -reach; across <= reach; across++) {
      const neighbour = cellOf(grid, col + across, row + down);
      if (neighbour >= 0) cells.push(neighbour);
    }
  }
  return cells;
}

export function cellsOfArea(grid: NavGrid, label: number): number[] {
  const cells: number[] = [];
  for (let cell = grid.comp.indexOf(label); cell >= 0; cell = grid.comp.indexOf(label, cell + 1))
    cells.push(cell);
  return cells;
}

export function isInMain(grid: NavGrid, x: number, y: number): boolean {
  const cell = navCellAt(grid, x, y);
  return cell >= 0 && grid.main >= 0 && grid.comp[cell] === grid.main;
}

export function isInPocket(grid: NavGrid, x: number, y: number): boolean {
  const cell = navCellAt(grid, x, y);
  return cell >= 0 && grid.comp[cell] >= 0 && grid.comp[cell] !== grid.main;
}

/** The area under the point; for a blocked cell that of its nearest open neighbour. -1 when there is none. */
export function navCompAt(grid: NavGrid, x: number, y: number): number {
  const cell = navCellAt(grid, x, y);
  if (cell < 0) return -1;
  if (grid.comp[cell] >= 0) return grid.comp[cell];
  let label = -1;
  let nearest = Number.POSITIVE_INFINITY;
  for (const neighbour of cellsAround(grid, cell, 1)) {
    const gap = squaredGap(navCellCentre(grid, neighbour), x, y);
    if (grid.comp[neighbour] < 0 || gap >= nearest) continue;
    label = grid.comp[neighbour];
    nearest = gap;
  }
  return label;
}

/** The nearest cell centre of an area outside the `avoid` circles; when they cover it all, the nearest anyway. */
export function navNearestInComp(
  grid: NavGrid,
  x: number,
  y: number,
  label = grid.main,
  avoid: readonly Circle[] = [],
): Point | null {
  let cell = nearestCellIn(grid, x, y, label, avoid);
  if (cell < 0 && avoid.length > 0) cell = nearestCellIn(grid, x, y, label, []);
  return cell < 0 ? null : navCellCentre(grid, cell);
}

export function isInAny(circles: readonly Circle[], x: number, y: number): boolean {
  for (let i = 0; i < circles.length; i++) {
    const { x: centreX, y: centreY, r } = circles[i];
    if (Math.abs(centreX - x) < r && (centreX - x) * (centreX - x) + (centreY - y) * (centreY - y) < r * r)
      return true;
  }
  return false;
}

/** Searches outwards in square rings until no nearer cell is possible. The lowest index wins a tie. */
export function nearestCellIn(
  grid: NavGrid,
  x: number,
  y: number,
  label: number,
  avoid: readonly Circle[],
): number {
  if (label < 0) return -1;
  const startCol = clamp(Math.floor((x - grid.x0) / grid.cell), 0, grid.cols - 1);
  const startRow = clamp(Math.floor((y - grid.y0) / grid.cell), 0, grid.rows - 1);
  let best = -1;
  let bestGap = Number.POSITIVE_INFINITY;
  for (let ring = 0; ring < Math.max(grid.cols, grid.rows); ring++) {
    const leastGap = Math.max(0, ring - 1) * grid.cell;
    if (leastGap * leastGap > bestGap) break;
    for (let down = -ring; down <= ring; down++) {
      const stride = Math.abs(down) === ring ? 1 : 2 * ring;
      for (let across = -ring; across <= ring; across += stride) {
        const cell = cellOf(grid, startCol + across, startRow + down);
        if (cell < 0 || grid.comp[cell] !== label) continue;
        const centre = navCellCentre(grid, cell);
        const gap = squaredGap(centre, x, y);
        if (gap > bestGap || (gap === bestGap && cell > best) || isInAny(avoid, centre.x, centre.y)) continue;
        best = cell;
        bestGap = gap;
      }
    }
  }
  return best;
}

export function cellOf({ cols, rows }: NavGrid, col: number, row: number): number {
  return col >= 0 && col < cols && row >= 0 && row < rows ? row * cols + col : -1;
}

function squaredGap(point: Point, x: number, y: number): number {
  return (point.x - x) * (point.x - x) + (point.y - y) * (point.y - y);
}
