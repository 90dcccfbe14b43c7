// The rhythm and mechanic of each species' basic attack, as the fighter builder asks for them.
import { own } from '../core/own';
import { register } from '../core/registry';
import type { AttackProfile } from './attack-profile-types';
import { ARCHETYPES, BASELINE, normDmg, type Rhythm } from './data/archetypes';
import { SPECIES_PROFILES, STAR_PROFILES } from './data/attack-profiles';
import { SHAPE_ARCHETYPE } from './data/shot-shapes';
import { SR2_TUNE, SUPER_RATE } from './data/super-tuning';

export type * from './attack-profile-types';
export {
  ARCHETYPES,
  BASELINE,
  normDmg,
  SHAPE_ARCHETYPE,
  SPECIES_PROFILES,
  SR2_TUNE,
  STAR_PROFILES,
  SUPER_RATE,
};

/** A fresh record on every call; only its `starParams` is shared. */
export function profileFor(sp: string, shape: string, star: boolean): AttackProfile {
  const entry = (star ? own(STAR_PROFILES, sp) : undefined) ?? own(SPECIES_PROFILES, sp);
  const archetype = entry?.archetype ?? own(SHAPE_ARCHETYPE, shape) ?? 'standard';
  return { ...ARCHETYPES[archetype], ...entry, archetype, mechanic: entry?.mechanic ?? null };
}

/** Damage per second over a long fight, for balancing. */
export function sustainedDps(profile: Rhythm | null | undefined, dmg: number): number {
  const { ammoMax, refillSec, reload, dmgMult } = profile ?? BASELINE;
  return Math.min(ammoMax / refillSec, 1 / Math.max(0.001, reload)) * dmg * dmgMult;
}

const attackProfiles = {
  BASELINE,
  ARCHETYPES,
  SHAPE_ARCHETYPE,
  SPECIES_PROFILES,
  STAR_PROFILES,
  SUPER_RATE,
  SR2_TUNE,
  profileFor,
  normDmg,
  sustainedDps,
};

declare module '../core/registry' {
  interface Modules {
    attackProfiles: typeof attackProfiles;
  }
}
register('attackProfiles', attackProfiles);
