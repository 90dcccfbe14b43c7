// A herd starts from one spot, and its runners would be a knot until their ways have parted. So at first they are drawn in
// formation: the middle one ahead, the others behind it and to its sides.
import { clamp, clamp01 } from '../../../../../game/core/numbers';
import type { Minion, Point } from '../../../../../game/sim';

type Runner = Pick<Minion, 'id' | 'o' | 'kind' | 'x' | 'y' | 'a'>;

const PLACES = { ahead: 40, behind: 36, aside: 54 };
/** So far from each other they run where they are. */
const PARTED = 140;

/** Writes where the runner is drawn. */
export function placeInHerd(runner: Runner, minions: readonly Runner[], into: Point): void {
  const { id, o, x, y, a } = runner;
  let nearest = PARTED;
  let side = 0;
  for (const other of minions) {
    if (other.kind !== 'herd' || other.o !== o || other.id === id) continue;
    nearest = Math.min(nearest, Math.hypot(other.x - x, other.y - y));
    side -= Math.sin(other.a - a);
  }
  const share = 1 - nearest / PARTED;
  const outward = clamp(side, -1, 1);
  const ahead = share * (PLACES.ahead - (PLACES.ahead + PLACES.behind) * clamp01(Math.abs(outward)));
  const aside = share * PLACES.aside * outward;
  into.x = x + Math.cos(a) * ahead - Math.sin(a) * aside;
  into.y = y + Math.sin(a) * ahead + Math.cos(a) * aside;
}
