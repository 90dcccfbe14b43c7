// Where a shot goes when the player has not said.
import { clamp, clamp01 } from '../../core/numbers';
import { rng } from '../../core/rng';
import { isVisible, nearestFoe } from '../combat/foes';
import type { DuelState, Fighter } from '../types';
import { angleTo, distance, length } from '../world/geometry';

/** A bush hides nobody who is nearer than this. */
export const BUSH_SIGHT = 160;
const BLIND_SIGHT = 110;
const AUTO_AIM = { standingBelow: 6, exactShare: 0.18, error: 0.12, errorSpread: 0.1 };
const NEAREST_PLACEMENT = 0.4;

export function canSee(fighter: Fighter, foe: Fighter, gap = distance(fighter, foe)): boolean {
  if (fighter.blindT > 0 && gap >= BLIND_SIGHT) return false;
  return isVisible(foe) && (!foe.hidden || gap < BUSH_SIGHT || fighter.revealBushT > 0);
}

export function nearestVisibleFoe(state: DuelState, fighter: Fighter): Fighter | null {
  return nearestFoe(state, fighter, fighter, undefined, (foe, gap) => canSee(fighter, foe, gap));
}

/** Mostly a little off when the foe moves, so that aiming by hand pays. Draws none, one or three numbers. */
export function autoAim(state: DuelState, fighter: Fighter, fallback: number): number {
  const foe = nearestVisibleFoe(state, fighter);
  if (!foe) return fallback;
  const exact = angleTo(fighter, foe);
  if (length(foe.vx, foe.vy) < AUTO_AIM.standingBelow || rng(state.rng) < AUTO_AIM.exactShare) return exact;
  const error = AUTO_AIM.error + AUTO_AIM.errorSpread * rng(state.rng);
  return exact + (rng(state.rng) < 0.5 ? -error : error);
}

/** How far away a wall, a mine or a lob is put: with the attack fixes where it was aimed, or at the foe. */
export function placementDistance(state: DuelState, fighter: Fighter, full: number): number {
  if (!state.atkFix) return full;
  if (fighter._aimD !== null)
    return full * (NEAREST_PLACEMENT + (1 - NEAREST_PLACEMENT) * clamp01(fighter._aimD));
  const foe = nearestVisibleFoe(state, fighter);
  return foe ? clamp(distance(fighter, foe), NEAREST_PLACEMENT * full, full) : full;
}

/** Between `nearest` and the fighter's range: at the aimed share, else at the foe, else as far as it goes. */
export function landingDistance(
  state: DuelState,
  fighter: Fighter,
  nearest: number,
  aimedShare: number | null,
): number {
  if (aimedShare !== null) return nearest + (fighter.range - nearest) * clamp01(aimedShare);
  const foe = nearestVisibleFoe(state, fighter);
  return foe ? clamp(distance(fighter, foe), nearest, fighter.range) : fighter.range;
}
