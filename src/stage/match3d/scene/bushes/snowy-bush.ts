// A bush in the snow: round boughs with leaves like scales under one soft cap, and some berries. Its shape tells at a glance
// where one can hide.
import type { Color, Vector3 } from 'three';
import { lerp, TAU, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, placeGeometry, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { type Corner, type Hoop, Sheet } from '../../scenery/stonework/sheet';
import { SUNLIT_GREEN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { BushForm, crestAt, directionAt } from './bush-form';
import { BushSnow } from './bush-snow';

/** As every model on a sheet, about 100 units wide. */
const SIZE = { halfWidth: 48, height: 46 } as const;
/** How finely it is made. Twelve sides meet every bough and every fold. */
const BUSH_DETAIL = {
  close: { sides: 18, rings: 3, leaves: 'fine', snow: 'fine', berries: 6 },
  lite: { sides: 12, rings: 2, leaves: 'large', snow: 'coarse', berries: 5 },
  forest: { sides: 12, rings: 3, leaves: 'round', snow: 'plain', berries: 0 },
  afar: { sides: 12, rings: 2, leaves: 'large', snow: 'coarse', berries: 0 },
} as const;
/** Its tilt at the ground, and where it ends under the snow. */
const HEM = 1.86;
const CROWN = 0.6;
/** Under the snow the boughs are pressed down, so that none looks through it. */
const PRESSED = { within: 0.95, share: 0.74 } as const;
/** Rows of leaves from the hem up: tilts from straight up, how many, their length and half their width there. */
interface LeafRow {
  tilt: number;
  count: number;
  length: number;
  width: number;
  turn: number;
}
const LEAVES = {
  round: times(
    4,
    (row): LeafRow => ({
      tilt: 1.56 - 0.22 * row,
      count: 22 - row,
      length: 0.36,
      width: 0.175 + 0.012 * row,
      turn: 0.37 * row,
    }),
  ),
  large: times(
    3,
    (row): LeafRow => ({
      tilt: 1.5 - 0.28 * row,
      count: 13 - row,
      length: 0.46,
      width: 0.28 + 0.02 * row,
      turn: 0.37 * row,
    }),
  ),
  fine: times(
    7,
    (row): LeafRow => ({
      tilt: 1.66 - 0.142 * row,
      count: 41 - 2 * row,
      length: 0.225,
      width: 0.095 + 0.006 * row,
      turn: 0.37 * row,
    }),
  ),
} as const;
/** Half the width of a leaf along its length: where it comes out from under others, and before its tip. */
const ROUND_LEAF = [
  [-0.4, 0.8],
  [0.22, 0.86],
] as const;
/** Each leaf stands a little otherwise. */
const STRAY = { bearing: 0.05, tilt: 0.04, light: 0.2 } as const;
/** How far a leaf's tip stands off the bough. */
const TIP_LIFT = 0.1;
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
  snowfall = 0,
): void {
  const { sides, rings, leaves, snow: snowDetail, berries } = BUSH_DETAIL[detail];
  const snow = new BushSnow(form, snowfall);
  growBoughs(sheet, form, snow, tones, sides, rings);
  for (const row of LEAVES[leaves]) growLeaves(sheet, form, snow, tones, row);
  snow.lay(sheet, snowDetail);
  if (berries) for (const bearing of BERRIES.bearings) hangBerries(sheet, form, bearing, berries);
}

/** Under the snow there are none. */
function growBoughs(
  sheet: Sheet,
  form: BushForm,
  snow: BushSnow,
  [dark, base, light]: Growth['leaves'],
  sides: number,
  rings: number,
): void {
  const loops = times(rings + 1, (ring) =>
    times(sides, (side): Corner => {
      const direction = directionAt((TAU * side) / sides, lerp(CROWN, HEM, ring / rings));
      const crest = crestAt(direction);
      const green = colorMix(colorMix(shaded(dark, 0.75), base, crest), light, 0.3 * crest * direction.y);
      const share = snow.distance(direction) < PRESSED.within ? PRESSED.share : 1;
      return { at: form.place(direction, share), normal: form.normal(direction), color: green };
    }),
  );
  for (let ring = 1; ring <= rings; ring++)
    for (let side = 0; side < sides; side++) {
      const next = (side + 1) % sides;
      sheet.face(loops[ring][side], loops[ring - 1][side], loops[ring - 1][next], loops[ring][next]);
    }
}

/** Small round leaves that cover one another like scales. */
function growLeaves(
  sheet: Sheet,
  form: BushForm,
  snow: BushSnow,
  [dark, base, light]: Growth['leaves'],
  { tilt, count, length, width, turn }: LeafRow,
): void {
  for (let leaf = 0; leaf < count; leaf++) {
    const play = (salt: number) => Math.sin(salt * (leaf + 1) + 9 * tilt);
    const bearing = turn + (TAU * leaf) / count + STRAY.bearing * play(2.3);
    const from = tilt + STRAY.tilt * play(4.1);
    const middle = directionAt(bearing, from);
    if (snow.covers(middle)) continue;
    const crest = crestAt(middle);
    const top = colorMix(base, colorMix(light, SUNLIT_GREEN, 0.6), crest * (0.42 + STRAY.light * play(5.7)));
    const heel = colorMix(dark, base, 0.2 + 0.3 * crest);
    const normal = form.normal(middle);
    layScale(sheet, form, snow, { bearing, tilt: from, length, width, tones: [heel, top], normal });
  }
}

interface LeafScale {
  bearing: number;
  tilt: number;
  length: number;
  width: number;
  /** At its heel and at its tip. */
  tones: readonly [Color, Color];
  normal: Vector3;
}

/** It is lit as a whole, so that light and shade stay clear. */
function layScale(
  sheet: Sheet,
  form: BushForm,
  snow: BushSnow,
  { bearing, tilt, length, width, tones, normal }: LeafScale,
): void {
  const corner = (aside: number, down: number, off: number, share: number): Corner => {
    const direction = directionAt(bearing + aside * width, tilt + down * length);
    return {
      at: form.place(direction, 1 + off),
      normal,
      color: shaded(colorMix(...tones, share), snow.lightBeside(direction)),
    };
  };
  const [[upper, heel], [lower, broad]] = ROUND_LEAF;
  sheet.face(
    corner(heel, upper, 0.025, 0),
    corner(broad, lower, 0.07, 1),
    corner(0, 0.5, TIP_LIFT, 1),
    corner(-broad, lower, 0.07, 1),
    corner(-heel, upper, 0.025, 0),
  );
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
