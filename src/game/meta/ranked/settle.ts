// Books the pending ranked match: points, rewards and counters. It can be booked only once.
import type { Random } from '../../core/chance';
import { funFlags } from '../../core/flags';
import {
  bumpDaily,
  grant,
  oneRoadOn,
  peakRankXp,
  placementReward,
  RANKED_LOSS_FULL_PER_DAY,
  rankedFoldOn,
  rankedLossReward,
  rankedRoadResult,
  SEASON_MAX,
} from '../../rules/economy';
import { bumpStat, trackCreatureTrophies } from '../progression/stats';
import { rankOf } from '../rank-ladder';
import type { Reward, SaveRecord } from '../save-record';
import { BOT_UID } from './bots';
import { botRpDelta, botRpScale, rpDelta } from './points';
import { type Prize, settleRankUpRewards } from './rewards';

export type PendingMatch = NonNullable<SaveRecord['rankedPending']>;

export interface Settlement {
  match: PendingMatch;
  won: boolean;
  /** Before the floor at 0. */
  rpDelta: number;
  oldRp: number;
  newRp: number;
  reward: Reward;
  seasonXp: number;
  rankUpReward: Prize | null;
  botRpScale: number;
  levelsGained: number;
}

interface Verdict {
  matchId: string;
  won: boolean;
  now: number;
  tzOffsetMin: number;
  rng: Random;
}

const PLACE = { win: 1, loss: 6 };
const FORM_LENGTH = 8;

/** Null when that match is not the pending one. */
export function settleRankedResult(
  save: SaveRecord,
  { matchId, won, now, tzOffsetMin, rng }: Verdict,
): Settlement | null {
  const match = save.rankedPending;
  if (match?.matchId !== matchId) return null;
  delete save.rankedPending;
  const isScaled = match.rivalUid === BOT_UID && funFlags.on('rankedBotFair');
  const change = (isScaled ? botRpDelta : rpDelta)(match.rp, match.rivalRp, won);
  const oldRp = save.rankedRp ?? 0;
  const newRp = Math.max(0, oldRp + change);
  Object.assign(save, { rankedRp: newRp, rankedPeakRp: Math.max(save.rankedPeakRp ?? 0, newRp) });
  const rankUpReward = settleRankUpRewards(save, ({ minRp }) => minRp > oldRp);
  if (rankUpReward) grant(save, rankUpReward);
  countResult(save, won);

  const lossesToday = won ? 0 : bumpDaily(save, 'rankedLoss', now, tzOffsetMin);
  const full = placementReward(won ? PLACE.win : PLACE.loss, 0, { mode: 'ranked', rng, now }).reward;
  const reward = rankedLossReward(full, lossesToday);
  const seasonXp = payOnRoad(save, match, rankedRoadResult(won, lossesToday > RANKED_LOSS_FULL_PER_DAY, now));
  const tellsScale = isScaled && funFlags.on('rankedBotTag') && !rankedFoldOn();
  return {
    match,
    won,
    rpDelta: change,
    oldRp,
    newRp,
    reward,
    seasonXp,
    rankUpReward,
    botRpScale: tellsScale ? botRpScale(match.rp) : 1,
    levelsGained: grant(save, reward),
  };
}

function countResult(save: SaveRecord, won: boolean): void {
  const counter = won ? 'rankedWins' : 'rankedLosses';
  save[counter] = (save[counter] ?? 0) + 1;
  save.rankedWinStreak = won ? (save.rankedWinStreak ?? 0) + 1 : 0;
  save.rankedBestStreak = Math.max(save.rankedBestStreak ?? 0, save.rankedWinStreak);
  save.rankedForm = [...(save.rankedForm ?? []), won ? ('W' as const) : ('L' as const)].slice(-FORM_LENGTH);
}

/** Gives the season XP to show. */
function payOnRoad(
  save: SaveRecord,
  { pickUids }: PendingMatch,
  road: { tro: number; seasonXp: number },
): number {
  if (!oneRoadOn()) return 0;
  const rankXp = rankedFoldOn() ? moveTrophies(save, road.tro, pickUids) : 0;
  save.seasonXp = Math.min(SEASON_MAX, save.seasonXp + road.seasonXp + rankXp);
  return rankedFoldOn() ? 0 : road.seasonXp;
}

/** Gives the season XP for ranks never reached before. */
function moveTrophies(save: SaveRecord, tro: number, pickUids: readonly string[]): number {
  const before = save.trophies;
  save.trophies = Math.max(0, before + tro);
  const change = save.trophies - before;
  if (change) bumpStat(save, 'trophies', change);
  const share = Math.trunc(change / pickUids.length);
  for (const uid of share ? pickUids : []) trackCreatureTrophies(save, { uid }, share);
  return peakRankXp(save, rankOf(before).index, rankOf(save.trophies).index);
}
