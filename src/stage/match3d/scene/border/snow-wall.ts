// The wall around a snowy arena: blocks of dark stone under one blanket of snow, which falls off beyond them in soft heaps.
import { Vector3 } from 'three';
import { clamp, clamp01, lerp, smoothstep, times } from '../../../../game/core/numbers';
import { hashText, randomStream } from '../../../../game/core/rng';
import {
  between,
  colorMix,
  type GroundPoint,
  pointBetween,
  pointInPoly,
  type Tone,
  vnoise3,
} from '../../../kit3d/geometry';
import { youngFir } from '../../scenery/stonework/firs';
import { setUp } from '../../scenery/stonework/ornaments';
import { Sheet } from '../../scenery/stonework/sheet';
import { raiseSlab } from '../../scenery/stonework/slabs';
import { SNOW_TONES, SNOWY_STONE, SUN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import type { ArenaSite } from '../site';
import { heightsOf, type Span } from './land';
import { type BorderCell, innerEdge, ROWS, type Side } from './layout';
import { type FieldTones, LIFTS, layFlat, layRibbon, SNOW_PLANE } from './snow-shapes';

interface StoneBlock extends BorderCell {
  height: number;
}

interface Heap {
  /** The place along the side that tells whose stretch it is. */
  middle: number;
  centre: number;
  half: number;
  /** As a share of its length. */
  bulge: number;
}

/** A cut across the blanket, from the arena outward. */
interface Section {
  /** How far the heap turns to the sun there. */
  sun: number;
  isOnWall: boolean;
  /** The edge toward the arena: where it lies on the stone, and where it is at its full height. */
  rim: readonly [Vector3, Vector3];
  /** Where its light or shade begins. */
  brow: Vector3;
  /** Where half shade ends. */
  cheek: Vector3;
  foot: Vector3;
  /** Its shadow on the plane. */
  shadow: readonly Vector3[];
}

/** The snow on the wall: one blanket that leaves a ledge of stone free toward the arena. */
const BLANKET = {
  ledge: [22, 46],
  thickness: 11,
  /** The width of its rounded edge, which catches the sun. */
  edge: 9,
  /** Over a step between two blocks, the snow lies as high as the higher one for so long. */
  blend: 40,
  /** How long the bends of the ledge are. */
  wave: 120,
} as const;
/** Beyond the wall the blanket lies in round heaps, each drawn in clear tones: its sunny rim, its shade and its shadow. */
const HEAPS = {
  length: [130, 380],
  /** How far out two heaps meet, and how far a heap bulges beyond that. */
  from: 124,
  bulge: [0.13, 0.2],
  sides: 18,
  liteSides: 10,
  /** How broad the shade is where a heap turns right away from the sun, and the light where it turns to it. */
  shade: 52,
  light: 14,
  shadow: 26,
  /** How deep it is at the foot and at its edge. */
  shadowDepths: [0.8, 0.4],
  /** How much of that lies in half shade, before the shade itself. */
  soft: 0.5,
  halfTone: 0.4,
} as const;
/** Where they lie on a heap: shares of its half, from its middle, and of the way from its edge to its brow. */
const RIPPLES = {
  places: [
    { aside: -0.24, across: 0.4 },
    { aside: 0.18, across: 0.72 },
  ],
  leastRoom: 36,
  length: 62,
  width: 7,
  bow: 9,
  stations: 6,
  lift: 1.4,
  shade: 0.6,
} as const;
/** Where the snow on the wall meets the plane, so little below it that no gap shows. */
const GROUND = SNOW_PLANE.height - 1;
/** Around a place of the ledge: where it is measured for a mean. */
const SMOOTHING = [-60, -40, -20, 0, 20, 40, 60];
/** How much of its cell a block fills, from the inner side out. Snow hides the rest. */
const BLOCK_DEPTH = 0.6;
/** Some blocks have lost a corner, as shares of their sides, and some are in two, of which one has sunk. */
const WEATHERED = { chipped: 0.2, chip: [0.16, 0.3], broken: 0.14, sunk: [0.8, 0.92] } as const;
/** Here and there a young fir has found hold at a block's inner edge. */
const SPRIGS = { odds: 0.04, scale: [0.6, 0.85] } as const;
/** How far the snow goes on beyond the ends of the far and the near side, and of the two others. */
const ENDS = { cornered: 195, other: 40 } as const;
/** Beside the great walls that reach the arena's edge it goes on, a little higher than they are. */
const BESIDE_WALLS: Span = [78, 84];
/** Where a block's inner side is compared with those walls. */
const WITHIN = 4;

/** The inner row's cells with the heights of their blocks. */
export function stoneBlocksOf(
  side: Side,
  cells: readonly BorderCell[],
  state: ArenaSite['state'],
): StoneBlock[] {
  const random = randomStream(hashText(side.name));
  return cells
    .filter(({ row }) => row === 0)
    .map((cell) => {
      const heights = isBesideWall(cell, state) ? BESIDE_WALLS : heightsOf(side, cell.along, 0);
      return { ...cell, height: between(random, ...heights) };
    });
}

function isBesideWall({ outline }: BorderCell, { W, H, arena }: ArenaSite['state']): boolean {
  const within = outline
    .slice(0, 3)
    .map(({ x, y }) => ({ x: clamp(x, WITHIN, W - WITHIN), y: clamp(y, WITHIN, H - WITHIN) }));
  return arena.obstacles.some(({ poly }) => poly && within.some(({ x, y }) => pointInPoly(x, y, poly)));
}

export function layStoneBlock(bench: Workbench, { outline, height }: StoneBlock): void {
  const [start, middle, end, endOut, startOut] = outline;
  const [endBack, startBack] = [
    pointBetween(end, endOut, BLOCK_DEPTH),
    pointBetween(start, startOut, BLOCK_DEPTH),
  ];
  const chip = (corner: GroundPoint, back: GroundPoint) => {
    if (!bench.chance(WEATHERED.chipped)) return [corner];
    const size = bench.between(...WEATHERED.chip);
    return [pointBetween(corner, back, size), pointBetween(corner, middle, size)];
  };
  const [left, right] = [chip(start, startBack), chip(end, endBack).reverse()];
  if (bench.chance(WEATHERED.broken)) {
    const share = bench.between(0.35, 0.65);
    const back = pointBetween(startBack, endBack, share);
    const sunk = height * bench.between(...WEATHERED.sunk);
    raiseSlab(bench, [...left, middle, back, startBack], 0, height, SNOWY_STONE);
    raiseSlab(bench, [middle, ...right, endBack, back], 0, sunk, SNOWY_STONE);
  } else raiseSlab(bench, [...left, middle, ...right, endBack, startBack], 0, height, SNOWY_STONE);
  if (bench.chance(SPRIGS.odds))
    setUp(bench, youngFir, { at: middle, base: height, scale: bench.between(...SPRIGS.scale), yaw: 0 });
}

/** Lies on the blocks of one stretch, and on the ends of those beside it. */
export function layBlanket(
  bench: Workbench,
  side: Side,
  span: Span,
  blocks: readonly StoneBlock[],
  tones: FieldTones,
): void {
  const sheet = new Sheet();
  for (const heap of heapsOf(side))
    if (span[0] <= heap.middle && heap.middle < span[1]) {
      const sections = sectionsOf(side, heap, blocks, bench.byDetail(HEAPS.sides, HEAPS.liteSides));
      for (let index = 1; index < sections.length; index++)
        layHeapSlice(sheet, sections[index - 1], sections[index], tones);
      if (side.name === 'near') layRipples(sheet, side, heap, blocks);
    }
  bench.parts.push(sheet.part());
}

/** They go on beyond the corners, as parts of the first and the last stretch. */
function heapsOf({ name, length }: Side): Heap[] {
  const random = randomStream(hashText(`${name} heaps`));
  const beyond = name === 'far' || name === 'near' ? ENDS.cornered : ENDS.other;
  const heaps: Heap[] = [];
  for (let from = -beyond; from < length + beyond; ) {
    const rest = length + beyond - from;
    const long = between(random, ...HEAPS.length);
    const half = (rest < long + HEAPS.length[0] ? rest : long) / 2;
    heaps.push({
      middle: clamp(from + half, 0, length - 1),
      centre: from + half,
      half,
      bulge: between(random, ...HEAPS.bulge),
    });
    from += 2 * half;
  }
  return heaps;
}

/** Cuts across the blanket from one end of a heap to the other. */
function sectionsOf(
  side: Side,
  { centre, half, bulge }: Heap,
  blocks: readonly StoneBlock[],
  sides: number,
): Section[] {
  const { from, shade, light, shadow, soft } = HEAPS;
  const [origin, ahead, outward] = [side.at(0, 0), side.at(1, 0), side.at(0, 1)];
  const sunAhead = (ahead.x - origin.x) * SUN.x + (ahead.y - origin.y) * SUN.y;
  const sunOut = (outward.x - origin.x) * SUN.x + (outward.y - origin.y) * SUN.y;
  const depth = 2 * half * bulge;
  return times(sides + 1, (step): Section => {
    // A whole wave, so that heaps run into one another without a notch.
    const wave = (2 * Math.PI * step) / sides;
    const along = centre + half * ((2 * step) / sides - 1);
    const out = from + (depth * (1 - Math.cos(wave))) / 2;
    const slope = (Math.PI * depth * Math.sin(wave)) / (2 * half);
    const steepness = Math.hypot(1, slope);
    const facing = { along: -slope / steepness, out: 1 / steepness };
    const sun = facing.along * sunAhead + facing.out * sunOut;
    const band = Math.abs(sun) * (sun < 0 ? shade : light);
    const inward = (share: number) => ({
      along: along - share * band * facing.along,
      out: out - share * band * facing.out,
    });
    const { round, onWall } = endingAt(side, along);
    const place = (spot: { along: number; out: number }, height: number) => {
      const at = side.at(spot.along, lerp(ROWS[0].until / 2, spot.out, round));
      return new Vector3(at.x, lerp(GROUND, height, round), at.y);
    };
    const rim = smoothEdge(side, along) + lerp(...BLANKET.ledge, ledgeWave(side, along));
    const top = smoothHeight(blocks, onWall) + BLANKET.thickness;
    const foot = round < 1 ? GROUND : heightOver(blocks, onWall, 1) - 1;
    return {
      sun,
      isOnWall: round === 1,
      rim: [place({ along, out: rim }, foot), place({ along, out: rim + BLANKET.edge }, top)],
      brow: place(inward(1), top),
      cheek: place(inward(1 - soft), lerp(top, GROUND, 0.3)),
      foot: place({ along, out }, GROUND),
      shadow: [0, shadow].map((away) =>
        place({ along: along - away * sunAhead, out: out - away * sunOut }, SNOW_PLANE.height + LIFTS.shadow),
      ),
    };
  });
}

function layHeapSlice(sheet: Sheet, one: Section, other: Section, tones: FieldTones): void {
  const { light, snow, shade } = SNOW_TONES;
  const isSunny = one.sun + other.sun > 0;
  // Beyond the last block its edge hangs down to the ground, and is no bright line any more.
  const rimTone = one.isOnWall && other.isOnWall ? light : snow;
  layFlat(sheet, rimTone, one.rim[0], other.rim[0], other.rim[1], one.rim[1]);
  layFlat(sheet, snow, one.rim[1], other.rim[1], other.brow, one.brow);
  const line = (placeOf: (section: Section) => Vector3, from: Tone, to: Tone, share: number) => {
    const color = colorMix(from, to, share);
    return [one, other].map((section) => ({ at: placeOf(section), color }));
  };
  const far = isSunny ? light : shade;
  const cheek = line((section) => section.cheek, snow, far, HEAPS.halfTone);
  layRibbon(
    sheet,
    line((section) => section.brow, snow, far, 0),
    cheek,
  );
  layRibbon(
    sheet,
    cheek,
    line((section) => section.foot, snow, far, 1),
  );
  if (isSunny) return;
  const [deep, thin] = HEAPS.shadowDepths;
  layRibbon(
    sheet,
    line((section) => section.shadow[0], tones.foot, tones.shade, deep),
    line((section) => section.shadow[1], tones.foot, tones.shade, thin),
  );
}

/** Small crescents that the wind has drawn, or the broad snow before the camera would look like paper. */
function layRipples(sheet: Sheet, side: Side, heap: Heap, blocks: readonly StoneBlock[]): void {
  const { places, leastRoom, length, width, bow, stations, lift, shade } = RIPPLES;
  const edge = smoothEdge(side, heap.centre) + BLANKET.ledge[1] + BLANKET.edge;
  const brow = HEAPS.from + 2 * heap.half * heap.bulge - 0.7 * HEAPS.shade;
  if (brow - edge < leastRoom) return;
  for (const { aside, across } of places) {
    const out = lerp(edge, brow, across);
    const line = (below: number, tone: Tone, depth: number) =>
      times(stations + 1, (station) => {
        const share = (2 * station) / stations - 1;
        const along = heap.centre + aside * heap.half + (share * length) / 2;
        const { x, y } = side.at(along, out + (1 - share * share) * (below * width - bow));
        const height = smoothHeight(blocks, along) + BLANKET.thickness + lift;
        return { at: new Vector3(x, height, y), color: colorMix(SNOW_TONES.snow, tone, depth) };
      });
    const crest = line(0, SNOW_TONES.shade, shade);
    layRibbon(sheet, line(-0.5, SNOW_TONES.light, 1), line(0, SNOW_TONES.light, 1));
    layRibbon(sheet, crest, line(1, SNOW_TONES.shade, shade / 2));
  }
}

/** Long calm stretches, and now and then a tongue of snow that hangs farther in. */
function ledgeWave({ name }: Side, along: number): number {
  return smoothstep(0.25, 0.6, vnoise3((along + 977 * name.length) / BLANKET.wave, 3, 1));
}

/** The blocks' inner edge without its corners, from which the snow's own would have spikes. */
function smoothEdge(side: Side, along: number): number {
  return SMOOTHING.reduce((sum, step) => sum + innerEdge(side, along + step), 0) / SMOOTHING.length;
}

/** Beyond the last block the blanket ends in a half circle: `round` falls from 1 to 0. */
function endingAt({ length }: Side, along: number): { round: number; onWall: number } {
  const end = ROWS[0].until;
  const past = clamp01((Math.max(-along, along - length) - end) / (ENDS.cornered - end));
  return { round: Math.sqrt(1 - past * past), onWall: clamp(along, -end, length + end) };
}

function smoothHeight(blocks: readonly StoneBlock[], along: number): number {
  const heights = SMOOTHING.map((step) => heightOver(blocks, along + step, BLANKET.blend));
  return heights.reduce((sum, height) => sum + height, 0) / heights.length;
}

function heightOver(blocks: readonly StoneBlock[], along: number, reach: number): number {
  const near = blocks.filter(({ from, to }) => from - reach <= along && along <= to + reach);
  return Math.max(0, ...near.map(({ height }) => height));
}
