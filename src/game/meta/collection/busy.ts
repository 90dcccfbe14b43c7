// The one place that knows which creatures are taken: by the nursery, or by a place where they work.
import type { SaveRecord } from '../save-record';

export type Occupation = 'breeding' | 'working';

export interface Workplace {
  workers(save: SaveRecord): Iterable<string>;
  /** Banks what the creature has produced until `now`, and lets it go. */
  recall(save: SaveRecord, uid: string, now: number): void;
}

/** A place that puts creatures to work lists itself here; breeding, merging and selling then mind it. */
export const WORKPLACES: Workplace[] = [];

/** The parents stay until their egg is collected, also when the time has run out. */
export function nurseryUIDs({ nursery }: SaveRecord): ReadonlySet<string> {
  return new Set(nursery ? [nursery.uid1, nursery.uid2] : []);
}

export function workerUids(save: SaveRecord): ReadonlySet<string> {
  return new Set(WORKPLACES.flatMap((place) => [...place.workers(save)]));
}

/** By creature. Breeding comes before working. */
export function occupations(save: SaveRecord): ReadonlyMap<string, Occupation> {
  const taken = new Map<string, Occupation>();
  for (const uid of workerUids(save)) taken.set(uid, 'working');
  for (const uid of nurseryUIDs(save)) taken.set(uid, 'breeding');
  return taken;
}

/** False when the creature was not working. */
export function recallWorker(save: SaveRecord, uid: string, now: number): boolean {
  const places = WORKPLACES.filter((place) => [...place.workers(save)].includes(uid));
  for (const place of places) place.recall(save, uid, now);
  return places.length > 0;
}

/** How many creatures could still battle without those left out. */
export function freeFighterCount(save: SaveRecord, leftOut: readonly string[] = []): number {
  const taken = occupations(save);
  return save.creatures.filter(({ uid }) => !taken.has(uid) && !leftOut.includes(uid)).length;
}
