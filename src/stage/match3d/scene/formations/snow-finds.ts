// What one finds on the snow of a great wall. Each stands on the origin, faces +z and is about 100 units wide at most.
import { Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { colorMix, hexColor, type Tone } from '../../../kit3d/geometry';
import type { Model } from '../../scenery/stonework/plants';
import { type Corner, type Hoop, ORIGIN, type Sheet, toward, UP } from '../../scenery/stonework/sheet';
import { SIDE_LIGHT, SNOW, SNOW_TONES, SNOWY_STONE } from '../../scenery/stonework/snow-cap';

const BARK = { dark: 0x34264c, base: 0x664860, light: 0x94707c, cut: 0xc4a09c } as const;
const CLOTH = { light: 0xdc8c78, dark: 0x8c4464, seam: 0xf4d0b8 } as const;
const LAMP = { light: 0xfff0b4, glow: 0xffb04c } as const;

const HEARTH = {
  stones: 8,
  reach: 34,
  size: 9,
  logs: [
    [0.4, 3.7],
    [2.7, 5.9],
  ],
} as const;
/** The heart of a flame, and its tongues from the lower right round to the lower left. */
const FLAME = [
  [0, 12],
  [-3, -4],
  [11, -2],
  [18, 10],
  [19, 30],
  [11, 22],
  [3, 52],
  [-8, 25],
  [-17, 36],
  [-18, 12],
  [-12, -1],
  [-3, -4],
] as const;
const FLAMES = [
  { tone: 0xf0602c, scale: 1 },
  { tone: 0xffa838, scale: 0.7 },
  { tone: 0xfff0b4, scale: 0.4 },
] as const;

/** An arrow, and how far it leans from upright. */
const BOARD = {
  outline: [
    [-16, -13],
    [32, -13],
    [50, 0],
    [32, 13],
    [-16, 13],
  ],
  rise: 0.6,
  back: 0.8,
} as const;

/** From the ground up: shares of the radius, heights and tones. */
const ROCK = [
  [1.04, -4, SNOWY_STONE.courses[0]],
  [0.94, 26, SNOWY_STONE.courses[1]],
  [0.74, 35, SNOWY_STONE.edge],
] as const;
/** Snow that has slid away from the camera a little, and leaves the stone's face bare: shares of the radius and heights. */
const ROCK_SNOW = { edge: [0.88, 22], brow: [0.7, 41], sides: 8, aside: { x: -6, z: -12 } } as const;

/** A boulder under a soft cap of snow. No two sides are alike. */
export const snowyRock: Model = (sheet, _growth, bench) => {
  const rim = (sides: number, wobble: number) => {
    const turn = bench.angle();
    return Array.from({ length: sides }, (_, side) => ({
      bearing: turn + (TAU * (side + bench.plusMinus(1.6 * wobble))) / sides,
      reach: 50 * (1 + bench.plusMinus(wobble)),
    }));
  };
  const stone = rim(6, 0.16);
  const loops = ROCK.map(([share, height, tone]) =>
    stone.map(
      ({ bearing, reach }): Corner => ({
        at: toward(bearing, share * reach, height),
        color: hexColor(tone),
      }),
    ),
  );
  for (const [ring, high] of loops.slice(1).entries()) skin(sheet, loops[ring], high);

  const { edge, brow, sides, aside } = ROCK_SNOW;
  const drift = rim(sides, 0.1);
  const around = ([share, height]: readonly [number, number], isLid = false) =>
    drift.map(({ bearing, reach }): Corner => {
      const sun = Math.cos(bearing) * SIDE_LIGHT.x + Math.sin(bearing) * SIDE_LIGHT.y;
      return {
        at: toward(bearing, share * reach, height).add(new Vector3(aside.x, 0, aside.z)),
        color: colorMix(SNOW, sun > 0 ? SNOW_TONES.light : SNOW_TONES.shade, isLid ? 0 : Math.abs(sun)),
        normal: isLid ? UP : toward(bearing, 0.45, 1).normalize(),
      };
    });
  skin(sheet, around(edge), around(brow));
  sheet.face(...around(brow, true).reverse());
};

function skin(sheet: Sheet, low: readonly Corner[], high: readonly Corner[]): void {
  for (const side of low.keys()) {
    const next = (side + 1) % low.length;
    sheet.face(high[side], high[next], low[next], low[side]);
  }
}

/** A tent with snow on its ridge and a lamp within. */
export const tent: Model = (sheet) => {
  const [width, height, depth] = [44, 62, 46];
  const at = (x: number, y: number, z: number) => new Vector3(x, y, z);
  const cloth = (tone: number, ...corners: Vector3[]) =>
    sheet.face(...corners.map((corner) => ({ at: corner, color: hexColor(tone) })));
  const [front, back] = [at(0, height, depth), at(0, height, -depth)];
  cloth(CLOTH.light, front, back, at(-width, 0, -depth), at(-width, 0, depth));
  cloth(CLOTH.dark, back, front, at(width, 0, depth), at(width, 0, -depth));
  cloth(CLOTH.dark, back, at(width, 0, -depth), at(-width, 0, -depth));
  cloth(CLOTH.seam, front, at(-width, 0, depth), at(width, 0, depth));
  const door = [
    at(0, 0.76 * height, depth + 1),
    at(-0.5 * width, 0, depth + 1),
    at(0.5 * width, 0, depth + 1),
  ];
  sheet.face(
    ...door.map((corner, index) => ({
      at: corner,
      color: hexColor(index ? LAMP.glow : LAMP.light),
      glow: 0.9,
    })),
  );
  const ridge = [-depth - 3, 0, depth + 3].map((z) => at(0, height - 3, z));
  sheet.tube(ridge, [10, 10], [SNOW_TONES.shade, SNOW_TONES.light], 6);
};

/** A lantern on a post with a crossbar. */
export const lantern: Model = (sheet) => {
  sheet.tube([ORIGIN, new Vector3(0, 84, 0)], [5, 4], [BARK.dark, BARK.light], 5);
  sheet.tube([new Vector3(-6, 78, 0), new Vector3(30, 80, 0)], [3.5, 3], [BARK.dark, BARK.light], 4);
  const lamp: Hoop[] = [
    [3, 50, BARK.dark],
    [10, 54, LAMP.glow, 1],
    [10, 66, LAMP.light, 1],
    [12, 67, BARK.dark],
    [0, 75, BARK.base],
  ];
  sheet.lathe(new Vector3(26, 0, 0), lamp, { sides: 6 });
};

/** Arrows that point two ways, with snow on them. They lie back, or one would see only their edges from above. */
export const signpost: Model = (sheet) => {
  sheet.tube([ORIGIN, new Vector3(0, 84, -14)], [7, 6], [BARK.dark, BARK.light], 5);
  for (const [side, height] of [
    [1, 66],
    [-1, 38],
  ])
    board(sheet, side, height);
};

function board(sheet: Sheet, side: number, height: number): void {
  const at = (x: number, y: number, out: number) =>
    new Vector3(side * x, height + BOARD.rise * y, out - BOARD.back * y);
  const plate = (tone: Tone, out: number, outline: readonly (readonly [number, number])[]) => {
    const corners = outline.map(([x, y]) => ({ at: at(x, y, out), color: colorMix(tone, tone, 0) }));
    sheet.face(...(side > 0 ? corners : corners.reverse()));
  };
  plate(
    BARK.dark,
    9,
    BOARD.outline.map(([x, y]) => [x + 2, y - 4] as const),
  );
  plate(colorMix(BARK.light, BARK.cut, 0.6), 11, BOARD.outline);
  sheet.tube([at(-16, 14, 10), at(33, 14, 10)], [5, 4], [SNOW_TONES.shade, SNOW_TONES.light], 5);
}

/** A fire of drawn flames, which face the camera, between logs and a ring of stones. */
export const campfire: Model = (sheet) => {
  const { stones, reach, size, logs } = HEARTH;
  for (let stone = 0; stone < stones; stone++) {
    const foot = toward((TAU * stone) / stones, reach);
    const hoops: Hoop[] = [
      [size, 0, SNOWY_STONE.courses[0]],
      [0.8 * size, 0.8 * size, SNOWY_STONE.tops[1]],
      [0, size, SNOW],
    ];
    sheet.lathe(foot, hoops, { sides: 5, faceted: true, turn: stone });
  }
  for (const [from, to] of logs)
    sheet.tube([toward(from, 24, 4), toward(to, 20, 11)], [6, 5], [BARK.dark, BARK.light], 5);
  for (const [layer, { tone, scale }] of FLAMES.entries()) {
    // Lying back a little, so that they are seen in full from above.
    const corners = FLAME.map(([x, y]) => ({
      at: new Vector3(scale * x, 7 + 0.7 * scale * y, 8 + 2 * layer - 0.7 * scale * y),
      color: hexColor(tone),
      glow: 0.3,
    }));
    const [heart, ...rim] = corners;
    for (let corner = 1; corner < rim.length; corner++) sheet.face(heart, rim[corner - 1], rim[corner]);
  }
};
