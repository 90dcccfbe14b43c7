// The land beyond the wall around a snowy arena: calm snow with a few long crests, groups of firs, bushes and stones, a
// piece of fence here and there, and on the camera's side a frozen brook.
import { Vector3 } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { TAU, times } from '../../../../game/core/numbers';
import { type GroundPoint, pointAround, shaded } from '../../../kit3d/geometry';
import type { SceneryLook } from '../../looks';
import { adorn, ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { Sheet, toward } from '../../scenery/stonework/sheet';
import { SNOW_TONES, SNOWY_STONE, SUN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { plantSnowyBush } from '../bushes/snowy-bush';
import { beyondBrook, freezeBrook, layCrossing } from './brook';
import { buildFence } from './fence';
import { isBeforeLandmark, type Span } from './land';
import { ROWS, type Side } from './layout';
import { castShadow, type FieldTones, layDune, layFlat, SNOW_PLANE } from './snow-shapes';

const DUNES = {
  every: 340,
  out: [
    [225, 330],
    [560, 720],
  ],
  behindBrook: [440, 640],
  length: [300, 600],
  width: [34, 70],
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
/** What follows one another behind the brook on the camera's side, where groups are larger. */
const BEHIND_BROOK = {
  every: 440,
  places: ['group', 'crossing', 'group', 'fence', 'group'],
  out: [40, 60],
  scale: 1.28,
} as const;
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
const STONE = { corners: 7, radius: 44, uneven: 0.2, height: 46, contrast: 0.4 } as const;
/** From the ground up: share of the radius and of the height. */
const STONE_RINGS = [
  { reach: 1, rise: 0, tone: SNOWY_STONE.courses[0] },
  { reach: 0.94, rise: 0.5, tone: SNOWY_STONE.courses[1] },
  { reach: 0.86, rise: 0.72, tone: SNOWY_STONE.tops[1] },
  { reach: 0.84, rise: 0.82, tone: SNOW_TONES.shade },
  { reach: 0.62, rise: 1.04, tone: SNOW_TONES.snow },
] as const;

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
  const [from, to] = span;
  for (let layer = 0, along = from + DUNES.every * bench.rng(); along < to; layer++, along += DUNES.every)
    layDuneAt(bench, sheet, side, along, layer, tones);
  if (side.name === 'near') freezeBrook(bench, sheet, side, span, tones);
  if (funFlags.on('mapRim3d')) {
    if (side.name === 'near') settleBrook(bench, sheet, side, span, tones);
    else
      for (let along = from + GROUPS.every * bench.between(0.15, 0.6); along < to; along += GROUPS.every) {
        if (isBeforeLandmark(side, along, scenery)) continue;
        const middle = side.at(along, bench.between(...GROUPS.out));
        if (bench.chance(FENCE.odds)) layFence(bench, sheet, middle, tones);
        else plantGroup(bench, sheet, middle, { scale: 1, isBehindBrook: false }, tones);
      }
  }
  bench.parts.push(sheet.part());
}

function settleBrook(bench: Workbench, sheet: Sheet, side: Side, [from, to]: Span, tones: FieldTones): void {
  const { every, places, out, scale } = BEHIND_BROOK;
  for (let index = Math.ceil(from / every); index * every < to; index++) {
    const along = index * every + bench.plusMinus(50);
    const middle = side.at(along, beyondBrook(along) + bench.between(...out));
    const place = places[index % places.length];
    if (place === 'crossing') layCrossing(sheet, side, along, tones);
    else if (place === 'fence') layFence(bench, sheet, middle, tones);
    else plantGroup(bench, sheet, middle, { scale, isBehindBrook: true }, tones);
  }
}

function plantGroup(
  bench: Workbench,
  sheet: Sheet,
  middle: GroundPoint,
  { scale: largeness, isBehindBrook }: { scale: number; isBehindBrook: boolean },
  tones: FieldTones,
): void {
  const turn = bench.angle();
  for (const { kind, scale, out, bearing } of bench.pick(GROUP_KINDS)) {
    const around = pointAround(middle, turn + bearing, out * largeness);
    const at = isBehindBrook ? { ...around, y: middle.y + Math.abs(around.y - middle.y) } : around;
    const size = largeness * scale * bench.between(0.9, 1.1);
    if (kind === 'stone') {
      castShadow(sheet, tones.shade, at, STONE.radius * size);
      layStone(bench, sheet, at, size);
      continue;
    }
    const isFir = kind === 'fir';
    castShadow(sheet, tones.shade, at, ORNAMENT_RADIUS * size * 0.9, isFir ? 1.5 : 1);
    const base = SNOW_PLANE.height - 2;
    if (isFir) adorn(bench, 'fir', { at, base, scale: size });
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

/** Of the wall's own stone, and snowed in like it. */
function layStone(bench: Workbench, sheet: Sheet, at: GroundPoint, size: number): void {
  const { corners, radius, uneven, height } = STONE;
  const turn = bench.angle();
  const outline = times(corners, (corner) =>
    toward(turn + (TAU * corner) / corners, radius * size * (1 + bench.plusMinus(uneven))),
  );
  const rings = STONE_RINGS.map(({ reach, rise }) =>
    outline.map(
      ({ x, z }) => new Vector3(at.x + reach * x, SNOW_PLANE.height + height * size * rise, at.y + reach * z),
    ),
  );
  for (const [corner, { x, z }] of outline.entries()) {
    const next = (corner + 1) % corners;
    const sun = (SUN.x * (x + outline[next].x) + SUN.y * (z + outline[next].z)) / (2 * radius * size);
    for (let ring = 1; ring < rings.length; ring++) {
      const [below, above] = [rings[ring - 1], rings[ring]];
      const tone = shaded(STONE_RINGS[ring].tone, 1 + STONE.contrast * sun);
      layFlat(sheet, tone, below[corner], below[next], above[next], above[corner]);
    }
  }
  layFlat(sheet, SNOW_TONES.snow, ...rings[rings.length - 1]);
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
  const least = side.name === 'far' || side.name === 'near' ? 0 : ROWS[0].until + 60 + length / 2;
  const [closest, farthest] = side.name === 'near' ? DUNES.behindBrook : DUNES.out[layer % 2];
  const dune = {
    middle: side.at(along, Math.max(least, bench.between(closest, farthest))),
    length,
    width: bench.between(...DUNES.width),
    bow: bench.between(...DUNES.bow),
    turn: DUNES.turn + bench.plusMinus(0.14),
    layer: layer % 3,
  };
  layDune(sheet, dune, tones);
}
