// Mastery titles: four for each species, earned by the trophies of one creature.
import { clamp, finiteOr } from '../core/numbers';
import { own } from '../core/own';
import { register } from '../core/registry';
import { t, tk } from '../core/texts';
import { type ElementId, isSpeciesId } from './creatures';

export interface MasteryTier {
  readonly id: 'bronze' | 'silver' | 'gold' | 'mythic';
  readonly trophies: number;
  readonly label: string;
}

export interface NextMasteryTier {
  tier: MasteryTier;
  tierIndex: number;
  title: string;
  trophiesNeeded: number;
  prevTrophies: number;
  pct: number;
}

/**
 * Thresholds must ascend, because the functions below treat a tier's position as its rank.
 */
export const MASTERY_TIERS: readonly MasteryTier[] = [
  masteryTier('bronze', 250),
  masteryTier('silver', 500),
  masteryTier('gold', 750),
  masteryTier('mythic', 1000),
];

/** The family of a badge's animation. */
const ANIM_BY_TYPE = {
  fire: 'fire',
  water: 'water',
  nature: 'nature',
  storm: 'electric',
  earth: 'crystal',
  shadow: 'shadow',
  ice: 'ice',
} as const satisfies Record<ElementId, string>;

/** The highest tier reached, or -1. */
export function tierIndexForTrophies(trophies: number): number {
  // Counts the thresholds reached and subtracts one: 600 trophies pass 250 and 500, so the index
  // is 1, silver. Below 250, and for NaN, the count is 0 and the result -1.
  return MASTERY_TIERS.filter((tier) => trophies >= tier.trophies).length - 1;
}

export function tierForTrophies(trophies: number): MasteryTier | null {
  return MASTERY_TIERS[tierIndexForTrophies(trophies)] ?? null;
}

function isMastered(trophies: number): boolean {
  return tierIndexForTrophies(trophies) >= 0;
}

/** Without a count, the first title. */
export function titleFor(sp: string, trophies?: number | null): string | null {
  return titleAtTier(sp, tierIndexForTrophies(trophies ?? MASTERY_TIERS[0].trophies));
}

export function titleAtTier(sp: string, tierIndex?: number | null): string | null {
  // The table lookup turns away -1, 4 and fractions alike, so the text key is built only for a
  // real tier of a known species.
  if (typeof tierIndex !== 'number' || !MASTERY_TIERS[tierIndex] || !isSpeciesId(sp)) return null;
  return tk(`mastery.title.${sp}-${tierIndex + 1}`);
}

/** The tier to show: the equipped one, but never one that is not reached. */
function resolveEquippedTier(trophies: number, equipped?: unknown): number {
  const reached = tierIndexForTrophies(trophies);
  // With 800 trophies the highest index is 2: an equipped 5 comes down to 2, -1 goes up to 0, and
  // NaN falls back to 2.
  return reached < 0 ? -1 : clamp(Math.floor(finiteOr(equipped, reached)), 0, reached);
}

/** The lowest tier that lies between the two counts. */
function tierCrossed(before: number, after: number): MasteryTier | null {
  // The search runs upwards, so a jump from 240 to 760 yields bronze alone. A start at exactly 250
  // has already reached bronze and does not cross it again.
  return MASTERY_TIERS.find((tier) => before < tier.trophies && after >= tier.trophies) ?? null;
}

export function nextTierInfo(sp: string, trophies: number): NextMasteryTier | null {
  const tierIndex = tierIndexForTrophies(trophies) + 1;
  const title = titleAtTier(sp, tierIndex);
  // Null covers an unknown species as well as a count already at mythic, so the tier read below
  // exists.
  if (title === null) return null;
  const tier = MASTERY_TIERS[tierIndex];
  const prevTrophies = MASTERY_TIERS[tierIndex - 1]?.trophies ?? 0;
  // Measured within the current step: 600 lies 100 into the 250 between silver and gold, which
  // gives 40 per cent. Below bronze the step starts at 0.
  const share = (finiteOr(trophies, 0) - prevTrophies) / (tier.trophies - prevTrophies);
  const pct = clamp(Math.round(share * 100), 0, 100);
  return { tier, tierIndex, title, trophiesNeeded: tier.trophies, prevTrophies, pct };
}

export function animFor(type: string): (typeof ANIM_BY_TYPE)[ElementId] {
  return own(ANIM_BY_TYPE, type) ?? 'fire';
}

export const mastery = {
  MASTERY_TIERS,
  ANIM_BY_TYPE,
  tierIndexForTrophies,
  tierForTrophies,
  isMastered,
  titleFor,
  titleAtTier,
  resolveEquippedTier,
  tierCrossed,
  nextTierInfo,
  animFor,
};

declare module '../core/registry' {
  interface Modules {
    mastery: typeof mastery;
  }
}
register('mastery', mastery);

function masteryTier(id: MasteryTier['id'], trophies: number): MasteryTier {
  return {
    id,
    trophies,
    // A getter looks the text up at each read instead of once while the module loads.
    get label() {
      return t(`mastery.tier.${id}`);
    },
  };
}
