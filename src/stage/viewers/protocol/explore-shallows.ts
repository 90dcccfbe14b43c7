// Clear water, shallow enough to wade through, on a bed of its own.
import { channelsOf } from '../../../game/core/colour';
import { lerp, smoothstep, times } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { strokeWith } from '../../fx2d/strokes';
import { growClump } from './explore-bank';
import { layPebble, type MarkedLand } from './explore-cliff';
import { growReef } from './explore-coral';
import { type Heights, heightAt, traceAbove } from './explore-heights';
import { plantBeds } from './explore-meadow';
import { paintSoftly } from './explore-soft';
import { aside, type Line, STEP, type Stream } from './explore-streams';
import { dappleLand } from './explore-sunshine';
import { dryPlaces, watersOf } from './explore-waters';

type Look = (typeof LOOKS)[keyof typeof LOOKS];

/**
 * The starts in `depths` must rise from 0: tonesOf sizes each blend by the gap to the entry
 * before, and the first colour also floods the whole water.
 */
const LOOKS = {
  /** Channels that the tide has left in the sand. */
  tide: {
    size: 1,
    damp: { colour: '#a8642c', strongest: 0.5, reach: 62 },
    edge: '#fffdf0',
    /** From the shore to the deep, and where each begins. */
    depths: [
      [0, '#a8efdc'],
      [13, '#6fe0da'],
      [31, '#38c6dc'],
      [54, '#1fa4d6'],
    ],
    bank: { colour: '#0c7ca0', strongest: 0.22 },
    isMirrored: false,
    bathes: ['reef_coral', 'reef_rock'],
    hasReef: true,
    isShady: false,
  },
  /** A forest brook between mossy banks. */
  brook: {
    size: 0.56,
    damp: { colour: '#0e5c3e', strongest: 0.42, reach: 44 },
    edge: '#d4ec94',
    depths: [
      [0, '#86e2cc'],
      [8, '#4fcbd2'],
      [19, '#2cb0d4'],
      [32, '#1c96cc'],
    ],
    bank: { colour: '#0a4a66', strongest: 0.5 },
    isMirrored: true,
    bathes: [],
    hasReef: false,
    isShady: true,
  },
} as const;
/** How far the edge reaches beyond the water. */
const SHORE = 6;
/** Flower beds keep so far from the water. */
const INLAND = 62;
/** One depth goes over into the next within this share of its width. */
const BLUR = 0.7;
/**
 * Side of a cell of painted water, in world units. Halving it means four times as many calls for a
 * tone.
 */
const CELL = 4;
/** The bank in the upper left stands between the water and the sun. */
const SHADOW = { aside: 6, down: 12, depth: 13 };
/** Small waves that run up the shore. */
const SURF = [
  { depth: 5, width: 2.5, paint: 'rgba(255,255,255,.5)' },
  { depth: 12, width: 1.8, paint: 'rgba(255,255,255,.22)' },
];
/** The net of light on the bed. */
const NET = { wave: 17, strongest: 0.3, thin: 0.22, from: 8 };
/** World units, but for the share of rushes. */
const BANKS = {
  apart: 62,
  inland: 6,
  stones: { most: 3, smallest: 6, largest: 11, apart: 19, colour: '#b9b8a4' },
  rushes: { share: 0.5, shortest: 24, tallest: 38, paints: ['#1c6a45', '#4fa444', '#a4d858'] },
};
/** `longest` in shares of the width. */
const GLINTS = { apart: 42, longest: 0.24, bow: 6, width: 3, paint: 'rgba(255,255,255,.6)' };

export function shallowsOf(
  name: keyof typeof LOOKS,
): (pen: Pen, land: MarkedLand, chance: () => number) => void {
  return (pen, land, chance) => paintShallows(pen, land, LOOKS[name], chance);
}

/**
 * The heights are worked out once for each land, and the function it returns only looks them up.
 * They are above 0 in water and below 0 on land.
 */
export function depthsIn(name: keyof typeof LOOKS): (land: MarkedLand) => (spot: Spot) => number {
  return (land) => {
    const { depths } = watersOf(land, LOOKS[name]);
    return (spot) => heightAt(depths, spot);
  };
}

/**
 * Paints from the ground up: light and damp on the land, the pale edge, the water, then what grows
 * at it. The draws from `chance` follow this order, and the caller goes on drawing from the same
 * stream, so one draw more or less here also changes what is painted later.
 */
function paintShallows(pen: Pen, land: MarkedLand, look: Look, chance: () => number): void {
  const { W, H } = land;
  const { channels, depths } = watersOf(land, look);
  const flood = (level: number, paint: string) => {
    pen.fillStyle = paint;
    pen.beginPath();
    traceAbove(pen, depths, level);
    pen.fill();
  };
  pen.save();
  pen.beginPath();
  pen.rect(0, 0, W, H);
  pen.clip();
  pen.lineCap = 'round';
  if (look.isShady) dappleLand(pen, land, chance);
  soak(pen, land, depths, look);
  // The water covers all of this but a band 6 units wide along the shore.
  flood(-SHORE, look.edge);
  flood(0, look.depths[0][1]);
  pen.save();
  // Clips to the path that the last flood left behind, so no other path may begin between the two.
  // Glints and surf then end at the shoreline.
  pen.clip();
  fillWater(pen, land, depths, look);
  for (const { line, width } of channels) strewGlints(pen, line, width, chance);
  for (const { depth, width, paint } of look.hasReef ? SURF : []) {
    pen.fillStyle = paint;
    pen.beginPath();
    traceAbove(pen, depths, depth);
    traceAbove(pen, depths, depth + width);
    // With both contours in one path, `evenodd` leaves just the band between them: depths 5 to 7.5
    // for the first wave.
    pen.fill('evenodd');
  }
  pen.restore();
  if (look.hasReef) for (const channel of channels) growReef(pen, channel, land.obstacles, chance);
  else for (const channel of channels) adornBanks(pen, channel, depths, chance);
  if (look.isShady)
    plantBeds(pen, land, dryPlaces(land, 0), (bed) => heightAt(depths, bed) < -INLAND, chance);
  pen.restore();
}

function soak(pen: Pen, { W, H }: MarkedLand, depths: Heights, { damp }: Look): void {
  const colour = channelsOf(damp.colour);
  paintSoftly(pen, { left: 0, top: 0, width: W, height: H, step: 2 * CELL }, (x, y) => {
    // Squared, so that the damp fades fast: 31 units from the tide's shore the wetness is 0.5 and
    // the opacity 0.5 * 0.25 = 0.125.
    const wetness = smoothstep(-damp.reach, 0, heightAt(depths, { x, y }));
    return [...colour, damp.strongest * wetness ** 2];
  });
}

function fillWater(pen: Pen, { W, H }: MarkedLand, depths: Heights, look: Look): void {
  const bank = channelsOf(look.bank.colour);
  const toneAt = tonesOf(look);
  paintSoftly(pen, { left: 0, top: 0, width: W, height: H, step: CELL }, (x, y) => {
    const depth = heightAt(depths, { x, y });
    // Cells up to 8 units outside the water are still painted. Enlarging the grid blends
    // neighbours, and clear cells right at the shore would let the flat colour below show through;
    // the clip cuts off the surplus.
    if (depth < -2 * CELL) return [0, 0, 0, 0];
    const towardsSun = heightAt(depths, { x: x - SHADOW.aside, y: y - SHADOW.down });
    // Looks up the depth a little towards the sun. Land there means shade: full at -13, half at 0,
    // none from 13 on.
    const shade = look.bank.strongest * smoothstep(SHADOW.depth, -SHADOW.depth, towardsSun);
    const light = NET.strongest * netAt(x, y) * smoothstep(0, NET.from, depth);
    // Light goes on before the shade, so the bank's shadow dims the net as well.
    const [red, green, blue] = toneAt(depth).map((tone, channel) =>
      lerp(lerp(tone, 255, light), bank[channel], shade),
    );
    return [red, green, blue, 1];
  });
}

/** The colour of each depth, from 0 to 255 for each channel. */
function tonesOf({ depths: [[, shore], ...deeper] }: Look): (depth: number) => number[] {
  // Each blend is centred on the depth where its colour begins. For the tide's 13 the half is 0.7
  // * 13 / 2 = 4.55, so it runs from 8.45 to 17.55. With BLUR below 1 neighbouring blends do not
  // meet.
  const steps = deeper.map(([from, colour], index) => {
    const half = (BLUR * (from - (deeper[index - 1]?.[0] ?? 0))) / 2;
    return { begins: from - half, ends: from + half, colour: channelsOf(colour) };
  });
  // Lays the colours over each other from the shore down; past the end of a blend, its colour has
  // replaced those before it.
  return (depth) =>
    steps.reduce<number[]>((tone, { begins, ends, colour }) => {
      const share = smoothstep(begins, ends, depth);
      return tone.map((level, channel) => lerp(level, colour[channel], share));
    }, channelsOf(shore));
}

/** From 0 between its threads to 1 on them. */
function netAt(x: number, y: number): number {
  const { wave, thin } = NET;
  const across = Math.sin(x / wave + 1.4 * Math.sin(y / (1.7 * wave)) + 0.6 * Math.sin(x / (3.1 * wave)));
  const down = Math.sin(
    (1.25 * y) / wave + 1.5 * Math.sin(x / (1.9 * wave)) + 0.7 * Math.sin(y / (2.7 * wave)),
  );
  // Threads run where the two bent waves cancel out, and fade to nothing once their mean is 0.22
  // away from 0.
  return smoothstep(thin, 0, Math.abs(across + down) / 2);
}

/** Stones that the brook has washed up, and rushes. */
function adornBanks(pen: Pen, { line, width }: Stream, depths: Heights, chance: () => number): void {
  const { apart, inland, rushes } = BANKS;
  // The stride is counted in points of the line and is rarely whole, hence the rounding down
  // below. Gaps vary from 0.4 to 1.6 times `apart`.
  for (let step = 0; step < line.length; step += (apart / STEP) * lerp(0.4, 1.6, chance())) {
    const side = chance() < 0.5 ? -1 : 1;
    const spot = aside(line, Math.floor(step), side * (width / 2 + inland));
    // Holds for heights between -12 and 0: a spot that falls into water or too far inland is left
    // bare.
    const isOnShore = Math.abs(heightAt(depths, spot) + inland) < inland;
    if (!isOnShore) continue;
    if (chance() < rushes.share)
      growClump(pen, spot, lerp(rushes.shortest, rushes.tallest, chance()), rushes.paints);
    else layStones(pen, spot, chance);
  }
}

function layStones(pen: Pen, { x, y }: Spot, chance: () => number): void {
  const { most, smallest, largest, apart, colour } = BANKS.stones;
  // One to three stones in a row to the right, each smaller by a fifth of the first one's share:
  // 1, 0.8, 0.6.
  times(Math.ceil(most * chance()), (index) => {
    const size = lerp(smallest, largest, chance()) * (1 - 0.2 * index);
    layPebble(pen, { x: x + apart * index, y: y + largest * (chance() - 0.5) }, size, colour);
  });
}

/** Small waves that catch the sun. */
function strewGlints(pen: Pen, line: Line, width: number, chance: () => number): void {
  const { apart, longest, bow, paint } = GLINTS;
  for (let step = 0; step < line.length; step += (apart / STEP) * lerp(0.5, 1.5, chance())) {
    // Keeps the middle of a glint within 0.36 of the width on either side of the line, away from
    // the banks.
    const { x, y } = aside(line, Math.floor(step), 0.36 * width * lerp(-1, 1, chance()));
    const half = longest * width * lerp(0.25, 0.5, chance());
    pen.beginPath();
    pen.moveTo(x - half, y);
    // The curve rises just half as far as its control point, so a glint is 3 units high.
    pen.quadraticCurveTo(x, y - bow, x + half, y);
    strokeWith(pen, paint, GLINTS.width);
  }
}
