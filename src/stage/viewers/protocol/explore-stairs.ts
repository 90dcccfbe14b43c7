// Stone steps that break a wall where it faces the player, so that the way up shows.
import { mixColours, withOpacity } from '../../../game/core/colour';
import { distance, type Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { fillPolygon } from '../../fx2d/strokes';
import type { MarkedLand } from './explore-cliff';

/** By the corner of the rim that they lead up to. */
export interface Stairs extends Spot {
  slope: number;
  /** How high the wall is. */
  drop: number;
}

/** How far stairs keep from each other and from other things, and how steep and bent the wall may be: the straightest first. */
const PLACES = { apart: 330, clear: 95, steepest: 0.38, bend: 0.6 };
/**
 * Slabs that lie on each other, a wider one under each. From this far up, their tops are most of what shows, and the wall
 * tells only how many there are.
 */
const SLABS = { perDrop: 1 / 16, rise: 10, deep: 16, width: 72, wider: 18, outline: 2 };
/** Its top lies in the sun, but for its eastern end and where the next one stands on it; its front doesn't. */
const LIGHT = { top: 0.3, rim: 0.6, rimWidth: 2.5, front: 0.58, shade: 0.2, shadeWidth: 5 };
const CAST = { aside: 9, down: 9 };

/** From their place on the edge of a wall: half their width, and how far down they reach. */
export function reachOfStairs(drop: number): { half: number; below: number } {
  const lowest = slabsOn(drop);
  return { half: halfOf(lowest), below: frontOf(lowest) + SLABS.rise };
}

function slabsOn(drop: number): number {
  return Math.max(2, Math.round(drop * SLABS.perDrop) - 1);
}

/** Slab 0 is the land itself. */
function halfOf(slab: number): number {
  return (SLABS.width + slab * SLABS.wider) / 2;
}

function frontOf(slab: number): number {
  return slab * (SLABS.rise + SLABS.deep);
}

/** `edge` goes round the land clockwise. */
export function findStairs(
  edge: readonly Spot[],
  drop: number,
  { obstacles, chests }: MarkedLand,
  hasRoom: (corner: Spot) => boolean,
): Stairs[] {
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
        taken.every((thing) => distance(thing, corner) > PLACES.clear) &&
        hasRoom(corner),
    )
    .sort((one, other) => one.bend + Math.abs(one.slope) - other.bend - Math.abs(other.slope));
  const found: Stairs[] = [];
  for (const { corner, slope } of walls)
    if (found.every((other) => distance(other, corner) > PLACES.apart))
      found.push({ ...corner, slope, drop });
  return found;
}

/** Whether they come so near to the spot. */
export function isOnStairs({ x, y, slope, drop }: Stairs, spot: Spot, near: number): boolean {
  const { half, below } = reachOfStairs(drop);
  const [across, down] = [spot.x - x, spot.y - y - slope * (spot.x - x)];
  return Math.abs(across) < half + near && down > -near && down < below + near;
}

export function paintStairs(pen: Pen, { x, y, slope, drop }: Stairs, stone: string, ink: string): void {
  const fill = (paint: string, left: number, right: number, top: number, bottom: number) => {
    const [onLeft, onRight] = [y + slope * left, y + slope * right];
    // biome-ignore format: a corner for each pair
    fillPolygon(pen, paint, x + left, onLeft + top, x + right, onRight + top, x + right, onRight + bottom, x + left, onLeft + bottom);
  };
  const { rise, outline } = SLABS;
  const shade = withOpacity(ink, LIGHT.shade);
  const rim = mixColours(stone, '#ffffff', LIGHT.rim);
  const lowest = slabsOn(drop);
  const { half: widest, below } = reachOfStairs(drop);
  fill(shade, CAST.aside - widest, CAST.aside + widest, drop / 2, below + CAST.down);
  for (let slab = lowest; slab >= 0; slab--) {
    const [half, front] = [halfOf(slab), frontOf(slab)];
    // Where it leans against the wall.
    const back = (slab * drop) / (lowest + 1);
    const under = Math.max(0, frontOf(slab - 1) + rise);
    fill(ink, -half - outline, half + outline, back, front + rise + outline);
    fill(mixColours(stone, ink, LIGHT.front), -half, half, front, front + rise);
    fill(mixColours(stone, '#ffffff', LIGHT.top), -half, half, back, front);
    fill(shade, halfOf(slab - 1), half, back, front);
    fill(shade, -half, half, under, Math.min(front, under + LIGHT.shadeWidth));
    fill(rim, -half, half, front - LIGHT.rimWidth, front);
  }
}

function slopeOf(from: Spot, to: Spot): number {
  return (to.y - from.y) / (to.x - from.x);
}
