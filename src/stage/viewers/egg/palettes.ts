// An egg's colours, and the steps in which its look changes.
import { isHexColour } from '../../../game/core/colour';
import { own } from '../../../game/core/own';
import type { EggPalette, EggViewEgg } from '../protocol/eggs';

export const CRACK_LEVELS = 14;
export const RIPENESS_STEPS = 20;
/** Up to this crack progress the shell is whole. */
export const UNCRACKED = 0.04;

const TIER_PALETTES = {
  common: { c1: '#d9c7a3', c2: '#a88b62', c3: '#f3e6c4', pat: 'dots' },
  rare: { c1: '#3b9cf0', c2: '#1d4ed8', c3: '#bae6fd', pat: 'icy' },
  epic: { c1: '#a855f7', c2: '#6d28d9', c3: '#f0abfc', pat: 'shadowswirl' },
  legend: { c1: '#fbbf24', c2: '#d97706', c3: '#fff3b0', pat: 'lionfire' },
} satisfies Record<string, EggPalette>;

/** The tier fills in whatever the egg's own palette lacks. */
export function resolveEggPalette({ pal, rarity }: Pick<EggViewEgg, 'pal' | 'rarity'>): EggPalette {
  const base = own(TIER_PALETTES, rarity) ?? TIER_PALETTES.common;
  const colour = (name: 'c1' | 'c2' | 'c3') => {
    const given = pal?.[name];
    return typeof given === 'string' && isHexColour(given) ? given : base[name];
  };
  const pat = typeof pal?.pat === 'string' ? pal.pat : base.pat;
  return { c1: colour('c1'), c2: colour('c2'), c3: colour('c3'), pat };
}

export function crackLevel(frac: number): number {
  return frac <= UNCRACKED ? 0 : Math.max(1, Math.round(frac * CRACK_LEVELS));
}
