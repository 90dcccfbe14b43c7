// How a bot gets around what is in its way: it feels ahead, and keeps to a direction once it has found one.
import { cos, sin } from '../../core/exact-math';
import type { DuelInput, DuelState, Fighter, Point } from '../types';
import { pushOut } from '../world/collision';
import { headingOf, length } from '../world/geometry';

const FEELER = 46;
const COMMITTED_STEPS = 30;
/** Tried in this order, mirrored for a bot that prefers the other side. The last is a hair off straight ahead. */
const TURNS = [0, 0.55, -0.55, 1.1, -1.1, 1.65, -1.65, 2.2, -2.2, 2.75, -2.75, Math.PI, Math.PI - 3.14];
/** Having to turn this far the other way makes that the preferred side. */
const SIDE_CHANGING_TURN = -0.6;

const probe: Point = { x: 0.5, y: 0.5 };

/** An open unit direction near the wished one; (0, 0) for no wish. */
export function botSteer(state: DuelState, bot: Fighter, dx: number, dy: number): Point {
  if (length(dx, dy) < 1e-6) return { x: 0, y: 0 };
  if (bot._steerCommitT > 0) {
    const committed = directionOf(bot._steerCommitA);
    if (blockage(state, bot, committed) < 1) {
      bot._steerCommitT--;
      return committed;
    }
  }
  return findOpenDirection(state, bot, headingOf(dx, dy));
}

export function directionOf(angle: number): Point {
  return { x: cos(angle), y: sin(angle) };
}

/** Throws the stick over at once. */
export function setStick(bot: Fighter, input: DuelInput, direction: Point, tilt = 1): void {
  bot._mvx = direction.x * tilt;
  bot._mvy = direction.y * tilt;
  input.mx = bot._mvx;
  input.my = bot._mvy;
}

/** Moves the stick a share of the way, as a thumb would. */
export function easeStick(
  bot: Fighter,
  input: DuelInput,
  direction: Point,
  tilt: number,
  ease: number,
): void {
  bot._mvx += (direction.x * tilt - bot._mvx) * ease;
  bot._mvy += (direction.y * tilt - bot._mvy) * ease;
  input.mx = bot._mvx;
  input.my = bot._mvy;
}

function findOpenDirection(state: DuelState, bot: Fighter, wished: number): Point {
  let leastAngle = wished;
  let least = Number.POSITIVE_INFINITY;
  for (const turn of TURNS) {
    const angle = wished + turn * bot._steerSide;
    const direction = directionOf(angle);
    const blocked = blockage(state, bot, direction);
    if (blocked < 1) {
      bot._steerCommitA = angle;
      bot._steerCommitT = COMMITTED_STEPS;
      if (turn < SIDE_CHANGING_TURN) bot._steerSide *= -1;
      return direction;
    }
    if (blocked < least) {
      least = blocked;
      leastAngle = angle;
    }
  }
  bot._steerCommitT = 0;
  return directionOf(leastAngle);
}

/** How far the arena would push the bot if it stood a feeler's length that way. */
function blockage(state: DuelState, bot: Fighter, direction: Point): number {
  const x = bot.x + direction.x * (bot.r + FEELER);
  const y = bot.y + direction.y * (bot.r + FEELER);
  probe.x = x;
  probe.y = y;
  pushOut(state, probe, bot.r, bot.type);
  return length(probe.x - x, probe.y - y);
}
