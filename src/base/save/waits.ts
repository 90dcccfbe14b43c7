// What the player is waiting for in the nursery, and what skipping the wait costs in gems.

import { MV } from '../../game/core/registry';
import { dayAt, timeToNextDay } from '../../game/meta/day-index';
import type { EggRecord } from '../../game/meta/save-record';
import { mvNow } from '../platform/clock';
import { S } from './store';

export const NURSERY_SKIP_MAX = 400;
export const BREED_SKIP_MAX = 100;
export const BREED_CD_MS = 7_200_000;

export function dayNum(): number {
  return dayAt(mvNow());
}

export function offerRefreshText(): string {
  return timeToNextDay(mvNow());
}

/**
 * An egg without times counts as ready: 0 + 0 minus the clock is negative and becomes 0, the exact
 * value `eggsReadyCount` compares with.
 */
export function eggMsLeft({ hatchStartMs = 0, hatchMs = 0 }: EggRecord): number {
  return Math.max(0, hatchStartMs + hatchMs - mvNow());
}

export function eggsReadyCount(): number {
  return S.eggs.filter((egg) => eggMsLeft(egg) === 0).length;
}

export function breedCooldownMsLeft(): number {
  return S.lastBreedMs ? Math.max(0, S.lastBreedMs + BREED_CD_MS - mvNow()) : 0;
}

export function nurserySpeedCost(): number {
  if (!S.nursery) return 0;
  // A duration of 0 is replaced by 1 to avoid dividing by zero. With half the time left the price
  // is 400 * 0.5 = 200.
  const shareLeft = (MV.nurseryMsLeft?.() ?? 0) / (S.nursery.durationMs || 1);
  return Math.round(NURSERY_SKIP_MAX * Math.min(1, shareLeft));
}

export function breedSkipCost(): number {
  // With 1,800,000 ms left the share is 0.25, so skipping costs 25. The cap holds the price at 100
  // even if the clock was set back.
  return Math.round(BREED_SKIP_MAX * Math.min(1, breedCooldownMsLeft() / BREED_CD_MS));
}
