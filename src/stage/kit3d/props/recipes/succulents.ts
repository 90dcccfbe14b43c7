// Cacti, agaves and corals.
import type { Color, Vector3 } from 'three';
import { clamp01, smoothstep, TAU, times } from '../../../../game/core/numbers';
import { colorMix, hexColor, shaded } from '../../geometry/colors';
import { flowerFan, leafBlade, type Thorn, thornSpike } from '../mesh/leaves';
import type { Colourer } from '../mesh/mesh-builder';
import { curveTube, lathe, noisyBlob, sculpt, widen } from '../mesh/shapes';
import { around, catmullCurve, moved, placed, point, UP } from '../mesh/space';
import { barkColour, flatColour, succulentColour } from '../paint/plants';
import {
  addBall,
  detailLevel,
  type PropBuildContext,
  type Spot,
  scatter,
  segCount,
  standAt,
} from './context';
import { growBranch } from './foliage';
import { addRock, scatterPebbles } from './stones';

/**
 * `pricklyPear` plans the pads as plain data first, since a new pad needs its parent's centre,
 * radius and yaw; `addPad` builds the meshes afterwards.
 */
interface Pad {
  centre: Vector3;
  radius: number;
  yaw: number;
  tilt: number;
}

const SPINE = hexColor(0xfff3d0);
/**
 * Width and height in units of the barrel's size. The last height, 1.65, is repeated in `barrels`,
 * so the two must change together.
 */
const BARREL_PROFILE = [
  [0.7, 0],
  [1, 0.5],
  [0.95, 1.1],
  [0.55, 1.55],
  [0, 1.65],
];
/**
 * From the outer, lowest ring to the inner one: fewer, shorter and narrower leaves with a smaller
 * pitch.
 */
const AGAVE_TIERS = [
  { leaves: 11, pitch: 1.15, length: 0.42, halfWidth: 0.075, droop: 0.2 },
  { leaves: 8, pitch: 0.8, length: 0.38, halfWidth: 0.065, droop: 0.25 },
  { leaves: 5, pitch: 0.4, length: 0.3, halfWidth: 0.055, droop: 0.1 },
];
const CORALS = [
  { n: 6, kelp: 2 },
  { n: 4, kelp: 4 },
  { n: 8, kelp: 1 },
];

export function cactusProp(context: PropBuildContext, options: Spot & { v: number }): void {
  standAt(context, options, () => {
    // The kind comes from `options.v`, not from the context's variant, so another recipe can
    // choose which cactus it gets.
    [saguaro, pricklyPear, barrels][options.v % 3](context);
    scatterPebbles(context, 5, [0.12, 0.3], [0.03, 0.06]);
  });
}

export function agave(context: PropBuildContext): void {
  const { rng } = context;
  const form = context.variant % 3;
  times(3, () => {
    const at = around(rng.angle(), 0.42, -0.01);
    addRock(context, { ...at, sx: 1.2, sy: 0.6, size: rng.r(0.1, 0.17), detail: 2, cuts: 3 });
  });
  // Form 2 has a flowering stalk, and form 1 gets a second rosette at half scale beside the first.
  agaveRosette(context, { spike: form === 2 });
  scatterPebbles(context, 5, [0.3, 0.5], [0.025, 0.06]);
  if (form === 1) agaveRosette(context, { x: 0.3, z: 0.18, scale: 0.5 });
}

export function agaveRosette(context: PropBuildContext, options: Spot & { spike?: boolean }): void {
  const { builder, palette, rng } = context;
  standAt(context, options, () => {
    AGAVE_TIERS.forEach((tier, level) => {
      // Leaves are spread evenly round the ring, and each tier is turned 0.4 further so that its
      // leaves do not start in line with those below. `...tier` comes first so that the varied
      // length and pitch replace the tier's own values.
      times(tier.leaves, (k) =>
        leafBlade(builder, {
          ...tier,
          base: point(0, 0.03 + 0.03 * level, 0),
          direction: around((k / tier.leaves) * TAU + 0.4 * level + rng.off(0.12)),
          length: tier.length * rng.r(0.9, 1.1),
          pitch: tier.pitch + rng.off(0.1),
          colours: [palette.succLo, palette.succHi],
          segments: segCount(context, 4, 2),
          sway: 0.5,
        }),
      );
    });
    // The stalk is built inside `standAt`, so it shares the rosette's place and scale.
    if (options.spike) floweringStalk(context);
  });
}

export function coral(context: PropBuildContext): void {
  addRock(context, { sx: 1.2, sy: 0.5, size: 0.3, detail: 3, cuts: 4 });
  coralCluster(context, CORALS[context.variant % 3]);
  scatterPebbles(context, 5, [0.35, 0.6], [0.03, 0.06]);
}

export function coralCluster(context: PropBuildContext, options: Spot & { n: number; kelp?: number }): void {
  const { builder, palette, rng } = context;
  standAt(context, options, () => {
    // The first stem rises from the middle and the others from a ring around it. All lean slightly
    // outwards, 0.3 sideways to 1 up, and the colours repeat once the palette runs out.
    times(options.n, (k) => {
      const angle = (k / options.n) * TAU + rng();
      const start = around(angle, k === 0 ? 0 : rng.r(0.1, 0.28));
      coralStem(context, start, around(angle, 0.3, 1).normalize(), palette.coral[k % palette.coral.length]);
    });
    // Without `kelp` no blades are made. A blade points about 1 radian away from its own position
    // angle, so it does not lean straight outwards.
    times(options.kelp ?? 0, () => {
      const angle = rng.angle();
      leafBlade(builder, {
        base: around(angle, rng.r(0.15, 0.4)),
        direction: around(angle + 1),
        length: rng.r(0.5, 0.8),
        halfWidth: 0.05,
        pitch: rng.r(0.15, 0.35),
        droop: 0.1,
        colours: [palette.leafLo, palette.leafHi],
        segments: segCount(context, 6),
      });
    });
  });
}

function saguaro(context: PropBuildContext): void {
  const { palette, rng, rd } = context;
  const height = rng.r(0.95, 1.2);
  // The trunk starts a little below the ground so that its open end is hidden.
  const trunk = [point(0, -0.02, 0), point(0.01, 0.5 * height, 0), point(0, height, 0.01)];
  ribbedBody(context, trunk, { radius: 0.085, ribs: 6, sway: 0.3, spines: 22 });
  const arms = rng.i(2, 3);
  times(arms, (k) => {
    const angle = (k / arms) * TAU + rng();
    const start = height * rng.r(0.3, 0.5);
    const reach = rng.r(0.22, 0.32);
    // An arm starts 0.05 from the axis, inside the trunk's radius of 0.085, which hides the join.
    // It runs outwards and then up: the last two points have the same reach, and the final height
    // of at least 0.25 stays above the 0.12 of the bend.
    const arm = [
      around(angle, 0.05, start),
      around(angle, 0.8 * reach, start + 0.03),
      around(angle, reach, start + 0.12),
      around(angle, reach, start + rng.r(0.25, 0.45)),
    ];
    ribbedBody(context, arm, { radius: 0.055, ribs: 5, sway: 0.35, spines: 8 });
  });
  scatter(context, 2, () =>
    crownFlower(context, point(rd.off(0.03), height + 0.01, rd.off(0.03)), rd.pick(palette.flowers)),
  );
}

function ribbedBody(
  context: PropBuildContext,
  line: readonly Vector3[],
  { radius, ribs, sway, spines }: { radius: number; ribs: number; sway: number; spines: number },
): void {
  const { builder, palette, rd } = context;
  // The fifth power leaves the body almost untouched until near its end and then rounds it off:
  // the factor is 0.98 halfway and 0.48 at 0.95. The floor of 0.02 stops the end from shrinking to
  // a radius of 0. The cosine raises and lowers the ribs by a tenth.
  const girth = (along: number, round: number) => {
    const roundedTop = Math.max(0.02, Math.sqrt(1 - along ** 5));
    return radius * (1 + 0.1 * Math.cos(TAU * round * ribs)) * roundedTop * (1 - 0.1 * along);
  };
  // Twice as many sides as ribs puts vertices on ridge and groove in turn, so 6 ribs ask for 12
  // sides.
  const { geo, rings, frames } = curveTube(
    catmullCurve(line),
    segCount(context, 8),
    segCount(context, 2 * ribs, ribs),
    girth,
  );
  builder.add(geo, undefined, succulentColour(palette), { sway });
  scatter(context, spines, () => {
    // Spines grow from real vertices of the tube. The first and last rings are left out, as they
    // are the ends of the body.
    const ring = rd.i(1, rings.length - 2);
    const base = rd.pick(rings[ring]);
    // Moving back by the ring's centre leaves the vector from the axis to the surface, so the
    // spine points outwards; `addSpine` brings it to length 1.
    addSpine(context, { base, direction: moved(base, frames[ring].p, -1), radius: 0.004, sway: 0.1 });
  });
}

function pricklyPear(context: PropBuildContext): void {
  const { rng } = context;
  const pads: Pad[] = [{ centre: point(0, 0.12, 0), radius: 0.17, tilt: 0.2, yaw: rng.angle() }];
  times(7, () => {
    // The parent is picked from the pads made so far, including new ones, so pads can grow in
    // chains or crowd on one parent. They shrink along a chain, to 0.75 to 0.95 of the parent.
    const parent = rng.pick(pads);
    const yaw = parent.yaw + rng.off(0.9);
    const radius = parent.radius * rng.r(0.75, 0.95);
    // The offset is measured in the parent's radius, so a child sits near its parent's edge
    // whatever the size.
    const centre = moved(parent.centre, around(yaw, 1.05, rng.r(0.55, 1)), parent.radius);
    pads.push({ centre, radius, yaw, tilt: rng.off(0.3) });
  });
  for (const pad of pads) addPad(context, pad);
}

function addPad(context: PropBuildContext, { centre, radius, yaw, tilt }: Pad): void {
  const { builder, palette, rng, rd } = context;
  const paint: Colourer = ({ n, disp }, colour) => {
    colour
      .lerpColors(palette.succLo, palette.succHi, 0.2 + 0.5 * disp)
      .multiplyScalar(0.7 + 0.35 * clamp01(n.y + 0.4));
    return 0;
  };
  // A ball flattened to 0.15 of its radius makes the disc, and the turn of about 1.2 stands it
  // nearly on edge.
  const onEdge = placed(centre, [0, -yaw, 1.2 + tilt], [radius, 0.15 * radius, 0.85 * radius]);
  builder.add(noisyBlob(rng, detailLevel(context, 2), 0.1, 1.3), onEdge, paint, { sway: 0.4 });
  scatter(context, 5, () =>
    addSpine(context, {
      base: moved(centre, point(rd.off(1), rd.r(0.2, 1), rd.off(1)), 0.7 * radius),
      direction: around(yaw, 1, 0.15).add(point(rd.off(0.5), 0.5, rd.off(0.5))),
      length: 0.04,
      sway: 0.3,
    }),
  );
  // About half of the pads end here without a fruit.
  if (rd() >= 0.5) return;
  const fruit = flatColour(palette.berry, palette.flowerGlow, 0.7);
  const at = moved(centre, around(yaw, 0.55, 0.7), radius);
  addBall(context, { at, size: [0.03, 0.039, 0.03], paint: fruit, sway: 0.4 });
}

function barrels(context: PropBuildContext): void {
  const { builder, palette, rng, rd } = context;
  const count = rng.i(3, 4);
  times(count, (k) => {
    // The first and largest barrel stands in the middle, with the others around it.
    const foot = around((k / count) * TAU + rng(), k === 0 ? 0 : rng.r(0.18, 0.28));
    const size = k === 0 ? 0.17 : rng.r(0.1, 0.14);
    // Lifting the lowest outline point to 0.01 keeps it above the centre point added at height 0,
    // so the underside is a very shallow cone.
    const profile = BARREL_PROFILE.map(([width, y]) => [width * size, Math.max(0.01, y * size)] as const);
    const barrel = sculpt(lathe([[0, 0], ...profile], segCount(context, 20, 10)), (vertex) => {
      // The angle round the axis gives nine ribs, 0.09 in and out, whatever the number of
      // segments.
      widen(vertex, 1 + 0.09 * Math.cos(9 * Math.atan2(vertex.z, vertex.x)));
      // Divides by the full height of the outline, so the result runs from 0 at the ground to 1 at
      // the top.
      return vertex.y / (1.65 * size);
    });
    builder.add(barrel, placed(foot), succulentColour(palette), { sway: 0.2 });
    scatter(context, 12, () => {
      const angle = rd.angle();
      const y = rd.r(0.3, 1.4);
      // `y` is in units of the barrel's size, like the outline. Above 1 the body narrows, so the
      // spine starts at 0.85 of the width there.
      const base = moved(foot, around(angle, y < 1 ? 1 : 0.85, y), size);
      addSpine(context, { base, direction: around(angle, 1, 0.3) });
    });
    // Slightly under the top at 1.65, so the flower sits in the crown and does not float.
    crownFlower(context, moved(foot, UP, 1.62 * size), palette.flowers[k % palette.flowers.length]);
  });
}

function addSpine(
  { builder }: PropBuildContext,
  spine: Pick<Thorn, 'base' | 'direction'> & Partial<Thorn>,
): void {
  // This changes the caller's vector in place, so a direction that is still needed elsewhere must
  // be copied before it is passed in. The spread in the next line comes last so that the spine's
  // own values replace the defaults.
  spine.direction.normalize();
  thornSpike(builder, { length: 0.035, radius: 0.005, colours: [SPINE, SPINE], ...spine });
}

function crownFlower({ builder, palette }: PropBuildContext, centre: Vector3, petal: Color): void {
  flowerFan(builder, {
    centre,
    normal: UP,
    radius: 0.04,
    petal,
    core: palette.flowerCore,
    glow: 0.5 * palette.flowerGlow,
  });
}

function floweringStalk(context: PropBuildContext): void {
  const { builder, palette, rng, rd } = context;
  const height = rng.r(0.7, 0.95);
  // The stalk starts at 0.1, among the leaves, and drifts to x 0.04 at the top. The flowers below
  // are centred on that same x.
  const curve = catmullCurve([point(0, 0.1, 0), point(0.02, 0.5 * height, 0.01), point(0.04, height, 0)]);
  // The radius tapers from 0.02 to 0.008.
  const stalk = curveTube(
    curve,
    segCount(context, 6),
    segCount(context, 5),
    (along) => 0.02 * (1 - 0.6 * along),
  );
  builder.add(stalk.geo, undefined, barkColour(palette, 3), { sway: 0.5 });
  // Each flower sits 0.05 lower than the one before, so a full set of six covers the top 0.25 of
  // the stalk.
  scatter(context, 6, (k) =>
    crownFlower(context, point(0.04 + rd.off(0.05), height - 0.05 * k, rd.off(0.05)), palette.flowers[0]),
  );
}

function coralStem(context: PropBuildContext, start: Vector3, direction: Vector3, tone: Color): void {
  const { rng } = context;
  const dark = shaded(tone, 0.55);
  const light = colorMix(tone, 0xffffff, 0.35);
  // The colour goes from dark to the plain tone over the first half, stays there until 0.7 and
  // then takes on up to 0.7 of the light tone.
  const paint: Colourer = ({ disp }, colour) => {
    colour.lerpColors(dark, tone, smoothstep(0, 0.5, disp)).lerp(light, smoothstep(0.7, 1, disp) * 0.7);
    return 0.1 * disp;
  };
  // The balls at the tips use the light tone, so they carry on from the pale ends of the branches.
  const atTip = (at: Vector3) =>
    addBall(context, { at, size: rng.r(0.03, 0.045), paint: flatColour(light, 0.2, 0.4), sway: 0.6 });
  const habit = { n: 2, spread: 1, up: 0.5, decay: 0.72, segs: 3, sides: 5, paint, sway: 0.7, atTip };
  growBranch(context, { start, direction, length: rng.r(0.3, 0.45), radius: 0.05, depth: 2 }, habit);
}
