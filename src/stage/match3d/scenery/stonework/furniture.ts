// What people have set up on walls. Like all models here it stands on the origin, faces +z and is about 100 units wide.
import { Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { hexColor, shaded, type Tone } from '../../../kit3d/geometry';
import { ball, type Model } from './plants';
import { type Hoop, ORIGIN, type Sheet, toward } from './sheet';

const POLE = [0x5a3420, 0xa86c3c] as const;
const GOLD = [0xa8701c, 0xffcc4c] as const;
const IRON = [0x241c2c, 0x6c5c70] as const;
const FIRE = [0xff7a1c, 0xfff0a0] as const;

/** In the gem's colours. */
export const banner: Model = (sheet, { gem: [deep, bright] }) => {
  // `width` is half the cloth: it spans -38 to 38, and the crossbar goes 8 further on each side,
  // to where the knobs sit.
  const [top, hem, tip, width] = [138, 58, 38, 38];
  sheet.tube([ORIGIN, new Vector3(0, 152, 0)], [6, 4], POLE, 6);
  sheet.tube([new Vector3(-width - 8, top, 4), new Vector3(width + 8, top, 4)], [4, 4], POLE, 6);
  for (const end of [
    new Vector3(0, 154, 0),
    ...[-1, 1].map((side) => new Vector3(side * (width + 8), top, 4)),
  ])
    ball(sheet, end, 8, GOLD[1]);
  hang(sheet, 9, [width, top, hem, tip], [bright, deep]);
  // One unit before the cloth, or the two would lie in the same plane. `hem` equals `tip`, so this
  // band ends straight and not in a point.
  hang(sheet, 10, [width, top - 8, top - 17, top - 17], GOLD);
  hang(sheet, 10, [0.4 * width, 104, 92, 76], [GOLD[1], GOLD[1]]);
};

export const brazier: Model = (sheet, _growth, bench) => {
  // Radius and height, up the outside to the rim at 68 to 70, then back down inside it to 64. The
  // last radius of 0 closes the bowl with a mound of embers.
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
    // The foot at 62 is sunk in the embers, so no gap shows under a flame. Heights count from
    // there: the tips reach 124, 102 and 106.
    const flame: Hoop[] = [
      [8, 62, FIRE[1], 1],
      [16, 74, FIRE[0], 0.9],
      [0, 62 + height, FIRE[1], 1],
    ];
    sheet.lathe(new Vector3(x, 0, x ? 6 : 0), flame, { sides: 6, turn: bench.angle() });
  }
};

/** Two standing stones that carry a third. */
export const trilithon: Model = (sheet, { rock: [dark, light] }, bench) => {
  const post = (x: number) => {
    const hoops: Hoop[] = [
      [24, 0, shaded(dark, 0.3)],
      [21, 40, dark],
      [18, 78, light],
    ];
    sheet.lathe(new Vector3(x, 0, 0), hoops, { sides: 5, faceted: true, turn: bench.angle() });
  };
  for (const side of [-1, 1]) post(30 * side);
  // Heights run along the beam here, from end to end. Its underside is at least 0.7 of its radius
  // below 90, so it sinks into the posts, which have no top of their own at 78.
  const lintel: Hoop[] = [
    [21, -58, dark],
    [24, -48, light],
    [22, 50, light],
    [18, 58, dark],
    [0, 58, dark],
  ];
  const axis = new Vector3(1, bench.plusMinus(0.03), 0).normalize();
  sheet.lathe(new Vector3(0, 90, 0), [[0, -58, dark], ...lintel], {
    sides: 4,
    faceted: true,
    axis,
    turn: TAU / 8,
  });
};

/** A golden egg in a nest of stones. It leans back, so that the steep camera sees an egg and not a ball. */
export const eggAltar: Model = (sheet, { rock: [dark, light] }, bench) => {
  const base: Hoop[] = [
    [50, 0, shaded(dark, 0.3)],
    [48, 12, dark],
    [44, 16, light],
    [32, 16, dark],
    [0, 8, shaded(dark, 0.5)],
  ];
  sheet.lathe(ORIGIN, base, { sides: 12, faceted: true });
  for (let stone = 0; stone < 9; stone++)
    ball(sheet, toward((TAU * stone) / 9, 35, 17), bench.between(9, 12), stone % 2 ? light : dark);
  // Hoops two apart, as 32 and 34 or 42 and 44, change the tone abruptly and so give the pale band
  // clear edges.
  const egg: Hoop[] = [
    [0, 0, GOLD[0], 0.1],
    [22, 6, GOLD[0], 0.1],
    [32, 22, GOLD[1], 0.1],
    [32, 32, GOLD[1], 0.1],
    [31, 34, 0xfff0b8, 0.2],
    [29, 42, 0xfff0b8, 0.2],
    [28, 44, 0xf0a428, 0.1],
    [19, 64, GOLD[1], 0.1],
    [9, 78, 0xffe488, 0.2],
    [0, 84, 0xfff4c8, 0.2],
  ];
  // Normalized this is (0, 0.6, -0.8), so the egg's far end lies at height 22 + 84 * 0.6, about
  // 72, and at z 26 - 84 * 0.8, about -41. Starting at z 26 keeps it over the nest.
  const axis = new Vector3(0, 0.75, -1).normalize();
  sheet.lathe(new Vector3(0, 22, 26), egg, { sides: 16, axis });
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
  // Counterclockwise as seen from +z; the reverse order would turn the cloth's face away.
  sheet.face(
    corner(-width, top, light),
    corner(-width, hem, dark),
    corner(0, tip, shaded(dark, 0.8)),
    corner(width, hem, dark),
    corner(width, top, light),
  );
}
