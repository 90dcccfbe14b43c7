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
  vnoise3,
} from '../../../kit3d/geometry';
import { adorn } from '../../scenery/stonework/ornaments';
import { Sheet } from '../../scenery/stonework/sheet';
import { raiseSlab } from '../../scenery/stonework/slabs';
import { SNOW_TONES, SNOWY_STONE, SUN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import type { ArenaSite } from '../site';
import { heightsOf, type Span } from './land';
import { type BorderCell, innerEdge, ROWS, type Side } from './layout';
import { type FieldTones, LIFTS, layFlat, SNOW_PLANE } from './snow-shapes';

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
  shadow: Vector3;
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
  sides: 8,
  /** Where on its round a heap begins: from 0 on, two would meet in a deep notch. */
  start: 0.17 * Math.PI,
  /** How broad the shade is where a heap turns right away from the sun, and the light where it turns to it. */
  shade: 30,
  light: 12,
  shadow: 22,
  /** How much of that lies in half shade, before the shade itself. */
  soft: 0.45,
  /** Over this share of a heap, from either end, both run out. */
  taper: 0.3,
} as const;
/** Where the snow on the wall meets the plane, so little below it that no gap shows. */
const GROUND = SNOW_PLANE.height - 1;
/** Around a place of the ledge: where it is measured for a mean. */
const SMOOTHING = [-60, -40, -20, 0, 20, 40, 60];
/** How much of its cell a block fills, from the inner side out. Snow hides the rest. */
const BLOCK_DEPTH = 0.6;
/** Some blocks have lost a corner, as shares of their sides, and some are in two, of which one has sunk. */
const WEATHERED = { chipped: 0.2, chip: [0.16, 0.3], broken: 0.14, sunk: [0.8, 0.92] } as const;
/** Here and there crystals break out at a block's inner edge. */
const CRYSTALS = { odds: 0.14, scale: [0.45, 0.65] } as const;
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
  if (bench.chance(CRYSTALS.odds))
    adorn(bench, 'crystals', { at: middle, base: height, scale: bench.between(...CRYSTALS.scale) });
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
      const sections = sectionsOf(side, heap, blocks);
      for (let index = 1; index < sections.length; index++)
        layHeapSlice(sheet, sections[index - 1], sections[index], tones);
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
function sectionsOf(side: Side, { centre, half, bulge }: Heap, blocks: readonly StoneBlock[]): Section[] {
  const { from, sides, start, shade, light, shadow, soft, taper } = HEAPS;
  const [origin, ahead, outward] = [side.at(0, 0), side.at(1, 0), side.at(0, 1)];
  const sunAhead = (ahead.x - origin.x) * SUN.x + (ahead.y - origin.y) * SUN.y;
  const sunOut = (outward.x - origin.x) * SUN.x + (outward.y - origin.y) * SUN.y;
  const [long, wide] = [half / Math.cos(start), (2 * half * bulge) / (1 - Math.sin(start))];
  return times(sides + 1, (step): Section => {
    const angle = lerp(start, Math.PI - start, step / sides);
    const [x, y] = [-Math.cos(angle), Math.sin(angle)];
    const along = centre + long * x;
    const steepness = Math.hypot(x / long, y / wide);
    const facing = { along: x / long / steepness, out: y / wide / steepness };
    const sun = facing.along * sunAhead + facing.out * sunOut;
    const fromEnd = Math.min(step, sides - step) / sides;
    const band =
      Math.abs(sun) * (sun < 0 ? shade : light) * Math.sin(Math.min(1, fromEnd / taper) * (Math.PI / 2));
    const inward = (share: number) => ({
      along: along - share * band * facing.along,
      out: out - share * band * facing.out,
    });
    const out = from + wide * (y - Math.sin(start));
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
      shadow: place(
        { along: along - shadow * sunAhead, out: out - shadow * sunOut },
        SNOW_PLANE.height + LIFTS.shadow,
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
  const half = isSunny ? light : colorMix(snow, shade, 0.45);
  layFlat(sheet, half, one.brow, other.brow, other.cheek, one.cheek);
  layFlat(sheet, isSunny ? light : shade, one.cheek, other.cheek, other.foot, one.foot);
  if (!isSunny) layFlat(sheet, tones.shade, one.foot, other.foot, other.shadow, one.shadow);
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
