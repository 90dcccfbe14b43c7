// The land beyond the wall around a snowy arena: calm snow with a few long crests, groups of firs, bushes and stones, a
// piece of fence here and there, and on the camera's side a forest.
import { funFlags } from '../../../../game/core/flags';
import { times } from '../../../../game/core/numbers';
import { type GroundPoint, pointAround } from '../../../kit3d/geometry';
import type { SceneryLook } from '../../looks';
import { adorn, ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { Sheet } from '../../scenery/stonework/sheet';
import type { Workbench } from '../../scenery/stonework/workbench';
import { plantSnowyBush } from '../bushes/snowy-bush';
import { buildFence } from './fence';
import { growForest } from './forest';
import { isBeforeLandmark, type Span } from './land';
import { ROWS, type Side } from './layout';
import { castShadow, type FieldTones, layDune, SNOW_PLANE } from './snow-shapes';
import { layStone, STONE } from './stones';

const DUNES = {
  every: 340,
  out: [
    [225, 330],
    [560, 720],
  ],
  length: [300, 600],
  width: [60, 110],
  bow: [0.05, 0.1],
  turn: -0.22,
} as const;

type Kind = 'fir' | 'bush' | 'stone';

interface Member {
  kind: Kind;
  scale: number;
  /** From the group's middle; bearings run on from a random one. */
  out: number;
  bearing: number;
}

const GROUPS = { every: 940, out: [250, 330] } as const;
/** Each group is one of these. */
const GROUP_KINDS: readonly (readonly Member[])[] = [
  [
    { kind: 'fir', scale: 1.35, out: 30, bearing: 0 },
    { kind: 'fir', scale: 0.95, out: 84, bearing: 1.9 },
    { kind: 'bush', scale: 0.8, out: 88, bearing: 3.6 },
  ],
  [
    { kind: 'stone', scale: 1.1, out: 20, bearing: 0 },
    { kind: 'fir', scale: 1.15, out: 92, bearing: 1.2 },
    { kind: 'stone', scale: 0.5, out: 78, bearing: 3.3 },
  ],
  [
    { kind: 'bush', scale: 1.15, out: 26, bearing: 0 },
    { kind: 'bush', scale: 0.72, out: 82, bearing: 2.1 },
    { kind: 'stone', scale: 0.45, out: 70, bearing: 4.2 },
  ],
];
/** Now and then a piece of an old fence stands in a group's place. */
const FENCE = { odds: 0.25, posts: 5, apart: 54, turn: 0.2, bow: 2 } as const;

/** What lies and grows on the plane beyond a stretch of the wall. */
export function dressSnow(
  bench: Workbench,
  side: Side,
  span: Span,
  scenery: SceneryLook,
  tones: FieldTones,
): void {
  const sheet = new Sheet();
  if (side.name === 'near') growForest(bench, sheet, side, span, tones);
  else layField(bench, sheet, side, span, scenery, tones);
  bench.parts.push(sheet.part());
}

function layField(
  bench: Workbench,
  sheet: Sheet,
  side: Side,
  [from, to]: Span,
  scenery: SceneryLook,
  tones: FieldTones,
): void {
  for (let layer = 0, along = from + DUNES.every * bench.rng(); along < to; layer++, along += DUNES.every)
    layDuneAt(bench, sheet, side, along, layer, tones);
  if (!funFlags.on('mapRim3d')) return;
  for (let along = from + GROUPS.every * bench.between(0.15, 0.6); along < to; along += GROUPS.every) {
    if (isBeforeLandmark(side, along, scenery)) continue;
    const middle = side.at(along, bench.between(...GROUPS.out));
    if (bench.chance(FENCE.odds)) layFence(bench, sheet, middle, tones);
    else plantGroup(bench, sheet, middle, tones);
  }
}

function plantGroup(bench: Workbench, sheet: Sheet, middle: GroundPoint, tones: FieldTones): void {
  const turn = bench.angle();
  for (const { kind, scale, out, bearing } of bench.pick(GROUP_KINDS)) {
    const at = pointAround(middle, turn + bearing, out);
    const size = scale * bench.between(0.9, 1.1);
    if (kind === 'stone') {
      castShadow(sheet, tones.shade, at, STONE.radius * size);
      layStone(bench, sheet, at, size);
      continue;
    }
    const isFir = kind === 'fir';
    castShadow(sheet, tones.shade, at, ORNAMENT_RADIUS * size * 0.9, isFir ? 1.5 : 1);
    const base = SNOW_PLANE.height - 2;
    if (isFir) adorn(bench, 'fir', { at, base, scale: size, yaw: 0 });
    else plantSnowyBush(bench, at, base, size);
  }
}

function layFence(bench: Workbench, sheet: Sheet, middle: GroundPoint, tones: FieldTones): void {
  const { posts, apart, turn, bow } = FENCE;
  const bearing = bench.plusMinus(turn);
  const feet = times(posts, (post) => {
    const ahead = post - (posts - 1) / 2;
    return pointAround(pointAround(middle, bearing, ahead * apart), bearing + Math.PI / 2, bow * ahead ** 2);
  });
  for (const foot of feet) castShadow(sheet, tones.shade, foot, 9, 2);
  buildFence(sheet, feet, SNOW_PLANE.height);
}

function layDuneAt(
  bench: Workbench,
  sheet: Sheet,
  side: Side,
  along: number,
  layer: number,
  tones: FieldTones,
): void {
  const length = bench.between(...DUNES.length);
  // Beside the arena a crest points at the wall, and is not to come out within.
  const least = side.name === 'far' ? 0 : ROWS[0].until + 60 + length / 2;
  const [closest, farthest] = DUNES.out[layer % 2];
  const dune = {
    middle: side.at(along, Math.max(least, bench.between(closest, farthest))),
    length,
    width: bench.between(...DUNES.width),
    bow: bench.between(...DUNES.bow),
    turn: DUNES.turn + bench.plusMinus(0.14),
    layer: layer % 3,
  };
  layDune(sheet, dune, tones, () => tones.land);
}
