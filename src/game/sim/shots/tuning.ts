// Numbers of the basic attacks that both the simulation and the aim guide need.
import { own } from '../../core/own';
import type { AttackProfile } from '../../rules/attack-profiles';
import type { SpeciesId } from '../../rules/creatures';
import type { Fighter } from '../types';

/** The unit of the phased attacks, in body radii. */
export const BODY_UNIT = 4.4;
/** In body units: the nearest seed, the furthest seed to lash to, the lash beyond it. Then its greatest bend. */
export const SEED_LINE = { seedMin: 1, seedLink: 5.5, lashLen: 3.2, lashBend: (65 * Math.PI) / 180 };
export const BARRAGE = { drops: 3, gap: 80, r: 48, damage: 2.1 };
export const SURGE = { stacks: 2, fadesAfter: 3 };

// biome-ignore format: one species a row
const PUDDLES = {
  embergecko: { speed: 0.65, r: 11, splash: true, venomous: false, puddleR: 34, t: 1.2, dps: 8, slow: 0.4, blast: 0.9, pull: 0 },
  mudgolem: { speed: 0.5, r: 13, splash: false, venomous: false, puddleR: 70, t: 2.2, dps: 3, slow: 0.7, blast: 0, pull: 60 },
  gravemoss: { speed: 0.5, r: 8, splash: false, venomous: true, puddleR: 60, t: 1.6, dps: 6, slow: 0, blast: 0.7, pull: 0 },
};

const SPLITS = {
  pyroclast: { lobbed: true, count: 3, spread: 0.55, damage: 0.35, burn: 2, pool: true },
  lavabeast: { lobbed: false, count: 5, spread: 0, damage: 0.3, burn: 2, pool: false },
};

export function puddleOf(sp: SpeciesId): typeof PUDDLES.embergecko {
  return own(PUDDLES, sp) ?? PUDDLES.embergecko;
}

export function splitOf(sp: SpeciesId): typeof SPLITS.pyroclast {
  return own(SPLITS, sp) ?? SPLITS.pyroclast;
}

/** What a profile makes of a creature's plain range and shot speed. */
export function profiledShot(
  plain: Pick<Fighter, 'range' | 'projSpeed'>,
  profile: AttackProfile,
): Pick<Fighter, 'range' | 'projSpeed'> {
  return {
    range: Math.round(profile.range ?? plain.range * (profile.rangeMult || 1)),
    projSpeed: Math.round(plain.projSpeed * (profile.projSpeedMult || 1)),
  };
}
