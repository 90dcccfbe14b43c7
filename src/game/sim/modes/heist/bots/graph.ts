// The bots' map of a heist arena: lane points, guard posts and free lattice points, joined where a body can walk straight.
import type { HeistArena } from '../../../../arenas';
import type { Box, Circle, Point } from '../../../types';
import { boxPenetration, distance, MISS, segmentHitsRect, sweptCircleHit } from '../../../world/geometry';

interface Waypoint extends Point {
  lane: string | null;
}

export interface RouteGraph {
  arena: HeistArena;
  nodes: Waypoint[];
  /** By node; see `edgesOf`. */
  edges: (Edge[] | undefined)[];
  /** For each pair of nodes, lower index first. */
  sight: Uint8Array;
}

interface Edge {
  to: number;
  length: number;
}

export const EDGE_CLEARANCE = 32;

const LATTICE = { step: 120, fineBelow: 100, fineClearance: 36, coarseClearance: 44 };
/** The temple has no lattice; these points lead around its center. */
const TEMPLE = { crossingYs: [390, 870], centerX: 760, centerYs: [470, 790] };

const SIGHT = { unknown: 0, clear: 1, blocked: 2 };

const graphs = new WeakMap<HeistArena, RouteGraph>();

/** Built once for each arena. */
export function graphOf(arena: HeistArena): RouteGraph {
  const graph = graphs.get(arena) ?? buildGraph(arena);
  graphs.set(arena, graph);
  return graph;
}

/** Found when a route first passes the node: the garden has too many pairs to test them all before its match. */
export function edgesOf(graph: RouteGraph, node: number): Edge[] {
  graph.edges[node] ??= findEdges(graph, node);
  return graph.edges[node];
}

/** True when the segment keeps `margin` away from every wall and pillar. */
export function isClear({ walls, pillars }: HeistArena, from: Point, to: Point, margin: number): boolean {
  const middleX = (from.x + to.x) / 2;
  const middleY = (from.y + to.y) / 2;
  const reachX = Math.abs(from.x - middleX) + margin;
  const reachY = Math.abs(from.y - middleY) + margin;
  for (const wall of walls) {
    if (Math.abs(wall.x - middleX) > wall.hw + reachX || Math.abs(wall.y - middleY) > wall.hh + reachY)
      continue;
    if (segmentHitsRect(from.x, from.y, to.x, to.y, wall, margin) !== MISS) return false;
  }
  for (const pillar of pillars) {
    if (sweptCircleHit(from.x, from.y, to.x, to.y, pillar, pillar.r + margin) !== MISS) return false;
  }
  return true;
}

export function hasRoom(arena: HeistArena, { x, y, r }: Circle): boolean {
  if (x < r || y < r || x > arena.W - r || y > arena.H - r) return false;
  return arena.walls.every((wall) => boxPenetration(wall, x, y, r) === 0) && !nearPillar(arena, { x, y }, r);
}

function buildGraph(arena: HeistArena): RouteGraph {
  const onLanes = Object.entries(arena.lanes).flatMap(([lane, points]) =>
    points.map(({ x, y }) => ({ x, y, lane })),
  );
  const posts = [...arena.guardPosts.A, ...arena.guardPosts.B].map(({ x, y }) => ({ x, y, lane: null }));
  const nodes = [...onLanes, ...posts, ...(arena.navLattice ? latticeNodes(arena) : templeNodes(arena))];
  return {
    arena,
    nodes,
    edges: nodes.map(() => undefined),
    sight: new Uint8Array(nodes.length * nodes.length),
  };
}

function findEdges({ arena, nodes, sight }: RouteGraph, node: number): Edge[] {
  const edges: Edge[] = [];
  for (let to = 0; to < nodes.length; to++) {
    if (to === node) continue;
    // Always tested from the same end, so that the answer never depends on who asked first.
    const one = Math.min(node, to);
    const other = Math.max(node, to);
    const pair = one * nodes.length + other;
    if (sight[pair] === SIGHT.unknown)
      sight[pair] = isClear(arena, nodes[one], nodes[other], EDGE_CLEARANCE) ? SIGHT.clear : SIGHT.blocked;
    if (sight[pair] === SIGHT.clear) edges.push({ to, length: distance(nodes[one], nodes[other]) });
  }
  return edges;
}

function latticeNodes(arena: HeistArena): Waypoint[] {
  const step = arena.navStep || LATTICE.step;
  const clearance = step < LATTICE.fineBelow ? LATTICE.fineClearance : LATTICE.coarseClearance;
  const nodes: Waypoint[] = [];
  for (let y = step / 2; y < arena.H; y += step) {
    for (let x = step / 2; x < arena.W; x += step) {
      const near = (wall: Box) =>
        Math.abs(x - wall.x) < wall.hw + clearance && Math.abs(y - wall.y) < wall.hh + clearance;
      if (!arena.walls.some(near) && !nearPillar(arena, { x, y }, clearance))
        nodes.push({ x, y, lane: null });
    }
  }
  return nodes;
}

function templeNodes({ W }: HeistArena): Waypoint[] {
  const crossings = TEMPLE.crossingYs.map((y) => ({ x: W / 2, y, lane: null }));
  const center = [TEMPLE.centerX, W - TEMPLE.centerX].flatMap((x) =>
    TEMPLE.centerYs.map((y) => ({ x, y, lane: 'center' })),
  );
  return [...crossings, ...center];
}

function nearPillar(arena: HeistArena, point: Point, clearance: number): boolean {
  return arena.pillars.some((pillar) => distance(pillar, point) < pillar.r + clearance);
}
