// Two teams against the clock: a score for each, respawns, and one overtime on a tie. Only this rule ends such a match.
import { finiteOr, lerp } from '../../core/numbers';
import { own } from '../../core/own';
import { setStatus } from '../combat/statuses';
import type { RuleApi, SimRule } from '../hooks/rule-types';
import { placeAt } from '../nav/clear-spot';
import { bit, tenths } from '../rounding';
import type { DuelState, Fighter, Point, RuleConfigs, TeamKey } from '../types';
import { refresh, revive } from './fighter-resets';
import { EPSILON, fillNumbers } from './settings';

export type Timed = RuleConfigs['timed'];

/**
 * Times are counted down in steps of FIXED_DT, so they share its unit. `jitter` is the full width
 * of the random band: 120 means up to 60 either way.
 */
const DEFAULTS = { duration: 180, overtime: 60, respawn: 4, jitter: 120, spawnInvuln: 1.5, respawnInvuln: 2 };
/**
 * All are fractions of the arena: `sides` of its height by team, `otherSide` for a team without an
 * entry, `from` and `to` of its width.
 */
const SPAWN_LINES = { sides: { 0: 0.75, 1: 0.25 }, otherSide: 0.5, from: 0.2, to: 0.8 };
const DRAW = -1;

export const timed: SimRule<Timed> = {
  init(state, config, api) {
    fillNumbers(config, DEFAULTS);
    config.sides ??= { ...SPAWN_LINES.sides };
    config.spread = [
      finiteOr(config.spread?.[0], SPAWN_LINES.from),
      finiteOr(config.spread?.[1], SPAWN_LINES.to),
    ];
    config.timeLeft = config.duration;
    config.ot = false;
    config.done = false;
    // Sorted, so that the order in which teams take their random draws in lineUp does not depend
    // on the order of the fighters.
    const teams = [...new Set(state.fighters.map((fighter) => String(fighter.team)))].sort();
    config.score = Object.fromEntries(teams.map((team) => [team, 0]));
    for (const team of teams) lineUp(state, config, api, team);
  },

  // A kill scores only when the last hitter exists and is on another team; the victim comes back
  // either way. Its respawn is left to postTick, which counts `respawnT` down.
  onKill(state, config, _api, victim) {
    const killer = state.fighters[victim.lastHitBy];
    if (config.scoreKills !== false && killer && killer.team !== victim.team)
      addScore(state, config, killer.team);
    victim.eliminated = false;
    victim.placement = 0;
    // Never quite 0: that would stand for "not waiting".
    victim.respawnT = Math.max(config.respawn, EPSILON);
  },

  postTick(state, config, api) {
    if (config.done || config.paused) return;
    for (const fighter of state.fighters) {
      if (fighter.alive || fighter.dormant || fighter.respawnT <= 0) continue;
      fighter.respawnT -= api.FIXED_DT;
      // The margin absorbs the rounding error of repeated subtraction, which could otherwise delay
      // the respawn by a tick.
      if (fighter.respawnT <= EPSILON) respawn(state, config, api, fighter);
    }
    config.timeLeft -= api.FIXED_DT;
    if (config.timeLeft <= EPSILON) endPeriod(state, config);
  },

  winCheck: () => true,

  snapshot(state, config, _api, snapshot) {
    // Null means still running; -1 means a draw.
    const winner = config.done ? Number(state.winningTeam ?? DRAW) : null;
    snapshot.timed = {
      t: timeShown(config),
      ot: bit(config.ot),
      s: scoresOf(config),
      d: bit(config.done),
      w: winner,
    };
  },
};

export function addScore(state: DuelState, config: Timed, team: TeamKey): void {
  if (config.done) return;
  config.score[team] = (config.score[team] ?? 0) + 1;
  state.events.push({ type: 'teamScore', team: Number(team), n: config.score[team] });
}

/** Ends the match: for the given team, else by the scores. */
export function finish(state: DuelState, config: Timed, decided?: number): void {
  const leaders = leadingTeams(config);
  // `??` keeps a decided team 0. Without a decision, scores of 5 and 3 give one leader, while 3
  // and 3 give two and so a draw.
  const team = decided ?? (leaders.length === 1 ? leaders[0] : DRAW);
  config.done = true;
  config.timeLeft = 0;
  state.over = true;
  state.winningTeam = team;
  // The index of the team's first fighter; on a draw nobody matches and findIndex gives -1.
  state.winner = state.fighters.findIndex((fighter) => Number(fighter.team) === team);
  for (const fighter of state.fighters) {
    if (team === DRAW) fighter.placement = 0;
    else fighter.placement = Number(fighter.team) === team ? 1 : 2;
  }
  state.events.push({ type: 'timedEnd', w: team });
}

/** A team's pads are shared out in turn; null for a team without pads. */
export function padFor(state: DuelState, config: Timed, fighter: Fighter): Point | null {
  const pads = own(config.spawns ?? {}, fighter.team);
  if (!pads?.length) return null;
  // Counting teammates with a lower index gives a stable turn: with two pads, the teammates at 0,
  // 2 and 4 get pads 0, 1 and 0. The dead still count, so a respawn does not shift the others.
  const before = state.fighters.filter(
    (mate) => mate.idx < fighter.idx && mate.team === fighter.team && !mate.dormant,
  );
  const [x, y] = pads[before.length % pads.length];
  return { x: finiteOr(x, state.W / 2), y: finiteOr(y, state.H / 2) };
}

export function scoresOf({ score }: Timed): [number, number] {
  return [score[0] ?? 0, score[1] ?? 0];
}

export function timeShown(config: Timed): number {
  return Math.max(0, tenths(config.timeLeft));
}

function lineUp(state: DuelState, config: Timed, api: RuleApi, team: string): void {
  const members = state.fighters.filter((fighter) => String(fighter.team) === team && !fighter.dormant);
  members.forEach((fighter, position) => {
    const pad = padFor(state, config, fighter);
    // Three members get shares 0, 0.5 and 1, which the default spread turns into 0.2, 0.5 and 0.8
    // of the width. A lone member stands in the middle, which also avoids dividing by zero.
    const share = members.length > 1 ? position / (members.length - 1) : 0.5;
    const { x, y } = pad ?? onSpawnLine(state, config, api, fighter, share);
    placeAt(fighter, api.findClearSpot(state, x, y, fighter.r, fighter.type));
    // With pads the teams look along the width, otherwise along the height; y grows downwards, so
    // the lower half aims up.
    if (pad) faceAcross(state, fighter);
    else fighter.aim = fighter.y > state.H / 2 ? -Math.PI / 2 : Math.PI / 2;
    setStatus(fighter, { invincibleT: config.spawnInvuln });
  });
}

function respawn(state: DuelState, config: Timed, api: RuleApi, fighter: Fighter): void {
  revive(fighter);
  // Without a pad this takes two draws, first the place along the line and then the height; with a
  // pad it takes none.
  const { x, y } =
    padFor(state, config, fighter) ?? onSpawnLine(state, config, api, fighter, api.rng(config));
  placeAt(fighter, api.findClearSpot(state, x, y, fighter.r, fighter.type));
  if (config.fullReset) {
    refresh(fighter);
    faceAcross(state, fighter);
  }
  setStatus(fighter, { invincibleT: config.respawnInvuln });
  fighter.reviveShieldT = Math.max(fighter.reviveShieldT, config.respawnInvuln);
  state.events.push({ type: 'respawn', idx: fighter.idx, timed: 1 });
}

/** Takes one draw, for the height. */
function onSpawnLine(state: DuelState, config: Timed, api: RuleApi, fighter: Fighter, share: number): Point {
  const side = finiteOr(own(config.sides, fighter.team), SPAWN_LINES.otherSide);
  const [from, to] = config.spread;
  // At a height of 1000, side 0.75 and jitter 120, draws from 0 to 1 land between 690 and 810.
  return { x: state.W * lerp(from, to, share), y: state.H * side + (api.rng(config) - 0.5) * config.jitter };
}

function faceAcross(state: DuelState, fighter: Fighter): void {
  fighter.aim = fighter.x < state.W / 2 ? 0 : Math.PI;
}

/**
 * Overtime comes once at most, and only when all teams are level: with three teams at 2, 2 and 1
 * the match ends at once, as a draw.
 */
function endPeriod(state: DuelState, config: Timed): void {
  const teams = Object.keys(config.score).length;
  const allLevel = teams > 1 && leadingTeams(config).length === teams;
  if (config.ot || !allLevel || config.overtime <= 0) {
    finish(state, config);
    return;
  }
  config.ot = true;
  config.timeLeft = config.overtime;
  state.events.push({ type: 'overtime' });
}

/**
 * Several teams on a tie; none for an empty score, which finish turns into a draw.
 */
function leadingTeams({ score }: Timed): number[] {
  const best = Math.max(...Object.values(score));
  return Object.keys(score)
    .filter((team) => score[team] === best)
    .map(Number);
}
