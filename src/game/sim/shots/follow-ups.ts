// What a mechanic's shot does after it has hurt a fighter.
import { TAU } from '../../core/numbers';
import { nearestFoe } from '../combat/foes';
import { applyKnockback } from '../combat/statuses';
import { CHARGE_RECOVERY, NEVER } from '../constants';
import { showFx, showLine } from '../effects/attack-fx';
import type { AttackFxKind, DuelState, Fighter, MechanicTag, Projectile } from '../types';
import { angleTo, pointAt } from '../world/geometry';
import { copyOfShot, spawn, startingAt } from './spawn';
import { SURGE } from './tuning';

/**
 * One hit as a follow-up sees it. The hit function travels along as `resolveHit`, so a jump or a
 * burst can run the full damage path without this file importing it.
 */
interface Hit {
  state: DuelState;
  shot: Projectile;
  target: Fighter;
  owner: Fighter;
  /** A jump or a burst is a hit of its own. */
  resolveHit(state: DuelState, shot: Projectile, target: Fighter): void;
}

const CHAIN_JUMP_RANGE = 200;
const SHOTGUN = { pelletsToKnock: 3, knockback: 95 };
const SPORE = { speed: 0.35, decel: 1.2 };

/**
 * Tags without an entry have no follow-up here: the optional call in `mechanicOnHit` passes over
 * them.
 */
const FOLLOW_UPS: Partial<Record<MechanicTag, (hit: Hit) => void>> = {
  combo3: (hit) => showOnTarget(hit, 'heavy'),
  charge: gore,
  surge: buildCurrent,
  chain: jumpOn,
  venom: markOrBurst,
  spore: releaseSpores,
  shotgun: countPellet,
};

export function mechanicOnHit(hit: Hit, tag: MechanicTag): void {
  FOLLOW_UPS[tag]?.(hit);
}

/**
 * The charge ends at the first fighter it hurts, and the recovery time starts at once.
 */
function gore(hit: Hit): void {
  hit.owner.chargeT = 0;
  hit.owner.chargeRecT = CHARGE_RECOVERY;
  showOnTarget(hit, 'gore');
}

/**
 * The fade timer restarts even at full stacks. The early return keeps `surgeReady` to the one hit
 * that fills the last stack, and `Math.min` stops a soak bonus from going past the top.
 */
function buildCurrent({ state, owner }: Hit): void {
  owner.curT = SURGE.fadesAfter;
  if (owner.cur >= SURGE.stacks) return;
  const bonus = owner.pzRider?.kind === 'soak' ? (owner.pzRider.curBonus ?? 0) : 0;
  owner.cur = Math.min(SURGE.stacks, owner.cur + 1 + bonus);
  if (owner.cur === SURGE.stacks) showFx(state, 'surgeReady', owner, { idx: owner.idx });
}

/**
 * Each jump is a copy that keeps its `mech`, so `resolveHit` leads back here until `chainLeft` is
 * 0 or no foe fits. With `chainLeft` 2, up to two more fighters are hit.
 */
function jumpOn({ state, shot, target, owner, resolveHit }: Hit): void {
  if (shot.chainLeft <= 0) return;
  // A new array, so the shot that made the jump keeps its own list. It includes the present
  // target, which stops the chain from leaping back.
  const chainHit = [...(shot.chainHit ?? []), target.idx];
  const next = nearestFoe(
    state,
    owner,
    target,
    CHAIN_JUMP_RANGE,
    (foe) => foe.invincibleT <= 0 && !chainHit.includes(foe.idx),
  );
  if (!next) return;
  showLine(state, 'chain', target, next, { by: owner.idx, dtype: shot.type });
  // The copy sits on the side of `next` that faces the last target, so ordinary knockback pushes
  // away from there. `chainBase` stays as it was, so the damage does not shrink from jump to jump.
  const jump = copyOfShot(shot, {
    ...pointAt(next, angleTo(next, target), next.r),
    dmg: Math.round(shot.chainBase * shot.chainMult),
    chainLeft: shot.chainLeft - 1,
    chainHit,
  });
  resolveHit(state, jump, next);
}

function markOrBurst(hit: Hit): void {
  const { state, shot, target, owner } = hit;
  if (!target.alive) return;
  // A mark that has run out, or one set by another owner, is replaced instead of burst.
  if (target.venomBy !== owner.idx || target.venomUntil <= state.t) {
    target.venomUntil = state.t + shot.venomMark;
    target.venomBy = owner.idx;
    return;
  }
  // The mark is used up before the burst is resolved, and the burst has no `mech`, so it cannot
  // set a new mark or burst again.
  target.venomUntil = NEVER;
  showOnTarget(hit, 'blast');
  const edge = pointAt(target, angleTo(target, shot), target.r);
  hit.resolveHit(state, copyOfShot(shot, { ...edge, dmg: shot.venomBurst, mech: null }), target);
}

function releaseSpores({ state, shot, owner }: Hit): void {
  for (let i = 0; i < shot.sporeN; i++) {
    // Spores are spread evenly: with `sporeN` 4 they leave a quarter turn apart. Without `ringA0`
    // the shot's id serves as the starting angle, which turns the ring differently from shot to
    // shot.
    spawn(state, owner, (i / shot.sporeN) * TAU + (shot.ringA0 ?? shot.id), {
      ...startingAt(shot),
      spd: SPORE.speed * owner.projSpeed,
      life: shot.sporeLife,
      dmg: shot.sporeDmg,
      shape: 'dust',
      dustShot: true,
      poison: true,
      pierce: true,
      noBlock: true,
      decel: SPORE.decel,
    });
  }
}

function countPellet(hit: Hit): void {
  const { shot, target, owner } = hit;
  // Pellets still flying from an earlier volley must not add to the count of the present one.
  if (shot.volley !== owner.volleyN) return;
  const pellets = (owner.volleyHits[target.idx] ?? 0) + 1;
  owner.volleyHits[target.idx] = pellets;
  // An exact match, so the knock comes once per count: the third pellet shoves and a fourth does
  // not.
  if (pellets !== SHOTGUN.pelletsToKnock || !target.alive) return;
  applyKnockback(target, angleTo(owner, target), SHOTGUN.knockback);
  showOnTarget(hit, 'blast');
}

function showOnTarget({ state, shot, target, owner }: Hit, kind: AttackFxKind): void {
  showFx(state, kind, target, { idx: target.idx, by: owner.idx, dtype: shot.type });
}
