// Ivy on masonry: strands that hang down, and the leaves and flowers along them.
import type { Vector3 } from 'three';
import { clamp, times } from '../../../../game/core/numbers';
import { colorMix, shaded } from '../../geometry/colors';
import { leafCard } from '../mesh/leaves';
import type { PropRandom } from '../mesh/prop-random';
import { curveTube } from '../mesh/shapes';
import { catmullCurve, moved, point } from '../mesh/space';
import { flatColour } from '../paint/plants';
import { type PropBuildContext, segCount } from './context';
import { addFlower } from './foliage';

/**
 * Points run from the top down, as `trailDown` yields them. `ivyStrands` uses them twice: as the
 * course of the vine and as the places where leaves and flowers sit.
 */
export interface Strand {
  points: Vector3[];
  /** Away from the stone. */
  normal: Vector3;
}

/**
 * The strands from `hangingIvy` share this one vector, so changing a strand's normal in place
 * would change it for the others too.
 */
export const FRONT: Readonly<Vector3> = point(0, 0, 1);

/** Strands down a wall's front, between `x0` and `x1`. */
export function hangingIvy(
  { rng }: PropBuildContext,
  wall: { x0: number; x1: number; yTop: number; yMin: number; z: number; count: number },
): Strand[] {
  return Array.from({ length: wall.count }, () => {
    // `x` lives outside the step callback, so a strand wanders sideways from where its last step
    // left it. The clamp keeps that walk within the wall's ends.
    let x = rng.r(wall.x0, wall.x1);
    const points = trailDown(rng, wall.yTop, [8, 18], wall.yMin, (y) => {
      x = clamp(x + rng.off(0.012), wall.x0, wall.x1);
      return point(x, y, wall.z);
    });
    return { points, normal: FRONT };
  });
}

/** Points at uneven steps down from near `top`, ending above `lowest`. */
export function trailDown(
  rng: PropRandom,
  top: number,
  steps: readonly [number, number],
  lowest: number,
  pointAt: (y: number) => Vector3,
): Vector3[] {
  const points: Vector3[] = [];
  // The start lies up to 0.05 below `top`, and a step is taken before the first point, so that
  // point ends up 0.025 to 0.095 below `top`.
  let y = top - rng.r(0, 0.05);
  for (let left = rng.i(...steps); left > 0; left--) {
    y -= rng.r(0.025, 0.045);
    // `pointAt` runs before the check on `lowest`, so its random draws happen even for the point
    // that is thrown away. Swapping the two lines would shift the draws that follow and change the
    // look of what is built later.
    const next = pointAt(y);
    if (y < lowest) break;
    points.push(next);
  }
  // The list is empty when the first step already falls below `lowest`; `ivyStrands` skips such
  // strands.
  return points;
}

/** Strands of fewer than two points are left out. */
export function ivyStrands(context: PropBuildContext, strands: readonly Strand[], leafScale = 1): void {
  const { builder, palette, d } = context;
  const stem = flatColour(colorMix(palette.barkLo, palette.ivyLo, palette.dead ? 0.1 : 0.55), 0, 0);
  const flowering = !palette.dead && palette.style !== 'snow';
  for (const { points, normal } of strands.filter((strand) => strand.points.length >= 2)) {
    // Short strands, and strands at a density under 0.5, get leaves but no vine behind them.
    if (points.length >= 4 && d >= 0.5) {
      const vine = curveTube(catmullCurve(points), segCount(context, 2 * points.length), 3, () => 0.0055);
      builder.add(vine.geo, undefined, stem, { sway: 0.1 });
    }
    points.forEach((at, step) => {
      // Leaf `k` is lifted 0.004 further off the stone than the one before (0.006, then 0.010), so
      // a pair does not share one plane.
      times(leavesAt(context, step), (k) =>
        ivyLeaf(context, moved(at, normal, 0.006 + 0.004 * k), normal, leafScale),
      );
      // Flowers sit at steps 3, 9, 15 and so on. Halving the step gives 1, 4, 7, which with four
      // flower colours picks entries 1, 0 and 3.
      if (!flowering || step % 6 !== 3) return;
      const petal = palette.flowers[Math.floor(step / 2) % palette.flowers.length];
      addFlower(context, moved(at, normal, 0.014), normal, 0.022, petal);
    });
  }
}

/**
 * Density thins the leaves in two stages: below 0.6 two steps out of three stay empty, and below
 * 0.75 a step has at most one leaf. A living strand thus has one leaf on steps 0, 3, 6 at 0.5, one
 * on each step at 0.7 and two at 0.8. The draw for a dead palette comes before the early return,
 * so a step costs it whether or not it is thinned out.
 */
function leavesAt({ palette, rd, d }: PropBuildContext, step: number): number {
  const leaves = palette.dead ? Number(rd() < 0.35) : 2;
  if (d < 0.6 && step % 3 !== 0) return 0;
  return d < 0.75 ? Math.min(1, leaves) : leaves;
}

function ivyLeaf(
  { builder, palette, rd, lod }: PropBuildContext,
  at: Vector3,
  normal: Vector3,
  scale: number,
): void {
  // The scatter is in x and y alone, so on a wall that faces along z a leaf keeps the depth its
  // caller chose.
  leafCard(builder, {
    base: point(rd.off(0.012), rd.off(0.012), 0).add(at),
    normal,
    angle: Math.PI / 2 + rd.off(1.2),
    size: rd.r(0.04, 0.065) * scale,
    colours: [
      shaded(palette.ivyLo, rd.r(0.75, 1.15)),
      colorMix(palette.ivyHi, palette.ivyLo, 0.45 * rd()).multiplyScalar(rd.r(0.85, 1.15)),
    ],
    glow: palette.ivyGlow * rd(),
    sway: 0.3,
    folded: lod === 0,
  });
}
