// Waits and stored hours as the sanctuary writes them.
import { inUnits } from '../../../game/core/durations';

const [SECOND, MINUTE, HOUR] = [1000, 60_000, 3_600_000];

/** "1h 30m" or "40m". */
export function hoursText(hours: number): string {
  const minutes = Math.round(hours * 60);
  const [h, m] = [Math.floor(minutes / 60), minutes % 60];
  return inUnits(h > 0 ? { hour: h, minute: m } : { minute: m });
}

/** In its largest unit alone, rounded up: "2h", "60m", "8s". */
export function roughTime(ms: number): string {
  if (ms > HOUR) return inUnits({ hour: Math.ceil(ms / HOUR) });
  return inUnits(ms > MINUTE ? { minute: Math.ceil(ms / MINUTE) } : { second: Math.ceil(ms / SECOND) });
}

/** In its two largest units: "1h 0m", "4m 7s", "3s". */
export function countdownText(ms: number): string {
  const seconds = Math.max(0, Math.ceil(ms / SECOND));
  const [h, m] = [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60)];
  if (h > 0) return inUnits({ hour: h, minute: m });
  return inUnits(m > 0 ? { minute: m, second: seconds % 60 } : { second: seconds });
}
