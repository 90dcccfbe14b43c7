// Metal and gems for crests that are looked at closely: every shape is cut into facets, and each facet takes the light
// that its slope allows. The middle of a crest is 0,0; it reaches 100 to each side.
import { mixColours } from '../../../../game/core/colour';
import { deep, INK, lit } from '../../icons/palette';

type Point = readonly [x: number, y: number];
export type Shape = readonly Point[];

const OUTLINE = 4.6;
/** From the upper left, as in the whole game. */
const LIGHT: Point = [-0.47, -0.88];
const LIT = 0.62;
const SHADED = 0.85;

/** "x,y x,y …" */
export function shape(text: string): Shape {
  return text.split(' ').map((pair) => {
    const [x, y] = pair.split(',').map(Number);
    return [x, y];
  });
}

/** Its right half, from the top down to the middle line; the left half is the same. */
export function mirrored(text: string): Shape {
  const half = shape(text);
  const other = half.filter(([x]) => x > 0).map(([x, y]): Point => [-x, y]);
  return [...half, ...other.toReversed()];
}

/** The corners take the given distances from the middle in turn. */
export function ring(corners: number, ...reach: number[]): Shape {
  return Array.from({ length: corners }, (_, corner) => {
    const angle = (2 * Math.PI * corner) / corners - Math.PI / 2;
    const radius = reach[corner % reach.length];
    return [radius * Math.cos(angle), radius * Math.sin(angle)];
  });
}

export function moved(form: Shape, x: number, y: number, scale = 1, degrees = 0): Shape {
  const turn = (degrees * Math.PI) / 180;
  const [cos, sin] = [Math.cos(turn) * scale, Math.sin(turn) * scale];
  return form.map(([px, py]) => [x + px * cos - py * sin, y + px * sin + py * cos]);
}

export function inset(form: Shape, by: number): Shape {
  return form.map(([x, y]) => {
    const share = 1 - by / Math.hypot(x, y);
    return [x * share, y * share];
  });
}

/** All facets meet in one point. */
export function gem(form: Shape, colour: string, peak = middleOf(form)): string {
  return (
    outlined(form) +
    facets(
      form,
      form.map(() => peak),
      colour,
    )
  );
}

/** A raised rim, and what it frames. */
export function rim(form: Shape, width: number, colour: string): string {
  return outlined(form) + facets(form, inset(form, width), colour);
}

/** A bent strip between two lines of as many points, as a crescent is. */
export function strip(outer: Shape, inner: Shape, colour: string): string {
  const form = [...outer, ...inner.toReversed()];
  const ridge = outer.map(([x, y], at): Point => [(x + inner[at][0]) / 2, (y + inner[at][1]) / 2]);
  return outlined(form) + facets(form, [...ridge, ...ridge.toReversed()], colour);
}

export function flat(form: Shape, fill: string, more = ''): string {
  return `<path d="${pathOf(form)}" fill="${fill}" ${more}/>`;
}

export function outlined(form: Shape): string {
  return flat(form, INK, `stroke="${INK}" stroke-width="${OUTLINE}" stroke-linejoin="round"`);
}

/** Neighbours overlap by a hair, so that nothing shines through between them. */
function facets(form: Shape, inner: Shape, colour: string): string {
  const clockwise = Math.sign(areaOf(form));
  return form
    .map((from, at) => {
      const next = (at + 1) % form.length;
      const [dx, dy] = [form[next][0] - from[0], form[next][1] - from[1]];
      const slope = (clockwise * (dy * LIGHT[0] - dx * LIGHT[1])) / (Math.hypot(dx, dy) || 1);
      const tone = toneOf(colour, slope);
      const facet = [from, form[next], inner[next], inner[at]];
      return flat(facet, tone, `stroke="${tone}" stroke-width=".5"`);
    })
    .join('');
}

function toneOf(colour: string, slope: number): string {
  return slope > 0 ? lit(colour, slope * LIT) : mixColours(colour, deep(colour, 2), -slope * SHADED);
}

function areaOf(form: Shape): number {
  return form.reduce((sum, [x, y], at) => {
    const [nextX, nextY] = form[(at + 1) % form.length];
    return sum + x * nextY - nextX * y;
  }, 0);
}

function middleOf(form: Shape): Point {
  const sum = (axis: 0 | 1) => form.reduce((total, point) => total + point[axis], 0) / form.length;
  return [sum(0), sum(1)];
}

function pathOf(form: Shape): string {
  return `M${form.map((point) => point.map((value) => Math.round(value * 10) / 10).join(' ')).join('L')}z`;
}
