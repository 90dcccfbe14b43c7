// The fast way to a world's grid. Asking every cell about its surroundings takes longer than all the rest of
// creating a match, so each solid shuts the cells around itself instead. The cells come out the same.
import { BORDER_AMPLITUDE } from '../../arenas';
import type { NavRect, World } from '../types';
import { fitsInArena, hasEdges } from '../world/bounds';
import { blocks, depthIn, outlineRadius } from '../world/collision';
import { isInside, type Outline, squaredGapToEdge } from '../world/polygons';
import { type Solid, solidsOf, spriteSafeR } from '../world/solids';
import { NAV_CELL, type NavGrid, navLabel, openGrid } from './grid';

export function stampedGrid(view: World, rect: NavRect, r: number, type: string): NavGrid {
  const grid = openGrid(rect, NAV_CELL);
  shutRim(grid, view, r);
  for (const solid of solidsOf(view.arena).all) {
    if (!blocks(solid, type === 'water')) continue;
    if (solid.outline) stampOutline(grid, solid.outline, outlineRadius(solid, r));
    else stampSolid(grid, solid, r);
  }
  return navLabel(grid);
}

/** Only the four bands around the part that surely lies inside the world need asking. */
function shutRim(grid: NavGrid, view: World, r: number): void {
  const inner = innerRect(view, r);
  const all = { x0: -Infinity, y0: -Infinity, x1: Infinity, y1: Infinity };
  const bands = [{ x1: inner.x0 }, { x0: inner.x1 }, { y1: inner.y0 }, { y0: inner.y1 }];
  const isOutside = (x: number, y: number) => !fitsInArena(view, x, y, r);
  for (const band of bands) shutWhere(grid, { ...all, ...band }, 0, isOutside);
}

function innerRect(view: World, r: number): NavRect {
  const rim = r + BORDER_AMPLITUDE;
  if (hasEdges(view)) return { x0: rim, y0: rim, x1: view.W - rim, y1: view.H - rim };
  const { cx, cy, startR } = view.ring;
  const half = (startR - r) * Math.SQRT1_2;
  return { x0: cx - half, y0: cy - half, x1: cx + half, y1: cy + half };
}

function stampSolid(grid: NavGrid, solid: Solid, r: number): void {
  const { x, y, extentX, extentY, grow } = solid;
  const box = { x0: x - extentX, y0: y - extentY, x1: x + extentX, y1: y + extentY };
  shutWhere(grid, box, spriteSafeR(r) + grow, (cellX, cellY) => depthIn(solid, cellX, cellY, r) > 0);
}

/** Edge by edge: a long outline is far from most cells of its own box. */
function stampOutline(grid: NavGrid, outline: Outline, r: number): void {
  const { points, minX, minY, maxX, maxY } = outline;
  for (let end = 2; end < points.length; end += 2) {
    const box = {
      x0: Math.min(points[end - 2], points[end]),
      y0: Math.min(points[end - 1], points[end + 1]),
      x1: Math.max(points[end - 2], points[end]),
      y1: Math.max(points[end - 1], points[end + 1]),
    };
    shutWhere(grid, box, r, (x, y) => Math.sqrt(squaredGapToEdge(points, end, x, y)) < r);
  }
  shutWhere(grid, { x0: minX, y0: minY, x1: maxX, y1: maxY }, 0, (x, y) => isInside(outline, x, y));
}

/** Asks about the open cells whose centres may lie within `reach` of the box. */
function shutWhere(
  { x0, y0, cell, cols, rows, free }: NavGrid,
  box: NavRect,
  reach: number,
  isShut: (x: number, y: number) => boolean,
): void {
  const firstCol = Math.max(0, Math.floor((box.x0 - reach - x0) / cell));
  const lastCol = Math.min(cols - 1, Math.floor((box.x1 + reach - x0) / cell));
  const lastRow = Math.min(rows - 1, Math.floor((box.y1 + reach - y0) / cell));
  for (let row = Math.max(0, Math.floor((box.y0 - reach - y0) / cell)); row <= lastRow; row++) {
    for (let col = firstCol; col <= lastCol; col++) {
      const index = row * cols + col;
      if (free[index] && isShut(x0 + (col + 0.5) * cell, y0 + (row + 0.5) * cell)) free[index] = 0;
    }
  }
}
