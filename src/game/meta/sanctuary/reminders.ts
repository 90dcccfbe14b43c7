// What the player may be reminded of while away: the first full store, and each construction's end.
import { own } from '../../core/own';
import { HOUR_MS, MINUTE_MS } from '../../core/time-units';
import type { SaveRecord } from '../save-record';
import { constructMsLeft, isHiddenType, producing, STORES } from './catalogue';
import { storageHours } from './rates';
import { facilitiesOf } from './records';

/**
 * Predicts events from the times in the save without settling or changing anything. However many
 * stores are filling, only the earliest gives an event, while each visible construction gives its
 * own. The result is not sorted by time.
 */
export type ComingEvent = { atMs: number } & (
  | { kind: 'full' }
  | { kind: 'built'; type: string }
  | { kind: 'upgraded'; type: string; toLevel: number }
);

/** A store that is about to be full needs no reminder. */
const LEAST_WAIT_MS = MINUTE_MS;

export function comingEvents(save: SaveRecord, now: number): ComingEvent[] {
  const full = fullTimes(save, now).filter((atMs) => atMs - now > LEAST_WAIT_MS);
  const works = facilitiesOf(save)
    .filter((facility) => constructMsLeft(facility, now) > 0 && !isHiddenType(facility.type))
    .map(({ type, level, upgrading, constructEnd }): ComingEvent => {
      const atMs = constructEnd ?? now;
      // The level rises only when the work ends, so the one being built is the stored level plus
      // one.
      return upgrading ? { kind: 'upgraded', type, toLevel: level + 1, atMs } : { kind: 'built', type, atMs };
    });
  return full.length > 0 ? [{ kind: 'full', atMs: Math.min(...full) }, ...works] : works;
}

/**
 * Counts from the last settlement, not from now: with room for 6 hours and 2 banked, the store is
 * full 4 hours after `lastCollectMs`. Facilities without workers never fill.
 */
function fullTimes(save: SaveRecord, now: number): number[] {
  const cap = storageHours(save);
  return facilitiesOf(save)
    .filter((each) => own(STORES, each.type) && each.assignedUids.length > 0 && producing(each, now))
    .map(({ lastCollectMs, bankHr }) => (lastCollectMs || now) + Math.max(0, cap - bankHr) * HOUR_MS);
}
