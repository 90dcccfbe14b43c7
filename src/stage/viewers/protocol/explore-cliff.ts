// A step in the land as it is seen from the south: a rim of turf that hangs over a wall of painted stones.
import { shadeColour, withOpacity } from '../../../game/core/colour';
import { clamp01, lerp, TAU } from '../../../game/core/numbers';
import type { Field, Spot } from '../../../game/meta/world/field';
import { INK, type Pen } from '../../fx2d/canvas';

export interface MarkedLand extends Pick<Field, 'W' | 'H' | 'obstacles'> {
  chests: readonly Spot[];
}

export interface Terrace {
  edge: readonly Spot[];
  /** Where the ground's picture begins on it: one that ran on from level to level would make them look like one. */
  shift: Spot;
}

/** What the land is made of: what grows or lies on it, and the stone below. */
export interface Earth {
  turf: string;
  stone: string;
  /** Whether blades grow out of it. */
  grows?: boolean;
  /** The colour of its low land, where dusk would look like dirt. */
  shade?: readonly [red: number, green: number, blue: number];
  /** The light that its crystals throw on the ground. */
  glow?: string;
  /** What tells the place at a glance: painted into its ground, in place of gentle rises. */
  marks?(pen: Pen, land: MarkedLand, chance: () => number, isGreen: (spot: Spot) => boolean): void;
  /** The level land that the marks have raised, from the lowest up. */
  terraces?(land: MarkedLand, chance: () => number): Terrace[];
  /** Tells how far inside its streams a spot lies: negative on land. */
  depths?(land: MarkedLand): (spot: Spot) => number;
  /** Tells where a small thing would lie across a wall that the marks have raised. */
  walls?(land: MarkedLand, chance: () => number): (spot: Spot) => boolean;
  /** Whether its streams have a crust that carries the walker. */
  isCrusted?: boolean;
}

/** From its left end to its right one, in the units of the field. */
interface Cliff {
  from: number;
  to: number;
  /** Where the land breaks off. */
  rimAt(x: number): number;
  /** How far it drops there. */
  dropAt(x: number): number;
}

type Line = (x: number) => number;

/** One of many side by side: where it ends, and how far it hangs over the wall. */
interface Lobe {
  end: number;
  hang: number;
}

const STEP = 5;
const INK_WIDTH = 3.5;
const STONE = { narrowest: 24, widest: 50, gap: 1.6, jitter: 2.6, uneven: 0.13 };
/** A wall this deep has two rows of stones. */
const TWO_ROWS = 30;
/** The parts of a stone by how far they are drawn in towards its upper left, and how light they are. */
const FACETS = [
  { share: 1, light: -0.3 },
  { share: 0.82, light: 0 },
  { share: 0.42, light: 0.3 },
];
const TURF = { narrowest: 13, widest: 30, shortest: 6, longest: 15, tapers: 60 };
/** Bands from the open land to the rim: the farther above it, the fainter. */
const TURF_BANDS = [
  { above: 17, opacity: 0.28 },
  { above: 11, opacity: 0.45 },
  { above: 6, opacity: 1 },
];
const RIM_LIGHT = { above: 3.5, width: 3, light: 0.36, inset: 24 };
/** From the wall down: layers that add up to a soft shade. */
const FOOT_SHADES = [30, 20, 11];
const SHADE = 'rgba(20,18,58,.13)';
const FOOT = { share: 0.55, colour: 'rgba(26,14,44,.34)' };
const PEBBLE = { every: 120, smallest: 6, largest: 12 };
/** Its stones from the largest on, in radii. */
const HEAP = [
  { across: 0, down: 0, share: 1 },
  { across: 1.5, down: 0.35, share: 0.62 },
  { across: -0.9, down: 0.75, share: 0.45 },
];
const BLADES = { every: 150, count: 4, tallest: 23, spread: 6 };

export function paintCliff(pen: Pen, cliff: Cliff, earth: Earth, chance: () => number): void {
  const { from, to, rimAt, dropAt } = cliff;
  const footAt: Line = (x) => rimAt(x) + dropAt(x);
  const fringe = fringeOf(cliff, chance);
  for (const depth of FOOT_SHADES)
    fillBand(pen, cliff, footAt, (x) => footAt(x) + depth * clamp01(dropAt(x) / TWO_ROWS), SHADE);

  pen.lineJoin = 'round';
  pen.strokeStyle = INK;
  pen.lineWidth = 2 * INK_WIDTH;
  traceBand(pen, cliff, rimAt, footAt);
  pen.stroke();
  fillBand(pen, cliff, rimAt, footAt, shadeColour(earth.stone, -0.72));
  layStones(pen, cliff, earth.stone, chance);
  fillBand(pen, cliff, (x) => rimAt(x) + FOOT.share * dropAt(x), footAt, FOOT.colour);

  // Their feet vanish behind the rim.
  if (earth.grows) {
    for (let x = from + 34; x < to - 34; x += BLADES.every * lerp(0.3, 1.7, chance()))
      growBlades(pen, { x, y: rimAt(x) - 1 }, earth.turf, chance);
  }
  hangTurf(pen, cliff, earth.turf, fringe);
  strewPebbles(pen, cliff, earth.stone, chance);
}

function traceBand(pen: Pen, { from, to }: Cliff, top: Line, bottom: Line): void {
  pen.beginPath();
  for (let x = from; x < to; x += STEP) pen.lineTo(x, top(x));
  pen.lineTo(to, top(to));
  for (let x = to; x > from; x -= STEP) pen.lineTo(x, bottom(x));
  pen.lineTo(from, bottom(from));
  pen.closePath();
}

function fillBand(pen: Pen, cliff: Cliff, top: Line, bottom: Line, paint: string): void {
  pen.fillStyle = paint;
  traceBand(pen, cliff, top, bottom);
  pen.fill();
}

/** Columns of uneven width; where the wall is deep enough, a low stone carries a high one. */
function layStones(pen: Pen, cliff: Cliff, colour: string, chance: () => number): void {
  for (let left = cliff.from; left < cliff.to; ) {
    const right = Math.min(cliff.to, left + lerp(STONE.narrowest, STONE.widest, chance()));
    const split = cliff.dropAt((left + right) / 2) > TWO_ROWS ? lerp(0.36, 0.8, chance()) : 1;
    layStone(pen, cliff, { left, right, top: 0, bottom: split }, colour, chance);
    if (split < 1) {
      const middle = lerp(left, right, lerp(0.35, 0.65, chance()));
      layStone(pen, cliff, { left, right: middle, top: split, bottom: 1 }, colour, chance);
      layStone(pen, cliff, { left: middle, right, top: split, bottom: 1 }, colour, chance);
    }
    left = right;
  }
}

interface Place {
  left: number;
  right: number;
  /** Shares of the wall's drop. */
  top: number;
  bottom: number;
}

function layStone(
  pen: Pen,
  { rimAt, dropAt }: Cliff,
  { left, right, top, bottom }: Place,
  colour: string,
  chance: () => number,
): void {
  const loose = () => lerp(-STONE.jitter, STONE.jitter, chance());
  const corner = (x: number, share: number, inward: number): Spot => ({
    x: x + loose(),
    y: rimAt(x) + share * dropAt(x) + inward + 0.5 * loose(),
  });
  const [start, end] = [left + STONE.gap, right - STONE.gap];
  const corners = [
    corner(start, top, STONE.gap),
    corner(end, top, STONE.gap),
    corner(end, bottom, -STONE.gap),
    corner(start, bottom, -STONE.gap),
  ];
  const tint = lerp(-STONE.uneven, STONE.uneven, chance());
  const lit = { x: lerp(start, end, 0.3), y: lerp(corners[0].y, corners[3].y, 0.2) };
  for (const { share, light } of FACETS) {
    pen.fillStyle = shadeColour(colour, light + tint);
    traceRounded(
      pen,
      corners.map(({ x, y }) => ({ x: lerp(lit.x, x, share), y: lerp(lit.y, y, share) })),
    );
    pen.fill();
  }
}

/** With its corners cut round. */
function traceRounded(pen: Pen, corners: readonly Spot[]): void {
  const between = (one: Spot, other: Spot, share: number) =>
    [lerp(one.x, other.x, share), lerp(one.y, other.y, share)] as const;
  pen.beginPath();
  for (const [index, corner] of corners.entries()) {
    const before = corners.at(index - 1) ?? corner;
    const after = corners[(index + 1) % corners.length];
    pen.lineTo(...between(corner, before, 0.3));
    pen.quadraticCurveTo(corner.x, corner.y, ...between(corner, after, 0.3));
  }
  pen.closePath();
}

function fringeOf({ from, to, dropAt }: Cliff, chance: () => number): Lobe[] {
  const lobes: Lobe[] = [];
  for (let end = from; end < to; ) {
    const start = end;
    end = Math.min(to, end + lerp(TURF.narrowest, TURF.widest, chance()));
    const room = clamp01(dropAt((start + end) / 2) / TWO_ROWS);
    lobes.push({ end, hang: room * lerp(TURF.shortest, TURF.longest, chance()) });
  }
  return lobes;
}

function hangTurf(pen: Pen, cliff: Cliff, colour: string, fringe: readonly Lobe[]): void {
  const { from, to, rimAt } = cliff;
  pen.save();
  // Above the rim the turf has no line: it goes over into the land.
  traceBand(pen, cliff, rimAt, (x) => rimAt(x) + 4 * TURF.longest);
  pen.clip();
  pen.lineWidth = 2 * INK_WIDTH - 1;
  pen.strokeStyle = INK;
  traceTurf(pen, cliff, fringe, 0);
  pen.stroke();
  pen.restore();
  for (const { above, opacity } of TURF_BANDS) {
    pen.fillStyle = withOpacity(colour, opacity);
    traceTurf(pen, cliff, fringe, above);
    pen.fill();
  }
  pen.strokeStyle = shadeColour(colour, RIM_LIGHT.light);
  pen.lineWidth = RIM_LIGHT.width;
  pen.lineCap = 'round';
  pen.beginPath();
  for (let x = from + RIM_LIGHT.inset; x < to - RIM_LIGHT.inset; x += STEP)
    pen.lineTo(x, rimAt(x) - RIM_LIGHT.above);
  pen.stroke();
}

function traceTurf(pen: Pen, { from, to, rimAt }: Cliff, fringe: readonly Lobe[], above: number): void {
  pen.beginPath();
  pen.moveTo(from, rimAt(from));
  let left = from;
  for (const { end, hang } of fringe) {
    const low = (rimAt(left) + rimAt(end)) / 2 + 1.5 * hang;
    pen.bezierCurveTo(left, low, lerp(left, end, 0.75), low, end, rimAt(end) + 1);
    left = end;
  }
  for (let x = to; x > from; x -= STEP) {
    const fullness = clamp01(Math.min(x - from, to - x) / TURF.tapers);
    pen.lineTo(x, rimAt(x) - above * fullness);
  }
  pen.closePath();
}

/** Small heaps break the line of the foot, and go on where the wall has ended. */
function strewPebbles(pen: Pen, cliff: Cliff, colour: string, chance: () => number): void {
  const { from, to, rimAt, dropAt } = cliff;
  const { every, smallest, largest } = PEBBLE;
  const heap = (x: number, y: number, side: number) => {
    for (const { across, down, share } of HEAP.slice(0, 1 + Math.floor(3 * chance())))
      layPebble(
        pen,
        { x: x + side * across * largest, y: y + down * largest },
        share * lerp(smallest, largest, chance()),
        colour,
      );
  };
  for (let x = from + every * chance(); x < to - 20; x += every * lerp(0.5, 1.6, chance()))
    heap(x, rimAt(x) + dropAt(x) + 3, chance() < 0.5 ? -1 : 1);
  heap(from, rimAt(from) + 4, -1);
  heap(to, rimAt(to) + 4, 1);
}

export function layPebble(pen: Pen, { x, y }: Spot, radius: number, colour: string): void {
  const oval = (paint: string, across: number, up: number, share: number) => {
    pen.fillStyle = paint;
    pen.beginPath();
    pen.ellipse(x + across * radius, y - up * radius, share * radius, 0.74 * share * radius, 0, 0, TAU);
    pen.fill();
  };
  oval(SHADE, 0.45, -0.45, 1.1);
  oval(shadeColour(colour, -0.5), 0, 0, 1 + 1.2 / radius);
  oval(shadeColour(colour, -0.2), 0, 0, 1);
  oval(shadeColour(colour, 0.05), -0.12, 0.12, 0.8);
  oval(shadeColour(colour, 0.4), -0.25, 0.3, 0.36);
}

function growBlades(pen: Pen, { x, y }: Spot, colour: string, chance: () => number): void {
  const { count, tallest, spread } = BLADES;
  const blades = Array.from({ length: count }, (_, index) => {
    const lean = index - (count - 1) / 2;
    return { lean, height: tallest * lerp(0.6, 1, chance()) * (1 - 0.12 * Math.abs(lean)) };
  });
  for (const [paint, width] of [
    [INK, 2.2],
    [shadeColour(colour, 0.32), 0],
  ] as const) {
    pen.fillStyle = paint;
    pen.strokeStyle = paint;
    pen.lineWidth = width;
    for (const { lean, height } of blades) {
      const foot = x + 4 * lean;
      pen.beginPath();
      pen.moveTo(foot - 3.6, y);
      pen.quadraticCurveTo(foot, y - 0.6 * height, x + spread * lean, y - height);
      pen.quadraticCurveTo(foot + 5, y - 0.5 * height, foot + 3.6, y);
      pen.closePath();
      pen.fill();
      if (width > 0) pen.stroke();
    }
  }
}
