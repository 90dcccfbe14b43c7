import { mvNow } from '../../../base/platform/clock';
import { facilitiesWithStore, streakFigures } from '../common/figures';

/** Too much to work out for every frame. */
export function readFacts() {
  const now = mvNow();
  return { stores: facilitiesWithStore(now).length, streak: streakFigures(now) };
}

export type Facts = ReturnType<typeof readFacts>;
