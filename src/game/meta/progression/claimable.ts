// What waits to be claimed. The lobby's badges ask here, so this file imports none of the reward tables.
import type { TrustedClock } from '../../core/trusted-clock';
import { SEASON_MAX } from '../../rules/economy';
import { dayAt } from '../day-index';
import type { SaveRecord } from '../save-record';
import { seasonTwoActive, seasonTwoDates, seasonTwoLive } from '../seasons/season-two';

/** Daily rewards wait while the device's clock stands behind the latest time it has shown. */
export type DailyClock = Pick<TrustedClock, 'now' | 'rolledBack'>;

export const PASS_TRACKS = ['free', 'premium'] as const;
export type PassTrack = (typeof PASS_TRACKS)[number];

export const SEASON_STEP = 100;
export const SEASON_STOPS = SEASON_MAX / SEASON_STEP;

export function canClaimDaily(save: SaveRecord, clock: DailyClock): boolean {
  return !clock.rolledBack() && dayAt(clock.now()) > save.daily.last;
}

export function canClaimDailyChest({ dailyChest }: SaveRecord, clock: DailyClock): boolean {
  return !clock.rolledBack() && (!dailyChest || dayAt(clock.now()) > dailyChest.last);
}

export function passSeasonId(now: number): 1 | 2 {
  return now >= seasonTwoDates().start ? 2 : 1;
}

/** A previewed season shows its rewards but hands out none. */
export function passIsPreview(now: number): boolean {
  return seasonTwoActive(now) && !seasonTwoLive(now);
}

export function reachedStops({ seasonXp }: Pick<SaveRecord, 'seasonXp'>): number {
  return Math.min(SEASON_STOPS, Math.floor(seasonXp / SEASON_STEP));
}

export function claimedStops(save: SaveRecord, track: PassTrack): number[] {
  return track === 'free' ? save.seasonClaimed : save.battlePassClaimed;
}

export function claimablePassStops(save: SaveRecord, track: PassTrack): number[] {
  const reached = Array.from({ length: reachedStops(save) }, (_, index) => index + 1);
  return reached.filter((stop) => !claimedStops(save, track).includes(stop));
}

/** The stops that can be claimed now: none in a preview, and none of a season that `syncPassSeason` is yet to end. */
export function openPassStops(save: SaveRecord, track: PassTrack, now: number): number[] {
  const isCurrent = (save.passSeason ?? 1) === passSeasonId(now);
  return isCurrent && !passIsPreview(now) ? claimablePassStops(save, track) : [];
}
