// Streams of lava that have crusted over: the walker steps from slab to slab, and the heat shows between them.
import { lerp, times } from '../../../game/core/numbers';
import { distance, type Spot } from '../../../game/meta/world/field';
import { fillDisc, type Pen } from '../../fx2d/canvas';
import { growClump } from './explore-bank';
import { paintFissure } from './explore-charge';
import type { MarkedLand } from './explore-cliff';
import { ledPast } from './explore-detours';
import { outlineOf, traceOutline } from './explore-outline';
import { paintGlow } from './explore-soft';
import {
  aside,
  type Course,
  fillStreams,
  type Line,
  paintHalo,
  STEP,
  type Stream,
  streamsOf,
} from './explore-streams';
import { dryPlaces } from './explore-waters';

/** They wind round the place where the walker arrives, so that either screen shows them. */
const STREAMS: readonly Course[] = [
  {
    width: 62,
    through: [
      [0.86, -0.02],
      [0.77, 0.14],
      [0.69, 0.28],
      [0.61, 0.37],
      [0.615, 0.47],
      [0.66, 0.56],
      [0.75, 0.63],
      [0.87, 0.66],
      [1.02, 0.75],
    ],
  },
  {
    width: 46,
    through: [
      [0.65, 0.55],
      [0.57, 0.625],
      [0.47, 0.645],
      [0.37, 0.62],
      [0.28, 0.68],
      [0.23, 0.8],
      [0.12, 0.88],
      [-0.02, 0.9],
    ],
  },
  {
    width: 46,
    through: [
      [-0.02, 0.36],
      [0.1, 0.34],
      [0.22, 0.4],
      [0.3, 0.36],
      [0.36, 0.26],
      [0.48, 0.245],
      [0.58, 0.29],
      [0.68, 0.29],
    ],
  },
];
/** World units that the lava keeps from what stands on the land, if there is room. */
const GAP = 22;
/** Smoke dims the sun, so that the lava lights the land. */
const SMOKE = 'rgba(74,14,36,.1)';
/** Scorched earth, and on it the light of the lava: how far each layer reaches beyond the stream. */
const GLOW = [
  ...[220, 200, 180, 160, 140, 120, 100].map((beyond) => ({ beyond, paint: 'rgba(46,12,30,.075)' })),
  ...[96, 84, 72, 61, 51, 42, 34, 27].map((beyond) => ({ beyond, paint: 'rgba(255,96,20,.085)' })),
];
/** The lava from its cooler edge to the middle, in shares of the width. */
const HEAT = [
  { share: 1, paint: '#b8240c' },
  { share: 0.86, paint: '#f0500e' },
  { share: 0.62, paint: '#ff8a1e' },
  { share: 0.24, paint: '#ffc54a' },
];
/** World units from slab to slab, and their sizes in shares of the width. */
const BANKS = { apart: 15, smallest: 0.16, largest: 0.3, corners: 6 };
const RAFTS = { apart: 12, smallest: 0.15, largest: 0.3, corners: 8, stray: 0.36 };
/** A cold slab under a chest that would lie in the lava: its model stands a little south of its spot. */
const FLOE = { across: 50, down: 40, corners: 11, uneven: 0.16, south: 16, lip: 7, near: 32 };
const EMBERS = {
  apart: 30,
  near: 18,
  far: 130,
  smallest: 1.6,
  largest: 3.4,
  halo: 'rgba(255,110,24,.28)',
  core: '#ffc860',
};
/** Land far from the streams: it is hot below, and light comes up through fissures. */
const FISSURES = {
  tries: 220,
  apart: 165,
  /** From what stands or lies there. */
  aside: 85,
  inland: 80,
  strokes: [
    { paint: '#3c141c', width: 10, down: 0 },
    { paint: '#ec4e14', width: 5.5, down: 0.5 },
    { paint: '#ffc452', width: 2.3, down: 0.8 },
  ],
  light: { colour: '#ffb060', strongest: 0.5 },
  across: 210,
  down: 150,
  embers: 6,
  spread: 95,
};
/** What grows on the warm land, beside each fissure. */
const TUFTS = { count: 2, spread: 90, shortest: 22, longest: 32, paints: ['#6a3a22', '#b87a34', '#e0aa4e'] };
const CRUST = { dark: '#2b1a24', face: '#4c3138', lit: '#8a5a50', lip: 2.6 };

/** World units from the bank of the lava, negative on land. */
export function lavaDepthsIn(land: MarkedLand): (spot: Spot) => number {
  return depthsIn(streamsOn(land));
}

function streamsOn(land: MarkedLand): Stream[] {
  return ledPast(streamsOf(STREAMS, land.W, land.H), dryPlaces(land, GAP));
}

function depthsIn(streams: readonly Stream[]): (spot: Spot) => number {
  return (spot) =>
    Math.max(
      ...streams.map(
        ({ line, width }) => width / 2 - Math.min(...line.map((middle) => distance(middle, spot))),
      ),
    );
}

export function paintLavaStreams(pen: Pen, land: MarkedLand, chance: () => number): void {
  const { W, H, chests } = land;
  const streams = streamsOn(land);
  const depthAt = depthsIn(streams);
  pen.save();
  pen.beginPath();
  pen.rect(0, 0, W, H);
  pen.clip();
  pen.fillStyle = SMOKE;
  pen.fillRect(0, 0, W, H);
  openFissures(pen, land, depthAt, chance);
  paintHalo(pen, streams, GLOW, { W, H });
  for (const { line, width } of streams) strewEmbers(pen, line, width, chance);
  for (const { line, width } of streams) layBanks(pen, line, width, chance);
  for (const { share, paint } of HEAT) fillStreams(pen, streams, (width) => share * width, paint);
  for (const { line, width } of streams) layRafts(pen, line, width, chance);
  for (const { x, y } of chests) {
    const middle = { x, y: y + FLOE.south };
    if (depthAt(middle) > -FLOE.near) drawSlab(pen, outlineOf({ ...middle, ...FLOE }, chance), FLOE.lip);
  }
  pen.restore();
}

/** Sparks that have blown off the stream, and still glow where they fell. */
function strewEmbers(pen: Pen, line: Line, width: number, chance: () => number): void {
  const { apart, near, far } = EMBERS;
  for (let step = 0; step < line.length; step += (apart / STEP) * lerp(0.4, 1.6, chance())) {
    const away = (chance() < 0.5 ? -1 : 1) * (width / 2 + lerp(near, far, chance() ** 2));
    const { x, y } = aside(line, Math.floor(step), away);
    layEmber(pen, { x, y }, chance);
  }
}

function layEmber(pen: Pen, { x, y }: Spot, chance: () => number): void {
  const { smallest, largest, halo, core } = EMBERS;
  const radius = lerp(smallest, largest, chance());
  fillDisc(pen, halo, x, y, 3 * radius);
  fillDisc(pen, core, x, y, radius);
}

function openFissures(
  pen: Pen,
  { W, H, obstacles, chests }: MarkedLand,
  depthAt: (spot: Spot) => number,
  chance: () => number,
): void {
  const { tries, apart, inland, strokes, light, across, down, embers, spread } = FISSURES;
  const taken = [
    { x: W / 2, y: H / 2, r: apart },
    ...[...obstacles, ...chests].map(({ x, y }) => ({ x, y, r: FISSURES.aside })),
  ];
  const spots = times(tries, () => ({ x: W * chance(), y: H * chance() })).filter((spot) => {
    const isFree = depthAt(spot) < -inland && taken.every((other) => distance(other, spot) > other.r);
    if (isFree) taken.push({ ...spot, r: apart });
    return isFree;
  });
  for (const spot of spots) paintGlow(pen, light, spot, across, down);
  for (const spot of spots) {
    const near = (reach: number) => ({
      x: spot.x + reach * lerp(-1, 1, chance()),
      y: spot.y + reach * lerp(-1, 1, chance()),
    });
    paintFissure(pen, spot, strokes, chance);
    times(embers, () => layEmber(pen, near(spread), chance));
    times(TUFTS.count, () => {
      growClump(pen, near(TUFTS.spread), lerp(TUFTS.shortest, TUFTS.longest, chance()), TUFTS.paints);
    });
  }
}

/** Rocks on both sides; the lava covers what lies in its way. */
function layBanks(pen: Pen, line: Line, width: number, chance: () => number): void {
  const { apart, smallest, largest, corners } = BANKS;
  for (let step = 0; step < line.length; step += apart / STEP) {
    for (const side of [-0.52, 0.52]) {
      const reach = width * lerp(smallest, largest, chance());
      const middle = aside(line, Math.floor(step), side * width);
      drawSlab(pen, outlineOf({ ...middle, across: reach, down: reach, corners, uneven: 0.3 }, chance));
    }
  }
}

/** Cooled slabs adrift, now on one side and now on the other. */
function layRafts(pen: Pen, line: Line, width: number, chance: () => number): void {
  const { apart, smallest, largest, corners, stray } = RAFTS;
  for (let step = 0; step < line.length; step += (apart / STEP) * lerp(0.6, 1.4, chance())) {
    const middle = aside(line, Math.floor(step), stray * width * lerp(-1, 1, chance()));
    const reach = width * lerp(smallest, largest, chance());
    drawSlab(pen, outlineOf({ ...middle, across: reach, down: 0.8 * reach, corners, uneven: 0.25 }, chance));
  }
}

/** The sun lights its upper left edge. */
function drawSlab(pen: Pen, slab: readonly Spot[], lip = CRUST.lip): void {
  for (const [paint, shift] of [
    [CRUST.dark, 0.6 * lip],
    [CRUST.lit, -0.5 * lip],
    [CRUST.face, 0],
  ] as const) {
    pen.fillStyle = paint;
    pen.beginPath();
    traceOutline(pen, slab, shift, shift);
    pen.fill();
  }
}
