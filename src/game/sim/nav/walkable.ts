// Building the grid of a world: which cells are open, and which pockets a body can still slide out of.
import { cos, sin } from '../../core/exact-math';
import type { NavRect, Point, World } from '../types';
import { fitsInArena, hasEdges, keepInArena } from '../world/bounds';
import {
  BLOB_SOLID_SHARE,
  ellipseShare,
  LOG_SHAPE,
  obstaclePenetration,
  pushOut,
  squareDepth,
} from '../world/collision';
import { boxPenetration, distance, length, moveTowards } from '../world/geometry';
import { type Solid, solidsOf } from '../world/solids';
import { cellsAround, cellsOfArea, isInMain, NAV_CELL, type NavGrid, navBuild, navCellCentre } from './grid';
import { stampedGrid } from './stamping';

/**
 * Bounds the work of mergePockets. A slide covers at most 30 moves of 8, or 240 units, and a cell
 * gets up to 8 targets and 16 directions, so 24 slides.
 */
const SLIDE = {
  triedCells: 8,
  targetReach: 8,
  targets: 48,
  targetStride: 6,
  directions: 16,
  moves: 30,
  move: 8,
};

/** The world as navigation sees it: without power crates, broken obstacles and bushes. */
export function navViewOf(world: World): World {
  // The obstacle list is a new array, but the obstacles in it, the ring and the water are shared
  // with the world. Obstacles added or removed later do not show in a view made earlier.
  const { W, H, seed, mapId, ring, arenaKind, navRect, navLegacy, arena } = world;
  const obstacles = arena.obstacles.filter((obstacle) => !obstacle.broken && obstacle.kind !== 'powercrate');
  return {
    W,
    H,
    seed,
    mapId,
    ring,
    arenaKind,
    navRect,
    navLegacy,
    arena: { obstacles, water: arena.water, bushes: [] },
  };
}

/**
 * An explicit rectangle wins, then the whole world if it has edges, else the square around the
 * ring at its starting radius. A ring at 1000 with `startR` 600 spans 400 to 1600.
 */
export function navRectOf(world: World): NavRect {
  if (world.navRect) return world.navRect;
  if (hasEdges(world)) return { x0: 0, y0: 0, x1: world.W, y1: world.H };
  const { cx, cy, startR } = world.ring;
  return { x0: cx - startR, y0: cy - startR, x1: cx + startR, y1: cy + startR };
}

/**
 * Above 0 means the body overlaps something solid. In the legacy branch the result is never
 * negative, and solids without an `obstacle`, the water bodies, do not stop a body of type
 * 'water'.
 */
export function navPenetration(view: World, x: number, y: number, r: number, type: string): number {
  if (!view.navLegacy) return obstaclePenetration(view, x, y, r, type);
  let deepest = 0;
  for (const solid of solidsOf(view.arena).all) {
    if (solid.obstacle || type !== 'water') deepest = Math.max(deepest, legacyDepth(solid, x, y, r));
  }
  return deepest;
}

/** Labelled, with no pockets merged yet. */
export function buildWalkableGrid(view: World, r: number, type: string): NavGrid {
  const { x0, y0, x1, y1 } = navRectOf(view);
  // Stamping takes its rim from fitsInArena and its shapes from the current outlines, so a world
  // with its own rectangle or with legacy shapes has to be asked cell by cell.
  if (!view.navRect && !view.navLegacy) return stampedGrid(view, { x0, y0, x1, y1 }, r, type);
  // With a rectangle, its sides replace the arena's bounds: for `x0` 0 and `r` 30, a centre at x
  // 25 is shut.
  const isInBounds = view.navRect
    ? (x: number, y: number) => Math.min(x - x0, y - y0, x1 - x, y1 - y) >= r
    : (x: number, y: number) => fitsInArena(view, x, y, r);
  return navBuild(
    x0,
    y0,
    x1,
    y1,
    NAV_CELL,
    (x, y) => isInBounds(x, y) && navPenetration(view, x, y, r, type) <= 0,
  );
}

/** The grid is coarser than the world: a gap that it shows as shut may let a body through. */
export function mergePockets(view: World, grid: NavGrid, r: number, type: string): void {
  // Works on `comp` and `sizes` in place. A merged label keeps its slot with size 0, so the other
  // labels stay valid. Pockets merged early count as main ground for later labels, but earlier
  // failures are not tried again.
  for (let label = 0; label < grid.sizes.length; label++) {
    if (label === grid.main) continue;
    const cells = cellsOfArea(grid, label);
    // Only the first few cells of a pocket are tried, and one that gets out is enough to merge
    // them all.
    if (!cells.slice(0, SLIDE.triedCells).some((cell) => slidesIntoMain(view, grid, cell, r, type))) continue;
    for (const cell of cells) grid.comp[cell] = grid.main;
    grid.sizes[grid.main] += cells.length;
    grid.sizes[label] = 0;
  }
}

/**
 * Moves a body in small steps, putting it back in the arena and out of solids after each one,
 * which lets it slip along edges. Every attempt copies `start`, so a failed one does not affect
 * the next.
 */
function slidesIntoMain(view: World, grid: NavGrid, cell: number, r: number, type: string): boolean {
  const start = navCellCentre(grid, cell);
  pushOut(view, start, r, type);
  const arrives = (advance: (point: Point) => void) => {
    const point = { ...start };
    for (let move = 0; move < SLIDE.moves; move++) {
      advance(point);
      keepInArena(view, point, r);
      pushOut(view, point, r, type);
      if (isInMain(grid, point.x, point.y)) return true;
    }
    return false;
  };
  for (const target of slideTargets(grid, cell)) {
    // The `|| 1` keeps the distance from being 0 when the body stands exactly on the target.
    if (arrives((point) => moveTowards(point, target, distance(point, target) || 1, SLIDE.move))) return true;
  }
  for (let direction = 0; direction < SLIDE.directions; direction++) {
    // Steps of an eighth of π, so the 16 directions make one full turn.
    const heading = { x: cos((direction * Math.PI) / 8), y: sin((direction * Math.PI) / 8) };
    const advance = (point: Point) => {
      point.x += heading.x * SLIDE.move;
      point.y += heading.y * SLIDE.move;
    };
    if (arrives(advance)) return true;
  }
  return false;
}

/**
 * Main cells near this one, nearest first, thinned out so that the targets do not all lie side by
 * side: ranks 0, 6, 12 and so on up to 42. Gaps are measured in whole cells.
 */
function slideTargets(grid: NavGrid, cell: number): Point[] {
  const from = navCellCentre(grid, cell);
  const cellGap = ({ x, y }: Point) =>
    length(Math.round((x - from.x) / grid.cell), Math.round((y - from.y) / grid.cell));
  return cellsAround(grid, cell, SLIDE.targetReach)
    .filter((other) => grid.comp[other] === grid.main)
    .map((other) => navCellCentre(grid, other))
    .sort((a, b) => cellGap(a) - cellGap(b))
    .filter((_, rank) => rank < SLIDE.targets && rank % SLIDE.targetStride === 0);
}

/** Older layouts know no outlines, no wobble and no margin for the creature's picture. */
function legacyDepth(solid: Solid, x: number, y: number, r: number): number {
  const dx = x - solid.x;
  const dy = y - solid.y;
  // A water body: the offset is turned into the body's own axes first. Half sizes that are missing
  // or 0 fall back to 80 and 50.
  if (!solid.obstacle) {
    const radiusX = (solid.hw || 80) * BLOB_SOLID_SHARE + r;
    const radiusY = (solid.hh || 50) * BLOB_SOLID_SHARE + r;
    return ellipseDepth(dx * solid.cos + dy * solid.sin, dy * solid.cos - dx * solid.sin, radiusX, radiusY);
  }
  if (solid.shape === 'log')
    return ellipseDepth(dx, dy, solid.r * LOG_SHAPE.along + r, solid.r * LOG_SHAPE.across + r);
  if (solid.shape === 'box') return boxPenetration(solid, x, y, r);
  // Negative when a round obstacle is out of reach; navPenetration's maximum with 0 absorbs that.
  return solid.obstacle.kind === 'wall' ? squareDepth(solid, x, y, r) : solid.r + r - length(dx, dy);
}

/**
 * Scales the distance from the centre up to the edge: at length 30 and share 0.75 the depth is 10.
 * A share of 0 would divide by zero, and the floor of 0.01 keeps every point inside above 0, hence
 * shut.
 */
function ellipseDepth(dx: number, dy: number, radiusX: number, radiusY: number): number {
  const share = ellipseShare(dx, dy, radiusX, radiusY);
  if (share >= 1) return 0;
  return Math.max(0.01, share > 0 ? length(dx, dy) * (1 / share - 1) : 0);
}
