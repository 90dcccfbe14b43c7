// The winter forest on the camera's side, in the shade of the wall. On a phone held upright it lies under the thumbs, so it
// is darker and calmer than the arena: groups of snowed-in bushes between soft drifts.
import type { Color } from 'three';
import { funFlags } from '../../../../game/core/flags';
import { lerp, smoothstep, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, mixHex, type Tone } from '../../../kit3d/geometry';
import { ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { type Sheet, UP } from '../../scenery/stonework/sheet';
import { Workbench } from '../../scenery/stonework/workbench';
import { plantForestBush } from '../bushes/forest-bush';
import type { Span } from './land';
import type { Side } from './layout';
import { castShadow, type FieldTones, layDune, layTracks, onPlane, SNOW_PLANE } from './snow-shapes';
import { layStone, STONE } from './stones';

/** The snow under the trees, from the wall outward: how far out, and how deep in the shade. */
const FLOOR = {
  lines: [
    [112, 0.45],
    [190, 0.75],
    [420, 1],
    [1500, 1],
  ],
  near: 0x8496dc,
  far: 0x5666b4,
  darkest: 620,
  shadow: 0x4654a6,
  light: 0xb4c0f4,
  foot: 190,
  step: 320,
  lift: 0.3,
} as const;
/** Beyond the corners the forest ends, and its shade runs out into the open snow. */
const BEYOND = { trees: 240, shade: 800 } as const;

interface Member {
  kind: keyof typeof HEIGHTS | 'stone';
  along: number;
  out: number;
  scale: number;
}

/** Of the bushes, against their widths. */
const HEIGHTS = { tree: 0.62, bush: 0.5 } as const;
/** A large one, smaller ones that have come up around it, and now and then a stone. */
const GROUPS: readonly (readonly Member[])[] = [
  [
    { kind: 'tree', along: 0, out: 34, scale: 1.7 },
    { kind: 'bush', along: -92, out: 62, scale: 1.15 },
    { kind: 'bush', along: 80, out: 88, scale: 0.95 },
    { kind: 'stone', along: 104, out: 22, scale: 0.42 },
  ],
  [
    { kind: 'bush', along: -48, out: 26, scale: 1.25 },
    { kind: 'tree', along: 56, out: 62, scale: 1.75 },
    { kind: 'bush', along: -86, out: 98, scale: 0.9 },
  ],
  [
    { kind: 'stone', along: -44, out: 26, scale: 0.8 },
    { kind: 'tree', along: 46, out: 50, scale: 1.5 },
    { kind: 'bush', along: -48, out: 96, scale: 1.1 },
  ],
];
/** The first trees are low, so that they hide nobody at the wall, and the others stand in their gaps. No match camera sees
 * farther, and what lies so near to it is out of focus. */
const ROWS = [
  { out: 178, shift: 0, scale: 0.85, isCoarse: false },
  { out: 342, shift: 0.5, scale: 1.15, isCoarse: true },
] as const;
/** Soft drifts in the gaps of each row. */
const DRIFTS = [
  { aside: 0.5, out: 236, length: 270, width: 74, bow: 0.12, turn: -0.16 },
  { aside: 0.42, out: 400, length: 330, width: 96, bow: 0.1, turn: 0.1 },
] as const;
/** Where an animal has crossed the forest. */
const TRACKS = { every: 3, aside: 0.34, from: 205, until: 620, lean: 130 } as const;
const APART = { along: 350, stray: 34 } as const;
/** How far trees take the colours of the shade, from the first to the last. */
const DUSK = { from: 170, until: 460, leaves: 0x14405c, snow: 0x7484d8, least: 0.36, most: 0.6 } as const;

/** Of what lies in the forest's shade. */
export function forestTones(tones: FieldTones): FieldTones {
  return { ...tones, foot: floorTone(tones.land, FLOOR.foot), shade: FLOOR.shadow, light: FLOOR.light };
}

export function growForest(bench: Workbench, sheet: Sheet, side: Side, span: Span, tones: FieldTones): void {
  layFloor(sheet, side, widened(side, span, BEYOND.shade), tones);
  const coarse = new Workbench(bench.rng, true, bench.growth);
  const [from, to] = widened(side, span, BEYOND.trees);
  for (const [row, { out, shift, scale, isCoarse }] of ROWS.entries())
    for (let index = Math.ceil(from / APART.along - shift); (index + shift) * APART.along < to; index++) {
      const middle = (index + shift) * APART.along + bench.plusMinus(APART.stray);
      layDrift(sheet, side, middle, row, tones);
      if (row === 0 && index % TRACKS.every === 0) {
        const start = middle + TRACKS.aside * APART.along;
        layTracks(sheet, side.at(start, TRACKS.from), side.at(start + TRACKS.lean, TRACKS.until), tones);
      }
      if (!funFlags.on('mapRim3d')) continue;
      // Neighbours differ, also those of the next row.
      for (const member of GROUPS[Math.abs(index + row) % GROUPS.length])
        place(isCoarse ? coarse : bench, sheet, side, tones, {
          ...member,
          along: middle + scale * member.along,
          out: out + scale * member.out,
          scale: scale * member.scale * bench.between(0.94, 1.06),
        });
    }
  bench.parts.push(...coarse.parts);
}

function layDrift(sheet: Sheet, side: Side, middle: number, row: number, tones: FieldTones): void {
  const { aside, out, ...drift } = DRIFTS[row];
  const at = side.at(middle + aside * APART.along, out);
  const wall = side.at(0, 0).y;
  layDune(sheet, { ...drift, middle: at, layer: row }, tones, ({ y }: GroundPoint) =>
    floorTone(tones.land, y - wall),
  );
}

function place(
  bench: Workbench,
  sheet: Sheet,
  side: Side,
  tones: FieldTones,
  { kind, along, out, scale }: Member,
): void {
  const at = side.at(along, out);
  if (kind === 'stone') {
    castShadow(sheet, tones.shade, at, STONE.radius * scale);
    layStone(bench, sheet, at, scale);
    return;
  }
  castShadow(sheet, tones.shade, at, ORNAMENT_RADIUS * scale, 1.1);
  const depth = lerp(DUSK.least, DUSK.most, smoothstep(DUSK.from, DUSK.until, out));
  plantForestBush(
    bench,
    { at, base: SNOW_PLANE.height - 2, scale, height: HEIGHTS[kind] },
    { ...DUSK, depth },
  );
}

function widened({ length }: Side, [from, to]: Span, beyond: number): Span {
  return [from === 0 ? -beyond : from, to === length ? length + beyond : to];
}

/** Between its lines the floor's colours run evenly into one another, and what lies on it is to match them. */
function floorTone(land: Tone, out: number): Tone {
  const { lines } = FLOOR;
  const next = Math.max(
    1,
    lines.findIndex(([until]) => out < until),
  );
  const [before, after] = [lines[next - 1], lines[next]];
  return colorMix(lineTone(land, before), lineTone(land, after), (out - before[0]) / (after[0] - before[0]));
}

function lineTone(land: Tone, [out, shade]: (typeof FLOOR.lines)[number], share = 1): Color {
  const { lines, near, far, darkest } = FLOOR;
  return colorMix(land, mixHex(near, far, smoothstep(lines[0][0], darkest, out)), shade * share);
}

function layFloor(sheet: Sheet, side: Side, [from, to]: Span, { land }: FieldTones): void {
  const { lines, step, lift } = FLOOR;
  const count = Math.ceil((to - from) / step);
  const rows = lines.map((line) =>
    times(count + 1, (station) => {
      const along = lerp(from, to, station / count);
      const past = Math.max(-along, along - side.length, 0) / BEYOND.shade;
      const color = lineTone(land, line, 1 - smoothstep(0.1, 1, past));
      return { at: onPlane(side, along, line[0], lift), normal: UP, color };
    }),
  );
  for (let row = 1; row < rows.length; row++)
    for (let station = 1; station <= count; station++)
      sheet.face(
        rows[row - 1][station - 1],
        rows[row][station - 1],
        rows[row][station],
        rows[row - 1][station],
      );
}
