// A form changes a fighter's size, speed and attack for some seconds. It is a set of factors, so shards,
// boosts and mutations that come or go meanwhile are neither lost nor kept by mistake.

import { clearModifier, setModifier } from '../../combat/modifiers';
import { showFx } from '../../effects/attack-fx';
import type { DuelState, Fighter, StatFactors } from '../../types';

interface FormPlan {
  t: number;
  /** Factor on the damage that the fighter takes. */
  takenMul: number;
  factors: StatFactors;
}

/** A second cast only extends the form. */
export function applyForm(state: DuelState, fighter: Fighter, { t, takenMul, factors }: FormPlan): void {
  fighter.formT = Math.max(fighter.formT, t);
  if (fighter.form) return;
  fighter.form = { takenMul };
  setModifier(fighter, 'form', factors);
  showFx(state, 'form', fighter, { idx: fighter.idx, on: 1 });
}

function endForm(state: DuelState, fighter: Fighter): void {
  if (!fighter.form) return;
  fighter.form = null;
  fighter.formT = 0;
  clearModifier(fighter, 'form');
  showFx(state, 'form', fighter, { idx: fighter.idx, on: 0 });
}

export function tickForm(state: DuelState, fighter: Fighter, dt: number): void {
  if (!fighter.form) return;
  fighter.formT -= dt;
  if (fighter.formT <= 0 || !fighter.alive) endForm(state, fighter);
}
