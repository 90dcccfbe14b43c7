// The next point to walk to: the cheapest way over the arena's graph, where foreign lanes cost extra.
import type { HeistArena } from '../../../../arenas';
import type { Circle, Point } from '../../../types';
import { distance } from '../../../world/geometry';
import { EDGE_CLEARANCE, edgesOf, graphOf, isClear, type RouteGraph } from './graph';

interface Trip {
  from: Point;
  goal: Point;
  lane: string | null;
  clearance: number;
}

const BODY_MARGIN = 6;
const FOREIGN_LANE_COST = 260;
/** A bot this close to its first node heads for the second. */
const REACHED_WITHIN = 40;
/** A way over one more node must save more than a rounding error. */
const SAVING = 1e-6;

export function nextWaypoint(arena: HeistArena, body: Circle, goal: Point, lane: string | null): Point {
  const clearance = Math.min(EDGE_CLEARANCE, body.r + BODY_MARGIN);
  const path = isClear(arena, body, goal, clearance)
    ? []
    : findPath(graphOf(arena), { from: body, goal, lane, clearance });
  const skipsFirst = path.length > 0 && distance(body, path[0]) < REACHED_WITHIN;
  const { x, y } = path[skipsFirst ? 1 : 0] ?? goal;
  return { x, y };
}

/**
 * The nodes from the first that the body sees to the first that sees the goal; none when there is no way.
 * Nodes are taken by their cost plus their straight distance to the goal, so the first that sees it is the best.
 */
function findPath(graph: RouteGraph, { from, goal, lane, clearance }: Trip): Point[] {
  const { arena, nodes } = graph;
  const toll = new Float64Array(nodes.length);
  const rest = new Float64Array(nodes.length);
  const cost = new Float64Array(nodes.length).fill(Number.POSITIVE_INFINITY);
  const previous = new Int32Array(nodes.length).fill(-1);
  const open: number[] = [];
  nodes.forEach((node, index) => {
    toll[index] = lane && node.lane && node.lane !== lane ? FOREIGN_LANE_COST : 0;
    rest[index] = distance(node, goal);
    if (!isClear(arena, from, node, clearance)) return;
    cost[index] = distance(from, node) + toll[index];
    open.push(index);
  });

  while (open.length > 0) {
    const node = takeCheapest(open, cost, rest);
    if (isClear(arena, nodes[node], goal, clearance)) return pathTo(graph, previous, node);
    for (const { to, length } of edgesOf(graph, node)) {
      const offered = cost[node] + length + toll[to];
      if (offered >= cost[to] - SAVING) continue;
      if (cost[to] === Number.POSITIVE_INFINITY) open.push(to);
      cost[to] = offered;
      previous[to] = node;
    }
  }
  return [];
}

function takeCheapest(open: number[], cost: Float64Array, rest: Float64Array): number {
  let best = 0;
  let bestTotal = Number.POSITIVE_INFINITY;
  for (let position = 0; position < open.length; position++) {
    const total = cost[open[position]] + rest[open[position]];
    if (total >= bestTotal) continue;
    best = position;
    bestTotal = total;
  }
  const node = open[best];
  open[best] = open[open.length - 1];
  open.pop();
  return node;
}

function pathTo({ nodes }: RouteGraph, previous: Int32Array, last: number): Point[] {
  const path: Point[] = [];
  for (let node = last; node >= 0; node = previous[node]) path.unshift(nodes[node]);
  return path;
}
