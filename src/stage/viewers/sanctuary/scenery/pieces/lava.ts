// What burns: lava pools and rivers, basalt and the volcano.
import { CircleGeometry, CylinderGeometry, RingGeometry, SphereGeometry, type Vector3 } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, lerp, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Colourer, Corner } from '../../../../kit3d/props/mesh/mesh-builder';
import { lathe, widen } from '../../../../kit3d/props/mesh/shapes';
import { moved, placed, point, UP, unit } from '../../../../kit3d/props/mesh/space';
import { BRIGHT_LAVA, blend, DARK_LAVA, HOT_LAVA, type PieceContext, raw, tone, upward } from './context';
import { smallRock } from './rocks';

/**
 * An ellipse lying level: `radius` is its half width along x, and `radius * depth` its half width
 * along z.
 */
interface Disc {
  radius: number;
  sides: number;
  height: number;
  /** Its depth as a share of its width. */
  depth: number;
}

const CRUST = raw(0.16, 0.07, 0.06);
const WHITE_HOT = tone(0xffe9a0);
const SCORCHED = tone(0x7a5a48);
/**
 * Flat shapes in three.js face +z. A quarter turn back around x makes them face up; the opposite
 * sign would turn them to the ground.
 */
const LYING = -Math.PI / 2;

/** A plain glow that fades to its rim, under what stands in it. */
export function lavaDisc({ builder }: PieceContext, { radius, sides, height, depth }: Disc): void {
  // The squash is on y because the shape is scaled before it is laid down, when its depth still
  // runs along its own y.
  const place = placed([0, height, 0], [LYING, 0, 0], [1, depth, 1]);
  builder.add(new CircleGeometry(radius, sides), place, ({ p }, colour) => {
    // Dividing z by the depth undoes the squash, so the fade follows the ellipse. With radius 0.7
    // and depth 0.8 the rim at z = 0.56 counts as 0.7 and comes out fully dark.
    blend(colour, DARK_LAVA, HOT_LAVA, clamp01(1 - Math.hypot(p.x, p.z / depth) / radius));
    return 0.7;
  });
}

/** Molten in the middle, with plates of crust that thicken towards the bank. */
function lavaPaint(radius: number): Colourer {
  return ({ p }, colour) => {
    const out = Math.hypot(p.x, p.z) / radius;
    if (fbm3(5 * p.x, 0, 5 * p.z, 21, 2) > 0.6 + 0.2 * out) {
      blend(colour, CRUST, DARK_LAVA, 0.1);
      return 0.15;
    }
    // Purely hot up to 0.15 of the radius and fully dark from 0.92 on. The next line adds the
    // brightest tone, about half of it in the middle and none beyond 0.55.
    blend(colour, HOT_LAVA, DARK_LAVA, clamp01(1.3 * out - 0.2));
    colour.lerp(BRIGHT_LAVA, 0.9 * clamp01(0.55 - out));
    return 0.5;
  };
}

/** Rocks beside lava are lit from below. */
function hotFoot(below: number) {
  // `below` is a height in the piece, compared with the painted point itself. For a stone of size
  // 0.2 in the pool the limit is 0.09.
  return ({ p }: { p: Vector3 }): number => (p.y < below ? 0.6 : 0);
}

function lavaPool(context: PieceContext): void {
  const { builder, rng } = context;
  const radius = 0.86;
  // A ring without a hole, chosen for its five bands: they give the paint points between middle
  // and rim, which a CircleGeometry lacks.
  const disc = new RingGeometry(0, radius, 22, 5);
  builder.add(disc, placed([0, 0.05, 0], [LYING, 0, 0], [1, 0.78, 1]), lavaPaint(radius));
  times(14, (index) => {
    const angle = (index / 14) * TAU + rng() * 0.2;
    const size = 0.15 + rng() * 0.12;
    // Just outside the pool, whose half widths are 0.86 and 0.67: the stones stand on an ellipse
    // of about 0.95 by 0.77.
    const [x, z] = [1.1 * radius * Math.cos(angle), 0.9 * radius * Math.sin(angle)];
    smallRock(context, { x, z, size, flatness: 0.7, glow: hotFoot(0.45 * size) });
  });
  times(3, () => {
    const angle = rng.angle();
    const distance = rng() * 0.45;
    // The upper half of a sphere. Its open underside rests at 0.05, the level of the pool, so it
    // can't be seen.
    const bubble = new SphereGeometry(0.1, 8, 4, 0, TAU, 0, Math.PI / 2);
    const at = point(distance * Math.cos(angle), 0.05, 0.7 * distance * Math.sin(angle));
    const place = placed(at, [0, 0, 0], [1, 0.7, 1]);
    builder.add(bubble, place, (_, colour) => {
      blend(colour, HOT_LAVA, WHITE_HOT, 0.5);
      return 0.7;
    });
  });
}

const RIVER_PARTS = 9;

function lavaRiver(context: PieceContext): void {
  const { builder, rng } = context;
  const phase = rng() * 3;
  // Depends on nothing but `index` and the one `phase` drawn beforehand. Asking twice for a
  // station gives the same point, so the middle line runs on unbroken from part to part. Drawing
  // from `rng` in here would tear it.
  const station = (index: number) => {
    const share = index / RIVER_PARTS;
    const at = point((share - 0.5) * 2, 0.05, 0.3 * Math.sin(5 * share + phase));
    // Narrow at both ends, 0.1, and nearly 0.2 halfway.
    return { at, width: 0.1 + 0.1 * Math.sin(Math.PI * share) };
  };
  times(RIVER_PARTS, (index) => {
    const [near, far] = [station(index), station(index + 1)];
    const run = far.at.clone().sub(near.at);
    // At right angles to the run on level ground: (a, 0, b) becomes (-b, 0, a).
    const aside = unit(-run.z, 0, run.x);
    // The share of bright lava goes 0.55, 0.45, 0.35 and starts again, so the surface varies in
    // bands of three parts.
    const molten = HOT_LAVA.clone().lerp(BRIGHT_LAVA, 0.55 - (0.3 * (index % 3)) / 3);
    const middle = (from: typeof near, glow: number): Corner => ({ at: from.at, colour: molten, glow });
    const bank = (from: typeof near, side: number, glow: number): Corner => ({
      at: moved(from.at, aside, side * from.width),
      colour: DARK_LAVA,
      glow,
    });
    // Two triangles on each side of the middle line. Each carries its own corners, so the glow may
    // differ at a point they share; this first one is duller than the other three.
    builder.triF(bank(near, -1, 0.4), middle(near, 0.7), middle(far, 0.7), UP);
    builder.triF(bank(near, -1, 0.6), middle(far, 1), bank(far, -1, 0.6), UP);
    builder.triF(middle(near, 1), bank(near, 1, 0.6), bank(far, 1, 0.6), UP);
    builder.triF(middle(near, 1), bank(far, 1, 0.6), middle(far, 1), UP);
    for (const side of [-1, 1]) {
      // About four in five places get a stone. A place left out uses one draw, a filled one two.
      if (rng() >= 0.8) continue;
      const { x, z } = moved(near.at, aside, side * (near.width + 0.08));
      smallRock(context, { x, z, size: 0.1 + rng() * 0.09, flatness: 0.7, glow: hotFoot(0.07) });
    }
  });
}

const COLUMN_RADIUS = 0.27;

/** Columns like organ pipes, the tallest in the middle. */
function basalt(context: PieceContext): void {
  const { rng, theme } = context;
  if (theme === 'ember') lavaDisc(context, { radius: 0.98, sides: 10, height: 0.02, depth: 1 });
  // The middle column has to come first: its position in the list is the `index` that basaltColumn
  // paints by. The inner ring follows as 1 to 6, the outer as 7 to 10.
  const spots = [{ x: 0, z: 0, height: 1.95 }];
  const ring = (count: number, distance: number, turn: number, height: () => number) => {
    times(count, (index) => {
      const angle = (index / count) * TAU + turn;
      spots.push({ x: Math.cos(angle) * distance, z: Math.sin(angle) * distance, height: height() });
    });
  };
  // Up to 1.6 here and up to 0.85 in the outer ring, so neither overtops the 1.95 in the middle.
  ring(6, 1.78 * COLUMN_RADIUS, 0.3, () => 0.7 + rng() * 0.9);
  ring(4, 3.4 * COLUMN_RADIUS, 1, () => 0.3 + rng() * 0.55);
  spots.forEach((spot, index) => {
    basaltColumn(context, spot, index);
  });
}

function basaltColumn(
  { builder, rng, palette, theme }: PieceContext,
  { x, z, height }: { x: number; z: number; height: number },
  index: number,
): void {
  const [slantX, slantZ] = [(rng() - 0.5) * 1.6, (rng() - 0.5) * 1.6];
  const brightness = 0.85 + rng() * 0.3;
  const column = new CylinderGeometry(0.93 * COLUMN_RADIUS, 0.97 * COLUMN_RADIUS, height, 6);
  deform(column, (vertex) => {
    // The column is still centred on its origin, so its corners lie at plus and minus half its
    // height. Only the upper ones pass this test: the top is cut at a slant while the foot stays
    // level.
    if (vertex.y > 0.4 * height) vertex.y += 0.5 * (vertex.x * slantX + vertex.z * slantZ);
  });
  const paint: Colourer = ({ p, n }, colour) => {
    // `index` serves as the seed, which gives each column a grain of its own.
    const grain = fbm3(4 * p.x, 3 * p.y, 4 * p.z, index, 2);
    blend(colour, palette.rock[0], palette.rock[1], 0.15 + 0.35 * grain)
      .multiplyScalar(0.9 + 0.55 * clamp01(n.y))
      .multiplyScalar(brightness * (0.8 + 0.2 * clamp01(p.y / 0.5)));
    if (theme !== 'ember') return 0;
    // Picks columns 1, 5 and 9, two of the inner ring and one of the outer. The normal separates
    // tops from sides: the steepest slant still leaves a top at about 0.87.
    if (index % 4 === 1 && n.y > 0.7) {
      colour.copy(HOT_LAVA);
      return 0.9;
    }
    // 1 at the ground, 0.5 at a height of 0.17 and nothing from 0.34 up.
    const heat = clamp01(1 - p.y / 0.34);
    colour.lerp(DARK_LAVA, 0.85 * heat);
    return 0.9 * heat;
  };
  builder.add(column, placed([x, height / 2, z]), paint, { flat: true });
}

/** Radius and height from the foot to the rim, then down into the crater. */
const VOLCANO = [
  [1.08, 0],
  [0.96, 0.22],
  [0.74, 0.62],
  [0.5, 1],
  [0.34, 1.25],
  [0.26, 1.34],
  [0.2, 1.24],
  [0.1, 1.14],
  [0, 1.13],
] as const;
/**
 * The number of entries in VOLCANO up to and including the rim at 1.34. It must change with the
 * table, or slopeRadius would search into the crater or stop short of the rim.
 */
const SLOPE_POINTS = 6;

function volcano(context: PieceContext): void {
  const { builder, rng, palette } = context;
  const seed = rng.i(0, 99);
  const cone = deform(lathe(VOLCANO, 18), (vertex) => {
    // Four ridges around the cone. The factor must be whole, or the surface would split where
    // `atan2` jumps from π to -π. Close to the ground the ridges are left out.
    const ridge = vertex.y > 0.05 ? 0.16 * Math.sin(4 * Math.atan2(vertex.z, vertex.x) + seed) : 0;
    const rough = 0.1 * (fbm3(2 * vertex.x, 2 * vertex.y, 2 * vertex.z, seed, 2) - 0.5);
    widen(vertex, 1 + ridge + rough);
  });
  builder.add(cone, undefined, ({ p, n }, colour) => {
    // The crater is tested before the cracks, since both can apply between 1.1 and 1.2 and the
    // first to return wins.
    if (p.y > 1.1 && Math.hypot(p.x, p.z) < 0.27) {
      blend(colour, HOT_LAVA, WHITE_HOT, 0.4);
      return 0.7;
    }
    const crack = fbm3(2.6 * Math.atan2(p.z, p.x), 2 * p.y, 3, seed, 2);
    if (crack > 0.66 && p.y > 0.25 && p.y < 1.2) {
      blend(colour, DARK_LAVA, HOT_LAVA, clamp01(p.y - 0.4));
      return 0.8;
    }
    blend(colour, palette.rock[1], palette.rock[0], clamp01(0.8 * p.y))
      .lerp(SCORCHED, 0.5 * clamp01(1.4 * n.y - 0.4))
      .multiplyScalar(0.7 + 0.5 * upward(n));
    return 0;
  });
  // The starts lie at least 1.4 radians apart, so the streams stay separate for all their
  // wandering.
  times(3, (index) => {
    lavaFlow(context, 2.1 * index + rng() * 0.6, index);
  });
  times(6, (index) => {
    const angle = (index / 6) * TAU + rng();
    const size = 0.16 + rng() * 0.1;
    smallRock(context, {
      x: Math.cos(angle),
      z: 0.9 * Math.sin(angle),
      size,
      // Glowing specks on the flanks; faces turned well upwards stay dark.
      glow: ({ p, n }) => (n.y < 0.4 && fbm3(6 * p.x, 6 * p.y, 6 * p.z, 14, 2) > 0.62 ? 0.6 : 0),
    });
  });
}

const FLOW = { parts: 6, top: 1.3, bottom: 0.08 };

/** A ribbon that wanders down the slope. */
function lavaFlow({ builder }: PieceContext, direction: number, index: number): void {
  // The same `part` and `side` give the same corner each time, so one strip ends exactly where the
  // next begins.
  const edge = (part: number, side: number): Corner => {
    const share = part / FLOW.parts;
    const angle = direction + 0.18 * Math.sin((5 * part) / 6 + index);
    const height = lerp(FLOW.top, FLOW.bottom, share);
    // A little outside the profile, so that the ribbon lies on the slope instead of within it.
    const out = slopeRadius(height) * 1.02 + 0.02;
    // Half the ribbon's width, from 0.07 at the top to 0.046 at the bottom. `side` is -1 or 1 and
    // picks the edge.
    const width = side * (0.07 - 0.004 * part);
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const at = point(cos * out - sin * width, height, sin * out + cos * width);
    return { at, colour: HOT_LAVA.clone().lerp(DARK_LAVA, share), glow: 0.7 };
  };
  const outward = unit(Math.cos(direction), 0.8, Math.sin(direction));
  times(FLOW.parts, (part) => {
    builder.triF(edge(part, -1), edge(part, 1), edge(part + 1, -1), outward);
    builder.triF(edge(part, 1), edge(part + 1, 1), edge(part + 1, -1), outward);
  });
}

/**
 * Finds the first point of the profile at or above `height` and interpolates from the one before
 * it. For 0.08 that is between 0 and 0.22, a share of 0.36 and a radius of about 1.04. At or below
 * the ground both points are the same, `|| 1` prevents a division by zero and the result is 1.08.
 * Above the rim the search stops at the last slope point and gives 0.26.
 */
function slopeRadius(height: number): number {
  const above = VOLCANO.findIndex(([, level], index) => level >= height || index === SLOPE_POINTS - 1);
  const [upper, lower] = [VOLCANO[above], VOLCANO[Math.max(0, above - 1)]];
  const share = clamp01((height - lower[1]) / (upper[1] - lower[1] || 1));
  return lerp(lower[0], upper[0], share);
}

export const LAVA = { lavaPool, lavaRiver, basalt, volcano };
