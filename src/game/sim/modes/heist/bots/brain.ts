// The bot brain of the heist, in place of the general one: plan, pass, shoot, then dodge or move.
import { FIXED_DT } from '../../../constants';
import type { DuelInput, Fighter } from '../../../types';
import { countNear, type HeistMatch, healthShare, isCarrying, rivalOf } from '../match';
import { bestPassTarget, PRESSED_WITHIN, tryPass } from '../passes';
import { aimAndFire, pickTarget, useAbilities } from './fighting';
import { planJob } from './jobs';
import { dodge, move } from './moving';
import { type BotTurn, bySkill, draw } from './turn';

const PLAN = { leastSeconds: 0.25, moreSeconds: 0.15 };
const PASS = {
  every: 0.4,
  chasedWithin: 300,
  crowd: 2,
  hurtBelow: 0.4,
  fitAbove: 0.5,
  chance: { base: 0.35, perSkill: 0.5 },
};

export function heistBotInput(match: HeistMatch, bot: Fighter): DuelInput {
  const { heist, api } = match;
  const record = heist.fs[bot.idx];
  record.aiT -= FIXED_DT;
  record.planT -= FIXED_DT;
  record.laneT -= FIXED_DT;
  record.passEvalT -= FIXED_DT;
  // A plan lasts between 0.25 and 0.4 seconds, or less if the job is cleared before that.
  if (record.planT <= 0 || !record.job) {
    record.planT = PLAN.leastSeconds + PLAN.moreSeconds * draw(match);
    record.job = planJob(match, bot);
  }
  const { job } = record;
  const carrying = isCarrying(heist, bot);
  // The timer runs down for every bot but is reset only here, so one that has gone long enough
  // without carrying can weigh a pass in its first step as a carrier.
  if (carrying && record.passEvalT <= 0) {
    record.passEvalT = PASS.every;
    // Clearing the job forces a new plan in the next step. The rest of this turn still uses the
    // `job` and `carrying` read above, so the bot finishes it as a carrier.
    if (wantsToPass(match, bot) && tryPass(match, bot, null)) record.job = null;
  }

  const turn: BotTurn = {
    match,
    bot,
    record,
    job,
    carrying,
    target: pickTarget(match, bot, job),
    input: api.blankInput(),
  };
  aimAndFire(turn);
  useAbilities(turn);
  // A carrier does not dodge at all. For the others `move` runs only if `dodge` reports that it
  // did nothing.
  if (carrying || !dodge(turn)) move(turn);
  return turn.input;
}

/** Under pressure, and only to a mate who is fit and less pressed. */
function wantsToPass(match: HeistMatch, bot: Fighter): boolean {
  const { state, heist } = match;
  const chasers = countNear(state, rivalOf(bot), bot, PASS.chasedWithin);
  // Two chasers are pressure at any health, a single one only below 40 percent. With no chaser the
  // bot keeps what it carries, however hurt it is.
  const pressed = chasers >= PASS.crowd || (chasers > 0 && healthShare(bot) < PASS.hurtBelow);
  const mate = pressed ? bestPassTarget(state, heist, bot) : null;
  if (
    !mate ||
    healthShare(mate) <= PASS.fitAbove ||
    countNear(state, rivalOf(bot), mate, PRESSED_WITHIN) >= chasers
  )
    return false;
  // Reached only when a suitable mate exists, so no number is drawn in the other cases.
  return draw(match) < bySkill(bot, PASS.chance);
}
