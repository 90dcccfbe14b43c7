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

function inUnit(amount: number, unit: Unit): string {
  const tag = locale();
  if (tag === 'en-US') return `${amount}${LETTERS[unit]}`;
  const name = `${tag} ${unit}`;
  const unitDisplay = WRITTEN_OUT.includes(tag) ? 'short' : 'narrow';
  const formatter = formatters.get(name) ?? new Intl.NumberFormat(tag, { style: 'unit', unit, unitDisplay });
  formatters.set(name, formatter);
  return formatter.format(amount);
}
