// The day number that daily rewards, missions and offers share. Days are fixed steps of 24 hours from local
// midnight of 1 January 2026, so daylight saving shifts the turn by an hour rather than skipping a day.
import { hoursAndMinutes } from '../core/durations';
import { DAY_MS, MINUTE_MS } from '../core/time-units';

export function dayAt(now: number): number {
  return Math.floor((now - firstMidnight()) / DAY_MS);
}

export function msToNextDay(now: number): number {
  return firstMidnight() + (dayAt(now) + 1) * DAY_MS - now;
}

/** "5h 3m", or "42m" in the last hour. */
export function timeToNextDay(now: number): string {
  return hoursAndMinutes(Math.floor(msToNextDay(now) / MINUTE_MS));
}

function firstMidnight(): number {
  return new Date(2026, 0, 1).getTime();
}
