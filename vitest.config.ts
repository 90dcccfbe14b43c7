import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';

/** Without a graphics card a 3D page keeps about two cores busy. The journeys have three long files. */
const BROWSERS_AT_ONCE = Math.max(1, Math.min(3, Math.floor(availableParallelism() / 2)));

export default defineConfig({
  test: {
    projects: [
      { test: { name: 'unit', include: ['{src,server,tools}/**/*.test.ts'], testTimeout: 60_000 } },
      {
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          globalSetup: ['e2e/support/serve-built-game.ts'],
          maxWorkers: BROWSERS_AT_ONCE,
          maxConcurrency: BROWSERS_AT_ONCE,
          sequence: { groupOrder: 1 },
          testTimeout: 240_000,
          hookTimeout: 120_000,
        },
      },
    ],
  },
});
