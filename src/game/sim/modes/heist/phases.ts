// The rhythm of a heist: kickoff, play, the celebration of a capture, and then the next kickoff or the end.
import { setFields } from '../../../core/records';
import { clearModifier } from '../../combat/modifiers';
import { FIXED_DT } from '../../constants';
import { placeAt } from '../../nav/clear-spot';
import { bit, hundredths } from '../../rounding';
import type { DuelState, Fighter } from '../../types';
import { refresh, revive } from '../fighter-resets';
import { EPSILON } from '../settings';
import { addScore, finish, padFor } from '../timed';
import { eggAt, moveEgg } from './egg-moves';
import { type HeistMatch, teamOf } from './match';
import { HEIST, LONG_AGO } from './tuning';
import { openVault } from './vaults';

/**
 * Longer countdowns stay silent until this number is reached.
 */
const COUNTDOWN_FROM = 3;

/**
 * Puts the whole field back, for the opening and after each capture that does not decide the
 * match. Score, statistics and bot roles stay as they are.
 */
export function startKickoff(match: HeistMatch, which: 'first' | 'next'): void {
  const { state, heist } = match;
  const isFirst = which === 'first';
  for (const fighter of state.fighters) sendToSpawn(match, fighter);
  clearField(state);
  for (const vault of heist.v) {
    // In overtime the vaults must start open again, or a new round would bring the domes back.
    vault.hp = heist.ot ? 0 : vault.max;
    vault.broken = heist.ot;
    vault.lastHitT = LONG_AGO;
  }
  // One egg per vault in the same order, so a team number finds both.
  heist.e = heist.v.map((vault) => eggAt('vault', vault));
  heist.cap = null;
  heist.ph = 'kickoff';
  heist.kl = isFirst ? heist.kickFirst : heist.kick;
  heist.pt = heist.kl;
  heist.fk = bit(isFirst);
  // 0 is outside the announced range, so the first number of the new countdown is not taken for a
  // repeat.
  heist.lastTick = 0;
  state.events.push({ type: 'hsKickoff', first: heist.fk });
}

/** The match clock and the respawns run in the play phase only. */
export function runPhaseClock(match: HeistMatch): void {
  const { heist, timed } = match;
  if (heist.ph === 'kickoff') countDown(match);
  else if (heist.ph === 'celebrate') celebrate(match);
  // Set after the phase has moved, so the clock runs from the very tick that starts play.
  timed.paused = heist.ph !== 'play';
}

export function followOvertime({ state, heist, timed }: HeistMatch): void {
  // The rule `timed` decides when overtime begins. The heist's own flag marks that it has been
  // dealt with, so the vaults are opened and the event sent once.
  if (!timed.ot || heist.ot) return;
  heist.ot = true;
  heist.v.forEach(openVault);
  state.events.push({ type: 'hsOvertime' });
}

export function capture(match: HeistMatch, eggTeam: number, carrier: Fighter): void {
  const { state, heist, timed } = match;
  const team = teamOf(carrier);
  // The place is the scorer's own vault, not the one the egg came from.
  const { x, y } = heist.v[team];
  addScore(state, timed, team);
  heist.fs[carrier.idx].st[0]++;
  moveEgg(match, eggTeam, 'captured', { x, y });
  // Reads the score after the point was added. In overtime any capture decides.
  const wins = heist.ot || timed.score[team] >= heist.capsToWin;
  heist.pw = wins ? team : null;
  heist.ph = 'celebrate';
  heist.pt = HEIST.CELEBRATE;
  heist.cap = { team, x, y, t0: hundredths(state.t), by: carrier.idx };
  // Paused at once; the phase clock would do so only at the next tick.
  timed.paused = true;
  clearField(state);
  state.events.push({ type: 'hsCapture', team, idx: carrier.idx, x, y, win: bit(wins) });
}

function countDown({ state, heist }: HeistMatch): void {
  heist.pt -= FIXED_DT;
  // Rounding up shows the second that is running: 2.4 gives 3. EPSILON stops a tiny residue above
  // 2 from still counting as 3.
  const n = Math.ceil(heist.pt - EPSILON);
  if (n !== heist.lastTick && n >= 1 && n <= COUNTDOWN_FROM) {
    heist.lastTick = n;
    state.events.push({ type: 'hsTick', n });
  }
  if (heist.pt > EPSILON) return;
  heist.ph = 'play';
  heist.pt = 0;
  state.events.push({ type: 'hsGo' });
}

function celebrate(match: HeistMatch): void {
  const { state, heist, timed } = match;
  heist.pt -= FIXED_DT;
  if (heist.pt > EPSILON) return;
  // Compared with null, since a win by team 0 would otherwise look like no win.
  if (heist.pw === null) {
    startKickoff(match, 'next');
    return;
  }
  // The phase clock has no branch for this phase, so the end is announced only once.
  heist.ph = 'over';
  finish(state, timed, heist.pw);
  state.events.push({ type: 'hsEnd', w: heist.pw });
}

function sendToSpawn({ state, heist, timed, api }: HeistMatch, fighter: Fighter): void {
  // Without a spawn point the fighter is set up again where it stands.
  const { x, y } = padFor(state, timed, fighter) ?? fighter;
  revive(fighter);
  refresh(fighter);
  clearModifier(fighter, 'boost');
  fighter.reviveShieldT = 0;
  // Team 0 has its vault on the left and looks right; team 1 looks left.
  fighter.aim = teamOf(fighter) === 0 ? 0 : Math.PI;
  placeAt(fighter, api.findClearSpot(state, x, y, fighter.r, fighter.type));
  // Empties the hands to match the eggs, which the kickoff puts back into their vaults. Fields not
  // named here live on.
  setFields(heist.fs[fighter.idx], { cy: -1, boostT: 0, passCd: 0, job: null, planT: 0 });
}

function clearField(state: DuelState): void {
  // Emptied in place, so whoever holds these arrays sees them empty too.
  state.projectiles.length = 0;
  state.effects.length = 0;
}
