// A guest's note of the match that it is in, so that a reloaded page can rejoin it, or claim what it came to.
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import type { SeatUids } from './hooks';

export interface GuestRecord {
  roomId: string;
  slot: number;
  uid: string;
  isFunMatch: boolean;
  isPartyMatch: boolean;
  seats: SeatUids;
  /** When it was written, on the device's clock. */
  ts: number;
}

export function writeGuestRecord(record: Omit<GuestRecord, 'ts'>): void {
  localStore.setJson(keys.guestMatchSession, { ...record, ts: Date.now() });
}

export function readGuestRecord(): GuestRecord | null {
  const stored = localStore.getJson(keys.guestMatchSession);
  if (!isRecord(stored)) return null;
  const { roomId, slot, uid, seats } = stored;
  if (typeof roomId !== 'string' || typeof uid !== 'string' || typeof slot !== 'number') return null;
  return {
    roomId,
    slot,
    uid,
    ts: finiteOr(stored.ts, 0),
    isFunMatch: Boolean(stored.isFunMatch),
    isPartyMatch: Boolean(stored.isPartyMatch),
    seats: (Array.isArray(seats) ? seats : []).map((seat) => (typeof seat === 'string' ? seat : null)),
  };
}

export function clearGuestRecord(): void {
  localStore.remove(keys.guestMatchSession);
}
