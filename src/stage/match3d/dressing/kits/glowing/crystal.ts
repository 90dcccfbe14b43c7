// The crystal kit: frost mounds with clusters of glowing shards, lone shards, ice boulders and low banks.
import { type BufferGeometry, IcosahedronGeometry, Vector3 } from 'three';
import { clamp01, smoothstep, times } from '../../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  deform,
  type FormationPart,
  type Random,
  vnoise3,
} from '../../../../kit3d/geometry';
import type { Triple } from '../../../looks';
import { finish, type Level, polar, ringOf, skin, xf } from '../shaping';
import type { DressingKit } from '../types';
import { bakeAO, type GlowRow, glowPieces, type Part, row } from './glow-piece';

/**
 * One shard before it is placed: `at` is its foot, `lean` the tilt from upright in radians, and
 * `direction` the angle around the vertical axis toward which it tilts.
 */
interface ShardForm {
  at: Triple;
  radius: number;
  height: number;
  lean: number;
  direction: number;
  /** 0 is blue, 1 violet. */
  hue: number;
}

const ICE_SHADOW = 0x5e7fd0;
/**
 * One unit below the ground, so that a leaning foot does not lift off. It must be declared before
 * the table, which reads it while the module loads.
 */
const ROOTED: Triple = [0, -1, 0];

/**
 * Parts of a row share one level object and run in order, so a new part changes the random draws
 * of those after it. Each row also takes one seed from the kit's stream: a row added in the middle
 * gives new seeds to the rows below it.
 */
const PIECES: readonly GlowRow[] = [
  row(
    'frost-mass-a',
    'mass',
    mound(92, 26),
    cluster(62, 150, 12, [-6, 14, 2]),
    cluster(30, 70, 5, [50, 12, -36], 0.75),
    boulder(-56, 40, 14),
  ),
  row(
    'frost-mass-b',
    'mass',
    mound(78, 22, 1.15),
    cluster(54, 124, 11, [12, 12, -6]),
    cluster(28, 64, 5, [-44, 10, 22], 0.8),
  ),
  row(
    'frost-mass-c',
    'mass',
    mound(66, 18, 0.9),
    boulder(-12, -2, 34, 0.65),
    cluster(38, 96, 8, [20, 14, 18]),
    boulder(38, -30, 14),
  ),
  row('shard-cluster-s', 'accent', cluster(26, 58, 6)),
  row('shard-cluster-m', 'accent', cluster(38, 104, 8)),
  row('shard-cluster-l', 'accent', cluster(54, 158, 10)),
  row('shard-cluster-xl', 'accent', cluster(66, 205, 10), cluster(28, 84, 4, [42, 0, 24], 0.7)),
  row(
    'shard-lean-a',
    'accent',
    lone({ at: ROOTED, radius: 13, height: 96, lean: 0.34, direction: 0.2, hue: 0.2 }, 20),
  ),
  row(
    'shard-lean-b',
    'accent',
    lone({ at: ROOTED, radius: 10, height: 128, lean: 0.22, direction: 4, hue: 0.7 }, 24),
    lone({ at: [14, -1, 6], radius: 7, height: 54, lean: 0.5, direction: 0.4, hue: 0.5 }, 12),
  ),
  row(
    'shard-lean-c',
    'accent',
    lone({ at: ROOTED, radius: 17, height: 64, lean: 0.5, direction: 2.6, hue: 0.9 }, 14),
  ),
  row('ice-boulder-a', 'accent', boulder(0, 0, 34)),
  row(
    'ice-boulder-b',
    'accent',
    boulder(-8, 0, 26, 0.9),
    boulder(22, 14, 15),
    cluster(14, 36, 3, [6, 8, -14], 0.4),
  ),
  row('ice-bank-a', 'edge', mound(34, 17, 1.7, 0.12), cluster(14, 34, 3, [16, 10, 2], 0.1)),
  row('ice-bank-b', 'edge', mound(30, 14, 1.4, 0.18), boulder(-24, 6, 11), boulder(20, -8, 9)),
  row('ice-bank-c', 'edge', mound(26, 20, 1.2, 0.1), cluster(18, 52, 4, [-4, 14, 0], 0.6)),
  row(
    'ice-bank-d',
    'edge',
    mound(38, 11, 1.9, 0.2),
    cluster(12, 24, 3, [-26, 6, 4], 0.3),
    cluster(10, 20, 2, [28, 6, -4], 0.9),
  ),
];

export function buildKit(rng: Random): DressingKit {
  return { kind: 'crystal', pieces: glowPieces(rng, PIECES) };
}

/**
 * The shading runs after the shard is leaned and placed, so `shadeHeight` is measured in the piece
 * and not along the shard.
 */
function lone(form: ShardForm, shadeHeight: number): Part {
  return (level) => [bakeAO(shard(level, form), shadeHeight, 0.58, ICE_SHADOW)];
}

/** The first shard stands in the middle; the others are shorter and lean more the farther out they stand. */
function cluster(
  radius: number,
  height: number,
  count: number,
  [x, y, z]: Triple = [0, 0, 0],
  hue?: number,
): Part {
  return (level) => {
    // A given hue, even 0, is kept and saves a random draw; otherwise the whole cluster shares one
    // random mean.
    const meanHue = hue ?? level.rng();
    // The coarse level keeps about 60 percent of the shards: 12 become 7.
    return times(level.byLevel(count, Math.max(3, Math.round(0.6 * count))), (index) => {
      const first = index === 0;
      const direction = level.angle();
      // The square root spreads the shards evenly over the area instead of crowding them near the
      // middle. They stand between about 0.21 and 0.81 of the radius.
      const out = first ? 0 : (0.25 + 0.7 * Math.sqrt(level.rng())) * 0.85 * radius;
      // For a radius of 62 and a height of 150, the first shard is 150 high and about 16.7 thick
      // in radius. One standing 31 out is between 67 and 92 high. Lean grows with distance, from
      // under 0.1 in the middle to at most about 0.68, and the minimum radius of 5 keeps small
      // clusters from turning into needles.
      const form: ShardForm = {
        at: [x + Math.cos(direction) * out, y - 1, z + Math.sin(direction) * out],
        height: height * (first ? 1 : 0.28 + 0.55 * (1 - out / (radius + 1)) * level.between(0.6, 1.2)),
        radius: Math.max(5, radius * (0.9 + 0.003 * height) * (first ? 0.2 : level.between(0.1, 0.18) * 1.1)),
        lean: (first ? level.between(0.1, 0.2) : level.between(0.16, 0.56)) * (0.4 + out / radius),
        hue: clamp01(meanHue + level.plusMinus(0.25)),
        direction,
      };
      // The shade height comes from the cluster and not from the single shard, so the dark zone
      // ends level across all of them: at 27 for a height of 150.
      return bakeAO(shard(level, form), height * 0.18, 0.58, ICE_SHADOW);
    });
  };
}

/**
 * Colour and glow are set while the shard still stands upright at the origin, because both read `y
 * / height` as the share of its length. Only then is it leaned and moved.
 */
function shard(level: Level, { at, radius, height, lean, direction, hue }: ShardForm): FormationPart {
  const tip = colorMix(0x2e6bff, 0xa25bff, hue);
  const middle = colorMix(0x74b0ff, 0xc9a8ff, 0.6 * hue);
  const offset = level.rng() * 40;
  const part = finish(
    prism(level, radius, height),
    (x, y, z, ny) => {
      // The two blends overlap between 0.4 and 0.45, so no flat band of the middle colour appears.
      const color = colorMix(
        colorMix(0xcfe4ff, middle, smoothstep(0, 0.45, y / height)),
        tip,
        smoothstep(0.4, 1, y / height),
      );
      return color.multiplyScalar(
        0.86 + 0.24 * Math.abs(ny) + 0.06 * (vnoise3(0.2 * x + offset, 0.1 * y, 0.2 * z) - 0.5),
      );
    },
    18,
    (x, y) => smoothstep(0.22, 1, y / height) * (0.6 + 0.4 * vnoise3(0.2 * x + offset, 0.1 * y, 3)),
  );
  // Splitting the lean over x and z by sine and cosine tips the shard toward `direction`. In a
  // cluster that is the way it was moved from the centre, so shards fan outward.
  return xf(part, { at, turn: [Math.sin(direction) * lean, level.angle(), -Math.cos(direction) * lean] });
}

/** Twisted, swelling a little below its middle, and ending in a point off its axis. */
function prism(level: Level, radius: number, height: number): BufferGeometry {
  // The coarse level makes no draw here, so from this point its random values differ from those of
  // the fine level.
  const sides = level.low ? 5 : 6 + Math.floor(2 * level.rng());
  // One width per side, used again in each ring, so the edges run on from foot to tip.
  const spokes = times(sides, () => level.between(0.7, 1.25));
  const twist = level.plusMinus(0.25);
  // Pairs of height share and width factor; the point itself is added as the apex.
  const profile = [
    [0, 1],
    [level.between(0.42, 0.54), level.between(1.08, 1.18)],
    [level.between(0.8, 0.88), level.between(0.62, 0.74)],
  ];
  const rings = profile.map(([up, width]) =>
    ringOf(sides, (angle, side) => polar(angle + twist * up, radius * spokes[side] * width, up * height)),
  );
  return skin(rings, [level.plusMinus(0.4 * radius), height, level.plusMinus(0.4 * radius)]);
}

function mound(radius: number, height: number, stretch = 1, wobble = 0.14): Part {
  return (level) => {
    const [colorOffset, offset, phase] = [level.rng() * 30, level.rng() * 60, level.angle()];
    const apex: Triple = [0, height * level.between(0.9, 1.1), 0];
    const count = level.byLevel(6, 3);
    // Rings go from the rim inward, with `out` falling from 1 to 1/6 at the fine level, and the
    // apex closes the top.
    const rings = times(count, (ring) =>
      ringOf(level.byLevel(16, 9), (angle): Triple => {
        const out = 1 - ring / count;
        // Three broad lobes plus noise. For noise from 0 to 1 the sum stays within 1.2 either way,
        // so a wobble of 0.14 moves the rim by at most about 17 percent.
        const uneven =
          0.6 * Math.sin(3 * angle + phase) +
          1.2 * (vnoise3(1.5 * Math.cos(angle) + offset, 1, 1.5 * Math.sin(angle)) - 0.5);
        const [east, , z] = polar(angle, radius * (1 + wobble * uneven) * out);
        const x = east * stretch;
        // The dome is 0 at the rim and about 0.82 of the height halfway in, before the noise.
        // `out` must not exceed 1, or the power would give NaN.
        return [
          x,
          height * (1 - out * out) ** 0.7 * (0.8 + 0.4 * vnoise3(0.05 * x + offset, 2, 0.05 * z)),
          z,
        ];
      }),
    );
    const frost: ColorRule = (x, y, z, ny) => {
      const ice = colorMix(0x86a9f2, 0xcfe0ff, vnoise3(0.05 * x + colorOffset, 0.1 * y, 0.05 * z));
      // A hard limit on the normal, not a blend, sets snowy tops apart from bare ice.
      return colorMix(ice, 0xf4f8ff, ny > 0.6 ? 0.45 : 0.08).multiplyScalar(1.02);
    };
    const part = finish(skin(rings, apex), frost, 35, (_x, y) => 0.06 * smoothstep(0.3, 1, y / height));
    return [bakeAO(part, 0.3 * radius, 0.7, ICE_SHADOW)];
  };
}

function boulder(east: number, south: number, size: number, flatten = 0.75): Part {
  return (level) => {
    const offset = level.rng() * 50;
    const noise = (frequency: number, x: number, y: number, z: number) =>
      vnoise3(frequency * x + offset, frequency * y, frequency * z);
    // The y share is not negative, so the cuts fall on the sides and the upper half.
    const cuts = times(3, () =>
      new Vector3(level.plusMinus(0.5), 0.8 * level.rng(), level.plusMinus(0.5)).normalize(),
    );
    // The order matters: first the bulges, then the cuts, so that the cut faces come out flat, and
    // last the flattening.
    const shape = deform(new IcosahedronGeometry(1, level.byLevel(1, 0)), (vertex) => {
      vertex.multiplyScalar(
        1 + 0.6 * (vnoise3(1.7 * vertex.x + offset, 1.7 * vertex.y, 1.7 * vertex.z + offset) - 0.5),
      );
      // Pulls back what lies beyond a plane 0.62 from the centre. A vertex at 0.9 along the cut
      // moves by -0.28 and lands on the plane; one at 0.5 stays.
      for (const cut of cuts) vertex.addScaledVector(cut, Math.min(0, 0.62 - vertex.dot(cut)));
      // The lower limit gives the boulder a level underside.
      vertex.y = Math.max(-0.1, flatten * vertex.y);
    });
    const violet = 0.3 * level.rng();
    // Painted before it is scaled, so that its flecks grow with it.
    const part = finish(
      shape,
      (x, y, z, ny) =>
        colorMix(colorMix(0x8fb0f0, 0xdfeaff, 0.5 * ny + 0.4 + 0.2 * noise(2, x, y, z)), 0xb9a4f5, violet),
      30,
      (x, y, z) => (noise(2.2, x, y, z) > 0.68 ? 0.45 : 0.05) * smoothstep(0.1, 0.8, y + 0.3),
    );
    // The shading comes after the scaling, since its height is measured in units of the piece.
    return [
      bakeAO(
        xf(part, { at: [east, 0.35 * size, south], yaw: level.yaw(), scale: size }),
        0.5 * size,
        0.6,
        ICE_SHADOW,
      ),
    ];
  };
}
