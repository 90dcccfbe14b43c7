// One step in the life of a fighter: its timers, its health and its move, in an order that peers rely on.
import { clamp } from '../../core/numbers';
import { own } from '../../core/own';
import { keysOf } from '../../core/records';
import { EW_BONUS, SHARD_ABILITIES } from '../../rules/combat';
import { TIMED_STATUSES, type TimedStatus } from '../../rules/data/statuses';
import { tickPhasedAttack } from '../attacks/phased';
import { noteDamage } from '../combat/damage';
import { killIfDown } from '../combat/elimination';
import { heal } from '../combat/statuses';
import { FIXED_DT as DT, REGEN_DELAY } from '../constants';
import { useSuper } from '../supers/release';
import type { DamageKind, DuelState, Fighter } from '../types';
import { distance, length, moveTowards } from '../world/geometry';
import { move, runDown, scaleVelocity, slowForAttack, tickCharge, tickDash, tickHindrances } from './motion';

/**
 * Seconds to fill the whole magazine, for fighters with no `refillSec`. With room for 3, a step of
 * 1/30 s adds 0.05.
 */
const PLAIN_REFILL_SECONDS = 2;
const REGEN_SHARE_PER_SECOND = 0.05;
const DAMAGE_OVER_TIME = { burn: 10, poison: 8, underReduction: 0.4 };
const TETHER_PULL = 280;
const HASTE = 1.25;
/** Counted down where they do something: above, or in `tickHindrances`. */
const EVENTFUL: readonly TimedStatus[] = [
  ...(['burnT', 'poisonedT', 'invisibleT'] as const),
  ...(['slowT', 'frozenT', 'shrunkT', 'phaseT', 'flyT', 'dizzyT'] as const),
];
/**
 * The eventful timers must be left out, or they would run down twice in a step.
 */
const PLAIN_TIMERS = keysOf(TIMED_STATUSES).filter((status) => !EVENTFUL.includes(status));
/** A fighter is hidden within this share of a bush's radius. */
const BUSH_COVER = 0.8;
/** Gas hurts in proportion to health, within limits, so that it is as urgent at every level. */
const GAS = { referenceHealth: 308, least: 0.4, most: 1.8 };

/**
 * Health is restored before damage is taken, and the velocity is scaled before `move` uses it.
 * Cover and gas are judged from the place reached by the move. The closing test catches burn,
 * poison and gas together; if the rope has already killed the fighter, `kill` returns at once.
 */
export function advanceFighter(state: DuelState, fighter: Fighter): void {
  tickPowers(state, fighter);
  tickAttack(state, fighter);
  regenerate(state, fighter);
  sufferOverTime(state, fighter);
  if (fighter.tetherT > 0) tickTether(state, fighter);
  tickStatuses(fighter);
  tickPhasedAttack(state, fighter, DT);
  // Read after `tickPhasedAttack`, so the slowdown fits the phase the attack is in now.
  if (fighter._atk) slowForAttack(fighter, fighter._atk.shape, fighter._atk.phase);
  if (state.elemZones) feelElementZone(state, state.elemZones, fighter);
  move(state, fighter, DT);
  hideInBush(state, fighter);
  if (isOutsideRing(state, fighter)) breatheGas(state, fighter);
  killIfDown(state, fighter);
}

function tickPowers(state: DuelState, fighter: Fighter): void {
  fighter.fireCd = runDown(fighter.fireCd, DT);
  fighter.specialCd = runDown(fighter.specialCd, DT);
  tickDash(fighter, DT);
  if (fighter.superWindupT > 0) {
    fighter.superWindupT = runDown(fighter.superWindupT, DT);
    // The super goes off in the one step where the windup reaches 0. This and the similar tests
    // below need `runDown` to stop at exactly 0.
    if (fighter.superWindupT === 0) useSuper(state, fighter);
  }
  if (fighter.buffT > 0) {
    fighter.buffT = runDown(fighter.buffT, DT);
    if (fighter.buffT === 0) fighter.buff = 1;
  }
  fighter.hitFlash = runDown(fighter.hitFlash, DT);
  fighter.superActiveT = runDown(fighter.superActiveT, DT);
}

function tickAttack(state: DuelState, fighter: Fighter): void {
  const { ammo, ammoMax, refillSec } = fighter;
  if (ammo < ammoMax)
    fighter.ammo = Math.min(ammoMax, ammo + (DT * ammoMax) / (refillSec || PLAIN_REFILL_SECONDS));
  // Charges and the `cur` countdown belong to `funAtk`; ammo refills without it.
  if (!state.funAtk) return;
  tickCharge(fighter, DT);
  if (fighter.curT > 0) {
    fighter.curT = runDown(fighter.curT, DT);
    if (fighter.curT === 0) fighter.cur = 0;
  }
}

function regenerate(state: DuelState, fighter: Fighter): void {
  // The step that ends the delay does not heal yet. After it, a fighter with 300 health regains
  // 0.5 a step, or 15 a second, unless it stands outside the ring.
  if (fighter.regenDelay > 0) fighter.regenDelay = runDown(fighter.regenDelay, DT);
  else if (fighter.hp < fighter.max && !isOutsideRing(state, fighter))
    heal(fighter, DT * fighter.max * REGEN_SHARE_PER_SECOND);
  // Comes on top of the usual healing and waits for neither the delay nor the ring. The test for
  // health above 0 keeps it from lifting a fighter that is already down.
  if (fighter.shardAbility === 'nature' && fighter.hp > 0 && fighter.hp < fighter.max) {
    heal(fighter, fighter.max * SHARD_ABILITIES.nature.regenPctPerSec * DT);
  }
}

/** Invincibility does not help against these, and they kill only at the end of the fighter's turn. */
function sufferOverTime(state: DuelState, fighter: Fighter): void {
  // Burn and poison are booked to whoever hit last, even if someone else set them. A burn takes 10
  // / 30, about 0.33 a step, or 0.13 under damage reduction.
  if (fighter.burnT > 0) {
    fighter.burnT = runDown(fighter.burnT, DT);
    suffer(state, fighter, DAMAGE_OVER_TIME.burn, fighter.lastHitBy, 'burn');
  }
  if (fighter.poisonedT > 0) {
    fighter.poisonedT = runDown(fighter.poisonedT, DT);
    suffer(state, fighter, DAMAGE_OVER_TIME.poison, fighter.lastHitBy, 'poison');
  }
  if (fighter.pzDotT > 0) {
    fighter.pzDotT = runDown(fighter.pzDotT, DT);
    suffer(state, fighter, fighter.pzDotDps, fighter.pzDotBy, 'burn');
  }
  if (fighter.pzDotT === 0) fighter.pzDotDps = 0;
}

/**
 * Unlike `wear`, this leaves `lastHitBy` alone, so the credit for a kill stays with the last
 * direct hit.
 */
function suffer(
  state: DuelState,
  fighter: Fighter,
  perSecond: number,
  byIdx: number,
  kind: DamageKind,
): void {
  const amount = DT * perSecond * (fighter.damageReductionT > 0 ? DAMAGE_OVER_TIME.underReduction : 1);
  fighter.hp -= amount;
  fighter.regenDelay = REGEN_DELAY;
  noteDamage(state, byIdx, fighter, amount, kind);
}

/**
 * A rope whose holder has fallen ends at once. Otherwise it pulls, and hurts, only while stretched
 * beyond its length.
 */
function tickTether(state: DuelState, fighter: Fighter): void {
  const holder = state.fighters[fighter.tetherBy];
  fighter.tetherT = holder?.alive ? runDown(fighter.tetherT, DT) : 0;
  if (!holder?.alive) return;
  const gap = distance(fighter, holder);
  if (gap <= fighter.tetherLen) return;
  // The pull stops at the rope's length. At most it is 280 / 30, about 9.3 units a step: with a
  // length of 200, a gap of 205 closes by 5 and one of 230 by 9.3.
  moveTowards(fighter, holder, gap, Math.min(gap - fighter.tetherLen, TETHER_PULL * DT));
  if (fighter.tetherDps <= 0) return;
  const amount = fighter.tetherDps * DT;
  fighter.hp -= amount;
  fighter.regenDelay = REGEN_DELAY;
  noteDamage(state, holder.idx, fighter, amount, 'attack');
  killIfDown(state, fighter);
}

function tickStatuses(fighter: Fighter): void {
  fighter.pzShredT = runDown(fighter.pzShredT, DT);
  fighter.pzOverT = runDown(fighter.pzOverT, DT);
  fighter.markT = runDown(fighter.markT, DT);
  if (fighter.invisibleT > 0) {
    fighter.invisibleT = runDown(fighter.invisibleT, DT);
    // The shot multiplier ends together with invisibility, used or not.
    if (fighter.invisibleT === 0) fighter.nextShotMult = 1;
  }
  fighter.reviveShieldT = runDown(fighter.reviveShieldT, DT);
  if (fighter.hasteT > 0) {
    fighter.hasteT = runDown(fighter.hasteT, DT);
    scaleVelocity(fighter, HASTE);
  }
  tickHindrances(fighter, DT);
  for (const timer of PLAIN_TIMERS) fighter[timer] = runDown(fighter[timer], DT);
}

function feelElementZone(state: DuelState, zones: readonly string[], fighter: Fighter): void {
  // The zones are equal upright strips. With five on a width of 950, x = 400 falls into index 2.
  // The minimum keeps a fighter at the far edge in the last strip.
  const element = zones[Math.min(zones.length - 1, Math.floor((fighter.x * zones.length) / state.W))];
  const bonuses = own(EW_BONUS, element);
  const bonus = bonuses && own(bonuses, fighter.type);
  // Written anew each step, so a bonus does not outlast the stay in its strip. Unlisted pairs of
  // element and type get 1.
  fighter._zoneDmgMult = bonus?.d ?? 1;
  scaleVelocity(fighter, bonus?.s ?? 1);
}

function hideInBush(state: DuelState, fighter: Fighter): void {
  const { bushes } = state.arena;
  const { x, y } = fighter;
  let found = -1;
  let nearest = Number.POSITIVE_INFINITY;
  for (let i = 0; i < bushes.length; i++) {
    const bush = bushes[i];
    // The sideways distance alone rules out most far bushes before the full distance is worked
    // out.
    if (Math.abs(bush.x - x) >= bush.r || bush.noHide) continue;
    const gap = length(bush.x - x, bush.y - y);
    if (gap >= bush.r * BUSH_COVER || gap >= nearest) continue;
    found = i;
    nearest = gap;
  }
  fighter.inBushIdx = found;
  fighter.hidden = found >= 0;
  // Adds up time under cover without a break; going straight from one bush into another does not
  // reset it.
  fighter.inBushT = fighter.hidden ? fighter.inBushT + DT : 0;
}

function isOutsideRing({ ring }: DuelState, fighter: Fighter): boolean {
  return length(fighter.x - ring.cx, fighter.y - ring.cy) > ring.r;
}

/**
 * A maximum health of 308 takes the ring's damage as it is, 616 would double it but stops at 1.8,
 * and 100 is raised to 0.4. The index -1 books the damage to nobody, yet `lastHitBy` stays, so a
 * death in the gas still credits the last attacker.
 */
function breatheGas(state: DuelState, fighter: Fighter): void {
  const amount = state.ring.dmg * DT * clamp(fighter.max / GAS.referenceHealth, GAS.least, GAS.most);
  fighter.hp -= amount;
  noteDamage(state, -1, fighter, amount, 'gas');
}
