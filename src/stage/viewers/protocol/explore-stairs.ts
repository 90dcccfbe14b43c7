// Stairs that are cut into a wall where it faces the player, so that the way up shows: worn steps between two rows of
// rocks. The first one lies as high as the land that they lead to.
import { mixColours, withOpacity } from '../../../game/core/colour';
import { lerp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { distance, type Spot } from '../../../game/meta/world/field';
import { type Paint, type Pen, withStops } from '../../fx2d/canvas';
import { fillPolygon, strokeWith } from '../../fx2d/strokes';
import type { MarkedLand } from './explore-cliff';
import { isInside, outlineOf, traceOutline } from './explore-outline';

/** By the corner of the rim that they lead up to. */
export interface Stairs extends Spot {
  slope: number;
  /** How high the wall is. */
  drop: number;
}

interface StairPaints {
  stone: string;
  shade: string;
  ink: string;
  /** What some of the rocks beside them are overgrown with. */
  turf?: string;
}

/** Its top ends at the brink. */
interface Slab {
  half: number;
  brink: number;
  deep: number;
  rise: number;
}

/**
 * How far stairs keep from each other, and how steep and bent the wall may be: the straightest first. They slope less than it
 * does. `held` is how much of their width must lie against it, and `uneven` how far it may draw back there.
 */
const PLACES = { apart: 330, steepest: 0.38, bend: 0.6, straighter: 0.4, uneven: 38, held: 0.8 };
/** In radii of what stands near the stairs: how wide it is, and how high up the picture it hides them. */
const STANDING = { near: 1.2, hides: 1.3 };
const CHEST_RADIUS = 36;
/**
 * A flight is cut into the land by a share of the wall's height, and comes a few world units out of it. A high wall has a
 * wide one. `flare` is how wide it is at the top, as a share of its foot.
 */
const FLIGHT = {
  inset: 0.85,
  out: 14,
  perStep: 15,
  fewest: 3,
  half: { low: 43, high: 54 },
  highFrom: 56,
  flare: 0.84,
  /** How much of the height shows as the fronts of its steps: broad treads look worn and walked on. */
  front: 0.72,
};
/** They hold the land back on both sides. */
const ROCKS = {
  width: 17,
  apart: 23,
  smallest: 12,
  largest: 21,
  flat: 0.72,
  corners: 9,
  uneven: 0.3,
  height: 9,
  mossy: 0.22,
};
/** Of the stone, towards white. */
const SUNNY = { worn: 0.14, nosing: 0.5, rock: 0.3 };
/** Of the stone, towards the wall's shade. */
const SHADY = { foot: 0.1, ends: 0.1, riser: 0.58, rock: 0.6, top: 0.3, moss: 0.38 };
const LINE = { ink: 3.8, rim: 2.4, thin: 1.6 };
/** How far feet have hollowed the steps in the middle. */
const SAG = 3;
/** The rocks in the west keep the sun off the ends of the steps, and each step off the back of the next. */
const SHADOW = { aside: 11, opacity: 0.26, below: 0.1, deep: 7 };
/** On the wall and the ground in the east. */
const CAST = { shadowColor: 'rgba(20,8,60,.55)', shadowBlur: 16, shadowOffsetX: 10, shadowOffsetY: 7 };

/** From their place on the edge of a wall: half their width, and how far up into the land and down they reach. */
export function reachOfStairs(drop: number): { half: number; above: number; below: number } {
  const { inset, out, half, highFrom } = FLIGHT;
  return {
    half: (drop < highFrom ? half.low : half.high) + ROCKS.width,
    above: inset * drop,
    below: drop + out,
  };
}

/** `edge` goes round the land clockwise. */
export function findStairs(
  edge: readonly Spot[],
  drop: number,
  { obstacles, chests }: MarkedLand,
  hasRoom: (corner: Spot) => boolean,
): Stairs[] {
  const stairsAt = (corner: Spot, slope: number): Stairs => ({
    ...corner,
    slope: PLACES.straighter * slope,
    drop,
  });
  const standing = [...obstacles, ...chests.map(({ x, y }) => ({ x, y, r: CHEST_RADIUS }))];
  const isFree = (stairs: Stairs) =>
    standing.every(({ x, y, r }) =>
      [y, y - STANDING.hides * r].every((height) => !isOnStairs(stairs, { x, y: height }, STANDING.near * r)),
    );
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
        isFree(stairsAt(corner, slope)) &&
        hasRoom(corner),
    )
    .sort((one, other) => one.bend + Math.abs(one.slope) - other.bend - Math.abs(other.slope));
  const places = walls.map(({ corner, slope }) => stairsAt(corner, slope));
  const heldPlaces = places.filter((stairs) => liesInWall(stairs, edge));
  // Better one flight that stands a little free than no way up at all.
  const found: Stairs[] = [];
  for (const stairs of heldPlaces.length > 0 ? heldPlaces : places.slice(0, 1))
    if (found.every((other) => distance(other, stairs) > PLACES.apart)) found.push(stairs);
  return found;
}

/** Else one side of them would stand free in the open. */
function liesInWall({ x, y, slope, drop }: Stairs, edge: readonly Spot[]): boolean {
  const half = PLACES.held * reachOfStairs(drop).half;
  return [-half, half].every((side) => isInside(edge, { x: x + side, y: y + slope * side - PLACES.uneven }));
}

/** Whether they come so near to the spot. */
export function isOnStairs({ x, y, slope, drop }: Stairs, spot: Spot, near: number): boolean {
  const { half, above, below } = reachOfStairs(drop);
  const [across, down] = [spot.x - x, spot.y - y - slope * (spot.x - x)];
  return Math.abs(across) < half + near && down > -above - near && down < below + near;
}

export function paintStairs(pen: Pen, stairs: Stairs, paints: StairPaints, chance: () => number): void {
  const { drop } = stairs;
  const { half, above, below } = reachOfStairs(drop);
  const widest = half - ROCKS.width;
  const halfAt = (down: number) => widest * lerp(FLIGHT.flare, 1, (down + above) / (below + above));
  const fill = filling(pen, stairs);
  pen.save();
  setFields(pen, CAST);
  fill(paints.ink, -widest, widest, 0, below);
  pen.restore();
  fill(paints.ink, -widest, widest, -above, below + LINE.thin);

  const count = Math.max(FLIGHT.fewest, Math.round(drop / FLIGHT.perStep));
  const rise = (FLIGHT.front * drop) / count;
  const deep = (above + below - FLIGHT.front * drop) / (count - 1);
  for (let step = 0; step < count; step++) {
    const brink = step * (deep + rise) - above;
    const tone = mixColours(paints.stone, paints.shade, (SHADY.foot * step) / (count - 1));
    paintSlab(pen, stairs, { half: halfAt(brink), brink, deep, rise }, { ...paints, stone: tone });
  }
  fill(withOpacity(paints.ink, SHADOW.opacity), -widest, SHADOW.aside - widest, -above, below);
  for (let down = -above; down < below; down += ROCKS.apart)
    for (const side of [-1, 1]) layRock(pen, stairs, { side, half: halfAt(down), down }, paints, chance);
}

function layRock(
  pen: Pen,
  stairs: Stairs,
  { side, half, down }: { side: number; half: number; down: number },
  { stone, shade, ink, turf }: StairPaints,
  chance: () => number,
): void {
  const { width, smallest, largest, flat, corners, uneven, height } = ROCKS;
  const across = side * (half + width * lerp(0.3, 0.5, chance()));
  const size = lerp(smallest, largest, chance());
  const [x, y] = [stairs.x + across, stairs.y + stairs.slope * across + down - height];
  const top = outlineOf({ x, y, across: size, down: flat * size, corners, uneven }, chance);
  pen.beginPath();
  traceOutline(
    pen,
    top.map((corner) => ({ x: corner.x, y: corner.y + (corner.y > y ? height : 0) })),
  );
  strokeWith(pen, ink, LINE.ink);
  pen.fillStyle = mixColours(stone, shade, SHADY.rock);
  pen.fill();
  pen.beginPath();
  traceOutline(pen, top);
  const isMossy = turf !== undefined && chance() < ROCKS.mossy;
  pen.fillStyle = isMossy
    ? mixColours(turf, shade, SHADY.moss)
    : mixColours(stone, shade, SHADY.top * chance());
  pen.fill();
  strokeWith(pen, withOpacity('#ffffff', SUNNY.rock), LINE.thin);
}

/** One step: its top, its worn edge, and its front. */
function paintSlab(
  pen: Pen,
  stairs: Stairs,
  { half, brink, deep, rise }: Slab,
  { stone, shade, ink }: StairPaints,
): void {
  const { x, y, slope } = stairs;
  const fill = filling(pen, stairs);
  const dark = withOpacity(ink, SHADOW.opacity);
  const ends = mixColours(stone, shade, SHADY.ends);
  const tread = withStops(pen.createLinearGradient(x - half, 0, x + half, 0), [
    [0, ends],
    [0.5, mixColours(stone, '#ffffff', SUNNY.worn)],
    [1, ends],
  ]);
  const back = brink - deep;
  // The land itself is the top of the first.
  if (brink > -reachOfStairs(stairs.drop).above) {
    fill(tread, -half, half, back, brink);
    fill(dark, -half, half, back, back + LINE.thin);
    fill(withOpacity(ink, SHADOW.below), -half, half, back, back + SHADOW.deep);
  }
  fill(mixColours(stone, shade, SHADY.riser), -half, half, brink, brink + rise);
  fill(dark, -half, half, brink + rise / 2, brink + rise);
  pen.beginPath();
  pen.moveTo(x - half, y + brink - slope * half);
  pen.quadraticCurveTo(x, y + brink + 2 * SAG, x + half, y + brink + slope * half);
  strokeWith(pen, mixColours(stone, '#ffffff', SUNNY.nosing), LINE.rim);
}

/** Fills boxes that lie along the wall: `across` and `down` from the place of the stairs. */
function filling(pen: Pen, { x, y, slope }: Stairs) {
  return (paint: Paint, left: number, right: number, top: number, bottom: number): void => {
    const [onLeft, onRight] = [y + slope * left, y + slope * right];
    // biome-ignore format: a corner for each pair
    fillPolygon(pen, paint, x + left, onLeft + top, x + right, onRight + top, x + right, onRight + bottom, x + left, onLeft + bottom);
  };
}

function slopeOf(from: Spot, to: Spot): number {
  return (to.y - from.y) / (to.x - from.x);
}
