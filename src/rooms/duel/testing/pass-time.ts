// Time that stands still while the real server works: a busy machine, on which that takes longer, must not decide a test.
import { setImmediate as nextRound } from 'node:timers/promises';
import { vi } from 'vitest';

/** Of the event loop. So many take a write from one page through the server to another. */
const ROUNDS_PER_STEP = 8;

export async function passTime(ms: number, stepMs: number): Promise<void> {
  for (let passed = 0; passed < ms; passed += stepMs) {
    await vi.advanceTimersByTimeAsync(stepMs);
    for (let round = 0; round < ROUNDS_PER_STEP; round++) await nextRound();
  }
}
