// Which regions are open, and the day of rest that each takes after a walk.
import { inUnits } from '../../core/durations';
import { own } from '../../core/own';
import { type Refusal, refuse } from '../collection/outcome';
import type { SaveRecord } from '../save-record';
import { REGION_IDS, REGIONS, type RegionId } from './regions';

export type RegionState = 'locked' | 'ready' | 'cooling';
type Traveller = Pick<SaveRecord, 'lvl' | 'regions'>;

const REGION_CD_MS = 86_400_000;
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
  const minutes = Math.ceil(restLeft(save, id, now) / 60_000);
  if (minutes <= 0) return '';
  return inUnits(
    minutes >= 60 ? { hour: Math.floor(minutes / 60), minute: minutes % 60 } : { minute: minutes },
  );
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
  return REGION_CD_MS - (now - (own(save.regions, id)?.lastVisit ?? 0));
}
