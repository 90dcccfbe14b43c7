// The course of the tutorial: when a lesson is learned, and the help for a player who is stuck.
import type { RuleApi } from '../../hooks/rule-types';
import type { DuelState, Fighter } from '../../types';
import { distance } from '../../world/geometry';
import { endWithSurvivor } from '../endings';
import { armSuper } from '../fighter-resets';
import { bringInBot, bringInMover, LESSON, livingTargets, type Tutorial } from './cast';

const MOVE_DISTANCE = { normal: 100, easy: 60, stalled: 25 };
/** After this long in one lesson, what is to be hit drops to this health; the bot to a share of its own. */
const ASSIST = { after: 14, health: 12, botShare: 0.2 };
/**
 * Must match the number of standing targets in the layout: the shooting lesson passes once fewer
 * are alive.
 */
const STANDING_TARGETS = 3;
/** The end waits, so that the player sees the dash. */
const PAUSE_AFTER_DASH = 1.1;

/** Several lessons may pass in one step. */
export function advanceLessons(state: DuelState, config: Tutorial, api: RuleApi): void {
  const [player] = state.fighters;
  const targets = livingTargets(state);
  // `targets` is a list from before the mover comes in. Without this check, an empty list would
  // end the moving lesson in the very step that began it.
  const stepBefore = config.step;
  // Only easy mode can stall; the time counts from the start of the lesson.
  const stalled = Boolean(config.easy) && state.t - config.stepAt > ASSIST.after;
  noteDeeds(state, config, player);
  if (stalled && !config.assisted) assist(state, config, targets);

  if (config.step === LESSON.move && hasMoved(config, player, stalled)) begin(state, config, LESSON.shoot);
  if (
    config.step === LESSON.shoot &&
    targets.filter((target) => target._tut === 's').length < STANDING_TARGETS
  ) {
    begin(state, config, LESSON.movingTarget);
    bringInMover(state, config, api);
  }
  if (stepBefore === LESSON.movingTarget && targets.length === 0) begin(state, config, LESSON.super);
  // This lesson lasts no longer than the call: the bot enters, the super is armed and the bot
  // lesson begins at once, so both steps send their event.
  if (config.step === LESSON.super) {
    bringInBot(state, config, api);
    armSuper(player);
    begin(state, config, LESSON.bot);
  }
  if (config.step === LESSON.bot) finishWhenReady(state, config, player);
}

function noteDeeds(state: DuelState, config: Tutorial, player: Fighter): void {
  const did = (type: 'superWindup' | 'dash') =>
    state.events.some((event) => event.type === type && event.idx === player.idx);
  if (config.step >= LESSON.super && !config.superUsed && did('superWindup')) {
    config.superUsed = true;
    config.superAt = state.t;
  }
  if (config.dashPhase && did('dash')) {
    config.dashPhase = false;
    config.dashDone = true;
    config.dashAt = state.t;
    config.flashT = state.t;
    state.events.push({ type: 'tutStep', step: config.step, dash: 1 });
  }
}

/**
 * Health is only lowered here. A bot with a maximum of 100 drops to 20, one with 50 to 12, as its
 * share would be 10. In the move lesson the help is the shorter distance in hasMoved.
 */
function assist(state: DuelState, config: Tutorial, targets: readonly Fighter[]): void {
  config.assisted = true;
  if (config.step === LESSON.bot) {
    const bot = state.fighters[config.slots.b];
    bot.hp = Math.min(bot.hp, Math.max(ASSIST.health, bot.max * ASSIST.botShare));
  } else if (config.step !== LESSON.move) {
    for (const target of targets) target.hp = Math.min(target.hp, ASSIST.health);
  }
}

function hasMoved(config: Tutorial, player: Fighter, stalled: boolean): boolean {
  const usual = config.easy ? MOVE_DISTANCE.easy : MOVE_DISTANCE.normal;
  return distance({ x: config.sx, y: config.sy }, player) > (stalled ? MOVE_DISTANCE.stalled : usual);
}

/**
 * Setting `stepAt` and clearing `assisted` gives each lesson its own wait and its own help.
 */
function begin(state: DuelState, config: Tutorial, step: number): void {
  config.step = step;
  config.flashT = state.t;
  config.stepAt = state.t;
  config.assisted = false;
  state.events.push({ type: 'tutStep', step });
}

/**
 * Needs the bot beaten and, when the dash is taught, a finished dash at least 1.1 old, in either
 * order. `step` stays at the bot lesson; `done` is what stops postTick from coming here again.
 */
function finishWhenReady(state: DuelState, config: Tutorial, player: Fighter): void {
  config.dashPhase = config.dash && !config.dashDone;
  const dashSeen = config.dashDone && player.dashT <= 0 && state.t - config.dashAt >= PAUSE_AFTER_DASH;
  if (state.fighters[config.slots.b].alive || (config.dash && !dashSeen)) return;
  config.done = true;
  config.flashT = state.t;
  endWithSurvivor(state, player);
  state.events.push({ type: 'tutStep', step: LESSON.done, done: 1 });
}
