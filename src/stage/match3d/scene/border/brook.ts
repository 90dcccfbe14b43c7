// The frozen brook in the forest on the camera's side. Here and there a small bridge crosses it, with the tracks of a sled.
import { lerp, times } from '../../../../game/core/numbers';
import { mixHex, vnoise3 } from '../../../kit3d/geometry';
import type { Sheet } from '../../scenery/stonework/sheet';
import { SNOW_TONES } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { WOOD } from './fence';
import type { Span } from './land';
import type { Side } from './layout';
import { type FieldTones, LIFTS, layFlat, layRibbon, onPlane } from './snow-shapes';

const BROOK = {
  out: [222, 326],
  wave: 190,
  width: [36, 88],
  step: 50,
  bank: 9,
  /** Pale along the banks and deeper in its middle, like the lakes, but in the shade. */
  shelf: 0x4290b8,
  deep: 0x28609a,
  deepFrom: 0.52,
} as const;
const GLEAMS = { every: 250, length: [34, 70], width: 7 } as const;
/**
 * `length` counts in half-widths of the brook, `gap` as a share of one board's step; the rest are
 * plain distances.
 */
const BRIDGE = { length: 1.36, width: 52, boards: 7, gap: 0.16, rise: 8, edge: 5 } as const;
const TRACKS = { apart: 11, width: 4.5, out: [186, 470], stations: 9, bend: 46 } as const;

/**
 * Lays ribbons from the upper bank to the lower one. Neighbours use the same line as their common
 * edge, so no snow shows between them.
 */
export function freezeBrook(bench: Workbench, sheet: Sheet, side: Side, span: Span, tones: FieldTones): void {
  const { step, bank, shelf, deep, deepFrom } = BROOK;
  const [from, to] = span;
  // Rounding up keeps stations at most 50 apart: a span of 130 gets 3 stretches of about 43, and
  // thus 4 points on each line.
  const count = Math.ceil((to - from) / step);
  // `aside` counts in half-widths and follows the brook as it widens, while `shift` is a fixed
  // distance, so the banks keep their width.
  const line = (aside: number, shift: number) =>
    times(count + 1, (station) => {
      const along = lerp(from, to, station / count);
      return onPlane(side, along, middleAt(along) + aside * halfAt(along) + shift, LIFTS.ice);
    });
  // The sun stands behind the upper bank, so that one throws its shade on the ice, and the lower one is lit.
  layRibbon(sheet, tones.light, line(-1, -0.7 * bank), line(-1, 0));
  layRibbon(sheet, tones.shade, line(-1, 0), line(-1, bank));
  layRibbon(sheet, shelf, line(-1, bank), line(-deepFrom, bank));
  layRibbon(sheet, deep, line(-deepFrom, bank), line(deepFrom, 0));
  layRibbon(sheet, shelf, line(deepFrom, 0), line(1, 0));
  layRibbon(sheet, tones.light, line(1, 0), line(1, bank));
  // The first gleam lies up to 250 into the span, and the next ones follow 150 to 350 apart.
  for (
    let along = from + GLEAMS.every * bench.rng();
    along < to;
    along += GLEAMS.every * bench.between(0.6, 1.4)
  )
    layGleam(bench, sheet, side, along, tones);
}

/** How far out one stands behind the brook. */
export function beyondBrook(along: number): number {
  // Matches the outer edge of the last ribbon in `freezeBrook`.
  return middleAt(along) + halfAt(along) + BROOK.bank;
}

/**
 * Depends on `along` alone, so ribbons, gleams and bridges agree on the course, and spans built
 * separately meet at their common end.
 */
function middleAt(along: number): number {
  return lerp(...BROOK.out, vnoise3(along / BROOK.wave, 7, 3));
}

/**
 * Half the width, from noise that changes twice as fast as the course. A noise value of 0.5 gives
 * a width of 62 and returns 31.
 */
function halfAt(along: number): number {
  return lerp(...BROOK.width, vnoise3((2 * along) / BROOK.wave, 2, 8)) / 2;
}

function layGleam(bench: Workbench, sheet: Sheet, side: Side, along: number, { light }: FieldTones): void {
  const [half, thick] = [bench.between(...GLEAMS.length) / 2, GLEAMS.width / 2];
  // Between 0.2 half-widths above the middle and 0.5 below it, which keeps the gleam's centre
  // within the deep colour, ending at 0.52.
  const out = middleAt(along) + bench.between(-0.2, 0.5) * halfAt(along);
  const corners: Span[] = [
    [-half, 0],
    [0, -thick],
    [half, 0],
    [0, thick],
  ];
  layFlat(
    sheet,
    light,
    ...corners.map(([ahead, aside]) => onPlane(side, along + ahead, out + aside, LIFTS.dune)),
  );
}

/** A bridge, and the tracks of the sled that came over it. */
export function layCrossing(sheet: Sheet, side: Side, along: number, tones: FieldTones): void {
  const { apart, width, out, stations, bend } = TRACKS;
  for (const runner of [-apart, apart]) {
    const rut = (aside: number) =>
      times(stations, (station) => {
        const share = station / (stations - 1);
        // Zero at a share of 0.28, about 266 out, where the brook tends to run. The curve is flat
        // there, so the tracks go nearly straight over the bridge and bend away on both sides, by
        // about 10 at the near end and 25 at the far one.
        const swerve = bend * Math.sin(Math.PI * (share - 0.28)) * Math.abs(share - 0.28);
        return onPlane(
          side,
          along + swerve + runner + aside,
          lerp(...out, share),
          LIFTS.shadow + LIFTS.layer,
        );
      });
    layRibbon(sheet, tones.shade, rut(-width / 2), rut(width / 2));
  }
  layBridge(sheet, side, along, tones);
}

function layBridge(sheet: Sheet, side: Side, along: number, tones: FieldTones): void {
  const { length, width, boards, gap, rise, edge } = BRIDGE;
  // The bridge reaches past the ice on both sides: where the brook's half-width is 31, it spans
  // about 42 each way.
  const [middle, half] = [middleAt(along), length * halfAt(along)];
  // The first span runs along the brook in half-widths of the bridge, the second across it from 0
  // at the upper end to 1 at the lower.
  const plate = (tone: number, [left, right]: Span, [start, end]: Span, lift: number) => {
    const corner = (ahead: number, share: number) =>
      onPlane(side, along + ahead * (width / 2), middle + half * (2 * share - 1), lift);
    layFlat(sheet, tone, corner(left, start), corner(right, start), corner(right, end), corner(left, end));
  };
  // The shade lies lowest and sticks out further to one side. Every layer above it is 1 higher, so
  // that none flicker through one another.
  plate(mixHex(tones.shade, WOOD.dark, 0.35), [-0.9, 1.35], [0.06, 1.04], rise - 2);
  // A dark sheet under the boards, seen through their gaps. The first board covers 0 to 0.12 of
  // the length, and the next starts at about 0.143.
  plate(WOOD.dark, [-1, 1], [0, 1], rise - 1);
  for (let board = 0; board < boards; board++)
    plate(
      board % 2 ? WOOD.light : mixHex(WOOD.light, WOOD.dark, 0.22),
      [-1, 1],
      [board / boards, (board + 1 - gap) / boards],
      rise,
    );
  // Snow is left where nobody steps.
  for (const rail of [-1, 1])
    plate(SNOW_TONES.light, [rail - edge / width, rail + edge / width], [-0.02, 1.02], rise + 1);
}
