// What a shot does before it moves: growing, steering, splitting, and acting on what is around it.
import { cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { isFoe, isLiveFoe } from '../combat/foes';
import { FIXED_DT as DT } from '../constants';
import { showFx } from '../effects/attack-fx';
import { addZone } from '../effects/zones';
import { nudgeOut } from '../nav/clear-spot';
import type { DuelState, Fighter, Projectile } from '../types';
import { distance, length, moveTowards, nearestOnSegment } from '../world/geometry';
import { projHit } from './hit';
import { copyOfShot, lifeShare, spawn, startingAt } from './spawn';

const GROWTH = { from: 6, dustTo: 28 };
/**
 * `launch`, `returnGain` and `returnTop` are multiples of the shot's own `boomSpd`;
 * `hoverHitEvery` is in seconds.
 */
const BOOMERANG = { launch: 1.5, hoverHitEvery: 0.25, returnGain: 2.6, returnTop: 1.35 };
const WIRE = { thickness: 6, hitEvery: 0.5 };
const RIFT = { reach: 110, pull: 48 };
const LEAST_LIFE_AFTER_REFLECTION = 0.4;
const USUAL_SPLIT_BURN = 2;

/** May leave the shot dead. */
export function behave(state: DuelState, shot: Projectile): void {
  const owner = state.fighters[shot.ownerIdx];
  grow(shot);
  if (shot.followOwner) rideAhead(shot, owner);
  if (shot.boomer) flyBoomerang(state, shot, owner);
  if (shot.quillT > 0) holdQuill(state, shot, owner);
  if (shot.haloT > 0) burnHalo(state, shot, owner);
  // Losing the owner, being caught or a burnt-out halo may have ended the shot above. Without this
  // check it could still split or hurt someone along its wire.
  if (shot.dead) return;
  if (shot.wireTo) tendWire(state, shot);
  if (shot.curveT > 0) curve(shot);
  if (shot.splitT > 0) awaitSplit(state, shot, owner);
  // A split ends the parent unless `splitKeep` is set.
  if (shot.dead) return;
  // The factor stops at 0, so strong braking halts the shot instead of turning it round.
  if (shot.decel) setVelocity(shot, shot.vx, shot.vy, Math.max(0, 1 - shot.decel * DT));
  if (shot.reflectR) reflectShots(state, shot);
  // Replaces the velocity outright, so curving and braking above have no say in the path of an
  // orbiting shot.
  if (shot.orbitShot) orbit(shot, owner);
  if (shot.voidRift) pullIntoRift(state, shot);
  if (shot.basicMeteor) fall(shot);
}

function grow(shot: Projectile): void {
  if (shot.dustShot) growBetween(shot, GROWTH.from, GROWTH.dustTo, shot.dustMaxLife);
  if (shot.waveShot) growBetween(shot, GROWTH.from, shot.waveMaxR, shot.waveMaxLife);
  if (shot.thornGrow) growBetween(shot, shot.thornMinR, shot.thornMaxR, shot.thornMaxLife);
}

function growBetween(shot: Projectile, least: number, most: number, fullLife: number): void {
  // A life share of 1 gives `least` and a share of 0 gives `most`. Dust with a share of 0.25 has a
  // radius of 6 + 0.75 × 22 = 22.5.
  shot.r = least + (1 - lifeShare(shot, fullLife)) * (most - least);
}

/**
 * Keeps the shot `chargeOff` ahead of its owner along the charge direction, and ends it when the
 * owner dies.
 */
function rideAhead(shot: Projectile, owner: Fighter): void {
  if (owner.alive)
    arriveAt(shot, owner.x + owner.chargeDirX * shot.chargeOff, owner.y + owner.chargeDirY * shot.chargeOff);
  else shot.dead = true;
}

/**
 * Flies out until `boomD` reaches `boomOut`, hovers if `boomHover` asks for it, then turns back.
 * `turnBack` sets `returning`, which sends the following steps to `flyHome`.
 */
function flyBoomerang(state: DuelState, shot: Projectile, owner: Fighter): void {
  if (shot.returning) {
    flyHome(state, shot, owner);
    return;
  }
  // Slows down on the way out: with a `boomSpd` of 400 it starts at 600, has 400 halfway and 200
  // at the far end.
  shot.boomV = shot.boomSpd * (BOOMERANG.launch - Math.min(1, shot.boomD / shot.boomOut));
  shot.boomD += shot.boomV * DT;
  head(shot, shot.boomA, shot.boomV);
  if (shot.boomD < shot.boomOut) return;
  // `hovered` lets the hover begin once. Without it the timer would be refilled as soon as it ran
  // out, and the shot would not come back.
  if (shot.boomHover > 0 && !shot.hovered) {
    shot.hovered = true;
    shot.hoverT = shot.boomHover;
  }
  if (shot.hoverT > 0) hover(shot);
  else turnBack(state, shot, owner);
}

function hover(shot: Projectile): void {
  shot.hoverT -= DT;
  // Cancels the velocity that `flyBoomerang` has just set for this step.
  setVelocity(shot, 0, 0, 0);
  shot.hoverClock += DT;
  if (shot.hoverClock <= BOOMERANG.hoverHitEvery) return;
  shot.hoverClock = 0;
  // Lets the hovering shot hit the same fighters again after each interval.
  forgetHits(shot);
}

/**
 * Fighters hit on the way out can be hit again on the way back. The velocity is left alone, so the
 * shot drifts outwards for one more step before `flyHome` steers it.
 */
function turnBack(state: DuelState, shot: Projectile, owner: Fighter): void {
  shot.returning = true;
  forgetHits(shot);
  if (shot.retMul) shot.dmg = Math.round(shot.dmg * shot.retMul);
  showFx(state, 'boomTurn', shot, { idx: owner.idx });
  if (!shot.turnMine) return;
  addZone(state, owner, 'blast', {
    x: shot.x,
    y: shot.y,
    r: 62,
    delay: 0.8,
    t: 1.3,
    dmg: shot.turnMine,
    vt: 'fire',
    status: { burnT: 2 },
  });
}

function flyHome(state: DuelState, shot: Projectile, owner: Fighter): void {
  const gap = distance(shot, owner);
  // Also keeps the division by `gap` below away from 0, as long as the radii are positive.
  if (!owner.alive || gap < owner.r + shot.r) {
    shot.dead = true;
    if (owner.alive) showFx(state, 'catch', owner, { idx: owner.idx });
    return;
  }
  // Speeds up from what the outward leg left. With a `boomSpd` of 400 it gains 1040 a second, from
  // 200 up to the limit of 540.
  shot.boomV = Math.min(
    shot.boomSpd * BOOMERANG.returnTop,
    shot.boomV + shot.boomSpd * BOOMERANG.returnGain * DT,
  );
  setVelocity(shot, (owner.x - shot.x) / gap, (owner.y - shot.y) / gap, shot.boomV);
}

function holdQuill(state: DuelState, shot: Projectile, owner: Fighter): void {
  shot.quillT -= DT;
  if (shot.quillT > 0) return;
  shot.quillT = 0;
  // Must be cleared here: `orbit` runs later in the same step and would overwrite the launch
  // velocity.
  shot.orbitShot = false;
  shot.sharedHitLog = 0;
  // Without `atkFix` a living owner's present aim decides the direction; otherwise the stored
  // `quillA` does.
  head(shot, !state.atkFix && owner.alive ? owner.aim : shot.quillA, shot.quillSpd);
}

/**
 * When the time is up the halo turns into a blast zone at its place, and the shot ends.
 */
function burnHalo(state: DuelState, shot: Projectile, owner: Fighter): void {
  shot.haloT -= DT;
  if (shot.haloT > 0) return;
  addZone(state, owner, 'blast', {
    x: shot.x,
    y: shot.y,
    r: 46,
    delay: 0.1,
    t: 0.5,
    dmg: shot.haloBlast,
    vt: 'fire',
    status: { burnT: 2 },
  });
  shot.dead = true;
}

function tendWire(state: DuelState, shot: Projectile): void {
  // Looked up afresh in each step, because the partner may have ended since. Once it is gone,
  // `wireTo` becomes 0 and the wire is given up for good.
  const partner = state.projectiles.find((other) => other.id === shot.wireTo && !other.dead);
  if (!partner) {
    shot.wireTo = 0;
    return;
  }
  shot.wx = partner.x;
  shot.wy = partner.y;
  shot.wireHits ??= {};
  const lastHits = shot.wireHits;
  for (const foe of state.fighters) {
    if (!isLiveFoe(state, shot.ownerIdx, foe) || foe.invincibleT > 0) continue;
    const touch = nearestOnSegment(shot, partner, foe);
    if (distance(touch, foe) > foe.r + WIRE.thickness) continue;
    // Tests for the key, not the value, since a hit at time 0 counts too. A foe hit at 3.0 is
    // spared until 3.5.
    if (foe.idx in lastHits && state.t - lastHits[foe.idx] < WIRE.hitEvery) continue;
    lastHits[foe.idx] = state.t;
    // The hit is dealt by a copy placed where the wire touches, with the wire's own damage and
    // slowing, so the shot itself keeps its position, speed and damage.
    projHit(
      state,
      copyOfShot(shot, { ...touch, vx: 0, vy: 0, dmg: shot.wireDmg, slowOnHit: shot.wireSlow }),
      foe,
    );
  }
}

function curve(shot: Projectile): void {
  // The last turn is cut to the time left, so the whole bend does not depend on the step length: a
  // `curve` of 2 over 0.5 seconds turns by 1 radian.
  const turn = shot.curve * Math.min(DT, shot.curveT);
  const { vx, vy } = shot;
  setVelocity(shot, vx * cos(turn) - vy * sin(turn), vx * sin(turn) + vy * cos(turn), 1);
  shot.curveT -= DT;
  // Compared with null because 0 is a valid end angle.
  if (shot.curveT > 0 || shot.curveEndA === null) return;
  // Snaps to the exact end angle and keeps the speed, which removes the rounding gathered over the
  // turns.
  head(shot, shot.curveEndA, length(shot.vx, shot.vy));
  shot.curveEndA = null;
}

function awaitSplit(state: DuelState, shot: Projectile, owner: Fighter): void {
  shot.splitT -= DT;
  if (shot.splitT > 0) return;
  shot.splitT = 0;
  for (let child = 0; child < shot.splitN; child++) {
    spawn(state, owner, childAngle(shot, child), {
      ...startingAt(shot),
      spd: shot.splitSpd,
      life: shot.splitLife,
      dmg: shot.splitDmg,
      r: shot.splitR,
      shape: shot.splitShape,
      burnOnHit: shot.splitBurn ?? USUAL_SPLIT_BURN,
      poison: shot.splitPoison,
      pierce: shot.splitPierce,
      voidRift: shot.splitRift,
      dustShot: shot.splitDust,
      decel: shot.splitDecel,
      noBlock: true,
    });
  }
  // A parent that is kept does not split again, as its `splitT` is now 0.
  if (!shot.splitKeep) shot.dead = true;
}

/** A ring without a direction is turned by the shot's id, which varies it without a draw. */
function childAngle({ splitN, splitArc, splitA0, ringA0, id }: Projectile, child: number): number {
  // Four children stand a quarter turn apart.
  if (!splitArc) return (child / splitN) * TAU + (ringA0 ?? id);
  // Spreads the children evenly over the arc, both edges included: three over an arc of 1 fly at
  // -0.5, 0 and +0.5 from `splitA0`. A lone child takes the middle, which also avoids dividing by
  // 0.
  return splitN > 1 ? splitA0 + (child / (splitN - 1) - 0.5) * splitArc : splitA0;
}

function reflectShots(state: DuelState, mirror: Projectile): void {
  for (const shot of state.projectiles) {
    // `reflected` limits a shot to one reflection, so two opposing mirrors cannot pass it back and
    // forth.
    if (shot.dead || shot.wave || shot.reflected || shot.shape === 'super') continue;
    if (
      !isFoe(state, mirror.ownerIdx, state.fighters[shot.ownerIdx]) ||
      distance(mirror, shot) > mirror.reflectR + shot.r
    )
      continue;
    // Sends the shot straight back the way it came, whatever side of the mirror it met.
    setVelocity(shot, shot.vx, shot.vy, -1);
    // From here on the shot counts as the mirror owner's, so hits and foe checks go by the new
    // side.
    shot.ownerIdx = mirror.ownerIdx;
    shot.reflected = true;
    shot.life = Math.max(shot.life, LEAST_LIFE_AFTER_REFLECTION);
    forgetHits(shot);
    showFx(state, 'reflect', shot, { idx: mirror.ownerIdx });
  }
}

function orbit(shot: Projectile, owner: Fighter): void {
  shot.orbitAngle += shot.orbitDir * shot.orbitSpeed * DT;
  // After the owner's death the shot goes on circling the last known centre.
  if (owner.alive) {
    shot.orbitCx = owner.x;
    shot.orbitCy = owner.y;
  }
  arriveAt(
    shot,
    shot.orbitCx + cos(shot.orbitAngle) * shot.orbitRadius,
    shot.orbitCy + sin(shot.orbitAngle) * shot.orbitRadius,
  );
}

function pullIntoRift(state: DuelState, rift: Projectile): void {
  for (const foe of state.fighters) {
    if (!isLiveFoe(state, rift.ownerIdx, foe)) continue;
    const gap = distance(foe, rift);
    // Very close to the centre the pull stops, which also rules out a gap of 0 with no direction.
    if (gap >= RIFT.reach || gap <= 0.5) continue;
    moveTowards(foe, rift, gap, RIFT.pull * DT);
    nudgeOut(state, foe);
  }
}

/**
 * With a height arc the fall happens in `meteH`, apart from the position on the ground. Otherwise
 * gravity bends the flight itself through `vy`.
 */
function fall(shot: Projectile): void {
  if (shot.useHeightArc) {
    shot.meteVH -= shot.meteGrav * DT;
    shot.meteH += shot.meteVH * DT;
  } else {
    shot.vy += shot.meteGrav * DT;
  }
}

function forgetHits(shot: Projectile): void {
  // A shot without a list stays without one; a list is replaced by an empty one.
  if (shot.pierced) shot.pierced = [];
}

function head(shot: Projectile, angle: number, speed: number): void {
  setVelocity(shot, cos(angle), sin(angle), speed);
}

/** The shot is moved by its velocity like any other, so what lies on its way is still hit. */
function arriveAt(shot: Projectile, x: number, y: number): void {
  // An offset of 3 with a step of 0.02 gives a speed of 150, which covers exactly that offset in
  // one step.
  shot.vx = (x - shot.x) / DT;
  shot.vy = (y - shot.y) / DT;
}

/**
 * `dx` and `dy` may be a unit direction with a speed, or the present velocity with a factor: 1
 * keeps it and -1 reverses it.
 */
function setVelocity(shot: Projectile, dx: number, dy: number, speed: number): void {
  shot.vx = dx * speed;
  shot.vy = dy * speed;
}
