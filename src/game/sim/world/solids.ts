// The obstacles and waters of an arena as uniform records, and a grid that tells which of them lie near a point.
// The grid is derived data outside the state: it only ever leaves out solids that could not have been touched.
import { cos, sin } from '../../core/exact-math';
import type { ArenaLayout, ArenaObstacle, ArenaWater, Box } from '../types';
import { type Outline, outlineOf, touchesOutline } from './polygons';

type SolidShape = 'box' | 'pillar' | 'log' | 'polygon' | 'square' | 'round' | 'blob';

export interface Solid extends Box {
  /** Obstacles come first, with their index in the arena; waters follow. */
  order: number;
  shape: SolidShape;
  /** Null for water. */
  obstacle: ArenaObstacle | null;
  r: number;
  grow: number;
  outline: Outline | null;
  /** Rotation of a blob, whose radii are `hw` and `hh`. */
  cos: number;
  sin: number;
  /** Half sizes of a box around (x, y) that holds the whole solid. */
  extentX: number;
  extentY: number;
}

export interface SolidIndex {
  obstacles: readonly ArenaObstacle[];
  water: readonly ArenaWater[];
  all: readonly Solid[];
  /** For each radius in `TIERS`, the solids near each cell, row by row and filled in on first use. */
  rows: (readonly Solid[] | undefined)[][];
}

export const SQUARE_WALL_SCALE = 1.1;
const SPRITE_MARGIN = 1.6;
const BLOB_EXTENT = 1.2;

const CELL = 48;
const CELL_REACH = CELL * 0.71;
/** The grid spans -768 to 5376 on both axes; anything beyond looks at every solid. */
const ORIGIN = -16 * CELL;
const SIDE = 128;
const TIERS = [32, 64];
const NOTHING: readonly Solid[] = [];

const UNSEEN_ROW: SolidIndex['rows'][number] = new Array(SIDE).fill(undefined);

const indexes = new WeakMap<ArenaLayout, SolidIndex>();

/** The radius used against round things, logs and water, so that a creature's picture does not overlap them. */
export function spriteSafeR(r: number): number {
  return r * SPRITE_MARGIN;
}

/** Notices obstacles and waters that were added or removed. Whether one is broken is for the caller to look at. */
export function solidsOf(arena: ArenaLayout): SolidIndex {
  const { obstacles, water } = arena;
  const known = indexes.get(arena);
  if (
    known?.obstacles === obstacles &&
    known.water === water &&
    known.all.length === obstacles.length + water.length
  ) {
    return known;
  }
  const all = [
    ...obstacles.map(obstacleSolid),
    ...water.map((body, i) => waterSolid(body, obstacles.length + i)),
  ];
  const index = { obstacles, water, all, rows: new Array(TIERS.length * SIDE).fill(UNSEEN_ROW) };
  indexes.set(arena, index);
  return index;
}

/** For whoever moves, resizes or replaces an obstacle in place. */
export function forgetSolids(arena: ArenaLayout): void {
  indexes.delete(arena);
}

/** In arena order, every solid that a circle of radius `r` at the point could touch. */
export function solidsNear(index: SolidIndex, x: number, y: number, r: number): readonly Solid[] {
  const col = Math.floor((x - ORIGIN) / CELL);
  const row = Math.floor((y - ORIGIN) / CELL);
  if (!(r <= TIERS[1] && col >= 0 && col < SIDE && row >= 0 && row < SIDE)) return index.all;
  const tier = r <= TIERS[0] ? 0 : 1;
  const line = tier * SIDE + row;
  const known = index.rows[line][col];
  if (known) return known;
  if (index.rows[line] === UNSEEN_ROW) index.rows[line] = UNSEEN_ROW.slice();
  const near = gather(index.all, ORIGIN + (col + 0.5) * CELL, ORIGIN + (row + 0.5) * CELL, TIERS[tier]);
  index.rows[line][col] = near;
  return near;
}

function gather(all: readonly Solid[], x: number, y: number, r: number): readonly Solid[] {
  const near: Solid[] = [];
  for (const solid of all) {
    const reach = spriteSafeR(r) + solid.grow + CELL_REACH;
    if (Math.abs(x - solid.x) > solid.extentX + reach || Math.abs(y - solid.y) > solid.extentY + reach)
      continue;
    const outlineReach = solid.obstacle ? r + solid.grow + CELL_REACH : reach;
    if (!solid.outline || touchesOutline(solid.outline, x, y, outlineReach)) near.push(solid);
  }
  return near.length > 0 ? near : NOTHING;
}

function obstacleSolid(obstacle: ArenaObstacle, order: number): Solid {
  const { x, y, r, hw = 0, hh = 0, grow = 0, poly } = obstacle;
  const shape = shapeOf(obstacle);
  const outline = shape === 'polygon' && poly ? outlineOf(poly) : null;
  const extent = r * SQUARE_WALL_SCALE;
  const extentX = shape === 'box' ? hw : extent;
  const extentY = shape === 'box' ? hh : extent;
  return fitOutline({
    order,
    shape,
    obstacle,
    x,
    y,
    r,
    hw,
    hh,
    grow,
    outline,
    cos: 1,
    sin: 0,
    extentX,
    extentY,
  });
}

function waterSolid({ x, y, rx, ry, ang, poly }: ArenaWater, order: number): Solid {
  const r = Math.max(rx, ry);
  return fitOutline({
    order,
    shape: poly ? 'polygon' : 'blob',
    obstacle: null,
    x,
    y,
    r,
    hw: rx,
    hh: ry,
    grow: 0,
    outline: poly ? outlineOf(poly) : null,
    cos: cos(ang),
    sin: sin(ang),
    extentX: r * BLOB_EXTENT,
    extentY: r * BLOB_EXTENT,
  });
}

function fitOutline(solid: Solid): Solid {
  const { outline } = solid;
  if (!outline) return solid;
  solid.extentX = Math.max(solid.x - outline.minX, outline.maxX - solid.x);
  solid.extentY = Math.max(solid.y - outline.minY, outline.maxY - solid.y);
  return solid;
}

function shapeOf({ hw, kind, poly }: ArenaObstacle): SolidShape {
  if (hw !== undefined) return 'box';
  if (kind === 'pillar' || kind === 'log') return kind;
  if (kind === 'wall') return poly ? 'polygon' : 'square';
  return 'round';
}
