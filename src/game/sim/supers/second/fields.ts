// The zones that work on whoever stands in them: fields, fences and beams.
import { cos, sin } from '../../../core/exact-math';
import { clamp01, lerp } from '../../../core/numbers';
import { directDamage, wear } from '../../combat/damage';
import { killIfDown } from '../../combat/elimination';
import { isLiveFoe } from '../../combat/foes';
import { burstMark } from '../../combat/marks';
import { heal, setStatus } from '../../combat/statuses';
import { NEVER } from '../../constants';
import { hundredths } from '../../rounding';
import type { Circle, DuelState, Fighter, Point, ZoneEffect } from '../../types';
import { crackCratesInCircle } from '../../world/breakables';
import { distance, length, nearestOnSegment, pointAt } from '../../world/geometry';
import { isFriend } from '../aiming';
import { CAPS } from './caps';
import { moveSafe } from './jumps';
import { hurtMinion, minionFoe } from './minions';
import { elapsed } from './zones';

/** Renewed every step, so it ends just after the fighter gets free. */
export const HELD_SLOW = { slowT: 0.12 };

/** This close to the center there is no direction to pull or swirl in; and none to push in. */
const CALM_EYE = { pull: 6, push: 1 };
/**
 * Seconds before the same beam may strike the same fighter again, unless the zone has its own
 * `gap`.
 */
const BEAM_GAP = 0.2;

/**
 * Without a lane the zone is a circle. A lane starts at the zone's position and runs along angle
 * `a`: with a length of 300 and a width of 60, a body of radius 15 is inside from -15 to 315 along
 * it and up to 45 to either side.
 */
function inZone(zone: ZoneEffect, body: Circle): boolean {
  const { lane } = zone;
  if (!lane) return distance(zone, body) <= zone.r + body.r;
  const dx = body.x - zone.x;
  const dy = body.y - zone.y;
  // Turns the offset into the lane's own axes, so the test becomes that of an upright rectangle.
  const along = dx * cos(lane.a) + dy * sin(lane.a);
  const across = -dx * sin(lane.a) + dy * cos(lane.a);
  return along >= -body.r && along <= lane.len + body.r && Math.abs(across) <= lane.w / 2 + body.r;
}

export function stepField(state: DuelState, zone: ZoneEffect, owner: Fighter, dt: number): void {
  const damage = zone.dps * dt * owner.abilityScale;
  for (const foe of state.fighters) {
    if (!isExposed(state, owner, foe) || !inZone(zone, foe)) continue;
    afflict(state, zone, foe, damage);
    // The damage just dealt may have killed the foe, who is then neither slowed nor moved.
    if (!foe.alive) continue;
    if (zone.timeScale) setStatus(foe, HELD_SLOW);
    displace(state, zone, foe, dt);
  }
  for (const minion of state.minions) {
    if (minionFoe(state, owner.idx, minion) && inZone(zone, minion)) hurtMinion(state, minion, damage);
  }
  if (zone.ally || zone.healAlly || zone.healFrac) helpAllies(state, zone, owner, dt);
  // Crates are cracked by circle, which would not match the shape of a lane, so lanes leave them
  // alone.
  if (damage > 0 && !zone.lane) crackCratesInCircle(state, zone.x, zone.y, zone.r, damage);
}

export function stepFence(state: DuelState, zone: ZoneEffect, owner: Fighter, dt: number): void {
  // A fence without a second point shrinks to a spot at its own position.
  const end = { x: zone.x2 ?? zone.x, y: zone.y2 ?? zone.y };
  for (const foe of state.fighters) {
    if (isExposed(state, owner, foe) && touchesLine(zone, end, foe))
      afflict(state, zone, foe, zone.dps * dt * owner.abilityScale);
  }
}

export function stepBeam(state: DuelState, zone: ZoneEffect, owner: Fighter): void {
  const { a0 = 0, a1 = 0, len = 0, hitDmg = 0 } = zone;
  // Sweeps from `a0` to `a1` once the delay is over and then holds. With angles 0 and 1, a delay
  // of 0.5 and a `sweepT` of 2, the beam stands at 0.5 after 1.5 seconds. A missing or zero
  // `sweepT` counts as 1, which avoids dividing by zero.
  zone.a = lerp(a0, a1, clamp01((elapsed(zone) - zone.delay) / (zone.sweepT || 1)));
  zone.ex = { ...zone.ex, ba: hundredths(zone.a), bl: len, bw: zone.w };
  // Holds the time of the last strike for each fighter index and is made on first use.
  zone.hitAt ??= {};
  const end = pointAt(zone, zone.a, len);
  for (const foe of state.fighters) {
    if (!isLiveFoe(state, owner.idx, foe) || !touchesLine(zone, end, foe)) continue;
    // A fighter not struck before falls back to NEVER, so the first touch hurts at once. A `gap`
    // of 0 also means the default.
    if (state.t - (zone.hitAt[foe.idx] ?? NEVER) < (zone.gap || BEAM_GAP)) continue;
    zone.hitAt[foe.idx] = state.t;
    directDamage(state, owner, foe, hitDmg, zone.status);
  }
}

function isExposed(state: DuelState, owner: Fighter, fighter: Fighter): boolean {
  return isLiveFoe(state, owner.idx, fighter) && fighter.invincibleT <= 0;
}

function touchesLine(zone: ZoneEffect, end: Point, body: Circle): boolean {
  return distance(nearestOnSegment(zone, end, body), body) <= (zone.w ?? 0) / 2 + body.r;
}

/** Field damage makes no hit event, and neither shards nor forms scale it. */
function afflict(state: DuelState, zone: ZoneEffect, foe: Fighter, damage: number): void {
  // Wear comes first, then the mark, and the death check last, so that it sees the health after
  // both.
  if (damage > 0) {
    wear(state, zone.o, foe, damage, 'ability');
    burstMark(state, foe, state.fighters[zone.o]);
    killIfDown(state, foe);
  }
  if (foe.alive) setStatus(foe, zone.status);
}

function displace(state: DuelState, zone: ZoneEffect, foe: Fighter, dt: number): void {
  const flow = flowAt(zone, foe);
  const speed = length(flow.x, flow.y);
  if (speed === 0) return;
  // Caps the speed without changing its direction: a flow of 300 by 400 has speed 500, is scaled
  // by 220 / 500 = 0.44 and carries the foe 220 units a second.
  const seconds = dt * Math.min(1, CAPS.maxStep / speed);
  moveSafe(state, foe, { x: foe.x + flow.x * seconds, y: foe.y + flow.y * seconds });
}

/** The velocity with which the field carries a body at that point. */
function flowAt(zone: ZoneEffect, point: Point): Point {
  const { pull = 0, push = 0, swirl = 0, lane } = zone;
  const gap = distance(point, zone);
  // A unit vector towards the centre, or zero when the body stands exactly on it.
  const inX = gap > 0 ? (zone.x - point.x) / gap : 0;
  const inY = gap > 0 ? (zone.y - point.y) / gap : 0;
  const flow = { x: 0, y: 0 };
  if (gap > CALM_EYE.pull) {
    // Swirl acts at a right angle to the pull, so both together draw a body inwards on a spiral.
    flow.x += inX * pull - inY * swirl;
    flow.y += inY * pull + inX * swirl;
  }
  // A lane pushes along its own direction everywhere, even at its start, where a round field has
  // no direction to push in.
  if (lane) return pointAt(flow, lane.a, push);
  return gap > CALM_EYE.push ? { x: flow.x - inX * push, y: flow.y - inY * push } : flow;
}

function helpAllies(state: DuelState, zone: ZoneEffect, owner: Fighter, dt: number): void {
  for (const ally of state.fighters) {
    if (!ally.alive || !isFriend(state, owner, ally) || !inZone(zone, ally)) continue;
    // Haste is raised to the zone's value and not added, so staying inside does not pile it up and
    // a longer haste is kept.
    if (zone.ally) ally.hasteT = Math.max(ally.hasteT, zone.ally.hasteT);
    if (zone.healAlly) heal(ally, ally.max * zone.healAlly * dt);
    // `healAlly` reaches every friend in the zone, `healFrac` the owner alone; an owner in a zone
    // with both gets both.
    if (zone.healFrac && ally === owner) heal(ally, ally.max * zone.healFrac * dt);
  }
}
