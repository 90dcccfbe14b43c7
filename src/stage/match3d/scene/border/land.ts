// The pieces of the border: a slab with what grows on and behind it, and the plateau with its landmark.
import { PlaneGeometry } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { lerp, smoothstep } from '../../../../game/core/numbers';
import { mixHex } from '../../../kit3d/geometry';
import type { Growth, SceneryLook } from '../../looks';
import type { OrnamentName } from '../../looks/types';
import { adorn, garnish, ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { SLAB_LOOKS } from '../../scenery/stonework/slab-looks';
import { raiseSlab, type Slab, type SlabLook } from '../../scenery/stonework/slabs';
import { Workbench } from '../../scenery/stonework/workbench';
import { type BorderCell, type Field, ROWS, type Side } from './layout';
import { fieldTones, SNOW_PLANE } from './snow-shapes';

/** What lies around a part of the arena, from the last one's end to its own. */
export interface Land {
  until: number;
  scenery: SceneryLook;
}

/** A plane around the arena, from one distance to another. */
interface Ring {
  from: number;
  reach: number;
  height: number;
  color: number;
}

export type Span = readonly [number, number];

const ROW_HEIGHTS: Record<'near' | 'other', readonly Span[]> = {
  near: [
    [26, 36],
    [38, 54],
  ],
  other: [
    [44, 68],
    [88, 128],
  ],
};
/** Before the near corners. */
const STEPS_DOWN_FROM = 620;
/** How far the tops of each row take the colour of the flank (the first) or of the land (the second),
 * so that the border is quieter than the walls within. */
const OVERGROWN = [0.36, 0.88];
const PLATEAU = { height: 20, reach: 9000, from: 270 };
/** Fills the joints between the slabs. */
const BED = { height: 3, from: 60, reach: 2 * PLATEAU.from };
const SEAM_BUSH = { odds: 0.45, radius: [40, 64] } as const;
const ON_SLABS = { odds: 0.6, scale: [0.9, 1.3] } as const;
/** The last line is seen only behind a landmark. */
const SKYLINE: readonly { out: Span; scale: Span }[] = [
  { out: [380, 480], scale: [1.3, 1.8] },
  { out: [560, 800], scale: [1.7, 2.4] },
  { out: [950, 1700], scale: [2.2, 3.2] },
];
/** Their broad caps would be the largest and brightest things on the screen. */
const SIZES: Partial<Record<OrnamentName, number>> = { mushrooms: 0.5 };
/** How far what glows and blooms takes the colour of the land: the eye belongs within. */
const QUIETED = 0.6;
const LANDMARK = { out: 600, height: 470, largest: 6, clearing: 340, leaves: 36 };

export function quietGrowth({ land, gem: [deep, bright], bloom, ...growth }: SceneryLook): Growth {
  const quiet = (color: number) => mixHex(color, land, QUIETED);
  return { ...growth, gem: [quiet(deep), quiet(bright)], bloom: quiet(bloom) };
}

export function layCell(bench: Workbench, side: Side, cell: BorderCell, scenery: SceneryLook): void {
  const { outline, along, row } = cell;
  bench.tint = row === 0 ? scenery.tint : undefined;
  const slab = raiseSlab(
    bench,
    outline,
    0,
    bench.between(...heightsOf(side, along, row)),
    stoneOf(scenery, row),
  );
  garnish(bench, slab);
  if (row > 0) {
    if (funFlags.on('mapRim3d')) raiseSkyline(bench, side, along, slab, scenery);
  } else if (bench.chance(SEAM_BUSH.odds)) {
    const at = side.at(along + bench.plusMinus(60), ROWS[0].until - bench.between(5, 20));
    adorn(bench, 'bush', {
      at,
      base: slab.top - 2,
      scale: bench.between(...SEAM_BUSH.radius) / ORNAMENT_RADIUS,
    });
  }
}

/** The rows at the sides step down to the low near ones, or their last flanks would be a dark hole in each corner. */
export function heightsOf({ name, length }: Side, along: number, row: number): Span {
  const [near, other] = [ROW_HEIGHTS.near[row], ROW_HEIGHTS.other[row]];
  if (name === 'near') return near;
  const nearness = name === 'far' ? 0 : smoothstep(length - STEPS_DOWN_FROM, length, along);
  return [lerp(other[0], near[0], nearness), lerp(other[1], near[1], nearness)];
}

/** The lands follow one another from left to right; the outer ones go on round the sides. */
export function layPlateau(bench: Workbench, { W, H }: Field, lands: readonly Land[]): void {
  const layRing = (ringOf: (scenery: SceneryLook) => Ring) => {
    for (const [index, { until, scenery }] of lands.entries()) {
      const { from, reach, height, color } = ringOf(scenery);
      const lay = (x0: number, x1: number, y0: number, y1: number) => {
        const plane = new PlaneGeometry(x1 - x0, y1 - y0).rotateX(-Math.PI / 2);
        const at = { x: (x0 + x1) / 2, y: (y0 + y1) / 2 };
        bench.bake(plane, { at, lift: height }, { color, crease: 30 });
      };
      const start = index === 0 ? -reach : lands[index - 1].until;
      const end = index === lands.length - 1 ? W + reach : until;
      lay(start, end, -reach, -from);
      lay(start, end, H + from, H + reach);
      if (index === 0) lay(-reach, -from, -from, H + from);
      if (index === lands.length - 1) lay(W + from, W + reach, -from, H + from);
    }
  };
  layRing(({ stone }) => ({ ...BED, color: SLAB_LOOKS[stone].foot }));
  layRing(({ land, snowfield }) =>
    snowfield ? { ...PLATEAU, ...SNOW_PLANE, color: fieldTones(land).land } : { ...PLATEAU, color: land },
  );
  const { landmark } = lands[0].scenery;
  if (!landmark) return;
  const at = { x: W / 2, y: -LANDMARK.out };
  const modelHeight = adorn(new Workbench(bench.rng, true), landmark, { at, base: 0, scale: 1 });
  const scale = Math.min(LANDMARK.largest, LANDMARK.height / modelHeight);
  bench.leaves = LANDMARK.leaves;
  adorn(bench, landmark, { at, base: PLATEAU.height, scale, yaw: 0.2 });
}

function stoneOf({ stone, land }: SceneryLook, row: number): SlabLook {
  const look = SLAB_LOOKS[stone];
  const overgrown = (tone: number) => mixHex(tone, row === 0 ? look.courses[0] : land, OVERGROWN[row]);
  return {
    ...look,
    courses: row === 0 ? look.courses : [mixHex(mixHex(look.courses[1], land, 0.6), 0, 0.6)],
    tops: [overgrown(look.tops[0]), overgrown(look.tops[1])],
    edge: overgrown(look.edge),
  };
}

export function isBeforeLandmark({ name, length }: Side, along: number, { landmark }: SceneryLook): boolean {
  return name === 'far' && landmark !== undefined && Math.abs(along - length / 2) < LANDMARK.clearing;
}

function raiseSkyline(bench: Workbench, side: Side, along: number, slab: Slab, scenery: SceneryLook): void {
  const beforeLandmark = side.name === 'far' && scenery.landmark !== undefined;
  const inClearing = isBeforeLandmark(side, along, scenery);
  if (!inClearing && bench.chance(ON_SLABS.odds)) {
    const name = side.name === 'near' ? 'bush' : bench.pick(scenery.skyline);
    const scale = sizeOf(name) * bench.between(...ON_SLABS.scale);
    adorn(bench, name, { at: slab.centre, base: slab.top - 1, scale, yaw: yawOf(name) });
  }
  for (const { out, scale } of SKYLINE.slice(inClearing ? 2 : 0, beforeLandmark ? 3 : 2)) {
    const distance = bench.between(...out);
    // Farther lines fan out, or the corners would be bare.
    const fanned = (along - side.length / 2) * (1 + (1.6 * (distance - PLATEAU.from)) / side.length);
    const at = side.at(side.length / 2 + fanned + bench.plusMinus(60), distance);
    const name = bench.pick(scenery.skyline);
    const size = sizeOf(name) * bench.between(...scale);
    adorn(bench, name, { at, base: PLATEAU.height, scale: size, yaw: yawOf(name) });
  }
}

function sizeOf(name: OrnamentName): number {
  return SIZES[name] ?? 1;
}

/** Light is part of a fir's colours. */
function yawOf(name: OrnamentName): number | undefined {
  return name === 'fir' ? 0 : undefined;
}
