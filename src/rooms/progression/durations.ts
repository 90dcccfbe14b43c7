// Waits as the countdowns write them.
import { inUnits } from '../../game/core/durations';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '../../game/core/time-units';

/**
 * Each part is rounded down, so leftover seconds vanish: 93,784,000 ms gives 1 day, 2 hours and 3
 * minutes.
 */
export function splitDuration(ms: number): { days: number; hours: number; minutes: number } {
  // A wait that has already run out counts as zero, so no part can be negative.
  const leftMs = Math.max(0, ms);
  return {
    days: Math.floor(leftMs / DAY_MS),
    hours: Math.floor((leftMs % DAY_MS) / HOUR_MS),
    minutes: Math.floor((leftMs % HOUR_MS) / MINUTE_MS),
  };
}

/** "2d 5h 13m", "5h 13m" or "13m". */
export function durationText(ms: number): string {
  const { days, hours, minutes } = splitDuration(ms);
  if (days) return inUnits({ day: days, hour: hours, minute: minutes });
  return inUnits(hours ? { hour: hours, minute: minutes } : { minute: minutes });
}
