// The pacing director keeps the people in a match against bots in the action: who is quiet too long gets a visitor.
import { nearestFoe } from '../combat/foes';
import { FIXED_DT } from '../constants';
import type { DuelState, Fighter, PacingDigest, PacingState } from '../types';
import { powerCratesOf, shownHealth } from '../world/breakables';
import { OBJECTIVE_PHASE, tickObjective } from './objectives';

/** A foe in sight within this distance is action enough. */
const QUIET_R = 560;
const QUIET_S = 6;
/** After this long, even a bot in a fight of its own is sent. */
const OVERDUE_S = 2 * QUIET_S;
const HUNT_S = 10;
/** A bot with a foe this near is busy. */
const IDLE_R = 420;
const HUMAN_BIAS = 0.85;
const HUMAN_T = 30;

export function tickPacing(state: DuelState): void {
  const { pacing } = state;
  if (!pacing) return;
  for (const objective of pacing.objs) tickObjective(state, pacing, objective);
  for (const idx of pacing.focus) watch(state, pacing, state.fighters[idx]);
  for (const bot of state.fighters) {
    if (bot._pHuntT <= 0) continue;
    bot._pHuntT -= FIXED_DT;
    if (bot._pHuntT <= 0 || !bot.alive) callOff(bot);
  }
}

/** Early in a paced match a human seems this much nearer to the bots. */
export function humanBias(state: DuelState): number {
  return state.funPacing && state.t < HUMAN_T ? HUMAN_BIAS : 1;
}

/** Whom the bot was sent after, unless its own target, `ownGap` away, may keep it. */
export function pacingHuntTarget(
  { pacing, fighters }: DuelState,
  bot: Fighter,
  ownGap: number,
): Fighter | null {
  if (!pacing || bot._pHuntT <= 0) return null;
  const hunted = fighters[bot._pHunt];
  if (!hunted.alive || hunted.hidden) return null;
  return ownGap > IDLE_R || pacing.quiet[hunted.idx] >= OVERDUE_S ? hunted : null;
}

export function pacingDigest(state: DuelState, { objs, quiet, focus }: PacingState): PacingDigest {
  const shown = objs.filter(
    ({ phase }) => phase === OBJECTIVE_PHASE.announced || phase === OBJECTIVE_PHASE.spawned,
  );
  return {
    o: shown.map(({ x, y, phase, hp, k }) => {
      const crate = powerCratesOf(state.arena).find(({ pobj }) => pobj === k);
      return [x ?? 0, y ?? 0, phase, crate ? shownHealth(crate) : -1, hp, k];
    }),
    q: Object.fromEntries(focus.map((idx) => [idx, Math.round(quiet[idx] * 10) / 10])),
  };
}

function watch(state: DuelState, { quiet }: PacingState, fighter: Fighter): void {
  const { idx } = fighter;
  if (!fighter.alive) {
    quiet[idx] = 0;
    return;
  }
  const exchanged = fighter.dmgDealt + fighter.dmgTaken;
  const isInAction =
    exchanged !== fighter._pDmg || nearestFoe(state, fighter, fighter, QUIET_R, isInTheOpen) !== null;
  fighter._pDmg = exchanged;
  quiet[idx] = isInAction ? 0 : quiet[idx] + FIXED_DT;
  if (isInAction) {
    for (const bot of state.fighters) if (bot._pHunt === idx) callOff(bot);
  } else if (
    quiet[idx] >= QUIET_S &&
    !fighter.hidden &&
    !state.fighters.some((bot) => bot.alive && bot._pHunt === idx)
  ) {
    sendHunter(state, fighter, quiet[idx] >= OVERDUE_S);
  }
}

function sendHunter(state: DuelState, hunted: Fighter, isOverdue: boolean): void {
  const isBusy = (bot: Fighter) => nearestFoe(state, bot, bot, IDLE_R, (foe) => foe !== hunted) !== null;
  const hunter = nearestFoe(
    state,
    hunted,
    hunted,
    undefined,
    (bot) => bot.isBot && bot._pHuntT <= 0 && (isOverdue || !isBusy(bot)),
  );
  if (!hunter) return;
  hunter._pHunt = hunted.idx;
  hunter._pHuntT = HUNT_S;
}

function callOff(bot: Fighter): void {
  bot._pHunt = -1;
  bot._pHuntT = 0;
}

function isInTheOpen(fighter: Fighter): boolean {
  return !fighter.hidden;
}
