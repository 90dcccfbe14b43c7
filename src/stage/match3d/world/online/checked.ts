// World records come from another player's device. One bad number would poison camera and sound, so all pass through here.
import { finiteOr } from '../../../../game/core/numbers';

/** More rows of one kind than any real match sends. */
const MOST_ROWS = 512;

export function rowsOf<Row>(list: readonly Row[] | null | undefined): readonly Row[] {
  return Array.isArray(list) ? list.slice(0, MOST_ROWS) : [];
}

export function allFinite(...values: unknown[]): boolean {
  return values.every(Number.isFinite);
}

/** Only the rows that are lists of finite numbers. */
export function numberRows<Row extends readonly number[]>(list: readonly Row[] | null | undefined): Row[] {
  return rowsOf(list).filter((row) => Array.isArray(row) && allFinite(...row));
}

export function isIndexOf(list: readonly unknown[], index: unknown): index is number {
  return Number.isInteger(index) && Number(index) >= 0 && Number(index) < list.length;
}

/** Writes the values that are finite numbers; the other fields keep what they had. */
export function takeNumbers<Key extends string>(
  target: Record<NoInfer<Key>, number>,
  values: Record<Key, unknown>,
): void {
  for (const key in values) target[key] = finiteOr(values[key], target[key]);
}
