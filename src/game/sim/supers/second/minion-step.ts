// How minions act: they chase, guard, mirror their owner, stand and pulse, or run down a lane.
import { sin } from '../../../core/exact-math';
import { clamp } from '../../../core/numbers';
import { directDamage } from '../../combat/damage';
import { isVisible, nearestFoe, opponentsOf } from '../../combat/foes';
import { heal } from '../../combat/statuses';
import { showFx, showLine } from '../../effects/attack-fx';
import { placeAt } from '../../nav/clear-spot';
import { MUZZLE_GAP, spawn, startingAt } from '../../shots/spawn';
import type { ChaseStyle, DuelState, Fighter, Minion, MinionBehavior, MinionPulse, Point } from '../../types';
import { angleTo, distance, pointAt, wrapAngle } from '../../world/geometry';
import { ahead, isFriend, spotOf } from '../aiming';
import { safeSpot } from './jumps';
import { killMinion } from './minions';
import { addZone2 } from './zones';

type Behavior = (state: DuelState, minion: Minion, owner: Fighter, dt: number) => void;

/**
 * `tickMinions` picks the step by the minion's `ai`. The record type demands an entry for each
 * behavior, so a new one can't be left out here.
 */
const BEHAVIORS: Record<MinionBehavior, Behavior> = { chase, guard, mirror, static: stand, lane: runLane };

const STRIKE_REACH = 2;
/** A chaser weaves until it is `straightWithin` of contact, and rests longer than `every` after a bite. */
const CHASE = { straightWithin: 70, restFactor: 1.25 };
const GUARD = { atkR: 160, guardR: 120 };
const MIRROR = { atk: 0.5, off: { fwd: 0, side: 60 } };
const PULSE_RANGE = 160;
const SPENT_LINGER = 0.45;

/**
 * Timers run down first, then the behavior acts, and only then is the minion removed. A behavior
 * that sets `t` to 0 therefore ends its minion in the same step.
 */
export function tickMinions(state: DuelState, dt: number): void {
  if (state.minions.length === 0) return;
  // Loops over a copy, because `killMinion` splices the live list and would make the loop skip the
  // next minion.
  for (const minion of [...state.minions]) {
    const owner = state.fighters[minion.o];
    if (!owner.alive) {
      killMinion(state, minion, 'expire');
      continue;
    }
    if (minion.flash > 0) minion.flash -= dt;
    if (minion.cd > 0) minion.cd -= dt;
    minion.t -= dt;
    BEHAVIORS[minion.ai](state, minion, owner, dt);
    // Damage only lowers `hp`, and this is where it takes effect. A minion that runs out of health
    // and time together counts as dead, not expired.
    if (minion.hp <= 0) killMinion(state, minion, 'die');
    else if (minion.t <= 0) killMinion(state, minion, 'expire');
  }
}

function chase(state: DuelState, minion: Minion, owner: Fighter, dt: number): void {
  // The search takes the owner's foes but measures from the minion, so each chaser goes for
  // whoever is closest to itself.
  const target = nearestFoe(state, owner, minion, undefined, isVisible);
  if (!target) {
    if (minion.vanishNoTarget) minion.t = 0;
    return;
  }
  // Done once only: `personalize` multiplies speed and turn rate in place, so a second call would
  // compound them.
  minion.style ??= personalize(minion);
  minion.still = inContact(minion, target);
  if (minion.still) turnTowards(minion, target, dt);
  else steer(state, minion, weavingGoal(state, minion, minion.style, target), dt);

  // `strike` has already set `cd` to `every`; a chaser lengthens it, so 0.8 becomes a full second.
  if (!strike(state, minion, owner, target)) return;
  if (minion.once) minion.t = 0;
  else minion.cd = minion.every * CHASE.restFactor;
}

/** Each chaser gets its own pace and line from its id, so a pack fans out without a draw. */
function personalize(minion: Minion): ChaseStyle {
  // Takes the fraction of a scaled sine, which gives 0 up to but not including 1. The same id and
  // number give the same trait, and the match's random generator is left alone.
  const trait = (number: number) => {
    const noise = sin(minion.id * 12.9898 + number * 78.233) * 43758.5453;
    return noise - Math.floor(noise);
  };
  // The factor lies between 0.9 and 1.1, so a speed of 200 ends up between 180 and 220.
  minion.spd *= 0.9 + 0.2 * trait(3);
  minion.turn *= 0.85 + 0.3 * trait(7);
  return {
    phase: trait(1) * 6.283,
    side: minion.id % 2 === 1 ? 1 : -1,
    frequency: 2.2 + 1.6 * trait(5),
    width: 90 + 70 * trait(4),
  };
}

function weavingGoal(state: DuelState, minion: Minion, style: ChaseStyle, target: Fighter): Point {
  const gap = distance(minion, target);
  if (gap <= minion.r + target.r + CHASE.straightWithin) return target;
  // The offset swings between 0.2 and 1 of its width and so never changes side. At a gap of 300
  // and a width of 120 the goal lies 24 to 120 beside the target. Half the gap limits it, so the
  // weave narrows on approach.
  const swing = Math.min(gap * 0.5, style.width) * (0.6 + 0.4 * sin(style.phase + state.t * style.frequency));
  return pointAt(target, angleTo(minion, target), 0, swing * style.side);
}

function guard(state: DuelState, minion: Minion, owner: Fighter, dt: number): void {
  // Measured from the owner, not the minion, so a guard can't be lured away step by step. Without
  // a target it walks back only when beyond `guardR`, and otherwise stands still.
  const target = nearestFoe(state, owner, owner, minion.atkR ?? GUARD.atkR, isVisible);
  if (target) {
    steer(state, minion, target, dt);
    strike(state, minion, owner, target);
  } else if (distance(minion, owner) > (minion.guardR ?? GUARD.guardR)) {
    steer(state, minion, owner, dt);
  }
}

function mirror(state: DuelState, minion: Minion, owner: Fighter, dt: number): void {
  const { off = MIRROR.off, atk = MIRROR.atk } = minion;
  placeAt(minion, safeSpot(state, minion, ahead(owner, off.fwd, off.side)));
  minion.a = owner.aim;
  // An equal fire time means this shot was already copied. The age limit of two steps keeps a new
  // minion from copying a shot fired before it came.
  if (owner._fireT === minion.seen || state.t - owner._fireT > 2 * dt) return;
  minion.seen = owner._fireT;
  const muzzle = pointAt(minion, minion.a, minion.r + MUZZLE_GAP);
  // Falls back to `projDmg` when `_baseDmg` is 0 or unset. At the default half, 25 gives 12.5 and
  // rounds to 13.
  const dmg = Math.round((owner._baseDmg || owner.projDmg) * atk);
  spawn(state, owner, minion.a, {
    ...startingAt(muzzle),
    dmg,
    noMirror: true,
    noCharge: true,
    popsMark: true,
  });
}

function stand(state: DuelState, minion: Minion, owner: Fighter, dt: number): void {
  const { pulse } = minion;
  if (!pulse) return;
  if (minion.cd <= 0) firePulse(state, minion, owner, pulse);
  if (!pulse.heal) return;
  for (const ally of state.fighters) {
    const inReach = distance(minion, ally) <= pulse.heal.r + ally.r;
    // `frac` is a share of the ally's full health per second: 0.03 of 1000 heals 30 a second,
    // spread over the steps by `dt`. It does not wait for the pulse's cooldown.
    if (inReach && isFriend(state, owner, ally)) heal(ally, ally.max * pulse.heal.frac * dt);
  }
}

function firePulse(state: DuelState, minion: Minion, owner: Fighter, pulse: MinionPulse): void {
  const target = nearestFoe(state, owner, minion, pulse.range ?? PULSE_RANGE, isVisible);
  // Leaves the cooldown unspent, so the pulse fires on the first step in which a foe comes within
  // range.
  if (!target) return;
  minion.cd = pulse.every ?? minion.every;
  if (pulse.dmg) {
    directDamage(state, owner, target, pulse.dmg, pulse.status);
    showLine(state, 'chain', minion, target, { idx: owner.idx, by: owner.idx, zt: minion.ty });
  }
  if (pulse.zone) addZone2(state, owner, 'field2', { ...spotOf(minion), ...pulse.zone });
}

/** Walls do not stop it; it rests once it has struck every foe. */
function runLane(state: DuelState, minion: Minion, owner: Fighter, dt: number): void {
  if (!minion.spent) {
    // Placed without `safeSpot`, which would push it out of walls and keep it inside the arena, so
    // that it could never run off the edge and expire.
    placeAt(minion, pointAt(minion, minion.a, minion.spd * dt));
    const { x, y, r } = minion;
    if (x < -r || y < -r || x > state.W + r || y > state.H + r) minion.t = 0;
  }
  for (const foe of opponentsOf(state, owner)) {
    // `hit` keeps a foe from being clawed on every step while the runner passes over it.
    if (minion.hit.includes(foe.idx) || distance(minion, foe) > minion.r + foe.r) continue;
    minion.hit.push(foe.idx);
    claw(state, minion, owner, foe, minion.status);
  }
  // The check for an empty list matters when no opponents are left: 0 hits out of 0 would
  // otherwise count as having struck them all.
  if (minion.spent || minion.hit.length === 0 || minion.hit.length < opponentsOf(state, owner).length) return;
  minion.spent = true;
  minion.t = Math.min(minion.t, SPENT_LINGER);
}

function inContact(minion: Minion, target: Fighter): boolean {
  return distance(minion, target) <= minion.r + target.r + STRIKE_REACH;
}

function turnTowards(minion: Minion, goal: Point, dt: number): void {
  const most = minion.turn * dt;
  // The wrapped difference makes it turn the short way round, and the clamp limits that to `turn`
  // radians a second.
  minion.a += clamp(wrapAngle(angleTo(minion, goal) - minion.a), -most, most);
}

function steer(state: DuelState, minion: Minion, goal: Point, dt: number): void {
  turnTowards(minion, goal, dt);
  // Moves along its facing and not straight at the goal, so a minion that still has to turn walks
  // a curve.
  placeAt(minion, safeSpot(state, minion, pointAt(minion, minion.a, minion.spd * dt)));
}

function strike(state: DuelState, minion: Minion, owner: Fighter, target: Fighter): boolean {
  if (minion.cd > 0 || !inContact(minion, target)) return false;
  const { status, statusEvery } = minion;
  // Counted before the check below, so with `statusEvery.n` at 3 the special status comes on
  // strikes 3, 6 and 9.
  minion.n++;
  minion.cd = minion.every;
  const special = statusEvery && minion.n % statusEvery.n === 0;
  claw(state, minion, owner, target, special ? { ...status, ...statusEvery.status } : status);
  return true;
}

function claw(
  state: DuelState,
  minion: Minion,
  owner: Fighter,
  target: Fighter,
  status: Minion['status'],
): void {
  directDamage(state, owner, target, minion.dmg, status);
  showFx(state, 'mnclaw', target, { idx: owner.idx, id: minion.id });
}
