// A field is the coverage of one shape, 0 to 1, on the working grid. Here they are made, roughened and measured.
import { createCanvas } from '@napi-rs/canvas';
import { clamp, clamp01, lerp, smoothstep } from '../../../src/game/core/numbers';
import { Brush } from './brush';
import { noise, polar } from './plane';

export type Field = Float32Array;

/** Everything leaves at half of it or less, which smooths all edges. */
export const GRID = 1024;
const FAR = 1e8;

const context = createCanvas(GRID, GRID).getContext('2d');

export function shape(draw: (brush: Brush) => void): Field {
  context.reset();
  context.setTransform(GRID / 2, 0, 0, GRID / 2, GRID / 2, GRID / 2);
  draw(new Brush(context));
  const { data } = context.getImageData(0, 0, GRID, GRID);
  const field = new Float32Array(GRID * GRID);
  for (let index = 0; index < field.length; index++) field[index] = data[4 * index + 3] / 255;
  return field;
}

/** Any number for each place. */
export function measure(value: (x: number, y: number, index: number) => number): Field {
  const field = new Float32Array(GRID * GRID);
  for (let index = 0; index < field.length; index++)
    field[index] = value(
      (2 * (index % GRID) + 1) / GRID - 1,
      (2 * Math.floor(index / GRID) + 1) / GRID - 1,
      index,
    );
  return field;
}

export const formula = (cover: (x: number, y: number) => number): Field =>
  measure((x, y) => clamp01(cover(x, y)));
export const both = (first: Field, second: Field): Field =>
  first.map((cover, index) => cover * second[index]);
export const minus = (first: Field, second: Field): Field =>
  first.map((cover, index) => cover * (1 - second[index]));
export const union = (first: Field, second: Field): Field =>
  first.map((cover, index) => Math.max(cover, second[index]));

/** Shakes an outline so that it looks drawn by hand; `waves` is their number across the sprite. */
export function wobble(field: Field, amount: number, waves: number, seed: number): Field {
  const toGrid = (place: number) => clamp(((place + 1) * GRID - 1) / 2, 0, GRID - 2);
  return measure((x, y) => {
    const u = ((x + 1) * waves) / 2;
    const v = ((y + 1) * waves) / 2;
    const column = toGrid(x + amount * noise(u, v, seed));
    const row = toGrid(y + amount * noise(u + 31, v + 17, seed + 5));
    const at = Math.floor(row) * GRID + Math.floor(column);
    return lerp(
      lerp(field[at], field[at + 1], column % 1),
      lerp(field[at + GRID], field[at + GRID + 1], column % 1),
      row % 1,
    );
  });
}

/** Takes dry-brush streaks out of a shape; they run along `turn`. */
export function dry(
  field: Field,
  turn: number,
  amount: (x: number, y: number) => number,
  seed: number,
  fine: number,
): Field {
  const [cos, sin] = polar(turn, 1);
  return both(
    field,
    formula((x, y) =>
      bristle(noise((x * cos + y * sin) * 2.2, (y * cos - x * sin) * fine, seed), amount(x, y)),
    ),
  );
}

/** The same for a stroke bent round (0, centreY); `amount` goes by the angle from its top. */
export function dryArc(
  field: Field,
  centreY: number,
  amount: (angle: number) => number,
  seed: number,
  fine: number,
): Field {
  const streaks = formula((x, y) => {
    const angle = Math.atan2(x, centreY - y);
    return bristle(noise(1.4 * angle, Math.hypot(x, y - centreY) * fine, seed), amount(angle));
  });
  return both(field, streaks);
}

/** The distance to the edge inside a shape, in the plane's units. */
export function depth(field: Field): Field {
  const squares = field.map((cover) => (cover > 0.5 ? FAR : 0));
  for (let column = 0; column < GRID; column++) spreadDistances(squares, column, GRID);
  for (let row = 0; row < GRID; row++) spreadDistances(squares, row * GRID, 1);
  return squares.map((square) => (2 * Math.min(Math.sqrt(square), GRID)) / GRID);
}

/** Three box blurs each way. */
export function blur(field: Field, radius: number): Field {
  const reach = Math.max(1, Math.round((radius * GRID) / 3.6));
  let blurred = field;
  for (let pass = 0; pass < 3; pass++) blurred = boxBlur(boxBlur(blurred, reach, 1, GRID), reach, GRID, 1);
  return blurred;
}

function bristle(grain: number, amount: number): number {
  return smoothstep(-0.05, 0.05, 0.5 * grain + 0.5 - amount);
}

function boxBlur(field: Field, reach: number, step: number, lineStep: number): Field {
  const blurred = new Float32Array(field.length);
  for (let start = 0; start < GRID * lineStep; start += lineStep) {
    let sum = 0;
    for (let place = -reach; place < GRID; place++) {
      if (place + reach < GRID) sum += field[start + (place + reach) * step];
      if (place > reach) sum -= field[start + (place - reach - 1) * step];
      if (place >= 0) blurred[start + place * step] = sum / (2 * reach + 1);
    }
  }
  return blurred;
}

/** One line of the exact distance transform: the lower envelope of a parabola over every cell. */
function spreadDistances(squares: Field, start: number, step: number): void {
  const line = new Float64Array(GRID).map((_, place) => squares[start + place * step]);
  const apexes = [0];
  const begins = [Number.NEGATIVE_INFINITY];
  const crossing = (place: number, apex: number) =>
    (line[place] + place ** 2 - line[apex] - apex ** 2) / (2 * (place - apex));
  for (let place = 1; place < GRID; place++) {
    while (crossing(place, apexes[apexes.length - 1]) <= begins[begins.length - 1]) {
      apexes.pop();
      begins.pop();
    }
    begins.push(crossing(place, apexes[apexes.length - 1]));
    apexes.push(place);
  }
  for (let place = 0, lowest = 0; place < GRID; place++) {
    while (begins[lowest + 1] < place) lowest++;
    squares[start + place * step] = (place - apexes[lowest]) ** 2 + line[apexes[lowest]];
  }
}
