// Mushrooms: a bent stem, a lathed cap with gills and spots, and clusters in which they keep their distance.
import type { BufferGeometry, Matrix4, Vector3 } from 'three';
import { valueNoise3 } from '../../../../game/core/noise';
import { clamp01, smoothstep, TAU, times } from '../../../../game/core/numbers';
import type { Colourer } from '../mesh/mesh-builder';
import { lathe, sculpt, smoothSphere, widen } from '../mesh/shapes';
import { aimed, around, moved, placed, point } from '../mesh/space';
import type { PropPalette } from '../paint/palette';
import { flatColour } from '../paint/plants';
import { noiseAt } from '../paint/stone';
import { dropItem, type PropBuildContext, type Spot, scatter, segCount } from './context';
import { grassRing } from './foliage';

/** Cap radius and height, the exponents of its dome, and the stem. */
const MUSHROOM_SHAPES = {
  round: { R: 0.2, H: 0.17, p: 1, q: 0.9, stem: [0.2, 0.32], girth: 0.044 },
  flat: { R: 0.31, H: 0.08, p: 1, q: 0.7, stem: [0.15, 0.24], girth: 0.05 },
  tall: { R: 0.15, H: 0.28, p: 1.5, q: 1.1, stem: [0.34, 0.5], girth: 0.044 },
} as const;
const CLUSTER_SHAPES = ['round', 'flat', 'tall'] as const;
/**
 * Width factor and share of the height, from foot to top. The stem flares to 1.5 at the ground, is
 * thinnest at 0.8 of its height and widens again under the cap.
 */
const STEM_PROFILE = [
  [1.5, 0],
  [1.25, 0.08],
  [0.95, 0.25],
  [0.82, 0.55],
  [0.78, 0.8],
  [0.86, 1],
];
/**
 * Upper limit on the spots drawn for one mushroom, so a full cluster cannot hold up the loop.
 */
const SPOT_TRIES = 40;
const SWAY = { sway: 0.15 };

interface Mushroom {
  shape: keyof typeof MUSHROOM_SHAPES;
  size: number;
  x: number;
  z: number;
  lean: number;
  yaw: number;
}

/** Radius and height of a cap's outline, from its rim (0) to its top (1). */
type Dome = (share: number) => [number, number];

export function mushroom(context: PropBuildContext): void {
  mushroomCluster(context, { n: [6, 4, 5][context.variant % 3], v: context.variant });
  grassRing(context, 14, [0.2, 0.55], [0.05, 0.14]);
}

/**
 * The first mushroom is the largest and stands near the middle; the others are placed around it.
 * `scale` changes their size but not the radii `rMin` and `rMax`, so a caller that shrinks a
 * cluster and wants it tighter has to pass smaller radii as well.
 */
export function mushroomCluster(
  context: PropBuildContext,
  {
    v,
    n,
    scale = 1,
    rMin = 0.2,
    rMax = 0.45,
    x = 0,
    z = 0,
  }: Spot & { v: number; n: number; rMin?: number; rMax?: number },
): void {
  const { rng } = context;
  const leading = CLUSTER_SHAPES[v % 3];
  const taken: { at: Vector3; size: number }[] = [];
  times(n, (k) => {
    // The first mushroom sets the cluster's shape. Later ones turn round with a chance of 0.4,
    // unless the cluster is round anyway, in which case no number is drawn.
    const shape = k > 0 && leading !== 'round' && rng() < 0.4 ? 'round' : leading;
    const size = (k === 0 ? 1.15 : rng.r(0.55, 1)) * scale;
    const drawSpot = () => around(rng.angle(), k === 0 ? rng.r(0, 0.08) : rng.r(rMin, rMax));
    // The gap needed grows with both sizes: for sizes 1.15 and 0.8 the centres must be 1.95 * 0.16
    // = 0.312 apart.
    const crowded = (spot: Vector3) =>
      taken.some((other) => other.at.distanceTo(spot) < (other.size + size) * 0.16);
    let at = drawSpot();
    // Counting starts at 1 because the draw above was the first try. After the last try the spot
    // is kept even if it is crowded, so the mushroom count does not depend on the room left.
    for (let tries = 1; tries < SPOT_TRIES && crowded(at); tries++) at = drawSpot();
    // Spots are stored before `x` and `z` are added, which is enough for comparing them with each
    // other. A mushroom that is dropped below still holds its place.
    taken.push({ at, size });
    const pose = { lean: rng.off(0.35) * 0.5, yaw: rng.angle() };
    if (!dropItem(context, k, n)) mushroomProp(context, { shape, size, x: x + at.x, z: z + at.z, ...pose });
  });
}

/**
 * The stem is built first, then a cap frame is set on its bent tip, and both cap and spots are
 * placed through that frame.
 */
function mushroomProp(context: PropBuildContext, { shape, size, x, z, lean, yaw }: Mushroom): void {
  const { builder, palette, rng } = context;
  const { R, H, p, q, stem, girth } = MUSHROOM_SHAPES[shape];
  const stemHeight = size * rng.r(stem[0], stem[1]);
  const foot = placed([x, 0, z], [0, yaw, 0]);
  const stemShape = bentStem(context, size * girth * rng.r(0.9, 1.15), stemHeight, lean);
  builder.add(stemShape, foot, stemColour(palette), SWAY);

  const radius = R * size * rng.r(0.92, 1.1);
  const height = H * size * rng.r(0.92, 1.1);
  // A share of 1 gets radius 0 outright, because the computed cosine there is not exactly 0, and
  // past 1 it turns negative, which the power 1.5 of the tall shape would make NaN. Halfway up a
  // round cap of size 1, with no jitter, the radius is 0.2 * 0.707 = 0.141 and the height 0.012 +
  // 0.17 * 0.732 = 0.136.
  const dome: Dome = (share) => [
    share < 1 ? radius * Math.cos((share * Math.PI) / 2) ** p : 0,
    0.012 * size + height * Math.sin((share * Math.PI) / 2) ** q,
  ];
  // `bentStem` shifts the stem's top sideways by `lean * stemHeight`, so the cap must move by the
  // same amount. It sinks 0.02 of the size into the stem to hide the join and tips the way the
  // stem leans.
  const tipped = placed([lean * stemHeight, stemHeight - 0.02 * size, 0], [0, 0, -1.6 * lean]);
  // The clone matters: `multiply` changes its matrix in place, and `foot` has already been handed
  // to the builder.
  const onStem = foot.clone().multiply(tipped);
  builder.add(capShape(context, dome, size), onStem, capColour(palette, rng.i(0, 500)), SWAY);
  addSpots(context, dome, size, onStem);
}

function bentStem(context: PropBuildContext, radius: number, height: number, lean: number): BufferGeometry {
  const profile = STEM_PROFILE.map(([width, share]) => [width * radius, share * height] as const);
  const seed = context.rng.i(0, 500);
  return sculpt(lathe(profile, segCount(context, 9, 5)), (vertex) => {
    // Squaring the share keeps the foot nearly still. With a lean of 0.1 and a height of 0.3, the
    // top moves by 0.03 but the middle by just 0.0075.
    const share = vertex.y / height;
    // The noise is sampled before the bend is applied, so the bumps do not depend on the lean.
    widen(vertex, 1 + (valueNoise3(14 * vertex.x, 10 * vertex.y, 14 * vertex.z, seed) - 0.5) * 0.14);
    vertex.x += lean * height * share ** 2;
    return share;
  });
}

/**
 * The outline runs from the middle of the underside out to the rim and over the dome to the top,
 * where the radius of 0 closes it.
 */
function capShape(context: PropBuildContext, dome: Dome, size: number): BufferGeometry {
  const [radius] = dome(0);
  const rim = 1.03 * radius;
  // The underside starts at +0.03 of the size in the middle and drops to about -0.03 near the rim,
  // which makes it hollow. Two points at 1.03 of the radius form a blunt lip, and the dome then
  // starts at step 1, as step 0 would lie right beside that lip.
  const profile: (readonly [number, number])[] = [
    ...[0, 0.5, 0.92].map((out) => [0.95 * radius * out, size * (0.03 * (1 - out) - 0.035 * out)] as const),
    [rim, -0.012 * size],
    [rim, 0.012 * size],
    ...[1, 2, 3, 4, 5, 6].map((step) => dome(step / 6)),
  ];
  const seed = context.rng.i(0, 500);
  return sculpt(lathe(profile, segCount(context, 13, 7)), (vertex) => {
    const noise = valueNoise3(9 * vertex.x, 9 * vertex.y, 9 * vertex.z, seed) - 0.5;
    widen(vertex, 1 + 0.1 * noise);
    vertex.y += 0.012 * size * noise;
    // Distance from the axis, 0 in the middle and 1 at the rim. It is clamped because the noise
    // can push the rim outwards.
    return clamp01(Math.hypot(vertex.x, vertex.z) / rim);
  });
}

function addSpots(context: PropBuildContext, dome: Dome, size: number, cap: Matrix4): void {
  const { builder, palette, rd } = context;
  scatter(context, palette.style === 'snow' ? rd.i(0, 2) : rd.i(4, 9), () => {
    const share = rd.r(0.12, 0.82);
    const angle = rd.angle();
    const [radius, height] = dome(share);
    // A second point slightly further up the dome gives the slope. Going up, height grows and
    // radius shrinks, so both parts of the normal are positive and it points out and up. The share
    // stays at 0.833 or less, clear of the special case at 1.
    const [nextRadius, nextHeight] = dome(share + 0.013);
    const normal = around(angle, nextHeight - height, radius - nextRadius).normalize();
    const width = rd.r(0.017, 0.04) * size * (1 - 0.35 * share);
    // Each spot sinks a little into the cap, so its flattened ball shows no gap at the edge.
    const at = moved(around(angle, radius, height), normal, -0.004 * size);
    // The seat is first worked out in the cap's own frame; `premultiply` then carries it along
    // with the cap's tilt and the stem's bend.
    const seat = aimed(at, normal, point(width, 0.32 * width, width)).premultiply(cap);
    builder.add(smoothSphere(0), seat, flatColour(palette.spot, palette.mushGlow, 0.3), SWAY);
  });
}

/** In other themes only the spots glow. */
function fleshGlow({ id, mushGlow }: PropPalette): number {
  return id === 'hollow' || id === 'void' ? mushGlow : 0;
}

/**
 * The stem is darkest at the foot, at 0.62 of its colour, and reaches full brightness at 0.35. The
 * gill tint is also strongest at the foot and fades out towards the top.
 */
function stemColour(palette: PropPalette): Colourer {
  return ({ disp }, colour) => {
    colour.copy(palette.stem).multiplyScalar(0.62 + 0.38 * smoothstep(0, 0.35, disp));
    colour.lerp(palette.gill, (1 - disp) * 0.35);
    return 0.12 * fleshGlow(palette);
  };
}

function capColour(palette: PropPalette, seed: number): Colourer {
  return ({ p, n, disp, disp2 }, colour) => {
    // Faces that point clearly downwards count as gills and return early, so neither the blotches
    // nor the snow below reach them.
    if (n.y < -0.2) {
      // The sine runs through 60 periods as `disp2` goes from 0 to 1, which draws the gills as
      // stripes between 0.82 and 1 of the brightness.
      colour.copy(palette.gill).multiplyScalar(0.88 * (0.91 + 0.09 * Math.sin(60 * TAU * disp2)));
      colour.lerp(palette.stem, (1 - disp) * 0.45);
      return 0.35 * fleshGlow(palette) * disp;
    }
    const blotch = noiseAt(p, 5, seed);
    // `capB` comes in mainly through the noise, by up to 0.75, and by up to 0.2 more towards the
    // rim.
    const second = clamp01(0.75 * smoothstep(0.25, 0.85, blotch) + 0.2 * smoothstep(0.75, 1, disp));
    colour.lerpColors(palette.capA, palette.capB, second).multiplyScalar(0.82 + 0.3 * clamp01(n.y));
    if (palette.style === 'snow')
      colour.lerp(palette.snow, smoothstep(0.45, 0.75, n.y) * (0.55 + 0.45 * blotch));
    // The glow is confined to the outer fifth of the cap and rises to the rim.
    return 0.75 * fleshGlow(palette) * smoothstep(0.8, 1, disp);
  };
}
