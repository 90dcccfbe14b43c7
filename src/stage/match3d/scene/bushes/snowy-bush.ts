// A bush in the snow: round boughs with a few broad leaves under one soft cap, and some berries. Its shape tells at a glance
// where one can hide.
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, placeGeometry, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { type Corner, type Hoop, Sheet } from '../../scenery/stonework/sheet';
import type { Workbench } from '../../scenery/stonework/workbench';
import { BushForm, crestAt, directionAt } from './bush-form';
import { fromSnow, layBushSnow } from './bush-snow';

/** As every model on a sheet, about 100 units wide. */
const SIZE = { halfWidth: 48, height: 46 } as const;
/** How finely it is made. Twelve sides meet every bough and every fold. */
const BUSH_DETAIL = {
  close: { sides: 24, rings: 5, leaves: 2 },
  lite: { sides: 12, rings: 4, leaves: 2 },
  afar: { sides: 12, rings: 3, leaves: 1 },
} as const;
/** Its tilt at the ground. */
const HEM = 1.86;
/** Rows of leaves from the hem up: tilts from straight up, how many, their length and half their width there. */
const LEAVES = [
  { tilt: 1.34, count: 18, length: 0.46, width: 0.17, turn: 0.1 },
  { tilt: 1.0, count: 15, length: 0.42, width: 0.2, turn: 0.3 },
] as const;
/** How far a leaf's tip and its sides stand off the bough. */
const LIFT = { tip: 0.1, side: 0.035 } as const;
const BERRIES = { bearings: [0.5, 3.7], tilt: 1.12, apart: 0.085, each: 3, radius: 4, out: 1.02 } as const;
const RED: readonly [number, number] = [0xc81e14, 0xff6a34];

/** Returns the height reached. */
export function plantSnowyBush(bench: Workbench, at: GroundPoint, base: number, scale: number): number {
  const sheet = new Sheet();
  // Only where fighters hide is it asked for single leaves.
  const detail = bench.leaves === 0 ? 'afar' : bench.lite ? 'lite' : 'close';
  growSnowyBush(sheet, new BushForm(SIZE.halfWidth, SIZE.height), bench.growth.leaves, detail);
  bench.parts.push(placeGeometry(sheet.part(), [at.x, base, at.y], [0, bench.angle(), 0], scale));
  return base + scale * SIZE.height;
}

export function growSnowyBush(
  sheet: Sheet,
  form: BushForm,
  tones: Growth['leaves'],
  detail: keyof typeof BUSH_DETAIL,
): void {
  const { sides, rings, leaves } = BUSH_DETAIL[detail];
  growBoughs(sheet, form, tones, sides, rings);
  for (const row of LEAVES.slice(0, leaves)) growLeaves(sheet, form, tones, row);
  layBushSnow(sheet, form, sides);
  if (detail !== 'afar') for (const bearing of BERRIES.bearings) hangBerries(sheet, form, bearing);
}

/** Under the snow there are none. */
function growBoughs(
  sheet: Sheet,
  form: BushForm,
  [dark, base, light]: Growth['leaves'],
  sides: number,
  rings: number,
): void {
  const loops = times(rings + 1, (ring) =>
    times(sides, (side): Corner => {
      const direction = directionAt((TAU * side) / sides, 0.5 + ((HEM - 0.5) * ring) / rings);
      const crest = crestAt(direction);
      const green = colorMix(colorMix(shaded(dark, 0.75), base, crest), light, 0.3 * crest * direction.y);
      return { at: form.place(direction), normal: form.normal(direction), color: green };
    }),
  );
  for (let ring = 1; ring <= rings; ring++)
    for (let side = 0; side < sides; side++) {
      const next = (side + 1) % sides;
      sheet.face(loops[ring][side], loops[ring - 1][side], loops[ring - 1][next], loops[ring][next]);
    }
}

/** They point down and out, and each is lit like the bough it grows on. */
function growLeaves(
  sheet: Sheet,
  form: BushForm,
  [dark, base, light]: Growth['leaves'],
  { tilt, count, length, width, turn }: (typeof LEAVES)[number],
): void {
  for (let leaf = 0; leaf < count; leaf++) {
    const bearing = turn + (TAU * leaf) / count;
    const middle = directionAt(bearing, tilt);
    if (fromSnow(middle) < 1) continue;
    const normal = form.normal(middle);
    const corner = (aside: number, down: number, lift: number, bright: number): Corner => ({
      at: form.place(directionAt(bearing + aside, tilt + down), 1 + lift),
      normal,
      color: colorMix(colorMix(dark, base, 0.75 + 0.25 * bright), light, 0.75 * bright),
    });
    const [heel, tip] = [corner(0, -length / 2, 0.01, 0), corner(0, length / 2, LIFT.tip, 0.7)];
    sheet.face(heel, tip, corner(-width, 0, LIFT.side, 0.7));
    sheet.face(heel, corner(width, 0, LIFT.side, 0.2), tip);
  }
}

/** Each is round where one sees it, and has no underside. */
function hangBerries(sheet: Sheet, form: BushForm, bearing: number): void {
  const { tilt, apart, each, radius, out } = BERRIES;
  const hoops: Hoop[] = [
    [radius, 0, RED[0]],
    [0, radius, RED[1]],
  ];
  for (let berry = 0; berry < each; berry++) {
    const angle = (TAU * berry) / each;
    const direction = directionAt(bearing + apart * Math.cos(angle), tilt + apart * Math.sin(angle));
    sheet.lathe(form.place(direction, out), hoops, { sides: 5, axis: form.normal(direction) });
  }
}
