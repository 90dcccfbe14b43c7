// Notices the moment a foot comes down, from nothing but its height.
import { smoothK } from '../rates';

export type FootTracker = ReturnType<typeof newFootTracker>;

const FORGET_RATE = 1.5;
const LEAST_SAMPLES = 8;
const LEAST_LIFT = 1.5;
const UP_ABOVE = 0.42;
const DOWN_BELOW = 0.2;

export function newFootTracker() {
  return { lo: Number.POSITIVE_INFINITY, hi: Number.NEGATIVE_INFINITY, down: true, n: 0 };
}

/** True on the step that puts the foot down. */
export function footDown(foot: FootTracker, height: number, dt: number): boolean {
  const k = smoothK(FORGET_RATE, dt);
  foot.lo = height < foot.lo ? height : foot.lo + (height - foot.lo) * k;
  foot.hi = height > foot.hi ? height : foot.hi + (height - foot.hi) * k;
  const lift = foot.hi - foot.lo;
  if (++foot.n < LEAST_SAMPLES || lift < LEAST_LIFT) return false;
  const wasDown = foot.down;
  foot.down = wasDown ? height <= foot.lo + UP_ABOVE * lift : height < foot.lo + DOWN_BELOW * lift;
  return foot.down && !wasDown;
}
