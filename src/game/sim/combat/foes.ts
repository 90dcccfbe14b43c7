// Who is against whom, and who is nearest. Among equally near foes the one with the lower index is chosen.
import type { DuelState, Fighter, Point } from '../types';
import { distance } from '../world/geometry';

/** Only `teamMode` makes friends; `duos` alone does not. */
export function isFoe(state: DuelState, byIdx: number, fighter: Fighter): boolean {
  if (fighter.idx === byIdx) return false;
  return !state.teamMode || byIdx < 0 || state.fighters[byIdx]?.team !== fighter.team;
}

export function isLiveFoe(state: DuelState, byIdx: number, fighter: Fighter): boolean {
  return fighter.alive && isFoe(state, byIdx, fighter);
}

export function opponentsOf(state: DuelState, fighter: Fighter): Fighter[] {
  return state.fighters.filter((other) => isLiveFoe(state, fighter.idx, other));
}

/** The opponents whose body reaches into the circle. */
export function opponentsWithin(state: DuelState, fighter: Fighter, centre: Point, r: number): Fighter[] {
  return state.fighters.filter(
    (other) => isLiveFoe(state, fighter.idx, other) && distance(centre, other) < r + other.r,
  );
}

/** The opponent nearest to `from`, strictly within `range`. Bushes and invisibility hide nobody unless `accepts` says so. */
export function nearestFoe(
  state: DuelState,
  fighter: Fighter,
  from: Point,
  range = Number.POSITIVE_INFINITY,
  accepts?: (foe: Fighter, gap: number) => boolean,
): Fighter | null {
  let nearest: Fighter | null = null;
  let nearestGap = range;
  for (const other of state.fighters) {
    if (!isLiveFoe(state, fighter.idx, other)) continue;
    const gap = distance(from, other);
    if (gap >= nearestGap || (accepts && !accepts(other, gap))) continue;
    nearest = other;
    nearestGap = gap;
  }
  return nearest;
}

export function isVisible(fighter: Fighter): boolean {
  return fighter.invisibleT <= 0;
}

export function countAlive(state: DuelState): number {
  let alive = 0;
  for (const fighter of state.fighters) if (fighter.alive) alive++;
  return alive;
}
