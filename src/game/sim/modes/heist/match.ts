// A heist match as the rule's files see it, and the questions they all ask of it.
import { HEISTMAP, type HeistArena } from '../../../arenas';
import type { RuleApi } from '../../hooks/rule-types';
import type { DuelState, Fighter, HeistState, Point, RuleConfigs } from '../../types';
import { distance } from '../../world/geometry';
import type { Timed } from '../timed';

/**
 * Holds references and no copies: whatever a helper writes through it changes the running match.
 */
export interface HeistMatch {
  state: DuelState;
  heist: RuleConfigs['heist'];
  /** The clock and the score, which the heist drives. */
  timed: Timed;
  arena: HeistArena;
  api: RuleApi;
}

/**
 * Shared by all matches in the process, so an arena must not be changed during play: the change
 * would show in every other match on it.
 */
const arenas = new Map<string, HeistArena>();

/**
 * Called anew by the hooks, many times a tick; the map keeps that cheap by building each arena
 * once.
 */
export function matchOf(state: DuelState, heist: RuleConfigs['heist'], api: RuleApi): HeistMatch {
  const timed = state.rules?.timed;
  if (!timed) throw new Error('sim rule heist needs the timed rule (rules: { heist:{}, timed:{} })');
  const id = HEISTMAP.idOf(state.arenaKind);
  const arena = arenas.get(id) ?? HEISTMAP.build(id);
  arenas.set(id, arena);
  return { state, heist, timed, arena, api };
}

export function teamOf(fighter: Fighter): 0 | 1 {
  // Anything that does not read as 1 counts as team 0, so the result can index the vaults and
  // eggs.
  return Number(fighter.team) === 1 ? 1 : 0;
}

export function rivalOf(fighter: Fighter): 0 | 1 {
  return teamOf(fighter) === 1 ? 0 : 1;
}

export function isCarrying(heist: HeistState, fighter: Fighter): boolean {
  return heist.fs[fighter.idx].cy >= 0;
}

export function livingOf(state: DuelState, team: number): Fighter[] {
  return state.fighters.filter((fighter) => fighter.alive && teamOf(fighter) === team);
}

export function countNear(state: DuelState, team: number, point: Point, reach: number): number {
  let count = 0;
  for (const fighter of state.fighters) {
    // The edge itself is outside. A fighter passed as the point is counted too if it is of that
    // team.
    if (fighter.alive && teamOf(fighter) === team && distance(point, fighter) < reach) count++;
  }
  return count;
}

export function healthShare(fighter: Fighter): number {
  return fighter.hp / fighter.max;
}
