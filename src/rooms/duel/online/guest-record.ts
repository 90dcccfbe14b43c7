// A guest's notes of its online matches. The one that it is in: a reloaded page can rejoin it, or claim what it came to.
// And those that were paid as broken off: their hosts may yet bring them to an end, which pays the rest.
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
  /** The creature that fights, by its place in the save. */
  creature?: string;
  /** How the player stood when it was last seen; null where a match that breaks off pays nothing. */
  standing: KnownStanding | null;
  /** When it was written, on the device's clock. */
  ts: number;
}

interface KnownStanding {
  place: number;
  total: number;
  placeTotal: number;
  kills: number;
}

/** As long as a result is worth looking for. */
export const RECORD_HOLDS_MS = 600_000;
const MOST_UNFINISHED = 10;

export function writeGuestRecord(record: Omit<GuestRecord, 'ts'>): void {
  localStore.setJson(keys.guestMatchSession, { ...record, ts: Date.now() });
}

/** Null when there is none, or none that is fresh enough. */
export function readGuestRecord(): GuestRecord | null {
  return soundRecord(localStore.getJson(keys.guestMatchSession));
}

export function clearGuestRecord(): void {
  localStore.remove(keys.guestMatchSession);
}

export function readUnfinished(): GuestRecord[] {
  const stored = localStore.getJson(keys.unfinishedMatches);
  return (Array.isArray(stored) ? stored : []).map(soundRecord).filter((record) => record !== null);
}

export function noteUnfinished(record: GuestRecord): void {
  const others = readUnfinished().filter(({ roomId }) => roomId !== record.roomId);
  localStore.setJson(
    keys.unfinishedMatches,
    [...others, { ...record, ts: Date.now() }].slice(-MOST_UNFINISHED),
  );
}

export function forgetUnfinished(roomId: string): void {
  const others = readUnfinished().filter((record) => record.roomId !== roomId);
  if (others.length > 0) localStore.setJson(keys.unfinishedMatches, others);
  else localStore.remove(keys.unfinishedMatches);
}

function soundRecord(stored: unknown): GuestRecord | null {
  if (!isRecord(stored)) return null;
  const { roomId, slot, uid, seats, creature, standing } = stored;
  const ts = finiteOr(stored.ts, 0);
  if (typeof roomId !== 'string' || typeof uid !== 'string' || typeof slot !== 'number') return null;
  if (Date.now() - ts > RECORD_HOLDS_MS) return null;
  return {
    roomId,
    slot,
    uid,
    ts,
    isFunMatch: Boolean(stored.isFunMatch),
    isPartyMatch: Boolean(stored.isPartyMatch),
    seats: (Array.isArray(seats) ? seats : []).map((seat) => (typeof seat === 'string' ? seat : null)),
    creature: typeof creature === 'string' ? creature : undefined,
    standing: isRecord(standing) ? soundStanding(standing) : null,
  };
}

function soundStanding({ place, total, placeTotal, kills }: Record<string, unknown>): KnownStanding {
  const all = Math.max(2, finiteOr(total, 2));
  return {
    place: Math.min(Math.max(1, finiteOr(place, all)), all),
    total: all,
    placeTotal: finiteOr(placeTotal, all),
    kills: Math.max(0, finiteOr(kills, 0)),
  };
}
