// What the rules do to a fighter to bring it back, set it aside or hold it in place.
import { keysOf } from '../../core/records';
import { TIMED_STATUSES, type TimedStatus } from '../../rules/data/statuses';
import type { Fighter } from '../types';

/** Fire and water stay on a refreshed fighter, and leave only a revived one. */
const STAYING: readonly TimedStatus[] = ['burnT', 'wetT'];
const TIMERS = [
  ...keysOf(TIMED_STATUSES).filter((status) => !STAYING.includes(status)),
  'superActiveT',
  'pzDotT',
  'pzShredT',
  'pzOverT',
  'buffT',
  'fireCd',
  'dashCd',
  'chargeT',
  'chargeRecT',
  'hitFlash',
] as const satisfies readonly (keyof Fighter)[];

/** Alive at full health, at rest and in the open. */
export function revive(fighter: Fighter): void {
  fighter.alive = true;
  fighter.eliminated = false;
  fighter.respawnT = 0;
  fighter.placement = 0;
  fighter.hp = fighter.max;
  fighter.shield = 0;
  fighter.burnT = 0;
  fighter.wetT = 0;
  fighter.dashT = 0;
  fighter.superWindupT = 0;
  fighter.lastHitBy = -1;
  halt(fighter);
  expose(fighter);
}

/** No status, a full clip, no attack under way. The super charge stays. */
export function refresh(fighter: Fighter): void {
  for (const timer of TIMERS) fighter[timer] = 0;
  fighter.buff = 1;
  fighter.nextShotMult = 1;
  fighter.nextShotBurn = false;
  fighter.ammo = fighter.ammoMax;
  fighter._atk = null;
}

export function halt(fighter: Fighter): void {
  fighter.vx = 0;
  fighter.vy = 0;
  fighter.kvx = 0;
  fighter.kvy = 0;
}

/** No bush hides it in this step. */
export function expose(fighter: Fighter): void {
  fighter.hidden = false;
  fighter.inBushIdx = -1;
  fighter.inBushT = 0;
}

/** It keeps its index but takes no part. */
export function setAside(fighter: Fighter): void {
  fighter.alive = false;
  fighter.dormant = true;
}

export function armSuper(fighter: Fighter): void {
  fighter.superCharge = fighter.superMax;
  fighter.superReady = true;
}
