import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type Reporter, type TestSpecification } from 'vitest/node';

/** Without a graphics card a 3D page keeps about two cores busy. */
const BROWSERS_AT_ONCE = Math.max(1, Math.min(4, Math.floor(availableParallelism() / 2)));
const TOUR_PAGES_AT_ONCE = Math.min(3, BROWSERS_AT_ONCE);
/** A busy machine takes its time, and the tests' own limits are there for what never comes. */
const PATIENT = { poll: { timeout: 120_000 } };

/** The tour of screens is the longest file by far: begun last, it would run on alone. */
class TourFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const isTour = ({ moduleId }: TestSpecification) => Number(moduleId.endsWith('/tour.test.ts'));
    return (await super.sort(files)).toSorted((one, other) => isTour(other) - isTour(one));
  }
}

/** A test that passed when it was tried again still tells why it had failed: each retry has a cause to be mended. */
const retriesReporter: Reporter = {
  onTestCaseResult(test) {
    if (!test.diagnostic()?.flaky) return;
    for (const { stack, message } of test.result().errors ?? [])
      console.warn(`Tried again: ${test.fullName}\n${stack ?? message}`);
  },
};

export default defineConfig({
  test: {
    reporters: ['default', retriesReporter],
    sequence: { sequencer: TourFirst },
    projects: [
      {
        test: {
          name: 'unit',
          include: ['{src,server,tools}/**/*.test.ts'],
          setupFiles: ['tools/patient-tests.ts'],
          expect: PATIENT,
          testTimeout: 240_000,
          hookTimeout: 240_000,
        },
      },
      {
        test: {
          name: 'journeys',
          include: ['e2e/**/*.test.ts'],
          globalSetup: ['e2e/support/serve-built-game.ts'],
          maxWorkers: BROWSERS_AT_ONCE,
          maxConcurrency: TOUR_PAGES_AT_ONCE,
          sequence: { groupOrder: 1 },
          // A shared machine can stall a browser for longer than a live match forgives. The report names every retry.
          retry: process.env.CI ? 2 : 0,
          expect: PATIENT,
          testTimeout: 600_000,
          hookTimeout: 600_000,
        },
      },
    ],
  },
});
