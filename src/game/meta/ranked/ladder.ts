// The ranked ladder: from ranked points (RP) to tiers and divisions.
import { clamp01 } from '../../core/numbers';

/**
 * Turns a number of ranked points into a place on a ladder of tiers and divisions. The ladder is
 * built once, when the module loads, by adding up the division widths in the order of these names,
 * so reordering them moves the floors. Lookups then search that finished list, and the exported
 * floors are read from it too.
 */
export const TIER_NAMES = [
  'Unranked',
  'Bronze',
  'Silver',
  'Gold',
  'Platinum',
  'Diamond',
  'Master',
  'Grandmaster',
] as const;

export type TierName = (typeof TIER_NAMES)[number];

export interface LadderEntry {
  label: string;
  tierName: TierName;
  /** Empty for Unranked. */
  divisionRoman: string;
  minRp: number;
  flat: number;
}

export interface LadderRank extends LadderEntry {
  rpIntoDiv: number;
  /** The division's width; null at the very top. */
  rpForNextDiv: number | null;
  next: LadderEntry | null;
  /** From 0 to 1. */
  fill: number;
}

const DIVISIONS = ['I', 'II', 'III'];
const DIVISION_RP: Readonly<Record<TierName, number>> = {
  Unranked: 60,
  Bronze: 60,
  Silver: 80,
  Gold: 60,
  Platinum: 100,
  Diamond: 100,
  Master: 100,
  Grandmaster: 100,
};

/**
 * `buildLadder` is hoisted, but the constants it reads are not: they have to stand above this
 * line.
 */
export const LADDER: readonly LadderEntry[] = buildLadder();
export const UNRANKED_RP = tierFloor('Bronze');
export const PLATINUM_RP = tierFloor('Platinum');
export const MASTER_RP = tierFloor('Master');
export const GRANDMASTER_RP = tierFloor('Grandmaster');

export function rpRankOf(givenRp = 0): LadderRank {
  const rp = Math.max(0, givenRp);
  // The last floor not above `rp` wins, so a floor itself already belongs to the higher division.
  const entry = LADDER.filter(({ minRp }) => minRp <= rp).at(-1) ?? LADDER[0];
  const next = LADDER.at(entry.flat + 1) ?? null;
  // 300 RP is Silver I, from 240 to 320: 60 points in, a width of 80, and a fill of 0.75.
  const [rpIntoDiv, rpForNextDiv] = [rp - entry.minRp, next && next.minRp - entry.minRp];
  return {
    ...entry,
    next,
    rpIntoDiv,
    rpForNextDiv,
    fill: rpForNextDiv ? clamp01(rpIntoDiv / rpForNextDiv) : 1,
  };
}

/**
 * The first match is the tier's division I, and so its lowest floor.
 */
export function tierFloor(tier: TierName): number {
  return LADDER.find(({ tierName }) => tierName === tier)?.minRp ?? 0;
}

function buildLadder(): LadderEntry[] {
  const ladder: LadderEntry[] = [];
  let minRp = 0;
  for (const tierName of TIER_NAMES) {
    // Unranked has a single entry with no numeral; `trim` then drops the space left in its label.
    for (const divisionRoman of tierName === 'Unranked' ? [''] : DIVISIONS) {
      ladder.push({
        label: `${tierName} ${divisionRoman}`.trim(),
        tierName,
        divisionRoman,
        minRp,
        flat: ladder.length,
      });
      // Raised after the push, so each entry holds the sum of the widths below it.
      minRp += DIVISION_RP[tierName];
    }
  }
  return ladder;
}
