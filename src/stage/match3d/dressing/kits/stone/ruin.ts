// The ruin kit: sandstone columns, broken walls, rubble, a fallen drum and an arch.
import { BoxGeometry, type BufferGeometry, type Color, CylinderGeometry, Vector3 } from 'three';
import { lerp } from '../../../../../game/core/numbers';
import {
  bakePiece,
  type ColorRule,
  colorMix,
  deform,
  type FormationPart,
  fbmNoise3,
  hash2,
  mergeAll,
  noiseAt,
  type Random,
  shaded,
  vnoise3,
} from '../../../../kit3d/geometry';
import type { Triple } from '../../../scene/looks';
import { type Level, polar, ringOf, skin, squat, xf } from '../shaping';
import type { DressingKit, KitPiece } from '../types';
import { type StoneMaker, type StoneRow, stonePieces } from './stone-piece';
import { meanHeight, polyRock } from './stone-shapes';

interface WallForm {
  length: number;
  thickness: number;
  courses: number;
  /** The share of the courses that stands everywhere. */
  drop?: number;
}

interface RubbleForm {
  radius: number;
  height: number;
  rocks: number;
  blocks: number;
  /** Along x and along z. */
  stretch?: readonly [number, number];
}

type Profile = readonly (readonly [width: number, height: number])[];

const COLUMN_BASE: Profile = [
  [1.3, 0],
  [1.3, 0.03],
  [1.12, 0.045],
  [1.16, 0.075],
];
const CAPITAL: Profile = [
  [0.9, 0.87],
  [1.08, 0.885],
  [1.2, 0.915],
  [1.38, 0.955],
  [1.5, 0.965],
  [1.5, 1],
];
const COURSE = { wall: 16, arch: 17 };
const FILL = { radius: 60, halfSide: 50, height: 70, courses: 3 };
const HEWN = { bevel: 0.14, noise: 0.06 };
const DRESSED = { bevel: 0.12, noise: 0.05 };

const PIECES: readonly StoneRow[] = [
  ['column-tall', 'accent', column({ radius: 17, height: 150, broken: false, lean: 0 })],
  ['column-snapped', 'accent', column({ radius: 17, height: 96, broken: true, lean: 0.03 })],
  ['column-stump', 'accent', column({ radius: 19, height: 44, broken: true, lean: 0 })],
  ['wall-a', 'mass', wall({ length: 100, thickness: 34, courses: 6 })],
  ['wall-b', 'mass', wall({ length: 84, thickness: 30, courses: 4, drop: 0.5 })],
  ['wall-corner', 'mass', corner({ length: 90, thickness: 30, courses: 4 })],
  ['rubble-a', 'mass', rubble({ radius: 62, height: 34, rocks: 7, blocks: 6 })],
  ['rubble-b', 'mass', rubble({ radius: 50, height: 26, rocks: 6, blocks: 5 })],
  ['drum', 'accent', drum({ radius: 19, length: 40 })],
  ['arch', 'accent', arch({ span: 84, rise: 102 })],
  ['wall-low-a', 'edge', wall({ length: 76, thickness: 26, courses: 2, drop: 0.7 })],
  ['wall-low-b', 'edge', wall({ length: 60, thickness: 24, courses: 1, drop: 1 })],
  ['rubble-bank-a', 'edge', rubble({ radius: 34, height: 18, rocks: 5, blocks: 3, stretch: [1.6, 0.7] })],
  ['rubble-bank-b', 'edge', rubble({ radius: 28, height: 14, rocks: 4, blocks: 3, stretch: [1.6, 0.7] })],
];

export function buildKit(rng: Random): DressingKit {
  return { kind: 'ruin', pieces: [...stonePieces(rng, PIECES), masonryFill()], fillHeight: 44 };
}

/** In place of the round mound of the other kits, which would make a ruin look like a heap of stumps. */
function masonryFill(): KitPiece {
  const parts: FormationPart[] = [];
  const courseHeight = FILL.height / FILL.courses;
  for (let block = 0; block < 2 * FILL.courses; block++) {
    const course = Math.floor(block / 2);
    const side = (block % 2 ? 1 : -1) * FILL.halfSide;
    const width = 2 * FILL.halfSide * (1 - 0.04 * course);
    const shape = new CylinderGeometry(0.62, Math.SQRT1_2, 1, 4).rotateY(Math.PI / 4);
    xf(shape, {
      at: [side / 2, (course + 0.5) * courseHeight, 0],
      scale: [0.49 * width, courseHeight, width],
    });
    const tone = colorMix(0xb98446, 0xdcae6c, hash2(block, 3));
    const light = (y: number) =>
      lerp(0.4, 1, (y / courseHeight - course) ** 2) * lerp(0.7, 1, y / FILL.height);
    bakePiece(parts, shape.rotateY((course * Math.PI) / 2), (_x, y) => shaded(tone, light(y)), 20);
  }
  return {
    name: 'fill',
    role: 'fill',
    geo: mergeAll(parts),
    radius: FILL.radius,
    height: FILL.height,
    masonry: true,
  };
}

function column({
  radius,
  height,
  broken,
  lean,
}: {
  radius: number;
  height: number;
  broken: boolean;
  lean: number;
}): StoneMaker {
  const shape = (level: Level) => {
    const [offset, breakSlope, breakAngle] = [level.rng() * 40, level.plusMinus(0.15), level.angle()];
    const steps = level.byLevel(7, 3);
    const shaft: Profile = Array.from({ length: steps + 1 }, (_, step) => {
      const up = step / steps;
      return [0.93 + 0.05 * Math.sin(up * Math.PI) - 0.12 * up, 0.085 + 0.77 * up];
    });
    const profile = [...COLUMN_BASE, ...shaft, ...(broken ? [] : CAPITAL)];
    const rings = profile.map((ring, index) =>
      ringOf(level.byLevel(40, 16), (angle): Triple => {
        const [width, up] = ring;
        const [c, s] = [Math.cos(angle), Math.sin(angle)];
        const snapped = broken && index === profile.length - 1;
        const wobble = 1 + 0.035 * (vnoise3(3 * c + offset, 6 * up, 3 * s) - 0.5);
        const reach =
          radius * width * wobble * (shaft.includes(ring) ? fluting(level, angle) : 1) * (snapped ? 0.94 : 1);
        const jag =
          (vnoise3(2.4 * c + offset, 0, 2.4 * s) - 0.5) * 0.16 +
          Math.cos(angle - breakAngle) * breakSlope * 0.4;
        return [c * reach + lean * up * height, height * (up + (snapped ? jag : 0)), s * reach];
      }),
    );
    return [skin(rings, [lean * height, meanHeight(rings[rings.length - 1]), 0])];
  };
  const color: ColorRule = (x, y, z, ny) =>
    ruinStone(x, y, z, ny).multiplyScalar(
      Math.abs(ny) < 0.5 && y > radius / 2 ? 0.8 + 0.2 * groove(Math.atan2(z, x)) : 1,
    );
  return () => ({ shape, color, crease: [48, 55], ao: 0.5 });
}

function wall(form: WallForm): StoneMaker {
  const fallenStone = (level: Level) => {
    const [x, size] = [level.plusMinus(form.length / 2), level.between(6, 11)];
    return xf(rubbleStone(level), {
      at: [x, 0, 0.7 * form.thickness + 6 * level.rng()],
      yaw: level.yaw(),
      scale: squat(size, 0.7),
    });
  };
  return masonry((level, value) => [
    ...courses(level, 20 * value, form),
    ...[0, 1, 2].map(() => fallenStone(level)),
  ]);
}

function corner(form: WallForm): StoneMaker {
  const wing = { ...form, length: form.length - form.thickness, courses: form.courses - 1 };
  return masonry((level, value) => [
    ...courses(level, 20 * value, form).map((block) => xf(block, { at: [0, 0, -30] })),
    ...courses(level, 20 * value + 7, wing).map((block) =>
      xf(block, { at: [-30, 0, form.thickness / 2], yaw: Math.PI / 2 }),
    ),
  ]);
}

/** Blocks in a running bond under a ragged top. The bottom course misses none. */
function courses(
  level: Level,
  offset: number,
  { length, thickness, courses: count, drop = 0.3 }: WallForm,
): BufferGeometry[] {
  const blocks: BufferGeometry[] = [];
  for (let course = 0; course < count; course++) {
    let start = -length / 2 + (course % 2) * 17;
    while (start < length / 2 - 4) {
      const long = Math.min(level.between(26, 50), length / 2 - start);
      const middle = start + long / 2;
      const standing = count * (drop + (1 - drop) * 1.25 * fbmNoise3(0.03 * middle + offset, 2, 0, 2));
      const missing = level.rng() < 0.1 + 0.04 * course && course > 0;
      const [roll, yaw, forward] = [level.plusMinus(0.025), level.plusMinus(0.025), level.plusMinus(1.5)];
      const deep = thickness * level.between(0.92, 1.02);
      start += long;
      if (course >= standing || missing) continue;
      const block = stoneBox(level, [0.97 * long, 0.96 * COURSE.wall, 0.97 * deep], HEWN);
      blocks.push(xf(block, { at: [middle, (course + 0.5) * COURSE.wall, forward], turn: [0, yaw, roll] }));
    }
  }
  return blocks;
}

function rubble({ radius, height, rocks, blocks, stretch: [long, deep] = [1, 1] }: RubbleForm): StoneMaker {
  const onMound = (angle: number, out: number, y: number): Triple => [
    Math.cos(angle) * out * radius * long,
    y,
    Math.sin(angle) * out * radius * deep,
  ];
  const mound = (level: Level) =>
    xf(
      polyRock(level.rng, level.byLevel(4, 2), {
        planes: 11,
        lo: 0.55,
        hi: 0.9,
        flat: 0.5,
        top: 0.8,
        sink: -0.1,
      }),
      {
        yaw: level.yaw(),
        scale: [radius * long, 1.15 * height, radius * deep],
      },
    );
  const rock = (level: Level) => {
    const [angle, out, size] = [
      level.angle(),
      Math.sqrt(level.rng()) * 0.82,
      radius * level.between(0.2, 0.38),
    ];
    return xf(polyRock(level.rng, level.byLevel(2, 1), { planes: 7, amp: 0.06, flat: 0.8 }), {
      at: onMound(angle, out, 0.6 * height * (1 - out)),
      yaw: level.yaw(),
      scale: squat(size, 0.75),
    });
  };
  const block = (level: Level) => {
    const [angle, out, size] = [
      level.angle(),
      Math.sqrt(level.rng()) * 0.7,
      radius * level.between(0.26, 0.46),
    ];
    return xf(stoneBox(level, [size, 0.55 * size, 0.7 * size], HEWN, 2), {
      at: onMound(angle, out, 0.45 * height * (1 - out) + 0.45 * size),
      turn: [level.plusMinus(0.4), level.yaw(), level.plusMinus(0.4)],
    });
  };
  const shape = (level: Level) =>
    [
      mound(level),
      ...Array.from({ length: rocks }, () => rock(level)),
      ...Array.from({ length: blocks }, () => block(level)),
    ].filter((_, index) => !level.low || index % 2 === 0);
  return () => ({ shape, color: ruinStone, crease: [40, 46], ao: 0.6 });
}

function drum({ radius, length }: Record<'radius' | 'length', number>): StoneMaker {
  const shape = (level: Level) => {
    const offset = level.rng() * 20;
    const steps = level.byLevel(6, 3);
    const rings = Array.from({ length: steps + 1 }, (_, step) =>
      ringOf(level.byLevel(30, 14), (angle): Triple => {
        const along = step / steps;
        const wobble =
          1 + 0.05 * (vnoise3(3 * Math.cos(angle) + offset, 4 * along, 3 * Math.sin(angle)) - 0.5);
        const reach = radius * fluting(level, angle) * wobble * (step === 0 || step === steps ? 0.94 : 1);
        const brokenEnd = step === steps ? (vnoise3(angle, offset, 0) - 0.5) * 5 : 0;
        return [(along - 0.5) * length + brokenEnd, Math.cos(angle) * reach, Math.sin(angle) * reach];
      }).reverse(),
    );
    const centreOf = (ring: Triple[]): Triple => [ring[ring.length - 1][0], 0, 0];
    return [
      xf(skin(rings, centreOf(rings[steps]), centreOf(rings[0])), {
        at: [0, 0.88 * radius, 0],
        turn: [0, 0.5, 0.04],
      }),
      xf(stoneBox(level, [1.6 * radius, 0.8 * radius, 1.4 * radius], DRESSED), {
        at: [0.62 * length, 0.4 * radius, 0.9 * radius],
        turn: [0, level.rng(), 0.1],
      }),
    ];
  };
  return () => ({ shape, color: ruinStone, crease: [44, 50], ao: 0.55 });
}

/** The right pier has lost its top, and mostly the ring's last stone with it. */
function arch({ span, rise }: Record<'span' | 'rise', number>): StoneMaker {
  const half = span / 2;
  const count = Math.floor(rise / COURSE.arch);
  const pier = (level: Level, x: number, blocks: number, taper: number, twist: number) =>
    Array.from({ length: blocks }, (_, course) =>
      xf(stoneBox(level, [19.4 - taper * course, 16.32, 18], HEWN), {
        at: [x + level.plusMinus(0.75), COURSE.arch * (course + 0.5), 0],
        turn: [0, level.plusMinus(twist), level.plusMinus(0.015)],
      }),
    );
  const ringStone = (level: Level, stone: number) => {
    if (stone === 5 && level.rng() < 0.8) return [];
    const angle = (Math.PI * (stone + 0.5)) / 6;
    const at: Triple = [-Math.cos(angle) * half, COURSE.arch * count + 0.9 * Math.sin(angle) * half + 6, 0];
    return [
      xf(stoneBox(level, [(1.04 * half * Math.PI) / 6, 16, 18], DRESSED), {
        at,
        turn: [0, 0, Math.PI / 2 - angle],
      }),
    ];
  };
  const fallenStone = (level: Level) => {
    const [[east, , south], size] = [polar(level.angle(), 1), level.between(7, 14)];
    return xf(rubbleStone(level), {
      at: [east * 0.6 * half, 0, 18 * south + 8],
      yaw: level.yaw(),
      scale: squat(size, 0.7),
    });
  };
  return masonry((level) => [
    ...pier(level, -half, count, 0.2, 0.03),
    ...pier(level, half, Math.max(2, count - 3), 0, 0.04),
    ...[0, 1, 2, 3, 4, 5].flatMap((stone) => ringStone(level, stone)),
    ...Array.from({ length: level.byLevel(4, 0) }, () => fallenStone(level)),
  ]);
}

function masonry(shape: (level: Level, value: number) => BufferGeometry[]): StoneMaker {
  return ({ value }) => ({ shape: (level) => shape(level, value), color: ruinStone, crease: 36, ao: 0.6 });
}

function rubbleStone(level: Level): BufferGeometry {
  return polyRock(level.rng, level.byLevel(2, 1), { planes: 6, amp: 0.06 });
}

/** A block centred on the origin, with rounded edges. */
function stoneBox(
  level: Level,
  size: Triple,
  { bevel, noise }: typeof HEWN,
  segments = level.byLevel(3, 2),
): BufferGeometry {
  const rounding = Math.min(...size) * bevel;
  const high = new Vector3(...size).divideScalar(2).subScalar(rounding);
  const low = high.clone().negate();
  const offset = level.rng() * 50;
  const inner = new Vector3();
  return deform(new BoxGeometry(...size, segments, segments - 1, segments), (vertex) => {
    inner.copy(vertex).clamp(low, high);
    vertex.sub(inner).setLength(rounding).add(inner);
    vertex.multiplyScalar(
      1 + noise * (2 * fbmNoise3(0.15 * vertex.x + offset, 0.15 * vertex.y, 0.15 * vertex.z, 3) - 1),
    );
  });
}

/** Ten times around. */
function groove(angle: number): number {
  return Math.abs(Math.cos(5 * angle)) ** 0.6;
}

function fluting(level: Level, angle: number): number {
  return level.low ? 1 : 1 - 0.05 * groove(angle);
}

function ruinStone(x: number, y: number, z: number, ny: number): Color {
  const grain = noiseAt(0.4, x, y, z);
  const stone = colorMix(
    colorMix(0xc9803a, 0xeeae60, noiseAt(0.08, x, y, z)),
    0x8a5a2c,
    grain > 0.74 ? 0.5 : 0,
  );
  const moss = ny > 0.7 ? 0.2 * vnoise3(0.12 * x + 5, 0, 0.12 * z) : 0.08 - 0.003 * y;
  return colorMix(stone, 0x7a9a3a, moss).multiplyScalar(0.84 + 0.26 * grain);
}
