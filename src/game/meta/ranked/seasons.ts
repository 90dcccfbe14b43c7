// The ranked seasons: when they end, what that pays, and where the next one starts the player.

import { funFlags } from '../../core/flags';
import { setFields } from '../../core/records';
import { DAY_MS } from '../../core/time-units';
import type { SaveRecord } from '../save-record';
import { rpRankOf, TIER_NAMES, tierFloor } from './ladder';
import { marksFor, type Prize, RANK_UP_REWARDS, SEASON_END_REWARDS, sumOf } from './rewards';

interface RankedSeason {
  id: string;
  num: number;
  endsAtUtcMs: number;
}

interface SeasonRoll {
  /** For the caller to grant. */
  paid: Prize | null;
  endedNum: number;
  endedLabel: string;
  seasonNum: number;
  toLabel: string;
  began: boolean;
}

export const SEASONS: readonly RankedSeason[] = [
  { id: 'S1', num: 1, endsAtUtcMs: Date.UTC(2026, 10, 20, 8) },
  { id: 'S2', num: 2, endsAtUtcMs: Date.UTC(2027, 2, 15, 8) },
];

/** Play goes on in the last season after its end. */
export function seasonAt(now: number): RankedSeason {
  const seasons = seasonList();
  return seasons.find(({ endsAtUtcMs }) => endsAtUtcMs > now) ?? seasons[seasons.length - 1];
}

export function seasonDaysLeft(now: number): number {
  return Math.max(0, Math.ceil((seasonAt(now).endsAtUtcMs - now) / DAY_MS));
}

export function softResetRp(rp: number): number {
  return tierFloor(TIER_NAMES[Math.max(0, TIER_NAMES.indexOf(rpRankOf(rp).tierName) - 1)]);
}

export function matchesThisSeason({ rankedWins = 0, rankedLosses = 0 }: SaveRecord): number {
  return rankedWins + rankedLosses;
}

/** Closes every season that has ended. Null when there is nothing to tell. */
export function rollSeason(save: SaveRecord, now: number): SeasonRoll | null {
  const seasons = seasonList();
  const first = seasons.findIndex(({ id }) => id === (save.rankedSeasonId ?? seasons[0].id));
  const before = save.rankedRp ?? 0;
  const prizes: Prize[] = [];
  let step: Pick<SeasonRoll, 'endedNum' | 'seasonNum' | 'began'> | undefined;
  for (let index = first; index >= 0 && seasons[index]?.endsAtUtcMs <= now; index++) {
    const [ended, next] = [seasons[index], seasons.at(index + 1)];
    const prize = seasonEndPrize(save, ended);
    if (prize) prizes.push(prize);
    if (next) beginSeason(save, next);
    if (next || prize) step = { endedNum: ended.num, seasonNum: (next ?? ended).num, began: Boolean(next) };
  }
  if (!step) return null;
  const toLabel = rpRankOf(save.rankedRp).label;
  if ((save.rankedRp ?? 0) !== before) save.rankedSeasonNote = { n: step.seasonNum, rank: toLabel };
  return { ...step, paid: sumOf(prizes), endedLabel: rpRankOf(before).label, toLabel };
}

/** While the ladder is folded into the trophy road, no season ends: those who played the first get its prize. */
export function makeUpSeasonGift(save: SaveRecord): Prize | null {
  return matchesThisSeason(save) ? seasonEndPrize(save, SEASONS[0]) : null;
}

function seasonList(): readonly RankedSeason[] {
  return funFlags.on('rankedSeason2') ? SEASONS : SEASONS.slice(0, 1);
}

function seasonEndPrize(save: SaveRecord, { id }: RankedSeason): Prize | null {
  if (save.rankedSeasonClaimed?.[id]) return null;
  save.rankedSeasonClaimed = { ...save.rankedSeasonClaimed, [id]: true };
  return matchesThisSeason(save) ? { ...SEASON_END_REWARDS[rpRankOf(save.rankedRp).tierName] } : null;
}

/** The divisions above the new start pay their rank-up rewards once more. */
function beginSeason(save: SaveRecord, { id }: RankedSeason): void {
  const { rankedRp = 0, rankedWins = 0, rankedLosses = 0, rankedBestStreak = 0, rankedPeakRp = 0 } = save;
  const { wins = 0, losses = 0, bestStreak = 0, peakRp = 0 } = save.rankedLifetime ?? {};
  const start = softResetRp(rankedRp);
  save.rankedLifetime = {
    wins: wins + rankedWins,
    losses: losses + rankedLosses,
    bestStreak: Math.max(bestStreak, rankedBestStreak),
    peakRp: Math.max(peakRp, rankedPeakRp, rankedRp),
  };
  setFields(save, { rankedSeasonId: id, rankedRp: start, rankedPeakRp: start });
  setFields(save, { rankedWins: 0, rankedLosses: 0, rankedWinStreak: 0, rankedBestStreak: 0 });
  save.rankedClaimed = marksFor(RANK_UP_REWARDS.filter(({ minRp }) => minRp <= start));
}
