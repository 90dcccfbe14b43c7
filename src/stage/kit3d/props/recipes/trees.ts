// Trees and bushes. The palette decides first (bare, palm or leafy), then the variant.
import type { Curve, Vector3 } from 'three';
import { fbm3 } from '../../../../game/core/noise';
import { TAU, times } from '../../../../game/core/numbers';
import { leafBlade } from '../mesh/leaves';
import type { Colourer } from '../mesh/mesh-builder';
import { curveTube, lathe, noisyBlob, sculpt, widen } from '../mesh/shapes';
import { around, catmullCurve, moved, placed, point, UP } from '../mesh/space';
import { barkColour, flatColour, foliageColour } from '../paint/plants';
import {
  addBall,
  detailLevel,
  dropItem,
  type PropBuildContext,
  type Spot,
  scatter,
  segCount,
  standAt,
} from './context';
import { addLobe, blossoms, emberBuds, grassRing, growBranch, type Lobe, leafShell, spotOn } from './foliage';
import { addRock } from './stones';

/**
 * What addTrunk hands to the crown builders: the curve lets limbs start part way up, top anchors
 * the crown, and paint gives limbs the same bark.
 */
interface Trunk {
  curve: Curve<Vector3>;
  top: Vector3;
  /**
   * The nominal radius from TRUNKS, before taper and root flare. A palm's tube uses its own 0.05
   * instead.
   */
  radius: number;
  seed: number;
  paint: Colourer;
}

/**
 * These values are also the row numbers of TRUNKS, so the constants and that table must keep the
 * same order.
 */
const ROUND = 0;
const CONIFER = 1;
const SPREADING = 2;
const TRUNKS = [
  { h: 0.55, radius: 0.08, bend: 0.06 },
  { h: 0.5, radius: 0.055, bend: 0.03 },
  { h: 0.78, radius: 0.065, bend: 0.14 },
];
/** Share of the lean, and height: of a palm as it is, of other trees as a share of the trunk's. */
const PALM_LINE = [
  [0.4, 0.5],
  [1.3, 0.9],
  [2, 1.15],
];
/**
 * Both line tables need three rows, because addTrunk takes the third as the top of the tree. The
 * final 1, 1 puts that top at the full lean and height.
 */
const TRUNK_LINE = [
  [0.25, 0.35],
  [0.7, 0.7],
  [1, 1],
];
/**
 * Pairs of radius share and height, run from the underside's centre out to the rim and up to the
 * tip. Both ends have radius 0, which closes the lathed shape. The dip from 0.18 to 0.1656 cuts a
 * small ledge into the side. Heights don't scale with the radius.
 */
const CONIFER_TIER = [
  [0, 0],
  [1, 0],
  [0.97, 0.03],
  [0.55, 0.18],
  [0.5, 0.1656],
  [0.22, 0.288],
  [0, 0.36],
];
/**
 * Rows are picked by v % 3. The height is a factor on each lobe's own size, not a measure in scene
 * units, and stems counts for dead palettes only.
 */
const BUSHES = [
  { lobes: 8, spread: 0.3, height: 0.8, plump: 1, leaf: 1, bears: 'flower', count: 22, stems: 7 },
  { lobes: 6, spread: 0.2, height: 1.3, plump: 0.95, leaf: 0.85, bears: 'berry', count: 14, stems: 5 },
  { lobes: 10, spread: 0.4, height: 0.55, plump: 1, leaf: 1, bears: 'flower', count: 26, stems: 9 },
] as const;

/**
 * Plants the trunk first because each crown hangs from it. A dead palette wins over bigLeaf, and
 * the form chooses the crown only when neither is set. The v must be a whole number from 0 up, as
 * a negative remainder has no row in TRUNKS.
 */
export function treeProp(context: PropBuildContext, options: Spot & { v: number }): void {
  const form = options.v % 3;
  standAt(context, options, () => {
    const trunk = addTrunk(context, form);
    if (context.palette.dead) bareCrown(context, trunk, form);
    else if (context.palette.bigLeaf) palmCrown(context, trunk.top);
    else if (form === CONIFER) coniferTiers(context, trunk);
    else leafyCrown(context, form === ROUND ? roundLobes(context, trunk) : spreadingLobes(context, trunk));
  });
}

export function bushProp(
  context: PropBuildContext,
  options: Spot & { v: number; tall?: number; grass?: boolean },
): void {
  const { tall = 1, grass = true } = options;
  const form = BUSHES[options.v % 3];
  standAt(context, options, () => {
    if (context.palette.dead) {
      bareBush(context, form.stems);
      return;
    }
    leafyBush(context, form, tall);
    // The grass starts just inside the lobes' spread, so it hides the foot of the bush: a spread
    // of 0.3 gives a ring from 0.27 to 0.5.
    if (grass) grassRing(context, 22, [0.9 * form.spread, form.spread + 0.2]);
  });
}

function addTrunk(context: PropBuildContext, form: number): Trunk {
  const { builder, palette, rng } = context;
  const { h, radius, bend } = TRUNKS[form];
  const seed = rng.i(0, 999);
  // One lean is drawn and shared by all points of the line, so the trunk bends one way instead of
  // wobbling.
  const [leanX, leanZ] = [rng.off(1) * bend, rng.off(1) * bend];
  const palm = palette.bigLeaf;
  // Palm heights are used as they stand, so h from TRUNKS doesn't count and the top is at 1.15.
  // Other trees scale: with h 0.55 the points lie at about 0.19, 0.39 and 0.55.
  const line = (palm ? PALM_LINE : TRUNK_LINE).map(([lean, y]) =>
    point(lean * leanX, palm ? y : y * h, lean * leanZ),
  );
  // Starting below zero buries the open end of the tube.
  const curve = catmullCurve([[0, -0.03, 0], ...line]);
  const tube = curveTube(curve, segCount(context, 12, 5), segCount(context, 8, 5), (along, round) => {
    if (palm) return 0.05 * (1 - 0.25 * along) * (1 + 0.1 * Math.sin(40 * along));
    // Gives six root ridges. Three whole turns of the sine meet where the tube closes; a factor
    // such as 3.2 would leave a seam. The flare reaches 1 + 1.2 * 1.35 = 2.62 times the radius at
    // the foot and has nearly gone a third of the way up.
    const buttress = 0.45 + 0.9 * Math.abs(Math.sin(3 * TAU * round + seed));
    return radius * (1 - 0.5 * along) * (1 + 1.2 * Math.exp(-11 * along) * buttress);
  });
  const paint = barkColour(palette, seed);
  builder.add(tube.geo, undefined, paint, { sway: 0.35 });
  return { curve, top: line[2], radius, seed, paint };
}

function bareCrown(context: PropBuildContext, { curve, top, radius, paint }: Trunk, form: number): void {
  const { rng } = context;
  const habit = {
    n: form === CONIFER ? 2 : rng.i(2, 3),
    ...(form === SPREADING ? { spread: 1, up: 0.05 } : { spread: 0.8, up: 0.32 }),
    decay: 0.72,
    paint,
    atTip: emberBuds(context),
  };
  if (form === CONIFER) {
    times(6, (k) => {
      // Six twigs climb from 0.35 to 0.9 of the trunk. The cap at 1 matters once there are more,
      // since a seventh would ask for 1.01, past the curve's end.
      const start = curve.getPointAt(Math.min(0.35 + 0.11 * k, 1));
      // Steps of 2.4 radians, close to the golden angle, keep twigs from growing right above one
      // another.
      const direction = around(2.4 * k + 0.6 * rng(), 1, 0.15).normalize();
      growBranch(context, { start, direction, length: 0.2 - 0.012 * k, radius: 0.02, depth: 1 }, habit);
    });
    growBranch(context, { start: top, direction: UP, length: 0.35, radius: 0.03, depth: 1 }, habit);
    return;
  }
  const limbs = form === SPREADING ? 2 : 3;
  times(limbs, (k) => {
    const direction = around((k / limbs) * TAU + 0.8 * rng(), 0.9, 0.6).normalize();
    // Starts a little inside the trunk so no gap opens at the joint.
    const start = moved(top, UP, -0.05);
    growBranch(context, { start, direction, length: 0.3, radius: 0.55 * radius, depth: 2 }, habit);
  });
}

function palmCrown(context: PropBuildContext, top: Vector3): void {
  const { builder, palette, rng } = context;
  const fronds = rng.i(8, 10);
  times(fronds, (k) =>
    leafBlade(builder, {
      base: moved(top, UP, 0.02),
      direction: around((k / fronds) * TAU + rng.off(0.2)),
      length: rng.r(0.5, 0.7),
      halfWidth: 0.11,
      pitch: rng.r(0.9, 1.3),
      droop: rng.r(0.5, 1),
      colours: [palette.leafLo, palette.leafHi],
      segments: segCount(context, 5),
      glow: palette.leafGlow,
    }),
  );
  const paint = flatColour(palette.capA, 0, 0.6);
  times(3, () =>
    addBall(context, { at: around(rng.angle(), 0.04, -0.05).add(top), size: 0.045, paint, sway: 0.3 }),
  );
}

function roundLobes(context: PropBuildContext, trunk: Trunk): Lobe[] {
  const { rng } = context;
  const lobes = [{ centre: moved(trunk.top, UP, 0.3), radii: point(0.36, 0.3, 0.36) }];
  // The draw counts the central lobe above, hence the minus one.
  times(rng.i(5, 8) - 1, () => {
    const centre = around(rng.angle(), rng.r(0.2, 0.36)).add(trunk.top);
    const size = rng.r(0.2, 0.3);
    lobes.push({ centre: moved(centre, UP, rng.r(0.12, 0.5)), radii: point(size, 0.82 * size, size) });
  });
  times(rng.i(1, 3), () => {
    const start = trunk.curve.getPointAt(rng.r(0.55, 0.8));
    const end = around(rng.angle(), 0.26, 0.2).add(start);
    addLimb(context, trunk, [start, end], { arch: 0.04, detail: 5, radius: 0.022, taper: 0.6 });
  });
  return lobes;
}

function spreadingLobes(context: PropBuildContext, trunk: Trunk): Lobe[] {
  const { rng } = context;
  // Both limbs leave from below the top and go opposite ways, half a turn apart. Their ends carry
  // a flat lobe each, between a wide middle lobe and a small upper one.
  const fork = moved(trunk.top, UP, -0.12);
  const ends = [0, 1].map((k) => around(k * Math.PI + rng.off(0.5), 0.34, 0.16).add(fork));
  for (const end of ends)
    addLimb(context, trunk, [fork, end], { arch: 0.07, detail: 6, radius: 0.034, taper: 0.55 });
  return [
    { centre: moved(trunk.top, UP, 0.22), radii: point(0.5, 0.17, 0.46) },
    ...ends.map((end) => ({ centre: moved(end, UP, 0.1), radii: point(0.32, 0.13, 0.3) })),
    { centre: point(rng.off(0.12), 0.36, rng.off(0.12)).add(trunk.top), radii: point(0.3, 0.12, 0.3) },
  ];
}

function addLimb(
  context: PropBuildContext,
  trunk: Trunk,
  [start, end]: [Vector3, Vector3],
  { arch, detail, radius, taper }: { arch: number; detail: number; radius: number; taper: number },
): void {
  // lerp writes into the vector it is called on, so the clone protects start, which both spreading
  // limbs share as their fork.
  const curve = catmullCurve([start, moved(start.clone().lerp(end, 0.5), UP, arch), end]);
  const thickness = (along: number) => radius * (1 - taper * along);
  const tube = curveTube(curve, segCount(context, detail, 2), segCount(context, detail), thickness);
  context.builder.add(tube.geo, undefined, trunk.paint, { sway: 0.4 });
}

function leafyCrown(context: PropBuildContext, lobes: readonly Lobe[]): void {
  const { palette, rng, rd } = context;
  lobes.forEach((lobe, k) => {
    const blob = noisyBlob(rng, detailLevel(context, 3));
    const yaw = rng.angle();
    // The blob and yaw are drawn before this exit, so a dropped lobe uses up the same rng draws as
    // a kept one and the lobes after it don't change shape.
    if (dropItem(context, k, lobes.length)) return;
    addLobe(context, lobe, blob, yaw, 0.1);
    scatter(context, palette.id === 'hollow' ? 4 : 0, () => {
      const { at } = spotOn(context, lobe, -0.2, 1.07);
      addBall(context, { at, size: rd.r(0.014, 0.026), paint: flatColour(palette.spot, 1, 0), sway: 0.8 });
    });
  });
}

function coniferTiers(context: PropBuildContext, { top, seed }: Trunk): void {
  const { builder, palette, rng } = context;
  times(5, (k) => {
    const radius = 0.36 * (1 - 0.17 * k) * rng.r(0.95, 1.05);
    // For a top at 0.5 the tiers start at 0.325, 0.525 and so on up to 1.125. Each is about 0.36
    // high, so it overlaps the next by some 0.16 and hides the gap.
    const foot = point(top.x, 0.65 * top.y + 0.2 * k, top.z);
    const profile = CONIFER_TIER.map(([share, y]) => [share * radius, y] as const);
    const tier = sculpt(lathe(profile, segCount(context, 12, 6)), (vertex) => {
      const noise = fbm3(3 * vertex.x + 7 * k, 3 * vertex.y, 3 * vertex.z, seed, 2);
      widen(vertex, 1 + (noise - 0.5) * 0.35);
      vertex.y += (noise - 0.5) * 0.04;
      return noise;
    });
    // 0.144 and 0.252 here, like 0.108 and 0.162 for the skirt, are fixed fractions of the 0.36
    // tier height, so change them together with CONIFER_TIER.
    const paint = foliageColour(palette, foot.y + 0.144, 0.252);
    builder.add(tier, placed(foot, [0, rng.angle(), 0]), paint, { sway: 0.7 });
    const skirt = { centre: moved(foot, UP, 0.108), radii: point(0.62 * radius, 0.162, 0.62 * radius) };
    leafShell(context, skirt, 8 - k, 0.07, 0.1);
  });
}

function bareBush(context: PropBuildContext, stems: number): void {
  const { palette, rng } = context;
  const paint = barkColour(palette, rng.i(0, 999));
  const shape = { n: 2, spread: 0.9, up: 0.25, decay: 0.7, segs: 4, sides: 4 };
  const habit = { ...shape, paint, sway: 0.8, atTip: emberBuds(context) };
  times(stems, (k) => {
    const angle = (k / stems) * TAU + 0.6 * rng();
    const start = around(angle, rng.r(0, 0.1));
    const direction = around(angle, 0.85, 0.55).normalize();
    growBranch(context, { start, direction, length: rng.r(0.22, 0.32), radius: 0.026, depth: 2 }, habit);
  });
  addRock(context, { sx: 1.1, sy: 0.5, cuts: 4, size: 0.18, detail: 2, y: -0.02 });
}

function leafyBush(context: PropBuildContext, form: (typeof BUSHES)[number], tall: number): void {
  const { rng, rd } = context;
  // Lobe 0 sits in the middle, a fifth larger and slightly raised; the others fall between 0.55
  // and 1 of the spread.
  const lobes = Array.from({ length: form.lobes }, (_, k): Lobe => {
    const centre = around(rng.angle(), k === 0 ? 0 : rng.r(0.55, 1) * form.spread);
    const size = rng.r(0.17, 0.26) * (k === 0 ? 1.2 : 1) * form.plump;
    const height = size * form.height * tall;
    // Centring at 0.72 of the height sinks the lobe's underside into the ground. A height of 0.2
    // puts the centre at 0.144 and the bottom at -0.056.
    return { centre: centre.setY(0.72 * height + (k === 0 ? 0.04 : 0)), radii: point(size, height, size) };
  });
  const kept: Lobe[] = [];
  lobes.forEach((lobe, k) => {
    const blob = noisyBlob(rng, detailLevel(context, 2), 0.26, 1.6);
    const yaw = rng.angle();
    if (dropItem(context, k, lobes.length)) return;
    addLobe(context, lobe, blob, yaw, 0.11 * form.leaf);
    kept.push(lobe);
  });
  // Picks from kept, not lobes, so no blossom floats where a lobe was dropped.
  scatter(context, form.count, () => blossoms(context, rd.pick(kept), 1, form.bears));
}
