// Smoothing and counting that give the same result however time is cut into frames.

/** The share of the remaining distance to cover this frame: `value += (target - value) * smoothK(rate, dt)`. */
export function smoothK(rate: number, dt: number): number {
  return 1 - Math.exp(-rate * dt);
}

/** The rate that covers the share `k` (below 1) in one frame at 60 frames a second. */
export function rateFrom60(k: number): number {
  return -Math.log(1 - k) * 60;
}

/** The exact rate for a factor that was tuned as `factor * dt` at 60 frames a second. */
export function rateFromPerSecond(factor: number): number {
  return rateFrom60(Math.min(0.99, factor / 60));
}

/** Whole spawns due this frame, and the remainder to carry into the next. */
export function countAcc(acc: number, rate: number, dt: number): { n: number; acc: number } {
  if (!(dt > 0)) return { n: 0, acc };
  const total = acc + rate * dt;
  const n = Math.floor(total + 1e-6);
  return { n, acc: Math.max(0, total - n) };
}

interface ThinnedTime {
  /** Seconds held back. */
  dt: number;
  /** Calls counted. */
  n: number;
}

/** The time step to use now, or -1 to skip this frame. While `thin`, only every n-th call gets the summed time. */
export function thinnedStep(state: ThinnedTime, dt: number, thin: boolean, every: number): number {
  state.dt += dt;
  if (thin && ++state.n % every !== 0) return -1;
  const held = state.dt;
  state.dt = 0;
  return held;
}

/** The same direction, between -pi and pi. */
export function wrapAngle(angle: number): number {
  return Math.atan2(Math.sin(angle), Math.cos(angle));
}
