// Grids are built once per layout, radius and element, and shared by all matches of the process.
// The key is made of what the layout contains, so what was played before can never change a match.
import { hashSeed } from '../../core/rng';
import type { ArenaObstacle, World } from '../types';
import { type SolidIndex, solidsOf } from '../world/solids';
import { NAV_R_MAX, type NavGrid } from './grid';
import { buildWalkableGrid, mergePockets, navRectOf, navViewOf } from './walkable';

/** The grids of one arena for as long as nothing in it breaks, opens or shuts. */
export interface NavLayout {
  view: World;
  /** The obstacles that count for navigation, and which of them were broken. */
  watched: readonly ArenaObstacle[];
  broken: readonly boolean[];
  key: string;
  /** By radius; negative for swimmers. */
  grids: Map<number, NavGrid>;
}

const CAPACITY = 24;

const sharedGrids = new Map<string, NavGrid>();
const layouts = new WeakMap<SolidIndex, NavLayout>();

export function navGrid(world: World, r = NAV_R_MAX, type = 'land'): NavGrid {
  return gridIn(navLayoutOf(world), r, type);
}

export function navLayoutOf(world: World): NavLayout {
  const index = solidsOf(world.arena);
  const known = layouts.get(index);
  if (known && isCurrent(known, world)) return known;
  const view = navViewOf(world);
  const watched = world.arena.obstacles.filter((obstacle) => obstacle.kind !== 'powercrate');
  const broken = watched.map((obstacle) => Boolean(obstacle.broken));
  const layout = { view, watched, broken, key: keyOf(view), grids: new Map() };
  layouts.set(index, layout);
  return layout;
}

export function gridIn(layout: NavLayout, r: number, type: string): NavGrid {
  const swims = type === 'water' && layout.view.arena.water.length > 0;
  const slot = swims ? -r : r;
  let grid = layout.grids.get(slot);
  if (!grid) {
    grid = sharedGrid(layout, r, swims ? 'water' : 'land');
    layout.grids.set(slot, grid);
  }
  return grid;
}

function sharedGrid({ view, key }: NavLayout, r: number, type: string): NavGrid {
  const gridKey = `${key}|${r}|${type}`;
  const known = sharedGrids.get(gridKey);
  if (known) return known;
  const grid = buildWalkableGrid(view, r, type);
  if (!view.navLegacy) mergePockets(view, grid, r, type);
  sharedGrids.set(gridKey, grid);
  if (sharedGrids.size > CAPACITY) {
    const [oldest] = sharedGrids.keys();
    sharedGrids.delete(oldest);
  }
  return grid;
}

function isCurrent({ view, watched, broken }: NavLayout, world: World): boolean {
  if (view.navRect !== world.navRect || view.navLegacy !== world.navLegacy) return false;
  for (let i = 0; i < watched.length; i++) {
    if (Boolean(watched[i].broken) !== broken[i]) return false;
  }
  return true;
}

function keyOf(view: World): string {
  const { all } = solidsOf(view.arena);
  const solids = all.map(({ shape, x, y, r, hw, hh, grow, cos, extentX, extentY }) => [
    shape,
    x,
    y,
    r,
    hw,
    hh,
    grow,
    cos,
    extentX,
    extentY,
  ]);
  const { x0, y0, x1, y1 } = navRectOf(view);
  const rules = [view.mapId, view.arenaKind, Boolean(view.navRect), Boolean(view.navLegacy)];
  return [...rules, x0, y0, x1, y1, all.length, hashSeed(solids.join())].join('|');
}
