// What a shot does to the fighter it touches. The order of the factors decides the rounding.
import { SHARD_ABILITIES, typeMult } from '../../rules/combat';
import { BAL } from '../../rules/prism';
import { takenFactor, wound } from '../combat/damage';
import { killIfDown } from '../combat/elimination';
import { popMark, USUAL_MARK_BONUS } from '../combat/marks';
import { addSuperCharge, applyKnockback, grantBushSight, setStatus } from '../combat/statuses';
import { MELEE_WINDOW } from '../constants';
import { showFx } from '../effects/attack-fx';
import { kitOf } from '../hooks/super-kit';
import type { DuelEventOf, DuelState, Fighter, Projectile } from '../types';
import { angleTo } from '../world/geometry';
import { mechanicOnHit } from './follow-ups';
import { applyRider } from './rider';
import { lifeShare } from './spawn';
import { BODY_UNIT } from './tuning';

/**
 * Multipliers on damage, except `critAbove`, which is the type factor a hit must exceed to be
 * reported as a crit.
 */
const FACTOR = { stormOnWet: 1.25, shield: 0.4, reduction: 0.5, critAbove: 1.2 };
/** Orbs of one attack that hit again at once do less, and shove instead. */
const REPEAT_ORB = { within: 0.24, damage: 0.55, shove: 0.35 };
/**
 * Ink gains with age: a fresh shot does its plain damage, one at the end of its life 1 + 1.6 = 2.6
 * times as much.
 */
const INK_GROWTH = 1.6;
/**
 * The two add up to 1, so a fresh pellet does full damage and a spent one 55%.
 */
const FALLOFF = { least: 0.55, span: 0.45 };
/**
 * The push grows with damage up to the cap: 20 damage gives 5 + 11 = 16, and from 35 damage on it
 * stays at 24.
 */
const KNOCKBACK = { least: 5, perDamage: 0.55, most: 24, wave: 90 };
const STATUS_SECONDS = { poison: 2.2, wet: 3, tether: 2 };

/** The caller has found that they touch. The shot dies unless it pierces or is a wave. */
export function projHit(state: DuelState, shot: Projectile, target: Fighter): void {
  const shooter = state.fighters[shot.ownerIdx];
  // Waves come first because they treat the invincible differently: no `immune` event, and the
  // wave lives on.
  if (shot.wave) {
    waveHit(state, shot, target, shooter);
  } else if (target.invincibleT > 0) {
    state.events.push({ type: 'immune', idx: target.idx, by: shooter.idx, x: shot.x, y: shot.y });
    if (!shot.pierce) shot.dead = true;
  } else {
    hurt(state, shot, target, shooter);
    // Recorded before the cap is checked, so with a `pierceCap` of 2 the second fighter hurt ends
    // the shot. A cap of 0 means no limit.
    shot.pierced?.push(target.idx);
    const isSpent = shot.pierceCap > 0 && (shot.pierced?.length ?? 0) >= shot.pierceCap;
    if (!shot.pierce || isSpent) shot.dead = true;
  }
}

/** What holding five shards adds to a fire or an ice fighter's hits. */
export function applyShardAbility(shooter: Fighter, target: Fighter): void {
  if (shooter.shardAbility === 'fire') setStatus(target, { burnT: SHARD_ABILITIES.fire.burnSec });
  else if (shooter.shardAbility === 'ice') setStatus(target, { slowT: SHARD_ABILITIES.ice.slowSec });
}

/**
 * A wave has its own short damage path: shields, grit and damage reduction are not consulted, and
 * neither riders nor mechanics follow. `waveHit` lets it hurt a fighter once, however long they
 * overlap.
 */
function waveHit(state: DuelState, wave: Projectile, target: Fighter, shooter: Fighter): void {
  if (wave.waveHit?.includes(target.idx) || target.invincibleT > 0) return;
  wave.waveHit?.push(target.idx);
  // A missing or zero `waveBaseVsFire` falls back to `waveBase`.
  const base = (target.type === 'fire' && wave.waveBaseVsFire) || wave.waveBase;
  const typeFactor = typeMult(wave.type, target.type);
  // Rounded twice on purpose of order: base 33 at 1.5 becomes 50, and a mark bonus of 0.6 makes
  // that 80. Rounding once would give 79.
  const damage = Math.round(Math.round(base * typeFactor) * (1 + popMark(state, target, shooter)));
  setStatus(target, { wetT: wave.wet });
  wound(state, shooter.idx, target, damage, 'wave');
  grantBushSight(shooter);
  if (wave.waveKnock) applyKnockback(target, angleTo(wave, target), KNOCKBACK.wave);
  state.events.push(hitEvent(wave, target, damage, typeFactor));
  killIfDown(state, target);
}

/**
 * The damage is settled before any status is given, so a storm shot that wets its target gains the
 * wet bonus from the next hit on, not from this one. Riders and mechanics run after `killIfDown`
 * and may therefore meet a dead target.
 */
function hurt(state: DuelState, shot: Projectile, target: Fighter, shooter: Fighter): void {
  const isSuper = shot.shape === 'super';
  const base = baseDamage(state, shot, target, shooter);
  const advantage = typeMult(shot.type, target.type);
  // Resistance eats into the part above 1 only: 1.5 against a resistance of 0.5 becomes 1.25. A
  // disadvantage is left as it is.
  const typeFactor =
    advantage > 1 && target.edgeResist ? 1 + (advantage - 1) * (1 - target.edgeResist) : advantage;
  const damage = finalDamage(state, shot, target, shooter, base * typeFactor * shooter._zoneDmgMult);

  knockBack(shot, target, shooter, damage);
  wound(state, shooter.idx, target, damage, isSuper ? 'super' : 'attack');
  if (!isSuper) prickWithThorns(state, target, shooter, damage);
  giveStatuses(state, shot, target);
  if (!isSuper) applyShardAbility(shooter, target);
  grantBushSight(shooter);
  // Charge follows the base damage, so shields, types and marks do not change how fast a super
  // fills.
  if (!shot.noCharge) addSuperCharge(shooter, base);
  const event = hitEvent(shot, target, damage, typeFactor);
  if (shooter.prism) event.pz = 1;
  state.events.push(event);
  killIfDown(state, target);

  if (!isSuper) applyRider(state, shot, target, shooter, damage);
  if (shot.mech) mechanicOnHit({ state, shot, target, owner: shooter, resolveHit: projHit }, shot.mech);
  if (shot.chain || shot.link) kitOf(state)?.projPost(state, shot, target, shooter);
}

/**
 * Call it once per hit: for orbs it also writes the shared log and may shove the target. Falloff
 * is looked at first, then orbs, then ink.
 */
function baseDamage(state: DuelState, shot: Projectile, target: Fighter, shooter: Fighter): number {
  if (shot.falloff)
    return Math.round(shot.dmg * (FALLOFF.least + FALLOFF.span * lifeShare(shot, shot.maxLife)));
  const log = shot.orbitShot ? state.hitLogs[shot.sharedHitLog] : undefined;
  if (log) {
    const isRepeat = target.idx in log && state.t - log[target.idx] <= REPEAT_ORB.within;
    // Repeats refresh the time too. Hits at 1.0, 1.2 and 1.4 seconds make the second and the third
    // both repeats, though the third is 0.4 after the first.
    log[target.idx] = state.t;
    const full = shot.orbitBaseDmg || shot.dmg;
    if (!isRepeat) return full;
    applyKnockback(target, angleTo(shooter, target), REPEAT_ORB.shove * (shooter.r * BODY_UNIT));
    return Math.round(full * REPEAT_ORB.damage);
  }
  return shot.inkShot
    ? Math.round(shot.dmg * (1 + INK_GROWTH * (1 - lifeShare(shot, shot.inkMaxLife))))
    : shot.dmg;
}

/**
 * Everything is multiplied unrounded and rounded once at the end. Like `baseDamage` it must run
 * once per hit, since it spends a shield.
 */
function finalDamage(
  state: DuelState,
  shot: Projectile,
  target: Fighter,
  shooter: Fighter,
  raw: number,
): number {
  let damage = raw;
  if (target.wetT > 0 && shot.type === 'storm') damage *= FACTOR.stormOnWet;
  // Shields are counted in hits, not in damage: each takes 60% off one hit, however big, and is
  // gone.
  if (target.shield > 0) {
    damage *= FACTOR.shield;
    target.shield--;
  }
  if (target.damageReductionT > 0) damage *= FACTOR.reduction;
  damage *= takenFactor(state, target);
  // Grit of 0.3 turns 100 into 70 shortly after the target's own melee action. A `gritPierce` of 1
  // cancels it.
  if (state.t - target.lastMeleeT <= MELEE_WINDOW) damage *= 1 - target.grit * (1 - shooter.gritPierce);
  if (target.pzShredT > 0) damage *= 1 + target.pzShred;
  const isSuper = shot.shape === 'super';
  if (!isSuper && shooter.pzOverT > 0) damage *= BAL.OVERDRIVE_DMG;
  // Other hits do not even call `popMark`, which leaves the mark for a later one.
  if (isSuper || shot.popsMark) damage *= 1 + popMark(state, target, shooter);
  return Math.round(damage);
}

function knockBack(shot: Projectile, target: Fighter, shooter: Fighter, damage: number): void {
  // A set distance wins even for piercing shots and pushes away from the shooter. The usual push
  // goes away from the shot itself.
  if (shot.kbDist) {
    applyKnockback(target, angleTo(shooter, target), shot.kbDist);
  } else if (!shot.pierce && !shot.orbitShot && !shot.noKb) {
    applyKnockback(
      target,
      angleTo(shot, target),
      Math.min(KNOCKBACK.most, KNOCKBACK.least + KNOCKBACK.perDamage * damage),
    );
  }
}

/**
 * This runs before the target's own `killIfDown`, so a fatal hit is answered too. The prick goes
 * straight to `wound` and not through `projHit`, so it cannot set off thorns in return.
 */
function prickWithThorns(state: DuelState, target: Fighter, shooter: Fighter, damage: number): void {
  const prick = Math.round(damage * target.thorns);
  if (prick <= 0 || shooter === target || shooter.archetype !== 'brawler' || !shooter.alive) return;
  wound(state, target.idx, shooter, prick, 'thorns');
  showFx(state, 'thorns', shooter, { idx: target.idx });
  killIfDown(state, shooter);
}

function giveStatuses(state: DuelState, shot: Projectile, target: Fighter): void {
  // The longer time wins here and below, so a weak hit never cuts short a strong status. Mark and
  // tether further down are replaced outright, with their new owner.
  if (shot.poison) target.poisonedT = Math.max(target.poisonedT, STATUS_SECONDS.poison);
  if (shot.wetOnHit) target.wetT = Math.max(target.wetT, STATUS_SECONDS.wet);
  target.burnT = Math.max(target.burnT, shot.burnOnHit);
  target.slowT = Math.max(target.slowT, shot.slowOnHit);
  target.frozenT = Math.max(target.frozenT, shot.stunOnHit, shot.frozenOnHit);
  if (shot.markOnHit) {
    target.markT = shot.markOnHit;
    target.markBy = shot.ownerIdx;
    target.markBonus = shot.markBonus || USUAL_MARK_BONUS;
    showFx(state, 'mark', target, { idx: target.idx });
  }
  if (shot.tetherLen) {
    target.tetherT = shot.tetherT || STATUS_SECONDS.tether;
    target.tetherBy = shot.ownerIdx;
    target.tetherLen = shot.tetherLen;
    target.tetherDps = shot.tetherDps;
    showFx(state, 'tether', target, { idx: target.idx });
  }
}

function hitEvent(shot: Projectile, target: Fighter, dmg: number, typeFactor: number): DuelEventOf<'hit'> {
  return {
    type: 'hit',
    idx: target.idx,
    by: shot.ownerIdx,
    x: shot.x,
    y: shot.y,
    dmg,
    dtype: shot.type,
    crit: typeFactor > FACTOR.critAbove,
  };
}
