// A bot's decision in one step: pick a target and aim, then do the most urgent thing.
import { cos, sin } from '../../core/exact-math';
import { clamp01 } from '../../core/numbers';
import { BUSH_SIGHT } from '../attacks/aiming';
import { isFoe } from '../combat/foes';
import { FIXED_DT } from '../constants';
import { blankInput } from '../input';
import { humanBias, pacingHuntTarget } from '../pacing/director';
import type { DuelInput, DuelState, Fighter } from '../types';
import { headingOf, length } from '../world/geometry';
import { aimWobble } from './character';
import { fight } from './fighting';
import { gatherShards, sweepBushes, wander } from './roaming';
import { botSteer, directionOf, setStick } from './steering';
import { canDash, chance, hasRingClosed, type Thought } from './thought';

/**
 * Fills one Thought per call and passes it along a chain of behaviours that write into its shared
 * input. Foes are scanned first, so target, gap and skill are settled before anything reads them.
 * Aim comes next, because fleeing and fighting may fire along it. Dodging, fleeing the gas and
 * gathering shards each return true once they have taken the step, and the first to do so ends it;
 * fighting or roaming comes last.
 */
const SIGHT = { blind: 100, sharedBush: 0.85, camperSeconds: 2.5 };
/** The last two bots play at least this well. */
const FINAL_SKILL = 0.85;
const SWING = { speed: 2.3, perBot: 3.7 };
const LEAD_AT_FULL_SKILL = 0.8;
const DODGE = { range: 220, leastCosine: cos(0.35), seconds: 0.45 };
/**
 * Units inside the ring's edge at which a bot turns back: with a radius of 500, beyond 410 from
 * the centre while the ring still closes, beyond 470 once it has closed.
 */
const RING_MARGIN = { closing: 90, closed: 30 };

export function think(state: DuelState, bot: Fighter): DuelInput {
  const thought = lookAround(state, bot);
  const { target, input } = thought;
  if (target) aimAt(thought, target);
  if ((target && dodge(thought)) || fleeGas(thought) || gatherShards(thought)) return input;
  if (target) fight(thought, target);
  else if (!sweepBushes(thought)) wander(thought);
  return input;
}

function lookAround(state: DuelState, bot: Fighter): Thought {
  const bias = humanBias(state);
  let target: Fighter | null = null;
  let bestRating = Number.POSITIVE_INFINITY;
  let gap = Number.POSITIVE_INFINITY;
  let nearestFoeGap = Number.POSITIVE_INFINITY;
  let alive = 0;
  for (const other of state.fighters) {
    if (!other.alive) continue;
    alive++;
    if (!isFoe(state, bot.idx, other)) continue;
    const otherGap = length(other.x - bot.x, other.y - bot.y);
    const rating = other.isBot ? otherGap : otherGap * bias;
    // Taken before the check for notice, so it also counts foes the bot is unaware of; shard and
    // crate gathering use it to judge whether there is peace.
    if (otherGap < nearestFoeGap) nearestFoeGap = otherGap;
    if (rating >= bestRating || !notices(state, bot, other, otherGap)) continue;
    target = other;
    bestRating = rating;
    gap = otherGap;
  }
  // A hunted fighter replaces the noticed target, so the gap is measured again: aimAt divides by
  // it and needs it to fit the target. With neither, it stays infinite.
  const hunted = pacingHuntTarget(state, bot, gap);
  if (hunted) gap = length(hunted.x - bot.x, hunted.y - bot.y);
  const skill = skillNow(bot._botSkill, state.fighters.length, alive);
  return {
    state,
    bot,
    input: blankInput(),
    target: hunted ?? target,
    gap,
    nearestFoeGap,
    isHunting: hunted !== null,
    skill,
    alive,
    swing: 0,
  };
}

/** Only blindness and bushes hide a foe from a bot; invisibility does not. */
function notices(state: DuelState, bot: Fighter, foe: Fighter, gap: number): boolean {
  if (bot.blindT > 0 && gap > SIGHT.blind) return false;
  if (!foe.hidden || bot.revealBushT > 0 || gap < BUSH_SIGHT || foe.inBushT > SIGHT.camperSeconds)
    return true;
  const bush = state.arena.bushes[foe.inBushIdx];
  return bush !== undefined && length(bush.x - bot.x, bush.y - bot.y) < bush.r * SIGHT.sharedBush;
}

function skillNow(ownSkill: number, fighters: number, alive: number): number {
  // With 10 fighters and 4 alive this is 6 / 8 = 0.75 and urgency is 0.49, which lifts a skill of
  // 0.2 to about 0.53. A match of two stays at 0, which also avoids dividing by zero.
  const thinned = fighters > 2 ? clamp01((fighters - alive) / (fighters - 2)) : 0;
  const urgency = thinned * thinned * Math.sqrt(thinned);
  return clamp01(Math.max(ownSkill + (1 - ownSkill) * urgency * FINAL_SKILL, urgency * FINAL_SKILL));
}

/** Between where the target is and where it will be, plus a slow swing. */
function aimAt(thought: Thought, target: Fighter): void {
  const { state, bot, gap, skill } = thought;
  const dx = target.x - bot.x;
  const dy = target.y - bot.y;
  const seconds = gap / Math.max(1, bot.projSpeed);
  const ledX = dx + target.vx * seconds;
  const ledY = dy + target.vy * seconds;
  const lead = LEAD_AT_FULL_SKILL * skill;
  // Each weight also divides by its vector's length, so unit directions are blended: at skill 0.5
  // the lead is 0.4, giving 60% straight and 40% led. The 1 replaces a length of zero.
  const straightWeight = (1 - lead) / (gap || 1);
  const ledWeight = lead / (length(ledX, ledY) || 1);
  thought.swing = sin(state.tick * FIXED_DT * SWING.speed + bot.idx * SWING.perBot);
  thought.input.aim =
    headingOf(dx * straightWeight + ledX * ledWeight, dy * straightWeight + ledY * ledWeight) +
    thought.swing * aimWobble(skill);
}

/** Only the first threatening shot gets a chance to be noticed. */
function dodge(thought: Thought): boolean {
  const { state, bot, input } = thought;
  for (const shot of state.projectiles) {
    const dx = bot.x - shot.x;
    const dy = bot.y - shot.y;
    const gap = length(dx, dy);
    if (gap > DODGE.range || gap < 1 || shot.dead || !isFoe(state, shot.ownerIdx, bot)) continue;
    const speed = length(shot.vx, shot.vy);
    if (
      speed < 1 ||
      gap / speed > DODGE.seconds ||
      (dx * shot.vx + dy * shot.vy) / (gap * speed) < DODGE.leastCosine
    )
      continue;
    // A failed roll ends the search, but the next step rolls again while the shot still threatens;
    // the odds run from 0.15 to 0.5.
    if (!chance(thought, 0.15 + 0.35 * thought.skill)) return false;
    const side = chance(thought, 0.5) ? 1 : -1;
    setStick(bot, input, directionOf(headingOf(shot.vx, shot.vy) + (side * Math.PI) / 2));
    input.dash = canDash(bot);
    return true;
  }
  return false;
}

function fleeGas(thought: Thought): boolean {
  const { state, bot, input } = thought;
  const dx = state.ring.cx - bot.x;
  const dy = state.ring.cy - bot.y;
  if (length(dx, dy) <= state.ring.r - (hasRingClosed(state) ? RING_MARGIN.closed : RING_MARGIN.closing))
    return false;
  setStick(bot, input, botSteer(state, bot, dx, dy));
  // Without a target the gap is infinite, so nothing is fired.
  input.fire = thought.gap < 0.9 * bot.range && chance(thought, 0.5);
  return true;
}
