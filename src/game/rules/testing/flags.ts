// Sets feature flags for one test.
import { onTestFinished } from 'vitest';
import { connectFlags, type FlagName } from '../../core/flags';

export function withFlags(overrides: Partial<Record<FlagName, boolean>>): void {
  connectFlags({
    readOverrides: () => overrides,
    writeOverrides: () => {},
    switchedOff: () => null,
    warn: () => {},
  });
  // Disconnects the overrides when the running test finishes, so withFlags has to be called from
  // inside a test.
  onTestFinished(() => connectFlags(undefined));
}
