// Lengths of time as countdowns write them, "2d 5h" or "8s", in the player's language.
import { keysOf } from './records';
import { locale } from './texts';

const LETTERS = { day: 'd', hour: 'h', minute: 'm', second: 's' } as const;
type Unit = keyof typeof LETTERS;

/** Their shortest forms mix English letters with words of their own. */
const WRITTEN_OUT = ['de', 'ja'];

const formatters = new Map<string, Intl.NumberFormat>();

/** `inUnits({ hour: 1, minute: 0 })` is "1h 0m". */
export function inUnits(amounts: Readonly<Partial<Record<Unit, number>>>): string {
  return keysOf(LETTERS)
    .flatMap((unit) => (amounts[unit] === undefined ? [] : inUnit(amounts[unit], unit)))
    .join(' ');
}

/** A stopwatch's "7.0s". */
export function inTenths(seconds: number): string {
  return inUnit(seconds, 'second', 1);
}

/** A clock's "1:05". */
export function clockTime(seconds: number): string {
  const whole = Math.max(0, Math.floor(seconds));
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, '0')}`;
}

function inUnit(amount: number, unit: Unit, decimals?: number): string {
  const tag = locale();
  if (tag === 'en-US') return `${decimals === undefined ? amount : amount.toFixed(decimals)}${LETTERS[unit]}`;
  const name = `${tag} ${unit} ${decimals}`;
  const formatter = formatters.get(name) ?? formatterOf(tag, unit, decimals);
  formatters.set(name, formatter);
  return formatter.format(amount);
}

function formatterOf(tag: string, unit: Unit, decimals?: number): Intl.NumberFormat {
  return new Intl.NumberFormat(tag, {
    style: 'unit',
    unit,
    unitDisplay: WRITTEN_OUT.includes(tag) ? 'short' : 'narrow',
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
  });
}
