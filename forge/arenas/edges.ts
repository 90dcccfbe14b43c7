// Traces the refined outlines of a layout: a softer footprint to collide with, and the rock as it is seen.

import { FIELD } from '../../src/game/arenas/field';
import { boundingBox, vertexMean } from '../../src/game/arenas/geometry';
import type { Point } from '../../src/game/arenas/types';
import {
  apportion,
  at,
  type CountRange,
  grown,
  perimeterOf,
  rounded,
  simplified,
  subdivided,
} from './outline';
import { onFieldEdge } from './shapes';
import { edgeDistance } from './symmetry';

interface EdgePlan {
  collision: CountRange;
  visible: CountRange;
  /** Vertex counts that are not left to the solver, by wall index. */
  fixed: Record<number, { collision?: number; visible?: number }>;
}

/**
 * Each array is a flat run of x, y pairs in ten-thousandths of the field's width and height;
 * `centre` holds a single pair.
 */
export interface TracedWall {
  centre: number[];
  collision: number[];
  /** Absent where it is the collision outline. */
  visible?: number[];
}

/**
 * The keys under `fixed` count through the walls first and then the ponds, so inserting a wall
 * shifts the ones after it.
 */
export const EDGE_PLANS = {
  canyons: {
    collision: { total: 406, least: 8, most: 42 },
    visible: { total: 511, least: 8, most: 80 },
    fixed: { 0: { collision: 8 }, 6: { visible: 80 }, 16: { collision: 32, visible: 37 } },
  },
  mirror: {
    collision: { total: 766, least: 7, most: 100 },
    visible: { total: 996, least: 12, most: 115 },
    fixed: {
      1: { collision: 7, visible: 12 },
      24: { collision: 95, visible: 115 },
      25: { collision: 100, visible: 112 },
    },
  },
} satisfies Record<string, EdgePlan>;

const NEAR_EDGE = 40;
const SHORE_INSET = 4;
/** How much higher than its footprint a free-standing rock is seen. */
const ROCK_FACE = 10;

/**
 * Returns one entry per outline, walls before ponds. Collision counts are shared out first because
 * the visible shares build on them.
 */
export function traceEdges(plan: EdgePlan, walls: Point[][], ponds: Point[][]): TracedWall[] {
  const outlines = [...walls, ...ponds];
  // A single vertex within 40 of the field's edge is enough. Such an outline gets no separate
  // visible version.
  const byEdge = outlines.map((outline) => outline.some((point) => edgeDistance(point) <= NEAR_EDGE));
  const weights = outlines.map(perimeterOf);
  const collisionCounts = apportion(
    weights.map((weight, index) => ({ weight, fixed: plan.fixed[index]?.collision })),
    plan.collision,
  );
  // An outline at the edge is seen as it collides, so its collision count is charged to the
  // visible total as well, leaving the rest to the others.
  const visibleCounts = apportion(
    weights.map((weight, index) => ({
      weight,
      fixed: byEdge[index] ? collisionCounts[index] : plan.fixed[index]?.visible,
    })),
    plan.visible,
  );
  return outlines.map((outline, index) => {
    const soft = rounded(subdivided(outline, 60), 3, onFieldEdge);
    const isPond = index >= walls.length;
    // A pond's footprint is drawn in by 4 while its visible shore stays at `soft`, so one can step
    // slightly over the waterline before being stopped.
    const footprint = isPond ? grown(soft, () => -SHORE_INSET) : soft;
    const traced = {
      centre: inTenThousandths([vertexMean(outline)]),
      collision: inTenThousandths(simplified(footprint, at(collisionCounts, index))),
    };
    if (byEdge[index]) return traced;
    return {
      ...traced,
      visible: inTenThousandths(simplified(isPond ? soft : withFace(soft), at(visibleCounts, index))),
    };
  });
}

/**
 * The lift fades from top to bottom: in an outline from y = 100 to 200, the top goes to 90, the
 * middle from 150 to 145, and the bottom stays, so the rock keeps its foot on the ground.
 */
function withFace(footprint: Point[]): Point[] {
  const { y0, y1 } = boundingBox(footprint);
  return footprint.map(({ x, y }) => ({ x, y: y - (ROCK_FACE * (y1 - y)) / (y1 - y0) }));
}

/**
 * The axes are scaled separately: a point a quarter across and halfway down becomes 2500, 5000.
 */
function inTenThousandths(outline: Point[]): number[] {
  return outline.flatMap(({ x, y }) => [Math.round((x / FIELD.W) * 1e4), Math.round((y / FIELD.H) * 1e4)]);
}
