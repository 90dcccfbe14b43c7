// Cut wood: logs, stumps, and piles of logs wound with thorny vines.
import type { Curve, Vector3 } from 'three';
import { valueNoise3 } from '../../../../game/core/noise';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, shaded } from '../../geometry/colors';
import { leafCard, ringCap, thornSpike } from '../mesh/leaves';
import type { Colourer } from '../mesh/mesh-builder';
import { curveTube } from '../mesh/shapes';
import { around, catmullCurve, moved, placed, point, type Triple, UP, unit } from '../mesh/space';
import { barkColour, endGrain, flatColour, logBarkColour } from '../paint/plants';
import { addBall, type PropBuildContext, scatter, scatterCount, segCount } from './context';
import { addBerry, grassRing } from './foliage';
import { scatterPebbles } from './stones';

/** It lies along x. */
interface Log {
  /**
   * x, y and z place the middle of the log's axis, so y is the height of the axis and not of the
   * underside.
   */
  x: number;
  y: number;
  z: number;
  r: number;
  len: number;
  yaw: number;
  /**
   * Tilt about z, in radians; logPiece takes a missing value as level.
   */
  tiltZ?: number;
}

const LOGS = [
  { r: 0.16, len: 0.95 },
  { r: 0.14, len: 0.8 },
  { r: 0.18, len: 1 },
];
const STUMPS = [
  { height: 0.32, radius: 0.2 },
  { height: 0.22, radius: 0.26 },
  { height: 0.42, radius: 0.17 },
];
/**
 * Two logs lie on the ground and the third rests in the groove between them. In the first pile its
 * underside, 0.38 - 0.12 = 0.26, is lower than the tops beside it at 0.275 and 0.27.
 */
const PILES: Log[][] = [
  [
    { x: 0, y: 0.14, z: -0.15, r: 0.135, len: 0.92, yaw: 0.05 },
    { x: 0, y: 0.14, z: 0.15, r: 0.13, len: 0.88, yaw: -0.07 },
    { x: 0.02, y: 0.38, z: 0, r: 0.12, len: 0.86, yaw: 0.1 },
  ],
  [
    { x: 0, y: 0.14, z: -0.12, r: 0.14, len: 0.95, yaw: -0.04 },
    { x: -0.02, y: 0.14, z: 0.17, r: 0.12, len: 0.8, yaw: 0.12 },
    { x: 0.12, y: 0.33, z: 0.04, r: 0.09, len: 0.7, yaw: -0.35 },
  ],
  [
    { x: 0, y: 0.16, z: -0.17, r: 0.16, len: 0.9, yaw: 0.03 },
    { x: 0, y: 0.13, z: 0.16, r: 0.12, len: 0.82, yaw: -0.06 },
    { x: -0.05, y: 0.36, z: 0, r: 0.105, len: 0.9, yaw: 0.18 },
  ],
];
/**
 * Made for the second log alone: the first point is 0.13 from that log's axis at height 0.14,
 * inside its 0.14 radius, so the stub's open end stays hidden.
 */
const BRANCH_STUB = [point(0.12, 0.26, 0.05), point(0.2, 0.36, 0.08), point(0.3, 0.44, 0.1)];
const VINE_STEPS = 16;

export function log(context: PropBuildContext): void {
  const { builder, palette, rng, rd } = context;
  const form = context.variant % 3;
  logPiece(context, { x: 0, y: 0.14, z: 0, ...LOGS[form], yaw: rng.off(0.1) });
  if (form === 1) {
    const stub = curveTube(
      catmullCurve(BRANCH_STUB),
      3,
      segCount(context, 5),
      (along) => 0.035 * (1 - 0.5 * along),
    );
    builder.add(stub.geo, undefined, barkColour(palette, 7), { sway: 0.3 });
  }
  scatter(context, palette.style === 'crack' ? 0 : 3, () => {
    const angle = rd.off(0.8);
    // The angle is measured from the top of the log, so fungi sit on its upper side. An angle of 0
    // gives height 0.29, and 0.8 gives about 0.24 with z near 0.11.
    const at = point(rd.off(0.35), 0.14 + 0.15 * Math.cos(angle), 0.15 * Math.sin(angle));
    shelfFungus(context, at, rd.r(0.04, 0.07), 0.35, [0, 0, angle]);
  });
  grassRing(context, 16, [0.1, 0.45], [0.06, 0.16]);
  scatterPebbles(context, 3, [0.3, 0.5], [0.025, 0.05]);
}

export function stump(context: PropBuildContext): void {
  const { builder, palette, rng, rd } = context;
  const form = context.variant % 3;
  const { height, radius } = STUMPS[form];
  const seed = rng.i(0, 999);
  const axis = catmullCurve([
    point(0, -0.03, 0),
    point(rng.off(0.01), height / 2, 0),
    point(rng.off(0.02), height, rng.off(0.02)),
  ]);
  // The segment count along the axis is also the index of the top ring, which the end cap below
  // needs.
  const last = segCount(context, 8, 4);
  const { geo, rings, frames } = curveTube(axis, last, segCount(context, 12, 6), (along, round) => {
    // Five root ridges. Math.abs is what joins them where the tube closes, because five half turns
    // end on the opposite sign. The flare can more than double the radius at the foot and has
    // almost faded by mid height.
    const roots = 0.9 * Math.exp(-9 * along) * (0.4 + 0.9 * Math.abs(Math.sin(5 * Math.PI * round + seed)));
    return radius * (1 + roots + 0.06 * valueNoise3(5 * round, 3 * along, 0, seed) - 0.12 * along);
  });
  builder.add(geo, undefined, logBarkColour(palette, seed));
  ringCap(builder, rings[last], frames[last].p, UP, endGrain(palette, context.lod), 0.02);
  scatter(context, 3, () => {
    const angle = rd.angle();
    const at = around(angle, 0.95 * radius, rd.r(0.05, 0.7 * height));
    shelfFungus(context, at, rd.r(0.05, 0.09), 0.4, [0, -angle, 0.5]);
  });
  // Only the tallest stump sprouts leaves, and not on a dead palette.
  scatter(context, form === 2 && !palette.dead ? 5 : 0, () =>
    leafCard(builder, {
      base: point(rd.off(0.1), height, rd.off(0.1)),
      normal: UP,
      angle: rd.angle(),
      size: 0.1,
      colours: [palette.leafLo, palette.leafHi],
      glow: palette.leafGlow,
      sway: 1,
    }),
  );
  grassRing(context, 14, [0.9 * radius, radius + 0.2], [0.05, 0.14]);
  scatterPebbles(context, 3, [radius + 0.1, radius + 0.3], [0.02, 0.04]);
}

export function logPiece(context: PropBuildContext, { x, y, z, r, len, yaw, tiltZ = 0 }: Log): void {
  const { builder, palette, rng } = context;
  const seed = rng.i(0, 999);
  const phase = 6 * rng();
  const [sagY, sagZ] = [rng.off(0.025), rng.off(0.025)];
  // The sag bends only the inner points. The ends stay on the axis, so the log keeps its stated
  // length and place.
  const axis = catmullCurve([
    [-len / 2, 0, 0],
    [-len / 6, sagY, sagZ],
    [len / 6, 0.7 * sagY, 0.7 * sagZ],
    [len / 2, 0, 0],
  ]);
  const last = segCount(context, 10, 4);
  const { geo, rings, frames } = curveTube(axis, last, segCount(context, 9, 5), (along, round) => {
    const ridges =
      0.07 * Math.sin(9 * TAU * round + phase) + 0.05 * valueNoise3(4 * round, 3 * along, 0, seed);
    // Both ends swell by 12 per cent, and a tenth of the way in the swelling is already under 2
    // per cent.
    return r * (1 + ridges) * (1 + 0.12 * Math.exp(-20 * along) + 0.12 * Math.exp(-20 * (1 - along)));
  });
  const grain = endGrain(palette, context.lod);
  // The tube and caps are built lying along x about the origin, and this one placement moves them
  // together, so the caps can't come apart from the log.
  builder.within(placed([x, y, z], [0, yaw, tiltZ]), () => {
    builder.add(geo, undefined, logBarkColour(palette, seed));
    // The tangent at the first ring points into the log, so it is reversed to face outwards. The
    // clone matters because negate changes the vector itself.
    ringCap(builder, rings[0], frames[0].p, frames[0].T.clone().negate(), grain);
    ringCap(builder, rings[last], frames[last].p, frames[last].T, grain);
  });
}

export function thornLogPile(context: PropBuildContext, layout: number): void {
  const { rng } = context;
  const logs = PILES[layout % 3];
  for (const piece of logs) logPiece(context, piece);
  // Measures the pile so that vines fit any layout. In the first one the top is 0.38 + 0.12 = 0.5,
  // half of which is 0.25, and the depth is 0.15 + 0.135 + 0.03 = 0.315.
  const halfHeight = Math.max(...logs.map(({ y, r }) => y + r)) / 2;
  const halfDepth = Math.max(...logs.map(({ z, r }) => Math.abs(z) + r)) + 0.03;
  const middle = halfHeight + 0.02;
  times(layout % 3 === 1 ? 2 : 3, () => {
    const sweep = rng.r(1.4, 2.4) * TAU;
    const start = rng.angle();
    // Sixteen steps need seventeen points. The vine runs the length of the pile in x while it
    // winds round it. In the first layout the lowest turn would reach 0.27 - 0.29 = -0.02, so the
    // floor of 0.025 keeps it above ground.
    const helix = Array.from({ length: VINE_STEPS + 1 }, (_, step) => {
      const angle = start + (step / VINE_STEPS) * sweep;
      return point(
        step / VINE_STEPS - 0.5 + rng.off(0.02),
        Math.max(0.025, middle + (halfHeight + 0.04) * Math.sin(angle) + rng.off(0.015)),
        halfDepth * Math.cos(angle) + rng.off(0.015),
      );
    });
    // Outward means away from the pile's long axis, so x is 0; thorns, leaves and berries all take
    // their side from this.
    thornVine(context, catmullCurve(helix), (at) => unit(0, at.y - middle, at.z));
  });
}

/** A vine with thorns, leaves and berries on the side that `outwardAt` names. */
function thornVine(
  context: PropBuildContext,
  vine: Curve<Vector3>,
  outwardAt: (at: Vector3) => Vector3,
): void {
  const { builder, palette, rng, rd } = context;
  const paint: Colourer = ({ disp }, colour) => {
    colour.lerpColors(palette.barkLo, palette.ivyLo, 0.5 + 0.3 * Math.sin(20 * disp));
    return palette.id === 'hollow' ? 0.2 : 0;
  };
  // Thickest half way along at 0.0135 and thinner at both ends, about 0.011.
  const girth = (along: number) => 0.0115 * (1 - 0.4 * Math.abs(along - 0.5)) + 0.002;
  builder.add(curveTube(vine, segCount(context, 40, 12), segCount(context, 4), girth).geo, undefined, paint, {
    sway: 0.3,
  });

  const glowing = palette.style === 'crack' || palette.style === 'glow';
  const thorns = scatterCount(context, rng.i(36, 50));
  times(thorns, (k) => {
    // Splits the vine into equal stretches with one thorn in each, so they look random without
    // bunching up. With no thorns the loop doesn't run and nothing is divided by zero.
    const along = (k + rd()) / thorns;
    const base = vine.getPointAt(along);
    // Strays from the outward direction, then leans along the vine. The sum has no fixed length,
    // so it is normalized before use.
    const stray = outwardAt(base).add(point(rd.off(0.5), rd.off(0.3), rd.off(0.5)));
    thornSpike(builder, {
      base,
      direction: moved(stray, vine.getTangentAt(along), rd.off(0.4)).normalize(),
      length: rd.r(0.045, 0.085),
      radius: 0.011,
      colours: [palette.barkLo, glowing ? palette.cover : palette.stoneHi],
      glow: Number(glowing),
      sway: 0.3,
    });
  });
  vineGreenery(context, vine, outwardAt);
}

function vineGreenery(
  context: PropBuildContext,
  vine: Curve<Vector3>,
  outwardAt: (at: Vector3) => Vector3,
): void {
  const { builder, palette, rd } = context;
  const [leaves, berries] = [rd.i(7, 11), rd.i(3, 6)];
  scatter(context, leaves, () => {
    // Stays off the last twentieth at either end, where the vine stops.
    const at = vine.getPointAt(rd.r(0.05, 0.95));
    leafCard(builder, {
      base: moved(at, outwardAt(at), 0.012),
      normal: outwardAt(at),
      angle: rd.angle(),
      size: rd.r(0.045, 0.07),
      colours: [shaded(palette.ivyLo, rd.r(0.8, 1.1)), colorMix(palette.ivyHi, palette.ivyLo, 0.4 * rd())],
      glow: 0.8 * palette.ivyGlow,
      sway: 0.6,
      folded: context.lod < 2,
    });
  });
  scatter(context, berries, () => {
    const at = vine.getPointAt(rd.r(0.08, 0.92));
    addBerry(context, moved(at, outwardAt(at), 0.02), rd.r(0.016, 0.024), 0.3);
  });
}

function shelfFungus(
  context: PropBuildContext,
  at: Vector3,
  size: number,
  thickness: number,
  turn: Triple,
): void {
  const { capB, mushGlow } = context.palette;
  // A ball squashed in y: size 0.06 with thickness 0.35 gives 0.021. The thickness is a share of
  // the size, so larger shelves are thicker too.
  addBall(context, {
    at,
    size: [size, thickness * size, size],
    turn,
    paint: flatColour(capB, 0.6 * mushGlow, 0.6),
  });
}
