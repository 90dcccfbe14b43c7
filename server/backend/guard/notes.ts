// What the operator should know, and need not read a thousand times.
import { DAY_MS } from '../../../src/game/core/time-units';

const notedAt = new Map<string, number>();

export function noteOnceADay(text: string): void {
  const now = Date.now();
  if (now - (notedAt.get(text) ?? 0) < DAY_MS) return;
  notedAt.set(text, now);
  console.warn(new Date(now).toISOString(), text);
}
