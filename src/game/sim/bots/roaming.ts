// What a bot does with nobody to fight: collect shards, search the last bushes, or drift around the centre.
import { sin } from '../../core/exact-math';
import { FIXED_DT } from '../constants';
import type { ArenaObstacle, DuelShard, DuelState, Fighter, Point } from '../types';
import { nearestCrate } from '../world/breakables';
import { angleTo, distance, length } from '../world/geometry';
import { botSteer, directionOf, easeStick, setStick } from './steering';
import { chance, ENDGAME_FIGHTERS, type Thought } from './thought';

/**
 * Supplies the goals a bot follows when fighting doesn't claim the step. Shards and crates are
 * tried even with a target in view, provided foes are far enough off and no hunt is on; bushes and
 * wandering are for bots without one. Each function returns whether it took the step, so the
 * caller can fall through to the next. Chosen goals are remembered on the bot, which keeps it from
 * dithering between steps.
 */
const SEEKING = { alwaysFromSkill: 0.3, shardSight: 300, shardPeace: 260, crateSight: 600, cratePeace: 340 };
/** A bot changes its goal only for one this much nearer. */
const MUCH_NEARER = 0.7;
const CIRCLING_WITHIN = 220;
const ROAMING_EASE = 0.1;

export function gatherShards(thought: Thought): boolean {
  const { state, bot } = thought;
  if (!state.shardsOn || thought.isHunting) return false;
  // Decided once per bot and then kept, even if its skill rises later. Below 0.3 it is a coin
  // toss.
  bot._shardSeekOn ??= thought.skill >= SEEKING.alwaysFromSkill || chance(thought, 0.5);
  return bot._shardSeekOn && (fetchShard(thought) || breakCrate(thought));
}

export function sweepBushes({ state, bot, input, alive }: Thought): boolean {
  if (alive > ENDGAME_FIGHTERS) return false;
  if (bot._sweepIdx < 0 || bot._sweepIdx === bot._sweepLast) bot._sweepIdx = nextBushToSweep(state, bot);
  const bush = bot._sweepIdx >= 0 ? state.arena.bushes[bot._sweepIdx] : undefined;
  if (!bush) return false;
  // Counts as searched within 60 units for a radius of 100, and within 40 for small bushes. This
  // step then falls to wander, and the next call picks another bush.
  if (distance(bot, bush) < Math.max(40, 0.6 * bush.r)) {
    bot._sweepLast = bot._sweepIdx;
    return false;
  }
  easeStick(bot, input, steerTo(state, bot, bush), 0.85, ROAMING_EASE);
  return true;
}

export function wander({ state, bot, input }: Thought): void {
  const centre = { x: state.ring.cx, y: state.ring.cy };
  const heading =
    distance(bot, centre) > CIRCLING_WITHIN
      ? angleTo(bot, centre) + 0.8 * sin(state.tick * FIXED_DT * 0.6 + bot.idx * 1.9)
      : angleTo(centre, bot) + (bot._strafe * Math.PI) / 2;
  const wish = directionOf(heading);
  easeStick(bot, input, botSteer(state, bot, wish.x, wish.y), 0.7, ROAMING_EASE);
}

function fetchShard({ state, bot, input, nearestFoeGap }: Thought): boolean {
  const shard = nearestFoeGap < SEEKING.shardPeace ? null : chooseShard(state, bot);
  // An id of 0 means no shard, so a foe coming near also makes the bot forget its goal.
  bot._shardTargetId = shard?.id ?? 0;
  if (shard) setStick(bot, input, steerTo(state, bot, shard));
  return shard !== null;
}

function chooseShard(state: DuelState, bot: Fighter): DuelShard | null {
  let nearest: DuelShard | null = null;
  let previous: DuelShard | null = null;
  let nearestGap = SEEKING.shardSight;
  for (const shard of state.shards) {
    // Looked up without regard to sight, so a shard already chosen is kept beyond 300 units. One
    // that has left the list is simply not found.
    if (shard.id === bot._shardTargetId) previous = shard;
    const gap = length(shard.x - bot.x, shard.y - bot.y);
    if (gap >= nearestGap) continue;
    nearest = shard;
    nearestGap = gap;
  }
  return stayOrSwitch(bot, previous, nearest);
}

function breakCrate(thought: Thought): boolean {
  const { state, bot, input } = thought;
  if (thought.nearestFoeGap < SEEKING.cratePeace) return false;
  const { obstacles } = state.arena;
  const previous: ArenaObstacle | null = bot._crateTarget >= 0 ? obstacles[bot._crateTarget] : null;
  const crate = stayOrSwitch(
    bot,
    previous?.broken ? null : previous,
    nearestCrate(state.arena, bot, SEEKING.crateSight),
  );
  // The crate is stored as its index in obstacles, with -1 for none; a broken one is replaced or
  // cleared here.
  if (crate !== previous) bot._crateTarget = crate ? obstacles.indexOf(crate) : -1;
  if (!crate) return false;
  if (distance(bot, crate) < bot.range) {
    // Overwrites any aim at a foe, since this step's shot is meant for the crate.
    input.aim = angleTo(bot, crate);
    input.fire = chance(thought, 0.3 + 0.5 * thought.skill);
  }
  setStick(bot, input, steerTo(state, bot, crate), 0.9);
  return true;
}

function stayOrSwitch<Goal extends Point>(
  bot: Fighter,
  previous: Goal | null,
  nearest: Goal | null,
): Goal | null {
  if (!previous) return nearest;
  // With the old goal 200 units away, a new one must be nearer than 140 to win.
  return nearest && distance(bot, nearest) < MUCH_NEARER * distance(bot, previous) ? nearest : previous;
}

function nextBushToSweep({ arena, ring }: DuelState, bot: Fighter): number {
  let next = -1;
  let nearest = Number.POSITIVE_INFINITY;
  arena.bushes.forEach((bush, index) => {
    // The bush just searched is skipped, as are those whose centre lies outside the ring. If none
    // remains, -1 sends the bot wandering.
    if (bush.noHide || index === bot._sweepLast || length(bush.x - ring.cx, bush.y - ring.cy) > ring.r)
      return;
    const gap = distance(bot, bush);
    if (gap >= nearest) return;
    next = index;
    nearest = gap;
  });
  return next;
}

function steerTo(state: DuelState, bot: Fighter, goal: Point): Point {
  return botSteer(state, bot, goal.x - bot.x, goal.y - bot.y);
}
