// What can be done to a fighter short of hurting it: statuses, pushes, healing and super charge.
import { cos, sin } from '../../core/exact-math';
import { keysOf } from '../../core/records';
import { TIMED_STATUSES } from '../../rules/data/statuses';
import { FIXED_DT, KNOCKBACK_DECAY } from '../constants';
import type { Fighter, Statuses } from '../types';

const TIMERS = keysOf(TIMED_STATUSES);

/** Turns a distance into the velocity whose decay adds up to it. */
const KNOCKBACK_GAIN = (1 - KNOCKBACK_DECAY) / FIXED_DT;
const GREATEST_CHARGE_PER_HIT = 1.5;
const BUSH_SIGHT_AFTER_HIT = 1.5;

/** Timers keep the longer of their old and new time; the other statuses are replaced. */
export function setStatus(fighter: Fighter, statuses: Readonly<Statuses> | null | undefined): void {
  if (!statuses) return;
  for (const timer of TIMERS) {
    const seconds = statuses[timer];
    if (seconds !== undefined && seconds > fighter[timer]) fighter[timer] = seconds;
  }
  fighter.hasteT = statuses.hasteT ?? fighter.hasteT;
  fighter.shield = statuses.shield ?? fighter.shield;
  fighter.buff = statuses.buff ?? fighter.buff;
  fighter.buffT = statuses.buffT ?? fighter.buffT;
  fighter.nextShotMult = statuses.nextShotMult ?? fighter.nextShotMult;
  fighter.nextShotBurn = statuses.nextShotBurn ?? fighter.nextShotBurn;
}

/** `distance` is how far the push carries the fighter in all. */
export function applyKnockback(fighter: Fighter, angle: number, distance: number): void {
  const speed = distance * KNOCKBACK_GAIN;
  fighter.kvx += cos(angle) * speed;
  fighter.kvy += sin(angle) * speed;
}

export function heal(fighter: Fighter, amount: number): void {
  if (fighter.alive) fighter.hp = Math.min(fighter.max, fighter.hp + amount);
}

/** A hit as strong as the fighter's own shot, or one without a damage, is worth one charge. */
export function addSuperCharge(fighter: Fighter, damage?: number): void {
  if (!fighter.hasSuper || fighter.superReady) return;
  const ownShot = Math.max(1, (fighter.projDmg || 1) * (fighter.buff || 1));
  const worth = damage === undefined ? 1 : Math.min(GREATEST_CHARGE_PER_HIT, damage / ownShot);
  fighter.superCharge = Math.min(fighter.superMax, fighter.superCharge + worth * fighter.superRate);
  fighter.superReady = fighter.superCharge >= fighter.superMax;
}

/** Whoever lands a hit sees into bushes for a moment. */
export function grantBushSight(attacker: Fighter): void {
  attacker.revealBushT = Math.max(attacker.revealBushT, BUSH_SIGHT_AFTER_HIT);
}
