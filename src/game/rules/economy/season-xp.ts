// Season XP: doubled during the finale of season one, and earned for new rank peaks.
import { funFlags } from '../../core/flags';
import { finiteOr } from '../../core/numbers';
import { amountOf, type Ledger } from './ledger';

export const SEASON_MAX = 8000;
export const S1_FINALE_FROM = Date.UTC(2026, 10, 6, 8);
/** When season two begins unless its dates are configured otherwise. */
export const DEFAULT_SEASON_TWO_START = Date.UTC(2026, 10, 20, 8);

const FINALE_FACTOR = 2;
export const XP_PER_NEW_RANK = 100;

let finaleUntil = DEFAULT_SEASON_TWO_START;

/** The finale ends when season two starts; whoever knows the configured date says so here. */
export function setSeasonTwoStart(start: number): void {
  finaleUntil = finiteOr(start, DEFAULT_SEASON_TWO_START);
}

/** `now` is the trusted time. */
export function seasonXpBoost(xp: number, now: number): number {
  const inFinale = funFlags.on('s1Finale') && now >= S1_FINALE_FROM && now < finaleUntil;
  return inFinale ? FINALE_FACTOR * xp : xp;
}

/** Up to the end of the pass. */
export function addSeasonXp(save: Ledger, xp: number): void {
  save.seasonXp = Math.min(SEASON_MAX, amountOf(save.seasonXp) + xp);
}

/** The season XP for ranks never reached before; moves the save's peak. */
export function peakRankXp(save: Ledger, prevIdx: number, newIdx: number): number {
  const peak = Math.max(finiteOr(save.peakRankIdx, prevIdx), prevIdx);
  save.peakRankIdx = Math.max(peak, newIdx);
  return XP_PER_NEW_RANK * Math.max(0, newIdx - peak);
}
