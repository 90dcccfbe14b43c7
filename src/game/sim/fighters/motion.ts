// How one body moves in a step. The host's step and a guest's prediction both use exactly this.
import { cos, pow, sin } from '../../core/exact-math';
import {
  CHARGE_RECOVERY,
  CHARGE_SPEED,
  DASH_COOLDOWN,
  DASH_DUR,
  FIXED_DT,
  KNOCKBACK_DECAY,
} from '../constants';
import { gridIn, type NavLayout } from '../nav/cache';
import { freeIfStuck, passesThrough, placeAt, settle } from '../nav/clear-spot';
import { isInPocket, navNearestInComp } from '../nav/grid';
import type { AttackPhase, DuelInput, Mover, World } from '../types';
import { keepInArena } from '../world/bounds';
import { length } from '../world/geometry';

const SPEED_FACTOR = { dash: 3, chargeRecovery: 0.35, slowed: 0.5, shrunk: 0.65 };
/**
 * Factors by attack shape and phase. A shape that is not listed keeps its full speed.
 */
const PHASE_SPEED: Readonly<Record<string, Record<AttackPhase, number> | undefined>> = {
  solarorbit: { windup: 1, active: 0.55, recovery: 0.75 },
  combo3: { windup: 0.4, active: 0.7, recovery: 0.7 },
};
const CENTRED_STICK = 0.01;
const SPENT_KNOCKBACK = 0.5;
const STEPS_BEFORE_RESCUE = 15;

/** True when a dash began. */
export function tryDash(body: Mover, input: DuelInput): boolean {
  if (!input.dash || body.dashCd > 0 || body.dashT > 0 || body.frozenT > 0 || body.superWindupT > 0)
    return false;
  const tilt = length(input.mx, input.my);
  // Dividing by the tilt gives a unit direction, so a half-pushed stick dashes as fast as a full
  // one: 0.3 and 0.4 become 0.6 and 0.8. A centred stick dashes along the aim. Dizziness reverses
  // the stick but not the aim.
  body.dashDirX = tilt > CENTRED_STICK ? (stickSign(body) * input.mx) / tilt : cos(body.aim);
  body.dashDirY = tilt > CENTRED_STICK ? (stickSign(body) * input.my) / tilt : sin(body.aim);
  body.dashT = DASH_DUR;
  body.dashCd = DASH_COOLDOWN;
  return true;
}

export function isCharging(body: Mover): boolean {
  return body.chargeT > 0 && body.dashT <= 0 && body.superWindupT <= 0;
}

/** Sets the velocity and the facing that the input asks for. */
export function steer(body: Mover, input: DuelInput): void {
  // Returning here also skips the aim below, so the facing is locked during a super's windup.
  if (body.superWindupT > 0) {
    setVelocity(body, 0, 0, 0);
    return;
  }
  // A dash takes precedence over a charge. It scales with the body's own speed, while a charge has
  // one speed for all.
  if (body.dashT > 0) {
    setVelocity(body, body.dashDirX, body.dashDirY, body.speed * SPEED_FACTOR.dash);
  } else if (body.chargeT > 0) {
    setVelocity(body, body.chargeDirX, body.chargeDirY, CHARGE_SPEED);
  } else {
    // A tilt under 1 gives proportionally less speed, and a longer one is shortened: 1 and 1 on
    // the diagonal has length 1.41 but yields plain `speed`. For a dizzy body the divisor is
    // negative, which turns the movement round.
    const tilt = stickSign(body) * Math.max(1, length(input.mx, input.my));
    setVelocity(body, input.mx / tilt, input.my / tilt, body.speed);
  }
  body.aim = input.aim ?? body.aim;
}

/**
 * Ends on exactly 0 instead of passing below it, so callers may test for `=== 0`.
 */
export function runDown(seconds: number, dt: number): number {
  return seconds > dt ? seconds - dt : 0;
}

export function tickDash(body: Mover, dt: number): void {
  body.dashCd = runDown(body.dashCd, dt);
  body.dashT = runDown(body.dashT, dt);
}

/**
 * Call this after `steer`, which assigns the velocity afresh and would wipe out the slowing. The
 * step that ends a charge already counts as recovery, since the second block runs straight after
 * the first.
 */
export function tickCharge(body: Mover, dt: number): void {
  if (body.chargeT > 0) {
    body.chargeT = runDown(body.chargeT, dt);
    if (body.chargeT === 0) body.chargeRecT = CHARGE_RECOVERY;
  }
  if (body.chargeRecT > 0) {
    body.chargeRecT = runDown(body.chargeRecT, dt);
    scaleVelocity(body, SPEED_FACTOR.chargeRecovery);
  }
}

/** Runs down the statuses that a guest can feel, and lets them hinder the body. */
export function tickHindrances(body: Mover, dt: number): void {
  // The slow is counted down before it is tested, freezing and shrinking after. With one step
  // left, a slow no longer hinders, while a freeze still holds the body.
  body.slowT = runDown(body.slowT, dt);
  if (body.frozenT > 0) setVelocity(body, 0, 0, 0);
  else if (body.slowT > 0) scaleVelocity(body, SPEED_FACTOR.slowed);
  // Shrinking adds to a slow: together they leave 0.5 * 0.65 = 0.325 of the speed.
  if (body.shrunkT > 0) scaleVelocity(body, SPEED_FACTOR.shrunk);
  body.frozenT = runDown(body.frozenT, dt);
  body.shrunkT = runDown(body.shrunkT, dt);
  body.phaseT = runDown(body.phaseT, dt);
  body.flyT = runDown(body.flyT, dt);
  body.dizzyT = runDown(body.dizzyT, dt);
}

export function slowForAttack(body: Mover, shape: string, phase: AttackPhase): void {
  scaleVelocity(body, PHASE_SPEED[shape]?.[phase] ?? 1);
}

export function scaleVelocity(body: Mover, factor: number): void {
  body.vx *= factor;
  body.vy *= factor;
}

/**
 * Knockback is kept apart from the steered velocity, so input can't cancel it. The arena's bounds
 * hold for every body, but one that passes through obstacles is not settled out of them.
 */
export function move(world: World, body: Mover, dt: number): void {
  body.x += (body.vx + body.kvx) * dt;
  body.y += (body.vy + body.kvy) * dt;
  keepInArena(world, body, body.r);
  if (!passesThrough(body)) settle(world, body);
  if (body.kvx !== 0 || body.kvy !== 0) decayKnockback(body, dt);
}

/** Takes the steps that the body has spent in a sealed pocket so far, and answers the new count. */
export function rescueFromPocket(world: World, layout: NavLayout, body: Mover, steps: number): number {
  // While the body passes through obstacles its count is held, neither growing nor reset.
  if (passesThrough(body)) return steps;
  freeIfStuck(world, body);
  const grid = gridIn(layout, body.r, body.type);
  if (!isInPocket(grid, body.x, body.y)) return 0;
  // Counts up to 14 are only recorded; the fifteenth step in a row within a pocket moves the body
  // out.
  if (steps + 1 < STEPS_BEFORE_RESCUE) return steps + 1;
  // Without a nearest open spot the body stays where it is, and the count still starts over.
  placeAt(body, navNearestInComp(grid, body.x, body.y) ?? body);
  // Knockback left over would go on pushing the body from its new place.
  body.kvx = 0;
  body.kvy = 0;
  return 0;
}

function stickSign(body: Mover): number {
  return body.dizzyT > 0 ? -1 : 1;
}

function setVelocity(body: Mover, dx: number, dy: number, speed: number): void {
  body.vx = dx * speed;
  body.vy = dy * speed;
}

function decayKnockback(body: Mover, dt: number): void {
  // The constant is the decay for one fixed step. Another `dt` takes the matching power, so two
  // half steps decay as much as one whole step.
  const decay = dt === FIXED_DT ? KNOCKBACK_DECAY : pow(KNOCKBACK_DECAY, dt / FIXED_DT);
  body.kvx *= decay;
  body.kvy *= decay;
  // Both parts must be small before either is cleared. Exact zeros let `move` skip the decay from
  // then on.
  if (Math.abs(body.kvx) >= SPENT_KNOCKBACK || Math.abs(body.kvy) >= SPENT_KNOCKBACK) return;
  body.kvx = 0;
  body.kvy = 0;
}
