// A height for every place of a field, known on a grid, and the lines that join equal heights.
import { clamp, lerp } from '../../../game/core/numbers';
import type { Field, Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { traceOutline } from './explore-outline';

export interface Heights {
  columns: number;
  rows: number;
  /** Row by row. */
  values: Float32Array;
}

/** Where a line crosses the side of a cell, and the side that it crosses next. */
interface Crossing {
  spot: Spot;
  leadsTo: number;
}

/** World units from one spot of the grid to the next, and how many spots lie beyond each border. */
const GRID = 10;
const BEYOND = 3;

export function measureHeights({ W, H }: Pick<Field, 'W' | 'H'>, heightOf: (spot: Spot) => number): Heights {
  const [columns, rows] = [W, H].map((side) => Math.ceil(side / GRID) + 1 + 2 * BEYOND);
  const values = new Float32Array(columns * rows);
  for (const index of values.keys())
    values[index] = heightOf(spotAt(index % columns, Math.floor(index / columns)));
  return { columns, rows, values };
}

/** Each height becomes the mean of those around it: that rounds all corners. */
export function softened({ columns, rows, values }: Heights, reach: number): Heights {
  const meanAlong = (from: Float32Array, stride: number, length: number) =>
    from.map((_, index) => {
      const place = Math.floor(index / stride) % length;
      let sum = 0;
      for (let away = -reach; away <= reach; away++)
        sum += from[index + (clamp(place + away, 0, length - 1) - place) * stride];
      return sum / (2 * reach + 1);
    });
  return { columns, rows, values: meanAlong(meanAlong(values, 1, columns), columns, rows) };
}

export function heightAt({ columns, rows, values }: Heights, { x, y }: Spot): number {
  const across = clamp(x / GRID + BEYOND, 0, columns - 1.001);
  const down = clamp(y / GRID + BEYOND, 0, rows - 1.001);
  const [column, row] = [Math.floor(across), Math.floor(down)];
  const on = (line: number) => {
    const first = line * columns + column;
    return lerp(values[first], values[first + 1], across - column);
  };
  return lerp(on(row), on(row + 1), down - row);
}

/** Adds all that lies higher than `level` to the pen's path. What reaches the border ends a little beyond it. */
export function traceAbove(pen: Pen, heights: Heights, level: number): void {
  const next = crossingsAbove(heights, level);
  while (next.size > 0) {
    const outline: Spot[] = [];
    for (let [key] = next.keys(); ; ) {
      const crossing = next.get(key);
      if (!crossing) break;
      outline.push(crossing.spot);
      next.delete(key);
      key = crossing.leadsTo;
    }
    traceOutline(pen, outline);
  }
}

/**
 * Where the line crosses the sides of the cells. Round each cell clockwise, it goes from where the high land ends to where
 * it begins again, and there into the next cell.
 */
function crossingsAbove({ columns, rows, values }: Heights, level: number): Map<number, Crossing> {
  const next = new Map<number, Crossing>();
  const heightOf = (column: number, row: number) => {
    const isBorder = column === 0 || row === 0 || column === columns - 1 || row === rows - 1;
    return isBorder ? -1 : values[row * columns + column] - level;
  };
  for (let row = 0; row < rows - 1; row++) {
    for (let column = 0; column < columns - 1; column++) {
      const corners = CORNERS.map(([right, below]) => heightOf(column + right, row + below));
      const isHigh = (corner: number) => corners[corner % 4] > 0;
      const keyOf = (side: number) => {
        const [right, below, isUpright] = SIDES[side % 4];
        return 2 * ((row + below) * columns + column + right) + isUpright;
      };
      for (const [side, [right, below]] of CORNERS.entries()) {
        if (!isHigh(side) || isHigh(side + 1)) continue;
        const after = (side + 1) % 4;
        const share = corners[side] / (corners[side] - corners[after]);
        const spot = spotAt(
          column + lerp(right, CORNERS[after][0], share),
          row + lerp(below, CORNERS[after][1], share),
        );
        let begins = side + 1;
        while (isHigh(begins) || !isHigh(begins + 1)) begins++;
        next.set(keyOf(side), { spot, leadsTo: keyOf(begins) });
      }
    }
  }
  return next;
}

/** Of a cell, clockwise from its upper left. Each side begins at the corner of the same number. */
const CORNERS = [
  [0, 0],
  [1, 0],
  [1, 1],
  [0, 1],
] as const;
/** The spot of the grid that a side starts from, and whether it runs down from there. */
const SIDES = [
  [0, 0, 0],
  [1, 0, 1],
  [0, 1, 0],
  [0, 0, 1],
] as const;

function spotAt(column: number, row: number): Spot {
  return { x: (column - BEYOND) * GRID, y: (row - BEYOND) * GRID };
}
