// Compares two values that have been JSON.
import { isRecord } from '../../core/records';

/**
 * Names may come in a different order in the two records, but array entries may not.
 */
export function isSameJson(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (Array.isArray(one) && Array.isArray(other)) {
    return one.length === other.length && one.every((entry, index) => isSameJson(entry, other[index]));
  }
  if (!isRecord(one) || !isRecord(other)) return false;
  const names = Object.keys(one);
  // With equal counts, a name missing from `other` reads as undefined, which no JSON value equals.
  return (
    names.length === Object.keys(other).length && names.every((name) => isSameJson(one[name], other[name]))
  );
}
