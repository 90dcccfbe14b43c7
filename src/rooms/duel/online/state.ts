// What online play remembers for the life of the page. None of it is stored.
import { Lifetime } from '../../../base/platform/lifetime';
import type { Fields } from '../../../game/wire/backend/documents';
import { roomMemberUids, SEATS, seatedAt, seatField } from '../../../game/wire/backend/seats';
import type { MatchTerms, OwnFighter, RematchScope } from '../types';

interface OnlineState {
  /** What holds a room, a seat or a connection before a match. */
  activity: Lifetime | null;
}

const online: OnlineState = { activity: null };

export function onlineTerms(
  origin: 'quick' | 'friendly' | 'party',
  fighter: OwnFighter,
  forTrophies = origin !== 'friendly',
): MatchTerms {
  return { origin, fighter, forTrophies };
}

/** Ends the one before. A page that closes gives its room and its seat back too. */
export function beginActivity(): Lifetime {
  cancelActivity();
  const life = new Lifetime('lobby');
  life.listen(window, 'pagehide', () => life.end());
  online.activity = life;
  return life;
}

export function cancelActivity(): void {
  online.activity?.end();
}

/** Null for fewer than two people. */
export function makeRematchScope(
  kind: RematchScope['kind'],
  key: string,
  room: Fields<'room'>,
  given: readonly string[] = roomMemberUids(room),
): RematchScope | null {
  const members = [...new Set(given.filter(Boolean))];
  const guestNames = SEATS.map((seat) => [seatedAt(room, seat), room[seatField(seat, 'Name')] ?? '']);
  const names = Object.fromEntries(
    [[room.hostUid, room.hostName ?? ''], ...guestNames].filter(([uid]) => uid),
  );
  return members.length >= 2 ? { kind, key, hostUid: room.hostUid, members, names } : null;
}
