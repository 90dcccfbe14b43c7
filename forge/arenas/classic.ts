// Solves the plan of a built-in layout: vertices shared out, girth tuned to the wanted cover, small bushes planted.

import { bushCluster, FIELD, GRID, tileCentre } from '../../src/game/arenas/field';
import { distance } from '../../src/game/arenas/geometry';
import type { StoredBush } from '../../src/game/arenas/stored';
import type { Circle, Point } from '../../src/game/arenas/types';
import { hashSeed, randomStream } from '../../src/game/core/rng';
import { type FittedWall, fitByMean, stretchedToBox, type WallPlan } from './fit';
import {
  apportion,
  areaOf,
  type CountRange,
  clearance,
  perimeterOf,
  simplified,
  tenth,
  toTenths,
} from './outline';
import type { Shape } from './shapes';

export interface ClassicPlan {
  /** The plan draws the left half only. */
  mirrored?: boolean;
  /**
   * The range for the drawn walls together, shared out by perimeter. Mirrored copies are not
   * counted in it.
   */
  vertices: CountRange;
  /** Share of the field that the walls cover. */
  cover: number;
  walls: WallPlan[];
  /**
   * `x` and `y` are the middle of the water's bounding box, `rx` and `ry` half its width and
   * height; the shape is stretched to fit them exactly.
   */
  water: (Point & { rx: number; ry: number; vertices: number; shape: Shape })[];
  /**
   * These are taken over as they stand. Mirroring doubles walls and water but not bushes or
   * spawns, so those have to be given for the whole field.
   */
  bushes: StoredBush[];
  smallBushes: number;
  /** First and last tile column for small bushes. */
  columns?: readonly [first: number, last: number];
  keepFree?: Circle[];
  spawns: Point[];
}

export interface SolvedClassic {
  walls: FittedWall[];
  water: Point[][];
  bushes: StoredBush[];
  spawns: Point[];
  girth: number;
}

const GIRTH_ROUNDS = 4;
const SMALL_BUSH = { radius: 58, wallGap: 44, spawnGap: 140, hugWithin: 85 };
/** Every third small bush is set beside another, so that there are thickets to move about in. */
const PAIR_EVERY = 3;

/**
 * Walls come first, then water, because small bushes are planted around both. The random stream is
 * seeded from the id, so a layout's planting doesn't depend on which others are solved.
 */
export function solveClassic(id: string, plan: ClassicPlan): SolvedClassic {
  const { walls, girth } = fitWalls(plan);
  const water = plan.water.map((body) =>
    stretchedToBox(simplified(body.shape(1), body.vertices), body, body.rx, body.ry).map(toTenths),
  );
  const blocking = [...walls.map((wall) => wall.outline), ...water];
  const bushes = [...plan.bushes, ...plantSmallBushes(plan, blocking, randomStream(hashSeed(id)))];
  if (!plan.mirrored) return { walls, water, bushes, spawns: plan.spawns, girth };
  // The flipped x and y must be spread after the wall to replace its centre, while radius and
  // thickness carry over. The outline keeps its vertex order, so its winding is reversed.
  const mirroredWalls = walls.map((wall) => ({
    ...wall,
    ...flipped(wall),
    outline: wall.outline.map(flipped),
  }));
  return {
    walls: [...walls, ...mirroredWalls],
    water: [...water, ...water.map((shore) => shore.map(flipped))],
    bushes,
    spawns: plan.spawns,
    girth,
  };
}

const flipped = ({ x, y }: Point): Point => ({ x: tenth(FIELD.W - x), y });

function fitWalls(plan: ClassicPlan): { walls: FittedWall[]; girth: number } {
  const weights = plan.walls.map(({ shape, vertices }) => ({
    weight: perimeterOf(shape(1)),
    fixed: vertices,
  }));
  // The counts are settled once, at girth 1, so that the area changes with girth alone and not
  // with vertices passing from wall to wall.
  const counts = apportion(weights, plan.vertices);
  const fitAll = (girth: number) =>
    plan.walls.map((wall, index) => fitByMean(wall, counts[index] ?? 0, girth));
  // A mirrored plan draws half the walls, so for a cover of 0.2 these have to fill 0.1 of the
  // field.
  const wanted = plan.cover * FIELD.W * FIELD.H * (plan.mirrored ? 0.5 : 1);
  const excess = (girth: number) =>
    fitAll(girth).reduce((sum, wall) => sum + areaOf(wall.outline), 0) - wanted;
  // One slope, measured between girth 1 and 1.1, serves all rounds. With an excess of -3000 at 1
  // and -1000 at 1.1 it is 20000, and the first round moves girth to 1.15. Walls with a pinned
  // centre or radius ignore girth, so at least one must be unpinned or the slope is zero.
  const slope = (excess(1.1) - excess(1)) / 0.1;
  let girth = 1;
  for (let round = 0; round < GIRTH_ROUNDS; round++) girth -= excess(girth) / slope;
  return { walls: fitAll(girth), girth };
}

/** Each bush goes where cover is farthest off, by preference in the lee of a wall. */
function plantSmallBushes(plan: ClassicPlan, blocking: Point[][], random: () => number): StoredBush[] {
  // A stored bush is either a circle or the arguments for a cluster; both become circles here, so
  // that distances can be measured.
  const standing = plan.bushes.flatMap((bush) => ('r' in bush ? [bush] : bushCluster(...bush)));
  let tiles = freeTiles(plan, blocking, random);
  const planted: StoredBush[] = [];
  while (planted.length < plan.smallBushes) {
    const roomAt = (tile: Point) => Math.min(...standing.map((bush) => distance(bush, tile) - bush.r));
    // Dropping tiles for good is sound because `standing` only grows, so the room at a tile can
    // only shrink.
    tiles = tiles.filter((tile) => roomAt(tile) > 15);
    // True for the third, sixth and ninth bush. By then the last two entries of `standing` are
    // small bushes planted here, and a centre less than 115 from one of them overlaps it, as two
    // radii make 116.
    const pairing = planted.length % PAIR_EVERY === PAIR_EVERY - 1;
    const neighbours = pairing
      ? tiles.filter((tile) => standing.slice(-2).some((bush) => distance(bush, tile) < 115))
      : [];
    const choices = neighbours.length > 0 ? neighbours : tiles;
    // Without a start value `reduce` throws when no tile is left, so a plan asking for too many
    // bushes fails loudly.
    const best = choices.reduce((a, b) => (roomAt(b) * b.appeal > roomAt(a) * a.appeal ? b : a));
    planted.push([best.column, best.row, 'sm']);
    standing.push({ x: best.x, y: best.y, r: SMALL_BUSH.radius });
  }
  return planted;
}

function freeTiles(plan: ClassicPlan, blocking: Point[][], random: () => number) {
  const [first, last] = plan.columns ?? [1, GRID.cols - 2];
  const tiles = [];
  for (let column = first; column <= last; column++) {
    for (let row = 1; row < GRID.rows - 1; row++) {
      const centre = tileCentre(column, row);
      const gap = clearance(blocking, centre);
      if (gap < SMALL_BUSH.wallGap) continue;
      if (plan.spawns.some((spawn) => distance(spawn, centre) < SMALL_BUSH.spawnGap)) continue;
      if (plan.keepFree?.some((place) => distance(place, centre) < place.r + SMALL_BUSH.radius)) continue;
      const onRim = column === 1 || column === GRID.cols - 2 || row === 1 || row === GRID.rows - 2;
      // A tile near a wall beats an open one until the open one has about 1.4 times the room, give
      // or take the random tenth. Tiles on the rim count for 0.65 of their worth.
      const appeal = (gap < SMALL_BUSH.hugWithin ? 1 : 0.7) * (onRim ? 0.65 : 1) * (0.9 + random() * 0.2);
      tiles.push({ ...centre, column, row, appeal });
    }
  }
  return tiles;
}
