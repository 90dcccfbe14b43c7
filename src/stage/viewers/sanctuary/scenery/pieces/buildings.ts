// Larger things that somebody built: ruins, an igloo, the lightning rod, and a ring of magic.
import {
  BoxGeometry,
  CircleGeometry,
  ConeGeometry,
  CylinderGeometry,
  RingGeometry,
  SphereGeometry,
  type Vector3,
} from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { curveTube } from '../../../../kit3d/props/mesh/shapes';
import {
  catmullCurve,
  moved,
  placed,
  point,
  type Triple,
  UPRIGHT,
  unit,
} from '../../../../kit3d/props/mesh/space';
import { accentAt, blend, type PieceContext, plain, raw, tone, unevenness, upward, WHITE } from './context';
import { gem, onCircle } from './growth';
import { plinthPaint } from './standing-stones';

const FLAT = { flat: true };
const COLUMN = { radius: 0.24, height: 1.35, x: -0.5, z: 0.1 };

function mossyStone({ palette }: PieceContext, moss = 1): Colourer {
  return ({ p, n }, colour) => {
    const patch = 0.9 * (fbm3(5 * p.x, 0, 5 * p.z, 8, 2) - 0.5);
    blend(colour, palette.rock[0], palette.rock[1], 0.2 + 0.5 * fbm3(3 * p.x, 3 * p.y, 3 * p.z, 4, 2))
      .multiplyScalar((0.72 + 0.3 * upward(n)) * unevenness(p, 6))
      .multiplyScalar(0.65 + 0.35 * clamp01(p.y / 0.4))
      .lerp(palette.leaf[1], 0.85 * clamp01(clamp01(1.6 * n.y - 0.2 + patch) * moss));
    return 0;
  };
}

interface Block {
  at: Triple;
  size: Triple;
  turn?: number;
  roll?: number;
}

function ruinBlock(context: PieceContext, { at, size, turn = 0, roll = 0 }: Block): void {
  const { builder, rng } = context;
  const moves = new Map<string, Triple>();
  const block = deform(new BoxGeometry(...size, 2, 1, 2), (vertex) => {
    const key = vertex.toArray().join();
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
    if (vertex.y < 0.45 * height) return;
    vertex.y -= (vertex.x > 0 ? 0.18 : 0) + rng() * 0.05;
  });
  builder.add(column, placed([x, height / 2, z]), mossyStone(context), FLAT);
  ivy(context);
  ruinBlock(context, { at: [0.4, 0.4, -0.1], size: [0.4, 0.8, 0.4], turn: 0.1 });
  ruinBlock(context, { at: [0.35, 0.9, -0.1], size: [1.5, 0.22, 0.34], turn: 0.1, roll: -0.35 });
  times(3, (index) => {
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
  const path = Array.from({ length: 17 }, (_, index): Triple => {
    const share = index / 16;
    const [dx, , dz] = onCircle(share * 3 * TAU, 1.06 * radius);
    return [x + dx, 0.88 * height * share, z + dz];
  });
  const stem = plain(palette.leaf[0].clone().multiplyScalar(0.9));
  builder.add(curveTube(catmullCurve(path), 32, 5, () => 0.022).geo, undefined, stem, { sway: 0.3 });
  times(7, (index) => {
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
  const gaps = new SphereGeometry(radius, 20, 6, 0, TAU, 0, TAU / 4);
  builder.add(gaps, placed([0, 0, 0], UPRIGHT, [1, IGLOO.flatness, 1]), plain(IGLOO.joint));
  const snowPaint: Colourer = ({ n }, colour) => {
    colour.copy(snow).multiplyScalar(0.8 + 0.2 * upward(n));
    return 0;
  };
  snowBlocks(context, snowPaint);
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

const BLOCKS = { rows: [11, 10, 8, 5], top: 0.16, gap: 0.035, thickness: 0.035 };

/** Cut snow in staggered rows, which end in one round stone. */
function snowBlocks({ builder }: PieceContext, paint: Colourer): void {
  const outside = IGLOO.radius + BLOCKS.thickness;
  const place = placed([0, 0, 0], UPRIGHT, [1, IGLOO.flatness, 1]);
  const height = (TAU / 4 - BLOCKS.top) / BLOCKS.rows.length;
  BLOCKS.rows.forEach((count, row) => {
    const top = TAU / 4 - height * (row + 1);
    const width = TAU / count;
    times(count, (index) => {
      const left = width * (index + 0.5 * (row % 2));
      const gap = BLOCKS.gap / Math.sin(top + height / 2);
      const block = new SphereGeometry(outside, 3, 2, left, width - gap, top, height - BLOCKS.gap);
      builder.add(block, place, paint);
    });
  });
  builder.add(new SphereGeometry(outside, 8, 2, 0, TAU, 0, BLOCKS.top - BLOCKS.gap), place, paint);
}

function icicles({ builder, rng }: PieceContext): void {
  times(7, (index) => {
    const angle = 0.25 + (index / 6) * (Math.PI - 0.5);
    const [x, y] = [0.285 * Math.cos(angle), 0.285 * Math.sin(angle)];
    const length = 0.07 + rng() * 0.09;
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
  metal: raw(0.3, 0.34, 0.4),
  copper: raw(0.85, 0.5, 0.26),
  tip: tone(0xfff2a0),
  bolt: tone(0xbfe6ff),
  foot: 0.45,
  height: 2.7,
};

function rod(context: PieceContext): void {
  const { builder, rng } = context;
  times(3, (index) => {
    const slab = new CylinderGeometry(0.62 - 0.14 * index, 0.7 - 0.14 * index, 0.15, 8);
    const place = placed([0, 0.075 + 0.15 * index, 0], [0, 0.4 * index, 0]);
    builder.add(slab, place, plinthPaint(context, 0.3 * index), FLAT);
  });
  const metal: Colourer = ({ n }, colour) => {
    colour.copy(ROD.metal).multiplyScalar(0.7 + 0.5 * clamp01(-0.4 * n.x + 0.3 * n.y + 0.5));
    return 0;
  };
  const pole = new CylinderGeometry(0.045, 0.075, ROD.height, 6);
  builder.add(pole, placed([0, ROD.foot + ROD.height / 2, 0]), metal, FLAT);
  for (const y of [1.3, 1.9, 2.5]) {
    const ring = new CylinderGeometry(0.1, 0.1, 0.07, 8);
    builder.add(
      ring,
      placed([0, y, 0]),
      ({ n }, colour) => {
        colour.copy(ROD.copper).multiplyScalar(0.7 + 0.5 * upward(n));
        return 0.1;
      },
      FLAT,
    );
  }
  times(4, (index) => {
    const angle = (index / 4) * TAU + 0.4;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const place = placed([0.16 * cos, 2.65, 0.16 * sin], [0.5 * sin, 0, -0.5 * cos]);
    builder.add(new ConeGeometry(0.05, 0.45, 3), place, metal, FLAT);
  });
  const top = point(0, ROD.foot + ROD.height + 0.08, 0);
  builder.add(gem(0.1), placed(top), plain(ROD.tip, 1), FLAT);
  times(4, (index) => lightning(context, top, (index / 4) * TAU + rng() * 0.6));
}

/** Three zigzag steps away from the tip. */
function lightning({ builder, rng }: PieceContext, from: Vector3, angle: number): void {
  let start = from;
  let direction = unit(Math.cos(angle), 0.15 + rng() * 0.5, Math.sin(angle));
  times(3, (step) => {
    const end = moved(start, direction, 0.3 - 0.05 * step);
    const corner = (at: Vector3, y: number, colour = ROD.tip) => ({
      at: moved(at, point(0, y, 0)),
      colour,
      glow: 1,
    });
    builder.triF(corner(start, 0.025), corner(start, -0.025), corner(end, 0.025, ROD.bolt), undefined, 1.5);
    builder.triF(
      corner(start, -0.025),
      corner(end, -0.025, ROD.bolt),
      corner(end, 0.025, ROD.bolt),
      undefined,
      1.5,
    );
    start = moved(end, point((rng() - 0.5) * 0.18, (rng() - 0.5) * 0.18, (rng() - 0.5) * 0.18));
    direction = unit(
      direction.x + (rng() - 0.5) * 1.2,
      0.6 * direction.y + (rng() - 0.5) * 0.6,
      direction.z + (rng() - 0.5) * 1.2,
    );
  });
}

/** Rings on the ground with sparks rising out of them. */
function motes(context: PieceContext): void {
  const { builder, rng, rich, palette } = context;
  const rings = [
    { inner: 0.5, outer: 0.6, sides: 18, accent: 0 },
    { inner: 0.22, outer: 0.27, sides: 12, accent: 1 },
  ];
  for (const { inner, outer, sides, accent } of rings) {
    const place = placed([0, 0.035, 0], [-TAU / 4, 0, 0], [1, 0.8, 1]);
    builder.add(new RingGeometry(inner, outer, sides), place, plain(accentAt(palette, accent), 0.8));
  }
  times(rich ? 16 : 10, (index) => {
    const angle = rng.angle();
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
