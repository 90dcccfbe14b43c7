// The Creature Heist: break the other team's vault, take its egg, carry it home. It drives the rule `timed`.
import { finiteOr } from '../../../core/numbers';
import { heal } from '../../combat/statuses';
import type { SimRule } from '../../hooks/rule-types';
import type { Fighter, HeistFighter, RuleConfigs } from '../../types';
import { expose } from '../fighter-resets';
import { fillNumbers, setFullHealth } from '../settings';
import { heistBotInput } from './bots/brain';
import { graphOf } from './bots/graph';
import { assignRoles } from './bots/roles';
import { addHeistFields } from './digest';
import { drop } from './egg-moves';
import { stepEggs } from './eggs';
import { pulseShrine, setPace, touchPads } from './grounds';
import { type HeistMatch, isCarrying, matchOf, teamOf } from './match';
import { tryPass } from './passes';
import { followOvertime, runPhaseClock, startKickoff } from './phases';
import { HEIST, LONG_AGO, SIDES } from './tuning';
import { buildVaults, keepRivalOut, mendShields, stopShotsAtDomes, strikeWithAbilities } from './vaults';

/**
 * Between plays the hooks freeze the match: inputs are blanked, damage is healed back and most of
 * the work after a tick is skipped. Each hook gathers its own match object, and what lasts is kept
 * in the config.
 */
export const heist: SimRule<RuleConfigs['heist']> = {
  init(state, config, api) {
    const match = matchOf(state, config, api);
    // The spawn points must be in place before the kickoff below sends the fighters to them.
    setUpClock(match);
    for (const fighter of state.fighters) setFullHealth(fighter, fighter.max * HEIST.HP_MULT);
    config.capsToWin = finiteOr(config.capsToWin, HEIST.CAPS_TO_WIN);
    config.kickFirst = finiteOr(config.kickoffFirst, HEIST.KICKOFF_FIRST);
    config.kick = finiteOr(config.kickoff, HEIST.KICKOFF);
    config.fs = state.fighters.map(freshRecord);
    config.v = buildVaults(match);
    config.padT = match.arena.pads.map(() => LONG_AGO);
    config.shrineT = 0;
    config.shrineAt = LONG_AGO;
    config.ot = false;
    config.pw = null;
    assignRoles(match);
    // Now, behind the loading screen, and not in the first step of play.
    if (state.fighters.some((fighter) => fighter.isBot)) graphOf(match.arena);
    // Has to come last: it reads the kickoff lengths, the vaults and the overtime flag, and writes
    // into the fighters' records.
    startKickoff(match, 'first');
  },

  preTick(state, config, api) {
    const match = matchOf(state, config, api);
    // The phase moves first, so the tick that ends a kickoff already sets the pace and stops
    // shots.
    runPhaseClock(match);
    if (config.ph !== 'play') return;
    for (const fighter of state.fighters) setPace(match, fighter);
    stopShotsAtDomes(match);
  },

  botInput(state, config, api, bot) {
    return config.ph === 'play' ? heistBotInput(matchOf(state, config, api), bot) : api.blankInput();
  },

  /** For a carrier the super button passes. */
  inputFilter(state, config, api, fighter, input) {
    // Only the aim is kept, so fighters can turn while they wait.
    if (config.ph !== 'play') return { ...api.blankInput(), aim: input.aim };
    const passes = isCarrying(config, fighter) && (input.pass || input.super);
    if (passes) tryPass(matchOf(state, config, api), fighter, input.manualAim ? input.aim : null);
    // A carrier's super press is swallowed even if the pass was refused, so the super is not spent
    // by mistake.
    return { ...input, pass: false, super: input.super && !passes };
  },

  damageFilter(_state, config, _api, victim, amount) {
    // Gives back what was just taken, which leaves fighters unhurt during kickoff and celebration.
    if (config.ph !== 'play') heal(victim, amount);
  },

  onKill(state, config, api, victim) {
    const record = config.fs[victim.idx];
    if (record.cy < 0) return;
    // The egg is dropped under the team number in `cy`, so that must be read while the victim
    // still holds it.
    drop(matchOf(state, config, api), record.cy, victim);
    // A flag for the end of the tick, where the longer wait is added once and the flag cleared.
    record.cd = 1;
    // The credit goes to a rival only; a fall with no valid last attacker or by a teammate's hand
    // counts for nobody.
    const killer = state.fighters[victim.lastHitBy];
    if (killer && teamOf(killer) !== teamOf(victim)) config.fs[killer.idx].st[2]++;
  },

  postTick(state, config, api) {
    // Stands before the phase check, so waits are also noted during a celebration.
    for (const fighter of state.fighters) noteRespawnWait(fighter, config.fs[fighter.idx]);
    if (config.ph !== 'play' || state.over) return;
    const match = matchOf(state, config, api);
    // Overtime is taken over before shields mend, so no dome gains strength in the tick that opens
    // it.
    followOvertime(match);
    strikeWithAbilities(match);
    for (const fighter of state.fighters) {
      if (!fighter.alive) continue;
      if (isCarrying(config, fighter)) expose(fighter);
      // Moves a rival off the dome before the pads measure distance, so they see the corrected
      // place.
      keepRivalOut(match, fighter);
      touchPads(match, fighter);
    }
    pulseShrine(match);
    mendShields(match);
    stepEggs(match);
  },

  snapshot(state, config, api, snapshot) {
    addHeistFields(matchOf(state, config, api), snapshot);
  },
};

function setUpClock({ timed, arena }: HeistMatch): void {
  fillNumbers(timed, { duration: HEIST.MATCH_TIME, overtime: HEIST.OT_TIME, respawn: HEIST.RESPAWN });
  timed.respawnInvuln = HEIST.SPAWN_PROTECT;
  timed.spawnInvuln = 0;
  // Leaves captures as the source of points.
  timed.scoreKills = false;
  timed.fullReset = true;
  // Paused from the start; the phase clock lifts this when play begins.
  timed.paused = true;
  // Turns the arena's sides into team numbers: A becomes 0 and B becomes 1.
  timed.spawns = Object.fromEntries(
    SIDES.map((side, team) => [team, arena.spawns[side].map(({ x, y }) => [x, y] as const)]),
  );
}

function freshRecord(): HeistFighter {
  const brain = { role: null, lane: null, laneT: 0, planT: 0, job: null, aiT: 0, passEvalT: 0 };
  // `cy` holds the team number of the carried egg. Since 0 is a real team, empty hands are −1.
  return { cy: -1, boostT: 0, passCd: 0, st: [0, 0, 0, 0], vh: 0, cd: 0, rm: 0, ...brain };
}

/** A fallen carrier waits longer. This runs after `timed` has set the usual wait. */
function noteRespawnWait(fighter: Fighter, record: HeistFighter): void {
  if (!fighter.alive && record.cd) {
    // Adds only the difference, 6.5 − 5 = 1.5 s, to the wait already set.
    fighter.respawnT += HEIST.RESPAWN_CARRIER - HEIST.RESPAWN;
    record.cd = 0;
  }
  // Keeps the longest wait seen since the fall, not the time left, and returns to 0 with the
  // fighter's revival.
  record.rm = fighter.alive ? 0 : Math.max(record.rm, fighter.respawnT);
}
