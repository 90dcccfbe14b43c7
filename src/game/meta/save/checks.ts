// What a stored value may hold. A check gives back the sound value, or `undefined` for "nothing usable".
import { clamp } from '../../core/numbers';
import { isRecord } from '../../core/records';
import { isSpeciesId } from '../../rules/creatures';

export type Check<Value> = (value: unknown) => Value | undefined;

/** Far above anything play can earn, and far below where sums stop being exact. */
export const LARGEST_AMOUNT = 1e9;
const LONGEST_TEXT = 200;

export const amount = between(0, LARGEST_AMOUNT);
export const count = whole(0, LARGEST_AMOUNT);
/** For moments in milliseconds and for day numbers, which may be negative. */
export const anyNumber = between(-Number.MAX_SAFE_INTEGER, Number.MAX_SAFE_INTEGER);
export const yesNo: Check<boolean> = (value) => (typeof value === 'boolean' ? value : undefined);
export const text = textUpTo(LONGEST_TEXT);
export const speciesId = passing(isSpeciesId);
/** For a value that is only carried along. Its type is `unknown`, so a reader must check it. */
export const anything: Check<unknown> = (value) => value;

/** Also reads a number that was stored as text. */
function between(low: number, high: number): Check<number> {
  return (value) => {
    const number = typeof value === 'string' && value.trim() ? Number(value) : value;
    return typeof number === 'number' && !Number.isNaN(number) ? clamp(number, low, high) : undefined;
  };
}

export function whole(low: number, high: number): Check<number> {
  const bounded = between(low, high);
  return (value) => {
    const number = bounded(value);
    return number === undefined ? undefined : Math.floor(number);
  };
}

export function textUpTo(length: number): Check<string> {
  return (value) => (typeof value === 'string' ? value.slice(0, length) : undefined);
}

export function oneOf<const Value>(values: readonly Value[]): Check<Value> {
  return (value) => values.find((allowed) => allowed === value);
}

/** Makes a check of a type guard such as `isSpeciesId`. */
function passing<Value>(guard: (value: unknown) => value is Value): Check<Value> {
  return (value) => (guard(value) ? value : undefined);
}

export function either<First, Second>(first: Check<First>, second: Check<Second>): Check<First | Second> {
  return (value) => {
    const sound = first(value);
    return sound === undefined ? second(value) : sound;
  };
}

export function orNull<Value>(check: Check<Value>): Check<Value | null> {
  return (value) => (value === null ? null : check(value));
}

/** Unusable entries are left out. */
export function listOf<Entry>(check: Check<Entry>): Check<Entry[]> {
  return (value) =>
    Array.isArray(value) ? value.map(check).filter((entry) => entry !== undefined) : undefined;
}

/** A record under any keys. Unusable entries are left out. */
export function mapOf<Entry>(check: Check<Entry>): Check<Record<string, Entry>> {
  return (value) => {
    if (!isRecord(value)) return undefined;
    const entries = Object.entries(value).flatMap(([key, entry]) => {
      const sound = check(entry);
      return sound === undefined ? [] : [[key, sound] as const];
    });
    return Object.fromEntries(entries);
  };
}
