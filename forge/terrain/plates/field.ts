// Numbers over an arena's floor, kept on a coarse grid and read smoothly.

import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { clamp } from '../../../src/game/core/numbers';

export interface Size {
  width: number;
  height: number;
}

/**
 * Takes a place in the arena's own units, not in grid cells.
 */
export type Field = (x: number, y: number) => number;

const DISTANCE_CELL = 4;
/**
 * Large but finite: with Infinity, `crossing` would subtract one from another and get NaN.
 */
const FAR = 1e9;

/** Works a dear function out once for each grid point. */
export function sampled({ width, height }: Size, cell: number, value: Field): Field {
  // The spare columns give the far edge a neighbour to blend with: a width of 442 in cells of 4
  // makes 113 columns, the last at 448.
  const columns = Math.ceil(width / cell) + 2;
  const rows = Math.ceil(height / cell) + 2;
  const values = new Float32Array(columns * rows).map((_, index) =>
    value((index % columns) * cell, Math.floor(index / columns) * cell),
  );
  return reader(values, columns, rows, cell);
}

/** Distance to whatever `draw` marks; negative inside it. */
export function distanceTo({ width, height }: Size, draw: (pen: SKRSContext2D) => void): Field {
  const columns = Math.ceil(width / DISTANCE_CELL) + 2;
  const rows = Math.ceil(height / DISTANCE_CELL) + 2;
  const pen = createCanvas(columns, rows).getContext('2d');
  // Puts the arena's origin at the centre of the first pixel, so that pixel i stands for the
  // distance 4 × i, as `reader` expects.
  pen.translate(0.5, 0.5);
  pen.scale(1 / DISTANCE_CELL, 1 / DISTANCE_CELL);
  draw(pen);
  const { data } = pen.getImageData(0, 0, columns, rows);
  // Only opacity counts, not colour: a cell is marked when about half covered. Of the two
  // distances one is zero in every cell, so their difference gives the sign.
  const outside = squaredDistances((index) => data[index * 4 + 3] > 127, columns, rows);
  const inside = squaredDistances((index) => data[index * 4 + 3] <= 127, columns, rows);
  const signed = outside.map((squared, index) =>
    Math.min(3000, (Math.sqrt(squared) - Math.sqrt(inside[index])) * DISTANCE_CELL),
  );
  return reader(
    blurred(blurred(blurred(blurred(signed, 1), columns), 1), columns),
    columns,
    rows,
    DISTANCE_CELL,
  );
}

function reader(values: Float32Array, columns: number, rows: number, cell: number): Field {
  return (x, y) => {
    // Places outside read the edge. The limit stays just under the last column, so `index + 1`
    // still exists.
    const across = clamp(x / cell, 0, columns - 1.001);
    const down = clamp(y / cell, 0, rows - 1.001);
    const index = Math.floor(down) * columns + Math.floor(across);
    const right = across % 1;
    const top = values[index] + (values[index + 1] - values[index]) * right;
    const bottom = values[index + columns] + (values[index + columns + 1] - values[index + columns]) * right;
    return top + (bottom - top) * (down % 1);
  };
}

function blurred(values: Float32Array, step: number): Float32Array {
  return values.map((value, index) => {
    // Beyond either end of the array the value stands in for its neighbour.
    const before = values[index - step] ?? value;
    const after = values[index + step] ?? value;
    // A jump means that the neighbour lies on the far side of the grid.
    return Math.abs(before - after) > 8 * DISTANCE_CELL ? value : (before + value + after) / 3;
  });
}

function squaredDistances(marked: (index: number) => boolean, columns: number, rows: number): Float32Array {
  const squared = new Float32Array(columns * rows).map((_, index) => (marked(index) ? 0 : FAR));
  // Columns first, then rows on their result: a mark 4 rows and 3 columns away gives 16, then 16 +
  // 9 = 25.
  for (let column = 0; column < columns; column++) sweep(squared, column, columns, rows);
  for (let row = 0; row < rows; row++) sweep(squared, row * columns, 1, columns);
  return squared;
}

/** One line of the exact distance transform: the lower envelope of a parabola standing on each cell. */
function sweep(squared: Float32Array, start: number, step: number, length: number): void {
  // A copy, because the line is overwritten below while its old values are still needed.
  const heights = new Float64Array(length).map((_, index) => squared[start + index * step]);
  // `feet` holds the cells whose parabolas are lowest somewhere, from left to right, and `from`
  // holds where each takes over.
  const feet = [0];
  const from = [-Infinity];
  // Where two parabolas meet: with equal heights at 0 and 4, that is 16 / 8 = 2.
  const crossing = (a: number, b: number) => (heights[a] + a * a - heights[b] - b * b) / (2 * (a - b));
  for (let index = 1; index < length; index++) {
    // If the new parabola wins before the last one even begins, the last is nowhere lowest and
    // goes. The -Infinity at the start keeps the first from being popped.
    while (crossing(index, feet[feet.length - 1]) <= from[from.length - 1]) {
      feet.pop();
      from.pop();
    }
    from.push(crossing(index, feet[feet.length - 1]));
    feet.push(index);
  }
  for (let index = 0, piece = 0; index < length; index++) {
    // `piece` only moves forwards, so a line takes time in proportion to its length.
    while (piece + 1 < from.length && from[piece + 1] < index) piece++;
    squared[start + index * step] = (index - feet[piece]) ** 2 + heights[feet[piece]];
  }
}
