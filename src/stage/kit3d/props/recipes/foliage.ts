// What plants are made of: lobes with their leaves, blossoms, grass, fronds and branches.
import { type BufferGeometry, type Color, OctahedronGeometry, type Vector3 } from 'three';
import { clamp01, smoothstep, TAU, times } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { colorMix, hexColor, shaded } from '../../geometry/colors';
import { flowerFan, grassBlade, leafBlade, leafCard } from '../mesh/leaves';
import type { Colourer } from '../mesh/mesh-builder';
import { curveTube, smoothSphere } from '../mesh/shapes';
import { around, catmullCurve, moved, placed, point, UP, unit } from '../mesh/space';
import { flatColour, foliageColour } from '../paint/plants';
import { addBall, type PropBuildContext, scatter, segCount } from './context';

/** An ellipsoid of foliage. */
export interface Lobe {
  centre: Vector3;
  /**
   * Half the extent along each axis. None may be 0, since `spotOn` divides by them.
   */
  radii: Vector3;
}

interface Branch {
  start: Vector3;
  /**
   * Must have length 1, because `length` is measured along it.
   */
  direction: Vector3;
  length: number;
  radius: number;
  /** How often it forks. */
  depth: number;
}

interface BranchHabit {
  /** Children at each fork. */
  n: number;
  /**
   * How strongly a random stray bends a child away from its parent's direction.
   */
  spread: number;
  /**
   * The pull toward the vertical, added before the direction is normalized. A negative value makes
   * the branches droop.
   */
  up: number;
  /**
   * The factor on the length at each fork, varied a little for each child.
   */
  decay: number;
  segs?: number;
  sides?: number;
  paint: Colourer;
  sway?: number;
  /**
   * Called with the end point of each branch that no longer forks.
   */
  atTip(tip: Vector3): void;
}

type Range = readonly [number, number];

/**
 * Keyed by the palette's id; other themes use 1. `blossoms` applies it to berries as well.
 */
const FLOWER_SCALE = { santa: 2.2, hollow: 1.6, canyon: 1.5, oasis: 1.6, autumn: 1.5 };
const FROSTED_GRASS = [0x7fa8a0, 0xe0f4f2].map(hexColor);

export function addLobe(
  context: PropBuildContext,
  { centre, radii }: Lobe,
  blob: BufferGeometry,
  yaw: number,
  leafSize: number,
): void {
  // The paint gets the lobe's own centre and half height, so its run from dark to light spans this
  // lobe.
  const paint = foliageColour(context.palette, centre.y, radii.y);
  context.builder.add(blob, placed(centre, [0, yaw, 0], radii.toArray()), paint, { sway: 0.8 });
  leafShell(context, { centre, radii }, 12, leafSize);
}

/**
 * `count` holds at full density and shrinks with its square: 12 leaves become 3 at a density of
 * 0.5.
 */
export function leafShell(
  context: PropBuildContext,
  lobe: Lobe,
  count: number,
  size: number,
  minUp = 0.2,
): void {
  const { builder, palette, rd } = context;
  scatter(context, count, () => {
    const { at, normal, rise } = spotOn(context, lobe, minUp - 0.3, 1);
    // A leaf too near the ground is dropped and not replaced, so a low lobe carries fewer.
    if (at.y < 0.04) return;
    // One factor for both ends of the leaf, so leaves differ from each other while their own
    // gradient stays.
    const brightness = rd.r(0.8, 1.2);
    const root = colorMix(palette.leafLo, palette.leafMid, smoothstep(0.1, 0.7, rise));
    const tip = colorMix(palette.leafMid, palette.leafHi, smoothstep(0.3, 1, rise) * rd.r(0.5, 1));
    if (rd() < 0.15) tip.lerp(palette.leafWarm, 0.6);
    leafCard(builder, {
      base: at,
      normal,
      angle: rd.angle(),
      size: size * rd.r(0.8, 1.25) * (palette.bigLeaf ? 1.5 : 1),
      colours: [root.multiplyScalar(0.9 * brightness), tip.multiplyScalar(brightness)],
      glow: palette.leafGlow * rise,
      sway: 1,
      folded: context.lod < 2,
    });
  });
}

export function blossoms(
  context: PropBuildContext,
  lobe: Lobe,
  count: number,
  type: 'flower' | 'berry',
  scale = 1,
): void {
  const { palette, rd } = context;
  const size = scale * (own(FLOWER_SCALE, palette.id) ?? 1);
  scatter(context, count, () => {
    // The reach of 1.04 lifts blossoms a little off the lobe, which would otherwise half bury
    // them.
    const { at, normal } = spotOn(context, lobe, 0.3, 1.04);
    if (at.y < 0.1) return;
    if (type === 'berry') addBerry(context, at, rd.r(0.022, 0.032) * size, 0.5);
    else addFlower(context, at, normal, 0.045 * size * rd.r(0.9, 1.4), rd.pick(palette.flowers));
  });
}

export function addFlower(
  { builder, palette, lod }: PropBuildContext,
  centre: Vector3,
  normal: Vector3,
  radius: number,
  petal: Color,
): void {
  const look = { petal, core: palette.flowerCore, glow: 0.6 * palette.flowerGlow };
  flowerFan(builder, { centre, normal, radius, ...look, petals: lod === 2 ? 4 : 5 });
}

export function addBerry(context: PropBuildContext, at: Vector3, size: number, sway: number): void {
  addBall(context, {
    at,
    size,
    paint: flatColour(context.palette.berry, context.palette.flowerGlow, 0.7),
    sway,
  });
}

export function grassRing(
  context: PropBuildContext,
  count: number,
  reach: Range,
  height: Range = [0.1, 0.26],
): void {
  const { builder, palette, rd } = context;
  const [root, tip] =
    palette.style === 'snow' ? FROSTED_GRASS : [shaded(palette.leafMid, 0.85), palette.leafHi];
  scatter(context, count, () => {
    const angle = rd.angle();
    // The foot sits slightly below the ground, so no gap shows under it. The blade leans roughly
    // outward, with a random stray.
    grassBlade(builder, {
      base: around(angle, rd.r(...reach), -0.005),
      direction: unit(Math.cos(angle) + rd.off(0.7), 0, Math.sin(angle) + rd.off(0.7)),
      height: rd.r(...height),
      width: rd.r(0.014, 0.026),
      lean: rd.r(0.04, 0.14),
      colours: [shaded(root, rd.r(0.8, 1.2)), tip],
      segments: context.lod === 2 ? 2 : 3,
    });
  });
}

export function frondRing(
  { builder, palette, rng }: PropBuildContext,
  ring: { count: number; radius: number; length: number; width: number; pitch: number },
): void {
  times(ring.count, (k) => {
    // Evenly spaced, then jittered: eight fronds stand 45 degrees apart before the small random
    // turn.
    const angle = (k / ring.count) * TAU + rng.off(0.12);
    leafBlade(builder, {
      base: around(angle, 0.3 * ring.radius, 0.01),
      direction: around(angle),
      length: ring.length * rng.r(0.85, 1.15),
      halfWidth: ring.width * rng.r(0.9, 1.15),
      pitch: ring.pitch + rng.off(0.15),
      droop: 0.12,
      colours: [palette.leafLo, colorMix(palette.leafHi, palette.leafMid, 0.35)],
      segments: 4,
      glow: 0.5 * palette.leafGlow,
    });
  });
}

/**
 * Adds one bent tube, then calls itself for the children until `depth` is 0. With `n` 3 and
 * `depth` 2, full density gives 1 + 3 + 9 = 13 tubes and 9 tips.
 */
export function growBranch(context: PropBuildContext, branch: Branch, habit: BranchHabit): void {
  const { builder, rng, d } = context;
  const { start, direction, length, radius, depth } = branch;
  const { segs = 5, sides = 5, sway = 0.5 } = habit;
  const end = moved(start, direction, length);
  // The middle point is pushed aside a little, which bends the branch while both its ends stay in
  // place.
  const knee = moved(start, direction, length / 2).add(
    point(rng.off(0.04), rng.r(-0.02, 0.04), rng.off(0.04)),
  );
  // Narrows to 0.3 of the radius, and the added 0.002 keeps the tip from closing. A radius of 0.1
  // ends at 0.032.
  const taper = (along: number) => radius * (1 - 0.7 * along) + 0.002;
  const tube = curveTube(
    catmullCurve([start, knee, end]),
    segCount(context, segs, 2),
    segCount(context, sides),
    taper,
  );
  builder.add(tube.geo, undefined, habit.paint, { sway });
  if (depth === 0) {
    habit.atTip(end);
    return;
  }
  // All children stay from a density of 0.8 up, and at least one below it. At 0.5, three become
  // two.
  const kept = Math.max(1, Math.round(habit.n * Math.min(1, 1.25 * d)));
  times(habit.n, (k) => {
    const stray = point(rng.off(1), rng.r(-0.3, 1), rng.off(1));
    if (k >= kept) return;
    const child = {
      start: end,
      direction: moved(direction, stray, 0.7 * habit.spread)
        .addScaledVector(UP, habit.up)
        .normalize(),
      length: length * habit.decay * rng.r(0.85, 1.1),
      radius: 0.62 * radius,
      depth: depth - 1,
    };
    growBranch(context, child, habit);
  });
}

/** The glowing ends of dead wood. */
export function emberBuds({ builder, palette, rng, lod }: PropBuildContext): BranchHabit['atTip'] {
  return (tip) => {
    const size = 0.8 * rng.r(0.022, 0.036);
    // One draw sets both the colour and the turn of the bud, so the two vary together.
    const warmth = 0.4 * rng();
    const bud = lod === 2 ? new OctahedronGeometry(1) : smoothSphere(0);
    // The shade of 0 keeps the underside as bright as the top, as suits something that glows.
    const paint = flatColour(colorMix(palette.cover, palette.leafWarm, warmth), 1, 0);
    builder.add(bud, placed(tip, [warmth, 3 * warmth, 0], size), paint, { flat: lod === 2, sway: 0.6 });
  };
}

/** A random place on a lobe, no lower than the direction `lowest`; `rise` runs from 0 below to 1 on top. */
export function spotOn({ rd }: PropBuildContext, { centre, radii }: Lobe, lowest: number, reach: number) {
  const direction = unit(rd.off(1), rd.r(lowest, 1), rd.off(1));
  // The clones matter, because `multiply` and `divide` change their vector and the direction is
  // used three times.
  return {
    at: moved(centre, direction.clone().multiply(radii), reach),
    normal: direction.clone().divide(radii).normalize(),
    rise: clamp01((direction.y + 1) / 2),
  };
}
