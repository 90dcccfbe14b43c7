// Larger things that somebody built: ruins, an igloo, the lightning rod, and a ring of magic.
import {
  BoxGeometry,
  CircleGeometry,
  type Color,
  ConeGeometry,
  CylinderGeometry,
  RingGeometry,
  SphereGeometry,
  TorusGeometry,
} from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { curveTube } from '../../../../kit3d/props/mesh/shapes';
import { catmullCurve, placed, point, type Triple, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { accentAt, blend, type PieceContext, plain, raw, tone, unevenness, upward, WHITE } from './context';
import { gem, onCircle } from './growth';
import { plate } from './plate';
import { smallRock } from './rocks';
import { plinthPaint } from './standing-stones';

const FLAT = { flat: true };
/**
 * Shared by `ruins` and `ivy`, so that the vine follows the column when it is moved or resized.
 */
const COLUMN = { radius: 0.24, height: 1.35, x: -0.5, z: 0.1 };

function mossyStone({ palette }: PieceContext, moss = 1): Colourer {
  // Sets the stone's colour and returns its glow, which is none. A level top has `n.y` 1, so its
  // moss share of about 1.4 is cut to 1 and 85 % leaf colour shows; an upright wall starts at -0.2
  // and turns green only where the noise lifts it. Below a height of 0.4 the stone darkens, down
  // to 65 % at the ground.
  return ({ p, n }, colour) => {
    const patch = 0.9 * (fbm3(5 * p.x, 0, 5 * p.z, 8, 2) - 0.5);
    blend(colour, palette.rock[0], palette.rock[1], 0.2 + 0.5 * fbm3(3 * p.x, 3 * p.y, 3 * p.z, 4, 2))
      .multiplyScalar((0.72 + 0.3 * upward(n)) * unevenness(p, 6))
      .multiplyScalar(0.65 + 0.35 * clamp01(p.y / 0.4))
      .lerp(palette.leaf[1], 0.85 * clamp01(clamp01(1.6 * n.y - 0.2 + patch) * moss));
    return 0;
  };
}

/**
 * `at` is the middle of the block, so a block that stands on the ground needs half its height
 * there. `turn` is about the upright axis, `roll` about z, both in radians.
 */
interface Block {
  at: Triple;
  size: Triple;
  turn?: number;
  roll?: number;
}

function ruinBlock(context: PieceContext, { at, size, turn = 0, roll = 0 }: Block): void {
  const { builder, rng } = context;
  // A box repeats its corners for each face. Remembering the move by position shifts all copies
  // alike; with a draw for each copy the faces would tear apart.
  const moves = new Map<string, Triple>();
  const block = deform(new BoxGeometry(...size, 2, 1, 2), (vertex) => {
    const key = vertex.toArray().join();
    // Drawn only for a position not met before, and scaled by the block's size below, so a long
    // block is dented in proportion.
    const move = moves.get(key) ?? [(rng() - 0.5) * 0.07, (rng() - 0.5) * 0.05, (rng() - 0.5) * 0.07];
    moves.set(key, move);
    vertex.add(point(move[0] * size[0], move[1] * size[1], move[2] * size[2]));
  });
  builder.add(block, placed(at, [0, turn, roll]), mossyStone(context), FLAT);
}

function ruins(context: PieceContext): void {
  const { builder, rng } = context;
  const { radius, height, x, z } = COLUMN;
  const column = deform(new CylinderGeometry(0.88 * radius, radius, height, 8, 2), (vertex) => {
    // The cylinder is centred on its origin and has rows at -0.675, 0 and 0.675. Only the top row
    // passes the limit of 0.6075, so just the upper end is broken, deeper on the side where x is
    // positive.
    if (vertex.y < 0.45 * height) return;
    vertex.y -= (vertex.x > 0 ? 0.18 : 0) + rng() * 0.05;
  });
  builder.add(column, placed([x, height / 2, z]), mossyStone(context), FLAT);
  // Takes its draws from the same rng before the blocks do; moving this call would change the
  // shape of every block below.
  ivy(context);
  ruinBlock(context, { at: [0.4, 0.4, -0.1], size: [0.4, 0.8, 0.4], turn: 0.1 });
  // The fallen beam is rolled by -0.35, so its left end lies at a height of about 1.16 near the
  // column and its right end at about 0.64.
  ruinBlock(context, { at: [0.35, 0.9, -0.1], size: [1.5, 0.22, 0.34], turn: 0.1, roll: -0.35 });
  times(3, (index) => {
    // The block's middle, not its edge: -0.2, 0.32 and 0.84 before the random shift. Half of
    // `tall` as height puts each foot on the ground.
    const left = -0.2 + 0.52 * index + rng() * 0.1;
    const tall = index === 1 ? 0.48 : 0.24;
    const size: Triple = [0.46 + rng() * 0.12, tall, 0.3];
    ruinBlock(context, { at: [left, tall / 2, 0.7], size, turn: rng() * 0.2 });
  });
  times(4, () => {
    const [dx, , dz] = onCircle(rng.angle(), 0.6 + rng() * 0.4);
    const size: Triple = [0.2 + rng() * 0.15, 0.18, 0.2 + rng() * 0.15];
    ruinBlock(context, { at: [dx, 0.09, dz - 0.2], size, turn: rng() * 3, roll: (rng() - 0.5) * 0.4 });
  });
}

/** Winds up the broken column, with a flower at every other turn. */
function ivy({ builder, rng, palette }: PieceContext): void {
  const { radius, height, x, z } = COLUMN;
  // Seventeen points make sixteen steps over three full turns. The factor 1.06 keeps the stem just
  // outside the column's foot radius.
  const path = Array.from({ length: 17 }, (_, index): Triple => {
    const share = index / 16;
    const [dx, , dz] = onCircle(share * 3 * TAU, 1.06 * radius);
    return [x + dx, 0.88 * height * share, z + dz];
  });
  const stem = plain(palette.leaf[0].clone().multiplyScalar(0.9));
  builder.add(curveTube(catmullCurve(path), 32, 5, () => 0.022).geo, undefined, stem, { sway: 0.3 });
  times(7, (index) => {
    // Flowers sit on the odd points 1 to 13. The path has room for eight of them; a ninth would
    // ask for point 17, which does not exist.
    const place = placed(path[2 * index + 1], [0, rng() * 3, 0], [1, 0.7, 1]);
    const petals = palette.accent[index % palette.accent.length];
    const shine = palette.glow > 0 ? 0.4 : 0.05;
    builder.add(
      gem(0.06),
      place,
      ({ n }, colour) => {
        colour.copy(petals).multiplyScalar(0.85 + 0.25 * upward(n));
        return shine;
      },
      { sway: 1 },
    );
  });
}

const IGLOO = {
  radius: 0.85,
  flatness: 0.78,
  joint: tone(0x6f94c4),
  dark: raw(0.18, 0.12, 0.1),
  light: tone(0xffc060),
  icicle: raw(0.7, 0.9, 1),
  tunnel: 0.3,
  length: 0.75,
  reach: 0.72,
};

function igloo(context: PieceContext): void {
  const { builder, palette } = context;
  const snow = palette.cap ?? WHITE;
  const { radius, tunnel } = IGLOO;
  // A half sphere in the joint colour, slightly smaller than the snow blocks, so that it shows
  // through the gaps between them.
  const gaps = new SphereGeometry(radius, 20, 6, 0, TAU, 0, TAU / 4);
  builder.add(gaps, placed([0, 0, 0], UPRIGHT, [1, IGLOO.flatness, 1]), plain(IGLOO.joint));
  const snowPaint: Colourer = ({ n }, colour) => {
    colour.copy(snow).multiplyScalar(0.8 + 0.2 * upward(n));
    return 0;
  };
  snowBlocks(context, snowPaint);
  // Half an open tube. The rotation lays its axis along z with the round side up, so it runs from
  // about z 0.345 to 1.095, and the door at 1.08 sits just inside its mouth.
  const arch = new CylinderGeometry(tunnel, tunnel, IGLOO.length, 12, 1, true, -TAU / 4, TAU / 2);
  builder.add(arch.rotateX(-TAU / 4), placed([0, 0, IGLOO.reach]), snowPaint);
  const door = new CircleGeometry(0.27, 8, 0, Math.PI);
  builder.add(door, placed([0, 0.01, 1.08]), ({ p }, colour) => {
    blend(colour, IGLOO.dark, IGLOO.light, 0.6 * clamp01(1 - p.y / 0.27));
    return 0.5;
  });
  builder.add(new CylinderGeometry(0.05, 0.06, 0.2, 8), placed([-0.35, 0.66, -0.1]), snowPaint);
  icicles(context);
}

/**
 * Blocks in each row from the ground up. `top` and `gap` are angles on the sphere, `thickness` a
 * length.
 */
const BLOCKS = { rows: [11, 10, 8, 5], top: 0.16, gap: 0.035, thickness: 0.035 };

/** Cut snow in staggered rows, which end in one round stone. */
function snowBlocks({ builder }: PieceContext, paint: Colourer): void {
  const outside = IGLOO.radius + BLOCKS.thickness;
  const place = placed([0, 0, 0], UPRIGHT, [1, IGLOO.flatness, 1]);
  const height = (TAU / 4 - BLOCKS.top) / BLOCKS.rows.length;
  BLOCKS.rows.forEach((count, row) => {
    // Angles count from the top of the dome. The rows share what `top` leaves, about 0.353 each,
    // so the last row begins at exactly 0.16, where the round stone closes the hole.
    const top = TAU / 4 - height * (row + 1);
    const width = TAU / count;
    times(count, (index) => {
      const left = width * (index + 0.5 * (row % 2));
      // Circles shrink towards the top, so the angle has to grow for the gap to keep its width:
      // about 0.036 in the lowest row, 0.106 in the highest.
      const gap = BLOCKS.gap / Math.sin(top + height / 2);
      const block = new SphereGeometry(outside, 3, 2, left, width - gap, top, height - BLOCKS.gap);
      builder.add(block, place, paint);
    });
  });
  builder.add(new SphereGeometry(outside, 8, 2, 0, TAU, 0, BLOCKS.top - BLOCKS.gap), place, paint);
}

function icicles({ builder, rng }: PieceContext): void {
  times(7, (index) => {
    // Spreads the seven over the arch from 0.25 to pi - 0.25, which leaves the feet of the arch
    // free. The divisor 6 belongs to the count of 7.
    const angle = 0.25 + (index / 6) * (Math.PI - 0.5);
    const [x, y] = [0.285 * Math.cos(angle), 0.285 * Math.sin(angle)];
    const length = 0.07 + rng() * 0.09;
    // Turned over so that the tip points down; the place is lowered by half the length, which
    // leaves the thick end at the arch.
    const cone = new ConeGeometry(0.018, length, 4).rotateX(Math.PI);
    builder.add(
      cone,
      placed([x, y - length / 2, 1.1]),
      ({ p }, colour) => {
        blend(colour, IGLOO.icicle, WHITE, clamp01(12 * p.y));
        return 0.35;
      },
      FLAT,
    );
  });
}

const ROD = {
  metal: raw(0.24, 0.3, 0.42),
  copper: raw(0.74, 0.24, 0.05),
  gold: tone(0xffd23c),
  spark: tone(0xa8e8ff),
  foot: 0.42,
  height: 1.5,
  coils: [0.72, 0.86, 1, 1.14, 1.28],
  /** A bolt from its upper right corner on. */
  bolt: [
    [0.2, 0.5],
    [-0.24, -0.06],
    [-0.02, -0.06],
    [-0.16, -0.52],
    [0.28, 0.1],
    [0.06, 0.1],
  ],
} as const;

/** A copper coil on a stone foot, crowned by a golden bolt between two horns. */
function rod(context: PieceContext): void {
  const { builder, palette, rng } = context;
  times(3, (index) => {
    const slab = new CylinderGeometry(0.56 - 0.13 * index, 0.64 - 0.13 * index, 0.15, 9);
    // Slabs are 0.15 high but rise by 0.14, so they overlap. The uppermost ends at 0.43, which
    // hides the pole's lower end at 0.42.
    const place = placed([0, 0.075 + 0.14 * index, 0], [0, 0.4 * index, 0]);
    builder.add(slab, place, plinthPaint(context, 0.35 * index), FLAT);
  });
  times(5, (index) => {
    const [x, , z] = onCircle((index / 5) * TAU + 0.5, 0.62);
    smallRock(context, { x, z, size: 0.1 + 0.08 * rng(), cap: palette.cap });
  });
  // Paints a fixed light from the upper left into the colours, whatever the scene's lights do. A
  // normal along -x gets 0.95, one along +x only 0.05, and the cube keeps the white to the
  // brightest spots.
  const shiny = (paint: Color): Colourer => {
    return ({ n }, colour) => {
      const light = clamp01(0.5 - 0.45 * n.x + 0.35 * n.y + 0.2 * n.z);
      blend(colour, paint, WHITE, 0.22 * light ** 3).multiplyScalar(0.6 + 0.6 * light);
      return 0.06;
    };
  };
  const [metal, copper] = [shiny(ROD.metal), shiny(ROD.copper)];
  const top = ROD.foot + ROD.height;
  const pole = new CylinderGeometry(0.085, 0.135, ROD.height, 9);
  builder.add(pole, placed([0, ROD.foot + ROD.height / 2, 0]), metal);
  for (const y of ROD.coils)
    builder.add(new TorusGeometry(0.17, 0.05, 6, 14), placed([0, y, 0], [TAU / 4 + 0.14, 0, 0]), copper);
  builder.add(new CylinderGeometry(0.24, 0.13, 0.14, 9), placed([0, top - 0.24, 0]), copper, FLAT);
  builder.add(new SphereGeometry(0.17, 12, 8), placed([0, top - 0.08, 0]), metal);
  for (const side of [-1, 1]) {
    const horn = catmullCurve([
      [0.1 * side, top - 0.12, 0],
      [0.4 * side, top - 0.04, 0],
      [0.5 * side, top + 0.26, 0],
      [0.4 * side, top + 0.5, 0],
    ]);
    // Thins from 0.07 at the pole to 0.028 at the tip, where the spark sits.
    builder.add(curveTube(horn, 9, 7, (along) => 0.07 * (1 - 0.6 * along)).geo, undefined, metal);
    builder.add(gem(0.085), placed([0.39 * side, top + 0.54, 0]), plain(ROD.spark, 0.9), FLAT);
  }
  const gold: Colourer = ({ n }, colour) => {
    blend(colour, ROD.gold, n.z > 0.8 ? WHITE : ROD.copper, n.z > 0.8 ? 0.12 : 0.45);
    return 0.55;
  };
  builder.add(plate(ROD.bolt, 0.13, 0.03), placed([0, top + 0.5, 0.03]), gold, FLAT);
}

/** Rings on the ground with sparks rising out of them. */
function motes(context: PieceContext): void {
  const { builder, rng, rich, palette } = context;
  const rings = [
    { inner: 0.5, outer: 0.6, sides: 18, accent: 0 },
    { inner: 0.22, outer: 0.27, sides: 12, accent: 1 },
  ];
  for (const { inner, outer, sides, accent } of rings) {
    // The squash to 0.8 comes before the ring is laid flat, so it shortens the ring along z, just
    // as the sparks below are spread. The small height keeps the ring off the ground plane.
    const place = placed([0, 0.035, 0], [-TAU / 4, 0, 0], [1, 0.8, 1]);
    builder.add(new RingGeometry(inner, outer, sides), place, plain(accentAt(palette, accent), 0.8));
  }
  // Every spark makes the same draws, so the plain form has the first ten sparks of the rich one.
  times(rich ? 16 : 10, (index) => {
    const angle = rng.angle();
    // The root spreads the sparks evenly over the disc; without it they would crowd in the middle.
    // A draw of 0.25 lands at half the radius.
    const out = Math.sqrt(rng()) * 0.85;
    const y = 0.25 + rng() * 1.9;
    const radius = 0.045 + rng() * 0.05;
    const at = point(out * Math.cos(angle), y, 0.8 * out * Math.sin(angle));
    const place = placed(at, [0, rng() * 3, 0], [1, 1.6, 1]);
    const spark = palette.accent[index % palette.accent.length];
    builder.add(
      gem(radius),
      place,
      ({ n }, colour) => {
        blend(colour, spark, WHITE, 0.3 * upward(n));
        return 1;
      },
      { flat: true, sway: 2.5 },
    );
  });
}

export const BUILDINGS = { ruins, igloo, rod, motes };
