// A bot's input: what its brain wants, unless it has been getting nowhere and is being led out along the grid.
import { nearestFoe } from '../combat/foes';
import { FIXED_DT } from '../constants';
import { navGrid } from '../nav/cache';
import { distanceField, downhillStep } from '../nav/flow';
import { navCellAt } from '../nav/grid';
import type { DuelInput, DuelState, Fighter } from '../types';
import { obstaclePenetration } from '../world/collision';
import { distance, length } from '../world/geometry';
import { think } from './brain';
import { botReach } from './reach';
import { setStick } from './steering';

/**
 * Wraps the brain's decision with a check that the bot really gets somewhere. Over a window of
 * steps it compares how far the stick asked to go with how far the bot got from its starting
 * point. Too little progress sets a goal and a countdown on the bot, and while that runs the
 * grid's direction replaces the brain's stick, leaving aim and attacks as decided.
 */
const STUCK = {
  windowSteps: 60,
  wishedShare: 0.35,
  travelled: 80,
  leastStick: 0.2,
  elbowRoom: 12,
  fightingReach: 1.2,
};
const LEADING = { steps: 90, arrivedWithin: 100, enoughCells: 20 };

export function botInput(state: DuelState, bot: Fighter): DuelInput {
  const input = think(state, bot);
  if (bot._stkT < 0) restartWindow(bot);
  if (bot._unstuckT > 0) leadOut(state, bot, input);
  else watchProgress(state, bot, input);
  return input;
}

function watchProgress(state: DuelState, bot: Fighter, input: DuelInput): void {
  const tilt = Math.min(1, length(input.mx, input.my));
  // Steps spent frozen, dashing or attacking add nothing, so being held in place by them doesn't
  // count as being stuck.
  if (bot.frozenT <= 0 && bot.dashT <= 0 && !bot._atk) bot._stkWant += tilt * bot.speed * FIXED_DT;
  // The furthest distance from the window's start, not the path walked, so pacing to and fro
  // counts as little progress.
  bot._stkMax = Math.max(bot._stkMax, length(bot.x - bot._stkX, bot.y - bot._stkY));
  if (++bot._stkT < STUCK.windowSteps) return;
  const wishedToTravel = bot._stkWant > STUCK.wishedShare * bot.speed * STUCK.windowSteps * FIXED_DT;
  if (wishedToTravel && bot._stkMax < STUCK.travelled && tilt > STUCK.leastStick) chooseWayOut(state, bot);
  restartWindow(bot);
}

function chooseWayOut(state: DuelState, bot: Fighter): void {
  const foe = nearestFoe(state, bot, bot, STUCK.fightingReach * botReach(bot));
  // A foe close by and 12 units of free space around the body mean that staying put is part of the
  // fight.
  const isFightingInTheOpen =
    foe && obstaclePenetration(state, bot.x, bot.y, bot.r + STUCK.elbowRoom, bot.type) <= 0;
  if (isFightingInTheOpen) return;
  bot._unstuckGX = foe?.x ?? state.ring.cx;
  bot._unstuckGY = foe?.y ?? state.ring.cy;
  bot._unstuckT = LEADING.steps;
  bot._unstuckD0 = -1;
}

function leadOut(state: DuelState, bot: Fighter, input: DuelInput): void {
  bot._unstuckT--;
  const goal = { x: bot._unstuckGX, y: bot._unstuckGY };
  const grid = navGrid(state, bot.r, bot.type);
  const field = distanceField(grid, goal);
  const direction = field && downhillStep(grid, field, bot);
  if (direction) setStick(bot, input, direction);
  const cellsLeft = field?.[navCellAt(grid, bot.x, bot.y)] ?? -1;
  // Taken from the first valid cell count of this escape. Starting 34 cells away, the bot is
  // released at 14.
  if (bot._unstuckD0 < 0) bot._unstuckD0 = cellsLeft;
  const cameFarEnough = cellsLeft >= 0 && bot._unstuckD0 - cellsLeft >= LEADING.enoughCells;
  if (!direction || cameFarEnough || distance(bot, goal) < LEADING.arrivedWithin) bot._unstuckT = 0;
  restartWindow(bot);
}

function restartWindow(bot: Fighter): void {
  bot._stkT = 0;
  bot._stkX = bot.x;
  bot._stkY = bot.y;
  bot._stkWant = 0;
  bot._stkMax = 0;
}
