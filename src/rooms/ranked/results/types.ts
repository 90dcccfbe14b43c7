// What the results are told. It is all booked and saved before they open.
import type { RankedRound } from '../../../game/meta/ranked/gauntlet';
import { type LadderRank, rpRankOf } from '../../../game/meta/ranked/ladder';
import type { RankedMap } from '../../../game/meta/ranked/maps';
import type { Settlement } from '../../../game/meta/ranked/settle';

export interface RankedResult extends Settlement {
  map: RankedMap;
  rounds: readonly RankedRound[];
}

export interface Climb {
  from: LadderRank;
  to: LadderRank;
  delta: number;
  /** Divisions gained; below 0 for those lost. */
  steps: number;
  isNewTier: boolean;
}

export function climbOf({ oldRp, newRp }: RankedResult): Climb {
  const [from, to] = [rpRankOf(oldRp), rpRankOf(newRp)];
  const steps = to.flat - from.flat;
  return { from, to, delta: newRp - oldRp, steps, isNewTier: steps > 0 && to.tierName !== from.tierName };
}
