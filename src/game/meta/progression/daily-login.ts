// The daily login: one claim a day, a streak, and what keeps the streak alive over missed days.

import type { Random } from '../../core/chance';
import { setFields } from '../../core/records';
import { grant } from '../../rules/economy';
import { DAILY_TITLES } from '../daily-titles';
import { dayAt } from '../day-index';
import type { DailyState, SaveRecord } from '../save-record';
import { canClaimDaily, type DailyClock } from './claimable';
import {
  DAILY_CYCLE_LEN,
  DAILY_MILESTONES,
  type DailyEntry,
  type DailyMilestone,
  type DailyPrize,
  dailyEntry,
} from './daily-rewards';
import { claimedStreak, type DailyGapInfo, dailyGapRecoverable, gapAt } from './login-streak';
import { grantEggReward, type Payout } from './payout';
import { sumRewards } from './rewards';
import { bumpStat } from './stats';

export type DailyTitle = (typeof DAILY_TITLES)[number];

export interface DailyClaimResult {
  entry: DailyEntry;
  /** What the entry really gave: nothing yet for a choice, currencies for an egg without a free slot. */
  paid: Payout;
  gapInfo: DailyGapInfo;
  milestone: (DailyMilestone & { paid: Payout; freezesGained: number }) | null;
  title: DailyTitle | null;
}

/** Stored apart from null, which older saves hold where nothing was ever chosen. */
const NO_TITLE = 'none';
const FREEZE_CAPS = [
  { fromLevel: 25, cap: 6 },
  { fromLevel: 10, cap: 4 },
];
const FIRST_FREEZE_CAP = 2;

/** Null, and no change, when today's reward was claimed or the clock is set back. */
export function applyDailyClaim(
  save: SaveRecord,
  clock: DailyClock,
  chance: Random,
): DailyClaimResult | null {
  if (!canClaimDaily(save, clock)) return null;
  const { daily } = save;
  const now = clock.now();
  const gapInfo = spendOnGap(daily, dayAt(now));
  daily.streak += 1;
  daily.cycleDay = nextCycleDay(daily);
  daily.last = dayAt(now);
  bumpStat(save, 'dailyClaimed');

  const entry = dailyEntry(daily.cycleDay);
  if (entry.kind === 'choice') daily.pendingChoice = daily.cycleDay;
  const paid = entry.kind === 'choice' ? { reward: {} } : payPrize(save, entry, now, chance);
  return { entry, paid, gapInfo, milestone: payMilestone(save, now, chance), title: unlockTitle(daily) };
}

/** Whether there is more to tell than the prize. */
export function hasDailyNews({ gapInfo, milestone, title }: DailyClaimResult): boolean {
  return gapInfo.missed > 0 || Boolean(milestone || title);
}

/** The prizes to pick from, until one is picked; that may be days later. */
export function pendingChoices({ daily }: SaveRecord): readonly DailyPrize[] {
  const entry = daily.pendingChoice ? dailyEntry(daily.pendingChoice) : undefined;
  return entry?.kind === 'choice' ? entry.choices : [];
}

export function applyDailyChoice(
  save: SaveRecord,
  index: number,
  now: number,
  chance: Random,
): { entry: DailyPrize; paid: Payout } | null {
  const entry: DailyPrize | undefined = pendingChoices(save)[index];
  if (!entry) return null;
  delete save.daily.pendingChoice;
  return { entry, paid: payPrize(save, entry, now, chance) };
}

/** The day that a claim would pay now, else the day last claimed. */
export function dailyCycleDayPreview(save: SaveRecord, clock: DailyClock): number {
  if (!canClaimDaily(save, clock)) return Math.max(1, save.daily.cycleDay);
  return dailyGapRecoverable(save, clock.now()) ? nextCycleDay(save.daily) : 1;
}

export function nextCycleDay({ cycleDay }: DailyState): number {
  return (cycleDay % DAILY_CYCLE_LEN) + 1;
}

export function dailyFreezeCap({ lvl }: Pick<SaveRecord, 'lvl'>): number {
  return FREEZE_CAPS.find(({ fromLevel }) => lvl >= fromLevel)?.cap ?? FIRST_FREEZE_CAP;
}

/** The highest title that the streak has reached; it falls with the streak. */
export function currentDailyTitle(save: SaveRecord, now: number): DailyTitle | undefined {
  const streak = claimedStreak(save, now);
  return DAILY_TITLES.filter(({ days }) => days <= streak).at(-1);
}

/** A chosen title shows for as long as it is unlocked, and no title for as long as that is the choice. */
export function displayedDailyTitle(save: SaveRecord, now: number): DailyTitle | undefined {
  const { equippedTitleId, titlesUnlocked } = save.daily;
  if (equippedTitleId === NO_TITLE) return undefined;
  const chosen = DAILY_TITLES.find(({ id }) => id === equippedTitleId && titlesUnlocked.includes(id));
  return chosen ?? currentDailyTitle(save, now);
}

/** Null takes the title off. Choosing what shows already is no choice: the title then goes on rising by itself. */
export function wearDailyTitle(save: SaveRecord, id: string | null, now: number): void {
  if (id !== (displayedDailyTitle(save, now)?.id ?? null)) save.daily.equippedTitleId = id ?? NO_TITLE;
}

function spendOnGap(daily: DailyState, today: number): DailyGapInfo {
  const gap = gapAt(daily, today);
  daily.freezes -= gap.usedFreezes;
  if (gap.usedEmergency) daily.emergencySaveLast = today;
  if (gap.broke) setFields(daily, { streak: 0, cycleDay: 0 });
  return gap;
}

function payPrize(save: SaveRecord, prize: DailyPrize, now: number, chance: Random): Payout {
  if (prize.kind === 'currency') {
    grant(save, prize.reward);
    return { reward: prize.reward };
  }
  const granted = grantEggReward(save, prize.rarity, now, chance);
  grant(save, prize.bonus ?? {});
  return { ...granted, reward: sumRewards([granted.reward, prize.bonus ?? {}]) };
}

function payMilestone(save: SaveRecord, now: number, chance: Random): DailyClaimResult['milestone'] {
  const { daily } = save;
  const milestone = DAILY_MILESTONES.find(({ days }) => days === daily.streak);
  if (!milestone || daily.milestonesClaimed.includes(milestone.days)) return null;
  daily.milestonesClaimed.push(milestone.days);
  const paid = payPrize(save, milestone.prize, now, chance);
  const freezesGained = Math.max(0, Math.min(milestone.freezes ?? 0, dailyFreezeCap(save) - daily.freezes));
  daily.freezes += freezesGained;
  return { ...milestone, paid, freezesGained };
}

function unlockTitle(daily: DailyState): DailyTitle | null {
  const title = DAILY_TITLES.find(({ days }) => days === daily.streak);
  if (!title || daily.titlesUnlocked.includes(title.id)) return null;
  daily.titlesUnlocked.push(title.id);
  return title;
}
