// Waits as the countdowns write them.
import { inUnits } from '../../game/core/durations';

const MINUTE_MS = 60_000;
const MINUTES = { hour: 60, day: 1440 };

export function splitDuration(ms: number): { d: number; h: number; m: number } {
  const minutes = Math.floor(Math.max(0, ms) / MINUTE_MS);
  return {
    d: Math.floor(minutes / MINUTES.day),
    h: Math.floor((minutes % MINUTES.day) / MINUTES.hour),
    m: minutes % MINUTES.hour,
  };
}

/** "2d 5h 13m", "5h 13m" or "13m". */
export function durationText(ms: number): string {
  const { d, h, m } = splitDuration(ms);
  if (d) return inUnits({ day: d, hour: h, minute: m });
  return inUnits(h ? { hour: h, minute: m } : { minute: m });
}
