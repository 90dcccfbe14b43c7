// The winter forest on the camera's side, in the shade of the wall. It frames the lower edge of a phone held upright, so it
// is dense and calm, and darker the farther out it grows. A frozen brook shows in its glades.
import { funFlags } from '../../../../game/core/flags';
import { lerp, smoothstep, times } from '../../../../game/core/numbers';
import { colorMix, mixHex } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { adorn } from '../../scenery/stonework/ornaments';
import { type Sheet, UP } from '../../scenery/stonework/sheet';
import { SNOW } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { beyondBrook, freezeBrook, layCrossing } from './brook';
import type { Span } from './land';
import type { Side } from './layout';
import { type FieldTones, onPlane, SNOW_PLANE } from './snow-shapes';
import { layStone } from './stones';

/** The snow under the trees, from the wall outward: how far out, and how deep in the shade. */
const FLOOR = {
  lines: [
    [112, 0.5],
    [150, 0.9],
    [330, 1],
    [1500, 1],
  ],
  near: 0x5460b0,
  light: 0x98a4e4,
  far: 0x2a3470,
  darkest: 520,
  step: 160,
  lift: 0.3,
} as const;
/** Beyond the corners the forest ends, and its shade runs out into the open snow. */
const BEYOND = { trees: 240, shade: 800 } as const;
/** From the wall outward. The first trees are low, so that they hide nobody at the wall; the others follow the brook, and
 * those on its bank leave the glades open. */
const ROWS = [
  { from: 'wall', out: 162, every: 106, scale: [0.85, 1.25] },
  { from: 'bank', out: 44, every: 118, scale: [1.1, 1.5] },
  { from: 'wood', out: 132, every: 150, scale: [1.45, 1.85] },
] as const;
const STRAY = { along: 30, out: 16 } as const;
/** Where the brook lies open: no tree stands before it, but a few stones, or a bridge crosses it. */
const GLADES = { every: 640, half: 84, bridges: 3, stones: [0.8, 0.5] } as const;
/** How far trees take the colours of the shade, from the first to the last. */
const DUSK = { from: 170, until: 460, leaves: 0x0c3044, snow: 0x5c6cd0, least: 0.1, most: 0.5 } as const;

/** Of what lies in the forest's shade. */
export function forestTones(tones: FieldTones): FieldTones {
  return { ...tones, shade: FLOOR.near, light: FLOOR.light };
}

export function growForest(bench: Workbench, sheet: Sheet, side: Side, span: Span, tones: FieldTones): void {
  layFloor(sheet, side, widened(side, span, BEYOND.shade), tones);
  freezeBrook(bench, sheet, side, widened(side, span, BEYOND.trees), tones);
  if (!funFlags.on('mapRim3d')) return;
  const { growth } = bench;
  for (const row of ROWS) plantRow(bench, side, widened(side, span, BEYOND.trees), growth, row);
  bench.growth = growth;
  const { every, bridges, stones } = GLADES;
  for (let glade = Math.ceil(span[0] / every); glade * every < span[1]; glade++) {
    const along = glade * every;
    if (glade % bridges === 1) {
      layCrossing(sheet, side, along, tones);
      continue;
    }
    for (const [index, size] of stones.entries())
      layStone(bench, sheet, side.at(along + 62 * (index - 1), beyondBrook(along) + 12 * index), size);
  }
}

function plantRow(
  bench: Workbench,
  side: Side,
  [from, to]: Span,
  growth: Growth,
  { out, every, scale: [least, most], from: start }: (typeof ROWS)[number],
): void {
  for (let index = Math.ceil(from / every); index * every < to; index++) {
    const along = index * every + bench.plusMinus(STRAY.along);
    if (start === 'bank' && isGlade(along)) continue;
    const distance = (start === 'wall' ? 0 : beyondBrook(along)) + out + bench.plusMinus(STRAY.out);
    bench.growth = atDusk(growth, distance);
    const at = side.at(along, distance);
    adorn(bench, 'fir', { at, base: SNOW_PLANE.height - 2, scale: bench.between(least, most), yaw: 0 });
  }
}

function isGlade(along: number): boolean {
  const { every, half } = GLADES;
  return Math.abs(along - every * Math.round(along / every)) < half;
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
