// Eggs, a breeding and the rest after it wait by the device's own clock. A start can still lie in its future: the device
// was set ahead for a while, or a reward stamped its egg by the trusted clock. Such a wait would stand still until then.
import type { SaveRecord } from '../save-record';

export function hasLateWait({ eggs, nursery, lastBreedMs }: SaveRecord, now: number): boolean {
  return [...eggs.map(({ hatchStartMs }) => hatchStartMs), nursery?.startMs, lastBreedMs].some(
    (start) => start && start > now,
  );
}

export function beginLateWaits(save: SaveRecord, now: number): void {
  for (const egg of save.eggs) egg.hatchStartMs = Math.min(egg.hatchStartMs, now);
  if (save.nursery) save.nursery.startMs = Math.min(save.nursery.startMs, now);
  if (save.lastBreedMs) save.lastBreedMs = Math.min(save.lastBreedMs, now);
}
