// The projectile phase of a step: every shot behaves, moves and meets things; then the dead ones are played out.

import { FIXED_DT as DT } from '../constants';
import { kitOf } from '../hooks/super-kit';
import type { DuelState, Point, Projectile } from '../types';
import { hasEdges } from '../world/bounds';
import { crackCratesInCircle } from '../world/breakables';
import { length } from '../world/geometry';
import { behave } from './behaviours';
import { blockByObstacles, crackCratesOnTheWay, hitFighters, LEAST_CRATE_DAMAGE } from './contacts';
import { meteorLand, playOutDeaths } from './endings';
import { lashOnward } from './seed-lash';

const LANDING = { fallSpeed: 200, lifeLeft: 0.45 };

/** Where the shot in hand began this step's move. */
const from: Point = { x: 0.5, y: 0.5 };

export function tickProjectiles(state: DuelState): void {
  // Shots that are added on the way, like the children of a split, fly in this same step.
  for (const shot of state.projectiles) {
    // An earlier shot in this same loop may have ended this one already.
    if (!shot.dead) tickShot(state, shot);
  }
  if (!state.projectiles.some(isDead)) return;
  // The dead are gathered first and the list is filtered again afterwards, so live shots added
  // while deaths are played out stay in the world.
  playOutDeaths(state, state.projectiles.filter(isDead));
  state.projectiles = state.projectiles.filter((shot) => !shot.dead);
  dropUnusedHitLogs(state);
}

function tickShot(state: DuelState, shot: Projectile): void {
  // Markers and shots still arming only let time pass: they neither move nor touch anything. An
  // arming shot does not die here even if its life runs out.
  if (shot.markerOnly || shot.armT > 0) {
    shot.armT = Math.max(0, shot.armT - DT);
    shot.life -= DT;
    shot.dead = shot.markerOnly && shot.life <= 0;
    return;
  }
  behave(state, shot);
  if (shot.dead) return;
  fly(state, shot);
  if (shot.life <= 0) expire(state, shot);
  // A `landOnly` shot meets nothing on its way. Its effect comes from `expire`, at the landing
  // point.
  if (shot.dead || shot.landOnly) return;
  // While bounces are left, the edges turn a shot back, so leaving the world counts only once they
  // are used up.
  if (shot.bounces <= 0 && isOutOfWorld(state, shot)) {
    shot.dead = true;
  } else if (shot.basicMeteor && hasComeDown(shot)) {
    meteorLand(state, shot);
    shot.dead = true;
  } else if (!shot.airOnly) {
    meetThings(state, shot);
  }
}

/**
 * The kit's factor scales movement and life alike, so a slowed shot takes longer but still covers
 * its full range. The old position is kept in `from` for the contact checks, which must run before
 * the next shot flies.
 */
function fly(state: DuelState, shot: Projectile): void {
  const seconds = DT * (kitOf(state)?.projScale(state, shot) ?? 1);
  from.x = shot.x;
  from.y = shot.y;
  shot.x += shot.vx * seconds;
  shot.y += shot.vy * seconds;
  shot.life -= seconds;
  if (shot.bounces > 0) bounceOffEdge(shot, 'x', 'vx', state.W);
  // Asked again because the x edge may have taken the last bounce: in a corner, a shot with one
  // left turns on x alone.
  if (shot.bounces > 0) bounceOffEdge(shot, 'y', 'vy', state.H);
}

function bounceOffEdge(shot: Projectile, axis: 'x' | 'y', velocity: 'vx' | 'vy', size: number): void {
  const isBefore = shot[axis] < shot.r;
  if (!isBefore && shot[axis] <= size - shot.r) return;
  shot[axis] = isBefore ? shot.r : size - shot.r;
  // The sign is set, not flipped, so the shot heads inward whatever its speed was. With radius 10
  // and size 1000, an x of 1004 becomes 990 and `vx` negative.
  shot[velocity] = Math.abs(shot[velocity]) * (isBefore ? 1 : -1);
  shot.bounces--;
}

function expire(state: DuelState, shot: Projectile): void {
  shot.dead = true;
  if (shot.landOnly) {
    shot.x = shot.lx;
    shot.y = shot.ly;
    meteorLand(state, shot);
  }
  if (shot.shape === 'drop')
    crackCratesInCircle(state, shot.x, shot.y, shot.r, shot.dmg || LEAST_CRATE_DAMAGE);
  if (shot.seedlineSeg1) lashOnward(state, shot);
}

function isOutOfWorld(state: DuelState, { x, y, r }: Projectile): boolean {
  if (hasEdges(state)) return x < -r || y < -r || x > state.W + r || y > state.H + r;
  // Measured from the ring's starting radius, and the shot must be outside with its whole body.
  return length(x - state.ring.cx, y - state.ring.cy) > state.ring.startR + r;
}

function hasComeDown(shot: Projectile): boolean {
  // Come down means below the ground for a height arc, or falling fast enough otherwise. Little
  // life left counts as landed for both.
  return (shot.useHeightArc ? shot.meteH < 0 : shot.vy > LANDING.fallSpeed) || shot.life < LANDING.lifeLeft;
}

/**
 * Crates and obstacles go first, so a shot stopped by a rock cannot hurt a fighter behind it in
 * the same step.
 */
function meetThings(state: DuelState, shot: Projectile): void {
  crackCratesOnTheWay(state, shot, from);
  blockByObstacles(state, shot, from);
  if (shot.dead) return;
  const { x, y } = shot;
  hitFighters(state, shot, from);
  if (!shot.dead && (state.minions.length > 0 || state.effects.length > 0)) {
    kitOf(state)?.projVsMinions(state, shot, from.x, from.y, x, y);
  }
  if (shot.dead) return;
  // A surviving shot goes on from where the obstacles left it, whatever position the later
  // contacts gave it.
  shot.x = x;
  shot.y = y;
}

function dropUnusedHitLogs({ hitLogs, projectiles }: DuelState): void {
  for (const key in hitLogs) {
    // Object keys are strings, while shots hold the log's id as a number.
    const id = Number(key);
    if (!projectiles.some((shot) => shot.sharedHitLog === id)) delete hitLogs[id];
  }
}

function isDead(shot: Projectile): boolean {
  return shot.dead;
}
