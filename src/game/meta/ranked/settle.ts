// Books the pending ranked match: points, rewards and counters. It can be booked only once.

import type { Random } from '../../core/chance';
import { funFlags } from '../../core/flags';
import { setFields } from '../../core/records';
import {
  addSeasonXp,
  bumpDaily,
  grant,
  oneRoadOn,
  peakRankXp,
  placementReward,
  RANKED_LOSS_FULL_PER_DAY,
  RANKED_LOSS_PLACE,
  rankedFoldOn,
  rankedLossReward,
  rankedRoadResult,
} from '../../rules/economy';
import { bumpStat, trackCreatureTrophies } from '../progression/stats';
import { rankOf } from '../rank-ladder';
import type { RankedRecord } from '../save/parts/ranked';
import type { Reward, SaveRecord } from '../save-record';
import { BOT_UID } from './bots';
import { botRpDelta, botRpScale, rpDelta } from './points';
import { type Prize, settleRankUpRewards } from './rewards';

/**
 * Turns the outcome of the pending ranked match into changes to the save and a summary to show.
 * The pending record is taken out first, which makes a second call for the same match return null.
 * Points are moved next, because the rank-up rewards are read from the new total; then come the
 * counters, the history, the daily loss count, the season road and the match reward. The helpers
 * all change the same save in place.
 */
export type PendingMatch = NonNullable<SaveRecord['rankedPending']>;

/** A match that was left is lost, and pays nothing. */
export type Ending = 'won' | 'lost' | 'left';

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
  /**
   * 1 when the change was not scaled, and also when the scaling is not to be told.
   */
  botRpScale: number;
  levelsGained: number;
}

interface Verdict {
  matchId: string;
  ending: Ending;
  now: number;
  tzOffsetMin: number;
  rng: Random;
}

const FORM_LENGTH = 8;
/** As many as the history keeps. */
const MOST_UNSENT = 50;

/** Null when that match is not the pending one. */
export function settleRankedResult(
  save: SaveRecord,
  { matchId, ending, now, tzOffsetMin, rng }: Verdict,
): Settlement | null {
  const match = save.rankedPending;
  if (match?.matchId !== matchId) return null;
  delete save.rankedPending;
  save.lastMatch = matchId;
  const won = ending === 'won';
  const isScaled = match.rivalUid === BOT_UID && funFlags.on('rankedBotFair');
  // Uses the ratings noted in the pending match, while the change is applied to the RP the save
  // holds now.
  const change = (isScaled ? botRpDelta : rpDelta)(match.rp, match.rivalRp, won);
  const oldRp = save.rankedRp ?? 0;
  const newRp = Math.max(0, oldRp + change);
  setFields(save, { rankedRp: newRp, rankedPeakRp: Math.max(save.rankedPeakRp ?? 0, newRp) });
  // Only floors above the old RP are due: from 230 to 250 pays Silver I, even if a Bronze reward
  // is still open.
  const rankUpReward = settleRankUpRewards(save, ({ minRp }) => minRp > oldRp);
  if (rankUpReward) grant(save, rankUpReward);
  countResult(save, won);
  noteForHistory(save, match, { won, rpDelta: change, rpAfter: newRp, at: now });

  // A match that was left does not use up one of the day's paid losses.
  const lossesToday = ending === 'lost' ? bumpDaily(save, 'rankedLoss', now, tzOffsetMin) : 0;
  const full = placementReward(won ? 1 : RANKED_LOSS_PLACE, 0, { mode: 'ranked', rng, now }).reward;
  const reward = ending === 'left' ? {} : rankedLossReward(full, lossesToday);
  const earnsNoSeasonXp = ending === 'left' || lossesToday > RANKED_LOSS_FULL_PER_DAY;
  const seasonXp = payOnRoad(save, match, rankedRoadResult(won, earnsNoSeasonXp, now));
  // The scale is applied in any case; this decides only whether the summary mentions it.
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
  // Needs the streak already raised by the line above.
  save.rankedBestStreak = Math.max(save.rankedBestStreak ?? 0, save.rankedWinStreak);
  save.rankedForm = [...(save.rankedForm ?? []), won ? ('W' as const) : ('L' as const)].slice(-FORM_LENGTH);
}

function noteForHistory(
  save: SaveRecord,
  { matchId, rivalUid, rivalName, mapId, startedAt }: PendingMatch,
  result: Pick<RankedRecord, 'won' | 'rpDelta' | 'rpAfter' | 'at'>,
): void {
  // Without a start time, or with one after the end, the duration is 1 ms.
  const matchDurationMs = Math.max(1, Math.round(startedAt ? result.at - startedAt : 0));
  const match = { matchId, opponentUid: rivalUid, opponentName: rivalName, map: mapId, matchDurationMs };
  save.rankedUnsent = [...(save.rankedUnsent ?? []), { ...match, ...result }].slice(-MOST_UNSENT);
}

/** Gives the season XP to show. */
function payOnRoad(
  save: SaveRecord,
  { pickUids }: PendingMatch,
  road: { tro: number; seasonXp: number },
): number {
  if (!oneRoadOn()) return 0;
  // With the fold on, trophies move instead and new ranks bring XP; that XP is added below, but
  // the function returns 0 for display.
  const rankXp = rankedFoldOn() ? moveTrophies(save, road.tro, pickUids) : 0;
  addSeasonXp(save, road.seasonXp + rankXp);
  return rankedFoldOn() ? 0 : road.seasonXp;
}

/** Gives the season XP for ranks never reached before. */
function moveTrophies(save: SaveRecord, tro: number, pickUids: readonly string[]): number {
  const before = save.trophies;
  save.trophies = Math.max(0, before + tro);
  // The change that really took place: 5 trophies and a loss of 8 give -5, not -8.
  const change = save.trophies - before;
  if (change) bumpStat(save, 'trophies', change);
  // Rounded towards zero, so 8 trophies among three picks give 2 each and the rest goes to no
  // creature. A share of 0 skips the loop.
  const share = Math.trunc(change / pickUids.length);
  for (const uid of share ? pickUids : []) trackCreatureTrophies(save, { uid }, share);
  return peakRankXp(save, rankOf(before).index, rankOf(save.trophies).index);
}
