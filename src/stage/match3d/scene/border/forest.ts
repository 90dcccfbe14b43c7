// The winter forest on the camera's side, in the shade of the wall. On a phone held upright it lies under the thumbs, so it
// is darker and calmer than the arena: groups of firs on open snow.
import { funFlags } from '../../../../game/core/flags';
import { lerp, smoothstep, times } from '../../../../game/core/numbers';
import { colorMix, mixHex } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { adorn, ORNAMENT_RADIUS } from '../../scenery/stonework/ornaments';
import { type Sheet, UP } from '../../scenery/stonework/sheet';
import { SNOW } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import type { Span } from './land';
import type { Side } from './layout';
import { castShadow, type FieldTones, layDune, onPlane, SNOW_PLANE } from './snow-shapes';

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
  step: 320,
  lift: 0.3,
} as const;
/** Beyond the corners the forest ends, and its shade runs out into the open snow. */
const BEYOND = { trees: 240, shade: 800 } as const;

interface Member {
  along: number;
  out: number;
  scale: number;
}

/** Larger ones stand behind smaller ones, so that a group reads as one shape. */
const GROUPS: readonly (readonly Member[])[] = [
  [
    { along: 0, out: 30, scale: 1.3 },
    { along: -78, out: 62, scale: 0.95 },
    { along: 64, out: 78, scale: 0.8 },
  ],
  [
    { along: -40, out: 20, scale: 1.05 },
    { along: 52, out: 44, scale: 1.4 },
    { along: -56, out: 92, scale: 0.7 },
  ],
  [
    { along: 0, out: 40, scale: 1.2 },
    { along: 84, out: 56, scale: 0.75 },
  ],
];
/** The first trees are low, so that they hide nobody at the wall, and the others stand in their gaps. No match camera sees
 * farther. */
const ROWS = [
  { out: 168, shift: 0, scale: 0.8 },
  { out: 322, shift: 0.5, scale: 1.15 },
] as const;
/** A long low crest beside each group of the second row. */
const CREST = {
  aside: 0.5,
  out: 300,
  length: 250,
  width: 26,
  bow: 0.07,
  turn: -0.12,
  contrast: 0.3,
} as const;
const APART = { along: 350, stray: 34 } as const;
/** How far trees take the colours of the shade, from the first to the last. */
const DUSK = { from: 170, until: 460, leaves: 0x14405c, snow: 0x7484d8, least: 0.4, most: 0.65 } as const;

/** Of what lies in the forest's shade. */
export function forestTones(tones: FieldTones): FieldTones {
  return { ...tones, shade: FLOOR.shadow, light: FLOOR.near };
}

function layCrest(sheet: Sheet, side: Side, along: number): void {
  const { out, contrast, ...crest } = CREST;
  const tone = mixHex(FLOOR.near, FLOOR.far, 0.4);
  const tones = {
    land: tone,
    light: mixHex(tone, SNOW, contrast),
    shade: mixHex(tone, FLOOR.shadow, contrast),
  };
  layDune(sheet, { ...crest, middle: side.at(along, out), layer: 0 }, tones);
}

export function growForest(bench: Workbench, sheet: Sheet, side: Side, span: Span, tones: FieldTones): void {
  layFloor(sheet, side, widened(side, span, BEYOND.shade), tones);
  if (!funFlags.on('mapRim3d')) return;
  const { growth } = bench;
  const [from, to] = widened(side, span, BEYOND.trees);
  for (const [row, { out, shift, scale }] of ROWS.entries())
    for (let index = Math.ceil(from / APART.along - shift); (index + shift) * APART.along < to; index++) {
      const middle = (index + shift) * APART.along + bench.plusMinus(APART.stray);
      if (row > 0) layCrest(sheet, side, middle + CREST.aside * APART.along);
      // Neighbours differ, also those of the next row.
      for (const member of GROUPS[Math.abs(index + row) % GROUPS.length])
        plant(bench, sheet, side, tones, growth, {
          ...member,
          along: middle + scale * member.along,
          out: out + scale * member.out,
          scale: scale * member.scale * bench.between(0.94, 1.06),
        });
    }
  bench.growth = growth;
}

function plant(
  bench: Workbench,
  sheet: Sheet,
  side: Side,
  tones: FieldTones,
  growth: Growth,
  { along, out, scale }: Member,
): void {
  const at = side.at(along, out);
  castShadow(sheet, tones.shade, at, ORNAMENT_RADIUS * scale, 1.25);
  bench.growth = atDusk(growth, out);
  adorn(bench, 'fir', { at, base: SNOW_PLANE.height - 2, scale, yaw: 0 });
}

function widened({ length }: Side, [from, to]: Span, beyond: number): Span {
  return [from === 0 ? -beyond : from, to === length ? length + beyond : to];
}

function atDusk({ leaves, ...growth }: Growth, out: number): Growth {
  const depth = lerp(DUSK.least, DUSK.most, smoothstep(DUSK.from, DUSK.until, out));
  const dimmed = (tone: number) => mixHex(tone, DUSK.leaves, depth);
  const [dark, base, light] = leaves;
  return {
    ...growth,
    leaves: [dimmed(dark), dimmed(base), dimmed(light)],
    snow: mixHex(SNOW, DUSK.snow, depth),
  };
}

function layFloor(sheet: Sheet, side: Side, [from, to]: Span, { land }: FieldTones): void {
  const { lines, near, far, darkest, step, lift } = FLOOR;
  const count = Math.ceil((to - from) / step);
  const rows = lines.map(([out, shade]) =>
    times(count + 1, (station) => {
      const along = lerp(from, to, station / count);
      const past = Math.max(-along, along - side.length, 0) / BEYOND.shade;
      const tone = mixHex(near, far, smoothstep(lines[0][0], darkest, out));
      return {
        at: onPlane(side, along, out, lift),
        normal: UP,
        color: colorMix(land, tone, shade * (1 - smoothstep(0.1, 1, past))),
      };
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
