// The season pass: claiming its stops, and the turn from one season to the next.
import { funFlags } from '../../core/flags';
import type { SpeciesId } from '../../rules/creatures';
import { grant } from '../../rules/economy';
import { leadOf } from '../collection/roster';
import { rankOf } from '../rank-ladder';
import type { Reward, SaveRecord } from '../save-record';
import { grantCosmetics } from '../seasons/cosmetics';
import { type PassReward, stopReward } from '../seasons/pass-rewards';
import { seasonTwoActive } from '../seasons/season-two';
import {
  claimablePassStops,
  claimedStops,
  openPassStops,
  PASS_TRACKS,
  type PassTrack,
  passSeasonId,
} from './claimable';
import { grantCreatureReward, type Payout, pickableSpecies } from './payout';
import { sumRewards } from './rewards';

/** Season one was shorter than promised. */
const WRAP_UP_GIFT: Reward = { gems: 300 };
const WORTH_OF_A_PICK: Reward = { gems: 1400 };

/** Whose rewards lie on the tracks. After season two they are those of season one again. */
export function shownSeason(now: number): 1 | 2 {
  return seasonTwoActive(now) ? 2 : 1;
}

export function passRewardAt(track: PassTrack, stop: number, now: number): PassReward {
  return stopReward(shownSeason(now), track, stop);
}

/** Starts the pass afresh when the season has changed. Returns the wrap-up of season one, if this paid it. */
export function syncPassSeason(save: SaveRecord, now: number): Reward | null {
  const [stored, current] = [save.passSeason ?? 1, passSeasonId(now)];
  save.passSeason = current;
  if (stored === current) return null;
  const wrapUp = current === 2 ? settleSeasonOne(save) : null;
  save.seasonXp = 0;
  save.seasonClaimed = [];
  save.battlePassClaimed = [];
  save.peakRankIdx = rankOf(save.trophies).index;
  return wrapUp;
}

/** Null, and no change, unless the stop is reached and unclaimed in the season that runs. */
export function claimPassStop(
  save: SaveRecord,
  track: PassTrack,
  stop: number,
  now: number,
  pick?: SpeciesId,
): Payout | null {
  if (!openPassStops(save, track, now).includes(stop)) return null;
  const prize = passRewardAt(track, stop, now);
  if (prize.creature && !(pick && pickableSpecies().includes(pick))) return null;
  claimedStops(save, track).push(stop);
  return prize.creature && pick ? grantCreatureReward(save, pick) : grantPassReward(save, prize);
}

/** Pays currencies and cosmetics. A new hat goes onto a lead creature that wears none. */
export function grantPassReward(save: SaveRecord, prize: PassReward): Payout {
  const reward = sumRewards([prize]);
  grant(save, reward);
  const cosmetics = grantCosmetics(save, prize);
  const hat = cosmetics.find(({ kind }) => kind === 'hat');
  const lead = leadOf(save);
  if (hat && lead) lead.hat ||= hat.id;
  return { reward, cosmetics };
}

function settleSeasonOne(save: SaveRecord): Reward | null {
  if (save.s1Settled) return null;
  save.s1Settled = true;
  const unclaimed = PASS_TRACKS.flatMap((track) =>
    claimablePassStops(save, track).map((stop) => stopReward(1, track, stop)),
  );
  for (const prize of unclaimed) grantCosmetics(save, prize);
  const total = sumRewards([
    ...unclaimed.map((prize) => (prize.creature ? WORTH_OF_A_PICK : prize)),
    ...(funFlags.on('s1Finale') ? [WRAP_UP_GIFT] : []),
  ]);
  grant(save, total);
  return Object.keys(total).length ? total : null;
}
