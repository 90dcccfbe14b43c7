// A wall clock that never runs backwards, so that setting the device back earns no second daily gift.
import { keys } from './keys';
import { attempt, report } from './report';

export interface TextStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
}

interface TrustedClockOptions {
  clock: () => number;
  storage?: TextStorage | null;
  key?: string;
}

export interface TrustedClock {
  now(): number;
  /** True while the device clock stands clearly below the highest time seen. */
  rolledBack(): boolean;
  maxSeen(): number;
  TOLERANCE_MS: number;
}

const TOLERANCE_MS = 300_000;
const WRITE_STEP_MS = 30_000;
/** A stored time beyond this is damage, and would stop every wait and daily gift for good. */
const LATEST_BELIEVED_MS = Date.UTC(2200, 0);

export function createTrustedClock(options: TrustedClockOptions): TrustedClock {
  const { clock, storage, key = keys.trustedMaxMs } = options;
  const stored = Number(attempt('time.read', () => storage?.getItem(key)));
  let maxSeen = stored > 0 && stored < LATEST_BELIEVED_MS ? stored : 0;
  let persisted = maxSeen;

  function persist(): void {
    try {
      storage?.setItem(key, String(maxSeen));
      persisted = maxSeen;
    } catch (error) {
      report('time.persist', error);
    }
  }

  function observe(): number {
    const reading = clock();
    if (reading > maxSeen) {
      maxSeen = reading;
      if (maxSeen - persisted >= WRITE_STEP_MS) persist();
    }
    return reading;
  }

  return {
    now() {
      observe();
      return maxSeen;
    },
    rolledBack: () => observe() < maxSeen - TOLERANCE_MS,
    maxSeen: () => maxSeen,
    TOLERANCE_MS,
  };
}
