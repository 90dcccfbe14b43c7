// Lines that wind through the land, as water and lava run.
import { clamp } from '../../../game/core/numbers';
import type { Field, Spot } from '../../../game/meta/world/field';
import { newSurface, type Pen } from '../../fx2d/canvas';
import { strokeWith } from '../../fx2d/strokes';
import { traceOutline } from './explore-outline';

export type Line = readonly Spot[];
export interface Stream {
  line: Line;
  width: number;
}
/** What it runs through, in shares of the field. */
export interface Course {
  width: number;
  through: readonly (readonly [x: number, y: number])[];
}

/** World units from one spot of a line to the next. */
export const STEP = 9;
/** Either bank swings in and out by so much, in waves of so many steps. */
const SWING = { wave: 5.5, slower: 2.3, reach: 7 };
/** World units for one pixel of a halo. */
const SOFTNESS = 12;

export function streamsOf(courses: readonly Course[], W: number, H: number): Stream[] {
  return courses.map(({ width, through }) => ({
    width,
    line: smoothLine(through.map(([x, y]) => ({ x: x * W, y: y * H }))),
  }));
}

/** Through all the points, in steps of about the same length. */
function smoothLine(points: readonly Spot[]): Line {
  const at = (index: number) => points[clamp(index, 0, points.length - 1)];
  return points.slice(1).flatMap((to, index) => {
    const from = points[index];
    const [before, after] = [at(index - 1), at(index + 2)];
    const count = Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / STEP);
    return Array.from({ length: count }, (_, step) => {
      const share = step / count;
      return {
        x: along(before.x, from.x, to.x, after.x, share),
        y: along(before.y, from.y, to.y, after.y, share),
      };
    });
  });
}

/** The curve from `from` to `to` that its neighbours bend. */
function along(before: number, from: number, to: number, after: number, share: number): number {
  const [start, end] = [(to - before) / 2, (after - from) / 2];
  const bend = 2 * from - 2 * to + start + end;
  return ((bend * share + (-3 * from + 3 * to - 2 * start - end)) * share + start) * share + from;
}

/** In one path, so that streams run into each other. */
export function fillStreams(
  pen: Pen,
  streams: readonly Stream[],
  widthOf: (width: number) => number,
  paint: string,
): void {
  pen.fillStyle = paint;
  pen.beginPath();
  for (const { line, width } of streams) {
    const bank = (side: 1 | -1) =>
      line.map((_, index) => {
        const swing = Math.sin(index / SWING.wave + side) + Math.sin(index / SWING.slower - side);
        return aside(line, index, side * (widthOf(width) / 2 + 0.5 * SWING.reach * swing));
      });
    traceOutline(pen, [...bank(1), ...bank(-1).reverse()]);
  }
  pen.fill();
}

/** What a stream does to the land around it. Small at first, and then enlarged: that melts its layers into one. */
export function paintHalo(
  pen: Pen,
  streams: readonly Stream[],
  layers: readonly { beyond: number; paint: string }[],
  { W, H }: Pick<Field, 'W' | 'H'>,
): void {
  const sheet = newSurface(W / SOFTNESS, H / SOFTNESS);
  if (!sheet) return;
  sheet.scale(1 / SOFTNESS, 1 / SOFTNESS);
  sheet.lineJoin = 'round';
  for (const { beyond, paint } of layers) {
    for (const { line, width } of streams) {
      sheet.beginPath();
      for (const { x, y } of line) sheet.lineTo(x, y);
      strokeWith(sheet, paint, width + beyond);
    }
  }
  pen.drawImage(sheet.canvas, 0, 0, W, H);
}

/** The spot beside the line, to its right if `distance` is positive. */
export function aside(line: Line, index: number, distance: number): Spot {
  const [from, to] = [line[Math.max(0, index - 1)], line[Math.min(line.length - 1, index + 1)]];
  const length = Math.hypot(to.x - from.x, to.y - from.y) || 1;
  const { x, y } = line[index];
  return { x: x - (distance * (to.y - from.y)) / length, y: y + (distance * (to.x - from.x)) / length };
}
