// What zones, prism fields and breath cones do in a step. An effect still acts in the step in which its time runs out.
import { TAU } from '../../core/numbers';
import { aoe, directDamage, shardScaledDamage, wear } from '../combat/damage';
import { killIfDown } from '../combat/elimination';
import { isLiveFoe, isVisible, nearestFoe, opponentsWithin } from '../combat/foes';
import { addSuperCharge, applyKnockback, grantBushSight, heal, setStatus } from '../combat/statuses';
import { FIXED_DT as DT } from '../constants';
import { showLine } from '../effects/attack-fx';
import { zoneBurst } from '../effects/zones';
import { kitOf } from '../hooks/super-kit';
import { placeAt } from '../nav/clear-spot';
import { startingAt, superSpawn } from '../shots/spawn';
import type { Circle, ConeEffect, DuelEffect, DuelState, Fighter, PrismField, ZoneEffect } from '../types';
import { crackCratesInCircle, damageCover, damageCrate, nearestCrate } from '../world/breakables';
import { angleTo, distance, moveTowards, pointAt, wrapAngle } from '../world/geometry';

/** A tracking zone stands still this long before it acts, so that its target can get away. */
const TRACK_WARNING = 0.3;
/**
 * Measured from the zone and not from its owner, so a chasing zone can go after a foe far away
 * from the fighter that cast it.
 */
const CHASE_SIGHT = 900;
/**
 * Closer to the centre than this a field stops pulling, so a foe held there is not tugged to and
 * fro.
 */
const PULL_DEAD_ZONE = 6;
/**
 * A turret that finds no target looks again after this many seconds instead of waiting out its
 * full `every`.
 */
const TURRET_IDLE = 0.1;
const BLAST_LINGER = 0.35;
/** Shards thrown by a blast start this far from its centre. */
export const SHARD_RING_RADIUS = 22;

/**
 * Lowers the clock of each effect, lets it act, then drops those that ran out. Setting `t` to 0
 * inside a tick is therefore how an effect ends itself early.
 */
export function tickEffects(state: DuelState): void {
  if (state.effects.length === 0) return;
  // Effects that are added on the way take part in this same walk.
  for (const effect of state.effects) {
    // The clock goes down before the effect acts, so a `t` of 0 or less tells the tick that this
    // is the last step. The closing status of a cone depends on that.
    effect.t -= DT;
    const owner = state.fighters[effect.o];
    if (owner) tickEffect(state, effect, owner);
    else effect.t = 0;
  }
  // The list is replaced and not edited in place, so a reference to `state.effects` must not be
  // kept from one step to the next.
  if (state.effects.some((effect) => effect.t <= 0))
    state.effects = state.effects.filter((effect) => effect.t > 0);
}

function tickEffect(state: DuelState, effect: DuelEffect, owner: Fighter): void {
  const kit = kitOf(state);
  if (effect.kind === 'zone') {
    // Both hooks also run while the zone waits out its delay, and for modes that tickZone has no
    // branch for.
    kit?.zonePre(state, effect, DT, owner);
    tickZone(state, effect, owner);
    kit?.zonePost(state, effect, DT, owner);
  } else if (effect.kind === 'link') {
    kit?.linkTick(state, effect, DT);
  } else if (effect.kind === 'prismfield') {
    tickPrismField(state, effect, owner);
  } else {
    tickCone(state, effect, owner);
  }
}

function tickZone(state: DuelState, zone: ZoneEffect, owner: Fighter): void {
  const elapsed = zone.maxT - zone.t;
  // Comes before the delay test, so a following zone moves with its owner even while it waits.
  // Once the owner is dead it stays where it was last put.
  if (zone.follow && owner.alive) placeAt(zone, owner);
  if (elapsed < zone.delay) {
    const tracked = typeof zone.track === 'number' ? state.fighters[zone.track] : undefined;
    // With a delay of 1 the zone sticks to its target until 0.7 seconds have passed, then holds
    // still for the last 0.3.
    if (tracked?.alive && zone.delay - elapsed > TRACK_WARNING) placeAt(zone, tracked);
    return;
  }
  if (zone.chase) chase(state, zone, owner, zone.chase);
  if (zone.mode === 'field') tickField(state, zone, owner);
  else if (zone.mode === 'turret') tickTurret(state, zone, owner);
  else if (zone.mode === 'decoy') tickDecoy(state, zone, owner);
  else if (zone.mode === 'blast' && !zone.fired) detonate(state, zone, owner);
  else if (zone.mode === 'pulse') tickPulse(state, zone, owner);
}

function chase(state: DuelState, zone: ZoneEffect, owner: Fighter, speed: number): void {
  const foe = nearestFoe(state, owner, zone, CHASE_SIGHT);
  const gap = foe ? distance(zone, foe) : 0;
  // The step is cut to the gap, so the zone stops on the foe and does not swing past it. At a gap
  // of 0 there is no direction to move in.
  if (foe && gap > 0) moveTowards(zone, foe, gap, Math.min(gap, speed * DT));
}

function tickField(state: DuelState, zone: ZoneEffect, owner: Fighter): void {
  const damage = zone.dps * DT * owner.abilityScale;
  for (const foe of state.fighters) {
    if (!isExposed(state, owner, zone, foe)) continue;
    // A field without damage still gives its status and pulls; only wear, super charge and the
    // death check are skipped.
    if (damage > 0) {
      wear(state, owner.idx, foe, damage, 'ability');
      if (state.sr2 && zone.chargesSuper) addSuperCharge(owner, damage);
      killIfDown(state, foe);
    }
    setStatus(foe, zone.status);
    const gap = distance(foe, zone);
    if (zone.pull && gap > PULL_DEAD_ZONE) moveTowards(foe, zone, gap, zone.pull * DT);
  }
  // `healFrac` is a share of full health per second: 0.05 for an owner with a maximum of 4000
  // heals 200 a second, as long as the owner touches the zone.
  if (zone.healFrac && touches(zone, owner)) heal(owner, owner.max * zone.healFrac * DT);
  if (damage > 0) crackCratesInCircle(state, zone.x, zone.y, zone.r, damage);
}

function tickTurret(state: DuelState, zone: ZoneEffect, owner: Fighter): void {
  zone.cd -= DT;
  if (zone.cd > 0) return;
  const { range = 0, every = 0, pulseDmg = 0 } = zone;
  const foe = nearestFoe(state, owner, zone, range, isVisible);
  // Crates are the second choice, looked for only when no visible foe is in range and shards are
  // on.
  const crate = !foe && state.shardsOn ? nearestCrate(state.arena, zone, range) : null;
  const target = foe ?? crate;
  zone.cd = target ? every : TURRET_IDLE;
  if (foe) directDamage(state, owner, foe, pulseDmg, zone.status);
  if (crate) damageCrate(state, crate, shardScaledDamage(owner, pulseDmg));
  if (target) showLine(state, 'chain', zone, target, { idx: owner.idx, by: owner.idx, zt: zone.type });
}

function tickDecoy(state: DuelState, zone: ZoneEffect, owner: Fighter): void {
  const isTouched = state.fighters.some((foe) => isLiveFoe(state, owner.idx, foe) && touches(zone, foe));
  // Goes off when a foe touches it, or untouched in the step that leaves at most one more step of
  // time. Setting `t` to 0 afterwards keeps it from bursting twice.
  if (!isTouched && zone.t > DT) return;
  burst(state, zone, owner, zone.boomR ?? zone.r, zone.boomDmg);
  zone.t = 0;
}

function detonate(state: DuelState, zone: ZoneEffect, owner: Fighter): void {
  // The zone lingers after the blast, and this mark keeps the following steps from setting it off
  // again.
  zone.fired = true;
  burst(state, zone, owner, zone.r, zone.dmg);
  const { shards } = zone;
  for (let i = 0; shards && i < shards.n; i++) {
    // Spreads the shards evenly over a full turn, beginning at the owner's aim: 8 shards lie 45
    // degrees apart.
    const angle = (i / shards.n) * TAU + owner.aim;
    const start = startingAt(pointAt(zone, angle, SHARD_RING_RADIUS));
    superSpawn(state, owner, angle, {
      ...start,
      spd: shards.spd,
      shape: 'super',
      type: zone.type,
      ...shards.opts,
    });
  }
  // Only ever shortens the remaining time; a zone with less than this left keeps its own end.
  zone.t = Math.min(zone.t, BLAST_LINGER);
}

function tickPulse(state: DuelState, zone: ZoneEffect, owner: Fighter): void {
  zone.cd -= DT;
  if (zone.cd > 0) return;
  // Without `every` the zone pulses in each step.
  zone.cd = zone.every ?? 0;
  burst(state, zone, owner, zone.r, zone.pulseDmg);
  if (!zone.kb) return;
  for (const foe of opponentsWithin(state, owner, zone, zone.r))
    applyKnockback(foe, angleTo(zone, foe), zone.kb);
}

function burst(state: DuelState, zone: ZoneEffect, owner: Fighter, r: number, damage = 0): void {
  aoe(state, owner, zone, { r, dmg: damage, status: zone.status });
  zoneBurst(state, owner, zone.x, zone.y, r, zone.vt ?? zone.type);
}

function tickPrismField(state: DuelState, field: PrismField, owner: Fighter): void {
  const damage = field.dps * DT * owner.abilityScale;
  for (const foe of state.fighters) {
    if (!isExposed(state, owner, field, foe)) continue;
    wear(state, owner.idx, foe, damage, 'ability');
    setStatus(foe, field.status);
    killIfDown(state, foe);
  }
  crackCratesInCircle(state, field.x, field.y, field.r, damage);
}

function tickCone(state: DuelState, cone: ConeEffect, owner: Fighter): void {
  // A dead owner no longer turns the cone, which keeps its last direction but still starts at the
  // owner's position.
  if (owner.alive) cone.lastDir = owner.aim;
  // Reach counts the body's radius, but the angle is tested to its centre alone, so a wide body
  // whose edge pokes into the cone from the side is not hit.
  const isInCone = (body: Circle) =>
    distance(owner, body) < cone.coneLen + body.r &&
    Math.abs(wrapAngle(angleTo(owner, body) - cone.lastDir)) < cone.half;
  const damage = cone.dps * DT * owner.abilityScale;
  for (const foe of state.fighters) {
    // Invincibility protects from a cone only if `immuneInvinc` is set, unlike in fields, where
    // isExposed tests it for each foe.
    if (!isLiveFoe(state, owner.idx, foe) || (cone.immuneInvinc && foe.invincibleT > 0) || !isInCone(foe))
      continue;
    wear(state, owner.idx, foe, damage, 'cone');
    grantBushSight(owner);
    if (!cone.victims.includes(foe.idx)) cone.victims.push(foe.idx);
    killIfDown(state, foe);
  }
  for (const obstacle of state.arena.obstacles) {
    if (obstacle.hp === undefined || obstacle.broken || !isInCone(obstacle)) continue;
    // Crates take the damage scaled by the owner's ability factor, while cover takes the plain
    // `dps`.
    if (obstacle.kind === 'powercrate') damageCrate(state, obstacle, damage);
    else damageCover(state, obstacle, cone.dps * DT);
  }
  // In the last step everyone the cone has ever struck gets the `expire` status, even those who
  // have left it since, provided they are still alive.
  if (cone.t > 0) return;
  for (const idx of cone.victims) {
    if (state.fighters[idx].alive) setStatus(state.fighters[idx], cone.expire);
  }
}

function isExposed(state: DuelState, owner: Fighter, area: Circle, fighter: Fighter): boolean {
  return isLiveFoe(state, owner.idx, fighter) && fighter.invincibleT <= 0 && touches(area, fighter);
}

function touches(area: Circle, fighter: Fighter): boolean {
  return distance(area, fighter) <= area.r + fighter.r;
}
