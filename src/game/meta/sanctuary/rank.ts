// The sanctuary's rank, which grows with every level and plot, and the rewards along the way.
import type { Random } from '../../core/chance';
import type { Rarity } from '../../rules/creatures';
import { grant } from '../../rules/economy';
import { refuse } from '../collection/outcome';
import { grantEggReward } from '../progression/payout';
import type { Reward, SaveRecord } from '../save-record';
import { producing } from './catalogue';
import { facilitiesOf, progressOf } from './records';

/**
 * Works out the sanctuary's rank afresh from the map each time it is asked and pays fixed rewards
 * for reaching certain ranks. The save keeps only the highest rank noted and the ranks already
 * claimed. Claiming looks its rank up in the list of open milestones, so each one is paid once.
 */
export interface RankMilestone {
  rank: number;
  reward: Reward;
  egg?: Rarity;
}

export const RANK_MILESTONES: readonly RankMilestone[] = [
  { rank: 3, reward: { gems: 10 } },
  { rank: 5, reward: { dna: 50 } },
  { rank: 7, reward: { gems: 60 } },
  { rank: 9, reward: { gems: 15 } },
  { rank: 12, reward: { dna: 100 }, egg: 'rare' },
  { rank: 15, reward: { gems: 100 } },
  { rank: 18, reward: { gems: 20 } },
  { rank: 21, reward: { dna: 150 } },
  { rank: 24, reward: { gems: 120 }, egg: 'epic' },
  { rank: 27, reward: { gems: 30 } },
  { rank: 30, reward: { dna: 200 } },
  { rank: 33, reward: { gems: 180 } },
  { rank: 36, reward: { gems: 40 } },
  { rank: 40, reward: { dna: 300 }, egg: 'legend' },
  { rank: 45, reward: { gems: 300 } },
];

/**
 * Adds the levels of the facilities that `producing` accepts to the number of plots. Levels 3 and
 * 2 with one plot make 6, which opens the milestones at 3 and 5.
 */
export function sanctuaryRank(save: SaveRecord, now: number): number {
  const standing = facilitiesOf(save).filter((facility) => producing(facility, now));
  return standing.reduce((sum, { level }) => sum + level, save.sancMap?.plots.length ?? 0);
}

/**
 * Reads the progress without creating it. A save that has none counts as having claimed nothing.
 */
export function claimableMilestones(save: SaveRecord, now: number): RankMilestone[] {
  const reached = sanctuaryRank(save, now);
  return RANK_MILESTONES.filter(
    ({ rank }) => rank <= reached && !save.sanctuary?.rankClaimed?.includes(rank),
  );
}

/** Takes note that the rank has risen. The first time there is nothing to announce. */
export function noteRank(save: SaveRecord, now: number) {
  const rank = sanctuaryRank(save, now);
  const progress = progressOf(save);
  const seen = progress.rankSeen;
  // Only a higher rank is stored, so one that falls and comes back is not announced again.
  if (seen !== undefined && rank <= seen) return refuse('known');
  progress.rankSeen = rank;
  return { ok: true, rank, isNews: seen !== undefined } as const;
}

/** `egg` tells an egg from what was paid in its place while the nests are full. */
export function claimMilestone(save: SaveRecord, rank: number, now: number, chance: Random) {
  const milestone = claimableMilestones(save, now).find((each) => each.rank === rank);
  if (!milestone) return refuse('unclaimable');
  const progress = progressOf(save);
  // Written only after the refusal above, so a refused claim leaves the save untouched.
  progress.rankClaimed = [...(progress.rankClaimed ?? []), rank];
  grant(save, milestone.reward);
  const egg = milestone.egg && grantEggReward(save, milestone.egg, now, chance);
  return { ok: true, milestone, egg } as const;
}
