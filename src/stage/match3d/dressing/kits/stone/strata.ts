// The strata kit: banded red desert of mesas, hoodoos, cacti, boulders and ledges.
import { type BufferGeometry, CatmullRomCurve3, Vector3 } from 'three';
import { smoothstep } from '../../../../../game/core/numbers';
import { type ColorRule, colorMix, noiseAt, type Random, vnoise3 } from '../../../../kit3d/geometry';
import { STRATA_BANDS } from '../../../scene/formations/strata';
import { type Level, ringsAlong, skin, xf } from '../shaping';
import type { DressingKit } from '../types';
import { type StoneMaker, type StoneRow, seeded, stonePieces } from './stone-piece';
import { loosePebbles, type MassRing, polyRock, tierMass } from './stone-shapes';

interface MesaForm {
  R: number;
  H: number;
  tiers: number;
  /** Width of a tier against the one below. */
  inset: number;
  shear: number;
  gully: number;
  wob: number;
  lean?: number;
}

const PIECES: readonly StoneRow[] = [
  ['mesa-a', 'mass', mesa({ R: 82, H: 125, tiers: 4, inset: 0.84, shear: 0.12, gully: 0.14, wob: 0.14 })],
  [
    'mesa-b',
    'mass',
    mesa({ R: 70, H: 150, tiers: 5, inset: 0.88, shear: 0.2, gully: 0.18, wob: 0.12, lean: 0.04 }),
  ],
  ['mesa-c', 'mass', mesa({ R: 96, H: 95, tiers: 3, inset: 0.8, shear: 0.08, gully: 0.12, wob: 0.18 })],
  [
    'mesa-d',
    'mass',
    mesa({ R: 62, H: 170, tiers: 6, inset: 0.9, shear: 0.16, gully: 0.2, wob: 0.1, lean: -0.05 }),
  ],
  ['butte-e', 'mass', mesa({ R: 108, H: 60, tiers: 2, inset: 0.78, shear: 0.05, gully: 0.1, wob: 0.2 })],
  ['hoodoo-a', 'accent', hoodoo({ R: 22, H: 110, neck: 0.5, cap: 1.12, lean: 0.05 })],
  ['hoodoo-b', 'accent', hoodoo({ R: 17, H: 140, neck: 0.45, cap: 1.05, lean: -0.07 })],
  ['cactus-a', 'accent', cactus({ height: 62, radius: 6.5, armSides: [1, -1] })],
  ['cactus-b', 'accent', cactus({ height: 48, radius: 5.5, armSides: [-1] })],
  ['boulder-a', 'accent', boulder({ radius: 22, height: 20, planes: 7 })],
  ['boulder-b', 'accent', boulder({ radius: 16, height: 17, planes: 8 })],
  ['ledge-a', 'edge', ledge({ length: 54, depth: 26, height: 36, bands: 2 })],
  ['ledge-b', 'edge', ledge({ length: 46, depth: 22, height: 28, bands: 2 })],
  ['ledge-c', 'edge', ledge({ length: 60, depth: 24, height: 46, bands: 3 })],
  ['ledge-d', 'edge', ledge({ length: 40, depth: 20, height: 22, bands: 2 })],
];

const LEDGE_ROCKS = [
  { size: 1, along: -0.28 },
  { size: 0.74, along: 0.26 },
  { size: 0.55, along: 0.72 },
];

export function buildKit(rng: Random): DressingKit {
  return { kind: 'strata', pieces: stonePieces(rng, PIECES), fillHeight: 56 };
}

function mesa(form: MesaForm): StoneMaker {
  return ({ value, more }) => ({
    shape: (level) => [
      tierMass({
        lean: 0,
        ...form,
        rings: mesaRings(level, form),
        M: level.byLevel(60, 22),
        seed: 20 * value,
      }),
    ],
    color: banded(form.H / (2.2 * form.tiers), more()),
    crease: [40, 46],
    ao: 0.6,
  });
}

/** Each tier is a wall and a thin ledge, on which the next one begins, narrower and shifted. */
function mesaRings(level: Level, { H, tiers, inset }: MesaForm): MassRing[] {
  const rings: MassRing[] = [
    { y: 0, s: 1.16 },
    { y: 0.06 * H, s: 1 },
  ];
  const tierHeight = (0.94 * H) / tiers;
  let [y, width, dx, dz] = [0.06 * H, 1, 0, 0];
  for (let tier = 0; tier < tiers; tier++) {
    y += tierHeight * level.between(0.82, 1.12);
    const [east, south] = [level.plusMinus(0.15 * width), level.plusMinus(0.15 * width)];
    rings.push({ y, s: 0.95 * width, dx: dx + 0.4 * east, dz: dz + 0.4 * south });
    width *= inset * level.between(0.88, 1.04);
    y += 0.04 * tierHeight;
    dx += east;
    dz += south;
    rings.push({ y, s: width, dx, dz });
  }
  rings.pop();
  const wallTop = rings[rings.length - 1];
  return [...rings, { y: wallTop.y + 0.02 * H, s: 0.9 * wallTop.s }];
}

function hoodoo({ R, H, neck, cap, lean }: Record<'R' | 'H' | 'neck' | 'cap' | 'lean', number>): StoneMaker {
  const heights = [0, 0.08, 0.12, 0.27, 0.31, 0.46, 0.5, 0.6, 0.64, 0.67, 0.82, 0.85, 0.93, 1];
  const widths = [
    0.98,
    0.72,
    0.84,
    0.62,
    0.7,
    ...[1, 1.12, 0.88].map((share) => share * neck),
    ...[0.72, 1, 1.05, 0.9, 0.88, 0.55].map((share) => share * cap),
  ];
  const rings = heights.map((share, ring) => ({ y: share * H, s: widths[ring] }));
  return ({ value, kitStream }) => ({
    shape: (level) => [
      tierMass({
        R,
        rings,
        M: level.byLevel(22, 12),
        seed: 20 * value,
        shear: 0,
        gully: 0.18,
        wob: 0.16,
        lean,
      }),
    ],
    color: banded(H / 8, seeded(kitStream)()),
    crease: [40, 46],
    ao: 0.55,
  });
}

function cactus({
  height,
  radius,
  armSides,
}: {
  height: number;
  radius: number;
  armSides: number[];
}): StoneMaker {
  return () => ({
    shape: (level) => [
      cactusTrunk(level, height, radius),
      ...armSides.map((side, arm) => cactusArm(level, height, radius, side, arm)),
    ],
    color: (x, y, z) =>
      colorMix(0x3a6e34, 0x8cbc5a, y / (height + 1)).multiplyScalar(
        0.9 + 0.2 * vnoise3(0.3 * x, 0.2 * y, 0.3 * z),
      ),
    crease: [50, 60],
    ao: 0.5,
  });
}

function cactusTrunk(level: Level, height: number, radius: number): BufferGeometry {
  const middle = new Vector3(level.plusMinus(0.1 * radius), 0.5 * height, level.plusMinus(0.1 * radius));
  return ribbedTube(level, [new Vector3(), middle, new Vector3(0, height, 0)], 0.14, (along) => {
    if (along < 0.04) return radius * (0.7 + 7.5 * along);
    return radius * (along > 0.9 ? 0.92 * dome(along, 0.9) : 1 - 0.1 * along);
  });
}

function cactusArm(level: Level, height: number, radius: number, side: number, arm: number): BufferGeometry {
  const start = height * (0.3 + 0.18 * arm + 0.1 * level.rng());
  const reach = side * radius * level.between(3.4, 4.6);
  const rise = height * level.between(0.28, 0.42);
  const girth = 0.66 * radius;
  const forward = level.plusMinus(radius / 2);
  const points = [
    new Vector3(0, start, 0),
    new Vector3(0.55 * reach, start + 0.2 * girth, 0.5 * forward),
    new Vector3(reach, start + 1.4 * girth, forward),
    new Vector3(1.02 * reach, start + 1.4 * girth + rise, forward),
  ];
  return ribbedTube(
    level,
    points,
    0.12,
    (along) =>
      girth * (along > 0.88 ? 0.9 * dome(along, 0.88) : 1 - 0.12 * along) * (along < 0.06 ? 0.85 : 1),
  );
}

function ribbedTube(
  level: Level,
  points: Vector3[],
  ribDepth: number,
  radiusAt: (along: number) => number,
): BufferGeometry {
  const depth = level.byLevel(ribDepth, 0);
  const curve = new CatmullRomCurve3(points);
  return skin(
    ringsAlong(
      curve,
      level.byLevel(9, 5),
      level.byLevel(16, 8),
      (along, angle) => radiusAt(along) * (1 + depth * Math.cos(8 * angle)),
    ),
  );
}

/** Falls from 1 at `from` to 0 at the tube's end. */
function dome(along: number, from: number): number {
  return Math.sqrt(Math.max(0, 1 - ((along - from) / (1 - from)) ** 2));
}

function boulder({ radius, height, planes }: Record<'radius' | 'height' | 'planes', number>): StoneMaker {
  return () => ({
    shape: (level) => [
      xf(polyRock(level.rng, level.byLevel(6, 2), { planes, lo: 0.6, hi: 0.92, amp: 0.06, flat: 0.9 }), {
        yaw: level.yaw(),
        scale: [radius, 1.3 * height, radius * level.between(0.85, 1.1)],
      }),
    ],
    color: (x, y, z, ny) =>
      colorMix(colorMix(0xa9452a, 0xd9733d, noiseAt(0.1, x, y, z)), 0xf0c58a, ny > 0.7 ? 0.3 : 0),
    crease: [32, 46],
    ao: 0.55,
  });
}

function ledge({
  length,
  depth,
  height,
  bands,
}: Record<'length' | 'depth' | 'height' | 'bands', number>): StoneMaker {
  const rock = (level: Level, size: number, along: number, first: boolean) => {
    const tall = height * (0.6 + 0.7 * size) * level.between(0.9, 1.1);
    return xf(
      polyRock(level.rng, level.byLevel(first ? 5 : 4, 2), {
        planes: 9,
        lo: 0.58,
        hi: 0.9,
        top: 0.85,
        flat: 0.95,
      }),
      {
        at: [along * length, 0, depth * ((level.rng() - 0.3) * 0.4 + (first ? 0 : 0.1))],
        yaw: level.yaw(),
        scale: [0.5 * length * size * level.between(0.9, 1.1), tall, depth * (0.55 + 0.45 * size)],
      },
    );
  };
  return ({ kitStream }) => ({
    shape: (level) => [
      ...LEDGE_ROCKS.map(({ size, along }, index) => rock(level, size, along, index === 0)),
      ...loosePebbles(level, length, depth, 0.3 * height, 0.8),
    ],
    color: banded(height / (2 * bands), seeded(kitStream)()),
    crease: 36,
    ao: 0.6,
  });
}

/** Wavy layers, sand on what is flat, shade and streaks on what is steep. */
function banded(bandHeight: number, offset: number): ColorRule {
  return (x, y, z, ny) => {
    const layer = Math.floor((y + (vnoise3(0.04 * x, 3, 0.04 * z) - 0.5) * 9) / bandHeight + 7 * offset);
    const band = STRATA_BANDS[((layer % STRATA_BANDS.length) + STRATA_BANDS.length) % STRATA_BANDS.length];
    const grain = vnoise3(0.16 * x, 0.06 * y, 0.16 * z);
    const sand =
      ny > 0.72 ? (0.2 + 0.5 * smoothstep(0.42, 0.7, grain)) * (0.3 + 0.7 * smoothstep(6, 40, y)) : 0;
    const streak = ny < 0.7 ? 0.72 + 0.5 * vnoise3(11 * Math.atan2(z, x) + 3, 0.012 * y, 1) : 1;
    return colorMix(colorMix(band, 0xf1c78e, sand), 0x5e2418, ny < 0.55 ? 0.18 : 0).multiplyScalar(
      (0.82 + 0.3 * grain) * streak,
    );
  };
}
