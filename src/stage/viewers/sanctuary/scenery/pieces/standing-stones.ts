// Stones that reach up or float: slate, obelisks, and rocks over a storm. Also drifts of snow.
import { type Color, ConeGeometry, CylinderGeometry } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Colourer, SurfacePoint } from '../../../../kit3d/props/mesh/mesh-builder';
import { smoothSphere } from '../../../../kit3d/props/mesh/shapes';
import { placed, point, UPRIGHT, unit } from '../../../../kit3d/props/mesh/space';
import { accentAt, blend, crystalOf, type PieceContext, plain, tone, unevenness, upward } from './context';
import { crystalShard } from './crystals';
import { clumpDetail, onCircle } from './growth';
import { smallRock } from './rocks';

/**
 * `angle` and `distance` place the foot, and angles are in radians. `width` is the radius at the
 * foot, not the full breadth.
 */
interface Slab {
  angle: number;
  distance: number;
  height: number;
  width: number;
  tilt: number;
}

/** Slabs around a spire, with lightning in their cracks. */
function slate(context: PieceContext): void {
  const { rng } = context;
  smallRock(context, { x: 0, z: 0, size: 0.55, flatness: 0.45 });
  smallRock(context, { x: 0.6, z: 0.3, size: 0.28, flatness: 0.6 });
  slateSlab(context, { angle: 0, distance: 0, height: 2.5, width: 0.3, tilt: 0.05 });
  // Dividing by 5 and skipping 0 leaves the side at bearing 0 open. The jitter of 0.4 is less than
  // the step of 1.26, so slabs keep their order, and at 1.9 or less they stay below the spire's
  // 2.5.
  times(4, (index) => {
    slateSlab(context, {
      angle: ((index + 1) / 5) * TAU + rng() * 0.4,
      distance: 0.3 + rng() * 0.25,
      height: 0.9 + rng(),
      width: 0.18 + rng() * 0.08,
      tilt: 0.18 + rng() * 0.2,
    });
  });
  const tip = { length: 0.55, radius: 0.1, colours: crystalOf('storm'), glow: 1 };
  crystalShard(context, point(0, 2.42, 0), point(0, 1, 0), tip);
}

function slateSlab({ builder, rng, palette }: PieceContext, slab: Slab): void {
  const { angle, distance, height, width, tilt } = slab;
  const phase = rng() * 9;
  const [, spark, bright] = crystalOf('storm');
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  // Moved up by half its height so that the foot is at the origin; the tilt then turns the slab
  // about its foot and doesn't lift it off the ground. The 0.55 in the scale below flattens the
  // four-sided column into a slab.
  const shape = new CylinderGeometry(0.16 * width, width, height, 4, 3).translate(0, height / 2, 0);
  const place = placed([distance * cos, 0, distance * sin], [sin * tilt, angle, -cos * tilt], [1, 1, 0.55]);
  builder.add(
    shape,
    place,
    ({ p, n }, colour) => {
      const share = clamp01((p.y - 0.05) / height);
      // The sine crosses zero about every 0.57 of height, and within 0.07 of zero counts as a
      // crack, a band some 0.025 high. The x term slants the cracks, `phase` shifts them from slab
      // to slab, and the first test keeps them out of the foot.
      if (share > 0.15 && Math.abs(Math.sin(1.1 * (5 * p.y + 1.5 * p.x + phase))) < 0.07) {
        blend(colour, spark, bright, share);
        return 0.95;
      }
      // The light is painted in: a face towards -x gets a factor of 1.475 and one towards +x only
      // 1.025. `addShaft` favours the same side.
      blend(colour, palette.rock[1], palette.rock[0], 0.6 * share)
        .multiplyScalar(0.8 + 0.75 * clamp01(0.4 * n.y - 0.3 * n.x + 0.6))
        .multiplyScalar((0.7 + 0.35 * share) * unevenness(p, 6));
      return 0;
    },
    { flat: true },
  );
}

/**
 * `foot` and `top` are radii. `base` is the height of the plinth, whose two slabs of 0.14 end at
 * 0.28, so it has to change with them.
 */
const SHAFT = { foot: 0.34, top: 0.2, height: 2.3, base: 0.28, cap: 0.45 };

/** A pillar with glowing bands among its fallen like, and crystals over its tip. */
function obelisk(context: PieceContext): void {
  const { builder, rng, palette } = context;
  for (const [top, foot, y, turn] of [
    [0.8, 0.9, 0.07, 0],
    [0.58, 0.68, 0.21, 0.4],
  ]) {
    const slab = new CylinderGeometry(top, foot, 0.14, 8);
    builder.add(slab, placed([0, y, 0], [0, turn, 0]), plinthPaint(context, 0.3), { flat: true });
  }
  addShaft(context, { x: 0, z: 0, scale: 1, tilt: 0, towards: 0 });
  addShaft(context, { x: 0.62, z: 0.2, scale: 0.36, tilt: 0.28, towards: 0.4 });
  // Both small shafts lean roughly away from the pillar, by 16 and 20 degrees.
  addShaft(context, { x: -0.55, z: -0.25, scale: 0.28, tilt: 0.35, towards: 3.4 });
  for (const share of [0.3, 0.52, 0.74]) {
    // The shaft's own radius at this height plus 0.014, at share 0.3 that is 0.298 + 0.014 =
    // 0.312, so the band stands just clear of the stone. It needs the shaft's four sides and
    // eighth of a turn too, or the corners would cut through.
    const radius = SHAFT.foot + (SHAFT.top - SHAFT.foot) * share + 0.014;
    const band = new CylinderGeometry(radius, radius, 0.06, 4, 1, true);
    const place = placed([0, SHAFT.base + SHAFT.height * share, 0], [0, TAU / 8, 0]);
    builder.add(band, place, plain(accentAt(palette, 0), 1), { flat: true });
  }
  const shard = { length: 0.3, radius: 0.07, colours: crystalOf('void'), glow: 1, sway: 1.5 };
  times(3, (index) => {
    const [x, , z] = onCircle(2.1 * index + rng(), 0.3);
    // The sum 2.58 is the shaft's base plus its height, written out, so it doesn't follow a change
    // to `SHAFT`. The lowest shard starts at 3.13, over the cap's tip at 3.03.
    crystalShard(context, point(x, 2.58 + 0.55 + rng() * 0.4, z), point(0, 1, 0), shard);
  });
  times(4, (index) => {
    const angle = (index / 4) * TAU + rng();
    const [x, z] = [0.95 * Math.cos(angle), 0.85 * Math.sin(angle)];
    // From 0.15 up, these stay over the size at which `smallRock` gives a stone its facets.
    smallRock(context, { x, z, size: 0.15 + rng() * 0.1, flatness: 0.7 });
  });
}

/** Dressed stone, for the flat slabs under a pillar or a rod. */
export function plinthPaint({ palette }: PieceContext, share: number): Colourer {
  return ({ p, n }, colour) => {
    // `n.y` isn't clamped here, so undersides go darker than walls: 1.05 on top, 0.75 on the sides
    // and 0.45 beneath.
    blend(colour, palette.rock[0], palette.rock[1], share).multiplyScalar(
      (0.75 + 0.3 * n.y) * unevenness(p, 6),
    );
    return 0;
  };
}

/**
 * `towards` is the bearing that the top leans to, and `scale` shrinks the shaft and its cap alike.
 */
interface Shaft {
  x: number;
  z: number;
  scale: number;
  tilt: number;
  towards: number;
}

function addShaft({ builder, palette }: PieceContext, { x, z, scale, tilt, towards }: Shaft): void {
  const height = SHAFT.height * scale;
  const [rx, rz] = [Math.sin(towards) * tilt, -Math.cos(towards) * tilt];
  // The lean turns about the foot, and the shaft and cap inside share it. Smaller shafts stand
  // lower: a scale of 0.36 gives 0.28 * 0.54, about 0.15, close to the top of the lower slab at
  // 0.14.
  builder.within(placed([x, SHAFT.base * Math.min(1, scale * 1.5), z], [rx, 0, rz]), () => {
    const shaft = new CylinderGeometry(SHAFT.top * scale, SHAFT.foot * scale, height, 4, 2, true);
    builder.add(
      shaft,
      placed([0, height / 2, 0], [0, TAU / 8, 0]),
      ({ p, n }, colour) => {
        const share = clamp01(p.y / height);
        blend(colour, palette.rock[0], palette.rock[1], 0.35 + 0.3 * share)
          .multiplyScalar(0.85 + 0.7 * clamp01(0.3 * n.y - 0.3 * n.x + 0.6))
          .multiplyScalar((0.7 + 0.35 * share) * unevenness(p, 6));
        return 0;
      },
      { flat: true },
    );
    // Same radius, sides and turn as the shaft's top, so the edges run on into the point. Shaft
    // and cap are both open where they meet, and a mismatch would let one see inside.
    const cap = new ConeGeometry(SHAFT.top * scale, SHAFT.cap * scale, 4, 1, true);
    const place = placed([0, height + (SHAFT.cap * scale) / 2, 0], [0, TAU / 8, 0]);
    builder.add(
      cap,
      place,
      ({ n }, colour) => {
        colour.copy(palette.rock[0]).multiplyScalar(0.8 + 0.4 * clamp01(n.y));
        return 0;
      },
      { flat: true },
    );
  });
}

/**
 * Before `FLOAT_SCALE`, which enlarges heights and distances as well as the stones.
 */
const FLOATING = [
  { x: 0, y: 0.95, z: 0, size: 0.58 },
  { x: -0.72, y: 1.55, z: 0.2, size: 0.28 },
  { x: 0.66, y: 0.7, z: -0.32, size: 0.24 },
];
const FLOAT_SCALE = 1.3;

/** Torn out of the ground, with roots of rock beneath and storm crystals on top. */
function floatRock(context: PieceContext): void {
  const { builder, rng, palette } = context;
  builder.within(placed([0, 0, 0], UPRIGHT, FLOAT_SCALE), () => {
    for (const rock of FLOATING) {
      smallRock(context, { ...rock, flatness: 0.7, cap: palette.leaf[1] });
      hangingRoot(context, rock);
    }
    times(3, (index) => {
      const angle = 2.1 * index + rng();
      const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
      // Only the first rock, which is centred on x = 0 and z = 0, carries crystals. They lean
      // outwards by about 24 degrees.
      crystalShard(context, point(0.22 * cos, 1.31, 0.22 * sin), unit(0.45 * cos, 1, 0.45 * sin), {
        length: 0.35 + rng() * 0.2,
        radius: 0.07,
        colours: crystalOf('storm'),
        glow: 0.95,
      });
    });
  });
}

function hangingRoot({ builder, rng, palette }: PieceContext, { x, y, z, size }: (typeof FLOATING)[0]): void {
  // The limit keeps the tip 0.1 above the ground. The largest rock always meets it, as 0.58 * 1.7
  // = 0.986 is more than 0.85; the other two are short enough to keep their random length.
  const height = Math.min(size * (1.7 + rng() * 0.4), y - 0.1);
  // Turned over to point down. Its wide end is placed at the rock's centre, where the stone hides
  // the rim.
  const cone = new ConeGeometry(0.92 * size, height, 10, 3, true).rotateX(Math.PI);
  builder.add(cone, placed([x, y - height / 2, z], [0, rng() * 3, 0]), ({ p, n }, colour) => {
    if (fbm3(7 * p.x, 5 * p.y, 7 * p.z, 12, 2) > 0.68) {
      colour.copy(accentAt(palette, 1));
      return 0.9;
    }
    const below = clamp01((y - p.y) / height);
    blend(colour, palette.rock[0], palette.rock[1], 0.8 * below);
    colour.multiplyScalar(0.6 + 0.3 * (1 - below) + 0.2 * upward(n));
    return 0;
  });
}

/** Noon is warm here: snow has to be bluer than it should look. */
const SNOW = { light: tone(0xc4e2ff), shade: tone(0x5f93e0), shine: 0.12 };
/** The first is the one that the wind has carved. */
const DRIFTS = [
  { x: 0, z: 0, size: 1.12, height: 0.66, crest: 0.75 },
  { x: 0.6, z: 0.36, size: 0.62, height: 0.42, crest: 0.5 },
  { x: -0.6, z: 0.3, size: 0.6, height: 0.4, crest: 0.4 },
];
/** What the snow has buried all but the top of. */
const BURIED_FIR = { x: -0.42, z: -0.12, tiers: 3, width: 0.3, foot: 0.22, rise: 0.24 };

/**
 * Stands in for `palette.rock`, so it needs two shades in the same order.
 */
const ICED_STONE = [tone(0x7c9cd0), tone(0x3c5c9c)];

function snowPaint({ p, n }: SurfacePoint, colour: Color): number {
  const ripple = 0.12 * Math.sin(16 * p.y + 5 * p.x + 3 * fbm3(3 * p.x, 3 * p.y, 3 * p.z, 4, 2));
  // On level snow the sum is at most -0.03 and clamps to 0, so ripples show only on slopes: at
  // `n.y` = 0.5 the share of shade swings between 0.305 and 0.545.
  blend(colour, SNOW.light, SNOW.shade, clamp01(1 - 1.15 * n.y + ripple));
  return SNOW.shine * upward(n);
}

/** A wave of snow with a sharp crest, and the top of a fir that it has swallowed. */
function snowDrift(context: PieceContext): void {
  const { builder, palette } = context;
  for (const { x, z, size, height, crest } of DRIFTS) {
    const wave = deform(smoothSphere(clumpDetail(context)), (vertex) => {
      // The order matters. Scaling first makes `y / size` at most 0.62, flattening next gives a
      // level underside, and the lean then leaves that underside in place. It grows faster than
      // the height, which pulls the crest over: with a crest of 0.75 the top moves by about 0.52.
      vertex.multiplyScalar(0.62 * size);
      vertex.y = Math.max(0, vertex.y);
      vertex.x += crest * (vertex.y / size) * (0.5 + vertex.y / size);
    });
    // The sphere's normals no longer fit the bent shape, and `snowPaint` takes its shade from
    // them.
    wave.computeVertexNormals();
    builder.add(wave, placed([x, 0, z], UPRIGHT, [1, height, 0.9]), snowPaint);
  }
  const { tiers, width, foot, rise } = BURIED_FIR;
  times(tiers, (tier) => {
    const radius = width * (1 - 0.24 * tier);
    const branches = new ConeGeometry(radius, 1.7 * rise, 9);
    // A cone is 1.7 rises high and centred, so the 0.85 puts its base at `foot` plus whole rises:
    // 0.22, 0.46 and 0.7. Each tier reaches 0.7 of a rise into the next. Turning by `tier` radians
    // keeps their nine sides from lining up.
    const place = placed([BURIED_FIR.x, foot + (tier + 0.85) * rise, BURIED_FIR.z], [0.06, tier, -0.12]);
    builder.add(branches, place, (at, colour) => {
      const { x, y, z } = at.p;
      if (tier === tiers - 1 || fbm3(7 * x, 3 * y, 7 * z, 6, 1) > 0.56) return snowPaint(at, colour);
      colour.copy(palette.leaf[0]).lerp(palette.leaf[1], upward(at.n));
      return 0;
    });
  });
}

/** A stone that ice has closed around: dark where it still shows, and hung with icicles. */
function frozenBoulder(context: PieceContext): void {
  const { builder, rng, theme, palette } = context;
  const [deep, middle, tip] = crystalOf(theme);
  // A copy, so that the shared palette keeps its own rock colours for other pieces. Builder and
  // rng are still the same objects.
  const dark = { ...context, palette: { ...palette, rock: ICED_STONE } };
  smallRock(dark, { x: 0, z: 0, size: 0.56, flatness: 0.9 });
  const cap = deform(smoothSphere(clumpDetail(context)), (vertex) => {
    // Five waves around the cap: its lower limit runs between -0.5 and 0.1, so the snow hangs down
    // in tongues. Scaled by 0.3 and set at 0.52, the edge ends up between 0.37 and 0.55.
    const drip = 0.3 * Math.sin(5 * Math.atan2(vertex.z, vertex.x));
    vertex.y = Math.max(drip - 0.2, vertex.y);
  });
  cap.computeVertexNormals();
  builder.add(cap, placed([0.02, 0.52, -0.14], UPRIGHT, [0.46, 0.3, 0.36]), snowPaint);
  times(9, (index) => {
    const angle = (index / 9) * TAU + 0.3 * rng();
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const lean = 0.5 + 0.3 * rng();
    // `lean` is measured from upright, 0.5 to 0.8 radians, so the shards start on the ground
    // around the stone and point up and away from it.
    const direction = unit(cos * Math.sin(lean), Math.cos(lean), sin * Math.sin(lean));
    const size = { length: 0.36 + 0.3 * rng(), radius: 0.1 + 0.05 * rng() };
    const base = point(0.5 * cos, 0, 0.5 * sin);
    crystalShard(context, base, direction, { ...size, colours: [deep, middle, tip], glow: 0.3 });
  });
}

export const STANDING_STONES = { slate, obelisk, floatRock, snowDrift, frozenBoulder };
