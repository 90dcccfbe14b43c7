// The seven rhythms of a basic attack. Damage is normalized: each deals the baseline's sustained damage times its bias.

export interface Rhythm {
  rangeMult: number;
  projSpeedMult: number;
  /** Seconds between two shots. */
  reload: number;
  ammoMax: number;
  /** Seconds to refill the whole clip. */
  refillSec: number;
  dmgMult: number;
}

export const BASELINE: Readonly<Rhythm> = {
  rangeMult: 1,
  projSpeedMult: 1,
  reload: 0.14,
  ammoMax: 3,
  refillSec: 2,
  dmgMult: 1,
};

export const ARCHETYPES = {
  standard: archetype({ rangeMult: 1, projSpeedMult: 1, reload: 0.14, ammoMax: 3, refillSec: 2 }),
  brawler: archetype({ rangeMult: 0.92, projSpeedMult: 1.05, reload: 0.1, ammoMax: 4, refillSec: 2.4 }, 1.05),
  sniper: archetype({ rangeMult: 1.22, projSpeedMult: 1.2, reload: 0.42, ammoMax: 2, refillSec: 2.2 }, 0.836),
  skirmisher: archetype({ rangeMult: 1, projSpeedMult: 1.12, reload: 0.1, ammoMax: 5, refillSec: 3 }, 0.856),
  artillery: archetype({ rangeMult: 1, projSpeedMult: 1, reload: 0.34, ammoMax: 2, refillSec: 1.7 }, 1.12),
  sprayer: archetype({ rangeMult: 1, projSpeedMult: 1, reload: 0.2, ammoMax: 3, refillSec: 2.1 }, 1.2),
  controller: archetype({ rangeMult: 1, projSpeedMult: 0.95, reload: 0.24, ammoMax: 3, refillSec: 2.3 }, 1.1),
} as const;

export type ArchetypeId = keyof typeof ARCHETYPES;

/** The damage factor that gives a clip the baseline's sustained damage, times `bias`; three decimals. */
export function normDmg(ammoMax: number, refillSec: number, bias?: number): number {
  const baselineRate = BASELINE.ammoMax / BASELINE.refillSec;
  return Math.round((baselineRate / (ammoMax / refillSec)) * (bias || 1) * 1000) / 1000;
}

function archetype(rhythm: Omit<Rhythm, 'dmgMult'>, bias?: number): Readonly<Rhythm> {
  return { ...rhythm, dmgMult: normDmg(rhythm.ammoMax, rhythm.refillSec, bias) };
}
