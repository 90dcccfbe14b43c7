// The login streak over missed days, and the one number that every screen shows for it.
import { dayAt } from '../day-index';
import type { DailyState, SaveRecord } from '../save-record';
import { canClaimDaily, type DailyClock } from './claimable';

export interface DailyGapInfo {
  missed: number;
  usedFreezes: number;
  usedEmergency: boolean;
  broke: boolean;
}

const EMERGENCY_SAVE_DAYS = 90;

/** Freezes go first, then the emergency save; both are used up even when they do not cover the gap. */
export function gapAt(daily: DailyState, today: number): DailyGapInfo {
  const missed = daily.last === 0 ? 0 : Math.max(0, today - daily.last - 1);
  const usedFreezes = Math.min(missed, daily.freezes);
  const usedEmergency = missed > usedFreezes && today - daily.emergencySaveLast >= EMERGENCY_SAVE_DAYS;
  return { missed, usedFreezes, usedEmergency, broke: missed > usedFreezes + Number(usedEmergency) };
}

export function dailyGapRecoverable({ daily }: SaveRecord, now: number): boolean {
  return !gapAt(daily, dayAt(now)).broke;
}

/** Days in a row that are claimed and not lost: what goals are measured against. */
export function claimedStreak(save: SaveRecord, now: number): number {
  return dailyGapRecoverable(save, now) ? save.daily.streak : 0;
}

/** What the player has now or, while a claim waits, what claiming will make of it. Every screen shows this number. */
export function shownStreak(save: SaveRecord, clock: DailyClock): number {
  return claimedStreak(save, clock.now()) + Number(canClaimDaily(save, clock));
}
