// Finds where feet wear the ground: the easiest walks between places, which keep off the walls and join
// a lane that is already there.

import type { Point } from '../../../src/game/arenas';
import { clouds } from '../noise';
import type { Field, Size } from './field';

const CELL = 26;
const COST = { leastRoom: 34, roomy: 170, cramped: 7, worn: 0.35, besideWorn: 2.2, wander: 1.6 };
const BESIDE_CELLS = 6;
const SMOOTHING_PASSES = 26;

/**
 * Walks are solved in the order given and share `wear`, so an earlier lane draws later walks onto
 * it; a new order of walks moves the lanes. Both ends of a walk must lie inside the arena, and a
 * lane begins and ends on cell centres, not on the exact points.
 */
export function findLanes(size: Size, room: Field, walks: readonly (readonly [Point, Point])[]): Point[][] {
  const columns = Math.ceil(size.width / CELL);
  const rows = Math.ceil(size.height / CELL);
  const placeOf = (node: number) => ({
    x: ((node % columns) + 0.5) * CELL,
    y: (Math.floor(node / columns) + 0.5) * CELL,
  });
  const nodeOf = ({ x, y }: Point) => Math.floor(y / CELL) * columns + Math.floor(x / CELL);
  const ground = new Float32Array(columns * rows).map((_, node) => {
    const { x, y } = placeOf(node);
    // The arena's edge counts as a wall that stands 30 units outside it. In the first column x is
    // 13, so free is at most 43: above leastRoom, yet with a crowding of about 0.75.
    const free = Math.min(room(x, y), x + 30, y + 30, size.width - x + 30, size.height - y + 30);
    const crowding = Math.max(0, 1 - free / COST.roomy);
    // A cell with too little room costs 200 instead of being shut, so a path comes out even where
    // walls close the way.
    return (
      (free < COST.leastRoom ? 200 : 1) +
      COST.cramped * crowding ** 2 +
      COST.wander * clouds(x / 420, y / 420, 5)
    );
  });
  const wear = new Float32Array(ground.length).fill(1);
  return walks.map(([from, to]) => {
    const path = cheapestPath((node) => ground[node] * wear[node], columns, rows, nodeOf(from), nodeOf(to));
    const fresh = path.filter((node) => wear[node] !== COST.worn);
    for (const node of fresh) markBeside(wear, node, columns);
    for (const node of path) wear[node] = COST.worn;
    return smoothed(path.map(placeOf));
  });
}

/**
 * The two ends lack a neighbour and stay put, while heights of 0, 4, 0 become 0, 2, 0 in one pass.
 * `passes` must be a whole number from 0 up, or the recursion never meets its end.
 */
export function smoothed(path: Point[], passes = SMOOTHING_PASSES): Point[] {
  if (passes === 0) return path;
  const eased = path.map((point, index) => {
    const before = path[index - 1];
    const after = path[index + 1];
    return before && after
      ? { x: (before.x + 2 * point.x + after.x) / 4, y: (before.y + 2 * point.y + after.y) / 4 }
      : point;
  });
  return smoothed(eased, passes - 1);
}

/** Walking next to a lane is made dear, so that two lanes either join or keep apart. */
function markBeside(wear: Float32Array, node: number, columns: number): void {
  for (let dy = -BESIDE_CELLS; dy <= BESIDE_CELLS; dy++) {
    for (let dx = -BESIDE_CELLS; dx <= BESIDE_CELLS; dx++) {
      // Cells already worn keep their low cost, because a change needs a value of exactly 1. An
      // index outside the array reads undefined and is passed over.
      if (wear[node + dy * columns + dx] === 1) wear[node + dy * columns + dx] = COST.besideWorn;
    }
  }
}

/**
 * Dijkstra's search over the grid; it needs costs above zero, so that a node taken from `open` is
 * final.
 */
function cheapestPath(
  cost: (node: number) => number,
  columns: number,
  rows: number,
  start: number,
  goal: number,
): number[] {
  const total = new Float64Array(columns * rows).fill(Infinity);
  const cameFrom = new Int32Array(total.length).fill(-1);
  const open = new Set([start]);
  total[start] = 0;
  while (open.size > 0) {
    let node = -1;
    for (const candidate of open) if (node < 0 || total[candidate] < total[node]) node = candidate;
    if (node === goal) break;
    open.delete(node);
    for (let way = 0; way < 9; way++) {
      const column = (node % columns) + (way % 3) - 1;
      const row = Math.floor(node / columns) + Math.floor(way / 3) - 1;
      if (column < 0 || row < 0 || column >= columns || row >= rows) continue;
      const next = row * columns + column;
      // Odd ways are the four sides and even ones the corners, which are longer. Way 4 is the node
      // itself, and the next test drops it.
      const reached = total[node] + cost(next) * (way % 2 === 0 ? Math.SQRT2 : 1);
      if (reached >= total[next]) continue;
      total[next] = reached;
      cameFrom[next] = node;
      open.add(next);
    }
  }
  const path = [];
  // Followed back from the goal until the start's -1, so a lane runs from the walk's second point
  // to its first.
  for (let node = goal; node >= 0; node = cameFrom[node]) path.push(node);
  return path;
}
