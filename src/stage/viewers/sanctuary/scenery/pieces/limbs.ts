// Limbs that fork twice: bare branches and corals.
import type { Matrix4, Vector3 } from 'three';
import { moved, placed, point, UP } from '../../../../kit3d/props/mesh/space';
import type { PieceContext } from './context';

export interface Limb {
  base: Vector3;
  /** Where it leans, and by how much. */
  angle: number;
  tilt: number;
  length: number;
  radius: number;
  depth: number;
}

export interface Growth {
  addLimb(context: PieceContext, limb: Limb, place: Matrix4): void;
  /**
   * Children come without `base` and `depth`, because growLimb sets both: each starts at its
   * parent's tip, one level deeper.
   */
  fork(context: PieceContext, limb: Limb): Omit<Limb, 'base' | 'depth'>[];
  addTip?(context: PieceContext, tip: Vector3): void;
}

/**
 * A limb started at depth 0 has two generations after it. With two children at each fork that
 * makes 7 limbs and 4 tips.
 */
const LAST_DEPTH = 2;

export function growLimb(context: PieceContext, growth: Growth, limb: Limb): void {
  const { base, angle, tilt, length, depth } = limb;
  const [rx, rz] = [Math.sin(angle) * tilt, -Math.cos(angle) * tilt];
  // Built from the same turn as the limb's own placement below, so the computed tip, where
  // children begin, matches the drawn limb.
  const direction = UP.clone().transformDirection(placed([0, 0, 0], [rx, 0, rz]));
  const middle = moved(base, direction, length / 2);
  growth.addLimb(context, limb, placed(middle, [rx, 0, rz]));
  const tip = moved(base, direction, length);
  if (depth >= LAST_DEPTH) {
    growth.addTip?.(context, tip);
    return;
  }
  for (const child of growth.fork(context, limb))
    growLimb(context, growth, { ...child, base: point(tip.x, tip.y, tip.z), depth: depth + 1 });
}
