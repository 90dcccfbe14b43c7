// Lengths of time as countdowns write them, "2d 5h" or "8s", in the player's language. Texts that name a unit
// themselves write it in the same way.
import { currentLanguage, fmtDecimals, t } from './texts';

const UNITS = ['day', 'hour', 'minute', 'second'] as const;

/** `inUnits({ hour: 1, minute: 0 })` is "1h 0m". */
export function inUnits(amounts: Readonly<Partial<Record<(typeof UNITS)[number], number>>>): string {
  const parts = UNITS.flatMap((unit) => {
    const n = amounts[unit];
    return n === undefined ? [] : t(`time.${unit}`, { n });
  });
  return parts.join(currentLanguage() === 'ja' ? '' : ' ');
}

/** "5h 3m", or "42m" below an hour. */
export function hoursAndMinutes(minutes: number): string {
  const [hour, minute] = [Math.floor(minutes / 60), minutes % 60];
  return inUnits(hour > 0 ? { hour, minute } : { minute });
}

/** A stopwatch's "7.0s". */
export function inTenths(seconds: number): string {
  return t('time.second', { n: fmtDecimals(seconds, 1) });
}

/** A clock's "1:05". */
export function clockTime(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}
