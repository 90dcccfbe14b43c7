// Where a super goes: the points and foes that both generations choose from.
import { nearestFoe } from '../combat/foes';
import { STUCK_DEPTH } from '../constants';
import type { DuelState, Fighter, Point } from '../types';
import { clampPoint, fitsInArena } from '../world/bounds';
import { obstaclePenetration } from '../world/collision';
import { angleTo, pointAt, wrapAngle } from '../world/geometry';

const PROBE = { step: 20, r: 22 };

/** A copy of the position alone, fit to be spread into a zone. */
export function spotOf({ x, y }: Point): Point {
  return { x, y };
}

/** Along the aim, and `sideways` across it; it may lie outside the arena. */
export function ahead(fighter: Fighter, distance: number, sideways = 0): Point {
  return pointAt(fighter, fighter.aim, distance, sideways);
}

/** Along the aim, kept a little inside the arena. */
export function aimPoint(state: DuelState, fighter: Fighter, distance: number): Point {
  return clampPoint(state, ahead(fighter, distance));
}

/** The nearest foe in range, invisible or not, and its position; without one, the fallback. */
export function targetOr(
  state: DuelState,
  fighter: Fighter,
  range: number,
  fallback: Point,
): { foe: Fighter | null; at: Point } {
  const foe = nearestFoe(state, fighter, fighter, range);
  return { foe, at: spotOf(foe ?? fallback) };
}

export function foeInCone(
  state: DuelState,
  fighter: Fighter,
  range: number,
  halfAngle: number,
): Fighter | null {
  const inCone = (foe: Fighter) => Math.abs(wrapAngle(angleTo(fighter, foe) - fighter.aim)) <= halfAngle;
  return nearestFoe(state, fighter, fighter, range, inCone);
}

/** The last clear point along the aim, and whether an edge or an obstacle ended the way. */
export function pathProbe(state: DuelState, fighter: Fighter, reach: number): { at: Point; hit: boolean } {
  let at = spotOf(fighter);
  for (let distance = PROBE.step; distance <= reach + 0.1; distance += PROBE.step) {
    const { x, y } = ahead(fighter, distance);
    const clear =
      fitsInArena(state, x, y, PROBE.r) &&
      obstaclePenetration(state, x, y, PROBE.r, fighter.type) <= STUCK_DEPTH;
    if (!clear) return { at, hit: true };
    at = { x, y };
  }
  return { at, hit: false };
}

/** The fighter itself and, in a team match, its mates. */
export function isFriend(state: DuelState, fighter: Fighter, other: Fighter): boolean {
  return other === fighter || (state.teamMode && other.team === fighter.team);
}
