// Ground plans of walls and roofs. Like all outlines, a plan's `y` is the scene's z: +y is the front.
import { TAU } from '../../../../../game/core/numbers';
import {
  centroid,
  distanceBetween,
  type GroundPoint,
  type Outline,
  pointBetween,
  rectangleOutline,
} from '../../../../kit3d/geometry';

interface Edge {
  from: GroundPoint;
  to: GroundPoint;
  length: number;
  /** The unit vector that looks away from the plan's middle. */
  outward: GroundPoint;
}

/** By default a flat side looks to the front. */
export function ringPlan(
  x: number,
  z: number,
  radiusX: number,
  radiusZ: number,
  sides: number,
  start = Math.PI / sides,
): Outline {
  return Array.from({ length: sides }, (_, corner) => {
    const angle = start + (corner * TAU) / sides;
    return { x: x + Math.sin(angle) * radiusX, y: z + Math.cos(angle) * radiusZ };
  });
}

export function roundPlan(x: number, z: number, radius: number, sides: number): Outline {
  return ringPlan(x, z, radius, radius, sides);
}

export function rectanglePlan(x: number, z: number, width: number, depth: number): Outline {
  return rectangleOutline({ x, y: z }, width / 2, depth / 2);
}

export function edgesOf(plan: Outline): Edge[] {
  const middle = centroid(plan);
  return plan.map((from, index) => {
    const to = plan[(index + 1) % plan.length];
    const length = distanceBetween(from, to) || 1;
    const across = { x: (to.y - from.y) / length, y: (from.x - to.x) / length };
    const half = pointBetween(from, to, 0.5);
    const inward = across.x * (half.x - middle.x) + across.y * (half.y - middle.y) < 0;
    return { from, to, length, outward: inward ? { x: -across.x, y: -across.y } : across };
  });
}

/** Every side moved outward by `distance`, with its corners mitred. */
export function widerPlan(plan: Outline, distance: number): Outline {
  const edges = edgesOf(plan);
  return plan.map((corner, index) => {
    const before = edges[(index + plan.length - 1) % plan.length].outward;
    const after = edges[index].outward;
    const reach = distance / (1 + before.x * after.x + before.y * after.y);
    return { x: corner.x + (before.x + after.x) * reach, y: corner.y + (before.y + after.y) * reach };
  });
}
