// Stone steps that break a wall where it faces the player, so that the way up shows.
import { mixColours } from '../../../game/core/colour';
import { times } from '../../../game/core/numbers';
import { distance, type Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { fillPolygon } from '../../fx2d/strokes';
import type { MarkedLand } from './explore-cliff';

interface Wall {
  stone: string;
  ink: string;
  drop: number;
}

/** How far stairs keep from each other and from other things, and how steep and bent the wall may be: the straightest first. */
const PLACES = { apart: 330, clear: 95, steepest: 0.45, bend: 0.6 };
const TREADS = { count: 3, width: 50, wider: 9, outline: 2 };
/** The shares of a step that its outline, its front and its top fill, from its upper edge. */
const FACES = [
  { deep: 1.25, shade: 1, light: 0 },
  { deep: 1, shade: 0.5, light: 0 },
  { deep: 0.6, shade: 0, light: 0.14 },
];

/** `edge` goes round the land clockwise. */
export function layStairs(
  pen: Pen,
  edge: readonly Spot[],
  { stone, ink, drop }: Wall,
  { obstacles, chests }: MarkedLand,
): void {
  const taken = [...obstacles, ...chests];
  const walls = edge
    .map((corner, index) => {
      const [from, to] = [edge.at(index - 1) ?? corner, edge[(index + 1) % edge.length]];
      const bend = Math.abs(slopeOf(from, corner) - slopeOf(corner, to));
      const isFacing = to.x < corner.x && corner.x < from.x;
      return { corner, slope: slopeOf(from, to), bend, isFacing };
    })
    .filter(
      ({ corner, slope, bend, isFacing }) =>
        isFacing &&
        Math.abs(slope) < PLACES.steepest &&
        bend < PLACES.bend &&
        taken.every((thing) => distance(thing, corner) > PLACES.clear),
    )
    .sort((one, other) => one.bend + Math.abs(one.slope) - other.bend - Math.abs(other.slope));
  const rise = drop / TREADS.count;
  const placed: Spot[] = [];
  for (const { corner, slope } of walls) {
    if (placed.some((other) => distance(other, corner) < PLACES.apart)) continue;
    placed.push(corner);
    const { x, y } = corner;
    times(TREADS.count, (tread) => {
      for (const [face, { deep, shade, light }] of FACES.entries()) {
        const paint = mixColours(mixColours(stone, ink, shade), '#ffffff', light);
        const half = (TREADS.width + TREADS.wider * tread) / 2 + (face === 0 ? TREADS.outline : 0);
        const [left, right, top, bottom] = [x - half, x + half, tread * rise, (tread + deep) * rise];
        const lineAt = (across: number) => y + slope * (across - x);
        const [onLeft, onRight] = [lineAt(left), lineAt(right)];
        // biome-ignore format: a corner for each pair
        fillPolygon(pen, paint, left, onLeft + top, right, onRight + top, right, onRight + bottom, left, onLeft + bottom);
      }
    });
  }
}

function slopeOf(from: Spot, to: Spot): number {
  return (to.y - from.y) / (to.x - from.x);
}
