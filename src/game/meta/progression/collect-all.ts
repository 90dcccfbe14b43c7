// Everything that can be claimed without a choice, claimed at once.
import type { Random } from '../../core/chance';
import { claimableStops } from '../road-stops';
import type { SaveRecord } from '../save-record';
import { canClaimDaily, type DailyClock } from './claimable';
import { applyDailyClaim, type DailyClaimResult, dailyCycleDayPreview } from './daily-login';
import { dailyEntry } from './daily-rewards';
import { claimMissions, MISSION_KINDS, readyMissions } from './missions';
import type { Payout } from './payout';
import { claimRoadStop, isGrandStop } from './road';

/** What the player can reach today; the rest is left where it is. */
export type Sources = Record<'daily' | 'missions' | 'road', boolean>;

interface Collected {
  /** Without what a milestone of the streak paid, which is told with the daily summary. */
  payouts: Payout[];
  daily: DailyClaimResult | null;
}

export function collectableCount(save: SaveRecord, clock: DailyClock, sources: Sources): number {
  const daily = Number(sources.daily && dailyIsCollectable(save, clock));
  const missions = sources.missions ? finishedGoalCount(save, clock.now()) : 0;
  return daily + missions + (sources.road ? collectableStops(save).length : 0);
}

/** Daily missions, weekly ones and achievements. */
export function finishedGoalCount(save: SaveRecord, now: number): number {
  return MISSION_KINDS.flatMap((kind) => readyMissions(save, kind, now)).length;
}

/** Null, and no change, when nothing waits. */
export function collectAll(
  save: SaveRecord,
  clock: DailyClock,
  chance: Random,
  sources: Sources,
): Collected | null {
  const now = clock.now();
  // The daily reward comes first, because claiming it is a mission, too.
  const daily =
    sources.daily && dailyIsCollectable(save, clock) ? applyDailyClaim(save, clock, chance) : null;
  const goals = sources.missions
    ? MISSION_KINDS.flatMap((kind) => claimMissions(save, kind, now, chance))
    : [];
  const stops = sources.road ? collectableStops(save) : [];
  const payouts = [
    ...(daily ? [daily.paid] : []),
    ...goals.map(({ reward }) => ({ reward })),
    ...stops.flatMap(({ key }) => claimRoadStop(save, key, now, chance) ?? []),
  ];
  return payouts.length ? { payouts, daily } : null;
}

function dailyIsCollectable(save: SaveRecord, clock: DailyClock): boolean {
  return canClaimDaily(save, clock) && dailyEntry(dailyCycleDayPreview(save, clock)).kind !== 'choice';
}

function collectableStops(save: SaveRecord) {
  return claimableStops(save).filter((stop) => !isGrandStop(stop));
}
