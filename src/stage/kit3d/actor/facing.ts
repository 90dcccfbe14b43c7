// Which way a moving, aiming creature faces, how fast it turns, and how it sways when hit.
// A heading is a simulation angle; a yaw is its negative, the turn of a scene object.
import { clamp } from '../../../game/core/numbers';
import { smoothK, wrapAngle } from '../rates';

export const FACING = {
  /** Largest turn of the body from its motion toward the aim. */
  twist: 0.3,
  twistShot: 0.6,
  /** An aim this far from the motion starts, and ends, backpedalling. */
  backIn: 2.35,
  backOut: 1.95,
  /** Seconds after a shot in which the creature counts as shooting. */
  shotFace: 0.22,
  velRate: 14,
  moveMin: 30,
  omegaHero: 30,
  maxRateHero: 21,
  omega: 20,
  maxRate: 14,
} as const;

const SWAY = { omega: 26, damping: 0.42, kick: 3.4, limit: 0.3 };
/** Springs take steps no longer than this rate allows, so that a long frame cannot unsettle them. */
const SPRING_HERTZ = 120;
const TURN_DECAY = 12;

type FacingState = ReturnType<typeof newFacingState>;
type SwayState = ReturnType<typeof newSwayState>;
type Stance = 'free' | 'aiming' | 'shooting';

export function newFacingState(heading: number) {
  return { vx: 0, vy: 0, back: false, yaw: -heading, w: 0 };
}

/** The heading to turn to, or nothing to keep the present one. */
export function facingTarget(
  state: FacingState,
  vx: number,
  vy: number,
  aim: number,
  stance: Stance,
  dt: number,
): number | undefined {
  const sound = Number.isFinite(vx) && Number.isFinite(vy);
  const k = smoothK(FACING.velRate, dt);
  state.vx += ((sound ? vx : 0) - state.vx) * k;
  state.vy += ((sound ? vy : 0) - state.vy) * k;
  const aimed = Number.isFinite(aim) && stance !== 'free';
  const moving = Math.hypot(state.vx, state.vy) >= FACING.moveMin;
  const motion = Math.atan2(state.vy, state.vx);
  const apart = aimed && moving ? wrapAngle(aim - motion) : 0;
  state.back = Math.abs(apart) > (state.back ? FACING.backOut : FACING.backIn);
  if (!moving) return aimed ? aim : undefined;
  const twist = stance === 'shooting' ? FACING.twistShot : FACING.twist;
  return state.back ? aim : motion + clamp(apart, -twist, twist);
}

/** Answers the new yaw. */
export function turnFacing(
  state: FacingState,
  heading: number | undefined,
  dt: number,
  hero: boolean,
): number {
  if (!(dt > 0)) return state.yaw;
  if (heading === undefined) {
    state.w *= Math.exp(-TURN_DECAY * dt);
    return state.yaw;
  }
  const omega = hero ? FACING.omegaHero : FACING.omega;
  const maxRate = hero ? FACING.maxRateHero : FACING.maxRate;
  const steps = Math.ceil(SPRING_HERTZ * dt);
  for (let step = 0; step < steps; step++) {
    const pull = omega * omega * wrapAngle(-heading - state.yaw) - 2 * omega * state.w;
    state.w = clamp(state.w + (pull * dt) / steps, -maxRate, maxRate);
    state.yaw = wrapAngle(state.yaw + (state.w * dt) / steps);
  }
  return state.yaw;
}

/** Negative when moving backwards. */
export function forwardSpeed(vx: number, vy: number, yaw: number): number {
  return vx * Math.cos(-yaw) + vy * Math.sin(-yaw);
}

export function newSwayState() {
  return { ax: 0, az: 0, vx: 0, vz: 0 };
}

export function kickSway(state: SwayState, dx: number, dz: number, strength: number): void {
  const length = Math.hypot(dx, dz);
  if (!(length >= 1e-6)) return;
  state.vx += (dx / length) * SWAY.kick * strength;
  state.vz += (dz / length) * SWAY.kick * strength;
}

export function stepSway(state: SwayState, dt: number): void {
  const steps = Math.ceil(SPRING_HERTZ * dt);
  for (let step = 0; step < steps; step++) {
    state.vx += (swayPull(state.ax, state.vx) * dt) / steps;
    state.vz += (swayPull(state.az, state.vz) * dt) / steps;
    state.ax = clamp(state.ax + (state.vx * dt) / steps, -SWAY.limit, SWAY.limit);
    state.az = clamp(state.az + (state.vz * dt) / steps, -SWAY.limit, SWAY.limit);
  }
}

function swayPull(tilt: number, rate: number): number {
  return -SWAY.omega * SWAY.omega * tilt - 2 * SWAY.damping * SWAY.omega * rate;
}
