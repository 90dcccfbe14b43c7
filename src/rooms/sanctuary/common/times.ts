// Waits and stored hours as the sanctuary writes them.
import { hoursAndMinutes, inUnits } from '../../../game/core/durations';
import { HOUR_MS, MINUTE_MS, SECOND_MS } from '../../../game/core/time-units';

/** "1h 30m" or "40m". */
export function hoursText(hours: number): string {
  return hoursAndMinutes(Math.round(hours * 60));
}

/** In its largest unit alone, rounded up: "2h", "60m", "8s". */
export function roughTime(ms: number): string {
  if (ms > HOUR_MS) return inUnits({ hour: Math.ceil(ms / HOUR_MS) });
  return inUnits(
    ms > MINUTE_MS ? { minute: Math.ceil(ms / MINUTE_MS) } : { second: Math.ceil(ms / SECOND_MS) },
  );
}

/** In its two largest units: "1h 0m", "4m 7s", "3s". */
export function countdownText(ms: number): string {
  const seconds = Math.max(0, Math.ceil(ms / SECOND_MS));
  const [minute, second] = [Math.floor(seconds / 60), seconds % 60];
  if (minute >= 60) return hoursAndMinutes(minute);
  return inUnits(minute > 0 ? { minute, second } : { second });
}
