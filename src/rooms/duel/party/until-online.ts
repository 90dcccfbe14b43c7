// What the others in the party count on is not given up because the line is gone for a while.
import { errorCodeOf } from '../../../base/backend';
import { sleep } from '../../../base/platform/with-timeout';

const RETRY_MS = 1000;

/** Tries again for as long as only the line is missing and the work `isWanted`. */
export async function untilOnline(work: () => Promise<void>, isWanted = () => true): Promise<void> {
  while (isWanted()) {
    try {
      await work();
      return;
    } catch (error) {
      if (!isWanted()) return;
      if (errorCodeOf(error) !== 'unavailable') throw error;
      await sleep(RETRY_MS);
    }
  }
}
