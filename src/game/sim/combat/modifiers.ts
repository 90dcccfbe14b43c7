// Forms, boosts and mutations as factors over a fighter's own stats, so that each can end without undoing another.
import { setFields } from '../../core/records';
import type { Fighter, ModifierSource, ScalableStats, StatFactors, StatModifiers } from '../types';

/** Factors are applied in this order, whichever came first. */
const SOURCES: readonly ModifierSource[] = ['mutation', 'form', 'boost'];

/** Replaces what the same source did before. */
export function setModifier(fighter: Fighter, source: ModifierSource, factors: StatFactors): void {
  fighter.mods ??= { base: statsOf(fighter), factors: {} };
  fighter.mods.factors[source] = factors;
  derive(fighter, fighter.mods);
}

export function clearModifier(fighter: Fighter, source: ModifierSource): void {
  const { mods } = fighter;
  if (!mods) return;
  delete mods.factors[source];
  derive(fighter, mods);
  if (Object.keys(mods.factors).length === 0) fighter.mods = null;
}

/** Every lasting change to a scalable stat goes through here: `work` sees and changes the fighter's own values. */
export function withBaseStats<Result>(fighter: Fighter, work: () => Result): Result {
  const { mods } = fighter;
  if (!mods) return work();
  setFields(fighter, mods.base);
  const result = work();
  mods.base = statsOf(fighter);
  derive(fighter, mods);
  return result;
}

function statsOf({ speed, r, projDmg, reload, range, atkDmgMult }: ScalableStats): ScalableStats {
  return { speed, r, projDmg, reload, range, atkDmgMult };
}

function derive(fighter: Fighter, { base, factors }: StatModifiers): void {
  setFields(fighter, base);
  for (const source of SOURCES) {
    const scale = factors[source];
    if (!scale) continue;
    fighter.speed *= scale.speed ?? 1;
    fighter.r = Math.min(scale.rMax ?? Infinity, Math.max(scale.rMin ?? 0, fighter.r * (scale.r ?? 1)));
    fighter.reload *= scale.reload ?? 1;
    fighter.range *= scale.range ?? 1;
    fighter.atkDmgMult *= scale.atkDmgMult ?? 1;
    if (scale.projDmg !== undefined) fighter.projDmg = Math.round(fighter.projDmg * scale.projDmg);
  }
}
