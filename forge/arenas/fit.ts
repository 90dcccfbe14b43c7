// Brings a drawn shape to its vertex count and, where the plan pins them, to an exact centre and radius.

import { FIELD } from '../../src/game/arenas/field';
import { boundingBox, distance, farthestVertex, vertexMean } from '../../src/game/arenas/geometry';
import type { Circle, Point } from '../../src/game/arenas/types';
import { clamp } from '../../src/game/core/numbers';
import { at, between, simplified, tenth, toTenths } from './outline';
import { onFieldEdge, type Shape } from './shapes';

export interface WallPlan {
  shape: Shape;
  vertices?: number;
  thick?: boolean;
  centre?: Point;
  radius?: number;
  /** Half the width of the outline's bounding box. */
  halfWidth?: number;
  /** The x of the rightmost vertex. */
  reachesRightTo?: number;
  /** First and last index of vertices that the solver must not move. */
  fixed?: readonly [first: number, last: number];
}

export interface FittedWall extends Circle {
  outline: Point[];
  thick?: boolean;
}

const FIT_ROUNDS = 200;
/** A spare vertex is worth this many units of error in the centre. */
const SPARE_VERTEX_COST = 2;

/** The built-in layouts measure a wall from the mean of its vertices. */
export function fitByMean(plan: WallPlan, vertices: number, girth: number): FittedWall {
  const pinned = plan.centre !== undefined || plan.radius !== undefined;
  const fine = plan.shape(pinned ? 1 : girth);
  let outline = plan.centre ? balanced(fine, vertices, plan.centre) : simplified(fine, vertices);
  if (plan.reachesRightTo) outline = shifted(outline, plan.reachesRightTo - boundingBox(outline).x1, 0);
  if (pinned) outline = pulledOntoPins(outline, plan);
  outline = outline.map(toTenths);
  const centre = toTenths(vertexMean(outline));
  return { ...centre, r: plan.radius ?? tenth(farthestVertex(outline, centre)), outline, thick: plan.thick };
}

/** The newer arenas measure a wall from the middle of its bounding box. */
export function fitByBox({ shape, vertices, centre, radius, halfWidth }: WallPlan): FittedWall {
  const fine = shape(1);
  let outline = simplified(fine, vertices ?? fine.length);
  if (centre && radius) {
    for (let round = 0; round < FIT_ROUNDS; round++) {
      const box = boundingBox(outline);
      const scale = radius / farthestVertex(outline, boxMiddle(outline));
      outline = stretchedToBox(
        outline,
        centre,
        halfWidth ?? (scale * (box.x1 - box.x0)) / 2,
        (scale * (box.y1 - box.y0)) / 2,
      );
    }
  }
  outline = outline.map(toTenths);
  const middle = centre ?? toTenths(boxMiddle(outline));
  return { ...middle, r: radius ?? tenth(farthestVertex(outline, middle)), outline };
}

export function stretchedToBox(
  outline: Point[],
  centre: Point,
  halfWidth: number,
  halfHeight: number,
): Point[] {
  const { x0, y0, x1, y1 } = boundingBox(outline);
  return outline.map(({ x, y }) => ({
    x: centre.x + ((2 * (x - x0)) / (x1 - x0) - 1) * halfWidth,
    y: centre.y + ((2 * (y - y0)) / (y1 - y0) - 1) * halfHeight,
  }));
}

function boxMiddle(outline: Point[]): Point {
  const { x0, y0, x1, y1 } = boundingBox(outline);
  return { x: (x0 + x1) / 2, y: (y0 + y1) / 2 };
}

function shifted(outline: Point[], dx: number, dy: number): Point[] {
  return outline.map(({ x, y }) => ({ x: x + dx, y: y + dy }));
}

/** Spends spare vertices along the field's edge: they move the vertex mean and leave the shape as drawn. */
function balanced(fine: Point[], vertices: number, centre: Point): Point[] {
  const onEdge = fine.filter((point, index) => index % 3 === 0 && onFieldEdge(point) && point.y >= 0);
  const miss = (outline: Point[]) => distance(vertexMean(outline), centre);
  const mostSpares = fine.length > vertices ? Math.min(onEdge.length / 2, vertices / 3) : 0;
  let best = { outline: fine, cost: Infinity };
  for (let spares = 0; spares <= mostSpares; spares++) {
    const kept = simplified(fine, vertices - spares);
    while (kept.length < vertices) {
      const unused = onEdge.filter((point) => !kept.includes(point));
      kept.push(unused.reduce((a, b) => (miss([...kept, b]) < miss([...kept, a]) ? b : a)));
    }
    const cost = miss(kept) + spares * SPARE_VERTEX_COST;
    if (cost < best.cost) best = { outline: fine.filter((point) => kept.includes(point)), cost };
  }
  return best.outline;
}

function pulledOntoPins(start: Point[], { centre = vertexMean(start), radius, fixed }: WallPlan): Point[] {
  const anchored = start.map(onFieldEdge);
  const loose = start.map(
    (_, index) => !anchored[index] && !(fixed && index >= fixed[0] && index <= fixed[1]),
  );
  const gain = start.length / loose.filter(Boolean).length;
  let outline = start;
  for (let round = 0; round < FIT_ROUNDS; round++) {
    if (radius)
      outline = anchored.includes(true)
        ? slidToRadius(outline, centre, radius)
        : scaledToRadius(outline, radius);
    const mean = vertexMean(outline);
    outline = outline.map((point, index) =>
      loose[index]
        ? {
            x: clamp(point.x + (centre.x - mean.x) * gain, 0, FIELD.W),
            y: clamp(point.y + (centre.y - mean.y) * gain, 0, FIELD.H),
          }
        : point,
    );
  }
  return outline;
}

function scaledToRadius(outline: Point[], radius: number): Point[] {
  const mean = vertexMean(outline);
  const scale = radius / farthestVertex(outline, mean);
  return outline.map((point) => between(mean, point, scale));
}

/** Moves only the farthest vertex, and along the field's edge when it stands on it. */
function slidToRadius(outline: Point[], centre: Point, radius: number): Point[] {
  const distances = outline.map((point) => distance(point, centre));
  const farthest = at(outline, distances.indexOf(Math.max(...distances)));
  const target = between(centre, farthest, radius / distance(farthest, centre));
  const onTopOrBottom = farthest.y <= 0 || farthest.y >= FIELD.H;
  const onSide = !onTopOrBottom && onFieldEdge(farthest);
  const slid = { x: onSide ? farthest.x : target.x, y: onTopOrBottom ? farthest.y : target.y };
  return outline.map((point) => (point === farthest ? slid : point));
}
