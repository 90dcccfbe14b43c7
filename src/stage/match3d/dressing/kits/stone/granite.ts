// The granite kit: pale boulders with lichen, leaning fins, scree and low banks.
import type { Color } from 'three';
import { smoothstep } from '../../../../../game/core/numbers';
import {
  colorMix,
  deform,
  fbmNoise3,
  noiseAt,
  type Random,
  ridgedNoise3,
  vnoise3,
} from '../../../../kit3d/geometry';
import { type Level, polar, squat, xf } from '../shaping';
import type { DressingKit } from '../types';
import { type StoneMaker, type StoneRow, stonePieces } from './stone-piece';
import { loosePebbles, polyRock } from './stone-shapes';

/**
 * Turns rows of plain sizes into recipes for granite pieces. Each maker closes over its sizes and
 * returns a recipe whose `shape` cuts rocks with `polyRock`, then scales and places them, drawing
 * only on the `Level` it is handed; `stonePieces` runs it for both levels with the same seed. The
 * makers run while the module loads, but the constants below this table are read only once a shape
 * is asked for.
 */
const PIECES: readonly StoneRow[] = [
  ['boulder-a', 'mass', boulder({ radius: 78, height: 88, planes: 12, satellite: 0.42 })],
  ['boulder-b', 'mass', boulder({ radius: 62, height: 104, planes: 14, satellite: 0.4 })],
  ['boulder-c', 'mass', boulder({ radius: 92, height: 70, planes: 11, satellite: 0.35 })],
  ['boulder-d', 'mass', boulder({ radius: 54, height: 66, planes: 12, satellite: 0.5 })],
  ['fin-a', 'accent', fin({ width: 28, depth: 17, height: 165, lean: 0.06, taper: 0.28 })],
  ['fin-b', 'accent', fin({ width: 24, depth: 15, height: 130, lean: -0.08, taper: 0.35 })],
  ['fin-c', 'accent', fin({ width: 32, depth: 19, height: 185, lean: 0.04, taper: 0.22 })],
  ['scree-a', 'accent', scree({ radius: 36, stones: 8 })],
  ['scree-b', 'accent', scree({ radius: 28, stones: 7 })],
  ['bank-a', 'edge', bank({ length: 56, depth: 26, height: 30 })],
  ['bank-b', 'edge', bank({ length: 46, depth: 22, height: 24 })],
  ['bank-c', 'edge', bank({ length: 62, depth: 24, height: 38 })],
  ['bank-d', 'edge', bank({ length: 40, depth: 20, height: 20 })],
];

const SIDE_ROCK = { planes: 8, lo: 0.6, hi: 0.9 };
/**
 * Shares of the bank's length. At length 56 the centres lie at -16.8, 14 and 35.3 with half
 * lengths of 28, 20.2 and 14 before jitter and cutting, so neighbours run into each other and look
 * like one bank.
 */
const BANK_ROCKS = [
  { size: 1, along: -0.3 },
  { size: 0.72, along: 0.25 },
  { size: 0.5, along: 0.63 },
];

export function buildKit(rng: Random): DressingKit {
  return { kind: 'granite', pieces: stonePieces(rng, PIECES) };
}

function boulder({
  radius,
  height,
  planes,
  satellite,
}: Record<'radius' | 'height' | 'planes' | 'satellite', number>): StoneMaker {
  const shape = (level: Level) => {
    const main = xf(polyRock(level.rng, level.byLevel(6, 3), { planes, lo: 0.6, hi: 0.92 }), {
      yaw: level.yaw(),
      scale: [radius, height, radius * level.between(0.8, 1.1)],
    });
    // Shared by the side rock and the pebble, whose fixed offset of 2.4 keeps them apart whatever
    // is drawn. At radius 78 the side rock sits 65.5 out and the pebble 76.4.
    const angle = level.angle();
    return [
      main,
      xf(polyRock(level.rng, level.byLevel(4, 2), SIDE_ROCK), {
        at: polar(angle, 0.84 * radius),
        yaw: level.yaw(),
        scale: squat(radius * satellite, 0.85),
      }),
      xf(polyRock(level.rng, 1, { planes: 5 }), {
        at: polar(angle + 2.4, 0.98 * radius),
        yaw: level.yaw(),
        scale: [0.14 * radius, 0.1 * radius, 0.14 * radius],
      }),
    ];
  };
  return () => ({ shape, color: graniteStone, crease: 30, ao: 0.6 });
}

function fin({
  width,
  depth,
  height,
  lean,
  taper,
}: Record<'width' | 'depth' | 'height' | 'lean' | 'taper', number>): StoneMaker {
  const shape = (level: Level) => [
    deform(
      polyRock(level.rng, level.byLevel(7, 3), { planes: 13, lo: 0.5, amp: 0.04, top: 0.9, tilt: 1.3 }),
      (vertex) => {
        // Buried vertices count as zero height, or they would lean the opposite way. In `fin-a` a
        // vertex at 0.5 rises to 1.5 * 165 * 0.5 = 123.75, shifts by 0.06 of that, 7.4, along x
        // and narrows to 0.86 of its width.
        const up = Math.max(0, vertex.y);
        const narrowing = 1 - taper * Math.min(1, up);
        vertex.set(
          vertex.x * width * narrowing + lean * 1.5 * height * up,
          1.5 * height * up,
          vertex.z * depth * narrowing,
        );
      },
    ),
    xf(polyRock(level.rng, level.byLevel(4, 2), SIDE_ROCK), {
      at: [1.1 * width, 0, 0.4 * depth],
      yaw: level.yaw(),
      scale: [0.7 * width, 0.5 * width, 0.65 * width],
    }),
  ];
  return () => ({ shape, color: graniteStone, crease: 34, ao: 0.6 });
}

function scree({ radius, stones }: Record<'radius' | 'stones', number>): StoneMaker {
  const stone = (level: Level, large: boolean) => {
    const angle = level.angle();
    // The square root spreads the stones evenly over the disc; a plain draw would crowd the
    // middle. A draw of 0.25 gives 0.39 of the radius.
    const out = Math.sqrt(level.rng()) * 0.78;
    const size = radius * (0.2 + 0.3 * level.rng() * (1 - out));
    // `large` buys a finer mesh, not a bigger stone. `polyRock` takes the same number of draws
    // whatever the detail, so the stones that follow stay alike at both levels.
    const detail = large ? level.byLevel(4, 2) : level.byLevel(1, 0);
    return xf(polyRock(level.rng, detail, { planes: 6, amp: 0.08, flat: 0.8 }), {
      at: polar(angle, out * radius),
      yaw: level.yaw(),
      scale: squat(size, 0.75),
    });
  };
  return () => ({
    shape: (level) => Array.from({ length: stones }, (_, index) => stone(level, index < 2)),
    color(x, y, z, ny) {
      const earth = colorMix(0x6e6430, 0x948040, vnoise3(0.08 * x, 0.1 * y, 0.08 * z)).multiplyScalar(
        0.9 + 0.2 * ny,
      );
      return colorMix(graniteStone(x, y, z, ny), earth, 0.35);
    },
    crease: 40,
    ao: 0.6,
  });
}

function bank({ length, depth, height }: Record<'length' | 'depth' | 'height', number>): StoneMaker {
  const rock = (level: Level, size: number, along: number, first: boolean) => {
    const wide = 0.5 * length * size * level.between(0.9, 1.1);
    // At size 1 the factor is 1.3, which makes up for the top plane at 0.85 and the flattening by
    // 0.9: 1.3 * 0.85 * 0.9 is about 0.99, so the main rock ends near `height` before jitter and
    // tilt.
    const tall = height * (0.5 + 0.8 * size) * level.between(0.9, 1.1);
    return xf(
      polyRock(level.rng, level.byLevel(first ? 5 : 4, 2), {
        planes: 9,
        lo: 0.58,
        hi: 0.9,
        top: 0.85,
        flat: 0.9,
      }),
      {
        at: [along * length, 0, depth * ((level.rng() - 0.2) * 0.4 + (first ? 0 : 0.15))],
        yaw: level.yaw(),
        scale: [wide, tall, depth * (0.55 + 0.45 * size)],
      },
    );
  };
  const shape = (level: Level) => [
    ...BANK_ROCKS.map(({ size, along }, index) => rock(level, size, along, index === 0)),
    ...loosePebbles(level, length, depth, 0.28 * height, 0.2 / 0.28),
  ];
  return () => ({ shape, color: graniteStone, crease: 34, ao: 0.6 });
}

function graniteStone(x: number, y: number, z: number, ny: number): Color {
  const vein = ridgedNoise3(0.09 * x + 3, 0.09 * y, 0.09 * z, 2) > 0.86 ? 0.45 : 0;
  // Lichen needs a face tipped less than about 63 degrees from level. Noise of 0.63 is halfway up
  // the ramp, which makes the growth 0.325 of the final mix. The added 9, like the 3 for the
  // veins, keeps the two patterns from lining up.
  const lichen = ny > 0.45 ? smoothstep(0.56, 0.7, fbmNoise3(0.08 * x + 9, 0.08 * y, 0.08 * z, 3)) : 0;
  const stone = colorMix(colorMix(0x938472, 0xc2b095, noiseAt(0.06, x, y, z)), 0x4a4036, vein);
  const growth = colorMix(0xa9a03a, 0xc98a3a, vnoise3(0.2 * x, 1, 0.2 * z));
  return colorMix(stone, growth, 0.65 * lichen).multiplyScalar(0.85 + 0.28 * noiseAt(0.35, x, y, z));
}
