// What people have set up on walls. Like all models here it stands on the origin, faces +z and is about 100 units wide.
import { Vector3 } from 'three';
import { hexColor, shaded, type Tone } from '../../../kit3d/geometry';
import { ball, type Model } from './plants';
import { type Hoop, ORIGIN, type Sheet } from './sheet';

const POLE = [0x5a3420, 0xa86c3c] as const;
const GOLD = [0xa8701c, 0xffcc4c] as const;
const IRON = [0x241c2c, 0x6c5c70] as const;
const FIRE = [0xff7a1c, 0xfff0a0] as const;

/** In the gem's colours. */
export const banner: Model = (sheet, { gem: [deep, bright] }) => {
  const [top, hem, tip, width] = [138, 58, 38, 38];
  sheet.tube([ORIGIN, new Vector3(0, 152, 0)], [6, 4], POLE, 6);
  sheet.tube([new Vector3(-width - 8, top, 4), new Vector3(width + 8, top, 4)], [4, 4], POLE, 6);
  for (const end of [
    new Vector3(0, 154, 0),
    ...[-1, 1].map((side) => new Vector3(side * (width + 8), top, 4)),
  ])
    ball(sheet, end, 8, GOLD[1]);
  hang(sheet, 9, [width, top, hem, tip], [bright, deep]);
  hang(sheet, 10, [width, top - 8, top - 17, top - 17], GOLD);
  hang(sheet, 10, [0.4 * width, 104, 92, 76], [GOLD[1], GOLD[1]]);
};

export const brazier: Model = (sheet, _growth, bench) => {
  const bowl: Hoop[] = [
    [30, 0, IRON[0]],
    [12, 12, IRON[1]],
    [13, 34, IRON[0]],
    [44, 58, IRON[1]],
    [50, 68, GOLD[1]],
    [42, 70, GOLD[0]],
    [38, 64, FIRE[0], 0.8],
    [0, 70, FIRE[1], 0.9],
  ];
  sheet.lathe(ORIGIN, bowl, { sides: bench.byDetail(12, 8) });
  for (const [x, height] of [
    [0, 62],
    [-20, 40],
    [21, 44],
  ]) {
    const flame: Hoop[] = [
      [8, 62, FIRE[1], 1],
      [16, 74, FIRE[0], 0.9],
      [0, 62 + height, FIRE[1], 1],
    ];
    sheet.lathe(new Vector3(x, 0, x ? 6 : 0), flame, { sides: 6, turn: bench.angle() });
  }
};

/** A cloth facing +z, which ends in a point when `tip` lies under `hem`. */
function hang(
  sheet: Sheet,
  z: number,
  [width, top, hem, tip]: readonly number[],
  [light, dark]: readonly Tone[],
): void {
  const corner = (x: number, y: number, tone: Tone) => ({
    at: new Vector3(x, y, z),
    color: typeof tone === 'number' ? hexColor(tone) : tone,
  });
  sheet.face(
    corner(-width, top, light),
    corner(-width, hem, dark),
    corner(0, tip, shaded(dark, 0.8)),
    corner(width, hem, dark),
    corner(width, top, light),
  );
}
