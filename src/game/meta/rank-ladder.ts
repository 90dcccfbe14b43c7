// The trophy ladder: 35 named ranks, most of them in three tiers, 101 rungs from Rookie to Legend.

import { mixColours } from '../core/colour';
import { finiteOr } from '../core/numbers';
import { td } from '../core/texts';

export interface RankEntry {
  /** English, with its tier numeral; show it through `rankLabel`. */
  readonly name: string;
  /**
   * The trophy count at which this rung begins, inclusive: a player with exactly `min` trophies
   * stands on it.
   */
  readonly min: number;
  /** A file of assets/icons/ranks. */
  readonly icon: string;
  /** The colour of this tier. */
  readonly colour: string;
}

export interface RankInfo extends RankEntry {
  index: number;
  /**
   * Null on the last rung, as is `nextMin`.
   */
  next: RankEntry | null;
  nextMin: number | null;
  /** The way to the next rung, 0 to 1. */
  progress: number;
  /**
   * The count that was looked up, with 0 for a missing one; a negative count is kept as it is.
   */
  trophies: number;
}

/**
 * The tier count may only be 1 or 3, because `NUMERALS` has three entries and the colour blend in
 * `buildLadder` reaches `last` at the third tier.
 */
type NamedRank = readonly [name: string, tiers: 1 | 3, icon: string, first: string, last: string];

/**
 * Lowest first. The thresholds follow from position alone, so inserting, removing or moving a row
 * shifts the `min` of the rows after it, and with it the rank of players who already hold
 * trophies.
 */
const NAMED_RANKS: readonly NamedRank[] = [
  ['Rookie', 1, 'rookie', '#9fb2da', '#9fb2da'],
  ['Bronze', 3, 'bronze', '#cd7f32', '#e8a55a'],
  ['Silver', 3, 'silver', '#b0bac8', '#e2e8f0'],
  ['Gold', 3, 'gold', '#e8b800', '#f4cc33'],
  ['Crystal', 3, 'crystal', '#22d3ee', '#49d3f4'],
  ['Diamond', 3, 'diamond', '#6ee7f7', '#8aedfa'],
  ['Master', 3, 'master', '#a78bfa', '#bc9dfc'],
  ['Sentinel', 3, 'legend', '#ff9a3c', '#ff8f3c'],
  ['Vanguard', 3, 'legend', '#ff8b3c', '#ff803c'],
  ['Gladiator', 3, 'legend', '#ff6020', '#f8581e'],
  ['Warbringer', 3, 'legend', '#f4521d', '#e9441a'],
  ['Dominator', 3, 'legend', '#e7421a', '#d62c16'],
  ['Overlord', 3, 'legend', '#d42915', '#c01010'],
  ['Reaper', 3, 'legend', '#b00020', '#a2002e'],
  ['Nightfall', 3, 'legend', '#9f0031', '#8e0042'],
  ['Bloodmoon', 3, 'legend', '#8c0044', '#7c0054'],
  ['Warlord', 3, 'legend', '#0c18d0', '#073cde'],
  ['Stormcaller', 3, 'legend', '#063fdf', '#0257e9'],
  ['Skybreaker', 3, 'legend', '#0160ed', '#0088e8'],
  ['Mythic', 3, 'legend', '#008be9', '#00a2ee'],
  ['Ethereal', 3, 'legend', '#00a5ef', '#00b7f3'],
  ['Celestial', 3, 'legend', '#00baf4', '#00ccf8'],
  ['Radiant', 3, 'legend', '#00ddf4', '#12e1f6'],
  ['Luminous', 3, 'legend', '#15e2f6', '#27e6f8'],
  ['Astral', 3, 'legend', '#2be7f9', '#3cebfb'],
  ['Ascendant', 3, 'legend', '#ffd700', '#ffce00'],
  ['Transcendent', 3, 'legend', '#ffca00', '#ffbd00'],
  ['Eternal', 3, 'legend', '#ffb900', '#ffac00'],
  ['Immortal', 3, 'legend', '#ffaa00', '#ff9d00'],
  ['Apex', 3, 'legend', '#ff9900', '#ff8800'],
  ['Titan', 3, 'legend', '#ff5500', '#ff4a00'],
  ['Cosmic', 3, 'legend', '#ff4700', '#ff3900'],
  ['Champion', 3, 'legend', '#ff3600', '#ff2900'],
  ['Grandmaster', 3, 'legend', '#ff2600', '#ff1800'],
  ['Legend', 1, 'legend', '#ffd700', '#ffd700'],
];

const FIRST_STEP = 200;
const STEP_GROWTH = 1.12;
const NUMERALS = [' I', ' II', ' III'];
/**
 * The space is part of the match, so a name without a numeral, such as "Rookie", stays whole.
 */
const TRAILING_NUMERAL = / I{1,3}$/;

/**
 * Built while the module loads, so the constants that `buildLadder` reads must stay above this
 * line.
 */
export const RANKS: readonly RankEntry[] = buildLadder();

export function rankOf(given?: number | null): RankInfo {
  const trophies = given || 0;
  // With 500 trophies the first rung above is Bronze III at 648, so the rank is Bronze II at 424
  // and progress is 76 / 224, about 0.34. No rung above gives -1 and means the last rank; a
  // negative count finds Rookie itself, hence the floor at index 0.
  const firstAbove = RANKS.findIndex(({ min }) => min > trophies);
  const index = firstAbove < 0 ? RANKS.length - 1 : Math.max(0, firstAbove - 1);
  const rank = RANKS[index];
  const next = RANKS.at(index + 1) ?? null;
  const progress = next ? Math.min(1, Math.max(0, trophies - rank.min) / (next.min - rank.min)) : 1;
  return { ...rank, index, next, nextMin: next?.min ?? null, progress, trophies };
}

/** "Gold II" without its numeral. */
export function rankFamily(name: string): string {
  return name.replace(TRAILING_NUMERAL, '');
}

/** The numeral reads the same in every language, and no line breaks before it. */
export function rankLabel(name: string): string {
  const family = rankFamily(name);
  // Slicing by length works because `rankFamily` only cuts from the end. A rank without tiers
  // leaves an empty numeral.
  const numeral = name.slice(family.length).replace(' ', '\u00a0');
  return td(`profile.rank.${family.toLowerCase()}`, family) + numeral;
}

/** 999, 1.2k, 11k, 1.5M. Unlike the wallet's format, this one rounds. */
export function fmtRounded(given?: number | null): string {
  const count = finiteOr(given, 0);
  // Dividing in two stages keeps one decimal: 1,250,000 becomes 13 tenths, "1.3M".
  if (count >= 1_000_000) return `${Math.round(count / 100_000) / 10}M`;
  if (count >= 10_000) return `${Math.round(count / 1000)}k`;
  return count >= 1000 ? `${Math.round(count / 100) / 10}k` : String(count);
}

function buildLadder(): RankEntry[] {
  const ladder: RankEntry[] = [];
  let min = 0;
  let step = FIRST_STEP;
  for (const [family, tiers, icon, first, last] of NAMED_RANKS) {
    for (let tier = 0; tier < tiers; tier++) {
      const name = tiers > 1 ? family + NUMERALS[tier] : family;
      ladder.push({ name, min, icon, colour: mixColours(first, last, tier / 2) });
      min += step;
    }
    // The step grows once per name, not per tier: Bronze climbs by 224 (200, 424, 648), Silver by
    // 251 from 872. Rounding keeps every threshold whole.
    step = Math.round(step * STEP_GROWTH);
  }
  return ladder;
}
