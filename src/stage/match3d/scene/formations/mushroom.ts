// The mushroom style: a dark mossy mound that carries giant glowing mushrooms.
import { CircleGeometry, LatheGeometry, SphereGeometry, Vector2 } from 'three';
import { smoothstep, TAU } from '../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  deform,
  fbmNoise3,
  type GroundPoint,
  type HeightRule,
  noiseAt,
  pointAround,
  scalePoly,
  shaded,
  signedDistance,
  vnoise3,
} from '../../../kit3d/geometry';
import type { Finish, ShapeBuilder, Workbench } from './workbench';

/**
 * Lays a low mound over the outline, scatters large mushrooms on it and tries to add small ones
 * beside them. A mushroom is built from the ground up: one set of random proportions is drawn
 * first, then roots, stem, cap, gills and spots read it. The cap comes before gills and spots
 * because they take their place and shape from it. Shapes are bent in the mushroom's own space,
 * while colour and glow rules get placed coordinates and so subtract its position again. The
 * height of the tallest large mushroom goes back to the caller.
 */
const CAP_COLORS = [0x7b3fd8, 0x6a46dc, 0x8a46d8, 0x6a4fe0];
const CAP_RIM_COLORS = [0x33c9e8, 0x4dd8ee, 0x3fb8ff];
const SPOT_COLORS = [0xa8f6ff, 0xffa8f2, 0xd8ff9a];
const GILL_RIBS = 52;
/** Radius in stem radii, height in mushroom heights. */
const SKIRT_PROFILE = [
  [2.2, -0.21],
  [2.5, -0.17],
  [1.9, -0.07],
  [1.05, 0],
];
const ROOT_ROCK = { detail: 1, amp: 0.3, squash: 0.85, floorY: -0.2, cuts: 3 };
const ROOT_FINISH: Finish = {
  color: (x, y, z, normalY) =>
    colorMix(colorMix(0x3c3a52, 0x5a5870, noiseAt(0.2, x, y, z)), 0x3f7a52, normalY > 0.6 ? 0.5 : 0.1),
  crease: 40,
  glow: 0.1,
};

export interface MushroomPlan {
  at: GroundPoint;
  /**
   * Height at which the stem starts.
   */
  base: number;
  radius: number;
  height: number;
  lite: boolean;
}

interface Growth extends MushroomPlan {
  stemRadius: number;
  /**
   * Shifts the noise so that mushrooms differ. Cap and spots must share it, or the spots would
   * miss the cap's lumps.
   */
  noiseOffset: number;
  /** How far the stem's top bends toward +x. */
  lean: number;
}

interface Cap {
  at: GroundPoint;
  lift: number;
  height: number;
  /**
   * How far the dome's rim hangs below where a plain half sphere would end.
   */
  droop: number;
}

export const mushroomShape: ShapeBuilder = (bench, obstacle) => {
  const outline = bench.wobble(obstacle, 8);
  const offset = bench.between(0, 60);
  // Zero at the outline and 5 or more from 14 units inside it. The mound and the large mushrooms
  // both use this rule, so the stems meet the ground they stand on.
  const heightAt: HeightRule = (x, z, depth) =>
    smoothstep(0, 14, depth) * (5 + 7 * fbmNoise3(0.06 * x + offset, 1, 0.06 * z, 3));
  bench.mound(outline, {
    step: bench.byDetail(9, 12),
    maxVerts: bench.byDetail(4500, 2000),
    fn: heightAt,
    col: (x, y, z) => colorMix(0x23305a, 0x2c6a7a, vnoise3(0.08 * x, 0.1 * y, 0.08 * z)),
    glow: (x, _y, z) => (vnoise3(0.35 * x, 5, 0.35 * z) > 0.8 ? 0.6 : 0),
  });

  let top = 0;
  for (const site of bench.scatter(scalePoly(outline, 1.04), 26, 88, bench.byDetail(9, 6), 0.8)) {
    const size = bench.between(0.72, 1.34);
    const giant = {
      height: site.r * bench.between(0.9, 1.8) * size + 22,
      base: heightAt(site.x, site.y, Math.max(0, site.d)) - 1,
      radius: Math.min(0.98 * site.r * size, site.d + 6),
      at: bench.near(site, 0.15 * Math.min(site.r, site.d)),
      lite: bench.lite,
    };
    top = Math.max(top, buildMushroom(bench, giant));
    for (let attempt = 0; attempt < bench.byDetail(2, 1); attempt++) {
      if (!bench.chance(0.7)) continue;
      const at = pointAround(site, bench.angle(), site.r * bench.between(0.72, 1.22));
      const radius = bench.between(8, 20);
      // Distances are positive inside the outline, so a small mushroom needs its stem at least 0.6
      // of its radius within; otherwise this try is dropped, not repeated.
      if (signedDistance(at.x, at.y, outline) <= 0.6 * radius) continue;
      // Small mushrooms use the cheap form at any level of detail, and their height isn't counted.
      buildMushroom(bench, { at, base: 2, radius, height: radius * bench.between(1.2, 2) + 8, lite: true });
    }
  }
  return top;
};

/** Returns the top of the cap. */
export function buildMushroom(bench: Workbench, plan: MushroomPlan): number {
  const growth: Growth = {
    ...plan,
    stemRadius: plan.radius * bench.between(0.2, 0.28),
    noiseOffset: bench.between(0, 50),
    lean: bench.plusMinus(0.125 * plan.radius),
  };
  buildRoots(bench, growth);
  buildStem(bench, growth);
  const cap = buildCap(bench, growth);
  buildGills(bench, growth, cap);
  buildSpots(bench, growth, cap);
  return cap.lift + cap.height;
}

function buildRoots(bench: Workbench, { at, base, radius, lite }: Growth): void {
  const count = lite ? 3 : 5;
  for (let root = 0; root < count; root++) {
    const spot = pointAround(
      at,
      (TAU * root) / count + bench.between(0, 0.5),
      radius * bench.between(0.2, 0.32),
    );
    const size = radius * bench.between(0.13, 0.2);
    bench.bake(
      bench.rock(ROOT_ROCK),
      {
        at: spot,
        lift: base - 1,
        yaw: bench.between(0, 6),
        scale: [size, size * bench.between(0.7, 1.1), size],
      },
      ROOT_FINISH,
    );
  }
}

function buildStem(
  bench: Workbench,
  { at, base, height, lite, stemRadius, noiseOffset, lean }: Growth,
): void {
  const rings = lite ? 8 : 12;
  const profile = Array.from({ length: rings + 1 }, (_, ring) => {
    const rise = ring / rings;
    // Without the ripple, the girth goes from 1.7 stem radii at the foot to 0.78 at the top, with
    // the flare gone soon after the foot.
    const girth = 1 + 0.7 * (1 - rise) ** 3.2 - 0.22 * rise + 0.07 * Math.sin(9 * rise + noiseOffset);
    return new Vector2(stemRadius * girth, rise * height);
  });
  const stem = deform(new LatheGeometry(profile, lite ? 10 : 14), (point) => {
    const bulge = 1 + 0.2 * (vnoise3(0.2 * point.x + noiseOffset, 0.07 * point.y, 0.2 * point.z) - 0.5);
    // The square keeps the foot in place and bends the stem more the higher it gets, up to the
    // full lean on which the cap is centred.
    point.set(bulge * point.x + lean * (point.y / height) ** 2, point.y, bulge * point.z);
  });
  const tone = colorMix(0xb7b3f0, 0x86a8ea, bench.rng());
  const color: ColorRule = (x, y, z) => {
    // Noise that changes fast around the stem and slowly along it gives upright fibres.
    const fibre = vnoise3(5 * Math.atan2(z - at.y, x - at.x), 0.04 * y, 4) - 0.5;
    return shaded(tone, 0.72 + (0.34 * (y - base)) / height + 0.12 * fibre);
  };
  bench.bake(stem, { at, lift: base }, { color, crease: 70 });

  const skirt = SKIRT_PROFILE.map(([reach, drop]) => new Vector2(reach * stemRadius, drop * height));
  bench.bake(
    new LatheGeometry(skirt, lite ? 10 : 16),
    { at: { x: at.x + 0.64 * lean, y: at.y }, lift: base + 0.8 * height },
    { color: 0xd9d2f6, crease: 60 },
  );
}

function buildCap(bench: Workbench, growth: Growth): Cap {
  const { radius, lite, noiseOffset } = growth;
  const topColor = bench.pick(CAP_COLORS);
  const rimColor = bench.pick(CAP_RIM_COLORS);
  const height = radius * bench.between(0.42, 0.7);
  // A whole number from 11 to 14, so that the wavy rim closes where the angle wraps round.
  const lobes = 11 + Math.floor(bench.between(0, 4));
  const droop = height * bench.between(0.25, 0.6);
  const cap = {
    at: { x: growth.at.x + growth.lean, y: growth.at.y },
    lift: growth.base + 0.96 * growth.height,
    height,
    droop,
  };

  const dome = deform(
    new SphereGeometry(1, lite ? 14 : 24, lite ? 6 : 9, 0, TAU, 0, Math.PI / 2),
    (point) => {
      const out = Math.hypot(point.x, point.z);
      const lump = fbmNoise3(1.6 * point.x + noiseOffset, 1.6 * point.y, 1.6 * point.z, 3) - 0.5;
      const spread =
        radius * (1 + 0.07 * Math.sin(lobes * Math.atan2(point.z, point.x)) * out ** 6 + 0.1 * lump);
      // The high power leaves the crown alone and bends the rim: halfway out the droop is 1/32 of
      // its full amount.
      point.set(point.x * spread, point.y * height * (1 + 0.28 * lump) - droop * out ** 5, point.z * spread);
    },
  );
  const outward = (x: number, z: number) => Math.hypot(x - cap.at.x, z - cap.at.y) / radius;
  const color: ColorRule = (x, y, z, normalY) => {
    const rim = 0.9 * smoothstep(0.55, 1.02, outward(x, z)) + 0.25 * (1 - Math.max(0, normalY));
    return colorMix(topColor, rimColor, rim).multiplyScalar(0.8 + 0.34 * noiseAt(0.09, x, y, z));
  };
  // The cap serves as its own placement, and the gills use it too, so both share one centre and
  // lift.
  bench.bake(dome, cap, { color, crease: 85, glow: (x, _y, z) => 0.35 * smoothstep(0.9, 1, outward(x, z)) });
  return cap;
}

function buildGills(bench: Workbench, { radius, lite }: Growth, cap: Cap): void {
  const reach = 0.97 * radius;
  const rib = (x: number, z: number) => Math.cos(GILL_RIBS * Math.atan2(z, x));
  // Turned to face downward, since the gills are seen from below.
  const gills = deform(new CircleGeometry(reach, lite ? 20 : 56).rotateX(Math.PI / 2), (point) => {
    const out = Math.hypot(point.x, point.z) / reach;
    point.y = 0.12 * cap.height * out ** 2 + 1.6 * rib(point.x, point.z) * out + cap.droop * out ** 5;
  });
  const color: ColorRule = (x, _y, z) =>
    colorMix(0x3a1f6a, 0xe08af0, 0.55 + 0.2 * rib(x - cap.at.x, z - cap.at.y));
  bench.bake(gills, cap, { color, crease: 35, glow: 0.3 });
}

function buildSpots(bench: Workbench, { radius, lite, noiseOffset }: Growth, cap: Cap): void {
  const count = (lite ? 4 : 7) + Math.floor(bench.between(0, 3));
  for (let spot = 0; spot < count; spot++) {
    const angle = bench.angle();
    // The square root spreads the spots evenly over the area instead of crowding them at the
    // crown; 0.82 keeps them off the rim.
    const out = 0.82 * Math.sqrt(bench.rng());
    const size = radius * bench.between(0.045, 0.12);
    const lump =
      fbmNoise3(1.6 * out * Math.cos(angle) + noiseOffset, 0, 1.6 * out * Math.sin(angle), 3) - 0.5;
    // Repeats the dome's height formula, so any change there is needed here as well.
    const surface = Math.sqrt(1 - out ** 2) * cap.height * (1 + 0.28 * lump) - cap.droop * out ** 5;
    bench.bake(
      new SphereGeometry(1, 6, 4),
      {
        at: pointAround(cap.at, angle, out * radius),
        lift: cap.lift + surface - 0.15 * size,
        scale: [size, 0.5 * size, size],
      },
      { color: bench.pick(SPOT_COLORS), crease: 80, glow: 1 },
    );
  }
}
