// A bush in the snow: round boughs with pointed leaves under one soft cap, and berries. Its shape tells at a glance where one
// can hide. Like every model it stands on the origin and is about 100 units wide.
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, placeGeometry, shaded } from '../../../kit3d/geometry';
import type { Growth } from '../../looks/types';
import { type Corner, type Hoop, Sheet, toward } from '../../scenery/stonework/sheet';
import type { Workbench } from '../../scenery/stonework/workbench';
import { BushForm, crestAt } from './bush-form';
import { directionAt, fromSnow, layBushSnow } from './bush-snow';

const SIZE = { halfWidth: 48, height: 46 } as const;
/** How finely it is made: where fighters hide, there on weak devices, and where nobody goes. */
const DETAIL = {
  close: { sides: 20, rings: 4, leaves: 72, snow: 15 },
  lite: { sides: 14, rings: 4, leaves: 46, snow: 9 },
  afar: { sides: 12, rings: 4, leaves: 34, snow: 8 },
} as const;
/** From the top down to the ground. */
const MASS = { from: 0, until: 1.86 } as const;
/** Tilts from straight up. A leaf hangs over the fold below it. */
const LEAVES = { from: 0.72, until: 1.62, turn: 2.4, length: 0.42, width: 0.11, lift: 0.07 } as const;
const BERRIES = { clusters: 3, each: 3, radius: 3.6, apart: 4.2, out: 42, height: 22 } as const;
const RED: readonly [number, number] = [0xc81e14, 0xff6a34];

/** Returns the height reached. */
export function plantSnowyBush(bench: Workbench, at: GroundPoint, base: number, scale: number): number {
  const sheet = new Sheet();
  const form = new BushForm(SIZE.halfWidth, SIZE.height);
  // Only where fighters hide is it asked for single leaves.
  const detail = DETAIL[bench.leaves === 0 ? 'afar' : bench.lite ? 'lite' : 'close'];
  growMass(sheet, form, bench.growth, detail);
  growLeaves(sheet, form, bench.growth, detail.leaves);
  layBushSnow(sheet, form, detail.snow);
  for (let cluster = 0; cluster < BERRIES.clusters; cluster++)
    hangBerries(sheet, (TAU * (cluster + 0.3)) / BERRIES.clusters);
  bench.parts.push(placeGeometry(sheet.part(), [at.x, base, at.y], [0, bench.angle(), 0], scale));
  return base + scale * SIZE.height;
}

function growMass(
  sheet: Sheet,
  form: BushForm,
  { leaves: [dark, base] }: Growth,
  { sides, rings }: (typeof DETAIL)[keyof typeof DETAIL],
): void {
  const loops = times(rings + 1, (ring) =>
    times(sides, (side): Corner => {
      const share = ring / rings;
      const direction = directionAt((TAU * side) / sides, MASS.from + (MASS.until - MASS.from) * share);
      const color = colorMix(shaded(dark, 0.8), base, 0.75 * crestAt(direction) * (1 - 0.6 * share));
      return { at: form.place(direction), normal: form.normal(direction), color };
    }),
  );
  for (let ring = 1; ring <= rings; ring++)
    for (let side = 0; side < sides; side++) {
      const next = (side + 1) % sides;
      sheet.face(loops[ring][side], loops[ring - 1][side], loops[ring - 1][next], loops[ring][next]);
    }
}

/** They point down and out, and are lit like the bough they grow on. */
function growLeaves(
  sheet: Sheet,
  form: BushForm,
  { leaves: [dark, base, light] }: Growth,
  count: number,
): void {
  const { from, until, turn, length, width, lift } = LEAVES;
  for (let leaf = 0; leaf < count; leaf++) {
    const tilt = from + ((until - from) * (leaf + 0.5)) / count;
    const bearing = turn * leaf;
    const middle = directionAt(bearing, tilt);
    if (fromSnow(middle) < 0.9) continue;
    const lit = crestAt(middle);
    const normal = form.normal(middle);
    const corner = (aside: number, down: number, rise: number, bright: number): Corner => ({
      at: form.place(directionAt(bearing + aside / Math.sin(tilt), tilt + down), 1 + rise),
      normal,
      color: colorMix(colorMix(dark, base, 0.5 + 0.4 * lit), light, bright * (0.3 + 0.5 * lit)),
    });
    const [heel, tip] = [corner(0, -length / 2, 0.01, 0), corner(0, length / 2, lift, 1)];
    sheet.face(heel, tip, corner(-width, -0.06, lift / 2, 0.6));
    sheet.face(heel, corner(width, -0.06, lift / 2, 0.25), tip);
  }
}

function hangBerries(sheet: Sheet, bearing: number): void {
  const { each, radius, apart, out, height } = BERRIES;
  const middle = toward(bearing, out, height);
  for (let berry = 0; berry < each; berry++) {
    const foot = toward((TAU * berry) / each, apart).add(middle);
    const hoops: Hoop[] = [
      [radius, 0, RED[0]],
      [0, radius, RED[1]],
    ];
    sheet.lathe(foot, hoops, { sides: 5 });
  }
}
