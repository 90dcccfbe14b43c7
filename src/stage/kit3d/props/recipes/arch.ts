// The broken arch: two piers, what is left of nine arch stones, the fallen ones, and ivy on all that stands.
import type { Vector3 } from 'three';
import { clamp, times } from '../../../../game/core/numbers';
import { placed, point, type Triple } from '../mesh/space';
import { type PropBuildContext, type Spot, standAt } from './context';
import { FRONT, ivyStrands, type Strand, trailDown } from './ivy';
import { stoneBlock } from './ruins';
import { scatterPebbles } from './stones';

/**
 * Both the middle line of the arch and the distance of the piers from the centre, so that the
 * lowest stones rest on the piers.
 */
const RADIUS = 0.4;
const DEPTH = 0.26;
const STONES = 9;
/**
 * Just in front of the stones, whose faces lie near half of `DEPTH`, 0.13.
 */
const IVY_FACE = 0.142;
const ARCH_STONE = {
  midRadius: RADIUS,
  radialDepth: 0.2,
  sweep: (0.97 * Math.PI) / STONES,
  depth: 0.98 * DEPTH,
};
const UNIT_BLOCK: Triple = [1, 1, 1];
/** The height at which the arch springs, and how many stones stand on the right (+x) and the left pier. */
const LAYOUTS = [
  { springing: 0.82, right: [4, 5], left: [3, 4] },
  { springing: 0.9, right: [3, 4], left: [2, 3] },
  { springing: 0.76, right: [2, 4], left: [0, 2] },
];

/**
 * The remainder by 3 matches the three layouts; a fourth one needs this number changed.
 */
export function ruinArch(context: PropBuildContext): void {
  ruinArchPiece(context, context.variant % 3);
  scatterPebbles(context, 4, [0.5, 0.8], [0.03, 0.06]);
}

export function ruinArchPiece(context: PropBuildContext, layout: number, spot: Spot = {}): void {
  const { rng } = context;
  const { springing, ...kept } = LAYOUTS[layout];
  // The two counts add up to 9 at most, as 5 and 4 in the first layout, so the two sides never
  // claim the same stone.
  const right = rng.i(kept.right[0], kept.right[1]);
  const left = rng.i(kept.left[0], kept.left[1]);
  standAt(context, spot, () => {
    // A side that keeps no arch stones always gets the broken pier. Otherwise a random side is
    // chosen, and it breaks half of the time.
    const weakSide = left === 0 ? -1 : rng.sign();
    const piers = [1, -1].map((side) => {
      const broken = side === weakSide && (left === 0 || rng() < 0.5);
      const height = broken ? springing * rng.r(0.55, 0.8) : springing;
      return { x: side * RADIUS, top: addPier(context, side * RADIUS, height, broken) };
    });
    times(STONES, (k) => {
      // Stones count from the right foot over to the left. With 4 kept on the right and 3 on the
      // left, 0 to 3 and 6 to 8 stand, while 4 and 5 are missing.
      if (k < right || k >= STONES - left) addArchStone(context, (Math.PI * (k + 0.5)) / STONES, springing);
    });
    // The missing stones lie on the ground, three at most.
    addDebris(context, Math.min(3, STONES - right - left));
    // A left side without stones would give the empty span from 9 to 9, which is dropped so that
    // no ivy hangs in the air.
    const spans = [
      [0, right],
      [STONES - left, STONES],
    ].filter(([from, to]) => to > from);
    ivyStrands(context, [
      ...piers.flatMap(({ x, top }) => pierIvy(context, x, top)),
      ...spans.flatMap(([from, to]) =>
        archIvy(context, (Math.PI * from) / STONES, (Math.PI * to) / STONES, springing),
      ),
    ]);
  });
}

/** Returns the height reached. */
function addPier(context: PropBuildContext, x: number, height: number, broken: boolean): number {
  const { rng } = context;
  let y = 0;
  // Ends within 0.03 of the height, so no sliver is laid on top. The result may fall short by that
  // much, but never exceeds the height.
  while (y < height - 0.03) {
    const course = Math.min(rng.r(0.14, 0.2), height - y);
    const [width, depth] = [0.25 + rng.r(-0.015, 0.02), DEPTH + rng.r(-0.015, 0.02)];
    // The first course is a plinth, 0.06 wider and 0.1 high whatever course was drawn.
    const size: Triple = y === 0 ? [width + 0.06, 0.1, depth + 0.06] : [width, course, depth];
    // Just the last course of a broken pier tilts.
    const topple = broken && y + size[1] >= height - 0.03 ? 0.14 : 0;
    const at = point(x + rng.off(0.014), y + size[1] / 2, rng.off(0.012));
    const turn: Triple = [rng.off(0.02) + topple / 2, rng.off(0.07), rng.off(0.02) + topple];
    stoneBlock(context, size, placed(at, turn), rng.r(0.86, 1.12));
    y += size[1];
  }
  return y;
}

function addArchStone(context: PropBuildContext, angle: number, springing: number): void {
  const { rng } = context;
  const at = onArch(angle, RADIUS, springing, 0).add(point(rng.off(0.006), rng.off(0.006), rng.off(0.008)));
  // The turn by `angle` about z points the stone's own x axis outward along the radius.
  stoneBlock(
    context,
    UNIT_BLOCK,
    placed(at, [rng.off(0.02), rng.off(0.03), angle]),
    rng.r(0.88, 1.12),
    ARCH_STONE,
  );
}

function addDebris(context: PropBuildContext, fallenStones: number): void {
  const { rng } = context;
  times(fallenStones, () => {
    // The quarter turn is listed twice, so it comes up two times in three. Such a stone lies on
    // its face, and its centre is half of `DEPTH` above the ground.
    const lying = rng.pick([0, Math.PI / 2, Math.PI / 2]);
    const at = point(rng.off(0.55), lying === 0 ? 0.1 : 0.13, rng.r(0.2, 0.42));
    stoneBlock(
      context,
      UNIT_BLOCK,
      placed(at, [lying, rng.angle(), rng.off(0.4)]),
      rng.r(0.88, 1.1),
      ARCH_STONE,
    );
  });
  times(2, () => {
    const size: Triple = [rng.r(0.14, 0.22), rng.r(0.1, 0.15), rng.r(0.14, 0.2)];
    const at = point(rng.off(0.6), 0.07, rng.r(0.22, 0.45));
    stoneBlock(context, size, placed(at, [rng.off(0.15), rng.angle(), rng.off(0.2)]), rng.r(0.88, 1.1));
  });
}

function pierIvy({ rng }: PropBuildContext, x: number, top: number): Strand[] {
  return Array.from({ length: rng.i(2, 4) }, () => {
    // Seven strands in ten grow on the front, the others on a flank.
    const side = rng() < 0.7 ? 0 : rng.sign();
    let aside = rng.off(0.09);
    const points = trailDown(rng, top, [8, 22], 0.12, (y) => {
      // A random walk shared by the strand's points: it wanders in small steps and is held within
      // 0.1, inside the pier's half width of about 0.125.
      aside = clamp(aside + rng.off(0.01), -0.1, 0.1);
      return side === 0 ? point(x + aside, y, IVY_FACE) : point(x + 0.137 * side, y, aside);
    });
    return { points, normal: side === 0 ? FRONT : point(side, 0, 0) };
  });
}

/** Two strands that creep along the stones between two angles, and two that hang from them. */
function archIvy({ rng }: PropBuildContext, from: number, to: number, springing: number): Strand[] {
  const creeping = () => {
    // The start lies within the span, so at least that point outlasts the filter, which cuts the
    // strand where the stones end.
    const [start, step, radius] = [rng.r(from, to), 0.12 * rng.sign(), RADIUS + rng.off(0.06)];
    return Array.from({ length: rng.i(6, 12) }, (_, k) => start + k * step)
      .filter((angle) => angle >= from && angle <= to)
      .map((angle) => onArch(angle, radius, springing, IVY_FACE));
  };
  const hanging = () => {
    const at = onArch(rng.r(from, to), 0.31, springing, IVY_FACE + 0.004);
    // `at` itself moves down by 0.03 for each point, so the offsets add up. Without the clone, all
    // entries would be one and the same vector.
    return Array.from({ length: rng.i(4, 11) }, () => at.add(point(rng.off(0.008), -0.03, 0)).clone());
  };
  return [creeping(), creeping(), hanging(), hanging()].map((points) => ({ points, normal: FRONT }));
}

/**
 * Angle 0 is above the right pier, half of pi the crown and pi the left pier. With a springing of
 * 0.82 and a radius of 0.4 the crown is at 1.22.
 */
function onArch(angle: number, radius: number, springing: number, z: number): Vector3 {
  return point(radius * Math.cos(angle), springing + radius * Math.sin(angle), z);
}
