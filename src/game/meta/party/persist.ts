// A party's room is kept over its match, so that everybody can sit down in it again.
import { memberOf, type PartyRoom, type PartySeat, type RoomWrite } from './members';

/** "legacy": the room is lost, and the leader gathers the party anew by invites. */
type ReturnPlan = 'legacy' | 'host-reuse' | 'guest-rejoin' | 'guest-wait' | 'gone';

const SEAT_OFFLINE_MS = 60_000;
export const ROOM_TTL_MS = 600_000;

export const AFTER_MATCH_WRITE = {
  status: 'party',
  countdownAt: null,
  hostReady: false,
  matchStartedAt: null,
} as const satisfies RoomWrite;

export function matchWrite(now: number, roomId: string, generation = 0): RoomWrite {
  return { status: 'match', matchStartedAt: now, matchRoomId: roomId, partyGen: generation + 1 };
}

/** Each match has signals of its own, so that nobody answers an offer of the last. */
export function sigPeer(seat: PartySeat, generation = 0): string {
  return generation > 0 ? `s${seat}g${generation}` : `s${seat}`;
}

/** `room` is null when it is gone, and undefined when it could not be read. */
export function returnPlan(room: PartyRoom | null | undefined, myUid: string, hostUid: string): ReturnPlan {
  if (room === null || (room && room.hostUid !== hostUid)) return 'legacy';
  if (myUid === hostUid) return 'host-reuse';
  if (room && !memberOf(room, myUid)) return 'gone';
  return room?.status === 'party' ? 'guest-rejoin' : 'guest-wait';
}

/** `since` holds when each was first seen offline. */
export function offlineSweep(
  since: ReadonlyMap<string, number>,
  offlineUids: readonly string[],
  now: number,
) {
  const seen = offlineUids.map((uid) => [uid, since.get(uid) ?? now] as const);
  return {
    state: new Map(seen.filter(([, first]) => now - first < SEAT_OFFLINE_MS)),
    clear: seen.filter(([, first]) => now - first >= SEAT_OFFLINE_MS).map(([uid]) => uid),
  };
}
