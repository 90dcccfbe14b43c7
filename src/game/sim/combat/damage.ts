// Taking health and keeping the books of it. Shots have their own, longer road in `shots/hit.ts`.
import { HIT_FLASH, REGEN_DELAY } from '../constants';
import { tellDamage } from '../hooks/rules';
import { kitOf } from '../hooks/super-kit';
import type { Blast, DamageKind, DuelState, Fighter, Point, Statuses } from '../types';
import { crackCratesInCircle } from '../world/breakables';
import { killIfDown } from './elimination';
import { opponentsWithin } from './foes';
import { grantBushSight, setStatus } from './statuses';

/** Records damage that the caller has already taken off the victim's health. */
export function noteDamage(
  state: DuelState,
  byIdx: number,
  victim: Fighter,
  amount: number,
  kind?: DamageKind,
): void {
  if (!(amount > 0)) return;
  const attacker = byIdx >= 0 ? state.fighters[byIdx] : undefined;
  if (attacker && attacker !== victim) {
    attacker.dmgDealt += amount;
    attacker.maxHit = Math.max(attacker.maxHit, amount);
  }
  victim.dmgTaken += amount;
  if (kind) victim.lastHitKind = kind;
  victim.minHp = Math.min(victim.minHp, Math.max(0, victim.hp));
  tellDamage(state, victim, amount, byIdx);
}

/** A step's worth of a field or a breath: no flash, and no test for death. */
export function wear(
  state: DuelState,
  byIdx: number,
  victim: Fighter,
  amount: number,
  kind: DamageKind,
): void {
  victim.hp -= amount;
  victim.regenDelay = REGEN_DELAY;
  victim.lastHitBy = byIdx;
  noteDamage(state, byIdx, victim, amount, kind);
}

/** A blow: like `wear`, with the hit flash. */
export function wound(
  state: DuelState,
  byIdx: number,
  victim: Fighter,
  amount: number,
  kind: DamageKind,
): void {
  victim.hitFlash = HIT_FLASH;
  wear(state, byIdx, victim, amount, kind);
}

/** The damage of specials and supers. Shields, damage reduction and elements do not count. */
export function directDamage(
  state: DuelState,
  attacker: Fighter,
  target: Fighter,
  damage: number,
  status?: Readonly<Statuses> | null,
): void {
  const isMate = state.teamMode && target !== attacker && target.team === attacker.team;
  if (!target.alive || target.invincibleT > 0 || isMate) return;
  const dmg = Math.round(damage * attacker.shardDmg * attacker.abilityScale * takenFactor(state, target));
  wound(state, attacker.idx, target, dmg, 'ability');
  setStatus(target, status);
  grantBushSight(attacker);
  const { idx, x, y } = target;
  state.events.push({ type: 'hit', idx, by: attacker.idx, x, y, dmg, dtype: attacker.type, crit: false });
  killIfDown(state, target);
}

/** Hits minions, opponents and crates in the circle, in that order. */
export function aoe(state: DuelState, attacker: Fighter, { x, y }: Point, { r, dmg, status }: Blast): void {
  if (state.minions.length > 0) kitOf(state)?.aoeMinions(state, attacker, x, y, r, dmg);
  for (const foe of opponentsWithin(state, attacker, { x, y }, r))
    directDamage(state, attacker, foe, dmg, status);
  crackCratesInCircle(state, x, y, r, shardScaledDamage(attacker, dmg));
}

export function shardScaledDamage(attacker: Fighter, damage: number): number {
  return Math.round(damage * attacker.shardDmg * attacker.abilityScale);
}

/** What a form does to the damage its wearer takes. */
export function takenFactor(state: DuelState, target: Fighter): number {
  return state.sr2 && target.form ? target.form.takenMul : 1;
}
