// What a heist bot should be doing: the first of its duties that applies.
import { clamp, lerp } from '../../../../core/numbers';
import { nearestFoe } from '../../../combat/foes';
import type { Fighter, HeistJob, Point } from '../../../types';
import { angleTo, distance, pointAt } from '../../../world/geometry';
import { type HeistMatch, isCarrying, livingOf, rivalOf, teamOf } from '../match';
import { HEIST, SIDES } from '../tuning';
import { hasRoom, isClear } from './graph';
import { chooseLane } from './roles';

/**
 * A duty answers null when it does not apply, which lets planJob try the next one.
 */
type Duty = (match: HeistMatch, bot: Fighter) => HeistJob | null;

/**
 * The order is the priority. A bot with the egg goes home before anything else, and its own team's
 * egg comes before the rivals'. guardVault must stay ahead of raidVault: it gives every guardian a
 * job, so guardians never get as far as raiding.
 */
const DUTIES: readonly Duty[] = [
  carryHome,
  stopThief,
  returnOwnEgg,
  fetchDroppedEgg,
  escortCarrier,
  guardVault,
  raidVault,
];

/** A thief is chased when it is near the bot or near its goal. `lateness` is how much later the bot may arrive. */
const INTERCEPT = {
  nearBot: 700,
  nearGoal: 800,
  samples: 10,
  leastSpeed: 60,
  lateness: 0.25,
  lastResort: 0.85,
};
/**
 * At most `helpers` living mates may go besides the guardian, counted by who is nearest to the
 * egg.
 */
const RETURN = { helpers: 2, hold: 36 };
/** Where the others wait while one fetches the egg: `back` towards home and `aside`. */
const COVER = { dropped: { back: 90, aside: 70, hold: 80 }, vault: { back: 190, aside: 110, hold: 90 } };
const ESCORT = { ahead: 130, aside: 70, hold: 70, homeSafeBeyond: 600, idleHold: 120 };
/**
 * `advance` is the share of the way from the vault to the intruder. With the vault at x 200 and
 * the intruder at x 600, the guard stands at x 420.
 */
const GUARD = { alertWithin: 520, advance: 0.55, hold: 90, postHold: 50 };
const SIEGE = {
  rangeShare: 0.6,
  nearest: 80,
  farthest: 230,
  fan: 0.45,
  step: 0.3,
  shotMargin: 4,
  fallback: 120,
  hold: 60,
};
/**
 * Counted in units of SIEGE.step from the bot's own angle, nearest first and on alternating sides,
 * so a blocked bot shifts as little as it can, up to 0.9 radians.
 */
const SIEGE_TRIES = [0, 1, -1, 2, -2, 3, -3];

export function planJob(match: HeistMatch, bot: Fighter): HeistJob {
  for (const duty of DUTIES) {
    const planned = duty(match, bot);
    if (planned) return planned;
  }
  // Reached, for instance, by a bot that is no guardian while the rivals' egg is flying: none of
  // the duties for that egg covers this place, so the bot stays around the egg until it lands.
  return job('escort', match.heist.e[rivalOf(bot)], ESCORT.idleHold);
}

/**
 * `hr` is the radius within which the bot holds instead of walking on; at 0 it never holds. `nav`
 * starts as null so that followRoute asks for a waypoint on the job's first step.
 */
function job(k: HeistJob['k'], { x, y }: Point, hr = 0, lane: string | null = null): HeistJob {
  return { k, x, y, hr, lane, nav: null, nt: 0 };
}

function carryHome(match: HeistMatch, bot: Fighter): HeistJob | null {
  const home = match.heist.v[teamOf(bot)];
  return isCarrying(match.heist, bot) ? job('carry', home, 0, chooseLane(match, bot, home)) : null;
}

/**
 * Only a carried egg has a thief to look up, so the place is tested before `egg.c` is used as an
 * index.
 */
function stopThief({ state, heist }: HeistMatch, bot: Fighter): HeistJob | null {
  const egg = heist.e[teamOf(bot)];
  if (egg.st !== 'carried') return null;
  const { role } = heist.fs[bot.idx];
  const thief = state.fighters[egg.c];
  const goal = heist.v[rivalOf(bot)];
  // A runner whose mate carries the rivals' egg leaves a distant thief to others, even one near
  // its goal, and goes on to escort. A thief within `nearBot` is still chased.
  const neededElsewhere = role === 'runner' && heist.e[rivalOf(bot)].st === 'carried';
  const chases =
    role === 'guardian' ||
    distance(bot, thief) < INTERCEPT.nearBot ||
    (distance(thief, goal) < INTERCEPT.nearGoal && !neededElsewhere);
  return chases ? job('intercept', interceptPoint(bot, thief, goal)) : null;
}

function returnOwnEgg(match: HeistMatch, bot: Fighter): HeistJob | null {
  const egg = match.heist.e[teamOf(bot)];
  if (egg.st !== 'dropped') return null;
  const helps = match.heist.fs[bot.idx].role === 'guardian' || matesNearer(match, bot, egg) < RETURN.helpers;
  return helps ? job('return', egg, RETURN.hold) : null;
}

/**
 * A guardian that is not the nearest gets null here and falls through to guardVault; the others
 * wait beside the fetcher.
 */
function fetchDroppedEgg(match: HeistMatch, bot: Fighter): HeistJob | null {
  const egg = match.heist.e[rivalOf(bot)];
  if (egg.st !== 'dropped') return null;
  if (isFetcher(match, bot, egg)) return job('grab', egg);
  return match.heist.fs[bot.idx].role === 'guardian' ? null : cover(bot, egg, COVER.dropped);
}

function escortCarrier({ state, heist }: HeistMatch, bot: Fighter): HeistJob | null {
  const egg = heist.e[rivalOf(bot)];
  const home = heist.v[teamOf(bot)];
  if (egg.st !== 'carried') return null;
  // The guardian joins the escort only while no foe is found around its home; otherwise it goes on
  // to guardVault.
  if (heist.fs[bot.idx].role === 'guardian' && nearestFoe(state, bot, home, ESCORT.homeSafeBeyond))
    return null;
  const carrier = state.fighters[egg.c];
  // Odd and even indices take opposite sides of the carrier, so that two escorts can flank it.
  const side = bot.idx % 2 === 1 ? 1 : -1;
  return job(
    'escort',
    pointAt(carrier, angleTo(carrier, home), ESCORT.ahead, ESCORT.aside * side),
    ESCORT.hold,
  );
}

function guardVault({ state, heist, arena }: HeistMatch, bot: Fighter): HeistJob | null {
  if (heist.fs[bot.idx].role !== 'guardian') return null;
  const home = heist.v[teamOf(bot)];
  const intruder = nearestFoe(state, bot, home, GUARD.alertWithin);
  if (intruder) return job('guard', between(home, intruder, GUARD.advance), GUARD.hold);
  const posts = arena.guardPosts[SIDES[teamOf(bot)]];
  // The remainder keeps the index inside the list however many fighters there are: index 5 with
  // two posts takes post 1.
  return job('guard', posts[bot.idx % posts.length], GUARD.postHold);
}

function raidVault(match: HeistMatch, bot: Fighter): HeistJob | null {
  if (match.heist.e[rivalOf(bot)].st !== 'vault') return null;
  const vault = match.heist.v[rivalOf(bot)];
  const lane = chooseLane(match, bot, vault);
  // While the dome stands there is nothing to grab, so even the runner joins the siege.
  if (!vault.broken) return job('siege', siegeSpot(match, bot), SIEGE.hold, lane);
  return isFetcher(match, bot, vault)
    ? job('grab', vault, 0, lane)
    : { ...cover(bot, vault, COVER.vault), lane };
}

/**
 * More than one bot can be a fetcher: the runner always is, and so is a mate that stands nearer
 * than everyone else.
 */
function isFetcher(match: HeistMatch, bot: Fighter, egg: Point): boolean {
  return match.heist.fs[bot.idx].role === 'runner' || matesNearer(match, bot, egg) === 0;
}

/**
 * The strict comparison leaves out the bot itself, and mates at exactly the same distance do not
 * count against each other.
 */
function matesNearer({ state }: HeistMatch, bot: Fighter, point: Point): number {
  return livingOf(state, teamOf(bot)).filter((mate) => distance(mate, point) < distance(bot, point)).length;
}

/**
 * Team 0 has its home towards smaller x, so its bots step back to the left and the others to the
 * right. For a dropped egg at x 800 a bot of team 0 waits at x 710.
 */
function cover(bot: Fighter, { x, y }: Point, { back, aside, hold }: typeof COVER.vault): HeistJob {
  return job('escort', { x: teamOf(bot) === 0 ? x - back : x + back, y: y + bot._strafe * aside }, hold);
}

/** The first point of the thief's straight way home that the bot reaches in time. */
function interceptPoint(bot: Fighter, thief: Fighter, goal: Point): Point {
  // Both speeds have a floor, so the divisions below never meet a zero. The thief's base speed is
  // used where it has one, and slowed by the egg.
  const thiefSpeed = Math.max(INTERCEPT.leastSpeed, HEIST.CARRY_SPEED * (thief.mods?.base ?? thief).speed);
  const botSpeed = Math.max(INTERCEPT.leastSpeed, bot.speed);
  for (let sample = 0; sample <= INTERCEPT.samples; sample++) {
    const point = between(thief, goal, sample / INTERCEPT.samples);
    // A thief 300 away from the point at speed 150 needs 2 seconds. A bot with speed 200 may then
    // take 2.25 seconds, so it can start up to 450 away.
    if (distance(bot, point) / botSpeed <= distance(thief, point) / thiefSpeed + INTERCEPT.lateness)
      return point;
  }
  // The bot is too late for every sample, so it heads for a point close to the goal.
  return between(thief, goal, INTERCEPT.lastResort);
}

/** A free spot on the near side of the dome with a clear shot at it; teammates fan out. */
function siegeSpot({ heist, arena }: HeistMatch, bot: Fighter): Point {
  const vault = heist.v[rivalOf(bot)];
  const homeward = teamOf(bot) === 0 ? Math.PI : 0;
  // Measured from the rim of the dome. A range of 300 gives 180 beyond it, while a range of 600
  // would give 360 and is cut to 230.
  const reach = vault.domeR + clamp(SIEGE.rangeShare * bot.range, SIEGE.nearest, SIEGE.farthest);
  for (const offset of SIEGE_TRIES) {
    // The index gives each bot a base angle of -0.45, 0 or 0.45 radians from the homeward line.
    // Index 5 starts at 0.45, and its try at offset -1 brings it to 0.15.
    const angle = homeward + SIEGE.fan * ((bot.idx % 3) - 1) + SIEGE.step * offset;
    const spot = pointAt(vault, angle, reach);
    if (
      hasRoom(arena, { ...spot, r: bot.r }) &&
      isClear(arena, spot, pointAt(vault, angle, vault.domeR), SIEGE.shotMargin)
    )
      return spot;
  }
  // Every try was blocked. This spot is not tested for room or a clear shot, but it keeps the bot
  // on its home side of the dome.
  return pointAt(vault, homeward, vault.domeR + SIEGE.fallback);
}

function between(from: Point, to: Point, share: number): Point {
  return { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) };
}
