// Which regions are open, and the day of rest that each takes after a walk.
import { hoursAndMinutes } from '../../core/durations';
import { own } from '../../core/own';
import { DAY_MS, MINUTE_MS } from '../../core/time-units';
import { type Refusal, refuse } from '../collection/outcome';
import type { SaveRecord } from '../save-record';
import { REGION_IDS, REGIONS, type RegionId } from './regions';

export type RegionState = 'locked' | 'ready' | 'cooling';
type Traveller = Pick<SaveRecord, 'lvl' | 'regions'>;

export const CHEST_MAX = 3;

export function regionState(save: Traveller, id: RegionId, now: number): RegionState {
  if (save.lvl < REGIONS[id].req) return 'locked';
  return regionReady(save, id, now) ? 'ready' : 'cooling';
}

function regionReady(save: Traveller, id: RegionId, now: number): boolean {
  return restLeft(save, id, now) <= 0;
}

export function readyRegions(save: Traveller, now: number): RegionId[] {
  return REGION_IDS.filter((id) => regionState(save, id, now) === 'ready');
}

/** "1h 30m" or "45m"; empty for a region that is ready. */
export function regionCooldownText(save: Traveller, id: RegionId, now: number): string {
  const minutes = Math.ceil(restLeft(save, id, now) / MINUTE_MS);
  return minutes > 0 ? hoursAndMinutes(minutes) : '';
}

/** The rest begins with the first step, however the walk ends. */
export function visitRegion(
  save: Traveller,
  id: RegionId,
  now: number,
): { ok: true } | Refusal<'locked' | 'cooling'> {
  const state = regionState(save, id, now);
  if (state !== 'ready') return refuse(state);
  const before = own(save.regions, id);
  save.regions[id] = { ...before, explored: (before?.explored ?? 0) + 1, lastVisit: now };
  return { ok: true };
}

function restLeft(save: Traveller, id: RegionId, now: number): number {
  return DAY_MS - (now - (own(save.regions, id)?.lastVisit ?? 0));
}
