// What the daily login pays: a cycle of thirty days, and milestones of the streak that pay once ever.
import type { Rarity } from '../../rules/creatures';
import { oneRoadOn } from '../../rules/economy';
import type { Reward } from '../../rules/economy/currencies';

/** `name` ends the text key `daily.reward.label.*`; an entry without one is called by its amount. */
export type DailyPrize =
  | { kind: 'currency'; reward: Reward; name?: 'resourcechest' | 'legendarychest' }
  | { kind: 'egg'; rarity: Rarity; bonus?: Reward; name: string };
/**
 * A choice stands outside the prize type, so choices cannot nest and no milestone can offer one.
 */
export type DailyEntry = DailyPrize | { kind: 'choice'; choices: readonly DailyPrize[]; name: string };

export interface DailyMilestone {
  /**
   * Compared with the streak by equality and stored as the mark of having been paid, so a changed
   * number is a new milestone to existing saves.
   */
  days: number;
  prize: DailyPrize;
  /**
   * Cut to the room left under the player's cap; the rest is lost.
   */
  freezes?: number;
}

const plain = (reward: Reward): DailyPrize => ({ kind: 'currency', reward });
const chest = (reward: Reward): DailyPrize => ({ kind: 'currency', reward, name: 'resourcechest' });
/**
 * 'epic' gives 'epicegg', but 'legend' leaves the pattern for 'legendaryegg'.
 */
const egg = (rarity: Rarity, bonus?: Reward): DailyPrize => ({
  kind: 'egg',
  rarity,
  bonus,
  name: rarity === 'legend' ? 'legendaryegg' : `${rarity}egg`,
});

/**
 * The place in the list is the day. Saves hold only the number, so a row added or moved changes
 * what players in mid-cycle get next.
 */
const CYCLE: readonly DailyEntry[] = [
  plain({ coins: 100 }),
  plain({ gems: 5 }),
  plain({ xp: 40 }),
  chest({ coins: 60, xp: 20 }),
  chest({ coins: 200, dna: 15, gems: 25 }),
  egg('common'),
  egg('rare'),
  plain({ coins: 150 }),
  plain({ gems: 8 }),
  chest({ coins: 180, dna: 20 }),
  plain({ gems: 35 }),
  chest({ coins: 120, xp: 60 }),
  plain({ gems: 10 }),
  egg('epic'),
  chest({ coins: 250, gems: 6 }),
  plain({ dna: 25 }),
  plain({ gems: 50 }),
  plain({ coins: 300 }),
  chest({ gems: 12, dna: 10 }),
  chest({ coins: 300, dna: 20, gems: 35 }),
  { kind: 'egg', rarity: 'rare', bonus: { gems: 15 }, name: 'rarevariantegg' },
  plain({ coins: 400 }),
  plain({ gems: 14 }),
  chest({ gems: 60, dna: 15 }),
  chest({ coins: 450, xp: 80 }),
  plain({ gems: 16 }),
  chest({ dna: 30, gems: 50 }),
  { kind: 'currency', reward: { coins: 800, gems: 125, dna: 30 }, name: 'legendarychest' },
  chest({ gems: 20, coins: 300 }),
  { kind: 'choice', choices: [egg('legend'), plain({ gems: 240 })], name: 'chooseonepremiumreward' },
];

export const DAILY_CYCLE_LEN = CYCLE.length;

export const DAILY_MILESTONES: readonly DailyMilestone[] = [
  { days: 50, prize: plain({ coins: 1000, gems: 60 }) },
  { days: 100, prize: egg('epic', { gems: 100 }) },
  { days: 200, prize: plain({ coins: 3000, gems: 500 }), freezes: 1 },
  { days: 365, prize: egg('legend', { gems: 250 }) },
  { days: 545, prize: plain({ coins: 6000, gems: 1000 }), freezes: 2 },
  { days: 730, prize: egg('legend', { gems: 400 }) },
  { days: 900, prize: plain({ coins: 12000, gems: 2000 }), freezes: 2 },
  { days: 1095, prize: plain({ coins: 20000, gems: 3600 }), freezes: 3 },
];

/** Days count from 1. Where trainer XP does nothing, XP alone becomes coins and XP beside more is dropped. */
export function dailyEntry(cycleDay: number): DailyEntry {
  // Day 31 gives (31 - 1) % 30 = 0, the first row again. Day 0 would give -1 and no entry, so days
  // must start at 1.
  const entry = CYCLE[(cycleDay - 1) % DAILY_CYCLE_LEN];
  if (entry.kind !== 'currency' || !entry.reward.xp || !oneRoadOn()) return entry;
  // Day 3 with 40 XP becomes 40 coins; day 4 with 60 coins and 20 XP keeps the 60 coins. The
  // shared table stays as it is, because the result is a copy.
  const { xp, ...others } = entry.reward;
  return { ...entry, reward: Object.keys(others).length ? others : { coins: xp } };
}
