// A party that searches together: the room that has space for all of it, and how long a host waits for the followers.
import type { Room, SeatExtra } from '../../../../base/net/room-service';
import { clamp } from '../../../../game/core/numbers';
import { SEATS, seatedAt, seatField } from '../../../../game/wire/backend/seats';
import { PARTY_SEATS } from '../../../../game/wire/backend/sizes';

export type QuickGroup =
  | { role: 'leader'; followers: readonly string[]; partyRoomId: string; followed?: boolean }
  | { role: 'follower'; roomId: string; leaderUid: string };

export interface GroupHold {
  /** The host's own followers, and when it began to host. */
  own: { followers: readonly string[]; since: number } | null;
  /** When each leader was first seen in a seat. */
  seen: Map<string, number>;
  connected: ReadonlySet<string>;
}

const GROUP_HOLD_MS = 12_000;

export function freeSeats(room: Room): number {
  return SEATS.filter((seat) => !seatedAt(room, seat)).length;
}

/** The fullest that still fits, and rather one whose host others know. */
export function pickGroupRoom(rooms: readonly Room[], followers: number): Room | null {
  const fitting = rooms.filter((room) => room.grp === 1 && freeSeats(room) > followers);
  const isStrange = ({ setBackMs }: Room) => Number(Boolean(setBackMs));
  return (
    fitting.sort((one, other) => isStrange(one) - isStrange(other) || freeSeats(one) - freeSeats(other))[0] ??
    null
  );
}

export function claimExtra(group: QuickGroup | null): SeatExtra {
  if (group?.role === 'leader') return { Grp: clamp(group.followers.length, 0, PARTY_SEATS.length) };
  return group ? { With: group.leaderUid } : {};
}

/** How many are still on their way, and until when they are waited for. */
export function pendingFollowers(room: Room | null, { own, seen, connected }: GroupHold, now: number) {
  const groups = room ? SEATS.flatMap((seat) => groupLedFrom(seat, room)) : [];
  if (own)
    groups.push({ since: own.since, missing: own.followers.filter((uid) => !connected.has(uid)).length });
  const awaited = groups.filter(({ since }) => now - since < GROUP_HOLD_MS);
  return {
    pending: awaited.reduce((sum, { missing }) => sum + missing, 0),
    until: Math.max(0, ...awaited.map(({ since }) => since + GROUP_HOLD_MS)),
  };

  function groupLedFrom(seat: (typeof SEATS)[number], seats: Room) {
    const leader = seatedAt(seats, seat);
    const [since, size = 0] = [seen.get(leader), seats[seatField(seat, 'Grp')]];
    if (!leader || since === undefined || size <= 0) return [];
    const hasCome = (other: typeof seat) =>
      seats[seatField(other, 'With')] === leader && connected.has(seatedAt(seats, other));
    return [
      { since, missing: Math.max(0, Math.min(size, PARTY_SEATS.length) - SEATS.filter(hasCome).length) },
    ];
  }
}
