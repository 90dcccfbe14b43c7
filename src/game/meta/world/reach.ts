// Chance may bury a gem under a rock or wall a chest in. This finds, on a grid, where the walker can really go, and
// moves whatever lies out of reach to the nearest such place.
import { cutToSize, distance, type Field, REACH, type Round, type Spot } from './field';

/** Row by row; the cell in column c and row r is the spot (c, r) times `GRID`. */
interface Grid {
  columns: number;
  cells: Uint8Array;
}

const GRID = 10;
/** Kept on top of the walker's radius, so that the line between two free neighbours is free too. */
const CLEARANCE = 1;
const [BLOCKED, FREE, REACHED] = [0, 1, 2];

/** The last step of making a field: obstacles get their final size, and all that can be taken can be reached. */
export function settled(field: Field): Field {
  const cut = { ...field, obstacles: field.obstacles.map(cutToSize) };
  const grid = freeGround(cut);
  flood(grid, field.me);
  function withinReach<Thing extends Round>(thing: Thing, extra: number): Thing {
    const reach = field.me.r + thing.r + extra - CLEARANCE;
    const reachedWithin = (r: number) =>
      cellsIn(grid, { x: thing.x, y: thing.y, r }).filter((cell) => grid.cells[cell] === REACHED);
    if (reachedWithin(reach).length > 0) return thing;
    const spots = reachedWithin(field.W + field.H).map((cell) => spotOf(grid, cell));
    return { ...thing, ...nearestOf(spots, thing) };
  }
  return {
    ...cut,
    chests: field.chests.map((pickup) => withinReach(pickup, REACH.pickup)),
    roamers: field.roamers.map((roamer) => withinReach(roamer, REACH.roamer)),
  };
}

function freeGround({ W, H, me, obstacles }: Field): Grid {
  const [columns, rows] = [Math.floor(W / GRID) + 1, Math.floor(H / GRID) + 1];
  const grid = { columns, cells: new Uint8Array(columns * rows) };
  const border = Math.ceil(me.r / GRID);
  for (let row = border; row < rows - border; row++) {
    grid.cells.fill(FREE, row * columns + border, (row + 1) * columns - border);
  }
  for (const { x, y, r } of obstacles) {
    for (const cell of cellsIn(grid, { x, y, r: r + me.r + CLEARANCE })) grid.cells[cell] = BLOCKED;
  }
  return grid;
}

function flood({ columns, cells }: Grid, start: Spot): void {
  const open = [Math.round(start.y / GRID) * columns + Math.round(start.x / GRID)];
  for (let cell = open.pop(); cell !== undefined; cell = open.pop()) {
    if (cells[cell] !== FREE) continue;
    cells[cell] = REACHED;
    open.push(cell - 1, cell + 1, cell - columns, cell + columns);
  }
}

function cellsIn({ columns, cells }: Grid, { x, y, r }: Round): number[] {
  const first = (middle: number) => Math.max(0, Math.ceil((middle - r) / GRID));
  const inside: number[] = [];
  for (let row = first(y); row * columns < cells.length && row * GRID < y + r; row++) {
    for (let column = first(x); column < columns && column * GRID < x + r; column++) {
      if ((column * GRID - x) ** 2 + (row * GRID - y) ** 2 < r * r) inside.push(row * columns + column);
    }
  }
  return inside;
}

function spotOf({ columns }: Grid, cell: number): Spot {
  return { x: (cell % columns) * GRID, y: Math.floor(cell / columns) * GRID };
}

function nearestOf(spots: readonly Spot[], target: Spot): Spot {
  return spots.reduce((best, spot) => (distance(spot, target) < distance(best, target) ? spot : best));
}
