// Claiming the stops of the trophy road. What each holds is in `../road-stops`.
import type { Random } from '../../core/chance';
import type { SpeciesId } from '../../rules/creatures';
import { grant } from '../../rules/economy';
import {
  claimableStops,
  payLevelGems,
  roadEggSpecies,
  roadStops,
  type TrophyRoadStop,
  trophyRoadReward,
} from '../road-stops';
import type { SaveRecord } from '../save-record';
import { grantCreatureReward, grantEggReward, type Payout, pickableSpecies } from './payout';
import { sumRewards } from './rewards';

export interface RoadPayout extends Payout {
  /** The gems for trainer levels; they are a part of `reward`. */
  levelGems: number;
}

export function isGrandStop({ rankIdx }: TrophyRoadStop): boolean {
  return rankIdx !== undefined && trophyRoadReward(rankIdx).kind === 'grand';
}

/** Null, and no change, for a stop that is not reached or was claimed, and for the grand prize without a pick. */
export function claimRoadStop(
  save: SaveRecord,
  key: string,
  now: number,
  chance: Random,
  pick?: SpeciesId,
): RoadPayout | null {
  const stop = claimableStops(save).find((claimable) => claimable.key === key);
  const paid = stop && payStop(save, stop, now, chance, pick);
  if (!stop || !paid) return null;
  save.roadClaimed = { ...save.roadClaimed, [key]: true };
  const levelGems = payLevelGems(save, stop);
  return { ...paid, reward: sumRewards([paid.reward, { gems: levelGems }]), levelGems };
}

/** Fixes the species of every egg on the road, so that the egg shown is the egg given. */
export function drawRoadEggs(save: SaveRecord, chance: Random): void {
  for (const { key, rankIdx } of roadStops()) {
    const prize = rankIdx === undefined ? undefined : trophyRoadReward(rankIdx);
    if (prize?.kind === 'egg') roadEggSpecies(save, key, prize.rarity, chance);
  }
}

function payStop(
  save: SaveRecord,
  stop: TrophyRoadStop,
  now: number,
  chance: Random,
  pick?: SpeciesId,
): Payout | null {
  if (stop.creatureSp) return grantCreatureReward(save, stop.creatureSp);
  const prize = trophyRoadReward(stop.rankIdx);
  if (prize.kind === 'grand') {
    return pick && pickableSpecies().includes(pick) ? grantCreatureReward(save, pick) : null;
  }
  if (prize.kind === 'egg') {
    return grantEggReward(
      save,
      prize.rarity,
      now,
      chance,
      roadEggSpecies(save, stop.key, prize.rarity, chance),
    );
  }
  grant(save, prize.r);
  return { reward: prize.r };
}
