// A bush in the snow: round boughs with a few broad leaves under one soft cap, and some berries. Its shape tells at a glance
// where one can hide.
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, placeGeometry, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { type Corner, type Hoop, Sheet } from '../../scenery/stonework/sheet';
import { SUNLIT_GREEN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { BushForm, crestAt, directionAt } from './bush-form';
import { fromSnow, layBushSnow } from './bush-snow';

/** As every model on a sheet, about 100 units wide. */
const SIZE = { halfWidth: 48, height: 46 } as const;
/** How finely it is made. Twelve sides meet every bough and every fold. */
const BUSH_DETAIL = {
  close: { sides: 18, rings: 5, leaves: 'fine', snowSides: 36, snow: 'fine' },
  lite: { sides: 12, rings: 4, leaves: 'broad', snowSides: 12, snow: 'plain' },
  afar: { sides: 12, rings: 3, leaves: 'few', snowSides: 12, snow: 'plain' },
} as const;
/** Its tilt at the ground. */
const HEM = 1.86;
/** Rows of leaves from the hem up: tilts from straight up, how many, their length and half their width there. */
interface LeafRow {
  tilt: number;
  count: number;
  length: number;
  width: number;
  turn: number;
}
const BROAD_LEAVES: readonly LeafRow[] = [
  { tilt: 1.34, count: 18, length: 0.46, width: 0.17, turn: 0.1 },
  { tilt: 1.0, count: 15, length: 0.42, width: 0.2, turn: 0.3 },
];
const LEAVES = {
  fine: times(6, (row) => ({
    tilt: 1.66 - 0.17 * row,
    count: 33 - 2 * row,
    length: 0.27,
    width: 0.118 + 0.009 * row,
    turn: 0.37 * row,
  })),
  broad: BROAD_LEAVES,
  few: BROAD_LEAVES.slice(0, 1),
} as const;
/** Half the width of a fine leaf along its length, from its heel to its tip. */
const ROUND_LEAF = [
  [-0.2, 0.82],
  [0.3, 0.78],
] as const;
/** Each leaf stands a little otherwise. */
const STRAY = { bearing: 0.06, tilt: 0.05, light: 0.3 } as const;
/** How far a leaf's tip and its sides stand off the bough. */
const LIFT = { tip: 0.1, side: 0.035 } as const;
const BERRIES = { bearings: [0.5, 3.7], tilt: 1.12, apart: 0.085, each: 3, radius: 4, out: 1.1 } as const;
const RED = { shade: 0x981420, base: 0xd82c20, light: 0xff7c50 } as const;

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
  const { sides, rings, leaves, snowSides, snow } = BUSH_DETAIL[detail];
  growBoughs(sheet, form, tones, sides, rings);
  for (const row of LEAVES[leaves])
    if (leaves === 'fine') growTufts(sheet, form, tones, row);
    else growLeaves(sheet, form, tones, row);
  layBushSnow(sheet, form, snowSides, snow);
  if (detail !== 'afar')
    for (const bearing of BERRIES.bearings) hangBerries(sheet, form, bearing, detail === 'close' ? 7 : 5);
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
  { tilt, count, length, width, turn }: LeafRow,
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

/** Small round leaves that cover one another like scales. Each is lit as a whole, so that light and shade stay clear. */
function growTufts(
  sheet: Sheet,
  form: BushForm,
  [dark, base, light]: Growth['leaves'],
  { tilt, count, length, width, turn }: LeafRow,
): void {
  for (let leaf = 0; leaf < count; leaf++) {
    const play = (salt: number) => Math.sin(salt * (leaf + 1) + 9 * tilt);
    const bearing = turn + (TAU * leaf) / count + STRAY.bearing * play(2.3);
    const from = tilt + STRAY.tilt * play(4.1);
    const middle = directionAt(bearing, from);
    if (fromSnow(middle) < 0.94) continue;
    const normal = form.normal(middle);
    const crest = crestAt(middle);
    const top = colorMix(base, colorMix(light, SUNLIT_GREEN, 0.6), crest * (0.42 + STRAY.light * play(5.7)));
    const heel = colorMix(dark, base, 0.2 + 0.3 * crest);
    const corner = (aside: number, down: number, lift: number, share: number): Corner => ({
      at: form.place(directionAt(bearing + aside * width, from + down * length), 1 + lift),
      normal,
      color: colorMix(heel, top, share),
    });
    const [[upper, broad], [lower, narrow]] = ROUND_LEAF;
    sheet.face(
      corner(0, -0.5, 0.015, 0),
      corner(broad, upper, 0.045, 0.5),
      corner(narrow, lower, 0.07, 1),
      corner(0, 0.5, LIFT.tip, 1),
      corner(-narrow, lower, 0.07, 1),
      corner(-broad, upper, 0.045, 0.5),
    );
  }
}

/** Each is round where one sees it, and has no underside. */
function hangBerries(sheet: Sheet, form: BushForm, bearing: number, sides: number): void {
  const { tilt, apart, each, radius, out } = BERRIES;
  const hoops: Hoop[] = [
    [radius, 0, RED.shade],
    [0.8 * radius, 0.6 * radius, RED.base],
    [0, radius, RED.light],
  ];
  for (let berry = 0; berry < each; berry++) {
    const angle = (TAU * berry) / each;
    const direction = directionAt(bearing + apart * Math.cos(angle), tilt + apart * Math.sin(angle));
    sheet.lathe(form.place(direction, out), hoops, { sides, axis: form.normal(direction) });
  }
}
