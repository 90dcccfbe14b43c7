// What a fighter's input asks for: where to go before anyone moves, and what to do once everyone has.
import { cos, sin } from '../../core/exact-math';
import { clamp } from '../../core/numbers';
import { fireBasicAttack } from '../attacks/fire';
import { useSpecial } from '../attacks/special';
import { nearestFoe } from '../combat/foes';
import { FIXED_DT, SUPER_WINDUP } from '../constants';
import type { DuelInput, DuelState, Fighter } from '../types';
import { angleTo, headingOf, wrapAngle } from '../world/geometry';
import { isCharging, steer, tryDash } from './motion';

/** A charge bends towards a foe that is near and nearly straight ahead. */
const HOMING = { range: 280, leastCosine: 0.82, turnRate: 4 };

/**
 * The dash is tried first because `isCharging` is false during one, so a dash begun now stops the
 * homing in the same step. `steer` comes last, as it turns the new charge direction into velocity.
 */
export function takeMoveInput(state: DuelState, fighter: Fighter, input: DuelInput): void {
  if (tryDash(fighter, input)) {
    const { idx, x, y } = fighter;
    state.events.push({ type: 'dash', idx, x, y, a: headingOf(fighter.dashDirX, fighter.dashDirY) });
  }
  if (isCharging(fighter)) homeCharge(state, fighter);
  steer(fighter, input);
}

/** Special, then super, then shot: a super begun in this step blocks the shot. */
export function takeActionInput(state: DuelState, fighter: Fighter, input: DuelInput): void {
  fighter._netLatencyMs = input.latencyMs ?? 0;
  if (input.special) useSpecial(state, fighter);
  if (input.super) startSuper(state, fighter);
  if (!input.fire) return;
  // Only a human's input sets the manual aim; for bots both fields are left untouched.
  if (!fighter.isBot) {
    fighter._manualAim = input.manualAim ? input.aim : null;
    fighter._manualAimDist = input.aimDist ?? 1;
  }
  fireBasicAttack(state, fighter);
}

function startSuper(state: DuelState, fighter: Fighter): void {
  // A refused super costs nothing: `superReady` stays set and a later input can try again.
  if (!fighter.superReady || fighter.superWindupT > 0 || fighter.dashT > 0) return;
  // The charge is spent when the windup begins, not when it ends.
  fighter.superReady = false;
  fighter.superCharge = 0;
  fighter.superWindupT = SUPER_WINDUP;
  const { idx, x, y, aim } = fighter;
  state.events.push({ type: 'superWindup', idx, x, y, aim });
}

function homeCharge(state: DuelState, fighter: Fighter): void {
  // The dot product divided by the gap is the cosine of the angle between charge and foe; above
  // 0.82 means within about 35 degrees to either side. Requiring a gap over 1 keeps the division
  // away from zero.
  const isAhead = (foe: Fighter, gap: number) =>
    gap > 1 &&
    ((foe.x - fighter.x) * fighter.chargeDirX + (foe.y - fighter.y) * fighter.chargeDirY) / gap >
      HOMING.leastCosine;
  const foe = nearestFoe(state, fighter, fighter, HOMING.range, isAhead);
  if (!foe) return;
  const heading = headingOf(fighter.chargeDirX, fighter.chargeDirY);
  // A `chargeTurn` of 0, the value for a profile without one, falls back to 4 radians per second.
  const greatestTurn = (fighter.chargeTurn || HOMING.turnRate) * FIXED_DT;
  // Wrapping the difference makes the charge turn the short way round: from heading 3 to a foe at
  // -3 the raw difference is -6, which wraps to about 0.28.
  fighter.aim = heading + clamp(wrapAngle(angleTo(fighter, foe) - heading), -greatestTurn, greatestTurn);
  fighter.chargeDirX = cos(fighter.aim);
  fighter.chargeDirY = sin(fighter.aim);
}
