// What the others in the party count on is not given up because the line is gone for a while.
import { errorCodeOf } from '../../../base/backend';
import { sleep } from '../../../base/platform/with-timeout';

const RETRY_MS = 1000;

/** Tries again for as long as only the line is missing and the work `isWanted`, and fails when that takes too long. */
export async function untilOnline(
  work: () => Promise<void>,
  isWanted = () => true,
  patienceMs = Number.POSITIVE_INFINITY,
): Promise<void> {
  const givesUpAt = performance.now() + patienceMs;
  while (isWanted()) {
    try {
      await work();
      return;
    } catch (error) {
      if (!isWanted()) return;
      if (errorCodeOf(error) !== 'unavailable' || performance.now() > givesUpAt) throw error;
      await sleep(RETRY_MS);
    }
  }
}
