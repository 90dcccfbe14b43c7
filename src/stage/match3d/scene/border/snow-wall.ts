// The wall around a snowy arena: blocks of dark stone under one blanket of snow, which falls off beyond them in soft heaps.
import { Vector3 } from 'three';
import { clamp, clamp01, lerp } from '../../../../game/core/numbers';
import { hashText, randomStream } from '../../../../game/core/rng';
import {
  between,
  colorMix,
  distanceBetween,
  type GroundPoint,
  hexColor,
  pointBetween,
  pointInPoly,
  vnoise3,
} from '../../../kit3d/geometry';
import { adorn } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { raiseSlab } from '../../scenery/stonework/slabs';
import { SNOW_TONES, SNOWY_STONE, SUN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import type { ArenaSite } from '../site';
import { heightsOf, SNOW_PLANE, type Span } from './land';
import { type BorderCell, innerEdge, ROWS, type Side } from './layout';

interface StoneBlock extends BorderCell {
  height: number;
}

/** The snow on the wall: one blanket that leaves a ledge of stone free toward the arena, and falls off beyond the wall. */
const BLANKET = {
  step: 26,
  ledge: [20, 42],
  thickness: 11,
  /** The width of its rounded edge, which catches the sun. */
  edge: 12,
  /** Over a step between two blocks, the snow lies as high as the higher one for so long. */
  blend: 40,
  /** How long the bends of the ledge are. */
  wave: 170,
  /** How far out it begins to fall, and how far on it meets the plane: from heap to heap. */
  crest: [112, 140],
  slope: [44, 74],
  /** How long a heap is, and by how much some are longer than others. */
  heap: 230,
  uneven: 260,
} as const;
/** The upward part of the slope's normal. Lit as steeply, it shows next to nothing of the coarse shadow map. */
const SLANT = 1;
/** Down the slope: shares of its width and of its height, and how far its tone is already that of the plane. */
const SLOPE = [
  [0, 1, 0],
  [0.45, 0.62, 0.2],
  [1, 0, 1],
] as const;
/** How far the snow turns to the side at the ends of a heap. */
const HEAP_SIDES = 0.6;
/** Where the snow on the wall meets the plane, so little below it that no gap shows. */
const GROUND = SNOW_PLANE.height - 1;
/** Around a place of the ledge: where it is measured for a mean. */
const SMOOTHING = [-60, -40, -20, 0, 20, 40, 60];
/** How much of its cell a block fills, from the inner side out. Snow hides the rest. */
const BLOCK_DEPTH = 0.6;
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
  const shown = [
    start,
    middle,
    end,
    pointBetween(end, endOut, BLOCK_DEPTH),
    pointBetween(start, startOut, BLOCK_DEPTH),
  ];
  raiseSlab(bench, shown, 0, height, SNOWY_STONE);
  if (bench.chance(CRYSTALS.odds))
    adorn(bench, 'crystals', { at: middle, base: height, scale: bench.between(...CRYSTALS.scale) });
}

/** Lies on the blocks of one stretch, and on the ends of those beside it. */
export function layBlanket(
  bench: Workbench,
  side: Side,
  span: Span,
  blocks: readonly StoneBlock[],
  land: number,
): void {
  const beyond = side.name === 'far' || side.name === 'near' ? ENDS.cornered : ENDS.other;
  const from = span[0] > 0 ? span[0] : -beyond;
  const to = span[1] < side.length ? span[1] : side.length + beyond;
  const count = Math.ceil((to - from) / BLANKET.step);
  const lines = Array.from({ length: count + 1 }, (_, station) =>
    sectionAt(side, lerp(from, to, station / count), blocks, land),
  );
  const sheet = new Sheet();
  // Seen from above, two of the sides run the other way round.
  const isMirrored = side.name === 'far' || side.name === 'right';
  for (const part of ['top', 'slope'] as const)
    for (let station = 1; station <= count; station++) {
      const pair = [lines[station - 1][part], lines[station][part]];
      const [before, after] = isMirrored ? pair.reverse() : pair;
      for (let row = 1; row < before.length; row++)
        sheet.face(before[row - 1], before[row], after[row], after[row - 1]);
    }
  bench.parts.push(sheet.part());
}

/** Across the blanket, from the ledge outward. Top and slope meet in a drawn line, so each has its own corners there. */
function sectionAt(
  side: Side,
  along: number,
  blocks: readonly StoneBlock[],
  land: number,
): Record<'top' | 'slope', Corner[]> {
  const { ledge, thickness, edge, blend, wave, crest, slope } = BLANKET;
  const key = along + 977 * side.name.length;
  const { round, onWall } = endingAt(side, along);
  const place = (out: number, y: number) => {
    const at = side.at(along, lerp(ROWS[0].until / 2, out, round));
    return new Vector3(at.x, lerp(GROUND, y, round), at.y);
  };
  const rim = smoothEdge(side, along) + lerp(...ledge, vnoise3(key / wave, 3, 1));
  const top = heightOver(blocks, onWall, blend) + thickness;
  const { swell, falls } = heapAt(side, along, key);
  const [brink, reach] = [lerp(...crest, swell), lerp(...slope, swell)];

  const sunny = falls.x * SUN.x + falls.y * SUN.y;
  const { light, snow, shade } = SNOW_TONES;
  const tone = colorMix(snow, sunny > 0 ? light : shade, Math.abs(sunny));
  const steep = new Vector3(falls.x, SLANT, falls.y).normalize();
  // Beyond the last block its edge hangs down to the ground, and is no bright line any more.
  const [foot, rimTone] = round < 1 ? [GROUND, tone] : [heightOver(blocks, onWall, 1) - 1, hexColor(light)];
  return {
    top: [
      { at: place(rim, foot), color: rimTone, normal: UP },
      { at: place(rim + 0.3 * edge, top - 3), color: rimTone, normal: UP },
      { at: place(rim + edge, top), color: hexColor(snow), normal: UP },
      { at: place(brink, top), color: hexColor(snow), normal: UP },
    ],
    slope: SLOPE.map(([share, height, plane]) => ({
      at: place(brink + share * reach, lerp(GROUND, top, height)),
      color: colorMix(tone, land, plane),
      normal: plane < 1 ? steep : UP,
    })),
  };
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

function heightOver(blocks: readonly StoneBlock[], along: number, reach: number): number {
  const near = blocks.filter(({ from, to }) => from - reach <= along && along <= to + reach);
  return Math.max(0, ...near.map(({ height }) => height));
}

/** How far a heap bulges there, and which way its snow falls: away from the wall, and to the sides of the heap. */
function heapAt(side: Side, along: number, key: number): { swell: number; falls: GroundPoint } {
  const turn = (Math.PI * (key + BLANKET.uneven * vnoise3(key / BLANKET.wave, 5, 2))) / BLANKET.heap;
  const aside = HEAP_SIDES * Math.sin(2 * turn);
  const [from, to] = [side.at(along, 0), side.at(along - aside, 1)];
  const length = distanceBetween(from, to);
  return {
    swell: Math.sin(turn) ** 2,
    falls: { x: (to.x - from.x) / length, y: (to.y - from.y) / length },
  };
}
