// What makes the controls feel crisp, and the lag that keeps drawn positions behind while time is held.
import { clamp01 } from '../../../game/core/numbers';

/** In force while the flag `crispCtl3d` is on. Rates are per second, buffers and windows in seconds. */
export const CONTROL_FEEL = {
  camFollow: 14,
  /** Arena units the hero may move before the camera follows. */
  deadZone: 12,
  leadRate: 6,
  heroTurn: 36,
  /** How long a press that the simulation could not act on yet is tried again. */
  fireBuf: 0.18,
  dashBuf: 0.12,
  /** A shot confirmed this soon after its predicted flash does not flash again. */
  predictWin: 0.25,
} as const;

const HOLD = { longest: 0.09, catchUpRate: 42, negligible: 0.0001, fullSpeed: 0.999 } as const;

interface Point {
  x: number;
  y: number;
}

/** The simulation never slows down, so slowed views fall a little behind it and catch up afterwards. */
export function holdLag(lag: number, slow: number, dt: number): number {
  if (dt <= 0) return lag;
  const speed = clamp01(slow);
  if (speed < HOLD.fullSpeed) return Math.min(HOLD.longest, lag + (1 - speed) * dt);
  const left = lag * Math.exp(-HOLD.catchUpRate * dt);
  return left < HOLD.negligible ? 0 : left;
}

/** Writes into `out` where the fighter was `lag` seconds ago. */
export function lagBack(
  out: Point,
  position: Readonly<Point>,
  fighter: { vx: number; vy: number; alive: boolean },
  lag: number,
): Point {
  const seconds = fighter.alive ? lag : 0;
  out.x = position.x - fighter.vx * seconds;
  out.y = position.y - fighter.vy * seconds;
  return out;
}

/** Seconds by which a projectile is drawn ahead; it is never drawn more than `cap` units behind. */
export function projectileShift(lead: number, lag: number, speed: number, cap = 45): number {
  const shift = lead - lag;
  return shift < 0 && speed > 0 ? Math.max(shift, -cap / speed) : shift;
}
