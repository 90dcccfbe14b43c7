// A bot against its target: keeping its distance, dashing, firing, and using its special and super.
import { sin } from '../../core/exact-math';
import { clamp, TAU } from '../../core/numbers';
import { rng } from '../../core/rng';
import { FIXED_DT } from '../constants';
import { navGrid } from '../nav/cache';
import { distanceField, downhillStep } from '../nav/flow';
import type { Fighter, Point } from '../types';
import { length } from '../world/geometry';
import { fireChance, fireTolerance, personalityOf, preferredShare } from './character';
import { botReach, specialReach, superReach } from './reach';
import { botSteer, easeStick, setStick } from './steering';
import { canDash, chance, ENDGAME_FIGHTERS, hasRingClosed, type Thought } from './thought';

/**
 * Turns a target and its gap into stick, dash and attack inputs. The stance is settled first and
 * decides whether the bot closes in, backs off or holds near the centre of a closed ring. Movement
 * is then written as an eased stick, which a dash may overwrite, and attacks are decided last from
 * the gap and the swing that aiming left in the Thought. Timers for changing sides and holding the
 * super live on the bot and carry over between steps.
 */
type Stance = 'usual' | 'retreat' | 'endgame';

const FOOTWORK = {
  approach: 0.85,
  strafe: 0.55,
  ease: 0.15,
  fullSpeedBeyond: 110,
  nearest: 60,
  endgameGap: 130,
  press: 70,
};
const STRAFE_BY_STYLE = { hunter: 1, keeper: 1, trickster: 1.15, bruiser: 0.25 };
/** As shares of the bot's range. */
const RANGES = {
  pointBlank: 0.4,
  bruiser: 0.55,
  keeper: 0.9,
  hunterFrom: 0.7,
  hunterTo: 1.25,
  chaseFrom: 0.5,
  chaseTo: 1.8,
};
const NEARLY_DOWN = 0.3;
const LONGEST_SUPER_HOLD = 6;

export function fight(thought: Thought, target: Fighter): void {
  const { bot, gap } = thought;
  const reach = botReach(bot);
  const stance = stanceOf(thought);
  const toTarget = gap > 0 ? { x: (target.x - bot.x) / gap, y: (target.y - bot.y) / gap } : { x: 1, y: 0 };
  changeSidesNowAndThen(thought);
  // Must come before considerDash, which throws the stick over to its own direction. The dash by
  // style below leaves the stick alone and so follows the movement chosen here.
  takePosition(thought, target, toTarget, stance, reach);
  if (stance !== 'endgame' && canDash(bot)) considerDash(thought, target, toTarget, stance);
  if (bot.dashCd <= 0 && dashesInStyle(thought)) thought.input.dash = true;
  considerAttacks(thought, target, reach);
}

function stanceOf({ state, bot, alive }: Thought): Stance {
  // The endgame outranks retreat, so a badly hurt bot no longer backs away once the ring has
  // closed.
  if (alive <= ENDGAME_FIGHTERS && hasRingClosed(state)) return 'endgame';
  return bot.hp / bot.max < personalityOf(bot).retreatHpFrac ? 'retreat' : 'usual';
}

function changeSidesNowAndThen(thought: Thought): void {
  const { state, bot } = thought;
  bot._aiT -= FIXED_DT;
  if (bot._aiT > 0) return;
  // At each expiry of the timer the odds of switching are 0.35 times chaos: about 0.6 for a
  // chaotic bot, 0.28 for a cautious one.
  if (chance(thought, 0.35 * personalityOf(bot).chaos)) bot._strafe *= -1;
  bot._aiT = 0.7 + rng(state.rng) * 1.4;
}

function takePosition(
  thought: Thought,
  target: Fighter,
  toTarget: Point,
  stance: Stance,
  reach: number,
): void {
  const { state, bot, input } = thought;
  const forward = FOOTWORK.approach * approachOf(thought, target, stance, reach);
  const sideways = stance === 'endgame' ? 0 : FOOTWORK.strafe * strafeOf(thought);
  // Only a hunt from out of reach follows the grid, and then strafing is dropped. Without a path
  // the bot heads for its target directly.
  const path = thought.isHunting && thought.gap > reach ? wayTo(thought, target) : null;
  const wishX = path ? FOOTWORK.approach * path.x : toTarget.x * forward - toTarget.y * sideways;
  const wishY = path ? FOOTWORK.approach * path.y : toTarget.y * forward + toTarget.x * sideways;
  // The wish gives both direction and tilt. Forward and sideways together can exceed a length of
  // 1, hence the cap.
  easeStick(bot, input, botSteer(state, bot, wishX, wishY), Math.min(1, length(wishX, wishY)), FOOTWORK.ease);
}

/** From -1, straight away, to 1, straight at the target. */
function approachOf({ bot, gap, skill }: Thought, target: Fighter, stance: Stance, reach: number): number {
  if (stance === 'retreat') return -1;
  if (stance === 'endgame') return clamp((gap - FOOTWORK.endgameGap) / FOOTWORK.fullSpeedBeyond, 0, 1);
  const { wantBias, pushAmmoBias } = personalityOf(bot);
  const bias = clamp((wantBias / 380) * 0.5, -0.12, 0.05);
  const press = target.ammo < 1 ? FOOTWORK.press * pushAmmoBias : 0;
  // With a reach of 360, a share of 0.75 and no bias the bot wants 270 units, or 200 against a foe
  // without ammo at a pushAmmoBias of 1. At a gap of 325 it then approaches at (325 - 270) / 110 =
  // 0.5; nearer than 270 it backs off.
  const preferred = Math.max(FOOTWORK.nearest, reach * (preferredShare(bot, skill) + bias) - press);
  return clamp((gap - preferred) / FOOTWORK.fullSpeedBeyond, -1, 1);
}

function strafeOf({ state, bot, skill }: Thought): number {
  // Runs between 0.44 and 1, so it varies the pace but never reverses the side; _strafe alone does
  // that. The index keeps bots out of step with each other.
  const weave = 0.72 + 0.28 * sin(state.tick * FIXED_DT * (0.7 + 0.5 * skill) * TAU + bot.idx * 2.1);
  return bot._strafe * STRAFE_BY_STYLE[bot.botStyle ?? 'hunter'] * weave;
}

function wayTo({ state, bot }: Thought, target: Fighter): Point | null {
  const grid = navGrid(state, bot.r, bot.type);
  const field = distanceField(grid, target);
  return field && downhillStep(grid, field, bot);
}

function considerDash(thought: Thought, target: Fighter, toTarget: Point, stance: Stance): void {
  const { bot, input, gap, skill } = thought;
  const isFleeing = stance === 'retreat';
  const canFinish =
    target.hp / target.max < NEARLY_DOWN &&
    gap > RANGES.chaseFrom * bot.range &&
    gap < RANGES.chaseTo * bot.range;
  if (!isFleeing && !canFinish) return;
  if (!chance(thought, (0.02 + (isFleeing ? 0.03 : 0.04) * skill) * personalityOf(bot).dashAggro)) return;
  // A tilt of -1 turns the same direction into a dash away from the target.
  setStick(bot, input, toTarget, isFleeing ? -1 : 1);
  input.dash = true;
}

function dashesInStyle({ bot, gap }: Thought): boolean {
  if (bot.botStyle === 'hunter')
    return gap > RANGES.hunterFrom * bot.range && gap < RANGES.hunterTo * bot.range;
  return bot.botStyle === 'bruiser' && gap < RANGES.bruiser * bot.range;
}

function considerAttacks(thought: Thought, target: Fighter, reach: number): void {
  const { state, bot, input, gap, skill } = thought;
  // The swing lies between -1 and 1. A tolerance of 1, as at skill 0.5 and above, lets every swing
  // pass, while 0.6 holds fire near the ends of the swing.
  input.fire =
    gap < 0.95 * reach &&
    chance(thought, eagerness(thought, target)) &&
    Math.abs(thought.swing) <= fireTolerance(bot, skill);
  input.special = chance(thought, 0.003 + 0.01 * skill) && gap < specialReach(bot);
  bot._superHoldT = bot.superReady ? bot._superHoldT + FIXED_DT : 0;
  // A ready super waits for the target to come within reach, but after more than 6 seconds of
  // holding it may be used at any distance.
  if (!bot.superReady || (gap >= superReach(state, bot) && bot._superHoldT <= LONGEST_SUPER_HOLD)) return;
  input.super = chance(thought, 0.05 + 0.08 * skill);
  if (input.super) bot._superHoldT = 0;
}

/** The chance to fire in this step. Bots are keener against each other than against people. */
function eagerness({ bot, gap, skill }: Thought, target: Fighter): number {
  const isThreatened = gap < RANGES.pointBlank * bot.range && target.ammo >= target.ammoMax - 0.5;
  let odds = isThreatened ? 0.9 : fireChance(skill);
  if (bot.botStyle === 'keeper' && gap < RANGES.keeper * bot.range) odds = Math.min(0.92, odds + 0.12);
  if (bot.botStyle === 'bruiser' && gap < RANGES.bruiser * bot.range) odds = Math.min(0.96, odds + 0.18);
  // At skill 0.2 the base odds are about 0.32; a keeper within its range has 0.44, and 0.59 if the
  // target is a bot.
  return target.isBot ? Math.min(0.95, odds + 0.15) : odds;
}
