// Collecting on days in a row raises production. Once a week a shield forgives one missed day.
import { clamp } from '../../core/numbers';
import { DAY_MS, MINUTE_MS } from '../../core/time-units';
import type { WorkStreak } from '../save/parts/sanctuary';
import type { SaveRecord } from '../save-record';

export type StreakEvent = 'start' | 'same' | 'next' | 'shield' | 'reset';

export const SHIELD_REST_DAYS = 7;

export function newStreak(): WorkStreak {
  return { day: 0, lastDay: null, shieldDay: null };
}

/** Turns at the device's midnight. */
export function localDay(now: number): number {
  // The offset is UTC minus local time in minutes, so it is negative east of Greenwich: at UTC+2
  // it is -120, and subtracting it adds two hours.
  return Math.floor((now - new Date(now).getTimezoneOffset() * MINUTE_MS) / DAY_MS);
}

export function streakBonus(day: number): number {
  // Day 1 gives nothing, day 4 gives 0.15, and from day 7 on it stays at 0.3.
  return clamp(0.05 * (day - 1), 0, 0.3);
}

/** What collecting today would do. */
function eventOn({ day, lastDay, shieldDay }: WorkStreak, today: number): StreakEvent {
  if (lastDay === null || day === 0) return 'start';
  const gap = today - lastDay;
  // A clock set back gives a negative gap, which counts as the same day and leaves the streak
  // alone.
  if (gap <= 0) return 'same';
  if (gap === 1) return 'next';
  // Measured between missed days: after a shield for day 10, day 17 can be forgiven again, but day
  // 16 cannot.
  const hasShield = shieldDay === null || today - 1 - shieldDay >= SHIELD_REST_DAYS;
  return gap === 2 && hasShield ? 'shield' : 'reset';
}

export function streakMult(save: SaveRecord, now: number): number {
  const streak = save.sanctuary?.streak;
  return streak && eventOn(streak, localDay(now)) !== 'reset' ? 1 + streakBonus(streak.day) : 1;
}

export function updateStreak(streak: WorkStreak, today: number): StreakEvent {
  const event = eventOn(streak, today);
  streak._event = event;
  if (event === 'same') return event;
  streak.day = event === 'next' || event === 'shield' ? streak.day + 1 : 1;
  streak.lastDay = today;
  // Stores the missed day, not today, to match the subtraction in `eventOn`.
  if (event === 'shield') streak.shieldDay = today - 1;
  return event;
}
