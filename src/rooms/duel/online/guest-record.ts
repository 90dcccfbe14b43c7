// A guest's notes of the online match that it is in: a reloaded page can rejoin it, or claim what it came to. They pay
// nothing by themselves; the save accounts for the match.
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';
import { MINUTE_MS } from '../../../game/core/time-units';
import { RESULT_HOLDS_MS } from '../../../game/meta/matches/accounts';
import type { Member } from '../../../game/meta/party/members';
import type { SeatUids } from './hooks';

const LONGEST_MATCH_MS = 10 * MINUTE_MS;
const EVENTS = ['heist', 'santa'] as const;

export interface GuestRecord {
  roomId: string;
  /** On the server's clock. 0 in a record of an earlier version. */
  beganAt: number;
  /** What all its devices call the match; absent where the host's version had no names for matches. */
  match?: string;
  slot: number;
  uid: string;
  isFunMatch: boolean;
  isPartyMatch: boolean;
  /** Whom the player has followed here from its party. */
  leader?: Leader;
  /** Absent for a Showdown. */
  event?: OnlineEvent;
  seats: SeatUids;
  /** The creature that fights, by its place in the save. */
  creature?: string;
  /** How the player stood when it was last seen; null where a match that breaks off pays nothing. */
  standing: KnownStanding | null;
  /** When it was written, on the device's clock. */
  ts: number;
}

export type OnlineEvent = (typeof EVENTS)[number];

type Leader = Pick<Member, 'uid' | 'name'>;

interface KnownStanding {
  place: number;
  total: number;
  placeTotal: number;
  kills: number;
}

export function writeGuestRecord(record: Omit<GuestRecord, 'ts'>): void {
  localStore.setJson(keys.guestMatchSession, { ...record, ts: Date.now() });
}

/** The same before and after a reload. */
export function matchIdOf({ roomId, beganAt }: Pick<GuestRecord, 'roomId' | 'beganAt'>): string {
  return `${roomId}@${beganAt}`;
}

/** Past this its match is over for certain. */
export function mayStillRun({ ts }: Pick<GuestRecord, 'ts'>): boolean {
  return Date.now() - ts <= LONGEST_MATCH_MS;
}

/** Null when there is none, or when the server has forgotten that match as well. */
export function readGuestRecord(): GuestRecord | null {
  return soundRecord(localStore.getJson(keys.guestMatchSession));
}

export function clearGuestRecord(): void {
  localStore.remove(keys.guestMatchSession);
}

function soundRecord(stored: unknown): GuestRecord | null {
  if (!isRecord(stored)) return null;
  const { roomId, slot, uid, match, leader, seats, creature, standing } = stored;
  const ts = finiteOr(stored.ts, 0);
  if (typeof roomId !== 'string' || typeof uid !== 'string' || typeof slot !== 'number') return null;
  if (Date.now() - ts > RESULT_HOLDS_MS) return null;
  return {
    roomId,
    beganAt: finiteOr(stored.beganAt, 0),
    match: typeof match === 'string' ? match : undefined,
    slot,
    uid,
    ts,
    isFunMatch: Boolean(stored.isFunMatch),
    isPartyMatch: Boolean(stored.isPartyMatch),
    leader: isRecord(leader) ? { uid: String(leader.uid), name: String(leader.name) } : undefined,
    event: EVENTS.find((event) => event === stored.event),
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
