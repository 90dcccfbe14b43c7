// The mushroom kit: glowing giants, clusters of small ones, and speckled moss mounds and banks.
import { IcosahedronGeometry } from 'three';
import { smoothstep } from '../../../../../game/core/numbers';
import { type ColorRule, colorMix, deform, noiseAt, type Random, vnoise3 } from '../../../../kit3d/geometry';
import type { Triple } from '../../../looks';
import { finish, xf } from '../shaping';
import type { DressingKit } from '../types';
import { bakeAO, type GlowRow, glowPieces, type Part, row } from './glow-piece';
import { type MushroomForm, mushroomParts } from './toadstool';

/**
 * Must stay above the table, which reads it while the module loads. The foot starts one unit below
 * the ground.
 */
const ROOTED: Triple = [0, -1, 0];
const MOSS_SHADOW = 0x0a0a30;

/**
 * In the clusters the fine-only sprouts come last. The coarse level skips their random draws, so
 * placed earlier they would change the sprouts after them.
 */
const PIECES: readonly GlowRow[] = [
  row(
    'shroom-purple',
    'accent',
    mushroom({ at: ROOTED, capR: 72, stemH: 128, capH: 38, drop: 24, pal: 0, veil: true }),
  ),
  row(
    'shroom-teal-wide',
    'accent',
    mushroom({ at: ROOTED, capR: 92, stemH: 82, capH: 28, drop: 20, pal: 1, veil: true, wave: 5 }),
  ),
  row(
    'shroom-magenta-bell',
    'accent',
    mushroom({ at: ROOTED, capR: 56, stemH: 150, capH: 62, drop: 30, pal: 2, veil: true }),
  ),
  row(
    'shroom-twin',
    'accent',
    mushroom({ at: [-14, -1, 0], capR: 58, stemH: 112, capH: 32, drop: 20, pal: 3, veil: true }),
    mushroom({ at: [40, -1, 22], capR: 32, stemH: 62, capH: 20, drop: 12, pal: 0, spots: 4 }),
  ),
  row(
    'shroom-cluster-a',
    'accent',
    sprout(ROOTED, 24, 0),
    sprout([30, -1, 14], 16, 2),
    sprout([-22, -1, 20], 14, 1),
    highOnly(sprout([8, -1, -30], 12, 3)),
  ),
  row(
    'shroom-cluster-b',
    'accent',
    sprout([-6, -1, 0], 20, 1),
    sprout([24, -1, -12], 13, 0),
    sprout([10, -1, 26], 15, 3),
    highOnly(sprout([-30, -1, 22], 10, 2)),
  ),
  row(
    'shroom-cluster-c',
    'accent',
    sprout(ROOTED, 30, 3),
    sprout([34, -1, 10], 18, 2),
    highOnly(sprout([-30, -1, 14], 14, 0)),
    highOnly(sprout([10, -1, -34], 12, 1)),
  ),
  row(
    'moss-mass-a',
    'mass',
    moss(0, 0, 80, 0.5),
    moss(62, 34, 38),
    mushroom({ at: [-18, 22, -10], capR: 36, stemH: 52, capH: 20, drop: 12, pal: 0, spots: 4 }),
    mushroom({ at: [40, 0, 40], capR: 14, stemH: 21, capH: 7, drop: 4.2, pal: 2, spots: 2 }),
  ),
  row(
    'moss-mass-b',
    'mass',
    moss(0, 0, 70, 0.62),
    moss(-52, 26, 34, 0.7),
    moss(40, -44, 26),
    sprout([6, 26, 4], 28, 1),
  ),
  row(
    'moss-mass-c',
    'mass',
    moss(0, 0, 60, 0.7),
    moss(54, 10, 30, 0.6),
    sprout([-10, 28, 8], 22, 3),
    sprout([30, 0, 40], 12, 0),
  ),
  row('moss-bank-a', 'edge', bank(34, 20, 1.6), sprout([22, 4, 6], 11, 1)),
  row('moss-bank-b', 'edge', bank(30, 24, 1.3), moss(-30, 6, 14, 0.6, 0.7), sprout([6, 10, -8], 13, 2)),
  row('moss-bank-c', 'edge', bank(28, 16, 1.8), moss(30, -6, 11, 0.7, 0.8), moss(-26, 4, 9, 0.7, 0.8)),
  row('moss-bank-d', 'edge', bank(32, 28, 1.2), sprout([-10, 10, 4], 17, 0), sprout([20, 8, -10], 10, 3)),
];

export function buildKit(rng: Random): DressingKit {
  return { kind: 'mushroom', pieces: glowPieces(rng, PIECES) };
}

function mushroom(form: MushroomForm): Part {
  return (level) => mushroomParts(level, form);
}

/** A small mushroom of random build. */
function sprout(at: Triple, capR: number, pal: number): Part {
  // The proportions follow the cap's radius. For 24 the stem is 26.4 to 40.8 high, the cap 9.6 to
  // 15.6, and the drop is 6.7.
  return (level) =>
    mushroomParts(level, {
      at,
      capR,
      stemH: capR * level.between(1.1, 1.7),
      capH: capR * level.between(0.4, 0.65),
      drop: 0.28 * capR,
      pal,
      spots: 2,
    });
}

/**
 * On the coarse level the part is not run at all, so it gives no geometry and draws nothing from
 * the shared stream. A row needs at least one other part, or its coarse piece would have nothing
 * to merge.
 */
function highOnly(part: Part): Part {
  return (level) => (level.low ? [] : part(level));
}

/**
 * Shapes and paints a lump about one unit in radius, then turns, scales and places it. The noise
 * in its colours is read before scaling, so patches and glowing specks grow with `size`.
 */
function moss(east: number, south: number, size: number, flatten = 0.55, glow = 0.55): Part {
  return (level) => {
    const offset = level.rng() * 50;
    const shape = deform(new IcosahedronGeometry(1, level.byLevel(2, 1)), (vertex) => {
      // For noise from 0 to 1 the radius varies between 0.66 and 1.34.
      vertex.multiplyScalar(
        1 + 0.68 * (vnoise3(1.5 * vertex.x + offset, 1.5 * vertex.y, 1.5 * vertex.z + offset) - 0.5),
      );
      // The flat underside at -0.12 ends up at -0.02 of the size once the lump is raised by 0.1,
      // just below the height it is placed at.
      vertex.y = Math.max(-0.12, flatten * vertex.y);
    });
    // Steep sides stay stone. Growth sets in at a normal of 0.1 and reaches its full share of 0.95
    // at 0.55.
    const color: ColorRule = (x, y, z, ny) => {
      const stone = colorMix(0x3a3470, 0x57509a, vnoise3(2 * x + offset, 2 * y, 2 * z));
      const growth = colorMix(0x2a5a6a, 0x4aa070, vnoise3(3 * x + offset, 1, 3 * z));
      return colorMix(stone, growth, 0.95 * smoothstep(0.1, 0.55, ny)).multiplyScalar(
        0.85 + 0.25 * noiseAt(5, x, y, z),
      );
    };
    // Specks appear only on faces that look upward. The fixed 7 leaves height out of the noise, so
    // a speck depends on its place seen from above.
    const part = finish(shape, color, 40, (x, _y, z, ny) =>
      ny > 0.4 && vnoise3(4 * x + offset, 7, 4 * z) > 0.64 ? glow : 0,
    );
    // Shading follows scaling because its height of 0.4 times the size is in units of the piece.
    return [
      bakeAO(
        xf(part, { at: [east, 0.1 * size, south], yaw: level.yaw(), scale: size }),
        0.4 * size,
        0.55,
        MOSS_SHADOW,
      ),
    ];
  };
}

function bank(size: number, height: number, stretch: number): Part {
  // The flattening is chosen so that a point at unit radius rises 1.5 times `height` above the
  // lump's centre. For a size of 34 and a height of 20 it is 0.88, and 34 * 0.88 is about 30.
  const mound = moss(0, 0, size, (1.5 * height) / size, 0.5);
  // The stretch comes after the lump's random turn, so a bank is long along x whatever that turn
  // was. Heights do not change, so the shading at the foot still fits.
  return (level) => mound(level).map((part) => part.scale(stretch, 1, 1));
}
