// Clear water, shallow enough to wade through.
import { lerp } from '../../../game/core/numbers';
import { distance, isPool, type Round, type Spot } from '../../../game/meta/world/field';
import { fillDisc, type Pen } from '../../fx2d/canvas';
import { strokeWith } from '../../fx2d/strokes';
import type { MarkedLand } from './explore-cliff';
import { growReef } from './explore-coral';
import {
  aside,
  type Course,
  fillStreams,
  keepDry,
  type Line,
  paintHalo,
  STEP,
  type Stream,
  streamsOf,
} from './explore-streams';

type Look = (typeof LOOKS)[keyof typeof LOOKS];

/** The first two courses pass the place where the walker arrives. */
const COURSES: readonly Course[] = [
  {
    width: 150,
    through: [
      [0.7, -0.03],
      [0.68, 0.12],
      [0.76, 0.26],
      [0.7, 0.42],
      [0.66, 0.55],
      [0.76, 0.68],
      [0.88, 0.74],
      [1.03, 0.72],
    ],
  },
  {
    width: 110,
    through: [
      [0.68, 0.6],
      [0.56, 0.67],
      [0.43, 0.65],
      [0.33, 0.72],
      [0.2, 0.74],
      [0.1, 0.86],
      [-0.03, 0.9],
    ],
  },
  {
    width: 120,
    through: [
      [-0.03, 0.3],
      [0.1, 0.28],
      [0.2, 0.2],
      [0.34, 0.24],
      [0.5, 0.2],
      [0.7, 0.14],
    ],
  },
];
const LOOKS = {
  /** Channels that the tide has left in the sand. */
  tide: {
    size: 1,
    damp: 'rgba(168,100,44,.085)',
    soaks: [120, 104, 88, 74, 61, 49, 38, 28],
    edge: '#fffdf0',
    isMirrored: false,
    hasReef: true,
  },
  /** A forest brook between mossy banks. */
  brook: {
    size: 0.56,
    damp: 'rgba(14,92,62,.1)',
    soaks: [92, 78, 65, 53, 42, 32],
    edge: '#d8eea0',
    isMirrored: true,
    hasReef: false,
  },
};
/** How far the edge reaches beyond the water. */
const SHORE = { edge: 10 };
/** What waves leave on the sand: heaps of bubbles along both banks. */
const FOAM = { apart: 3, smallest: 3, largest: 9, strays: 5 };
/** The bar that a chest lies on: its model stands a little south of its spot. */
const BAR = { r: 47, south: 14 };
/** What grows in a brook keeps its feet dry, and the water runs on around it. */
const ROOTS = { radii: 0.6, r: 19 };
/** Clear water, in which the ground shows: the deeper, the more layers of it. */
const WATER = [
  { inset: 0, paint: 'rgba(132,236,220,.46)' },
  { inset: 0.13, paint: 'rgba(64,212,216,.34)' },
  { inset: 0.4, paint: 'rgba(24,180,212,.34)' },
  { inset: 0.66, paint: 'rgba(14,140,204,.3)' },
];
/** `longest` in shares of the width. */
const GLINTS = { apart: 26, longest: 0.24, bow: 6, width: 3, paint: 'rgba(255,255,255,.55)' };

export function shallowsOf(
  name: keyof typeof LOOKS,
): (pen: Pen, land: MarkedLand, chance: () => number) => void {
  return (pen, land, chance) => paintShallows(pen, land, LOOKS[name], chance);
}

export function shallowsUnder(name: keyof typeof LOOKS): (land: MarkedLand) => (spot: Spot) => boolean {
  return (land) => {
    const channels = channelsOf(land, LOOKS[name]);
    const dry = dryPlaces(land, LOOKS[name]);
    return (spot) =>
      channels.some(({ line, width }) => line.some((middle) => distance(middle, spot) < width / 2)) &&
      dry.every((place) => distance(place, spot) > place.r);
  };
}

function paintShallows(pen: Pen, land: MarkedLand, look: Look, chance: () => number): void {
  const { W, H } = land;
  const { damp, edge, hasReef } = look;
  const channels = channelsOf(land, look);
  const flood = (paint: string, beyond: number, inset = 0) =>
    fillStreams(pen, channels, (width) => (1 - inset) * width + beyond, paint);
  pen.save();
  pen.beginPath();
  pen.rect(0, 0, W, H);
  pen.clip();
  pen.lineCap = 'round';
  const dry = dryPlaces(land, look);
  paintHalo(
    pen,
    channels,
    look.soaks.map((beyond) => ({ beyond, paint: damp })),
    land,
  );
  keepDry(pen, dry, land);
  flood(edge, SHORE.edge);
  if (hasReef) for (const channel of channels) leaveFoam(pen, channel, edge, chance);
  keepDry(pen, dry, land, SHORE.edge / 2);
  pen.globalCompositeOperation = 'destination-out';
  flood('#000', 0);
  pen.globalCompositeOperation = 'source-over';
  for (const { inset, paint } of WATER) flood(paint, 0, inset);
  for (const { line, width } of channels) strewGlints(pen, line, width, chance);
  if (hasReef) {
    const taken = [...dry, ...land.obstacles];
    for (const channel of channels) growReef(pen, channel, taken, chance);
  }
  pen.restore();
}

function channelsOf({ W, H }: MarkedLand, { size, isMirrored }: Look): Stream[] {
  const courses = COURSES.map(({ width, through }) => ({
    width: size * width,
    through: through.map(([x, y]) => [isMirrored ? 1 - x : x, y] as const),
  }));
  return streamsOf(courses, W, H);
}

function dryPlaces({ chests, obstacles }: MarkedLand, { hasReef }: Look): Round[] {
  const bars = chests.map(({ x, y }) => ({ x, y: y + BAR.south, r: BAR.r }));
  const growing = hasReef ? [] : obstacles.filter((obstacle) => !isPool(obstacle));
  return [...bars, ...growing.map(({ x, y, r }) => ({ x, y, r: Math.min(ROOTS.radii * r, ROOTS.r) }))];
}

/** The half of it that lies in the water is washed away with the edge. */
function leaveFoam(pen: Pen, { line, width }: Stream, paint: string, chance: () => number): void {
  for (const side of [1, -1]) {
    for (let step = 0; step < line.length; step += FOAM.apart * lerp(0.4, 1.8, chance())) {
      const away = width / 2 + FOAM.strays * lerp(0, 1, chance());
      const { x, y } = aside(line, Math.floor(step), side * away);
      fillDisc(pen, paint, x, y, lerp(FOAM.smallest, FOAM.largest, chance()));
    }
  }
}

/** Small waves that catch the sun. */
function strewGlints(pen: Pen, line: Line, width: number, chance: () => number): void {
  const { apart, longest, bow, paint } = GLINTS;
  for (let step = 0; step < line.length; step += (apart / STEP) * lerp(0.5, 1.5, chance())) {
    const { x, y } = aside(line, Math.floor(step), 0.36 * width * lerp(-1, 1, chance()));
    const half = longest * width * lerp(0.25, 0.5, chance());
    pen.beginPath();
    pen.moveTo(x - half, y);
    pen.quadraticCurveTo(x, y - bow, x + half, y);
    strokeWith(pen, paint, GLINTS.width);
  }
}
