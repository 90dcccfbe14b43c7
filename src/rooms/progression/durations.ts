// Waits as the countdowns write them.
import { inUnits } from '../../game/core/durations';
import { MINUTE_MS } from '../../game/core/time-units';

const MINUTES = { hour: 60, day: 1440 };

export function splitDuration(ms: number): { days: number; hours: number; minutes: number } {
  const total = Math.floor(Math.max(0, ms) / MINUTE_MS);
  return {
    days: Math.floor(total / MINUTES.day),
    hours: Math.floor((total % MINUTES.day) / MINUTES.hour),
    minutes: total % MINUTES.hour,
  };
}

/** "2d 5h 13m", "5h 13m" or "13m". */
export function durationText(ms: number): string {
  const { days, hours, minutes } = splitDuration(ms);
  if (days) return inUnits({ day: days, hour: hours, minute: minutes });
  return inUnits(hours ? { hour: hours, minute: minutes } : { minute: minutes });
}
