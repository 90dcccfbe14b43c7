// A rush that hurts everyone near its path once. It is judged along the whole path, even where a wall ends it early.
import { directDamage, shardScaledDamage } from '../combat/damage';
import { opponentsOf } from '../combat/foes';
import { REWIND_WINDOW_MS } from '../constants';
import { dashPath, placeAt } from '../nav/clear-spot';
import type { DuelState, Fighter, Statuses } from '../types';
import { damageCrate, powerCratesOf } from '../world/breakables';
import { distance, pointAt } from '../world/geometry';
import { rewindPositions } from '../world/history';

const SAMPLES = 10;
const USUAL_HIT_PAD = 18;

export interface DashStrike {
  reach: number;
  dmg: number;
  status?: Statuses;
  /** How far beside the path a body may stand and still be hit. */
  hitPad?: number;
}

/** Foes are hit where a lagging attacker saw them. */
export function dashStrike(
  state: DuelState,
  fighter: Fighter,
  { reach, dmg, status, hitPad = USUAL_HIT_PAD }: DashStrike,
): void {
  const lag = Math.min(fighter._netLatencyMs, REWIND_WINDOW_MS);
  const seen = lag > 0 ? rewindPositions(state, lag) : null;
  const foes = new Set(opponentsOf(state, fighter));
  const crates = new Set(powerCratesOf(state.arena));
  for (let sample = 1; sample <= SAMPLES; sample++) {
    const point = pointAt(fighter, fighter.aim, (reach * sample) / SAMPLES);
    for (const foe of foes) {
      if (distance(point, seen?.[foe.idx] ?? foe) >= foe.r + hitPad) continue;
      foes.delete(foe);
      directDamage(state, fighter, foe, dmg, status);
    }
    for (const crate of crates) {
      if (distance(point, crate) >= crate.r + hitPad) continue;
      crates.delete(crate);
      damageCrate(state, crate, shardScaledDamage(fighter, dmg));
    }
  }
  placeAt(fighter, dashPath(state, fighter, fighter.aim, reach));
}
