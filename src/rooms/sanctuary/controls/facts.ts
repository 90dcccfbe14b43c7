// What the controls round the map tell, for both of their looks.
import { mvNow } from '../../../base/platform/clock';
import { facilitiesWithStore, streakFigures } from '../common/figures';

/** One store alone is emptied by a tap on it. */
export const FEWEST_TO_COLLECT = 2;

/** Too much to work out for every frame. */
export function readFacts() {
  const now = mvNow();
  return { stores: facilitiesWithStore(now).length, streak: streakFigures(now) };
}

export type Facts = ReturnType<typeof readFacts>;
