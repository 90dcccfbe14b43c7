// A heist bot's feet: dodging, following its route, holding a spot, zigzagging with the egg, and giving mates room.
import { canDash } from '../../../bots/thought';
import { FIXED_DT } from '../../../constants';
import type { Fighter, HeistJob, Point, Projectile } from '../../../types';
import { angleTo, distance, headingOf, length, pointAt, wrapAngle } from '../../../world/geometry';
import { countNear, livingOf, rivalOf, teamOf } from '../match';
import { nextWaypoint } from './routes';
import { type BotTurn, bySkill, draw, ease } from './turn';

/**
 * Serves both as the zero direction and as the origin for pointAt when only a direction is wanted.
 * It is shared, so nobody may write to it.
 */
const STILL: Point = { x: 0, y: 0 };

/**
 * `angle` is in radians to either side of the shot's heading.
 */
const THREAT = { within: 220, angle: 0.35, seconds: 0.45 };
const DODGE = { chance: { base: 0.1, perSkill: 0.3 }, dashAboveSkill: 0.5, dashChance: 0.5 };
const WAYPOINT = { reachedWithin: 36, leastSeconds: 0.15 };
const HOLD = { arrivedWithin: 14, strafe: { least: 0.7, more: 1.1 } };
/**
 * `rangeShare` is the part of the bot's own range within which a foe counts as too close; `onward`
 * is how much of the route direction is kept while circling.
 */
const SKIRMISH = { rangeShare: 0.45, onward: 0.5, strafe: { least: 0.6, more: 0.9 } };
/** The dash chance is per second. */
const EVADE = {
  within: 220,
  swerve: 0.55,
  strafe: { least: 0.45, more: 0.5 },
  dashWithin: 170,
  dashChance: { base: 2.4, perSkill: 3.6 },
};
/**
 * Mates push each other apart within `radii` times the sum of their radii.
 */
const SPACING = { radii: 2.2, weight: 0.8 };
/** These jobs do not stop to circle a foe. */
const PRESSING_JOBS: readonly HeistJob['k'][] = ['grab', 'return', 'intercept'];

/** True when the bot steps aside from a shot; that is its whole move then. */
export function dodge(turn: BotTurn): boolean {
  const { match, bot, input } = turn;
  const { state, api } = match;
  const threat = state.projectiles.find(
    (shot) => threatens(shot, bot) && api.isFoe(state, shot.ownerIdx, bot),
  );
  // Without a threat nothing is drawn, so the random stream does not move on. At skill 0.5 the
  // chance is 0.25, which ease lifts to about 0.44.
  if (!threat || draw(match) >= ease(bySkill(bot, DODGE.chance))) return false;
  const side = draw(match) < 0.5 ? 1 : -1;
  steer(turn, pointAt(STILL, headingOf(threat.vx, threat.vy), 0, side));
  input.dash = bot._botSkill > DODGE.dashAboveSkill && canDash(bot) && draw(match) < DODGE.dashChance;
  return true;
}

export function move(turn: BotTurn): void {
  const { input, carrying } = turn;
  // The route is followed even while the bot holds its spot, so the waypoint stays up to date for
  // when it has to leave.
  const course = holdOrSkirmish(turn, followRoute(turn));
  const wish = unit(carrying ? evade(turn, course) : course);
  const push = pushOfMates(turn);
  // With no wish and no push the input is left as it was, since a zero vector has no heading to
  // aim along.
  if (length(wish.x, wish.y) === 0 && length(push.x, push.y) === 0) return;
  steer(turn, { x: wish.x + SPACING.weight * push.x, y: wish.y + SPACING.weight * push.y });
  // An aim that was already set, such as one at a foe, is kept.
  input.aim ??= headingOf(input.mx, input.my);
}

function threatens(shot: Projectile, bot: Fighter): boolean {
  const gap = distance(shot, bot);
  // Below a gap of 1 the direction from shot to bot means little, so such a shot is ignored.
  if (shot.dead || shot.markerOnly || gap < 1 || gap > THREAT.within) return false;
  const speed = length(shot.vx, shot.vy);
  return (
    speed >= 1 &&
    gap / speed <= THREAT.seconds &&
    Math.abs(wrapAngle(angleTo(shot, bot) - headingOf(shot.vx, shot.vy))) <= THREAT.angle
  );
}

/**
 * A waypoint is replaced once the bot is near it, but not sooner than `leastSeconds` after it was
 * chosen, which keeps the bot from asking for a new route in every step.
 */
function followRoute({ match: { state, arena }, bot, job }: BotTurn): Point {
  if (
    !job.nav ||
    (distance(bot, job.nav) < WAYPOINT.reachedWithin && state.t - job.nt > WAYPOINT.leastSeconds)
  ) {
    job.nav = nextWaypoint(arena, bot, job, job.lane);
    job.nt = state.t;
  }
  return towards(bot, job.nav);
}

function holdOrSkirmish(turn: BotTurn, onward: Point): Point {
  const { bot, job, target, carrying } = turn;
  const circling = target ? pointAt(STILL, angleTo(bot, target), 0, bot._strafe) : null;
  // Jobs with a radius of 0 never enter this branch and press on to the point itself.
  if (distance(bot, job) < job.hr) {
    flipStrafeInTime(turn, HOLD.strafe);
    // With a foe in sight the bot circles inside the radius; without one it walks to the middle
    // and stops within `arrivedWithin`, so that it does not jitter around the exact point.
    return circling ?? (distance(bot, job) > HOLD.arrivedWithin ? towards(bot, job) : STILL);
  }
  const crowded = target !== null && distance(bot, target) < SKIRMISH.rangeShare * bot.range;
  if (!circling || !crowded || carrying || PRESSING_JOBS.includes(job.k)) return onward;
  flipStrafeInTime(turn, SKIRMISH.strafe);
  // The sum is longer than 1; move brings it back to unit length.
  return { x: onward.x * SKIRMISH.onward + circling.x, y: onward.y * SKIRMISH.onward + circling.y };
}

function evade(turn: BotTurn, course: Point): Point {
  const { match, bot, input } = turn;
  const chasedWithin = (reach: number) => countNear(match.state, rivalOf(bot), bot, reach) > 0;
  if (!chasedWithin(EVADE.within)) return course;
  // This turns the course by 0.55 radians to the side of `_strafe`. A course of zero stays zero.
  const swerved = pointAt(STILL, EVADE.swerve * bot._strafe, course.x, course.y);
  flipStrafeInTime(turn, EVADE.strafe);
  // The rate per second becomes a chance per step through FIXED_DT. At skill 0.5 it is 4.2 a
  // second.
  input.dash =
    chasedWithin(EVADE.dashWithin) && canDash(bot) && draw(match) < bySkill(bot, EVADE.dashChance) * FIXED_DT;
  return swerved;
}

function pushOfMates({ match, bot }: BotTurn): Point {
  const push = { x: 0, y: 0 };
  for (const mate of livingOf(match.state, teamOf(bot))) {
    const room = SPACING.radii * (bot.r + mate.r);
    const gap = distance(bot, mate);
    // The list includes the bot itself, at gap 0; skipping that also avoids a division by zero.
    if (gap === 0 || gap >= room) continue;
    // Grows from 0 at the edge to nearly 1 at contact of the centers. Two bodies of radius 20 need
    // 88, so at a gap of 44 the strength is 0.5.
    const strength = (room - gap) / room;
    push.x += ((bot.x - mate.x) / gap) * strength;
    push.y += ((bot.y - mate.y) / gap) * strength;
  }
  return push;
}

/**
 * Holding, skirmishing and evading share this one timer, so a change between them does not flip
 * the side before the time is up.
 */
function flipStrafeInTime({ match, bot, record }: BotTurn, { least, more }: typeof HOLD.strafe): void {
  if (record.aiT > 0) return;
  bot._strafe = -bot._strafe;
  record.aiT = least + more * draw(match);
}

function steer({ match: { state, api }, bot, input }: BotTurn, wish: Point): void {
  const { x, y } = api.botSteer(state, bot, wish.x, wish.y);
  input.mx = x;
  input.my = y;
}

function towards(from: Point, to: Point): Point {
  return unit({ x: to.x - from.x, y: to.y - from.y });
}

function unit({ x, y }: Point): Point {
  const size = length(x, y);
  return size > 0 ? { x: x / size, y: y / size } : STILL;
}
