// What a shot meets on its way in this step: crates, cover, walls and fighters.
import { isLiveFoe } from '../combat/foes';
import type { ArenaObstacle, DuelState, Fighter, Point, Projectile } from '../types';
import { damageCover, damageCrate, powerCratesOf } from '../world/breakables';
import { distance, length, MISS, nearestOnRect, sweptCircleHit } from '../world/geometry';
import { shotContact } from '../world/line-of-fire';
import { distanceToOutline } from '../world/polygons';
import { type Solid, solidsNear, solidsOf } from '../world/solids';
import { projHit } from './hit';

/** What a shot without damage of its own does to a crate. */
export const LEAST_CRATE_DAMAGE = 20;
const REMEMBERED_VOLLEYS = 6;
const BOUNCE_GAP = 0.5;

/** For the shots that go through obstacles, and so would never be stopped by a crate. */
export function crackCratesOnTheWay(state: DuelState, shot: Projectile, from: Point): void {
  const { shape, mech } = shot;
  // The state's `ca0` switch takes root lines and thorn mines out of this group.
  const isRooted = comesFromBelow(shot) || (!state.ca0 && (shape === 'rootline' || shape === 'thornmine'));
  if (isRooted && !shot.crateDone) crackFromBelow(state, shot);
  if (shot.noBlock && (shot.boomer || mech === 'charge' || (mech === 'spore' && !state.ca0)))
    crackInPassing(state, shot, from);
  if (shot.wave || shape === 'super') crushOnTheWay(state, shot, from);
}

/** Stops or bounces the shot at the first obstacle on its way. */
export function blockByObstacles(state: DuelState, shot: Projectile, from: Point): void {
  if (shot.wave || shot.noBlock || shot.shape === 'super' || comesFromBelow(shot)) return;
  // The search circle lies around the middle of the path, so half the path plus the shot's radius
  // covers all of it: a path of 30 and a radius of 6 need 21.
  const reach = shot.r + length(shot.x - from.x, shot.y - from.y) / 2;
  let first: Solid | null = null;
  let earliest = Number.POSITIVE_INFINITY;
  for (const solid of solidsNear(
    solidsOf(state.arena),
    (from.x + shot.x) / 2,
    (from.y + shot.y) / 2,
    reach,
  )) {
    if (!solid.obstacle || solid.obstacle.broken) continue;
    const along = shotContact(solid, from.x, from.y, shot.x, shot.y, shot.r);
    // The solids come in no order to rely on, so the earliest contact is sought among all of them;
    // damaging the first one found could hit something behind it.
    if (along === MISS || along >= earliest) continue;
    first = solid;
    earliest = along;
  }
  if (!first?.obstacle) return;
  // Must come before the bounce, which reads the shot's position to find the surface it met.
  putAlong(shot, from, shot.x, shot.y, earliest);
  if (first.obstacle.kind === 'powercrate')
    damageCrate(state, first.obstacle, shot.dmg || LEAST_CRATE_DAMAGE);
  else if (first.obstacle.cover) damageCover(state, first.obstacle, shot.dmg || LEAST_CRATE_DAMAGE);
  // A crate or cover takes its damage whether the shot bounces or ends.
  if (shot.bounces > 0) bounceOff(first, shot);
  else shot.dead = true;
}

/** Fighters are tried in index order, not along the path. The shot is left at its last contact. */
export function hitFighters(state: DuelState, shot: Projectile, from: Point): void {
  // The end of the path is saved because a hit moves the shot. Each fighter is thus tested against
  // the whole path, not one cut short by an earlier hit.
  const { x, y } = shot;
  const reach = Math.max(shot.r, shot.hitR);
  for (const fighter of state.fighters) {
    if (!isLiveFoe(state, shot.ownerIdx, fighter)) continue;
    const along = sweptCircleHit(from.x, from.y, x, y, fighter, fighter.r + reach);
    if (along === MISS || shot.pierced?.includes(fighter.idx)) continue;
    // Claiming records the hit, so it comes after the contact test; otherwise a near miss would
    // use up the volley.
    if (shot.stompVol && !claimVolleyHit(state, fighter, shot.stompVol)) continue;
    putAlong(shot, from, x, y, along);
    projHit(state, shot, fighter);
    // A shot that survives its hit goes on to the next fighter.
    if (shot.dead) return;
  }
}

function comesFromBelow({ shape }: Projectile): boolean {
  return shape === 'root' || shape === 'stomp' || shape === 'vine';
}

function crackFromBelow(state: DuelState, shot: Projectile): void {
  // Set whether or not a crate is there, so such a shot tests the crates in one step of its life.
  shot.crateDone = true;
  for (const crate of powerCratesOf(state.arena)) {
    if (crate.broken || distance(shot, crate) >= crate.r + shot.r) continue;
    // The crate remembers the volley, so several shots of one stomp damage it once.
    if (shot.stompVol && crate.stompHit === shot.stompVol) continue;
    if (shot.stompVol) crate.stompHit = shot.stompVol;
    damageCrate(state, crate, shot.dmg || LEAST_CRATE_DAMAGE);
  }
}

function crackInPassing(state: DuelState, shot: Projectile, from: Point): void {
  // A charge reaches half its radius further: with a radius of 20 and no larger `hitR` that makes
  // 30.
  const reach = Math.max(shot.r, shot.hitR) + (shot.mech === 'charge' ? shot.r / 2 : 0);
  for (const crate of powerCratesOf(state.arena)) {
    // A crate remembers the last shot that passed it, which keeps a shot from damaging it again in
    // each step of the crossing.
    if (crate.broken || crate.passHit === shot.id || !crosses(shot, from, crate, reach)) continue;
    crate.passHit = shot.id;
    damageCrate(state, crate, shot.dmg || LEAST_CRATE_DAMAGE);
  }
}

function crushOnTheWay(state: DuelState, shot: Projectile, from: Point): void {
  const damage = (shot.wave ? shot.waveBase : shot.dmg) || LEAST_CRATE_DAMAGE;
  for (const crate of powerCratesOf(state.arena)) {
    if (crossesFirstTime(state, shot, from, crate)) damageCrate(state, crate, damage);
  }
  // Cover is crushed under a rule set with `noWin`; elsewhere these shots leave it whole.
  if (!state.rules?.noWin) return;
  for (const obstacle of state.arena.obstacles) {
    if (obstacle.cover && crossesFirstTime(state, shot, from, obstacle)) damageCover(state, obstacle, damage);
  }
}

/**
 * A true answer also records the obstacle on the shot, so asking again gives false. The record is
 * a position in the obstacle list, which therefore must not be reordered while shots are in
 * flight.
 */
function crossesFirstTime(state: DuelState, shot: Projectile, from: Point, obstacle: ArenaObstacle): boolean {
  if (obstacle.broken || !crosses(shot, from, obstacle, Math.max(shot.r, shot.hitR))) return false;
  const index = state.arena.obstacles.indexOf(obstacle);
  shot.crateHits ??= [];
  if (shot.crateHits.includes(index)) return false;
  shot.crateHits.push(index);
  return true;
}

function crosses(shot: Projectile, from: Point, obstacle: ArenaObstacle, reach: number): boolean {
  return sweptCircleHit(from.x, from.y, shot.x, shot.y, obstacle, obstacle.r + reach) !== MISS;
}

function bounceOff(solid: Solid, shot: Projectile): void {
  const isRound = !solid.outline && solid.shape !== 'box';
  // Boxes and outlines are anchored at their nearest surface point, round solids at their centre.
  // For an outline the call below is made for the point it writes into `anchor`.
  const anchor = solid.shape === 'box' ? nearestOnRect(solid, shot.x, shot.y) : { x: solid.x, y: solid.y };
  if (solid.outline) distanceToOutline(solid.outline, shot.x, shot.y, anchor);
  const gap = distance(anchor, shot);
  // With the shot right on the anchor there is no direction, so the normal falls back to (1, 0).
  const normalX = gap < 0.001 ? 1 : (shot.x - anchor.x) / gap;
  const normalY = gap < 0.001 ? 0 : (shot.y - anchor.y) / gap;
  // From a centre the distance must cover both radii; from a surface point the shot's radius and a
  // small gap suffice.
  const clearance = isRound ? Math.max(gap, solid.r + shot.r) : shot.r + BOUNCE_GAP;
  shot.x = anchor.x + normalX * clearance;
  shot.y = anchor.y + normalY * clearance;
  const inwards = shot.vx * normalX + shot.vy * normalY;
  // A shot already moving away keeps its velocity and its bounce count.
  if (inwards >= 0) return;
  // Mirrors the part of the velocity along the normal: 100 to the right against a normal of (-1,
  // 0) becomes 100 to the left, and the sideways part stays.
  shot.vx -= 2 * inwards * normalX;
  shot.vy -= 2 * inwards * normalY;
  shot.bounces--;
}

/** False when the volley has hit this fighter already. */
function claimVolleyHit(state: DuelState, fighter: Fighter, volley: number): boolean {
  // Without `atkFix` the latest volley alone is checked, so two alternating volleys can each hit
  // again. With it the whole remembered list counts.
  if (fighter.stompHit === volley || (state.atkFix && fighter.stompHits.includes(volley))) return false;
  fighter.stompHit = volley;
  // `push` returns the new length, so a seventh entry drops the oldest.
  if (fighter.stompHits.push(volley) > REMEMBERED_VOLLEYS) fighter.stompHits.shift();
  return true;
}

/**
 * `along` is the share of the path: 0 is its start and 1 its end.
 */
function putAlong(shot: Projectile, from: Point, toX: number, toY: number, along: number): void {
  shot.x = from.x + (toX - from.x) * along;
  shot.y = from.y + (toY - from.y) * along;
}
